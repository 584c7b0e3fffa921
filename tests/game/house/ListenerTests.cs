using Wendmoor.Goals;

namespace Wendmoor.Tests;

public sealed class ListenerTests
{
    [Fact]
    public void Listeners_are_called_one_by_one_so_that_a_failure_affects_no_other()
    {
        var directCalls = DirectEventCalls.FindIn("Wendmoor.Platform", "Wendmoor.Game").ToArray();
        Assert.True(directCalls.Length == 0, $"""
            These methods call all listeners at once. If one of them fails, the others are not called, and the caller is interrupted as well:
              {string.Join("\n  ", directCalls)}
            Write Listeners.Notify(Changed) instead of Changed?.Invoke(), and Listeners.Notify(Changed, args) instead of Changed?.Invoke(args).
            """);
    }

    [Fact]
    public void Rewards_are_paid_and_saved_even_if_listeners_fail()
    {
        var log = new List<LogLine>();
        var notifications = new List<string>();
        var folder = Directory.CreateTempSubdirectory("wendmoor-").FullName;
        Log.SetAsyncContextListener(log.Add);
        try
        {
            using var engine = new Engine();
            GameStart.StartGame(engine, new StartOptions { DataFolder = folder });
            var goals = AllFeatures.Get<LevelGoals>().Goals.GoalList;
            // These listeners are added before the hospital is loaded, so they are called before most of the game's own.
            BaseGameState.Loaded += () => Fail("Loaded");
            BaseGameState.OnLevelUp += () => Fail("OnLevelUp");
            goals.GoalReached += _ => Fail("Reached");
            Step(120);
            BaseGameState.OnLevelUp += () => notifications.Add("level");
            goals.GoalReached += _ => notifications.Add("goal");

            var player = GameState.Get();
            var diamonds = player.Diamonds;
            player.AddExperience(player.GetExpForLevel(1) + player.GetExpForLevel(2), EconomySource.Tutorial);
            var goal = goals.Objectives[0];
            goal.CompleteGoal();
            AllFeatures.Get<LevelGoals>().Goals.ClaimReward(goal);
            Step(6);
            Assert.Equal(["level", "level", "goal"], notifications);
            Assert.True(player.Diamonds > diamonds, "Nothing was paid for the levels.");
            var storedSave = SaveLoadController.LoadSaveFromFile(CognitoEntry.SaveID!)!;
            Assert.Equal((3, player.Coins, player.Diamonds), (storedSave.Level, storedSave.CoinAmount, storedSave.DiamondAmount));
            Assert.Equal(["Loaded", "OnLevelUp", "OnLevelUp", "Reached"],
                log.Where(static line => line.Level == LogLevel.Error).Select(static line => line.Text.Split("on purpose: ")[^1].Split('\n')[0].Trim()));
        }
        finally
        {
            Log.SetAsyncContextListener(null);
            Directory.Delete(folder, recursive: true);
        }

        static void Fail(string eventName) => throw new InvalidOperationException("on purpose: " + eventName);

        static void Step(int steps)
        {
            for (var i = 0; i < steps; i++) Engine.Current.Step();
        }
    }
}
