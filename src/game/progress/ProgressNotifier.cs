namespace Wendmoor.Progress;

/// <summary>
/// One named event of a progress hub. What happens in the game is posted here by those who know nothing of quests,
/// goals or achievements; each of these listens and decides for itself whether the event concerns it.
/// </summary>
public abstract class ProgressNotifier<T>(bool countsWhileVisiting) where T : BaseNotificationEventArgs
{
    public event Action<T>? Notification;

    public void Invoke(T eventArgs)
    {
        if (countsWhileVisiting || !VisitingController.Visiting) Listeners.Tell(Notification, eventArgs, typeof(T).Name);
    }
}
