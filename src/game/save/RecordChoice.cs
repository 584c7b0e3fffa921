namespace Wendmoor.Saving;

/// <summary>
/// Which record a hospital goes on with, that on this device or that in the tables, and what becomes of the other one. It only tells; nothing
/// is played, stored or sent here.
/// </summary>
/// <param name="PlaysOwn">This device's record is played. The other one is where it is damaged, and the other way round.</param>
/// <param name="HasUnsent">This device has news of the hospital that the tables haven't.</param>
public readonly record struct RecordChoice(bool PlaysOwn, bool HasUnsent)
{
    /// <summary>Nobody goes on from this device's news: a copy of them is kept.</summary>
    public bool SetsOwnAside => HasUnsent && !PlaysOwn;

    /// <summary>What couldn't be sent before the program ended is still to be sent.</summary>
    public bool IsToSend => HasUnsent && PlaysOwn;

    /// <param name="isOwnRow">This device wrote the record in the tables, and nobody has changed it since.</param>
    /// <param name="sentAs">The signature of the latest record whose arrival in the tables this device has noted.</param>
    public static RecordChoice Between(Save? own, Save? there, bool isOwnRow, string? sentAs) =>
        new(IsOwnNewer(own, there, isOwnRow), own is not null && own.SavedBy != sentAs && !IsBuiltOn(there, own));

    /// <summary>Tells whether this device's record goes on from the one in the tables. Clocks are asked only where one has no number yet.</summary>
    static bool IsOwnNewer(Save? own, Save? there, bool isOwnRow)
    {
        if (own is null || there is null || own.SaveNumber == 0 || there.SaveNumber == 0) return SaveSynchronizer.IsSaveGetFromCache(own, there);
        return isOwnRow ? own.SaveNumber >= there.SaveNumber : IsBuiltOn(own, there);
    }

    /// <summary>Another device may have gone on from a save whose answer was lost.</summary>
    static bool IsBuiltOn(Save? record, Save before) => record?.BuiltOn == RowStamp.Of(before).ToString();
}
