using System.Numerics;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Platform;

/// <summary>
/// For a time that outlasts its moment, be it in a record, the preferences or a field. The clock that told it may have run ahead, and is put right
/// some day, perhaps while the game runs: who compared with it then would wait for that date. So ask here, each time anew; what is put right stays so,
/// and is what is saved next.
/// <code>int SecondsLeft => Math.Max(0, StoredTime.Since(ref began, Now) + Interval - Now);</code>
/// </summary>
public static class StoredTime
{
    /// <summary>When something began: what lies ahead begins now.</summary>
    /// <param name="now">By the same clock, and in the same unit.</param>
    public static T Since<T>(ref T began, T now) where T : IComparable<T> => began.CompareTo(now) > 0 ? began = now : began;

    /// <summary>The same for a preference, in whole seconds; 0 without one.</summary>
    public static int Since(string preference, int now)
    {
        var began = Preferences.GetInt(preference);
        if (began > now) Preferences.SetInt(preference, now);
        return Since(ref began, now);
    }

    /// <summary>When something ends: never further away than it lasts.</summary>
    public static T Until<T>(ref T ends, T now, T length) where T : INumber<T> => ends - now > length ? ends = now + length : ends;
}
