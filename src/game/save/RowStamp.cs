using Amazon.DynamoDBv2.DocumentModel;

namespace Wendmoor.Saving;

/// <summary>
/// Identifies a row in the tables. The save number alone isn't enough: two devices may use the same one, and old versions of the program don't
/// increase it.
/// </summary>
/// <param name="By">The row's signature. It names the run of the program that saved the row, and contains the number and the times that the row
/// had then.</param>
public sealed record RowStamp(long Number, string By, long At, long MaternityAt)
{
    public static readonly IReadOnlyDictionary<string, DynamoDBEntry?> NoRow = new Dictionary<string, DynamoDBEntry?> { [nameof(Save.ID)] = null };

    public static RowStamp Of(Save row) => new(NumberOf(row), row.SavedBy ?? "", row.saveDateTime, row.MaternitySaveDateTime);

    /// <summary>Save numbers that are this high or higher are ignored, because they only occur in damaged rows.</summary>
    const long TooHigh = 1L << 52;

    /// <summary>Returns the number of the save, or 0 if the record has no valid one.</summary>
    public static long NumberOf(Save record) => record.SaveNumber is > 0 and < TooHigh ? record.SaveNumber : 0;

    public IReadOnlyDictionary<string, DynamoDBEntry?> Attributes => new Dictionary<string, DynamoDBEntry?>
    {
        [nameof(Save.SavedBy)] = By.Length == 0 ? null : By,
        [nameof(Save.saveDateTime)] = At,
        [nameof(Save.MaternitySaveDateTime)] = MaternityAt,
    };

    // Example: "7/b52e0c41d9af+7+1772442000+0/1772442000/0"
    public override string ToString() => SaveText.Join('/', Number, By, At, MaternityAt);

    public static RowStamp? Read(string text) => text.Split('/') is [var number, var by, var at, var maternityAt]
        && SaveText.Read(number, out long n) && SaveText.Read(at, out long a) && SaveText.Read(maternityAt, out long m) ? new(n, by, a, m) : null;

    /// <summary>
    /// The run of the program that saved the row, or null if the signature is missing or no longer matches the row. An id of the device wouldn't
    /// work here, because it would be copied along with the player's data.
    /// </summary>
    public string? Run => Number > 0 && Signer is var run && By == Signature(run, Number, At, MaternityAt) ? run : null;

    string Signer => By.Split('+')[0];

    /// <summary>Marks the record as saved by this run.</summary>
    /// <param name="builtOn">The history of the record that this one continues from, as returned by <see cref="PastOf"/>.</param>
    public static void Sign(Save record, string run, long number, string builtOn)
    {
        (record.SaveNumber, record.BuiltOn) = (number, builtOn);
        record.SavedBy = Signature(run, number, record.saveDateTime, record.MaternitySaveDateTime);
    }

    static string Signature(string run, long number, long at, long maternityAt) => SaveText.Join('+', run, number, at, maternityAt);

    // What a record continues from --------------------------------------------------------------------------------------------

    /// <summary>
    /// The maximum number of saves in a record's history, and the maximum length of their signatures. They are limited because anybody can write
    /// to the tables.
    /// </summary>
    const int LongestPast = 16, LongestBy = 100;

    /// <summary>Returns the record's history: this save, and the last save of each earlier run of the program that led to it.</summary>
    public static string PastOf(Save record) => string.Join(' ', Past(record).Where(static stamp => stamp.Number > 0).DistinctBy(static stamp => stamp.Signer)
        .Where(static stamp => stamp.By.Length <= LongestBy && !stamp.By.AsSpan().ContainsAny(' ', '/')).Take(LongestPast));

    static IEnumerable<RowStamp> Past(Save record) => (record.BuiltOn ?? "").Split(' ').Select(Read).OfType<RowStamp>().Prepend(Of(record));

    /// <summary>Whether this row is the same as the other one, or an earlier one from the same run.</summary>
    public bool IsNoLaterThan(RowStamp other) => other == this || Run is { } run && other.Signer == run && other.Number >= Number;

    /// <summary>Whether the record's history contains a save by the same run as this row, with a higher number than the given one.</summary>
    public bool WasSeenAfter(long number, Save record) => Past(record).Any(stamp => stamp.Signer == Signer && stamp.Number > number);

    /// <summary>Whether the record continues from this row or is the row itself.</summary>
    /// <param name="wasInTables">Whether this row has been in the tables. If so, the result is also true if the row is older than the record's
    /// whole history, because the history only contains the latest saves.</param>
    public bool IsBefore(Save record, bool wasInTables = false)
    {
        var past = Past(record).ToArray();
        return Array.Exists(past, IsNoLaterThan) || wasInTables && past.Length > 1 && Number < past[^1].Number;
    }
}
