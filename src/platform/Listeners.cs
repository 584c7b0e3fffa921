namespace Wendmoor.Platform;

/// <summary>
/// Tells each listener by itself. One that fails is named in the log and keeps nothing from the others, nor from whoever told them:
/// one may hold the last save, another may only count for a quest.
/// </summary>
public static class Listeners
{
    /// <param name="call">Calls one of them; as a static function it makes no garbage.</param>
    /// <param name="moment">What they are told of, for the log.</param>
    public static void Tell<TListener, TNews>(TListener? listeners, TNews news, Action<TListener, TNews> call, string moment) where TListener : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            try { call(listener, news); }
            catch (Exception exception) when (!Content.Stops(exception)) { Log.Error($"{Name(listener)} failed in {moment}", exception); }
    }

    public static void Tell(Action? listeners, string moment) => Tell(listeners, 0, static (listener, _) => listener(), moment);
    public static void Tell<T>(Action<T>? listeners, T news, string moment) => Tell(listeners, news, static (listener, news) => listener(news), moment);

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
