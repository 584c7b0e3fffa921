namespace Wendmoor.Progress;

/// <summary>
/// An event of one of the notification centres. Features raise it to report what the player does, without having to know about quests, goals or
/// achievements. The listeners decide whether it counts for them.
/// </summary>
public abstract class ProgressNotifier<T>(bool countsWhileVisiting) where T : BaseNotificationEventArgs
{
    public event Action<T>? Notification;

    public void Invoke(T eventArgs)
    {
        if (countsWhileVisiting || !VisitingController.Visiting) Listeners.Notify(Notification, eventArgs, typeof(T).Name);
    }
}
