namespace Wendmoor.ScriptableEventSystem;

/// <summary>
/// An event that belongs to one object, such as <see cref="BaseGameState.expAdded"/>. Any code can raise it or listen to it. Events that concern
/// the whole game go through the <see cref="NotificationCenter"/>.
/// </summary>
public sealed class GameEvent
{
    public delegate void StandardListener(object? sender, EventArgs? args);
    public delegate void EventListener(object? sender, GameEvent gameEvent, EventArgs? args);

    StandardListener? standardListeners;
    EventListener? eventListeners;
    Action? noargListeners;

    // Adding the same listener again has no effect.
    public void AddListener(StandardListener listener) => Listeners.AddOnce(ref standardListeners, listener);
    public void AddListener(EventListener listener) => Listeners.AddOnce(ref eventListeners, listener);
    public void AddListener(Action listener) => Listeners.AddOnce(ref noargListeners, listener);
    public void RemoveListener(StandardListener listener) => standardListeners -= listener;
    public void RemoveListener(EventListener listener) => eventListeners -= listener;
    public void RemoveListener(Action listener) => noargListeners -= listener;

    /// <summary>Calls all listeners. Those without arguments are called last.</summary>
    public void Invoke(object? sender, EventArgs? args)
    {
        const string eventName = "an event without an owner";
        Listeners.Notify(standardListeners, (sender, args), static (listener, arguments) => listener(arguments.sender, arguments.args), eventName);
        Listeners.Notify(eventListeners, (sender, args, gameEvent: this),
            static (listener, arguments) => listener(arguments.sender, arguments.gameEvent, arguments.args),
            eventName);
        Listeners.Notify(noargListeners, eventName);
    }

    public void Invoke(BaseNotificationEventArgs? args) => Invoke(this, args);
}

/// <summary>Passes events of the <see cref="NotificationCenter"/> on to other events, for as long as this component exists.</summary>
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
