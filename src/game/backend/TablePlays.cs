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
/// Lets automated plays act as other players by writing rows to the tables, and print rows. In both cases, "me" stands for the player's own save
/// id.
/// </summary>
static class TablePlays
{
    static readonly JsonSerializerOptions AsWritten = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public static void Teach()
    {
        var plays = PlayVocabulary.Current;
        plays.Add("row", Write);
        plays.AddPrint("rows", static line =>
            Print(Table(line), line.HasMore ? line.Word("a hash key") is var key && key == "me" ? CognitoEntry.SaveID : key : null));
    }

    static TableInfo Table(PlayLine line)
    {
        var name = line.Word("a table");
        return CloudTable.All.FirstOrDefault(table => table.Name == name)
            ?? throw new PlayFailure($"there is no table \"{name}\", only {string.Join(", ", CloudTable.All.Select(static table => table.Name))}");
    }

    static void Write(PlayLine line)
    {
        var table = Table(line);
        Item row;
        try
        {
            row = Document.FromJson(line.Rest().Replace("\"me\"", JsonSerializer.Serialize(CognitoEntry.SaveID, AsWritten), StringComparison.Ordinal))
                .ToAttributeMap();
        }
        catch (Exception problem) when (problem is JsonException or InvalidOperationException or ArgumentException)
        {
            throw new PlayFailure($"this isn't a row: {problem.Message}");
        }
        foreach (var key in (string?[])[table.Hash, table.Range])
            if (key is not null && !row.ContainsKey(key)) throw new PlayFailure($"a row of {table.Name} needs \"{key}\"");
        CloudTables.AskAsOthers(tables => tables.BatchWriteItemAsync(new BatchWriteItemRequest
        {
            RequestItems = new() { [table.Name] = [new WriteRequest(new PutRequest(row))] },
        }));
    }

    static IEnumerable<string> Print(TableInfo table, string? hash)
    {
        var rows = hash is null
            ? CloudTables.AskAsOthers(tables => tables.ScanAsync(new ScanRequest(table.Name))).Items
            : CloudTables.AskAsOthers(tables => tables.QueryAsync(new QueryRequest(table.Name)
            {
                KeyConditionExpression = "#h = :h",
                ExpressionAttributeNames = new() { ["#h"] = table.Hash },
                ExpressionAttributeValues = new() { [":h"] = new AttributeValue(hash) },
            })).Items;
        return rows.Select(static row => JsonNode.Parse(Document.FromAttributeMap(row).ToJson())!.ToJsonString(AsWritten));
    }
}
