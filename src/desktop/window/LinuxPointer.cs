using System.Runtime.InteropServices;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// Notices when the pointer enters the window while a mouse button is held. On Linux, this happens when the player closes another program's menu by
/// clicking on the game. The menu takes the press, and the game receives only the release, which <see cref="QuickClicks"/> would take for a click.
/// On Windows, <see cref="StrayReleaseFilter"/> prevents this.
/// </summary>
static unsafe partial class LinuxPointer
{
    /// <summary>The connection over which the desktop reports when the pointer enters or leaves the window; 0 if there is none.</summary>
    static nint display;

    /// <summary>
    /// The buttons whose press on the window the desktop has just taken, and may pass on; 0 if there are none. Some desktops do this with every
    /// click, and report that the pointer has left the window and entered it again.
    /// </summary>
    static long takenButtons;

    public static void Watch()
    {
        const int enterAndLeaveWindowMask = 0x30;
        var window = LinuxFrame.FindOwnWindow();
        if (window == 0) return;
        display = XOpenDisplay(0);
        if (display != 0) _ = XSelectInput(display, window, enterAndLeaveWindowMask);
    }

    /// <summary>
    /// Returns whether a button that had been pressed elsewhere was held when the pointer last entered the window; null if it hasn't entered the
    /// window since the last call.
    /// </summary>
    public static bool? HasEnteredWithHeldButton()
    {
        const int enterNotifyType = 7, leaveNotifyType = 8, grabMode = 1, anyButtonMask = 0x700;
        if (display == 0) return null;
        bool? hasEnteredWithHeldButton = null;
        var received = stackalloc long[24];
        while (XPending(display) > 0)
        {
            _ = XNextEvent(display, received);
            // This is an XCrossingEvent. Its mode comes after the space of ten longs, and the held buttons after twelve.
            var type = (int)received[0];
            if (type is enterNotifyType or leaveNotifyType)
                hasEnteredWithHeldButton = HandleCrossing(type == enterNotifyType, (int)received[10] == grabMode, received[12] & anyButtonMask)
                    ?? hasEnteredWithHeldButton;
        }
        return hasEnteredWithHeldButton;
    }

    /// <summary>Call this when the pointer has entered or left the window, or seems to have done so.</summary>
    /// <param name="isGrab">Whether the pointer has only left because the desktop or another program now receives all clicks.</param>
    /// <returns>Whether a button that had been pressed elsewhere was held when the pointer entered the window; null if it hasn't entered.</returns>
    public static bool? HandleCrossing(bool isEntry, bool isGrab, long heldButtons)
    {
        var isPassedOn = isEntry && heldButtons != 0 && heldButtons == takenButtons;
        takenButtons = !isEntry && isGrab ? heldButtons : 0;
        return !isEntry || isPassedOn ? null : heldButtons != 0;
    }

    const string Library = "libX11.so.6";

    [LibraryImport(Library)]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport(Library)]
    private static partial int XSelectInput(nint display, nint window, nint mask);

    [LibraryImport(Library)]
    private static partial int XPending(nint display);

    [LibraryImport(Library)]
    private static partial int XNextEvent(nint display, void* received);
}
