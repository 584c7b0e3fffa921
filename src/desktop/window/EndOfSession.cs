using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// Saves when the player logs off or shuts the computer down, if no signal announces that. Windows notifies the window and ends the program after
/// its answer. On Linux, the display may be gone before there is any other notice, and then the X11 library ends the program. So the last save
/// has to be finished before these calls return.
/// </summary>
static unsafe partial class EndOfSession
{
    const int WindowProcedure = -4;
    const uint MayItEnd = 0x11, ItEnds = 0x16;

    static Action? save;
    static nint before;

    /// <param name="window">The system's handle of the window.</param>
    /// <param name="saveNow">Saves everything, and only returns when this is done.</param>
    public static void Hear(nint window, Action saveNow)
    {
        save = saveNow;
        if (OperatingSystem.IsWindows()) before = SetWindowLongPtrW(window, WindowProcedure, (nint)(delegate* unmanaged<nint, uint, nint, nint, nint>)&Answer);
        if (OperatingSystem.IsLinux()) XSetIOErrorHandler(&LoseScreen);
    }

    static void SaveAndEnd()
    {
        // While the program ends, it may try to use the lost display, which would call this method again.
        if (Interlocked.Exchange(ref save, null) is not { } saveNow) return;
        try { saveNow(); }
        catch (Exception problem) { Log.Error($"The last save failed: {problem}"); }
        // If the program went on, it could be ended at any moment, perhaps while it writes the next file.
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
