namespace Wendmoor.ScriptableEventSystem;

/// <summary>
/// An event that belongs to nobody: some things raise it and others listen, as for one kind of achievement or one popup. What
/// the whole game should know goes through the <see cref="NotificationCenter"/>.
/// </summary>
public sealed class GameEvent
{
    public delegate void StandardListener(object? sender, EventArgs? args);
    public delegate void EventListener(object? sender, GameEvent gameEvent, EventArgs? args);

    readonly List<StandardListener> standardListeners = [];
    readonly List<EventListener> eventListeners = [];
    readonly List<Action> noargListeners = [];

    // The same listener is taken once.
    public void AddListener(StandardListener listener) => Add(standardListeners, listener);
    public void AddListener(EventListener listener) => Add(eventListeners, listener);
    public void AddListener(Action listener) => Add(noargListeners, listener);
    public void RemoveListener(StandardListener listener) => standardListeners.Remove(listener);
    public void RemoveListener(EventListener listener) => eventListeners.Remove(listener);
    public void RemoveListener(Action listener) => noargListeners.Remove(listener);

    /// <summary>Those who want to know everything hear of it first. A listener that comes or goes meanwhile counts from the next time on.</summary>
    public void Invoke(object? sender, EventArgs? args)
    {
        foreach (var listener in standardListeners.ToArray()) listener(sender, args);
        foreach (var listener in eventListeners.ToArray()) listener(sender, this, args);
        foreach (var listener in noargListeners.ToArray()) listener();
    }

    public void Invoke(BaseNotificationEventArgs? args) => Invoke(this, args);

    static void Add<T>(List<T> listeners, T listener)
    {
        if (!listeners.Contains(listener)) listeners.Add(listener);
    }
}

/// <summary>Passes events of the game's bus on to events of this kind, for as long as it lives.</summary>
public sealed class NotificationCenterEventsWrapper(params (GameEvent Event, string NotifierName)[] propagatedEvents) : Component
{
    protected override void OnCreated()
    {
        foreach (var (gameEvent, name) in propagatedEvents) NotificationCenter.Instance.SubscribeToEventByName(name, gameEvent.Invoke);
    }

    protected override void OnDestroyed()
    {
        foreach (var (gameEvent, name) in propagatedEvents) NotificationCenter.Instance.UnsubscribeFromEventByName(name, gameEvent.Invoke);
    }
}
