using Wendmoor.Art.Sound;

namespace Wendmoor.Game.Tests.Art;

public class SoundTests
{
    [Fact]
    public void Every_sound_number_has_a_sound_that_is_audible_and_doesnt_clip()
    {
        Assert.Equal(Enumerable.Range(0, Sounds.NumberedCount), Enumerable.Range(0, Sounds.NumberedCount).Select(i => Sounds.GetByNumber(i).Number));
        Parallel.ForEach(Sounds.All, sound =>
        {
            var peakVolume = sound.Synthesise().Max(MathF.Abs);
            Assert.True(peakVolume is > 0.05f and < 0.95f, $"{sound.Name} reaches {peakVolume}");
        });
    }

    [Fact]
    [Trait("Speed", "Slow")]
    public void The_music_goes_on_without_clipping_or_repeating_itself()
    {
        var music = new Music(seed: 3);
        var buffer = new float[Music.MaxBarSamples];
        var bars = Enumerable.Range(0, 150).Select(_ => buffer[..music.WriteNextBar(buffer)]).ToArray();
        Assert.All(bars, bar => Assert.True(bar.Max(MathF.Abs) < 0.7f));
        var loudness = bars.Where(bar => bar.Any(sample => sample != 0)).Select(bar => bar.Sum(MathF.Abs)).ToArray();
        Assert.True(loudness.Length > 70 && loudness.Distinct().Count() == loudness.Length);
    }

    [Theory]
    [InlineData(48)]
    [InlineData(60)]
    [InlineData(76)]
    [InlineData(88)]
    public void Strings_are_in_tune(float note)
    {
        const float OctavesPerCent = 1 / 1200f;
        var buffer = new SoundBuffer(0.5f);
        buffer.Pluck(at: 0, note, length: 0.5f);
        var sound = buffer.GetFinishedRecording();
        var bestCents = 0f;
        var maxPower = 0d;
        for (var cents = -60f; cents <= 60; cents += 2)
        {
            var radiansPerSample = SoundBuffer.GetFrequency(note) * MathF.Pow(2, cents * OctavesPerCent) * MathF.Tau / SoundBuffer.SampleRate;
            var real = 0d;
            var imaginary = 0d;
            for (var i = 0; i < sound.Length; i += 2)
            {
                var (sin, cos) = MathF.SinCos(i * radiansPerSample % MathF.Tau);
                real = real + sound[i] * cos;
                imaginary = imaginary + sound[i] * sin;
            }
            if (real * real + imaginary * imaginary is var power && power > maxPower)
            {
                bestCents = cents;
                maxPower = power;
            }
        }
        Assert.True(MathF.Abs(bestCents) <= 4, $"{bestCents} cents off");
    }
}
