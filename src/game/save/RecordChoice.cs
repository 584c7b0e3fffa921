namespace Wendmoor.Saving;

/// <summary>
/// Decides whether a hospital continues from the record on this device or from the one in the tables, and what happens to the other. This is only
/// the decision: nothing is loaded, stored or sent here.
/// </summary>
/// <param name="PlaysOwn">Whether this device's record is played. If the chosen record is damaged, the other one is played instead.</param>
/// <param name="IsToSend">Whether this device's record has to be sent to the tables.</param>
/// <param name="GivesUpOwn">Whether progress in this device's record is abandoned, in which case a copy has to be kept.</param>
/// <param name="GivesUpRow">Whether progress in the row in the tables is abandoned, in which case a copy has to be kept.</param>
public readonly record struct RecordChoice(bool PlaysOwn, bool IsToSend = false, bool GivesUpOwn = false, bool GivesUpRow = false)
{
    /// <param name="sent">What this device remembers about the saves that it has sent to the tables.</param>
    public static RecordChoice Between(Save? own, Save? there, SentRecord sent)
    {
        if (own is null) return new(PlaysOwn: false);
        if (there is null) return new(PlaysOwn: true, IsToSend: true);
        // A row always has a higher number than the row from which it continues. If its number is lower than the last one that this device sent,
        // the tables contain an older row, for example because a backup was restored.
        var (isSent, isOutdated) = (sent.HasAllOf(own), RowStamp.NumberOf(there) < sent.Number);
        var plain = new RecordChoice(PlaysOwn: true, IsToSend: !isSent || isOutdated);
        // If either record has no number yet, only the times can decide.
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

/// <summary>What a device remembers about the saves that it has sent to the tables.</summary>
/// <param name="KnownAs">The signature of the last record that needn't be sent again, because the tables contain everything that matters in it.</param>
/// <param name="Row">The last row that this device wrote to the tables; null if unknown.</param>
public readonly record struct SentRecord(string KnownAs, RowStamp? Row)
{
    public long Number => Row?.Number ?? 0;

    public bool HasAllOf(Save own) => own.SavedBy == KnownAs;

    public static SentRecord Read(string text) => text.Split(' ', 2) is [var known, var row] ? new(known, RowStamp.Read(row)) : new(text, null);

    public override string ToString() => $"{KnownAs} {Row}";
}
