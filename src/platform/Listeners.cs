using System.Runtime.CompilerServices;

namespace Wendmoor.Platform;

/// <summary>
/// Tells each listener by itself. One that fails is named in the log and keeps nothing from the others, nor from whoever told them:
/// one may hold the last save, another may only count for a quest.
/// </summary>
public static class Listeners
{
    /// <param name="call">Calls one of them; as a static function it makes no garbage.</param>
    /// <param name="moment">What they are told of, for the log; the event's name when it isn't said.</param>
    public static void Tell<TListener, TNews>(TListener? listeners, TNews news, Action<TListener, TNews> call,
        [CallerArgumentExpression(nameof(listeners))] string moment = "") where TListener : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            try { call(listener, news); }
            catch (Exception exception) when (!Content.Stops(exception)) { Log.Error($"{Name(listener)} failed in {moment}", exception); }
    }

    public static void Tell(Action? listeners, [CallerArgumentExpression(nameof(listeners))] string moment = "") =>
        Tell(listeners, 0, static (listener, _) => listener(), moment);

    public static void Tell<T>(Action<T>? listeners, T news, [CallerArgumentExpression(nameof(listeners))] string moment = "") =>
        Tell(listeners, news, static (listener, news) => listener(news), moment);

    public static void Tell<T1, T2>(Action<T1, T2>? listeners, T1 first, T2 second, [CallerArgumentExpression(nameof(listeners))] string moment = "") =>
        Tell(listeners, (first, second), static (listener, news) => listener(news.first, news.second), moment);

    public static void Tell(EventHandler? listeners, object sender, [CallerArgumentExpression(nameof(listeners))] string moment = "") =>
        Tell(listeners, sender, static (listener, sender) => listener(sender, EventArgs.Empty), moment);

    /// <summary>The same listener is taken once, and keeps its place.</summary>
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
