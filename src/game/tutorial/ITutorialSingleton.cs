namespace Wendmoor.TutorialSystem;

/// <summary>An object with events for which tutorial steps can wait, by the name of the event.</summary>
public interface ITutorialSingleton
{
    ITutorialSingleton SingletonInstance { get; }
    void SubscribeToEventByName(string name, NotificationCenter.Notifier<BaseNotificationEventArgs>.EventHandler handler);
    void UnsubscribeFromEventByName(string name, NotificationCenter.Notifier<BaseNotificationEventArgs>.EventHandler handler);
}
