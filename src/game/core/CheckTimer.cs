namespace Wendmoor.Core;

/// <summary>A timer for anything that is only checked now and then instead of in every step: <c>if (!checkTimer.IsDue()) return;</c></summary>
/// <param name="seconds">The time between two checks. The first is due immediately.</param>
public struct CheckTimer(float seconds)
{
    float remainingSeconds;

    /// <summary>
    /// Returns whether a check is due and, if so, begins to wait for the next one. The timer only advances in steps in which this is called.
    /// </summary>
    /// <param name="isVisible">If false, a check that is due is postponed until this is true again.</param>
    public bool IsDue(bool isVisible = true)
    {
        remainingSeconds -= Engine.Current.Clock.Delta;
        if (!isVisible || remainingSeconds > 0) return false;
        remainingSeconds = remainingSeconds > -seconds ? remainingSeconds + seconds : seconds;
        return true;
    }
}
