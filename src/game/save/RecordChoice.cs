namespace Wendmoor.Saving;

/// <summary>
/// Which record a hospital goes on with, that on this device or that in the tables, and what becomes of the other one. It only tells; nothing
/// is played, stored or sent here.
/// </summary>
/// <param name="PlaysOwn">This device's record is played. The other one is where it is damaged, and the other way round.</param>
/// <param name="IsToSend">It holds what the tables lack.</param>
/// <param name="GivesUpOwn">Nobody goes on from this device's news: a copy of them is kept.</param>
/// <param name="GivesUpRow">The same for those of the row in the tables.</param>
public readonly record struct RecordChoice(bool PlaysOwn, bool IsToSend = false, bool GivesUpOwn = false, bool GivesUpRow = false)
{
    /// <param name="sent">What this device remembers of its saves in the tables.</param>
    public static RecordChoice Between(Save? own, Save? there, SentRecord sent)
    {
        if (own is null) return new(PlaysOwn: false);
        if (there is null) return new(PlaysOwn: true, IsToSend: true);
        // Whoever follows a row has a higher number. This one comes from before it, as when somebody has restored a copy of the tables.
        var (isSent, isOutdated) = (sent.HasAllOf(own), RowStamp.NumberOf(there) < sent.Number);
        var plain = new RecordChoice(PlaysOwn: true, IsToSend: !isSent || isOutdated);
        // Only clocks can tell where one has no number yet.
        if (RowStamp.NumberOf(own) == 0 || RowStamp.NumberOf(there) == 0)
            return !SaveSynchronizer.IsSaveGetFromCache(own, there) ? new(PlaysOwn: false, GivesUpOwn: true)
                : plain with { GivesUpRow = (own.saveDateTime, own.MaternitySaveDateTime) != (there.saveDateTime, there.MaternitySaveDateTime) };
        if (RowStamp.Of(there).IsBefore(own)) return plain;
        var isFollowed = isSent && sent.Row is { } row ? row.IsBefore(there, wasInTables: true) : RowStamp.Of(own).IsBefore(there);
        return isOutdated && !isFollowed
            ? plain with { GivesUpRow = true }
            : new(PlaysOwn: false, GivesUpOwn: !isFollowed);
    }
}

/// <summary>What a device remembers of its saves in the tables.</summary>
/// <param name="KnownAs">The signature of its latest record of which they know all but the time that has passed.</param>
/// <param name="Row">The last one that it has written there; none where it can't tell.</param>
public readonly record struct SentRecord(string KnownAs, RowStamp? Row)
{
    public long Number => Row?.Number ?? 0;

    public bool HasAllOf(Save own) => own.SavedBy == KnownAs;

    public static SentRecord Read(string text) => text.Split(' ', 2) is [var known, var row] ? new(known, RowStamp.Read(row)) : new(text, null);

    public override string ToString() => $"{KnownAs} {Row}";
}
