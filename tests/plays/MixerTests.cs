using Wendmoor.Art.Sound;
using Wendmoor.Desktop.Sound;

namespace Wendmoor.Plays.Tests;

public class MixerTests
{
    const int TenthOfASecond = SoundBuffer.SampleRate / 10;

    /// <summary>Lets game time pass, and returns the volume of each tenth of a second.</summary>
    static float[] MeasureVolumes(Engine engine, Mixer mixer, int tenthsOfSecond)
    {
        var volumes = new float[tenthsOfSecond];
        var stream = new float[TenthOfASecond * 2];
        for (var i = 0; i < tenthsOfSecond; i++)
        {
            for (var step = 0; step < 3; step++) engine.Step();
            mixer.Update(engine.Sounds, engine.Clock.RealTime);
            // Wait for sounds that are needed for the first time, because they are generated on another thread.
            SpinWait.SpinUntil(() => mixer.IsReady, 10_000);
            mixer.FillWithSamples(stream);
            volumes[i] = stream.Max(MathF.Abs);
        }
        return volumes;
    }

    [Fact]
    public void A_sound_plays_once_a_loop_goes_on_until_it_is_stopped()
    {
        using var engine = new Engine();
        engine.Sounds.GetLength = Sounds.GetLength;
        var mixer = new Mixer();
        engine.Sounds.Play("ButtonClick");
        var clickVolumes = MeasureVolumes(engine, mixer, tenthsOfSecond: 5);
        Assert.True(clickVolumes[0] > 0.05f && clickVolumes[4] == 0);

        var siren = engine.Sounds.Play("Ambulance", loops: true);
        Assert.All(MeasureVolumes(engine, mixer, tenthsOfSecond: 40), volume => Assert.True(volume > 0.01f));
        siren.Stop();
        Assert.Equal(0, MeasureVolumes(engine, mixer, tenthsOfSecond: 3)[^1]);
    }

    [Fact]
    public void Sounds_that_nobody_could_hear_are_not_played_later()
    {
        using var engine = new Engine();
        engine.Sounds.GetLength = Sounds.GetLength;
        var mixer = new Mixer();
        for (var step = 0; step < 300; step++)
        {
            if (step < 200) engine.Sounds.Play("ButtonClick");
            engine.Step();
            mixer.Update(engine.Sounds, engine.Clock.RealTime);
        }
        Assert.Equal(0, MeasureVolumes(engine, mixer, tenthsOfSecond: 1)[0]);
        engine.Sounds.Play("ButtonClick");
        Assert.True(MeasureVolumes(engine, mixer, tenthsOfSecond: 1)[0] > 0.05f);
    }

    [Fact]
    public void Sounds_and_music_can_be_muted_separately()
    {
        using var engine = new Engine();
        engine.Sounds.GetLength = Sounds.GetLength;
        var mixer = new Mixer();
        engine.Sounds.Play("Music", loops: true, isMusic: true);
        Assert.True(MeasureVolumes(engine, mixer, tenthsOfSecond: 40).Max() > 0.01f);
        engine.Sounds.IsMusicMuted = true;
        Assert.Equal(0, MeasureVolumes(engine, mixer, tenthsOfSecond: 15)[^1]);

        engine.Sounds.Play("Ambulance", loops: true);
        Assert.True(MeasureVolumes(engine, mixer, tenthsOfSecond: 3)[^1] > 0.01f);
        engine.Sounds.IsSoundMuted = true;
        Assert.Equal(0, MeasureVolumes(engine, mixer, tenthsOfSecond: 3)[^1]);
    }
}
