namespace Wendmoor.Core;

public sealed partial class NotificationCenter
{
    /// <summary>An event, whatever the type of its arguments.</summary>
    public abstract class Notifier
    {
        public abstract void AddListener(Notifier<BaseNotificationEventArgs>.EventHandler handler);
        public abstract void RemoveListener(Notifier<BaseNotificationEventArgs>.EventHandler handler);
    }

    public sealed class Notifier<T> : Notifier where T : BaseNotificationEventArgs
    {
        public delegate void EventHandler(T eventArgs);

        readonly Dictionary<Notifier<BaseNotificationEventArgs>.EventHandler, EventHandler> transformedEventHandlers = [];

        public event EventHandler? Notification;

        /// <summary>
        /// Calls the listeners in the order in which they were added. A listener that is added during a call is only called for later events.
        /// </summary>
        public void Invoke(BaseNotificationEventArgs? eventArgs)
        {
            var args = (T?)eventArgs;
            Listeners.Notify(Notification, args!, static (listener, args) => listener(args), typeof(T).Name);
        }

        /// <summary>Adds a listener. Adding the same one again has no effect.</summary>
        public override void AddListener(Notifier<BaseNotificationEventArgs>.EventHandler handler)
        {
            if (transformedEventHandlers.ContainsKey(handler)) return;
            EventHandler transformed = handler.Invoke;
            transformedEventHandlers.Add(handler, transformed);
            Notification += transformed;
        }

        public override void RemoveListener(Notifier<BaseNotificationEventArgs>.EventHandler handler)
        {
            if (transformedEventHandlers.Remove(handler, out var transformed)) Notification -= transformed;
        }

        /// <summary>Whether there are no listeners.</summary>
        public bool IsNull() => Notification is null;
    }
}
