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

    public static RowStamp Of(Save row) => new(row.SaveNumber, row.SavedBy ?? "", row.saveDateTime, row.MaternitySaveDateTime);

    public IReadOnlyDictionary<string, DynamoDBEntry?> Attributes => new Dictionary<string, DynamoDBEntry?>
    {
        [nameof(Save.SavedBy)] = By.Length == 0 ? null : By,
        [nameof(Save.saveDateTime)] = At,
        [nameof(Save.MaternitySaveDateTime)] = MaternityAt,
    };

    public override string ToString() => SaveText.Join('/', Number, By, At, MaternityAt);

    /// <summary>
    /// Which run of the program has signed it; null when nobody has, or somebody has changed it since. A device has no name of its own, which
    /// a copy of the player's data would take along.
    /// </summary>
    public string? Run => Number > 0 && By.Split('+')[0] is var run && By == Signature(run, Number, At, MaternityAt) ? run : null;

    /// <summary>Says that this run saves the record.</summary>
    /// <param name="builtOn">The latest row of another run that it goes on from.</param>
    public static void Sign(Save record, string run, long number, RowStamp? builtOn)
    {
        (record.SaveNumber, record.BuiltOn) = (number, builtOn?.ToString());
        record.SavedBy = Signature(run, number, record.saveDateTime, record.MaternitySaveDateTime);
    }

    static string Signature(string run, long number, long at, long maternityAt) => SaveText.Join('+', run, number, at, maternityAt);
}
