namespace Wendmoor.Saving;

public enum ReceiptKind { Present, Compensation, Purchase, TownEvent, Message, Day }

/// <summary>
/// What was paid to the player already, by the name that it has elsewhere: a row of the tables, a payment of the store. Those may offer it
/// again; the record knows better. Mark it in the step that pays, and every record holds both or neither:
/// <code>if (!Receipts.IsPaid(ReceiptKind.Present, row.ID)) { reward.Collect(updateCounter: false); Receipts.Mark(ReceiptKind.Present, row.ID); }</code>
/// </summary>
public sealed class Receipts : Feature
{
    /// <summary>Far more than anybody offers at once. Each kind has its own, so that many presents don't push out a payment.</summary>
    const int MostOfAKind = 100;

    /// <summary>Letters. Whoever writes a longer name into the tables wants to fill the record.</summary>
    public const int LongestName = 64;

    readonly Dictionary<ReceiptKind, List<string>> paid = Enum.GetValues<ReceiptKind>().ToDictionary(static kind => kind, static _ => new List<string>());

    public static bool IsPaid(ReceiptKind kind, string id) => AllFeatures.Of<Receipts>().paid[kind].Contains(id);

    /// <summary>Whether a record tells so, as the one that was just stored.</summary>
    public static bool IsPaid(Save record, ReceiptKind kind, string id) => record.Receipts.Contains(SaveText.Join(';', kind, id));

    public static void Mark(ReceiptKind kind, params IEnumerable<string> ids)
    {
        var known = AllFeatures.Of<Receipts>().paid[kind];
        known.AddRange(ids);
        if (known.Count > MostOfAKind) known.RemoveRange(0, known.Count - MostOfAKind);
    }

    public override Scenes Scenes => Scenes.All;

    public override void Read(Arrival arrival)
    {
        foreach (var known in paid.Values) known.Clear();
        paid[ReceiptKind.Present].AddRange(arrival.Save.PaidGifts);
        paid[ReceiptKind.Compensation].AddRange(arrival.Save.PaidCompensations);
        foreach (var text in arrival.Save.Receipts)
            if (text.Split(';', 2) is [var name, var id] && SaveText.Read(name, out ReceiptKind kind)) paid[kind].Add(id);
            else Log.Warning($"A receipt can't be read: \"{text}\".");
    }

    public override IEnumerable<(RecordPart, Action<Save>)> Writes => [(RecordPart.Others, WriteOnVisit)];

    // Two kinds have a field of their own; all others are written as "Purchase;4711".
    public override void WriteOnVisit(Save save)
    {
        (save.PaidGifts, save.PaidCompensations, save.Receipts) = ([.. paid[ReceiptKind.Present]], [.. paid[ReceiptKind.Compensation]], []);
        foreach (var (kind, ids) in paid)
            if (kind is not (ReceiptKind.Present or ReceiptKind.Compensation)) save.Receipts.AddRange(ids.Select(id => SaveText.Join(';', kind, id)));
    }
}
