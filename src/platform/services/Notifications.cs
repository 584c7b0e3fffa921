namespace Wendmoor.Platform.Services;

/// <summary>Notifies players while they are looking at something else.</summary>
public interface INotifications
{
    /// <summary>Shows a notification when its time has come. A later one with the same id replaces it.</summary>
    void Schedule(int id, PlannedNotification notification);

    void Cancel(int id);

    /// <summary>
    /// Returns whether the player may be disturbed at a time. Called when a notification is due, because the clock may have been changed since it
    /// was planned.
    /// </summary>
    Func<DateTimeOffset, bool> MayDisturb { set; }

    /// <summary>
    /// <see cref="Shown"/> is raised when the player has been shown a notification, <see cref="Opened"/> when the player has opened one, which
    /// may happen long after the plan has changed.
    /// </summary>
    event Action<PlannedNotification>? Shown, Opened;
}

/// <param name="Kind">The kind of notification, as it is named in the recorded events.</param>
public sealed record PlannedNotification(string Title, string Body, DateTimeOffset At, string Kind);

/// <summary>Shows notifications for as long as the program runs, because no system keeps them for a program that has ended.</summary>
public sealed class NotificationPlan : INotifications
{
    // A notification that is later than this is dropped, because the machine was asleep when it was due. Otherwise everything missed would appear at once.
    static readonly TimeSpan TooLate = TimeSpan.FromMinutes(1);

    readonly SortedDictionary<int, PlannedNotification> planned = [];

    public IReadOnlyDictionary<int, PlannedNotification> Planned => planned;

    /// <summary>Set by the window, which knows how the system shows notifications.</summary>
    public Action<PlannedNotification> Show { private get; set; } = static notification => Log.Info($"A player would now be told: {notification.Body}");

    public Func<DateTimeOffset, bool> MayDisturb { private get; set; } = static _ => true;

    public event Action<PlannedNotification>? Shown, Opened;

    public void Schedule(int id, PlannedNotification notification) => planned[id] = notification;

    public void Cancel(int id) => planned.Remove(id);

    /// <summary>Call this regularly while the player is looking elsewhere, even if the game is paused.</summary>
    public void ShowDue()
    {
        if (planned.Count == 0) return;
        var now = Engine.Current.Clock.LocalNow;
        foreach (var (id, notification) in planned.Where(each => each.Value.At <= now).ToArray())
        {
            planned.Remove(id);
            if (now - notification.At >= TooLate || !MayDisturb(now)) continue;
            Show(notification);
            Listeners.Tell(Shown, notification);
        }
    }

    public void Open(PlannedNotification notification) => Listeners.Tell(Opened, notification);
}
