namespace Wendmoor.TutorialSystem;

/// <summary>Something with events that tutorial steps can wait for by name.</summary>
public interface ITutorialSingleton
{
    ITutorialSingleton SingletonInstance { get; }
    void SubscribeToEventByName(string name, NotificationCenter.Notifier<BaseNotificationEventArgs>.EventHandler handler);
    void UnsubscribeFromEventByName(string name, NotificationCenter.Notifier<BaseNotificationEventArgs>.EventHandler handler);
}
