namespace Wendmoor.Platform;

public enum LogLevel { Info, Warning, Error }

public readonly record struct LogLine(LogLevel Level, string Text);

/// <summary>
/// The program's log. An error always means that something went wrong: plays and tests fail on one. Any thread may write.
/// </summary>
public static class Log
{
    // One listener for each flow of execution, so that tests running side by side hear only themselves.
    static readonly AsyncLocal<Action<LogLine>?> Listener = new();
    static Action<LogLine>? everywhere;

    public static void Info(string text) => Write(new LogLine(LogLevel.Info, text));
    public static void Warning(string text) => Write(new LogLine(LogLevel.Warning, text));
    public static void Error(string text) => Write(new LogLine(LogLevel.Error, text));
    public static void Error(string text, Exception exception) => Write(new LogLine(LogLevel.Error, $"{text}: {exception}"));

    /// <summary>Sends what this flow of execution logs, the tasks and threads it starts included, to <paramref name="listener"/>.</summary>
    public static void ListenHere(Action<LogLine>? listener) => Listener.Value = listener;

    /// <summary>Hears every line of the process.</summary>
    public static void ListenEverywhere(Action<LogLine>? listener) => everywhere = listener;

    static void Write(LogLine line)
    {
        Listener.Value?.Invoke(line);
        everywhere?.Invoke(line);
    }
}
