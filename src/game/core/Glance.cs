namespace Wendmoor.Core;

/// <summary>For what is looked at now and then instead of at each step: <c>if (!glance.IsDue()) return;</c></summary>
/// <param name="seconds">Between two looks; the first comes at once.</param>
public struct Glance(float seconds)
{
    float left;

    /// <summary>To be asked at each step.</summary>
    /// <param name="isSeen">While it isn't, the next look waits, and then comes at once.</param>
    public bool IsDue(bool isSeen = true)
    {
        left -= Engine.Current.Clock.Delta;
        if (!isSeen || left > 0) return false;
        left = left > -seconds ? left + seconds : seconds;
        return true;
    }
}
