namespace Wendmoor.Platform;

/// <summary>
/// Runs long work outside the main thread, for example <c>var path = await Background.Run(() => finder.Find(from, to));</c>. The work must not
/// use the game's state. The code that awaits it continues on the main thread. In a reproducible run, such as an automated play, the work itself
/// is done on the main thread, too.
/// </summary>
public static class Background
{
    public static Task<T> Run<T>(Func<T> work)
    {
        if (!Engine.Current.IsDeterministic) return Task.Run(work);
        var completion = new TaskCompletionSource<T>();
        Engine.Current.DelaySimulator.PostWithDelay(() =>
        {
            T result;
            try { result = work(); }
            catch (Exception exception) { completion.SetException(exception); return; }
            completion.SetResult(result);
        });
        return completion.Task;
    }

    public static Task Run(Action work) => Run(() => { work(); return true; });

    /// <summary>Does work in the background ahead of time, such as preparing a portrait. Reproducible runs, such as automated plays, skip it.</summary>
    public static void Precompute(Action work)
    {
        if (!Engine.Current.IsDeterministic) _ = Run(work);
    }
}
