namespace Wendmoor.Desktop.Window;

/// <summary>Writes the log beside the player's data; the last run's is kept as well. Warnings and errors also appear on standard error.</summary>
sealed class LogFile : IDisposable
{
    readonly Lock gate = new();
    readonly StreamWriter? file;
    readonly Queue<string> recent = new();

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
            Terminal.Complain($"No log is written to {path}: {exception.Message}");
        }
        Log.ListenEverywhere(Write);
    }

    /// <summary>The last lines, for a report.</summary>
    public string[] Recent { get { lock (gate) return [.. recent]; } }

    void Write(LogLine line)
    {
        var text = $"{DateTime.UtcNow:yyyy-MM-dd HH:mm:ss.fff} {line.Level,-7} {line.Text}";
        lock (gate)
        {
            // On a full disk the game goes on, and so does the log when there is room again.
            try { file?.WriteLine(text); }
            catch (IOException) { }
            if (line.Level != LogLevel.Info) Terminal.Complain(line.Text);
            recent.Enqueue(text);
            if (recent.Count > 200) recent.Dequeue();
        }
    }

    public void Dispose()
    {
        Log.ListenEverywhere(null);
        lock (gate)
            try { file?.Dispose(); }
            catch (IOException) { }
    }
}
