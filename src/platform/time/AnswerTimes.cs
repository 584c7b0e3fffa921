namespace Wendmoor.Platform;

/// <summary>
/// Decides when work off the main thread is answered in a run that repeats exactly. By default, this is always the same moment. The line
/// <c>answers 7</c> in a play varies it, so that the play also covers what happens in a window on a fast or a busy machine.
/// </summary>
public sealed class AnswerTimes(MainThread mainThread)
{
    const float LongestSeconds = 4;

    Chance? chance;

    /// <summary>Varies the moments from now on. The same seed gives the same moments.</summary>
    public void Vary(int seed) => chance = new Chance(seed);

    /// <summary>Whether a worker thread finishes before its caller continues. Decided again for each call; false by default.</summary>
    public bool AreQuick => chance?.Happens(0.3f) is true;

    /// <summary>Whether a worker thread gets nothing done in this step. Decided again for each call; false by default.</summary>
    public bool AreSlow => chance?.Happens(0.95f) is true;

    /// <summary>Calls the answer in the next step. If the moments vary, it may also be some seconds later.</summary>
    public void Post(Action answer)
    {
        if (chance?.Happens(0.3f) is true)
            Routines.After(chance.Between(0, LongestSeconds), () => mainThread.Post(answer), realTime: true);
        else mainThread.Post(answer);
    }

    /// <summary>Calls the answer at once. If the moments vary, it is called in a later step.</summary>
    public void Give(Action answer)
    {
        if (chance is null) answer(); else Post(answer);
    }
}
