using System.Text.RegularExpressions;
using Wendmoor.Platform.Services;

namespace Wendmoor.Platform;

public enum LogLevel { Info, Warning, Error }

public readonly record struct LogLine(LogLevel Level, string Text);

/// <summary>
/// The program's log. An error always means that something went wrong: plays and tests fail on one. Any thread may write.
/// <para>Logs are handed around, so no identity stands in them, whatever a text or a failure brings along: only its print.</para>
/// </summary>
public static partial class Log
{
    // One listener for each flow of execution, so that tests running side by side hear only themselves.
    static readonly AsyncLocal<Action<LogLine>?> Listener = new();
    static Action<LogLine>? everywhere;

    /// <summary>Off, only what goes wrong is written.</summary>
    public static bool TellsAll { get; set; } = true;

    public static void Info(string text)
    {
        if (TellsAll) Write(new LogLine(LogLevel.Info, text));
    }

    public static void Warning(string text) => Write(new LogLine(LogLevel.Warning, text));
    public static void Error(string text) => Write(new LogLine(LogLevel.Error, text));
    public static void Error(string text, Exception exception) => Write(new LogLine(LogLevel.Error, $"{text}: {exception}"));

    /// <summary>Sends what this flow of execution logs, the tasks and threads it starts included, to <paramref name="listener"/>.</summary>
    public static void ListenHere(Action<LogLine>? listener) => Listener.Value = listener;

    /// <summary>Hears every line of the process.</summary>
    public static void ListenEverywhere(Action<LogLine>? listener) => everywhere = listener;

    [GeneratedRegex("[a-z][a-z0-9-]{1,31}:[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}")] private static partial Regex Identity();

    static void Write(LogLine line)
    {
        line = line with { Text = Identity().Replace(line.Text, static found => LocalIdentity.Print(found.Value)) };
        Listener.Value?.Invoke(line);
        everywhere?.Invoke(line);
    }
}
