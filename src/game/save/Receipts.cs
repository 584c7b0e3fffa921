namespace Wendmoor.Saving;

public enum ReceiptKind { Present, Compensation, Purchase, TownEvent, Message, Day }

/// <summary>
/// Remembers the ids of presents, purchases and other rewards that the player has already received, because the tables or the store may offer
/// them again. Call <see cref="Add"/> in the same step of the game in which the reward is paid, so that each saved record contains both or
/// neither:
/// <code>if (!Receipts.Contains(ReceiptKind.Present, row.ID)) { reward.Collect(updateCounter: false); Receipts.Add(ReceiptKind.Present, row.ID); }</code>
/// </summary>
public sealed class Receipts : Feature
{
    /// <summary>
    /// The maximum number of receipts of each kind. If there are more, the oldest ones are dropped. Each kind has its own list, so that many
    /// presents can't displace the receipt of a payment.
    /// </summary>
    const int MaxPerKind = 100;

    /// <summary>
    /// The maximum length of an id. Presents and offers with longer ids are ignored, because somebody could use them to fill up the player's
    /// record.
    /// </summary>
    public const int MaxIDLength = 64;

    readonly Dictionary<ReceiptKind, List<string>> receiptIDs = Enum.GetValues<ReceiptKind>().ToDictionary(static kind => kind, static _ => new List<string>());

    public static bool Contains(ReceiptKind kind, string id) => AllFeatures.Get<Receipts>().receiptIDs[kind].Contains(id);

    /// <summary>
    /// Whether the given record contains the receipt. Can't be used for presents and compensations, because the record stores their receipts in
    /// other fields.
    /// </summary>
    public static bool Contains(Save record, ReceiptKind kind, string id) => record.Receipts.Contains(SaveText.Join(';', kind, id));

    public static void Add(ReceiptKind kind, params IEnumerable<string> ids)
    {
        var receipts = AllFeatures.Get<Receipts>().receiptIDs[kind];
        receipts.AddRange(ids);
        if (receipts.Count > MaxPerKind) receipts.RemoveRange(0, receipts.Count - MaxPerKind);
    }

    public override Scenes Scenes => Scenes.All;

    public override void Read(LoadContext context)
    {
        foreach (var receipts in receiptIDs.Values) receipts.Clear();
        receiptIDs[ReceiptKind.Present].AddRange(context.Save.PaidGifts);
        receiptIDs[ReceiptKind.Compensation].AddRange(context.Save.PaidCompensations);
        foreach (var text in context.Save.Receipts)
            if (text.Split(';', 2) is [var name, var id] && SaveText.TryParse(name, out ReceiptKind kind)) receiptIDs[kind].Add(id);
            else Log.Warning($"A receipt can't be read: \"{text}\".");
    }

    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters => [(RecordPart.Others, WriteDataChangedByVisits)];

    // Two kinds of receipt have their own fields in the record; all others are written in the form "Purchase;4711".
    public override void WriteDataChangedByVisits(Save save)
    {
        save.PaidGifts = [.. receiptIDs[ReceiptKind.Present]];
        save.PaidCompensations = [.. receiptIDs[ReceiptKind.Compensation]];
        save.Receipts = [];
        foreach (var (kind, ids) in receiptIDs)
            if (kind is not (ReceiptKind.Present or ReceiptKind.Compensation)) save.Receipts.AddRange(ids.Select(id => SaveText.Join(';', kind, id)));
    }
}
