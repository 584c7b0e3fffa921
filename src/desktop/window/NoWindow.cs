using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// Says why no window opens. The library under it tells its log of the failure and then runs on into a crash that nothing can
/// catch, so the program has to end within that very line of the log.
/// </summary>
static unsafe class NoWindow
{
    // The numbers are those of a missing, an old and an unfit OpenGL.
    static readonly string[] Fatal = ["Failed to init", "65542", "65543", "65545"];

    public static void EndPlainly()
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetTraceLogCallback(&Hear);
    }

    public static void Forget()
    {
        Raylib.SetTraceLogCallback(null);
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Hear(int level, sbyte* text, sbyte* arguments)
    {
        var line = Logging.GetLogMessage((nint)text, (nint)arguments);
        if (!Array.Exists(Fatal, line.Contains)) return;
        const string message = "Wendmoor can't open its window: it needs a screen and a driver for OpenGL 3.3.";
        Terminal.Complain(message);
        Log.Info($"{message} {line}");
        Environment.Exit(1);
    }
}
