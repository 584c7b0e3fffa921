using Amazon.DynamoDBv2.DocumentModel;

namespace Wendmoor.Backend;

/// <summary>Reads values from a part of a configuration row. A missing string is returned as null, and a missing number as 0.</summary>
static class Rows
{
    public static NotImplementedException NeverWritten => new("The game only reads its configuration.");
    public static string? Text(this Document row, string attribute) => row.TryGetValue(attribute, out var value) ? value.AsString() : null;
    public static int Whole(this Document row, string attribute) => row.TryGetValue(attribute, out var value) ? value.AsInt() : 0;
}
