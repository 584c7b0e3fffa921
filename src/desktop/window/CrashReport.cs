using System.Runtime.InteropServices;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Desktop.Window;

/// <summary>Tells the player why the game can't start or has stopped. If possible, the details of a crash are written to a file.</summary>
static class CrashReport
{
    // Windows can start a program from inside a zip file, but then extracts only this one file.
    const string MissingFilesMessage =
        "Wendmoor can't find the other files of its folder. If they are in a zip file, extract all of them first, and start the game there.";

    public static void Show(string folder, LogFile log, Exception exception, GameWindow? window)
    {
        var (title, message) = Describe(folder, log.RecentLines, exception);
        Terminal.PrintError($"{title}. {message}");
        if (window is not null) FinalDialog.Show(window, title, message);
        else if (exception is DllNotFoundException) WindowOpener.ShowOutsideTerminal(message);
    }

    internal static (string Title, string Message) Describe(string folder, string[] recentLines, Exception exception) =>
        exception is DataUnavailableException ? ("Your hospital can't be opened", exception.Message)
        // On other systems, the file may be there but need a newer system, which only the details say.
        : exception is DllNotFoundException && OperatingSystem.IsWindows() ? ("Some files are missing", MissingFilesMessage)
        : ("Wendmoor had to stop", "Your hospital is kept as it was last saved. Start the game again to continue.\n\n"
            + (Write(folder, recentLines, exception) is { } file ? $"The details are in\n{file}" : exception.Message));

    public static void ShowStorageError(Exception exception) => ShowBeforeStart("The hospital can't be stored",
        $"{exception.Message}\n\nMake sure that you may write there, or choose another folder with --data FOLDER.");

    /// <summary>Tells the player that another program is using the hospital but can't be asked to show its window.</summary>
    public static void ShowNotResponding(string folder, string reason) => ShowBeforeStart("Wendmoor is already running",
        $"It has the hospital in {folder} open, maybe on another computer, but its window can't be brought to the front: {reason}\n\nClose it there first.");

    static void ShowBeforeStart(string title, string message)
    {
        Terminal.PrintError($"{title}: {message}");
        // A window is opened for the message, because players who started the game from its icon don't see a terminal.
        using var window = GameWindow.Open(folder: null);
        FinalDialog.Show(window, title, message);
    }

    static string? Write(string folder, string[] recentLines, Exception exception)
    {
        var path = Path.Combine(folder, $"crash-{DateTime.UtcNow:yyyyMMdd-HHmmss}.txt");
        try
        {
            File.WriteAllLines(path,
            [
                $"Wendmoor stopped at {DateTime.UtcNow:yyyy-MM-dd HH:mm:ss} UTC",
                $"{RuntimeInformation.OSDescription}, {RuntimeInformation.ProcessArchitecture}, {RuntimeInformation.FrameworkDescription}",
                "",
                exception.ToString(),
                "",
                "The log before the crash:",
                .. recentLines,
            ]);
            return path;
        }
        catch (Exception writeException) when (writeException is IOException or UnauthorizedAccessException)
        {
            Terminal.PrintError($"The report couldn't be written to {path}: {writeException.Message}\n{exception}");
            return null;
        }
    }
}
