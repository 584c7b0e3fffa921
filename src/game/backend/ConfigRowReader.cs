using Amazon.DynamoDBv2.DocumentModel;

namespace Wendmoor.Backend;

/// <summary>Reads values from a part of a configuration row. Returns null for a missing string, and 0 for a missing number.</summary>
static class ConfigRowReader
{
    public static NotImplementedException ReadOnlyException => new("The game only reads its configuration.");
    public static string? GetText(this Document row, string attribute) => row.TryGetValue(attribute, out var value) ? value.AsString() : null;
    public static int GetInt(this Document row, string attribute) => row.TryGetValue(attribute, out var value) ? value.AsInt() : 0;
}
