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

    /// <summary>This device wrote the row, and nobody has changed it since.</summary>
    public static bool IsOwn(Save row) => row.SaveNumber > 0 && row.SavedBy == Signature(row);

    /// <summary>Says that this device saves the record, in place of the row that it knows.</summary>
    public static void Sign(Save record, long number, RowStamp? known)
    {
        (record.SaveNumber, record.BuiltOn) = (number, known?.ToString());
        record.SavedBy = Signature(record);
    }

    static string Signature(Save row) =>
        SaveText.Join('+', CognitoEntry.Print(CognitoEntry.UserID), row.SaveNumber, row.saveDateTime, row.MaternitySaveDateTime);
}
