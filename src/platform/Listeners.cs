using System.Runtime.CompilerServices;

namespace Wendmoor.Platform;

/// <summary>
/// Calls each listener separately. If one throws an exception, the log names it and the others are still called, unless the failure ends the
/// program (<see cref="Content.Stops"/>). Otherwise a fault in the counter of a quest, for example, could prevent the last save.
/// </summary>
public static class Listeners
{
    /// <param name="call">Calls one of the listeners. Use a static function to avoid allocating memory.</param>
    /// <param name="moment">What the listeners are told about, for the log. The default is the event's name.</param>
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

    /// <summary>Adds a listener. If it has already been added, it keeps its place.</summary>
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
