using Amazon.DynamoDBv2;
using Amazon.DynamoDBv2.DocumentModel;
using Amazon.DynamoDBv2.Model;
using Amazon.Runtime;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Backend;

/// <summary>Prepares remote tables for players. It creates missing tables, indexes and settings, and doesn't change anything that exists.</summary>
public static class TableSetup
{
    /// <summary>
    /// The time between two checks for changes to the player's friends, in seconds. It is longer than in the settings that come with the game,
    /// because each check is a request to a real service.
    /// </summary>
    const int FriendsCheckInterval = 60;

    /// <summary>
    /// Prepares the tables with the developer's own access keys, which are read from the environment variables that other tools for this database
    /// use as well. Without these variables, it uses keys that only an emulator accepts.
    /// </summary>
    public static async Task<string> Prepare(BackendSettings settings)
    {
        if (!Uri.TryCreate(settings.TablesAddress, UriKind.Absolute, out var address) || address.Scheme is not ("http" or "https"))
            throw new InvalidOperationException("TablesAddress in content/services/backend.json must be an address that begins with http:// or https://.");
        var id = Environment.GetEnvironmentVariable("AWS_ACCESS_KEY_ID");
        var secret = Environment.GetEnvironmentVariable("AWS_SECRET_ACCESS_KEY");
        AWSCredentials keys = id is null || secret is null ? new BasicAWSCredentials("local", "local")
            : Environment.GetEnvironmentVariable("AWS_SESSION_TOKEN") is { Length: > 0 } token
                ? new SessionAWSCredentials(id, secret, token) : new BasicAWSCredentials(id, secret);
        using var client = new AmazonDynamoDBClient(keys,
            new AmazonDynamoDBConfig { ServiceURL = settings.TablesAddress, AuthenticationRegion = settings.IdentityPoolID.Split(':')[0] });
        return await Prepare(client);
    }

    /// <returns>A message that says what was created.</returns>
    public static async Task<string> Prepare(AmazonDynamoDBClient client)
    {
        List<string> created = [];
        foreach (var table in TableSchema.All)
        {
            var existing = await FindTable(client, table.Name);
            if (existing is null) await client.CreateTableAsync(CreateRequest(table));
            else if (table.IndexName is null || existing.GlobalSecondaryIndexes?.Exists(index => index.IndexName == table.IndexName) == true) continue;
            else
                await client.UpdateTableAsync(new UpdateTableRequest
                {
                    TableName = table.Name, AttributeDefinitions = GetAttributeDefinitions(table),
                    GlobalSecondaryIndexUpdates = [new() { Create = CreateIndexAction(table) }]
                });
            created.Add(existing is null ? table.Name : table.IndexName!);
        }
        foreach (var table in TableSchema.All)
            while (await FindTable(client, table.Name) is not { TableStatus.Value: "ACTIVE" }) await Task.Delay(500);
        foreach (var row in ShippedSettings.Rows)
            if (await AddMissingSettings(client, row)) created.Add($"the settings \"{row[Key].AsString()}\"");
        return created.Count == 0 ? "Nothing was missing." : $"Made: {string.Join(", ", created)}.";
    }

    static async Task<TableDescription?> FindTable(AmazonDynamoDBClient client, string name)
    {
        try { return (await client.DescribeTableAsync(name)).Table; }
        catch (ResourceNotFoundException) { return null; }
    }

    const string Key = nameof(ConfigModel.Key);

    /// <summary>Writes those settings that the stored row lacks, or all of them if there is no row.</summary>
    static async Task<bool> AddMissingSettings(AmazonDynamoDBClient client, Document row)
    {
        if (row.ContainsKey(nameof(ConfigModel.SocialFriendsPoolinSeconds))) row[nameof(ConfigModel.SocialFriendsPoolinSeconds)] = FriendsCheckInterval;
        var key = new Dictionary<string, AttributeValue> { [Key] = new(row[Key].AsString()) };
        var existing = (await client.GetItemAsync("Configs", key)).Item ?? [];
        var missing = row.ToAttributeMap().Where(setting => !existing.ContainsKey(setting.Key)).ToArray();
        if (missing.Length == 0) return false;
        var settings = missing.Where(static setting => setting.Key != Key).ToArray();
        await client.UpdateItemAsync(new UpdateItemRequest
        {
            TableName = "Configs",
            Key = key,
            // Somebody else may be adding one of these settings at the same time, so existing values aren't replaced.
            UpdateExpression = "SET " + string.Join(", ", settings.Select(static (_, i) => $"#{i} = if_not_exists(#{i}, :{i})")),
            ExpressionAttributeNames = settings.Select(static (setting, i) => (Name: $"#{i}", setting.Key)).ToDictionary(),
            ExpressionAttributeValues = settings.Select(static (setting, i) => (Name: $":{i}", setting.Value)).ToDictionary(),
        });
        return true;
    }

    static CreateTableRequest CreateRequest(TableInfo table) => new()
    {
        TableName = table.Name,
        BillingMode = BillingMode.PAY_PER_REQUEST,
        KeySchema = table.RangeKey is { } range ? [new(table.HashKey, KeyType.HASH), new(range, KeyType.RANGE)] : [new(table.HashKey, KeyType.HASH)],
        AttributeDefinitions = GetAttributeDefinitions(table),
        GlobalSecondaryIndexes = table.IndexName is null
            ? null
            : [new() { IndexName = table.IndexName, KeySchema = CreateIndexAction(table).KeySchema, Projection = CreateIndexAction(table).Projection }],
    };

    static CreateGlobalSecondaryIndexAction CreateIndexAction(TableInfo table) => new()
    {
        IndexName = table.IndexName,
        KeySchema = [new(table.HashKey, KeyType.HASH), new(table.IndexRangeKey, KeyType.RANGE)],
        Projection = new() { ProjectionType = ProjectionType.ALL },
    };

    static List<AttributeDefinition> GetAttributeDefinitions(TableInfo table)
    {
        List<AttributeDefinition> all = [new(table.HashKey, ScalarAttributeType.S)];
        if (table.RangeKey is { } range) all.Add(new(range, table.RangeKeyType.ToString()));
        if (table.IndexRangeKey is { } indexRange && indexRange != table.RangeKey) all.Add(new(indexRange, table.IndexRangeKeyType.ToString()));
        return all;
    }
}
