namespace Wendmoor.Core;

public sealed partial class NotificationCenter
{
    /// <summary>An event with any kind of arguments.</summary>
    public abstract class Notifier
    {
        public abstract void AddListener(Notifier<BaseNotificationEventArgs>.EventHandler handler);
        public abstract void RemoveListener(Notifier<BaseNotificationEventArgs>.EventHandler handler);
    }

    /// <summary>An event whose listeners get a <typeparamref name="T"/>.</summary>
    public sealed class Notifier<T> : Notifier where T : BaseNotificationEventArgs
    {
        public delegate void EventHandler(T eventArgs);

        readonly Dictionary<Notifier<BaseNotificationEventArgs>.EventHandler, EventHandler> transformedEventHandlers = [];

        public event EventHandler? Notification;

        /// <summary>Calls the listeners in the order in which they were added. One that is added meanwhile is called from the next event on.</summary>
        public void Invoke(BaseNotificationEventArgs? eventArgs)
        {
            var told = (T?)eventArgs;
            Listeners.Tell(Notification, told!, static (listener, told) => listener(told), typeof(T).Name);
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
