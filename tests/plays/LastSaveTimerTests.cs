using System.Diagnostics;
using Wendmoor.Desktop.Window;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Plays.Tests;

public class LastSaveTimerTests
{
    [Fact]
    public void A_server_that_does_not_answer_cannot_keep_the_window_open_although_the_game_still_writes()
    {
        using var engine = new Engine { IsDeterministic = false };
        engine.DelayExitUntilDone(new TaskCompletionSource().Task);
        engine.Quit();
        var lastSaveTimer = new LastSaveTimer(engine);
        var timeSinceQuit = Stopwatch.StartNew();
        for (var nextWrite = 0; lastSaveTimer.MustKeepRunning && timeSinceQuit.Elapsed.TotalSeconds < 20; Thread.Sleep(10))
        {
            if (timeSinceQuit.Elapsed.TotalSeconds < nextWrite) continue;
            nextWrite++;
            Preferences.SetInBackground("hospital", static () =>
            {
                Thread.Sleep(100);
                return "";
            });
        }
        Assert.InRange(timeSinceQuit.Elapsed.TotalSeconds, 4, 15);
    }
}
