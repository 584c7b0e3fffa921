namespace Wendmoor.Progress;

/// <summary>The base class for the events of the notification centres for achievements, daily tasks, level goals and town events.</summary>
public abstract class ProgressNotifier<T>(bool countsWhileVisiting) where T : BaseNotificationEventArgs
{
    public event Action<T>? Notification;

    public void Invoke(T eventArgs)
    {
        if (countsWhileVisiting || !VisitingController.Visiting) Listeners.Notify(Notification, eventArgs, typeof(T).Name);
    }
}
