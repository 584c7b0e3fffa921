using System.Runtime.CompilerServices;

namespace Wendmoor.Platform;

/// <summary>
/// Calls the listeners of an event one by one. If one of them throws an exception, this is logged and the others are still called, so that a
/// fault in a quest's counter, for example, can't prevent the last save. Only failures that end the program are passed on; see
/// <see cref="Content.Stops"/>.
/// </summary>
public static class Listeners
{
    /// <param name="call">Calls one of the listeners. Use a static function to avoid allocating memory.</param>
    /// <param name="moment">A description of the event for the log. By default, this is the event's name.</param>
    public static void Tell<TListener, TNews>(TListener? listeners, TNews news, Action<TListener, TNews> call,
        [CallerArgumentExpression(nameof(listeners))] string moment = "") where TListener : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            try { call(listener, news); }
            catch (Exception exception) when (!Content.Stops(exception)) { Log.Error($"{Name(listener)} failed to handle {moment}", exception); }
    }

    public static void Tell(Action? listeners, [CallerArgumentExpression(nameof(listeners))] string moment = "") =>
        Tell(listeners, 0, static (listener, _) => listener(), moment);

    public static void Tell<T>(Action<T>? listeners, T news, [CallerArgumentExpression(nameof(listeners))] string moment = "") =>
        Tell(listeners, news, static (listener, news) => listener(news), moment);

    public static void Tell<T1, T2>(Action<T1, T2>? listeners, T1 first, T2 second, [CallerArgumentExpression(nameof(listeners))] string moment = "") =>
        Tell(listeners, (first, second), static (listener, news) => listener(news.first, news.second), moment);

    public static void Tell(EventHandler? listeners, object sender, [CallerArgumentExpression(nameof(listeners))] string moment = "") =>
        Tell(listeners, sender, static (listener, sender) => listener(sender, EventArgs.Empty), moment);

    /// <summary>Adds a listener unless it has already been added.</summary>
    public static void Join<TListener>(ref TListener? listeners, TListener newcomer) where TListener : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            if (listener == newcomer) return;
        listeners = (TListener)Delegate.Combine(listeners, newcomer);
    }

    static string Name(Delegate listener)
    {
        while (listener.Target is Delegate wrapped) listener = wrapped;
        return $"{(listener.Target?.GetType() ?? listener.Method.DeclaringType)?.Name}.{listener.Method.Name}";
    }
}
