namespace Wendmoor.Core;

/// <summary>A timer for anything that is only checked now and then instead of in every step: <c>if (!checkTimer.IsDue()) return;</c></summary>
/// <param name="seconds">The time between two checks. The first is due immediately.</param>
public struct CheckTimer(float seconds)
{
    float remaining;

    /// <summary>Returns whether a check is due and, if so, begins to wait for the next one. Must be called in every step.</summary>
    /// <param name="isVisible">If false, a check that is due is postponed until this is true again.</param>
    public bool IsDue(bool isVisible = true)
    {
        remaining -= Engine.Current.Clock.Delta;
        if (!isVisible || remaining > 0) return false;
        remaining = remaining > -seconds ? remaining + seconds : seconds;
        return true;
    }
}
