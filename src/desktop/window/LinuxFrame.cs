using System.Diagnostics;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// Keeps the whole window on the screen, including the frame that a Linux desktop draws around it. Some desktops put a window wherever the
/// program asks, even if the title bar is then off the screen. raylib doesn't know the sizes of frames and panels, so this class asks the
/// desktop. It also asks the desktop to switch to full screen and back.
/// </summary>
static unsafe partial class LinuxFrame
{
    // The longest wait for the desktop to notice the window or to draw the frame. Some desktops draw it late, and others don't draw one at all.
    const int MaxWaitMilliseconds = 250;

    /// <summary>Moves the whole window into the part of its screen that the panels leave free, and makes it smaller if necessary.</summary>
    /// <param name="corner">The top left corner of the window's content, without the frame. If the window is still being moved, this is the
    /// corner's new position.</param>
    public static void FitOnScreen(Vector2 corner, ScreenBox screen) => AskDesktop((display, desktop) =>
    {
        if (ReadProperty(display, desktop, "_NET_WORKAREA") is not [var x, var y, var width, var height, ..]) return;
        if (ReadBorders(display, desktop) is not [var left, var right, var top, var bottom]) return;
        var freeArea = new ScreenBox((int)x, (int)y, (int)(x + width), (int)(y + height)).Intersect(screen);
        if (freeArea.Width <= 0 || freeArea.Height <= 0) return;
        var frame = new ScreenBox((int)(corner.X - left), (int)(corner.Y - top),
            (int)(corner.X + Raylib.GetScreenWidth() + right), (int)(corner.Y + Raylib.GetScreenHeight() + bottom));
        var fitting = frame.FitInto(freeArea);
        if (fitting == frame) return;
        Raylib.SetWindowSize((int)(fitting.Width - left - right), (int)(fitting.Height - top - bottom));
        Raylib.SetWindowPosition((int)(fitting.Left + left), (int)(fitting.Top + top));
    });

    /// <summary>
    /// Switches to full screen or back. raylib would only make the window as large as the screen, or small again. GNOME ignores the second, and
    /// desktops that arrange windows side by side ignore both.
    /// </summary>
    /// <returns>Whether there is a desktop that can do this.</returns>
    public static bool TryToggleFullScreen()
    {
        const int clientMessageType = 33, integerBits = 32, toggle = 2, fromApplication = 1, windowManagerMask = 0x180000;
        var isAsked = false;
        AskDesktop((display, desktop) =>
        {
            var window = WaitForOwnWindow(display, desktop);
            if (window == 0) return;
            // This is an XClientMessageEvent, in which every field takes up the space of a long.
            var message = stackalloc long[24];
            message[0] = clientMessageType;
            message[4] = window;
            message[5] = XInternAtom(display, "_NET_WM_STATE", 0);
            message[6] = integerBits;
            message[7] = toggle;
            message[8] = XInternAtom(display, "_NET_WM_STATE_FULLSCREEN", 0);
            message[10] = fromApplication;
            isAsked = XSendEvent(display, desktop, 0, windowManagerMask, message) != 0;
        });
        return isAsked;
    }

    /// <summary>Returns the X11 id of the window; 0 if there is no desktop that has noticed it.</summary>
    public static nint FindOwnWindow()
    {
        var window = 0L;
        AskDesktop((display, desktop) => window = WaitForOwnWindow(display, desktop));
        return (nint)window;
    }

    static long WaitForOwnWindow(nint display, nint desktop)
    {
        for (var start = Stopwatch.GetTimestamp(); ; Thread.Sleep(5))
        {
            var window = FindOwnWindow(display, desktop);
            if (window != 0 || Stopwatch.GetElapsedTime(start).TotalMilliseconds > MaxWaitMilliseconds) return window;
        }
    }

    static void AskDesktop(Action<nint, nint> ask)
    {
        var display = XOpenDisplay(0);
        if (display == 0) return;
        // Another program's window may close while it is being queried. Without this handler, that would end the game.
        var previousHandler = XSetErrorHandler(&Ignore);
        try { ask(display, XDefaultRootWindow(display)); }
        finally
        {
            XSetErrorHandler(previousHandler);
            XCloseDisplay(display);
        }
    }

    /// <summary>Returns the widths of the frame at the left, right, top and bottom of the window; empty if the desktop doesn't report them.</summary>
    static long[] ReadBorders(nint display, nint desktop)
    {
        for (var start = Stopwatch.GetTimestamp(); ; Thread.Sleep(5))
        {
            var ownWindow = FindOwnWindow(display, desktop);
            var borders = ownWindow == 0 ? [] : ReadProperty(display, (nint)ownWindow, "_NET_FRAME_EXTENTS");
            if (borders.Length > 0 || Stopwatch.GetElapsedTime(start).TotalMilliseconds > MaxWaitMilliseconds) return borders;
        }
    }

    /// <summary>Returns the X11 id of the window; 0 if the desktop hasn't noticed the window yet.</summary>
    static long FindOwnWindow(nint display, nint desktop)
    {
        // raylib doesn't provide this id, so the window is found by its process id.
        var processId = Environment.ProcessId;
        return Array.Find(ReadProperty(display, desktop, "_NET_CLIENT_LIST"),
            it => ReadProperty(display, (nint)it, "_NET_WM_PID") is [var id, ..] && id == processId);
    }

    /// <summary>Returns the 32-bit numbers that are stored in a window's property with this name; empty if there are none.</summary>
    static long[] ReadProperty(nint display, nint window, string name)
    {
        const int maxCount = 1024, anyPropertyType = 0, integerBits = 32;
        var atom = XInternAtom(display, name, 0);
        _ = XGetWindowProperty(display, window, atom, 0, maxCount, 0, anyPropertyType, out _, out var bits, out var count, out _, out var numbers);
        if (numbers == null) return [];
        var values = bits == integerBits ? new ReadOnlySpan<long>(numbers, (int)count).ToArray() : [];
        XFree(numbers);
        return values;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Ignore(nint display, nint errorEvent) => 0;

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
    private static partial int XSendEvent(nint display, nint window, int spreads, nint mask, void* message);

    [LibraryImport(Library)]
    private static partial int XFree(void* data);
}
