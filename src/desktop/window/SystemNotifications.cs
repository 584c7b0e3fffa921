using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using Tmds.DBus.Protocol;
using Wendmoor.Platform.Services;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// Shows notifications outside the game's window. On Linux, this is done by the desktop's notification service; on other systems, notifications
/// are only written to the log. The service isn't used before the first notification. If it fails, the game continues.
/// </summary>
sealed class SystemNotifications(Action<PlannedNotification> onClicked)
{
    const string Service = "org.freedesktop.Notifications", ObjectPath = "/org/freedesktop/Notifications";
    const string DefaultAction = "default";

    static readonly TimeSpan ResponseTimeout = TimeSpan.FromSeconds(3), TimeToRead = TimeSpan.FromSeconds(10);

    /// <summary>The notifications that the player hasn't clicked yet, by the ids that the desktop has given them.</summary>
    readonly ConcurrentDictionary<uint, PlannedNotification> unclickedNotifications = [];

    Task<DBusConnection>? connection;

    /// <summary>On Linux, makes the desktop show the notifications that the game plans. A click on one brings the game's window to the front.</summary>
    public static void InstallFor(Engine engine, Action bringToFront)
    {
        if (!OperatingSystem.IsLinux() || OutsideServices.Current.Notifications.Implementation is not NotificationScheduler plan) return;
        var notifications = new SystemNotifications(notification =>
        {
            bringToFront();
            engine.MainThread.Post(() => plan.ReportOpened(notification));
        });
        plan.Show = notification => _ = Task.Run(() => notifications.Show(notification));
    }

    /// <summary>
    /// Shows a notification just before the program ends, and waits for a few seconds so that it can be read. Some desktops remove a notification
    /// as soon as the program that has sent it ends.
    /// </summary>
    public static void ShowAndWait(string title, string message)
    {
        var notifications = new SystemNotifications(static _ => { });
        Task.Run(() => notifications.Show(new PlannedNotification(title, message, default, ""))).Wait(ResponseTimeout);
        if (!notifications.unclickedNotifications.IsEmpty) Thread.Sleep(TimeToRead);
    }

    public async Task Show(PlannedNotification notification)
    {
        try
        {
            var desktop = await (connection ??= Connect()).ConfigureAwait(false);
            unclickedNotifications[await desktop.CallMethodAsync(CreateMessage(desktop, notification),
                static (message, _) => message.GetBodyReader().ReadUInt32())
                .ConfigureAwait(false)] = notification;
        }
        catch (Exception exception) when (exception is DBusExceptionBase or IOException or InvalidOperationException)
        {
            connection = null;
            Log.Info($"The desktop can't show notifications ({exception.Message}). This one would have said: {notification.Body}");
        }
    }

    async Task<DBusConnection> Connect()
    {
        var desktop = new DBusConnection(DBusAddress.Session ?? throw new InvalidOperationException("there is no session"));
        await desktop.ConnectAsync().ConfigureAwait(false);
        await desktop.WatchSignalAsync<uint>(Service, ObjectPath, Service, "ActionInvoked",
            static (message, _) => message.GetBodyReader().ReadUInt32(), HandleClick, ObserverFlags.None, false, null).ConfigureAwait(false);
        return desktop;
    }

    void HandleClick(Notification<uint> click)
    {
        if (click.HasValue && unclickedNotifications.TryRemove(click.Value, out var notification)) onClicked(notification);
    }

    // The icon as the desktop expects it: width, height, bytes per row, whether it has transparency, bits per channel, number of channels, and all bytes.
    static VariantValue IconData => VariantValue.Struct(WindowIcon.Size, WindowIcon.Size, WindowIcon.Size * 4,
        true, 8, 4, VariantValue.Array(MemoryMarshal.AsBytes<Colour>(WindowIcon.Draw()).ToArray()));

    static MessageBuffer CreateMessage(DBusConnection desktop, PlannedNotification notification)
    {
        using var writer = desktop.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, ObjectPath, Service, "Notify", "susssasa{sv}i");
        writer.WriteString("Wendmoor");
        writer.WriteUInt32(0);
        writer.WriteString("");
        writer.WriteString(notification.Title);
        // The desktop may interpret the text as markup, so these characters have to be escaped.
        writer.WriteString(notification.Body.Replace("&", "&amp;").Replace("<", "&lt;"));
        writer.WriteArray(new[] { DefaultAction, "" });
        writer.WriteDictionary(new Dictionary<string, VariantValue> { ["desktop-entry"] = "wendmoor", ["image-data"] = IconData });
        // This value lets the desktop decide how long the notification is shown.
        writer.WriteInt32(-1);
        return writer.CreateMessage();
    }
}
