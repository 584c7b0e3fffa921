namespace Wendmoor.Core;

/// <summary>
/// How full the loading bar looks, from 0 to 1. The bar quickly catches up with the finished steps, moves slowly during a step, and never goes
/// backwards.
/// </summary>
public sealed class LoadingBar
{
    const float Hurry = 9, LeastSpeed = 0.25f, Creep = 0.5f;

    float done, underWay;

    public float Shown { get; private set; }

    /// <summary>Sets the fraction of loading that is done.</summary>
    public void Reach(float share) => done = Math.Clamp(share, done, 1);

    /// <summary>Begins a loading step. When it ends, the given fraction of loading will be done.</summary>
    public void Begin(float until) => underWay = Math.Clamp(until, underWay, 1);

    public void Advance(float seconds)
    {
        if (Shown < done) Shown = MathF.Min(done, Shown + MathF.Max((done - Shown) * Hurry, LeastSpeed) * seconds);
        else if (Shown < underWay) Shown += (underWay - Shown) * (1 - MathF.Exp(-Creep * seconds));
    }
}
