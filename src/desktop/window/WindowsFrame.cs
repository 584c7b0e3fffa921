using System.Runtime.InteropServices;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// Keeps the whole window on the screen, including the frame that Windows draws around it. raylib only positions the window's content, so on a
/// small screen the title bar would be above the upper edge, where the mouse can't reach it. macOS corrects this itself. For Linux, see
/// <see cref="LinuxFrame"/>.
/// </summary>
static partial class WindowsFrame
{
    const uint MONITOR_DEFAULTTONEAREST = 2, SWP_NOZORDER = 4, SWP_NOACTIVATE = 0x10;

    /// <summary>Moves the whole window into the part of its screen that the task bar leaves free, and makes it smaller if necessary.</summary>
    public static void FitOnScreen(nint window)
    {
        var screen = new Screen { Size = Marshal.SizeOf<Screen>() };
        if (!GetWindowRect(window, out var frame) || !GetMonitorInfoW(MonitorFromWindow(window, MONITOR_DEFAULTTONEAREST), ref screen)) return;
        var fitting = frame.FitInto(screen.FreeArea);
        if (fitting != frame) SetWindowPos(window, 0, fitting.Left, fitting.Top, fitting.Width, fitting.Height, SWP_NOZORDER | SWP_NOACTIVATE);
    }

    struct Screen
    {
        public int Size;
        public ScreenBox Whole, FreeArea;
        public uint Flags;
    }

    [LibraryImport("user32")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool GetWindowRect(nint window, out ScreenBox frame);

    [LibraryImport("user32")]
    private static partial nint MonitorFromWindow(nint window, uint otherwise);

    [LibraryImport("user32")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool GetMonitorInfoW(nint monitor, ref Screen screen);

    [LibraryImport("user32")]
    private static partial int SetWindowPos(nint window, nint behind, int left, int top, int width, int height, uint how);
}
