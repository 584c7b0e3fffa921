using Wendmoor.Platform.Storage;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// Writes the log to the folder with the player's data, and keeps the log of the previous run. Warnings and errors also appear on standard error.
/// </summary>
sealed class LogFile : IDisposable
{
    readonly Lock fileLock = new();
    readonly StreamWriter? file;
    readonly Queue<string> recentLines = new();
    readonly Dictionary<string, int> repetitions = [];

    public LogFile(string folder)
    {
        var path = Path.Combine(folder, "log.txt");
        try
        {
            if (File.Exists(path)) File.Move(path, Path.Combine(folder, "log-before.txt"), overwrite: true);
            file = new StreamWriter(new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete)) { AutoFlush = true };
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Terminal.PrintError($"No log can be written to {path}: {exception.Message}");
        }
        Log.SetGlobalListener(Write);
        TaskScheduler.UnobservedTaskException += LogUnobservedFailure;
    }

    // Many tasks, such as refreshing a list, are started without anybody awaiting them, so their failures would leave no trace. The runtime reports
    // them some time later, when it removes the task from memory. This is only a warning, because the reason may be a lost connection.
    static void LogUnobservedFailure(object? sender, UnobservedTaskExceptionEventArgs args)
    {
        // If the player's data can't be opened, the player has already been told why.
        if (args.Exception.InnerException is not DataUnavailableException)
            Log.Warning($"A task that nobody awaited has failed: {args.Exception.InnerException}");
    }

    public string[] RecentLines { get { lock (fileLock) return [.. recentLines]; } }

    void Write(LogLine line)
    {
        var isProblem = line.Level != LogLevel.Info;
        lock (fileLock)
        {
            if ((isProblem ? LimitRepetitions(line.Text) : line.Text) is not { } message) return;
            message = Sanitise(message);
            var text = $"{DateTime.UtcNow:yyyy-MM-dd HH:mm:ss.fff} {line.Level,-7} {message}";
            // If the disk is full, the game continues without the log until there is space again. While the program ends, the file may already be
            // closed when another thread wants to write.
            try { file?.WriteLine(text); }
            catch (Exception exception) when (exception is IOException or ObjectDisposedException) { }
            if (isProblem) Terminal.PrintError(message);
            recentLines.Enqueue(text);
            if (recentLines.Count > 200) recentLines.Dequeue();
        }
    }

    // The text may quote what other players have written, so it must not contain characters that control a terminal, or lines that look like
    // entries of the log.
    static string Sanitise(string text) =>
        string.Concat(text.Where(static letter => letter is '\n' or '\t' || !char.IsControl(letter))).Replace("\n", "\n    ", StringComparison.Ordinal);

    /// <summary>
    /// Returns the text to write to the log; null if nothing should be written. A problem that occurs in every frame would fill the disk, so the
    /// same message is usually written only ten times. After that, the log only says now and then how often the problem has occurred.
    /// </summary>
    string? LimitRepetitions(string text)
    {
        var beginning = text.Split('\n', 2)[0];
        if (repetitions.Count > 1000) repetitions.Clear();
        var repetitionCount = repetitions[beginning] = repetitions.GetValueOrDefault(beginning) + 1;
        if (repetitionCount <= 10) return text;
        return repetitionCount % 1000 == 0 ? $"{beginning} ({repetitionCount} times so far)" : null;
    }

    public void Dispose()
    {
        TaskScheduler.UnobservedTaskException -= LogUnobservedFailure;
        Log.SetGlobalListener(listener: null);
        lock (fileLock)
            try { file?.Dispose(); }
            catch (IOException) { }
    }
}
