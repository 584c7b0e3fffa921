namespace Wendmoor.Platform;

/// <summary>
/// Decides how long background work takes in a reproducible run, such as an automated play. By default, the delay is always the same. The line
/// <c>answers 7</c> in a play makes the delays random, with 7 as the seed, to test what can happen on fast and slow machines.
/// </summary>
public sealed class AnswerTimes(MainThread mainThread)
{
    const float LongestSeconds = 4;

    Chance? chance;

    public bool AreVaried => chance is not null;

    /// <summary>Varies the delays from now on. The same seed always gives the same delays.</summary>
    public void Vary(int seed) => chance = new Chance(seed);

    /// <summary>
    /// Decides whether background work should finish before its caller continues. This is chosen at random; it is false if the delays don't vary.
    /// </summary>
    public bool DecideToFinish() => chance?.Happens(0.3f) is true;

    /// <summary>
    /// Decides whether background work should make no progress in this step. This is chosen at random; it is false if the delays don't vary.
    /// </summary>
    public bool DecideToWait() => chance?.Happens(0.95f) is true;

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
