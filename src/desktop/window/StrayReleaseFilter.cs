using System.Runtime.InteropServices;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// Hides releases of the left mouse button from raylib if the button wasn't pressed on the window's content. When the player double-clicks the
/// title bar, Windows enlarges the window before the button is released. By then, the pointer is over the content, and <see cref="QuickClicks"/>
/// would take the release for a click there.
/// </summary>
static unsafe partial class StrayReleaseFilter
{
    const int GWLP_WNDPROC = -4;
    const uint WM_LBUTTONDOWN = 0x201, WM_LBUTTONUP = 0x202;

    static nint previousProcedure;
    static bool isPressed;

    public static void Install(nint window) =>
        previousProcedure = SetWindowLongPtrW(window, GWLP_WNDPROC, (nint)(delegate* unmanaged<nint, uint, nint, nint, nint>)&HandleMessage);

    [UnmanagedCallersOnly]
    static nint HandleMessage(nint window, uint message, nint wParam, nint lParam)
    {
        if (message == WM_LBUTTONUP && !isPressed) return 0;
        if (message is WM_LBUTTONDOWN or WM_LBUTTONUP) isPressed = message == WM_LBUTTONDOWN;
        return CallWindowProcW(previousProcedure, window, message, wParam, lParam);
    }

    [LibraryImport("user32")]
    private static partial nint SetWindowLongPtrW(nint window, int which, nint value);

    [LibraryImport("user32")]
    private static partial nint CallWindowProcW(nint procedure, nint window, uint message, nint wParam, nint lParam);
}
