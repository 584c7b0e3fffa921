using Wendmoor.Tests.Lab;

namespace Wendmoor.Tests;

public sealed class WorkTimerTests : IDisposable
{
    readonly Engine engine = new();

    public void Dispose() => engine.Dispose();

    // There are three tasks of 30 seconds each, and the first one has 10 seconds left.
    [Theory]
    [InlineData(0, 3, 10)]
    [InlineData(9, 3, 1)]
    [InlineData(10, 2, 30)]
    [InlineData(45, 1, 25)]
    [InlineData(70, 0, 0)]
    [InlineData(31536000000, 0, 0)]
    public void A_queue_goes_on_while_nobody_plays(long secondsAway, int expectedTasks, double secondsLeft)
    {
        var remainingTasks = 3;
        var timer = new WorkTimer(static () => 30);
        timer.StartWithSecondsLeft(10);
        timer.CatchUp(new Absence(secondsAway), _ => { if (--remainingTasks > 0) timer.Start(); });
        Assert.Equal((expectedTasks, secondsLeft, expectedTasks > 0), (remainingTasks, timer.SecondsLeft, timer.IsRunning));
    }

    // With 32-bit floating-point numbers, rounding errors would add up.
    [Theory]
    [InlineData(36000)]
    [InlineData(2592000)]
    public void The_timer_loses_no_time_between_short_tasks(int taskSeconds)
    {
        var timer = new WorkTimer(() => taskSeconds);
        timer.Start();
        for (var i = 0; i < 600 * 30; i++) timer.Advance(engine.Clock.Delta);
        Assert.Equal(600, timer.SecondsDone, 0.01);
    }

    [Theory]
    [InlineData("1,234.50", 1234.5)]
    [InlineData("-1.00", -1.0)]
    [InlineData("NaN", null)]
    [InlineData("1e300", null)]
    [InlineData("soon", null)]
    [InlineData(null, null)]
    public void Only_times_that_can_be_saved_again_are_accepted(string? text, double? seconds)
    {
        Assert.Equal(seconds, WorkTimer.TryParse(text, out var parsedSeconds) ? parsedSeconds : null);
        if (seconds is { } validSeconds) Assert.Equal(text, WorkTimer.ToText(validSeconds));
    }
}
