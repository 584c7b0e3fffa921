using System.Globalization;
using System.Text;
using System.Text.Json;
using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.LiveOps;

/// <summary>A scheduled notification as it is stored between runs. The names of the fields are part of the stored text.</summary>
public sealed class Notification
{
    public string body = "", title = "", image_l = "ic_large", image_s = "ic_stat_ic_notification", sound = "";

    /// <summary>The vibration pattern in milliseconds. Nothing uses it yet.</summary>
    public long[] vib = [100, 100, 100, 500, 250, 100, 100, 500];

    /// <summary>The number under which the notification is scheduled; 0 for a new one.</summary>
    public int ID;

    public string chanelName = "Wendmoor";
}

/// <summary>Passes notifications to the system, and remembers them between runs so that all of them can be cancelled.</summary>
public sealed class NotificationCustomPlugin
{
    const string NotificationsIDKey = "NotificationsIDKey", NotificationsLastID = "NotificationsLastIDKey";

    static readonly JsonSerializerOptions OptionsWithFields = new() { IncludeFields = true };
    static readonly PerRun<NotificationCustomPlugin> current = new(() => new());
    public static NotificationCustomPlugin Current => current.Value;

    readonly SortedDictionary<int, Notification> scheduled = Deserialize(Preferences.GetString(NotificationsIDKey));
    int lastID = Preferences.GetInt(NotificationsLastID);
    bool hasChanged;

    static INotifications Native => OutsideServices.Current.Notifications.Implementation;

    public IReadOnlyDictionary<int, Notification> NotificationsIDs => scheduled;

    /// <param name="kind">The kind of notification, as it is named in analytics.</param>
    /// <returns>The notification's number.</returns>
    public int ScheduleNotification(Notification noti, DateTimeOffset dueTime, string kind)
    {
        if (noti.ID == 0) noti.ID = lastID++;
        if (!scheduled.TryAdd(noti.ID, noti)) Log.Warning("added notification with same ID");
        Native.Schedule(noti.ID, new PlannedNotification(noti.title, noti.body, dueTime, kind));
        hasChanged = true;
        return noti.ID;
    }

    public void CancelAllScheduledNotifications()
    {
        foreach (var id in scheduled.Keys) Native.Cancel(id);
        hasChanged |= scheduled.Count > 0;
        scheduled.Clear();
    }

    public void SaveValues()
    {
        if (!hasChanged) return;
        hasChanged = false;
        Preferences.SetInt(NotificationsLastID, lastID);
        Preferences.SetString(NotificationsIDKey, Serialize(scheduled));
    }

    // The text looks like {0:{"body":...},1:{...}}, with the numbers of the notifications as keys.
    public static string Serialize(IReadOnlyDictionary<int, Notification> notifications) =>
        $"{{{string.Join(',', notifications.Select(static each => string.Create(CultureInfo.InvariantCulture, $"{each.Key}:{JsonSerializer.Serialize(each.Value, OptionsWithFields)}")))}}}";

    /// <summary>Reads the stored notifications up to the first one that is damaged, and drops the rest.</summary>
    public static SortedDictionary<int, Notification> Deserialize(string text)
    {
        var notifications = new SortedDictionary<int, Notification>();
        var rest = Encoding.UTF8.GetBytes(text).AsSpan().TrimStart((byte)'{');
        try
        {
            while (rest.IndexOf((byte)':') is > 0 and var colon && int.TryParse(rest[..colon], CultureInfo.InvariantCulture, out var id))
            {
                var record = new Utf8JsonReader(rest[++colon..]);
                if (JsonSerializer.Deserialize<Notification>(ref record, OptionsWithFields) is { } notification) notifications[id] = notification;
                rest = rest[(colon + (int)record.BytesConsumed)..].TrimStart((byte)',');
            }
        }
        catch (JsonException exception) { Log.Warning($"The last reminders cannot be read: {exception.Message}"); }
        return notifications;
    }
}
