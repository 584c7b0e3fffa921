namespace Wendmoor.Core;

public sealed partial class NotificationCenter
{
    /// <summary>One event, whatever it tells.</summary>
    public abstract class Notifier
    {
        public abstract void AddListener(Notifier<BaseNotificationEventArgs>.EventHandler handler);
        public abstract void RemoveListener(Notifier<BaseNotificationEventArgs>.EventHandler handler);
    }

    /// <summary>One event whose listeners are told a <typeparamref name="T"/>.</summary>
    public sealed class Notifier<T> : Notifier where T : BaseNotificationEventArgs
    {
        public delegate void EventHandler(T eventArgs);

        readonly Dictionary<Notifier<BaseNotificationEventArgs>.EventHandler, EventHandler> transformedEventHandlers = [];

        public event EventHandler? Notification;

        /// <summary>Calls the listeners in the order in which they came. One that joins meanwhile hears the next event.</summary>
        public void Invoke(BaseNotificationEventArgs? eventArgs)
        {
            var told = (T?)eventArgs;
            Listeners.Tell(Notification, told!, static (listener, told) => listener(told), typeof(T).Name);
        }

        /// <summary>Takes the same listener only once.</summary>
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

        /// <summary>Nobody listens.</summary>
        public bool IsNull() => Notification is null;
    }
}
