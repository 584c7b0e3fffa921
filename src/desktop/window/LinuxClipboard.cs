using System.Diagnostics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// Exchanges copied text with other programs on Linux. There, the program that holds the text only hands it over when it is pasted. raylib would
/// wait for this without a limit, so if that program hung, the game would hang too, and could no longer be saved.
/// </summary>
static unsafe partial class LinuxClipboard
{
    const int MaxWaitMilliseconds = 1000;

    const string Selection = "CLIPBOARD";

    /// <summary>The window that holds the text if it was copied in the game.</summary>
    static nint ownHolder;

    public static void Write(string text)
    {
        Raylib.SetClipboardText(text);
        var display = XOpenDisplay(0);
        if (display == 0) return;
        ownHolder = XGetSelectionOwner(display, XInternAtom(display, Selection, 0));
        _ = XCloseDisplay(display);
    }

    /// <summary>Returns the copied text; empty if the program that holds it doesn't respond.</summary>
    public static string Read() => IsHolderResponding() ? Raylib.GetClipboardText_() : "";

    /// <param name="selection">The name that X11 gives to the place of the text.</param>
    internal static bool IsHolderResponding(string selection = Selection)
    {
        const int selectionNotifyType = 31;
        var display = XOpenDisplay(0);
        if (display == 0) return true;
        try
        {
            var clipboard = XInternAtom(display, selection, 0);
            var holder = XGetSelectionOwner(display, clipboard);
            // The game can't respond to itself while it waits, and raylib doesn't need it to.
            if (holder == 0 || holder == ownHolder) return true;
            // The response is sent to an invisible window. It isn't enough to ask for the formats of the text, because on Wayland, the desktop knows
            // them even if the program hangs.
            var window = XCreateSimpleWindow(display, XDefaultRootWindow(display), 0, 0, 1, 1, 0, 0, 0);
            _ = XConvertSelection(display, clipboard, XInternAtom(display, "UTF8_STRING", 0), clipboard, window, time: 0);
            var response = stackalloc long[24];
            for (var start = Stopwatch.GetTimestamp(); XCheckTypedWindowEvent(display, window, selectionNotifyType, response) == 0; Thread.Sleep(1))
                if (Stopwatch.GetElapsedTime(start).TotalMilliseconds > MaxWaitMilliseconds) return false;
            return true;
        }
        finally { _ = XCloseDisplay(display); }
    }

    const string Library = "libX11.so.6";

    [LibraryImport(Library)]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport(Library)]
    private static partial int XCloseDisplay(nint display);

    [LibraryImport(Library)]
    private static partial nint XDefaultRootWindow(nint display);

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XInternAtom(nint display, string name, int onlyIfExists);

    [LibraryImport(Library)]
    private static partial nint XGetSelectionOwner(nint display, nint selection);

    [LibraryImport(Library)]
    private static partial nint XCreateSimpleWindow(nint display, nint parent, int x, int y, uint width, uint height, uint borderWidth,
        nint border, nint background);

    [LibraryImport(Library)]
    private static partial int XConvertSelection(nint display, nint selection, nint format, nint property, nint window, nint time);

    [LibraryImport(Library)]
    private static partial int XCheckTypedWindowEvent(nint display, nint window, int type, void* found);
}
