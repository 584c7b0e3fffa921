namespace Wendmoor.Progress;

/// <summary>
/// A named event of one of the notification centres. Code that knows nothing about quests, goals or achievements reports here what happens in the
/// game. The listeners decide whether it counts for them.
/// </summary>
public abstract class ProgressNotifier<T>(bool countsWhileVisiting) where T : BaseNotificationEventArgs
{
    public event Action<T>? Notification;

    public void Invoke(T eventArgs)
    {
        if (countsWhileVisiting || !VisitingController.Visiting) Listeners.Tell(Notification, eventArgs, typeof(T).Name);
    }
}
