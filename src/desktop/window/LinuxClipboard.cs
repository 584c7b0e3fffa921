using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text;
using Raylib_cs;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// Exchanges copied text with other programs on Linux. There, the program that holds the text only hands it over when it is pasted. raylib would
/// wait for this without a limit, so if that program hung, the game would hang too, and could no longer be saved.
/// </summary>
static unsafe partial class LinuxClipboard
{
    /// <summary>How long the game waits for a response or for the next part of a long text, and after how long it waits for no further part.</summary>
    const int MaxWaitMilliseconds = 1000, MaxTotalMilliseconds = 2000;

    const string Selection = "CLIPBOARD";

    /// <summary>
    /// The connection over which text is requested, or 0. It is never closed, because this would also close the windows to which the text is sent. A
    /// program that responds late could crash if its window no longer existed.
    /// </summary>
    static readonly nint display = XOpenDisplay(0);

    /// <summary>The window that holds the text if it was copied in the game.</summary>
    static nint ownHolder;

    public static void Write(string text)
    {
        Raylib.SetClipboardText(text);
        if (display != 0) ownHolder = XGetSelectionOwner(display, XInternAtom(display, Selection, 0));
    }

    /// <summary>Returns the copied text; empty if there is none, or if the program that holds it doesn't respond.</summary>
    public static string Read() => Read(Selection);

    /// <param name="selection">The name that X11 gives to the place of the text.</param>
    internal static string Read(string selection)
    {
        if (display == 0) return "";
        var clipboard = XInternAtom(display, selection, 0);
        // The game can't respond to itself while it waits, and raylib doesn't need it to.
        if (ownHolder != 0 && XGetSelectionOwner(display, clipboard) == ownHolder) return Raylib.GetClipboardText_();
        // Some old programs only know the second format.
        return Request(clipboard, "UTF8_STRING") is { } text ? Encoding.UTF8.GetString(text)
            : Request(clipboard, "STRING") is { } oldText ? Encoding.Latin1.GetString(oldText) : "";
    }

    /// <summary>Requests the text in this format.</summary>
    /// <returns>The text; null if it isn't available in this format, and empty if the program doesn't respond.</returns>
    static byte[]? Request(nint clipboard, string format)
    {
        const int selectionNotifyType = 31;
        // The text is sent to an invisible window.
        var window = XCreateSimpleWindow(display, XDefaultRootWindow(display), 0, 0, 1, 1, 0, 0, 0);
        var requestedType = XInternAtom(display, format, 0);
        _ = XConvertSelection(display, clipboard, requestedType, clipboard, window, time: 0);
        var response = stackalloc long[24];
        if (!WaitUntil(() => XCheckTypedWindowEvent(display, window, selectionNotifyType, response) != 0)) return [];
        var text = TakePart(window, clipboard, out var type);
        // Some programs send whatever has been copied, such as a picture, and only the type tells.
        if (type != XInternAtom(display, "INCR", 0)) return type == requestedType ? text : null;
        // This was only the announcement of a long text, which arrives in parts. The last one is empty. All parts are taken even if they turn out to
        // be a picture, because some programs don't respond to anybody else before that.
        var parts = new List<byte>();
        byte[]? part = null;
        var start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start).TotalMilliseconds < MaxTotalMilliseconds
            && WaitUntil(() => (part = TakePart(window, clipboard, out type)) is not null))
        {
            if (part!.Length == 0) return type == requestedType ? [.. parts] : null;
            parts.AddRange(part);
        }
        return [];
    }

    /// <summary>Returns what has been sent to the window, and removes it there, so that the next part can follow. Null if there is nothing.</summary>
    static byte[]? TakePart(nint window, nint property, out nint type)
    {
        const int anyType = 0;
        _ = XGetWindowProperty(display, window, property, 0, int.MaxValue, deletes: 1, anyType, out type, out _, out var length, out _, out var data);
        if (type == 0) return null;
        var part = new ReadOnlySpan<byte>(data, (int)length).ToArray();
        _ = XFree(data);
        return part;
    }

    static bool WaitUntil(Func<bool> condition)
    {
        for (var start = Stopwatch.GetTimestamp(); !condition(); Thread.Sleep(1))
            if (Stopwatch.GetElapsedTime(start).TotalMilliseconds > MaxWaitMilliseconds) return false;
        return true;
    }

    const string Library = "libX11.so.6";

    [LibraryImport(Library)]
    private static partial nint XOpenDisplay(nint name);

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

    [LibraryImport(Library)]
    private static partial int XGetWindowProperty(nint display, nint window, nint name, nint first, nint most, int deletes, nint wanted,
        out nint type, out int bits, out nint count, out nint left, out byte* data);

    [LibraryImport(Library)]
    private static partial int XFree(void* data);
}
