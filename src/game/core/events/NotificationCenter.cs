using System.Reflection;
using Wendmoor.TutorialSystem;

namespace Wendmoor.Core;

/// <summary>
/// The game's event bus: whoever does something raises an event here, and whoever cares listens, without either knowing
/// the other.
/// <code>NotificationCenter.Instance.LevelUp.Notification += OnLevelUp;</code>
/// The bus outlives scenes, so a listener takes its handlers back when it goes away.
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

    /// <summary>For listeners that know an event only by its name, as tutorial steps do.</summary>
    public void SubscribeToEventByName(string name, Notifier<BaseNotificationEventArgs>.EventHandler handler)
    {
        if (ByName.TryGetValue(name, out var notifier)) notifier.AddListener(handler);
        else Log.Error("No such event in dictionary!");
    }

    public void UnsubscribeFromEventByName(string name, Notifier<BaseNotificationEventArgs>.EventHandler handler)
    {
        if (ByName.TryGetValue(name, out var notifier)) notifier.RemoveListener(handler);
    }

    /// <summary>In the order in which they are declared.</summary>
    public IReadOnlyList<string> GetAllEventsNames() => Array.ConvertAll(Events, static field => field.Name);

    /// <summary>Drops every listener by starting a new bus; a notifier kept from the old one is never raised again.</summary>
    public static void UnsubscribeAllNotification() => Current.Set(new NotificationCenter());

    Dictionary<string, Notifier> ByName =>
        notifierDict ??= Events.ToDictionary(static notifier => notifier.Name, notifier => (Notifier)notifier.GetValue(this)!);
}
