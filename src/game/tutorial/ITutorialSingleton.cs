namespace Wendmoor.TutorialSystem;

/// <summary>An object with events that tutorial steps can wait for. Each event is identified by its name.</summary>
public interface ITutorialSingleton
{
    ITutorialSingleton SingletonInstance { get; }
    void SubscribeToEventByName(string name, NotificationCenter.Notifier<BaseNotificationEventArgs>.EventHandler handler);
    void UnsubscribeFromEventByName(string name, NotificationCenter.Notifier<BaseNotificationEventArgs>.EventHandler handler);
}
