namespace Wendmoor.Platform.Services;

/// <summary>Shows notifications to players while they are using another program.</summary>
public interface INotifications
{
    /// <summary>Schedules a notification. This replaces any earlier one with the same id.</summary>
    void Schedule(int id, PlannedNotification notification);

    void Cancel(int id);

    /// <summary>
    /// Returns whether the player may be disturbed at this time. Called when a notification is due, because the clock may have been changed since
    /// it was planned.
    /// </summary>
    Func<DateTimeOffset, bool> CanDisturb { set; }

    /// <summary>
    /// <see cref="Shown"/> is raised when the player has been shown a notification, and <see cref="Opened"/> when the player has opened one,
    /// which may happen much later.
    /// </summary>
    event Action<PlannedNotification>? Shown, Opened;
}

/// <param name="Kind">The kind of notification, as it is named in analytics.</param>
public sealed record PlannedNotification(string Title, string Body, DateTimeOffset DueTime, string Kind);

/// <summary>
/// Keeps planned notifications in memory until they are due, and then shows them if the player may be disturbed. They are lost when the program
/// ends.
/// </summary>
public sealed class NotificationScheduler : INotifications
{
    // Notifications that are overdue by this much are dropped. Otherwise, everything that was due while the machine was asleep would appear at once.
    static readonly TimeSpan MaxDelay = TimeSpan.FromMinutes(1);

    readonly SortedDictionary<int, PlannedNotification> planned = [];

    public IReadOnlyDictionary<int, PlannedNotification> Planned => planned;

    /// <summary>
    /// Shows a notification. Set by the window if it can do this on the player's system. Otherwise, notifications are only written to the log.
    /// </summary>
    public Action<PlannedNotification> Show { private get; set; } = static notification => Log.Info($"A player would now be told: {notification.Body}");

    public Func<DateTimeOffset, bool> CanDisturb { private get; set; } = static _ => true;

    public event Action<PlannedNotification>? Shown, Opened;

    public void Schedule(int id, PlannedNotification notification) => planned[id] = notification;

    public void Cancel(int id) => planned.Remove(id);

    /// <summary>
    /// Shows the notifications that are due, except for those that are too late or would disturb the player. Call this regularly while the player
    /// is using another program, even if the game is paused.
    /// </summary>
    public void ShowDueNotifications()
    {
        if (planned.Count == 0) return;
        var now = Engine.Current.Clock.LocalNow;
        foreach (var (id, notification) in planned.Where(each => each.Value.DueTime <= now).ToArray())
        {
            planned.Remove(id);
            if (now - notification.DueTime >= MaxDelay || !CanDisturb(now)) continue;
            Show(notification);
            Listeners.Notify(Shown, notification);
        }
    }

    public void ReportOpened(PlannedNotification notification) => Listeners.Notify(Opened, notification);
}
