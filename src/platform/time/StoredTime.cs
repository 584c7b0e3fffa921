using Wendmoor.Platform.Storage;

namespace Wendmoor.Platform;

/// <summary>
/// A time that was stored in a record, in the preferences or in a field. If the device's clock was fast at that moment and has been corrected
/// since, the stored time is in the future, and the player would have to wait until the clock reaches it again. This class returns an earlier
/// time instead. When saving, store the returned time.
/// </summary>
/// <param name="told">The stored time in seconds, measured by the same clock as the current times passed to the methods.</param>
public sealed class StoredTime(long told)
{
    /// <summary>
    /// If the clock jumps ahead by more than this while somebody plays, the time before the jump was wrong. This happens, for example, if a
    /// device without a battery for its clock has only now fetched the time.
    /// </summary>
    public static readonly TimeSpan Leap = TimeSpan.FromDays(30);

    long? instead;

    public static implicit operator StoredTime(long told) => new(told);

    /// <summary>Returns when something began. A time in the future is replaced by the current time.</summary>
    public long Since(long now) => NotAfter(now);

    /// <summary>Returns when something of the given length ends, which is never further in the future than that length.</summary>
    public long Until(long now, long length) => NotAfter(now + length);

    /// <summary>
    /// Returns when something began, as stored in the preferences in whole seconds; 0 if nothing is stored. A time in the future is replaced by
    /// the current time.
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
        // The clock was only wrong for a while, so the stored time applies again.
        else if (told - instead > Leap.TotalSeconds) instead = null;
        return instead ?? told;
    }
}
