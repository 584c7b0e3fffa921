using Amazon.DynamoDBv2.DataModel;
using Amazon.DynamoDBv2.DocumentModel;

namespace Wendmoor.Medicines;

/// <summary>Lets a record of a table hold a medicine, as its text: <c>[DynamoDBProperty(typeof(MedicineRefConverter))]</c>.</summary>
public sealed class MedicineRefConverter : IPropertyConverter
{
    public DynamoDBEntry ToEntry(object? value) => value is MedicineRef medicine ? new Primitive(medicine.ToString()) : new Primitive();

    // Rows are read beside the game: whether there is such a medicine is asked when they have arrived.
    public object? FromEntry(DynamoDBEntry? entry) => entry is Primitive { Value: string text } ? MedicineRef.Read(text) : null;
}
