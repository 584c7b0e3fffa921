using Amazon.DynamoDBv2.DocumentModel;

namespace Wendmoor.Saving;

/// <summary>
/// By what a device knows the row of a hospital again that it has seen in the tables. The number alone doesn't tell: two devices may reach the
/// same one, and an older program leaves it as it stands and changes only the times.
/// </summary>
/// <param name="By">Who saved it, with the number and the times that it had then.</param>
public sealed record RowStamp(long Number, string By, long At, long MaternityAt)
{
    public static readonly IReadOnlyDictionary<string, DynamoDBEntry?> NoRow = new Dictionary<string, DynamoDBEntry?> { [nameof(Save.ID)] = null };

    public static RowStamp Of(Save row) => new(NumberOf(row), row.SavedBy ?? "", row.saveDateTime, row.MaternitySaveDateTime);

    /// <summary>More than anybody ever reaches. A damaged row may have any number, and nobody could follow the highest one.</summary>
    const long TooHigh = 1L << 52;

    /// <summary>0 for a record that has none.</summary>
    public static long NumberOf(Save record) => record.SaveNumber is > 0 and < TooHigh ? record.SaveNumber : 0;

    public IReadOnlyDictionary<string, DynamoDBEntry?> Attributes => new Dictionary<string, DynamoDBEntry?>
    {
        [nameof(Save.SavedBy)] = By.Length == 0 ? null : By,
        [nameof(Save.saveDateTime)] = At,
        [nameof(Save.MaternitySaveDateTime)] = MaternityAt,
    };

    // "7/b52e0c41d9af+7+1772442000+0/1772442000/0"
    public override string ToString() => SaveText.Join('/', Number, By, At, MaternityAt);

    public static RowStamp? Read(string text) => text.Split('/') is [var number, var by, var at, var maternityAt]
        && SaveText.Read(number, out long n) && SaveText.Read(at, out long a) && SaveText.Read(maternityAt, out long m) ? new(n, by, a, m) : null;

    /// <summary>
    /// Which run of the program has signed it; null when nobody has, or somebody has changed it since. A device has no name of its own, which
    /// a copy of the player's data would take along.
    /// </summary>
    public string? Run => Number > 0 && Signer is var run && By == Signature(run, Number, At, MaternityAt) ? run : null;

    string Signer => By.Split('+')[0];

    /// <summary>Says that this run saves the record.</summary>
    /// <param name="builtOn">What <see cref="PastOf"/> tells of the record of another run that it goes on from.</param>
    public static void Sign(Save record, string run, long number, string builtOn)
    {
        (record.SaveNumber, record.BuiltOn) = (number, builtOn);
        record.SavedBy = Signature(run, number, record.saveDateTime, record.MaternitySaveDateTime);
    }

    static string Signature(string run, long number, long at, long maternityAt) => SaveText.Join('+', run, number, at, maternityAt);

    // What a record goes on from ----------------------------------------------------------------------------------------------

    /// <summary>Runs that a record remembers, and letters of what one may have signed: others could write anything there.</summary>
    const int LongestPast = 16, LongestBy = 100;

    /// <summary>The last of each run that has led to this record, itself first, as the next run notes it.</summary>
    public static string PastOf(Save record) => string.Join(' ', Past(record).Where(static stamp => stamp.Number > 0).DistinctBy(static stamp => stamp.Signer)
        .Where(static stamp => stamp.By.Length <= LongestBy && !stamp.By.AsSpan().ContainsAny(' ', '/')).Take(LongestPast));

    static IEnumerable<RowStamp> Past(Save record) => (record.BuiltOn ?? "").Split(' ').Select(Read).OfType<RowStamp>().Prepend(Of(record));

    /// <summary>Whether it is the other one, or the same run came from it to that.</summary>
    public bool IsUpTo(RowStamp other) => other == this || Run is { } run && other.Signer == run && other.Number >= Number;

    /// <summary>Whether a record goes on from one that the same run has signed with a higher number than this.</summary>
    public bool WasSeenAfter(long number, Save record) => Past(record).Any(stamp => stamp.Signer == Signer && stamp.Number > number);

    /// <summary>Whether a record goes on from this one, or is the same.</summary>
    /// <param name="wasInTables">Whatever is older than all that the record remembers comes before it then.</param>
    public bool IsBefore(Save record, bool wasInTables = false)
    {
        var past = Past(record).ToArray();
        return Array.Exists(past, IsUpTo) || wasInTables && past.Length > 1 && Number < past[^1].Number;
    }
}
