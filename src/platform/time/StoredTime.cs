using Wendmoor.Platform.Storage;

namespace Wendmoor.Platform;

/// <summary>
/// A stored time that is replaced by an earlier one if it is too far in the future. Otherwise, if the device's clock was fast when the time was
/// stored, the player would have to wait until the corrected clock catches up. When saving, store the time that the methods return.
/// </summary>
/// <param name="stored">The stored time in seconds, measured by the same clock as the current times passed to the methods.</param>
public sealed class StoredTime(long stored)
{
    /// <summary>
    /// A stored time that seems to be too far in the future is replaced by an earlier one. If the stored time later becomes plausible
    /// although the two differ by more than this, the clock is assumed to have been slow at first, so the stored time is used after all. For
    /// example, a device without a clock battery may start with an old date until it gets the right one from the network.
    /// </summary>
    public static readonly TimeSpan ClockCorrectionThreshold = TimeSpan.FromDays(30);

    long? corrected;

    public static implicit operator StoredTime(long stored) => new(stored);

    /// <summary>Returns when something began, but never a time later than the current one.</summary>
    public long GetValidPastTime(long now) => LimitTo(now);

    /// <summary>
    /// Returns the stored end of a period of the given length. An end that is too far in the future is replaced by the latest possible one.
    /// </summary>
    public long GetValidEnd(long now, long length) => LimitTo(now + length);

    /// <summary>
    /// Returns when something began, as stored in the preferences in whole seconds; 0 if nothing is stored. A time in the future is replaced by
    /// the current time.
    /// </summary>
    public static int GetValidPastTime(string preference, int now)
    {
        var startTime = Preferences.GetInt(preference);
        if (startTime > now) Preferences.SetInt(preference, now);
        return Math.Min(startTime, now);
    }

    long LimitTo(long latest)
    {
        if (stored > latest) corrected = Math.Min(corrected ?? latest, latest);
        // The clock was slow and has been corrected, so the stored time is valid after all.
        else if (stored - corrected > ClockCorrectionThreshold.TotalSeconds) corrected = null;
        return corrected ?? stored;
    }
}
