using System.Numerics;
using Wendmoor.Vip;

namespace Wendmoor.Tests;

public class SoundAndEffectTests : IDisposable
{
    readonly Engine engine = new();

    public void Dispose() => engine.Dispose();

    void Step(int count)
    {
        for (var i = 0; i < count; i++) engine.Step();
    }

    [Fact]
    public void The_sound_settings_hold_despite_pauses_and_the_last_change_counts()
    {
        var sounds = SoundsController.Instance;
        sounds.MuteSound();
        sounds.PlayCoinIncrease();
        Step(1);
        Assert.Empty(engine.Sounds.Playing);
        Assert.False(sounds.IsSoundEnabled());
        sounds.MuteSound();
        sounds.UnmuteSound();
        sounds.PlayCoinIncrease();
        Step(1);
        Assert.True(sounds.IsSoundEnabled());
        Assert.Equal(["Meadow", "Murmur", "CoinIncrease"], engine.Sounds.Playing.Select(sound => sound.Name));
        sounds.PauseSoundsAndMusic();
        Step(1);
        Assert.Empty(engine.Sounds.Playing);
        sounds.CheckSoundSettings();
        sounds.PlayCoinIncrease();
        Step(1);
        Assert.Equal(["Music", "Meadow", "Murmur", "CoinIncrease"], engine.Sounds.Playing.Select(sound => sound.Name));
    }

    [Fact]
    public void Equal_sounds_at_once_are_heard_as_one()
    {
        var sounds = SoundsController.Instance;
        for (var table = 0; table < 10; table++) sounds.PlaySeedElixir();
        sounds.PlayCoinIncrease();
        Step(1);
        Assert.Equal(["SowElixir", "CoinIncrease"], engine.Sounds.Playing.Select(static sound => sound.Name));
        Step(3);
        sounds.PlaySeedElixir();
        Step(1);
        Assert.Equal(2, engine.Sounds.Playing.Count(static sound => sound.Name == "SowElixir"));
    }

    [Fact]
    public void Looping_sounds_end_when_their_scene_is_left()
    {
        using var ward = new TestWardWithMothers();
        var car = new SceneObject("car").Add(AllFeatures.GetBuildingFactory("CarMaternity")!());
        var helicopter = new SceneObject("helicopter").Add(new HeliController());
        ward.PlaySeconds(0.1f);
        helicopter.StartTutorialFlyBy();
        for (var i = 0; i < 5; i++) car.Clicked();
        string[] GetPlayingSounds()
        {
            ward.PlaySeconds(0.1f);
            return [.. ward.Engine.Sounds.Playing.Select(static sound => sound.Name).Intersect(["FlyTeaser", "CarAlarm"])];
        }
        Assert.Equal(["FlyTeaser", "CarAlarm"], GetPlayingSounds());
        car.Object.Destroy();
        helicopter.Object.Destroy();
        Assert.Empty(GetPlayingSounds());
    }

    sealed class TestEffect : Component, IVisualEffect
    {
        public int RunCount;
        public bool IsOver;
        public void RunVisualEffect() => RunCount++;
        public bool HasEnded() => IsOver;
    }

    [Fact]
    public void Fireworks_go_off_one_after_the_other_and_then_rest_for_a_while()
    {
        var fireworksBox = new SceneObject("box");
        var wick = new SceneObject("wick");
        var firstEffect = fireworksBox.Add<TestEffect>();
        var secondEffect = fireworksBox.Add<TestEffect>();
        var fireworks = fireworksBox.Add(new FireWorks(wick));
        fireworks.RunVisualEffects(CoolDown: 10);
        Step(5);
        Assert.Equal((1, 0, false), (firstEffect.RunCount, secondEffect.RunCount, wick.Active));
        firstEffect.IsOver = secondEffect.IsOver = true;
        fireworks.RunVisualEffects(CoolDown: 10);
        Step(5);
        Assert.Equal((1, 1), (firstEffect.RunCount, secondEffect.RunCount));
        Step(300);
        Assert.True(wick.Active);
        fireworks.RunVisualEffects(CoolDown: 10);
        Assert.Equal((2, false), (firstEffect.RunCount, wick.Active));
        // Moving the box deactivates it for a moment. After that, the fireworks can be lit again at once.
        fireworksBox.Active = false;
        fireworksBox.Active = true;
        Assert.True(wick.Active);
        fireworks.RunVisualEffects(CoolDown: 10);
        Assert.Equal(3, firstEffect.RunCount);
    }

    [Fact]
    public void A_single_scaling_animation_returns_to_the_original_size()
    {
        var sceneObject = new SceneObject("thing");
        var animator = sceneObject.Add(new TransformScaleAnimator { to = new Vector3(2), animationSpeed = 2 });
        animator.StartAnimation();
        Step(13);
        Assert.InRange(sceneObject.Scale.X, 1.8f, 2);
        Step(5);
        Assert.Equal(Vector3.One, sceneObject.Scale);
    }

    sealed class Counter(Vector2 position) : IGiftable
    {
        public int ArrivalCount;
        public Vector2 GetPosition() => position;
        public void RunItemAddedAnimation() => ArrivalCount++;
    }

    [Theory]
    [InlineData(GiftType.Exp, 1)]
    [InlineData(GiftType.Medicine, -1)]
    public void Rewards_swing_out_to_their_own_side_without_leaving_the_screen(GiftType type, int side)
    {
        var (from, to) = (new Vector2(1200, 650), new Vector2(60, 45));
        var gifts = new SceneObject("gifts").Add<GiftSystem>();
        var counter = new Counter(to);
        gifts.RegisterTarget(type, counter);
        gifts.CreateGiftParticleUI(type, from, amount: 1, delay: 0, duration: 1.75f, startScale: Vector3.One, endScale: Vector3.One);
        var icon = engine.Ui.Toasts.Children.OfType<Platform.Ui.Element>().Single(element => element.Name == "Gift");
        var leftDirection = Vector2.Normalize(new Vector2(to.Y - from.Y, from.X - to.X));
        var maxOffset = 0f;
        for (var i = 0; i < 50; i++)
        {
            engine.Step();
            engine.BeginDraw(Engine.StepSeconds);
            Assert.Equal(icon.Offset, Vector2.Clamp(icon.Offset, Vector2.Zero, engine.Ui.CanvasSize));
            maxOffset = MathF.Max(maxOffset, side * Vector2.Dot(icon.Offset - from, leftDirection));
        }
        Assert.True(maxOffset > 20, $"{maxOffset}");
        Assert.True(Vector2.Distance(to, icon.Offset) < 20 && counter.ArrivalCount == 0);
        Step(5);
        Assert.Equal((1, true), (counter.ArrivalCount, icon.IsDestroyed));
    }
}
