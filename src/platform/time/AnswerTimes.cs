namespace Wendmoor.Platform;

/// <summary>
/// Decides when background work finishes in a reproducible run, such as an automated play. By default, it always takes equally long. The line
/// <c>answers 7</c> in a play varies this, so that the play also covers what can happen in a window on a fast or a busy machine.
/// </summary>
public sealed class AnswerTimes(MainThread mainThread)
{
    const float LongestSeconds = 4;

    Chance? chance;

    public bool AreVaried => chance is not null;

    /// <summary>Varies the delays from now on. The same seed always gives the same delays.</summary>
    public void Vary(int seed) => chance = new Chance(seed);

    /// <summary>
    /// Whether background work should finish before its caller continues. This is decided at random for each call if the delays vary; otherwise,
    /// it is false.
    /// </summary>
    public bool AreQuick => chance?.Happens(0.3f) is true;

    /// <summary>
    /// Whether background work should make no progress in this step. This is decided at random for each call if the delays vary; otherwise, it is
    /// false.
    /// </summary>
    public bool AreSlow => chance?.Happens(0.95f) is true;

    /// <summary>Runs the callback in the next step or, if the delays vary, possibly some seconds later.</summary>
    public void Post(Action answer)
    {
        if (chance?.Happens(0.3f) is true)
            Routines.After(chance.Between(0, LongestSeconds), () => mainThread.Post(answer), realTime: true);
        else mainThread.Post(answer);
    }

    /// <summary>Runs the callback at once or, if the delays vary, in a later step.</summary>
    public void Give(Action answer)
    {
        if (chance is null) answer(); else Post(answer);
    }
}
