using System.Runtime.InteropServices;
using Wendmoor.Desktop.Window;

namespace Wendmoor.Plays.Tests;

public sealed class LinuxClipboardTests
{
    // Whoever runs this test keeps what they have copied.
    const string Selection = "WENDMOOR_TEST";

    [OnScreenFact]
    public async Task The_game_does_not_wait_for_copied_text_if_the_program_that_holds_it_hangs()
    {
        var display = OperatingSystem.IsLinux() ? XOpenDisplay(0) : 0;
        if (display == 0) return;
        var holder = XCreateSimpleWindow(display, XDefaultRootWindow(display), 0, 0, 1, 1, 0, 0, 0);
        _ = XSetSelectionOwner(display, XInternAtom(display, Selection, 0), holder, time: 0);
        _ = XSync(display, 0);
        var isResponding = Task.Run(static () => LinuxClipboard.IsHolderResponding(Selection));
        while (!isResponding.IsCompleted)
        {
            AnswerIfAskedForFormats(display, holder);
            await Task.Delay(1);
        }
        Assert.False(await isResponding);
        _ = XCloseDisplay(display);
        Assert.True(LinuxClipboard.IsHolderResponding(Selection));
    }

    // On Wayland, the desktop does this for a program that hangs.
    static void AnswerIfAskedForFormats(nint display, nint holder)
    {
        const int selectionRequestType = 30, selectionNotifyType = 31;
        var request = new nint[24];
        if (XCheckTypedWindowEvent(display, holder, selectionRequestType, request) == 0) return;
        var (requester, selection, format, property, time) = (request[5], request[6], request[7], request[8], request[9]);
        if (format != XInternAtom(display, "TARGETS", 0)) return;
        nint[] answer = [selectionNotifyType, 0, 0, display, requester, selection, format, property, time, .. new nint[15]];
        _ = XSendEvent(display, requester, 0, 0, answer);
        _ = XSync(display, 0);
    }

    const string Library = "libX11.so.6";

    [DllImport(Library)]
    static extern nint XOpenDisplay(nint name);

    [DllImport(Library)]
    static extern int XCloseDisplay(nint display);

    [DllImport(Library)]
    static extern int XSync(nint display, int discardsEvents);

    [DllImport(Library)]
    static extern nint XDefaultRootWindow(nint display);

    [DllImport(Library)]
    static extern nint XInternAtom(nint display, string name, int onlyIfExists);

    [DllImport(Library)]
    static extern int XSetSelectionOwner(nint display, nint selection, nint window, nint time);

    [DllImport(Library)]
    static extern int XCheckTypedWindowEvent(nint display, nint window, int type, nint[] found);

    [DllImport(Library)]
    static extern int XSendEvent(nint display, nint window, int spreads, nint mask, nint[] message);

    [DllImport(Library)]
    static extern nint XCreateSimpleWindow(nint display, nint parent, int x, int y, uint width, uint height, uint borderWidth,
        nint border, nint background);
}
