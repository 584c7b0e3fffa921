using System.Runtime.InteropServices;
using System.Text;
using Wendmoor.Desktop.Window;

namespace Wendmoor.Plays.Tests;

public sealed class LinuxClipboardTests
{
    [OnScreenFact]
    public async Task The_game_does_not_wait_for_copied_text_if_the_program_that_holds_it_hangs()
    {
        if (!OperatingSystem.IsLinux()) return;
        using var program = new OtherProgram("UTF8_STRING");
        Assert.Equal("", await program.PasteInGame());
        // If the program responded now, it could crash if the window no longer existed.
        Assert.True(program.IsRequesterOpen);
        Assert.Equal("", await program.PasteInGame("Wend", "moor"));
        // Nor does it wait for a program that takes far too long.
        Assert.Equal("", await program.PasteInGame([.. Enumerable.Repeat("Wendmoor", 3000), ""]));
    }

    [OnScreenFact]
    public async Task Copied_text_arrives_at_once_or_in_parts()
    {
        if (!OperatingSystem.IsLinux()) return;
        foreach (var format in (string[])["UTF8_STRING", "STRING"])
        {
            using var program = new OtherProgram(format);
            Assert.Equal("Café", await program.PasteInGame("Café"));
            Assert.Equal("Café Wendmoor", await program.PasteInGame("Café ", "Wendmoor", ""));
        }
    }

    [OnScreenFact]
    public async Task A_copied_picture_is_not_pasted_as_text()
    {
        if (!OperatingSystem.IsLinux()) return;
        using var program = new OtherProgram("image/png") { IgnoresRequestedFormat = true };
        Assert.Equal("", await program.PasteInGame("PNG"));
        Assert.Equal("", await program.PasteInGame("PNG", "IHDR", ""));
        // Some programs don't respond to anybody else before they have sent everything.
        Assert.Equal(3, program.SentPartCount);
    }

    /// <summary>Another program that holds something copied in this format.</summary>
    sealed class OtherProgram : IDisposable
    {
        // Whoever runs these tests keeps what they have copied.
        const string Selection = "WENDMOOR_TEST";

        const int PropertyNotify = 28, SelectionRequest = 30, SelectionNotify = 31;

        readonly nint display = XOpenDisplay(0), window, format;
        readonly Encoding encoding;
        nint requester, property;

        public OtherProgram(string format)
        {
            this.format = GetAtom(format);
            encoding = format == "STRING" ? Encoding.Latin1 : Encoding.UTF8;
            window = XCreateSimpleWindow(display, XDefaultRootWindow(display), 0, 0, 1, 1, 0, 0, 0);
            _ = XSetSelectionOwner(display, GetAtom(Selection), window, time: 0);
            _ = XSync(display, 0);
        }

        public bool IgnoresRequestedFormat { get; init; }

        /// <summary>How many parts have been sent since the last request.</summary>
        public int SentPartCount { get; private set; }

        /// <summary>Whether the window that has requested the text still exists.</summary>
        public bool IsRequesterOpen
        {
            get
            {
                const int destroyNotify = 17;
                _ = XSync(display, 0);
                return requester != 0 && Find(requester, destroyNotify) is null;
            }
        }

        /// <summary>
        /// Pastes in the game what has been copied. It is sent at once if there is only one part. Otherwise, the program hangs after the last part;
        /// if there are none, it only tells which formats there are.
        /// </summary>
        public async Task<string> PasteInGame(params string[] parts)
        {
            requester = 0;
            var pasted = Task.Run(static () => LinuxClipboard.Read(Selection));
            for (; !pasted.IsCompleted; await Task.Delay(1))
            {
                if (Find(window, SelectionRequest) is { } request) HandleRequest(request, parts);
                // The game has taken the announcement or the previous part.
                if (SentPartCount < parts.Length && requester != 0 && Find(requester, PropertyNotify) is { } change && (int)change[7] == 1)
                    SendPart(parts);
            }
            return await pasted;
        }

        void HandleRequest(nint[] request, string[] parts)
        {
            const int propertyChanges = 0x400000, windowChanges = 0x20000;
            SentPartCount = 0;
            var isHeld = IgnoresRequestedFormat || request[7] == format;
            if (isHeld)
            {
                (requester, property) = (request[5], request[8]);
                _ = XSelectInput(display, requester, propertyChanges | windowChanges);
                if (parts.Length == 0) return;
                if (parts.Length == 1) SendPart(parts);
                else Send(GetAtom("INCR"), new byte[8], bits: 32);
            }
            // On Wayland, the desktop answers this even for a program that hangs.
            var isAvailable = isHeld || request[7] == GetAtom("TARGETS");
            nint[] answer = [SelectionNotify, 0, 0, display, request[5], request[6], request[7], isAvailable ? request[8] : 0, request[9], .. new nint[15]];
            _ = XSendEvent(display, request[5], 0, 0, answer);
        }

        void SendPart(string[] parts) => Send(format, encoding.GetBytes(parts[SentPartCount++]), bits: 8);

        void Send(nint type, byte[] data, int bits) =>
            _ = XChangeProperty(display, requester, property, type, bits, mode: 0, data, data.Length / (bits == 8 ? 1 : 8));

        nint[]? Find(nint target, int eventType)
        {
            var found = new nint[24];
            return XCheckTypedWindowEvent(display, target, eventType, found) == 0 ? null : found;
        }

        nint GetAtom(string name) => XInternAtom(display, name, 0);

        public void Dispose() => _ = XCloseDisplay(display);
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
    static extern int XSelectInput(nint display, nint window, nint mask);

    [DllImport(Library)]
    static extern int XCheckTypedWindowEvent(nint display, nint window, int type, nint[] found);

    [DllImport(Library)]
    static extern int XSendEvent(nint display, nint window, int spreads, nint mask, nint[] message);

    [DllImport(Library)]
    static extern int XChangeProperty(nint display, nint window, nint property, nint type, int bits, int mode, byte[] data, int count);

    [DllImport(Library)]
    static extern nint XCreateSimpleWindow(nint display, nint parent, int x, int y, uint width, uint height, uint borderWidth,
        nint border, nint background);
}
