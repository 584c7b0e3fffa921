using System.Text.RegularExpressions;
using Wendmoor.Platform.Services;

namespace Wendmoor.Platform;

public enum LogLevel { Info, Warning, Error }

public readonly record struct LogLine(LogLevel Level, string Text);

/// <summary>
/// The program's log. An error always means that something has gone wrong, so an automated play fails if the log contains one. Can be used from
/// any thread.
/// <para>
/// People may send log files to others, so every player's identity is replaced by a short hash, even in exception messages.
/// </para>
/// </summary>
public static partial class Log
{
    // Each async context has its own listener, so that tests running in parallel only receive their own lines.
    static readonly AsyncLocal<Action<LogLine>?> ContextListener = new();
    static Action<LogLine>? globalListener;

    /// <summary>If false, only warnings and errors are written.</summary>
    public static bool IsVerbose { get; set; } = true;

    public static void Info(string text)
    {
        if (IsVerbose) Write(new LogLine(LogLevel.Info, text));
    }

    public static void Warning(string text) => Write(new LogLine(LogLevel.Warning, text));
    public static void Error(string text) => Write(new LogLine(LogLevel.Error, text));
    public static void Error(string text, Exception exception) => Write(new LogLine(LogLevel.Error, $"{text}: {exception}"));

    /// <summary>
    /// Sends everything that is logged in the current async context, including the tasks and threads it starts, to <paramref name="listener"/>.
    /// </summary>
    public static void SetAsyncContextListener(Action<LogLine>? listener) => ContextListener.Value = listener;

    /// <summary>Sends everything that is logged anywhere in the process to <paramref name="listener"/>.</summary>
    public static void SetGlobalListener(Action<LogLine>? listener) => globalListener = listener;

    [GeneratedRegex("[a-z][a-z0-9-]{1,31}:[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}")] private static partial Regex IdentityPattern();

    static void Write(LogLine line)
    {
        line = line with { Text = IdentityPattern().Replace(line.Text, static match => LocalIdentity.GetShortHash(match.Value)) };
        ContextListener.Value?.Invoke(line);
        globalListener?.Invoke(line);
    }
}
