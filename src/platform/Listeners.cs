using System.Runtime.CompilerServices;

namespace Wendmoor.Platform;

/// <summary>
/// Calls the listeners of an event one by one. If one of them throws an exception, this is logged and the others are still called, so that a
/// fault in a quest's counter, for example, can't prevent the last save. Only failures that end the program are passed on; see
/// <see cref="Content.MustEndProgram"/>.
/// </summary>
public static class Listeners
{
    /// <param name="call">Calls one of the listeners. Use a static function to avoid allocating memory.</param>
    /// <param name="eventName">A description of the event for the log. By default, this is the first argument as it is written in the code.</param>
    public static void Notify<TListener, TArgs>(TListener? listeners, TArgs args, Action<TListener, TArgs> call,
        [CallerArgumentExpression(nameof(listeners))] string eventName = "") where TListener : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            try { call(listener, args); }
            catch (Exception exception) when (!Content.MustEndProgram(exception)) { Log.Error($"{GetName(listener)} failed to handle {eventName}", exception); }
    }

    public static void Notify(Action? listeners, [CallerArgumentExpression(nameof(listeners))] string eventName = "") =>
        Notify(listeners, 0, static (listener, _) => listener(), eventName);

    public static void Notify<T>(Action<T>? listeners, T args, [CallerArgumentExpression(nameof(listeners))] string eventName = "") =>
        Notify(listeners, args, static (listener, args) => listener(args), eventName);

    public static void Notify<T1, T2>(Action<T1, T2>? listeners, T1 first, T2 second, [CallerArgumentExpression(nameof(listeners))] string eventName = "") =>
        Notify(listeners, (first, second), static (listener, args) => listener(args.first, args.second), eventName);

    public static void Notify(EventHandler? listeners, object sender, [CallerArgumentExpression(nameof(listeners))] string eventName = "") =>
        Notify(listeners, sender, static (listener, sender) => listener(sender, EventArgs.Empty), eventName);

    public static void AddOnce<TListener>(ref TListener? listeners, TListener newListener) where TListener : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            if (listener == newListener) return;
        listeners = (TListener)Delegate.Combine(listeners, newListener);
    }

    static string GetName(Delegate listener)
    {
        while (listener.Target is Delegate wrapped) listener = wrapped;
        return $"{(listener.Target?.GetType() ?? listener.Method.DeclaringType)?.Name}.{listener.Method.Name}";
    }
}
