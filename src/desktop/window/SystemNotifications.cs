using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using Tmds.DBus.Protocol;
using Wendmoor.Platform.Services;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// Shows notifications in the desktop's own way: on Linux through the service that every desktop has for this, elsewhere as a line in the log.
/// None of this is loaded before the first notification, and a failure costs only the notification.
/// </summary>
sealed class SystemNotifications(Action<PlannedNotification> answered)
{
    const string Service = "org.freedesktop.Notifications", Place = "/org/freedesktop/Notifications";
    const string Answer = "default";

    static readonly TimeSpan LongestAnswer = TimeSpan.FromSeconds(3), TimeToRead = TimeSpan.FromSeconds(10);

    /// <summary>The notifications on the screen, by the numbers that the desktop has given them.</summary>
    readonly ConcurrentDictionary<uint, PlannedNotification> shown = [];

    Task<DBusConnection>? connection;

    /// <summary>Shows the notifications that the game plans, and brings its window forward when the player answers one.</summary>
    public static void Serve(Engine engine, Action comeForward)
    {
        if (!OperatingSystem.IsLinux() || OutsideServices.Current.Notifications.Behind is not NotificationPlan plan) return;
        var notifications = new SystemNotifications(notification =>
        {
            comeForward();
            engine.MainThread.Post(() => plan.Open(notification));
        });
        plan.Show = notification => _ = Task.Run(() => notifications.Show(notification));
    }

    /// <summary>
    /// Shows a notification for a program that is about to end, and waits until it can be read, because some desktops remove it with its sender.
    /// </summary>
    public static void Tell(string title, string message)
    {
        var notifications = new SystemNotifications(static _ => { });
        Task.Run(() => notifications.Show(new PlannedNotification(title, message, default, ""))).Wait(LongestAnswer);
        if (!notifications.shown.IsEmpty) Thread.Sleep(TimeToRead);
    }

    public async Task Show(PlannedNotification notification)
    {
        try
        {
            var desktop = await (connection ??= Connect()).ConfigureAwait(false);
            shown[await desktop.CallMethodAsync(Message(desktop, notification), static (message, _) => message.GetBodyReader().ReadUInt32())
                .ConfigureAwait(false)] = notification;
        }
        catch (Exception problem) when (problem is DBusExceptionBase or IOException or InvalidOperationException)
        {
            connection = null;
            Log.Info($"The desktop can't show notifications ({problem.Message}). This one would have said: {notification.Body}");
        }
    }

    async Task<DBusConnection> Connect()
    {
        var desktop = new DBusConnection(DBusAddress.Session ?? throw new InvalidOperationException("there is no session"));
        await desktop.ConnectAsync().ConfigureAwait(false);
        await desktop.WatchSignalAsync<uint>(Service, Place, Service, "ActionInvoked",
            static (message, _) => message.GetBodyReader().ReadUInt32(), Hear, ObserverFlags.None, false, null).ConfigureAwait(false);
        return desktop;
    }

    void Hear(Notification<uint> answer)
    {
        if (answer.HasValue && shown.TryRemove(answer.Value, out var notification)) answered(notification);
    }

    // The icon as the desktop expects it: width, height, bytes per row, whether it has transparency, bits per channel, number of channels, and all bytes.
    static VariantValue Picture => VariantValue.Struct(WindowIcon.Size, WindowIcon.Size, WindowIcon.Size * 4,
        true, 8, 4, VariantValue.Array(MemoryMarshal.AsBytes<Colour>(WindowIcon.Draw()).ToArray()));

    static MessageBuffer Message(DBusConnection desktop, PlannedNotification notification)
    {
        using var writer = desktop.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, Place, Service, "Notify", "susssasa{sv}i");
        writer.WriteString("Wendmoor");
        writer.WriteUInt32(0);
        writer.WriteString("");
        writer.WriteString(notification.Title);
        // Desktops read the text as markup.
        writer.WriteString(notification.Body.Replace("&", "&amp;").Replace("<", "&lt;"));
        writer.WriteArray(new[] { Answer, "" });
        writer.WriteDictionary(new Dictionary<string, VariantValue> { ["desktop-entry"] = "wendmoor", ["image-data"] = Picture });
        // The desktop decides how long the notification stays.
        writer.WriteInt32(-1);
        return writer.CreateMessage();
    }
}
