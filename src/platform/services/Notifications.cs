namespace Wendmoor.Platform.Services;

/// <summary>Reminds the player of the game while it is closed.</summary>
public interface INotifications
{
    /// <returns>The id by which it can be taken back.</returns>
    int Schedule(string title, string body, DateTimeOffset at);

    void Cancel(int id);
}

/// <summary>Nothing can remind the player when the game is closed; the plan is kept so that it can be looked at.</summary>
public sealed class NotificationPlan : INotifications
{
    readonly SortedDictionary<int, PlannedNotification> planned = [];
    int lastId;

    public IReadOnlyDictionary<int, PlannedNotification> Planned => planned;

    public int Schedule(string title, string body, DateTimeOffset at)
    {
        planned[++lastId] = new PlannedNotification(title, body, at);
        return lastId;
    }

    public void Cancel(int id) => planned.Remove(id);
}

public sealed record PlannedNotification(string Title, string Body, DateTimeOffset At);
