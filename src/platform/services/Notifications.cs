namespace Wendmoor.Platform.Services;

/// <summary>Tells players something while they look at something else.</summary>
public interface INotifications
{
    /// <summary>Shows it when its time has come; one with the same number takes its place.</summary>
    void Schedule(int id, PlannedNotification notification);

    void Cancel(int id);

    /// <summary>Asked when one is due: the clock on the wall may have been set since it was planned.</summary>
    Func<DateTimeOffset, bool> MayDisturb { set; }

    /// <summary>The player was told one, or has answered it. The answer may come long after the plan has changed.</summary>
    event Action<PlannedNotification>? Shown, Opened;
}

/// <param name="Kind">For reports.</param>
public sealed record PlannedNotification(string Title, string Body, DateTimeOffset At, string Kind);

/// <summary>Shows them for as long as the program runs: no system keeps them for a program that has ended.</summary>
public sealed class NotificationPlan : INotifications
{
    // The machine has slept meanwhile, and what it missed would come all at once.
    static readonly TimeSpan TooLate = TimeSpan.FromMinutes(1);

    readonly SortedDictionary<int, PlannedNotification> planned = [];

    public IReadOnlyDictionary<int, PlannedNotification> Planned => planned;

    /// <summary>Set by the window, which knows the system's own way.</summary>
    public Action<PlannedNotification> Show { private get; set; } = static notification => Log.Info($"A player would now be told: {notification.Body}");

    public Func<DateTimeOffset, bool> MayDisturb { private get; set; } = static _ => true;

    public event Action<PlannedNotification>? Shown, Opened;

    public void Schedule(int id, PlannedNotification notification) => planned[id] = notification;

    public void Cancel(int id) => planned.Remove(id);

    /// <summary>Asked again and again while the player looks elsewhere, also when the game stands still.</summary>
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
