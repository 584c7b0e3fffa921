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
        var lastSave = new LastSaveTimer(engine);
        var sinceQuit = Stopwatch.StartNew();
        for (var nextWrite = 0; lastSave.MustKeepRunning && sinceQuit.Elapsed.TotalSeconds < 20; Thread.Sleep(10))
        {
            if (sinceQuit.Elapsed.TotalSeconds < nextWrite) continue;
            nextWrite++;
            Preferences.SetInBackground("hospital", static () =>
            {
                Thread.Sleep(100);
                return "";
            });
        }
        Assert.InRange(sinceQuit.Elapsed.TotalSeconds, 4, 15);
    }
}
