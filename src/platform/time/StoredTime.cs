using Wendmoor.Platform.Storage;

namespace Wendmoor.Platform;

/// <summary>
/// A time that is kept for later, be it in a record, the preferences or a field. The clock may have been fast when the time was stored, and may
/// be corrected some day, perhaps while the game runs. Without this class, anything compared with that time would then have to wait until the
/// clock reaches it again. The values that it returns are also the ones to save.
/// <code>
/// StoredTime began = 0;
/// int SecondsLeft => (int)Math.Max(0, began.Since(Now) + Interval - Now);
/// </code>
/// </summary>
/// <param name="told">The stored time in seconds, by the same clock as the times with which it is compared.</param>
public sealed class StoredTime(long told)
{
    /// <summary>
    /// If the clock jumps further ahead than this while somebody plays, it was wrong until then, like the clock of a device without a battery
    /// before it has fetched the time.
    /// </summary>
    public static readonly TimeSpan Leap = TimeSpan.FromDays(30);

    long? instead;

    public static implicit operator StoredTime(long told) => new(told);

    /// <summary>Returns when something began. A time in the future is replaced by the current time.</summary>
    public long Since(long now) => NotAfter(now);

    /// <summary>Returns when something of the given length ends. This is never further in the future than that length.</summary>
    public long Until(long now, long length) => NotAfter(now + length);

    /// <summary>
    /// Returns when something began, from a time in the preferences in whole seconds. Returns 0 if there is none. A time in the future is
    /// replaced by the current time.
    /// </summary>
    public static int Since(string preference, int now)
    {
        var began = Preferences.GetInt(preference);
        if (began > now) Preferences.SetInt(preference, now);
        return Math.Min(began, now);
    }

    long NotAfter(long latest)
    {
        if (told > latest) instead = Math.Min(instead ?? latest, latest);
        // The clock was only wrong in between, so the stored time applies again.
        else if (told - instead > Leap.TotalSeconds) instead = null;
        return instead ?? told;
    }
}
