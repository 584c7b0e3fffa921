namespace Wendmoor.Core;

/// <summary>A timer for anything that is only checked now and then instead of in every step: <c>if (!glance.IsDue()) return;</c></summary>
/// <param name="seconds">The time between two checks. The first is due immediately.</param>
public struct Glance(float seconds)
{
    float left;

    /// <summary>Returns whether a check is due. Must be called in every step.</summary>
    /// <param name="isSeen">If false, a check that is due is postponed until this is true again.</param>
    public bool IsDue(bool isSeen = true)
    {
        left -= Engine.Current.Clock.Delta;
        if (!isSeen || left > 0) return false;
        left = left > -seconds ? left + seconds : seconds;
        return true;
    }
}
