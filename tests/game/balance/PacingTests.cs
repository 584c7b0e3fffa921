using Wendmoor.DevTools.Pacing;

namespace Wendmoor.Tests.Balance;

public sealed class PacingTests
{
    [Fact]
    public void The_first_week_never_leaves_a_player_without_something_to_do()
    {
        using var game = new PlayedEngine();
        var player = new PacedPlayer(game.Player);
        player.Play(days: 7, hours: [8, 13, 19], minutes: 15, firstMinutes: 60);
        Assert.Empty(player.DullVisits);
        double DayOf(int level) => player.Milestones.First(reached => reached.Level == level).Time / PacedPlayer.Day;
        Assert.InRange(DayOf(5), 0, 0.03);
        Assert.InRange(DayOf(10), 0.5, 4);
    }
}
