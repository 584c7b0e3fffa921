namespace Wendmoor.Progress;

/// <summary>An event of a notification centre for achievements, daily tasks, level goals or town events.</summary>
public abstract class ProgressNotifier<T>(bool countsWhileVisiting) where T : BaseNotificationEventArgs
{
    public event Action<T>? Notification;

    public void Invoke(T eventArgs)
    {
        if (countsWhileVisiting || !VisitingController.Visiting) Listeners.Notify(Notification, eventArgs, typeof(T).Name);
    }
}
