using System.Diagnostics;
using System.Runtime.InteropServices;
using Wendmoor.Core;
using Wendmoor.DevTools.Shelf;
using Wendmoor.Hospital;
using Wendmoor.Platform.Storage;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Desktop.Window;

/// <summary>Runs the game in its window, from the first picture to the last save.</summary>
static class GameProgram
{
    public static int Run(string? chosenFolder, bool isForDevelopment)
    {
        string folder;
        string? refusalReason;
        SingleInstance? claimedInstance;
        try
        {
            folder = PlayerFolder.Open(chosenFolder);
            claimedInstance = SingleInstance.TryClaim(folder, out refusalReason);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            CrashReport.ShowStorageError(exception);
            return 1;
        }
        using var instance = claimedInstance;
        if (instance is null && refusalReason is not null)
        {
            CrashReport.ShowNotResponding(folder, refusalReason);
            return 1;
        }
        if (instance is null)
        {
            Console.WriteLine("Wendmoor is already running, so its window comes to the front.");
            return 0;
        }
        using var log = new LogFile(folder);
        // An unhandled exception on another thread ends the program. Nothing is shown in the window, because it can only be used on the main thread.
        AppDomain.CurrentDomain.UnhandledException += (_, arguments) =>
            CrashReport.Show(folder, log, (Exception)arguments.ExceptionObject, window: null);
        GameWindow? window = null;
        try
        {
            window = GameWindow.Open(folder);
            Log.Info($"The window appeared {(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalMilliseconds:0} ms after the start.");
            instance.SecondInstanceStarted = window.BringToFront;
            using var terminationHandler = new TerminationHandler(window);
            DevelopSaveHolder? testHospital = null;
            do testHospital = RunGame(window, folder, isForDevelopment, testHospital);
            while (window.IsRestarting);
            return 0;
        }
        catch (Exception exception)
        {
            CrashReport.Show(folder, log, exception, window);
            return 1;
        }
        finally { window?.Dispose(); }
    }

    /// <returns>The test hospital that was open at the end, so that it can be opened again after a restart; null if there was none.</returns>
    static DevelopSaveHolder? RunGame(GameWindow window, string folder, bool isForDevelopment, DevelopSaveHolder? testHospital)
    {
        using var engine = new Engine(TimeProvider.System, Environment.TickCount) { IsDeterministic = false };
        GameStart.StartGame(engine, new StartOptions
        {
            DataFolder = folder, ShowsTitle = true, ShowsWelcome = true, HasTutorial = true, IsForDevelopment = isForDevelopment, TestHospital = testHospital,
        });
        window.StoreNextSky((LoadingScreenPicker.NextIndex + 1) % Daytime.All.Count);
        window.RunGame(engine);
        // Each journey to a neighbour has shown another loading screen.
        window.StoreNextSky(LoadingScreenPicker.NextIndex);
        while (SaveSynchronizer.Instance.IsLastSaveMissing && AskToRetry(window))
        {
            PlayerData.MakeFileWritableAgain();
            SaveSynchronizer.Instance.SaveBeforeExit();
            window.RunGame(engine);
        }
        // If another program has locked the data file, writing the last changes takes a while, and the window wouldn't respond during this time.
        if (!window.IsRestarting) GameWindow.Hide();
        return DevelopSaveHolder.Instance;
    }

    // Asks the player whether to try the last save again. The question closes by itself if the system tells the program to end.
    static bool AskToRetry(GameWindow window)
    {
        var yes = Texts.Get("SAVE_REFUSED/AGAIN");
        var no = Texts.Get("EXIT/LEAVE");
        var question = PlayerData.File.IsReplacedExternally ? Texts.Get("SAVE_REFUSED/REPLACED", yes, no) : Texts.Get("SAVE_REFUSED/QUESTION");
        // The player may have closed the window while it was minimised.
        window.BringToFront();
        return FinalDialog.Ask(window, Texts.Get("SAVE_REFUSED/TITLE"), question, yes, no);
    }

    /// <summary>
    /// Closes the window properly when the system or a terminal tells the program to end, for example at a logout or after Ctrl+C, so that the
    /// hospital is saved.
    /// </summary>
    sealed class TerminationHandler(GameWindow window) : IDisposable
    {
        static readonly TimeSpan MaxWait = TimeSpan.FromSeconds(5);

        static readonly ManualResetEventSlim isSaved = new();

        readonly PosixSignalRegistration[] signals =
            [.. new[] { PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP }.Select(signal => PosixSignalRegistration.Create(signal, context =>
            {
                context.Cancel = true;
                window.Close();
                // If the program's terminal is closed, Windows ends the program as soon as this handler returns, so the handler waits for the last save.
                if (OperatingSystem.IsWindows()) isSaved.Wait(MaxWait);
            }))];

        public void Dispose()
        {
            isSaved.Set();
            foreach (var signal in signals) signal.Dispose();
        }
    }
}
