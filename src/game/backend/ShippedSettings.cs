using System.Text.Json.Nodes;
using Amazon.DynamoDBv2.DocumentModel;

namespace Wendmoor.Backend;

/// <summary>The settings that come with the game, as rows of the table "Configs".</summary>
static class ShippedSettings
{
    public static IEnumerable<Document> Rows =>
    [
        .. Content.Read<JsonArray>("services/configs.json").Select(CreateRow),
        .. Content.Read<JsonObject>("services/town-events.json").Select(static named => CreateRow(named.Value)),
        .. Content.Read<JsonObject>("services/special-days.json").Select(static named => CreateRow(named.Value)),
    ];

    public static Document? Find(string key) => Rows.FirstOrDefault(row => row[nameof(ConfigModel.Key)].AsString() == key);

    static Document CreateRow(JsonNode? row) => Document.FromJson(row!.ToJsonString());
}
