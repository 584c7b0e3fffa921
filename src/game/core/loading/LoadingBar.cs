namespace Wendmoor.Core;

/// <summary>
/// Calculates how full the loading bar looks, from 0 to 1. The bar quickly catches up with the finished steps, moves slowly during a step, and
/// never goes backwards.
/// </summary>
public sealed class LoadingBar
{
    const float CatchUpRate = 9, MinSpeed = 0.25f, StepRate = 0.5f;

    float finishedFraction, stepEnd;

    public float Value { get; private set; }

    public void SetFinishedFraction(float fraction) => finishedFraction = Math.Clamp(fraction, finishedFraction, 1);

    /// <summary>Begins a loading step. When it ends, the given fraction of loading will be done.</summary>
    public void BeginStep(float endFraction) => stepEnd = Math.Clamp(endFraction, stepEnd, 1);

    public void Advance(float seconds)
    {
        if (Value < finishedFraction) Value = MathF.Min(finishedFraction, Value + MathF.Max((finishedFraction - Value) * CatchUpRate, MinSpeed) * seconds);
        else if (Value < stepEnd) Value += (stepEnd - Value) * (1 - MathF.Exp(-StepRate * seconds));
    }
}
