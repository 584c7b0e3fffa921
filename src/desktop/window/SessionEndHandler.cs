using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// Saves the game and ends the program when the player logs off or shuts the computer down. Windows announces this with a message to the window.
/// On Linux, the connection to the display may be lost without warning. In both cases, the game must be saved within the handler, because the
/// program may be ended as soon as the handler returns.
/// </summary>
static unsafe partial class SessionEndHandler
{
    const int GWLP_WNDPROC = -4;
    const uint WM_QUERYENDSESSION = 0x11, WM_ENDSESSION = 0x16;

    static Action? save;
    static nint previousProcedure;

    /// <param name="window">The window's handle, which is only used on Windows.</param>
    /// <param name="saveNow">Saves everything, and only returns when this is done or has taken too long.</param>
    public static void Install(nint window, Action saveNow)
    {
        save = saveNow;
        if (OperatingSystem.IsWindows())
            previousProcedure = SetWindowLongPtrW(window, GWLP_WNDPROC, (nint)(delegate* unmanaged<nint, uint, nint, nint, nint>)&HandleMessage);
        if (!OperatingSystem.IsLinux()) return;
        XSetIOErrorHandler(&HandleLostDisplay);
        XSetErrorHandler(&HandleError);
    }

    static void SaveAndEnd()
    {
        // This method may be called again if the program tries to use the lost display while it exits. Only the first call saves the game.
        if (Interlocked.Exchange(ref save, null) is not { } saveNow) return;
        try { saveNow(); }
        catch (Exception exception) { Log.Error($"The last save failed: {exception}"); }
        // The program exits here, because the system could otherwise end it later while it is writing a file.
        Environment.Exit(0);
    }

    [UnmanagedCallersOnly]
    static nint HandleMessage(nint window, uint message, nint wParam, nint lParam)
    {
        if (message == WM_QUERYENDSESSION) return 1;
        if (message == WM_ENDSESSION && wParam != 0) SaveAndEnd();
        return CallWindowProcW(previousProcedure, window, message, wParam, lParam);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int HandleLostDisplay(nint display)
    {
        SaveAndEnd();
        return 0;
    }

    // GNOME may destroy the window before it closes the connection, so that the next request fails. By default, this would end the program unsaved.
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int HandleError(nint display, nint errorEvent)
    {
        const int requestCodeOffset = 33, changeProperty = 18, sendEvent = 25;
        // These two requests also go to other programs' windows, for example with copied text, and such a window may have closed in the meantime.
        if (((byte*)errorEvent)[requestCodeOffset] is changeProperty or sendEvent) return 0;
        SaveAndEnd();
        return 0;
    }

    [LibraryImport("user32")]
    private static partial nint SetWindowLongPtrW(nint window, int which, nint value);

    [LibraryImport("user32")]
    private static partial nint CallWindowProcW(nint procedure, nint window, uint message, nint wParam, nint lParam);

    [LibraryImport("libX11.so.6")]
    private static partial nint XSetIOErrorHandler(delegate* unmanaged[Cdecl]<nint, int> handler);

    [LibraryImport("libX11.so.6")]
    private static partial nint XSetErrorHandler(delegate* unmanaged[Cdecl]<nint, nint, int> handler);
}
