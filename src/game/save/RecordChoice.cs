namespace Wendmoor.Saving;

/// <summary>
/// Decides whether a hospital continues from the record on this device or from the one in the tables, and what happens to the other. This is only
/// the decision: nothing is loaded, stored or sent here.
/// </summary>
/// <param name="UsesLocal">Whether this device's record is played. If the chosen record is damaged, the other one is played instead.</param>
/// <param name="MustSendLocal">Whether this device's record has to be sent to the tables.</param>
/// <param name="AbandonsLocal">Whether progress in this device's record is abandoned, in which case a copy has to be kept.</param>
/// <param name="AbandonsRemote">Whether progress in the row in the tables is abandoned, in which case a copy has to be kept.</param>
public readonly record struct RecordChoice(bool UsesLocal, bool MustSendLocal = false, bool AbandonsLocal = false, bool AbandonsRemote = false)
{
    public static RecordChoice Decide(Save? local, Save? remote, SentSave sent)
    {
        if (local is null) return new(UsesLocal: false);
        if (remote is null) return new(UsesLocal: true, MustSendLocal: true);
        // Saving never lowers a row's number. If the number is lower than the last one that this device sent, the tables contain an older row,
        // for example because a backup was restored.
        var isSent = sent.IsUpToDate(local);
        var isOutdated = RowStamp.GetNumber(remote) < sent.Number;
        var localChoice = new RecordChoice(UsesLocal: true, MustSendLocal: !isSent || isOutdated);
        // If either record has no valid number, only the times can decide.
        if (RowStamp.GetNumber(local) == 0 || RowStamp.GetNumber(remote) == 0)
            return !SaveSynchronizer.IsSaveGetFromCache(local, remote) ? new(UsesLocal: false, AbandonsLocal: true)
                    : localChoice with
                    {
                        AbandonsRemote = local.saveDateTime != remote.saveDateTime
                    || local.MaternitySaveDateTime != remote.MaternitySaveDateTime
                    };
        if (RowStamp.Of(remote).IsContinuedBy(local)) return localChoice;
        var isContinuedRemotely = isSent && sent.LastRow is { } row ? row.IsContinuedBy(remote, wasInTables: true) : RowStamp.Of(local).IsContinuedBy(remote);
        return isOutdated && !isContinuedRemotely
            ? localChoice with { AbandonsRemote = true }
            : new(UsesLocal: false, AbandonsLocal: !isContinuedRemotely);
    }
}

/// <summary>What a device remembers about the saves that it has sent to the tables.</summary>
/// <param name="Signature">The signature of the last record that needn't be sent again, because the tables contain everything that matters in it.</param>
/// <param name="LastRow">The last row that this device wrote to the tables; null if unknown.</param>
public readonly record struct SentSave(string Signature, RowStamp? LastRow)
{
    public long Number => LastRow?.Number ?? 0;

    public bool IsUpToDate(Save local) => local.SavedBy == Signature;

    public static SentSave Parse(string text) =>
        text.Split(' ', 2) is [var signature, var row] ? new(signature, RowStamp.TryParse(row)) : new(text, LastRow: null);

    public override string ToString() => $"{Signature} {LastRow}";
}
