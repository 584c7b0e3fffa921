using Wendmoor.Platform.Storage;

namespace Wendmoor.Platform;

/// <summary>
/// A time that outlasts its moment, be it in a record, the preferences or a field. The clock that told it may have run ahead, and is put right some
/// day, perhaps while the game runs: who compared with it then would wait for that date. What it answers is also what is to be saved.
/// <code>
/// StoredTime began = 0;
/// int SecondsLeft => (int)Math.Max(0, began.Since(Now) + Interval - Now);
/// </code>
/// </summary>
/// <param name="told">In seconds, by the same clock as what it is compared with.</param>
public sealed class StoredTime(long told)
{
    /// <summary>A clock that jumps further ahead while somebody plays was wrong until then, as one without a battery until it has asked for the time.</summary>
    public static readonly TimeSpan Leap = TimeSpan.FromDays(30);

    long? instead;

    public static implicit operator StoredTime(long told) => new(told);

    /// <summary>When something began: what lies ahead begins now.</summary>
    public long Since(long now) => NotAfter(now);

    /// <summary>When something ends: never further away than it lasts.</summary>
    public long Until(long now, long length) => NotAfter(now + length);

    /// <summary>The same for a preference, in whole seconds; 0 without one.</summary>
    public static int Since(string preference, int now)
    {
        var began = Preferences.GetInt(preference);
        if (began > now) Preferences.SetInt(preference, now);
        return Math.Min(began, now);
    }

    long NotAfter(long latest)
    {
        if (told > latest) instead = Math.Min(instead ?? latest, latest);
        // It was the clock in between that was wrong: what was told holds again.
        else if (told - instead > Leap.TotalSeconds) instead = null;
        return instead ?? told;
    }
}
