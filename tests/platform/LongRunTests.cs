using Wendmoor.Platform.World;

namespace Wendmoor.Platform.Tests;

/// <summary>Many players never shut down their laptops, so the program may run for weeks.</summary>
public class LongRunTests
{
    static Engine CreateEngine(int days)
    {
        var engine = new Engine(uptime: TimeSpan.FromDays(days));
        engine.Step();
        return engine;
    }

    static void Step(int steps)
    {
        for (var i = 0; i < steps; i++) Engine.Current.Step();
    }

    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    [InlineData(30)]
    [InlineData(300)]
    public void Waits_sounds_and_double_clicks_take_as_long_as_on_the_first_day(int days)
    {
        using var engine = CreateEngine(days);
        var isOver = false;
        var slowSteps = 0;
        IEnumerator<float> CountSlowSteps()
        {
            for (; ; slowSteps++) yield return Routines.NextFrame;
        }
        Routines.RunAfter(0.5f, () => isOver = true);
        Routines.Run(CountSlowSteps(), Segment.Slow);
        engine.Sounds.GetLength = static _ => 0.5f;
        var sound = engine.Sounds.Play("Bell");
        Step(14);
        Assert.Equal((false, true), (isOver, sound.IsPlaying));
        Step(2);
        Assert.Equal((true, false), (isOver, sound.IsPlaying));
        Step(284);
        Assert.InRange(slowSteps, 69, 71);

        // The second half of a double click is ignored, but not a click that follows later.
        foreach (var (pauseSteps, isHeard) in ((int, bool)[])[(3, false), (20, true)])
        {
            engine.Input.Press(MouseButton.Left);
            engine.Step();
            engine.Input.IgnoreNextDoubleClick();
            engine.Input.Release(MouseButton.Left);
            Step(pauseSteps);
            engine.Input.Press(MouseButton.Left);
            engine.Step();
            Assert.Equal(isHeard, engine.Input.WasPressed(MouseButton.Left));
            engine.Input.Release(MouseButton.Left);
            Step(60);
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(30)]
    public void Oscillating_animations_stay_smooth(int days)
    {
        using var engine = CreateEngine(days);
        var previousValue = MathF.Sin(engine.Clock.RealPhase * 5.313f);
        // This is long enough for RealPhase to start again from zero.
        for (var i = 0; i < 200_000; i++)
        {
            engine.Step();
            var currentValue = MathF.Sin(engine.Clock.RealPhase * 5.313f);
            Assert.InRange(MathF.Abs(currentValue - previousValue), 0, 0.19f);
            previousValue = currentValue;
        }
    }

    [Fact]
    public void An_effect_that_never_ends_keeps_moving()
    {
        using var engine = CreateEngine(days: 0);
        var steam = new SceneObject("steam").Add(new Particles(new ParticleStyle { ParticlesPerSecond = 30, Lifetime = 1 }));
        // Simulate a month in steps of a quarter of an hour.
        engine.Clock.Scale = 30 * 900;
        Step(30 * 96);
        engine.Clock.Scale = 1;
        Step(60);
        Assert.InRange(steam.GetTimeAt(1) - steam.GetTimeAt(0), 0.03, 0.04);
        var visibleParticleCount = 0;
        foreach (var particle in steam.ActiveParticles)
            if (steam.TryGetState(particle, steam.GetTimeAt(0.5f), out _, out _, out _)) visibleParticleCount++;
        Assert.InRange(visibleParticleCount, 28, 31);
    }
}
