using System.Diagnostics;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// The frame that a Linux desktop draws around the picture. Some desktops put a window where the program asks for it, even when that
/// takes the title bar off the screen; and the library under the window knows neither frames nor panels. So this asks the desktop.
/// </summary>
static unsafe partial class LinuxFrame
{
    // Desktops draw the frame in their own time, and some none at all.
    const int LongestWait = 250;

    /// <summary>Moves the whole window into the free part of its screen, beside the panels, and makes it smaller when it has to.</summary>
    /// <param name="corner">Of the picture, on that screen. The window may still be on its way there.</param>
    public static void FitOnScreen(Vector2 corner, ScreenBox screen)
    {
        var display = XOpenDisplay(0);
        if (display == 0) return;
        // Somebody else's window can close while it is asked, which would end this program.
        var before = XSetErrorHandler(&Ignore);
        try
        {
            var desktop = XDefaultRootWindow(display);
            if (Ask(display, desktop, "_NET_WORKAREA") is not [var x, var y, var width, var height, ..]) return;
            if (Borders(display, desktop) is not [var left, var right, var top, var bottom]) return;
            var free = new ScreenBox((int)x, (int)y, (int)(x + width), (int)(y + height)).Shared(screen);
            if (free.Width <= 0 || free.Height <= 0) return;
            var frame = new ScreenBox((int)(corner.X - left), (int)(corner.Y - top),
                (int)(corner.X + Raylib.GetScreenWidth() + right), (int)(corner.Y + Raylib.GetScreenHeight() + bottom));
            var fitting = frame.Inside(free);
            if (fitting == frame) return;
            Raylib.SetWindowSize((int)(fitting.Width - left - right), (int)(fitting.Height - top - bottom));
            Raylib.SetWindowPosition((int)(fitting.Left + left), (int)(fitting.Top + top));
        }
        finally
        {
            XSetErrorHandler(before);
            XCloseDisplay(display);
        }
    }

    /// <summary>How wide the frame is at the left, right, top and bottom.</summary>
    static long[] Borders(nint display, nint desktop)
    {
        var me = Environment.ProcessId;
        for (var start = Stopwatch.GetTimestamp(); ; Thread.Sleep(5))
        {
            // The library doesn't tell under which number the desktop knows the window.
            var own = Array.Find(Ask(display, desktop, "_NET_CLIENT_LIST"), it => Ask(display, (nint)it, "_NET_WM_PID") is [var id, ..] && id == me);
            var borders = own == 0 ? [] : Ask(display, (nint)own, "_NET_FRAME_EXTENTS");
            if (borders.Length > 0 || Stopwatch.GetElapsedTime(start).TotalMilliseconds > LongestWait) return borders;
        }
    }

    /// <summary>The numbers that a window has under a name; none when it hasn't.</summary>
    static long[] Ask(nint display, nint window, string name)
    {
        const int most = 1024, anyKind = 0, wholeNumbers = 32;
        var atom = XInternAtom(display, name, 0);
        _ = XGetWindowProperty(display, window, atom, 0, most, 0, anyKind, out _, out var bits, out var count, out _, out var numbers);
        if (numbers == null) return [];
        var answer = bits == wholeNumbers ? new ReadOnlySpan<long>(numbers, (int)count).ToArray() : [];
        XFree(numbers);
        return answer;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Ignore(nint display, nint problem) => 0;

    const string Library = "libX11.so.6";

    [LibraryImport(Library)]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport(Library)]
    private static partial int XCloseDisplay(nint display);

    [LibraryImport(Library)]
    private static partial nint XDefaultRootWindow(nint display);

    [LibraryImport(Library)]
    private static partial delegate* unmanaged[Cdecl]<nint, nint, int> XSetErrorHandler(delegate* unmanaged[Cdecl]<nint, nint, int> handler);

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XInternAtom(nint display, string name, int onlyIfExists);

    [LibraryImport(Library)]
    private static partial int XGetWindowProperty(nint display, nint window, nint name, nint first, nint most, int deletes, nint wanted,
        out nint kind, out int bits, out nint count, out nint left, out long* numbers);

    [LibraryImport(Library)]
    private static partial int XFree(void* data);
}
