namespace Wendmoor.Platform;

/// <summary>
/// Decides when background work finishes in a reproducible run, such as an automated play. The line <c>answers 7</c> in a play makes the delays
/// random, with 7 as the seed, to test what can happen on fast and slow machines.
/// </summary>
public sealed class DelaySimulator(MainThread mainThread)
{
    const float MaxDelaySeconds = 4;

    RandomGenerator? random;

    public bool HasRandomDelays => random is not null;

    public void RandomiseDelays(int seed) => random = new RandomGenerator(seed);

    /// <summary>Decides at random whether background work should finish before its caller continues. Always false if the delays don't vary.</summary>
    public bool ShouldFinishNow() => random?.NextBool(0.3f) is true;

    /// <summary>Decides at random whether background work should make no progress in this step. Always false if the delays don't vary.</summary>
    public bool ShouldSkipStep() => random?.NextBool(0.95f) is true;

    /// <summary>Runs the callback in the next step or, if the delays vary, possibly a few seconds later.</summary>
    public void PostWithDelay(Action callback)
    {
        if (random?.NextBool(0.3f) is true)
            Routines.RunAfter(random.Between(0, MaxDelaySeconds), () => mainThread.Post(callback), realTime: true);
        else mainThread.Post(callback);
    }

    /// <summary>Runs the callback at once or, if the delays vary, in a later step.</summary>
    public void RunNowOrLater(Action callback)
    {
        if (random is null) callback();
        else PostWithDelay(callback);
    }
}
