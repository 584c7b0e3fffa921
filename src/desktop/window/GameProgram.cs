using Wendmoor.Core;

namespace Wendmoor.Desktop.Window;

/// <summary>The game in its window, from the first picture to the last save.</summary>
static class GameProgram
{
    public static int Run(string folder)
    {
        using var log = new LogFile(folder);
        using var first = FirstStart.Claim(folder);
        if (first is null)
        {
            Log.Info("Wendmoor runs already; its window comes forward.");
            return 0;
        }
        GameWindow? window = null;
        try
        {
            window = GameWindow.Open(folder);
            first.SecondStarted = window.ComeForward;
            using var engine = new Engine(TimeProvider.System, Environment.TickCount) { RepeatsExactly = false };
            GameStart.Begin(engine, new StartOptions { DataFolder = folder });
            window.Play(engine);
            return 0;
        }
        catch (Exception exception)
        {
            CrashReport.Tell(folder, log, exception, window is not null);
            return 1;
        }
        finally { window?.Dispose(); }
    }
}
