namespace Wendmoor.Platform;

/// <summary>
/// Decides when the results of background work arrive in a run that repeats exactly. By default, the delay is always the same. The line
/// <c>answers 7</c> in an automated play varies it, so that the play also covers what happens in a window on a fast or a busy machine.
/// </summary>
public sealed class AnswerTimes(MainThread mainThread)
{
    const float LongestSeconds = 4;

    Chance? chance;

    public bool AreVaried => chance is not null;

    /// <summary>Varies the delays from now on. The same seed gives the same delays.</summary>
    public void Vary(int seed) => chance = new Chance(seed);

    /// <summary>Whether a worker thread finishes before its caller continues. Decided again for each call; false by default.</summary>
    public bool AreQuick => chance?.Happens(0.3f) is true;

    /// <summary>Whether a worker thread gets nothing done in this step. Decided again for each call; false by default.</summary>
    public bool AreSlow => chance?.Happens(0.95f) is true;

    /// <summary>Runs the callback in the next step. If the delays vary, it may also run some seconds later.</summary>
    public void Post(Action answer)
    {
        if (chance?.Happens(0.3f) is true)
            Routines.After(chance.Between(0, LongestSeconds), () => mainThread.Post(answer), realTime: true);
        else mainThread.Post(answer);
    }

    /// <summary>Runs the callback at once. If the delays vary, it runs in a later step.</summary>
    public void Give(Action answer)
    {
        if (chance is null) answer(); else Post(answer);
    }
}
