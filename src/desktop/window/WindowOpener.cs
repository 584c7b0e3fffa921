using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// Opens a window, or tells the player why this isn't possible. raylib only logs such a failure and then crashes in a way that can't be caught,
/// so the program has to end while raylib is writing that line to its log.
/// </summary>
static unsafe partial class WindowOpener
{
    const uint MB_ICONERROR = 0x10;

    // If a line of raylib's log contains one of these texts, no window can be opened. The numbers are the error codes for missing OpenGL, an
    // outdated version of it and an unsupported pixel format.
    static readonly string[] FatalErrors = ["Failed to init", "65542", "65543", "65545"];

    // This error code is only fatal if the same line of the log also names one of the systems that connect OpenGL to a window.
    const string PlatformError = "65544";
    static readonly string[] PlatformNames = ["WGL", "GLX", "NSGL"];

    public static void OpenOrExit(int width, int height, ConfigFlags flags = 0)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetTraceLogCallback(&HandleLogLine);
        Raylib.SetConfigFlags(flags);
        Raylib.InitWindow(width, height, "Wendmoor");
        Raylib.SetTraceLogCallback(null);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void HandleLogLine(int level, sbyte* text, sbyte* arguments)
    {
        var line = Logging.GetLogMessage((nint)text, (nint)arguments);
        if (!IsFatal(line)) return;
        const string message = "Wendmoor can't open its window: it needs a screen and a driver for OpenGL 3.3.";
        Terminal.PrintError(message);
        Log.Info($"{message} {line}");
        ShowOutsideTerminal(message);
        Environment.Exit(1);
    }

    public static bool IsFatal(string line) =>
        Array.Exists(FatalErrors, line.Contains) || line.Contains(PlatformError) && Array.Exists(PlatformNames, line.Contains);

    /// <summary>Shows the message outside the terminal, on Windows and Linux, for players who started the game from its icon.</summary>
    public static void ShowOutsideTerminal(string message)
    {
        if (OperatingSystem.IsWindows()) MessageBoxW(0, message, "Wendmoor", MB_ICONERROR);
        if (OperatingSystem.IsLinux()) SystemNotifications.ShowAndWait("Wendmoor", message);
    }

    [LibraryImport("user32", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBoxW(nint owner, string text, string title, uint kind);
}
