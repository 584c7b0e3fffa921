using System.Reflection;
using Wendmoor.TutorialSystem;

namespace Wendmoor.Core;

/// <summary>
/// The game's event bus. Events are raised here and anybody can listen, without either side knowing about the other.
/// <code>NotificationCenter.Instance.LevelUp.Notification += OnLevelUp;</code>
/// The bus outlives scenes, so listeners must remove their handlers when they are destroyed.
/// </summary>
public sealed partial class NotificationCenter : ITutorialSingleton
{
    static readonly PerRun<NotificationCenter> Current = new(() => new());
    static readonly FieldInfo[] Events = Array.FindAll(
        typeof(NotificationCenter).GetFields(BindingFlags.Instance | BindingFlags.Public),
        static field => field.FieldType.IsSubclassOf(typeof(Notifier)));

    Dictionary<string, Notifier>? notifierDict;

    public static NotificationCenter Instance => Current.Value;

    ITutorialSingleton ITutorialSingleton.SingletonInstance => Instance;

    /// <summary>Adds a listener to the event with this name, for code that only knows the name, such as a step of the tutorial.</summary>
    public void SubscribeToEventByName(string name, Notifier<BaseNotificationEventArgs>.EventHandler handler)
    {
        if (NotifiersByName.TryGetValue(name, out var notifier)) notifier.AddListener(handler);
        else Log.Error("No such event in dictionary!");
    }

    public void UnsubscribeFromEventByName(string name, Notifier<BaseNotificationEventArgs>.EventHandler handler)
    {
        if (NotifiersByName.TryGetValue(name, out var notifier)) notifier.RemoveListener(handler);
    }

    public IReadOnlyList<string> GetAllEventsNames() => Array.ConvertAll(Events, static field => field.Name);

    /// <summary>Removes all listeners by replacing the event bus. Anybody who still wants to be notified must subscribe to the new one.</summary>
    public static void UnsubscribeAllNotification() => Current.Set(new NotificationCenter());

    Dictionary<string, Notifier> NotifiersByName =>
        notifierDict ??= Events.ToDictionary(static notifier => notifier.Name, notifier => (Notifier)notifier.GetValue(this)!);
}
