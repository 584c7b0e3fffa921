namespace Wendmoor.SimpleUI;

/// <summary>Reports when the animator of its object has started or finished an animation.</summary>
public abstract class AnimatorMonitor : Component
{
    const float FinishedCycles = 0.95f;

    Routine? waitRoutine;

    public event Action? OnStartedAnimating, OnFinishedAnimating;

    public bool IsAnimating
    {
        get;
        set
        {
            field = value;
            Listeners.Notify(value ? OnStartedAnimating : OnFinishedAnimating);
        }
    }

    public void CheckForAnimation()
    {
        waitRoutine?.Stop();
        if (IsActiveAndEnabled) waitRoutine = StartRoutine(WaitForEnd(), realTime: true);
    }

    IEnumerator<float> WaitForEnd()
    {
        IsAnimating = true;
        yield return Routines.NextFrame;
        if (Get<Animator>() is not { } animator) yield break;
        while (animator.TimesPlayed < FinishedCycles || animator.IsInTransition) yield return Routines.NextFrame;
        IsAnimating = false;
    }
}

public static class WaitForPopupClose
{
    /// <summary>
    /// Returns a routine that ends when a popup has finished opening or closing: <c>yield return Routines.UntilDone(WaitForPopupClose.Start(popup))</c>.
    /// </summary>
    public static Routine Start(AnimatorMonitor popup)
    {
        return Routines.Run(Wait(), realTime: true);

        IEnumerator<float> Wait()
        {
            while (popup.IsAlive() && popup.IsAnimating) yield return Routines.NextFrame;
        }
    }
}
