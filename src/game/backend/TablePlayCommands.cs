using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using Amazon.DynamoDBv2.DocumentModel;
using Amazon.DynamoDBv2.Model;
using Wendmoor.Platform.Plays;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Backend;

using Item = Dictionary<string, AttributeValue>;

/// <summary>
/// Lets automated plays write rows to the tables, as other players would, and print rows. In both cases, "me" means the player's own save id.
/// </summary>
static class TablePlayCommands
{
    static readonly JsonSerializerOptions JsonOptions = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public static void AddCommands()
    {
        var plays = PlayVocabulary.Current;
        plays.AddCommand("row", WriteRow);
        plays.AddPrintCommand("rows", static line =>
            PrintRows(ReadTable(line), line.HasMoreWords ? line.ReadWord("a hash key") is var key && key == "me" ? CognitoEntry.SaveID : key : null));
    }

    static TableInfo ReadTable(PlayLine line)
    {
        var name = line.ReadWord("a table");
        return TableSchema.All.FirstOrDefault(table => table.Name == name)
            ?? throw new PlayFailure($"there is no table \"{name}\", only {string.Join(", ", TableSchema.All.Select(static table => table.Name))}");
    }

    static void WriteRow(PlayLine line)
    {
        var table = ReadTable(line);
        Item row;
        try
        {
            row = Document.FromJson(line.ReadRestOfLine().Replace("\"me\"", JsonSerializer.Serialize(CognitoEntry.SaveID, JsonOptions), StringComparison.Ordinal))
                .ToAttributeMap();
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException or ArgumentException)
        {
            throw new PlayFailure($"this isn't a row: {exception.Message}");
        }
        foreach (var key in (string?[])[table.HashKey, table.RangeKey])
            if (key is not null && !row.ContainsKey(key)) throw new PlayFailure($"a row of {table.Name} needs \"{key}\"");
        CloudTables.ExecuteAsOtherPlayer(tables => tables.BatchWriteItemAsync(new BatchWriteItemRequest
        {
            RequestItems = new() { [table.Name] = [new WriteRequest(new PutRequest(row))] },
        }));
    }

    static IEnumerable<string> PrintRows(TableInfo table, string? hash)
    {
        var rows = hash is null
            ? CloudTables.ExecuteAsOtherPlayer(tables => tables.ScanAsync(new ScanRequest(table.Name))).Items
            : CloudTables.ExecuteAsOtherPlayer(tables => tables.QueryAsync(new QueryRequest(table.Name)
            {
                KeyConditionExpression = "#h = :h",
                ExpressionAttributeNames = new() { ["#h"] = table.HashKey },
                ExpressionAttributeValues = new() { [":h"] = new AttributeValue(hash) },
            })).Items;
        return rows.Select(static row => JsonNode.Parse(Document.FromAttributeMap(row).ToJson())!.ToJsonString(JsonOptions));
    }
}
