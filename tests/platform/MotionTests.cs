using System.Numerics;
using Wendmoor.Platform.World;

namespace Wendmoor.Platform.Tests;

public class MotionTests
{
    sealed class Compass : Component, IFacing
    {
        public Vector2 Facing { get; set; }
    }

    [Theory]
    [InlineData(0f, 60)]      // 4 tiles at 2 tiles per second
    [InlineData(0.5f, 56)]    // the corner is cut
    public void A_journey_rounds_its_corners_at_a_steady_pace_and_looks_ahead(float corners, int steps)
    {
        using var engine = new Engine();
        var car = new SceneObject("car");
        var arrivalCount = 0;
        var compass = car.Add(new Compass());
        var follower = car.Add(new PathFollower([default, new(2, 0, 0), new(2, 0, 2)], speed: 2, corners) { Arrived = () => arrivalCount++ });
        engine.Step();
        Assert.True(compass.Facing is { X: > 0, Y: 0 });
        for (var step = 1; step < steps - 1; step++) engine.Step();
        Assert.False(follower.HasArrived);
        for (var step = 0; step < 4; step++) engine.Step();
        Assert.Equal((1, new Vector3(2, 0, 2)), (arrivalCount, car.Position));
        Assert.True(compass.Facing is { X: < 0.01f, Y: > 0 });
    }

    [Fact]
    public void A_repeated_journey_never_ends()
    {
        using var engine = new Engine();
        var bird = new SceneObject("bird");
        var follower = bird.Add(new PathFollower([default, new(1, 1, 0), default], speed: 5) { Repeats = true });
        for (var step = 0; step < 100; step++) engine.Step();
        Assert.False(follower.HasArrived);
        Assert.InRange(bird.Position.Length(), 0, 1.5f);
    }

    [Fact]
    public void An_animator_follows_its_parameters_and_raises_its_events()
    {
        using var engine = new Engine();
        var moments = new List<string>();
        var animator = new SceneObject("door").Add(new Animator(new AnimatorPlan
        {
            Bools = ["IsOpen"],
            Triggers = ["Knock"],
            States =
            [
                new AnimatorState("Closed", seconds: 0),
                new AnimatorState("Opening", seconds: 0.5f) { Events = [(0.5f, () => moments.Add("half"))] },
                new AnimatorState("Shaking", seconds: 0.2f),
            ],
            Transitions =
            [
                new Transition("Closed", "Opening", Condition.Is("IsOpen")),
                new Transition("Opening", "Closed", Condition.Is("IsOpen", value: false)),
                new Transition(null, "Shaking", Condition.Is("Knock")),
                new Transition("Shaking", "Closed") { MinTimesPlayed = 1 },
            ],
        }));
        animator.SetBool("IsOpen", true);
        engine.Step();
        Assert.Equal(("Opening", 0f), (animator.State, animator.TimesPlayed));
        for (var i = 0; i < 16; i++) engine.Step();
        Assert.Equal(["half"], moments);
        Assert.True(animator.TimesPlayed > 1);

        animator.SetBool("IsOpen", false);
        animator.SetTrigger("Knock");
        engine.Step();
        engine.Step();
        Assert.Equal("Shaking", animator.State);
        for (var i = 0; i < 8; i++) engine.Step();
        Assert.Equal("Closed", animator.State);
    }

    [Fact]
    public void A_motion_ends_with_its_owner_or_when_another_takes_its_channel()
    {
        using var engine = new Engine();
        var owner = new SceneObject("owner");
        var firstProgress = 0f;
        var secondProgress = 0f;
        engine.Ui.Motions.Start(seconds: 1, t => firstProgress = t, owner: owner, channel: "x");
        for (var i = 0; i < 15; i++) engine.Step();
        engine.Ui.Motions.Start(seconds: 1, t => secondProgress = t, owner: owner, channel: "x");
        for (var i = 0; i < 15; i++) engine.Step();
        Assert.Equal((0.5f, 0.5f), (MathF.Round(firstProgress, 2), MathF.Round(secondProgress, 2)));
        owner.Destroy();
        engine.Step();
        Assert.False(engine.Ui.Motions.IsAnyRunning);
    }

    [Fact]
    public void A_curve_meets_its_points_and_stays_level_beyond_them()
    {
        var curve = Curve.InOut(fromTime: 1, from: 10, toTime: 3, to: 20);
        Assert.Equal([10f, 10f, 15f, 20f, 20f], [curve.Evaluate(0), curve.Evaluate(1), curve.Evaluate(2), curve.Evaluate(3), curve.Evaluate(9)]);
        Assert.Equal(2.5f, Curve.Line(fromTime: 0, from: 0, toTime: 4, to: 10).Evaluate(1), 0.0001f);
    }
}
