using System.Numerics;
using Wendmoor.IsoEngine;

namespace Wendmoor.Tests;

public class SoundAndEffectTests : IDisposable
{
    readonly Engine engine = new();

    public void Dispose() => engine.Dispose();

    void Steps(int count)
    {
        for (var i = 0; i < count; i++) engine.Step();
    }

    [Fact]
    public void The_switches_hold_whatever_was_paused_and_the_last_word_counts()
    {
        var sounds = SoundsController.Instance;
        sounds.MuteSound();
        sounds.PlayCoinIncrease();
        Steps(1);
        Assert.Empty(engine.Sounds.Playing);
        Assert.False(sounds.IsSoundEnabled());
        sounds.MuteSound();
        sounds.UnmuteSound();
        sounds.PlayCoinIncrease();
        Steps(1);
        Assert.True(sounds.IsSoundEnabled());
        Assert.Equal(["Meadow", "CoinIncrease"], engine.Sounds.Playing.Select(sound => sound.Name));
        sounds.PauseSoundsAndMusic();
        Steps(1);
        Assert.Empty(engine.Sounds.Playing);
        sounds.CheckSoundSettings();
        sounds.PlayCoinIncrease();
        Steps(1);
        Assert.Equal(["Music", "Meadow", "CoinIncrease"], engine.Sounds.Playing.Select(sound => sound.Name));
    }

    sealed class Beat : Component, IVisualEffect
    {
        public int Runs;
        public bool Ended;
        public void RunVisualEffect() => Runs++;
        public bool HasEnded() => Ended;
    }

    [Fact]
    public void Fireworks_go_off_one_after_the_other_and_rest_before_the_next_tap()
    {
        var (box, wick) = (new SceneObject("box"), new SceneObject("wick"));
        var (first, second) = (box.Add<Beat>(), box.Add<Beat>());
        var fireworks = box.Add(new FireWorks(wick));
        fireworks.RunVisualEffects(10);
        Steps(5);
        Assert.Equal((1, 0, false), (first.Runs, second.Runs, wick.Active));
        first.Ended = second.Ended = true;
        fireworks.RunVisualEffects(10);
        Steps(5);
        Assert.Equal((1, 1), (first.Runs, second.Runs));
        Steps(300);
        Assert.True(wick.Active);
        fireworks.RunVisualEffects(10);
        Assert.Equal(2, first.Runs);
    }

    [Fact]
    public void A_scale_that_ran_once_goes_back()
    {
        var thing = new SceneObject("thing");
        var motion = thing.Add(new TransformScaleAnimator { to = new Vector3(2), animationSpeed = 2 });
        motion.StartAnimation();
        Steps(13);
        Assert.InRange(thing.Scale.X, 1.8f, 2);
        Steps(5);
        Assert.Equal(Vector3.One, thing.Scale);
    }
}
