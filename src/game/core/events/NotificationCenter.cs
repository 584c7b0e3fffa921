using System.Reflection;
using Wendmoor.TutorialSystem;

namespace Wendmoor.Core;

/// <summary>
/// The game's event bus. Events are raised here and anybody can listen, without either side knowing the other.
/// <code>NotificationCenter.Instance.LevelUp.Notification += OnLevelUp;</code>
/// The bus outlives scenes, so listeners must remove their handlers when they go away.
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

    /// <summary>Adds a listener that knows an event only by its name, like a tutorial step.</summary>
    public void SubscribeToEventByName(string name, Notifier<BaseNotificationEventArgs>.EventHandler handler)
    {
        if (ByName.TryGetValue(name, out var notifier)) notifier.AddListener(handler);
        else Log.Error("No such event in dictionary!");
    }

    public void UnsubscribeFromEventByName(string name, Notifier<BaseNotificationEventArgs>.EventHandler handler)
    {
        if (ByName.TryGetValue(name, out var notifier)) notifier.RemoveListener(handler);
    }

    /// <summary>Returns the names in the order in which the events are declared.</summary>
    public IReadOnlyList<string> GetAllEventsNames() => Array.ConvertAll(Events, static field => field.Name);

    /// <summary>Removes all listeners by starting a new bus. A notifier that was kept from the old one is never raised again.</summary>
    public static void UnsubscribeAllNotification() => Current.Set(new NotificationCenter());

    Dictionary<string, Notifier> ByName =>
        notifierDict ??= Events.ToDictionary(static notifier => notifier.Name, notifier => (Notifier)notifier.GetValue(this)!);
}
