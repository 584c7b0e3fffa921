using Amazon.DynamoDBv2.DocumentModel;

namespace Wendmoor.Saving;

/// <summary>
/// Identifies the save that a row in the tables contains. The save number alone isn't enough, because two devices may use the same one, and old
/// versions of the program don't increase it.
/// </summary>
/// <param name="Signature">The row's signature. It contains the id of the program run that signed the row, and the number and the times that the
/// row had then.</param>
public sealed record RowStamp(long Number, string Signature, long SavedAt, long MaternitySavedAt)
{
    public static readonly IReadOnlyDictionary<string, DynamoDBEntry?> MissingRowAttributes =
        new Dictionary<string, DynamoDBEntry?> { [nameof(Save.ID)] = null };

    public static RowStamp Of(Save row) => new(GetNumber(row), row.SavedBy ?? "", row.saveDateTime, row.MaternitySaveDateTime);

    /// <summary>Save numbers that are this high or higher are ignored, because they only occur in damaged rows.</summary>
    const long NumberLimit = 1L << 52;

    /// <summary>Returns the record's save number, or 0 if it has no valid one.</summary>
    public static long GetNumber(Save record) => record.SaveNumber is > 0 and < NumberLimit ? record.SaveNumber : 0;

    public IReadOnlyDictionary<string, DynamoDBEntry?> Attributes => new Dictionary<string, DynamoDBEntry?>
    {
        [nameof(Save.SavedBy)] = Signature.Length == 0 ? null : Signature,
        [nameof(Save.saveDateTime)] = SavedAt,
        [nameof(Save.MaternitySaveDateTime)] = MaternitySavedAt,
    };

    // Example: "7/b52e0c41d9af+7+1772442000+0/1772442000/0"
    public override string ToString() => SaveText.Join('/', Number, Signature, SavedAt, MaternitySavedAt);

    public static RowStamp? TryParse(string text) =>
        text.Split('/') is [var numberText, var signature, var savedAtText, var maternitySavedAtText]
        && SaveText.TryParse(numberText, out long number)
        && SaveText.TryParse(savedAtText, out long savedAt)
        && SaveText.TryParse(maternitySavedAtText, out long maternitySavedAt) ? new(number, signature, savedAt, maternitySavedAt) : null;

    /// <summary>
    /// The run of the program that saved the row, or null if the signature is missing or no longer matches the row. An id of the device wouldn't
    /// work here, because it would be copied along with the player's data.
    /// </summary>
    public string? RunID => Number > 0 && SignerRunID is var run && Signature == CreateSignature(run, Number, SavedAt, MaternitySavedAt) ? run : null;

    string SignerRunID => Signature.Split('+')[0];

    /// <param name="history">The history of the record that this one continues from, as returned by <see cref="FormatHistory"/>; empty if there
    /// is none.</param>
    public static void Sign(Save record, string runID, long number, string history)
    {
        record.SaveNumber = number;
        record.BuiltOn = history;
        record.SavedBy = CreateSignature(runID, number, record.saveDateTime, record.MaternitySaveDateTime);
    }

    static string CreateSignature(string runID, long number, long savedAt, long maternitySavedAt) =>
        SaveText.Join('+', runID, number, savedAt, maternitySavedAt);

    // History -----------------------------------------------------------------------------------------------------------------

    /// <summary>
    /// The maximum number of saves in a record's history, and the maximum length of their signatures. They are limited because anybody can write
    /// to the tables.
    /// </summary>
    const int MaxHistoryLength = 16, MaxSignatureLength = 100;

    /// <summary>Returns the record's history: this save, and the last save of each recent run of the program that led to it.</summary>
    public static string FormatHistory(Save record) =>
        string.Join(' ', GetHistory(record).Where(static stamp => stamp.Number > 0).DistinctBy(static stamp => stamp.SignerRunID)
        .Where(static stamp => stamp.Signature.Length <= MaxSignatureLength && !stamp.Signature.AsSpan().ContainsAny(' ', '/')).Take(MaxHistoryLength));

    static IEnumerable<RowStamp> GetHistory(Save record) => (record.BuiltOn ?? "").Split(' ').Select(TryParse).OfType<RowStamp>().Prepend(Of(record));

    /// <summary>Whether this row is the same as the other one, or an earlier one from the same run.</summary>
    public bool IsSameOrEarlierThan(RowStamp other) => other == this || RunID is { } run && other.SignerRunID == run && other.Number >= Number;

    /// <summary>Whether the record's history contains a save from the same run as this row, with a higher number than the given one.</summary>
    public bool HasNewerSaveFromSameRun(long afterNumber, Save record) =>
        GetHistory(record).Any(stamp => stamp.SignerRunID == SignerRunID && stamp.Number > afterNumber);

    /// <summary>Whether the record continues from this row or is the row itself.</summary>
    /// <param name="wasInTables">Whether this row has been in the tables. If so, the result is also true if the row is older than the record's
    /// whole history, because the history only contains the latest saves.</param>
    public bool IsContinuedBy(Save record, bool wasInTables = false)
    {
        var history = GetHistory(record).ToArray();
        return Array.Exists(history, IsSameOrEarlierThan) || wasInTables && history.Length > 1 && Number < history[^1].Number;
    }
}
