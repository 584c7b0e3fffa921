using Wendmoor.Art.Sound;

namespace Wendmoor.Game.Tests.Art;

public class SoundTests
{
    [Fact]
    public void Every_number_has_a_sound_that_is_heard_and_does_not_break_up()
    {
        Assert.Equal(Enumerable.Range(0, Sounds.Numbers), Enumerable.Range(0, Sounds.Numbers).Select(i => Sounds.Numbered(i).Number));
        Parallel.ForEach(Sounds.All, sound =>
        {
            var loudest = sound.Record().Max(MathF.Abs);
            Assert.True(loudest is > 0.05f and < 0.95f, $"{sound.Name} reaches {loudest}");
        });
    }

    [Fact]
    [Trait("Speed", "Slow")]
    public void Music_goes_on_and_on_without_breaking_up_or_repeating_itself()
    {
        var music = new Music(seed: 3);
        var room = new float[Music.BarSamples];
        var bars = Enumerable.Range(0, 80).Select(_ => room[..music.NextBar(room)]).ToArray();
        Assert.All(bars, bar => Assert.True(bar.Max(MathF.Abs) < 0.7f));
        var known = bars.Where(bar => bar.Any(sample => sample != 0)).Select(bar => bar.Sum(MathF.Abs)).ToArray();
        Assert.True(known.Length > 70 && known.Distinct().Count() == known.Length);
    }
}
