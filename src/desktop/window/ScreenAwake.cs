using System.Runtime.InteropServices;
using Tmds.DBus.Protocol;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// Prevents the screen from turning off while somebody is looking at the hospital, because players who wait for an elixir don't touch anything.
/// Each system has its own way of asking for this. If the request fails, the screen turns off as usual.
/// </summary>
sealed partial class ScreenAwake
{
    const string Service = "org.freedesktop.ScreenSaver", ObjectPath = "/org/freedesktop/ScreenSaver", Reason = "Somebody is looking after a hospital";

    bool isKeptAwake;

    public void KeepAwakeIf(bool isWatched)
    {
        if (isWatched == isKeptAwake) return;
        isKeptAwake = isWatched;
        if (OperatingSystem.IsWindows()) SetThreadExecutionState(ES_CONTINUOUS | (isWatched ? ES_DISPLAY_REQUIRED : 0));
        else if (OperatingSystem.IsMacOS()) UpdateOnMac(isWatched);
        // Each request waits for the previous one, because the desktop may take a while to answer.
        else if (OperatingSystem.IsLinux()) lastRequest = lastRequest.ContinueWith(_ => UpdateOnLinux(isWatched), TaskScheduler.Default).Unwrap();
    }

    // Linux: the desktop drops the request when the program disconnects ------------------------------------------------------------

    Task lastRequest = Task.CompletedTask;
    DBusConnection? desktop;
    uint? inhibitionId;

    async Task UpdateOnLinux(bool isWatched)
    {
        try
        {
            if (desktop is null)
            {
                desktop = new DBusConnection(DBusAddress.Session ?? throw new InvalidOperationException("there is no session"));
                await desktop.ConnectAsync().ConfigureAwait(false);
            }
            if (isWatched)
                inhibitionId = await desktop.CallMethodAsync(CreateInhibitMessage(desktop), static (message, _) => message.GetBodyReader().ReadUInt32())
                    .ConfigureAwait(false);
            else if (inhibitionId is { } id)
            {
                inhibitionId = null;
                await desktop.CallMethodAsync(CreateUninhibitMessage(desktop, id)).ConfigureAwait(false);
            }
        }
        catch (Exception exception) when (exception is DBusExceptionBase or IOException or InvalidOperationException)
        {
            desktop = null;
            inhibitionId = null;
            Log.Info($"The desktop can't be asked to keep the screen on: {exception.Message}");
        }
    }

    static MessageBuffer CreateInhibitMessage(DBusConnection desktop)
    {
        using var writer = desktop.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, ObjectPath, Service, "Inhibit", "ss");
        writer.WriteString("Wendmoor");
        writer.WriteString(Reason);
        return writer.CreateMessage();
    }

    static MessageBuffer CreateUninhibitMessage(DBusConnection desktop, uint inhibitionId)
    {
        using var writer = desktop.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, ObjectPath, Service, "UnInhibit", "u");
        writer.WriteUInt32(inhibitionId);
        return writer.CreateMessage();
    }

    // Windows -------------------------------------------------------------------------------------------------------------

    const uint ES_DISPLAY_REQUIRED = 2, ES_CONTINUOUS = 0x80000000;

    [LibraryImport("kernel32")]
    private static partial uint SetThreadExecutionState(uint state);

    // macOS ---------------------------------------------------------------------------------------------------------------

    const string Frameworks = "/System/Library/Frameworks/", Power = Frameworks + "IOKit.framework/IOKit",
        Foundation = Frameworks + "CoreFoundation.framework/CoreFoundation";
    const uint kIOPMAssertionLevelOn = 255, kCFStringEncodingUTF8 = 0x08000100;

    uint assertion;

    void UpdateOnMac(bool isWatched)
    {
        if (!isWatched)
        {
            _ = IOPMAssertionRelease(assertion);
            return;
        }
        var kind = CreateText("PreventUserIdleDisplaySleep");
        var reason = CreateText(Reason);
        _ = IOPMAssertionCreateWithName(kind, kIOPMAssertionLevelOn, reason, out assertion);
        CFRelease(kind);
        CFRelease(reason);

        static nint CreateText(string text) => CFStringCreateWithCString(0, text, kCFStringEncodingUTF8);
    }

    [LibraryImport(Power)]
    private static partial int IOPMAssertionCreateWithName(nint kind, uint level, nint reason, out uint assertion);

    [LibraryImport(Power)]
    private static partial int IOPMAssertionRelease(uint assertion);

    [LibraryImport(Foundation, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint CFStringCreateWithCString(nint allocator, string text, uint encoding);

    [LibraryImport(Foundation)]
    private static partial void CFRelease(nint text);
}
