using static Wendmoor.Tests.TaskRunner;

namespace Wendmoor.Tests;

/// <summary>The player's clock may show any time and may be corrected at any moment.</summary>
public sealed class WrongClockTests
{
    [Fact]
    public void A_hospital_is_played_and_stored_whatever_the_clock_says()
    {
        var clock = new TestClock();
        var log = new List<LogLine>();
        var storedCode = "";
        var folder = Directory.CreateTempSubdirectory("wendmoor-").FullName;
        var today = clock.Now;
        Log.SetAsyncContextListener(log.Add);
        try
        {
            foreach (var days in (int[])[0, 400, 1, 29_000, 2, -9_000, 3])
            {
                clock.Now = today.AddDays(days);
                using var engine = new Engine(clock);
                GameStart.StartGame(engine, new StartOptions { DataFolder = folder });
                for (var i = 0; i < 600 && !AreaMapController.HomeMapLoaded; i++) engine.Step();
                // The last save is loaded, whatever its date.
                var player = GameState.Get();
                if (storedCode.Length > 0) Assert.Equal(storedCode, player.PersonalFriendCode);
                storedCode = $"{days} days";
                player.hospitalLevel = 32;
                player.PersonalFriendCode = storedCode;
                foreach (var shift in (int[])[0, 500, -500, 0])
                {
                    clock.Now = today.AddDays(days + shift);
                    for (var i = 0; i < 90; i++) engine.Step();
                }
                Assert.True(WaitFor(SaveSynchronizer.Instance.SaveBeforeRequest()));
            }
        }
        finally
        {
            Log.SetAsyncContextListener(null);
            Directory.Delete(folder, recursive: true);
        }
        Assert.DoesNotContain(log, static line => line.Level == LogLevel.Error);
    }
}
