using Amazon.DynamoDBv2.DocumentModel;

namespace Wendmoor.Backend;

/// <summary>For the nested parts of a row of configuration: an attribute that isn't there has a default.</summary>
static class Rows
{
    public static NotImplementedException NeverWritten => new("The game only reads its configuration.");
    public static string? Text(this Document row, string attribute) => row.TryGetValue(attribute, out var value) ? value.AsString() : null;
    public static int Whole(this Document row, string attribute) => row.TryGetValue(attribute, out var value) ? value.AsInt() : 0;
}
