using Amazon.DynamoDBv2.DataModel;
using Amazon.DynamoDBv2.DocumentModel;

namespace Wendmoor.Medicines;

/// <summary>Stores a medicine as text in the row of a table. It is used as <c>[DynamoDBProperty(typeof(MedicineRefConverter))]</c>.</summary>
public sealed class MedicineRefConverter : IPropertyConverter
{
    public DynamoDBEntry ToEntry(object? value) => value is MedicineRef medicine ? new Primitive(medicine.ToString()) : new Primitive();

    // Rows are read on another thread, so this doesn't check whether the medicine exists.
    public object? FromEntry(DynamoDBEntry? entry) => entry is Primitive { Value: string text } ? MedicineRef.ParseUnchecked(text) : null;
}
