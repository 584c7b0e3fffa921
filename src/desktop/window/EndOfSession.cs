using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// Hears that the player logs off or shuts the computer down, where that comes as no signal. Windows tells the window and ends the
/// program after the answer; on Linux the screen can be gone before anything else is heard, and the library of its windows ends
/// the program. So the last save has to be done within the call that tells it.
/// </summary>
static unsafe partial class EndOfSession
{
    const int WindowProcedure = -4;
    const uint MayItEnd = 0x11, ItEnds = 0x16;

    static Action? save;
    static nint before;

    /// <param name="window">The system's own handle of it.</param>
    /// <param name="saveNow">Returns when everything is saved.</param>
    public static void Hear(nint window, Action saveNow)
    {
        save = saveNow;
        if (OperatingSystem.IsWindows()) before = SetWindowLongPtrW(window, WindowProcedure, (nint)(delegate* unmanaged<nint, uint, nint, nint, nint>)&Answer);
        if (OperatingSystem.IsLinux()) XSetIOErrorHandler(&LoseScreen);
    }

    static void SaveAndEnd()
    {
        // The program's end may need the screen that is gone, and come here again.
        if (Interlocked.Exchange(ref save, null) is not { } saveNow) return;
        try { saveNow(); }
        catch (Exception problem) { Log.Error($"The last save failed: {problem}"); }
        // Going on would mean to be ended at any moment, perhaps within the next file.
        Environment.Exit(0);
    }

    [UnmanagedCallersOnly]
    static nint Answer(nint window, uint message, nint word, nint more)
    {
        if (message == MayItEnd) return 1;
        if (message == ItEnds && word != 0) SaveAndEnd();
        return CallWindowProcW(before, window, message, word, more);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int LoseScreen(nint display)
    {
        SaveAndEnd();
        return 0;
    }

    [LibraryImport("user32")]
    private static partial nint SetWindowLongPtrW(nint window, int which, nint value);

    [LibraryImport("user32")]
    private static partial nint CallWindowProcW(nint procedure, nint window, uint message, nint word, nint more);

    [LibraryImport("libX11.so.6")]
    private static partial nint XSetIOErrorHandler(delegate* unmanaged[Cdecl]<nint, int> handler);
}
