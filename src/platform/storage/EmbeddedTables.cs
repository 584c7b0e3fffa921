using System.Globalization;
using System.Net;
using System.Text;
using Amazon.DynamoDBv2;
using Amazon.DynamoDBv2.Model;
using Amazon.Runtime;
using Microsoft.Data.Sqlite;
using Wendmoor.Platform.Services;

namespace Wendmoor.Platform.Storage;

using Item = Dictionary<string, AttributeValue>;

/// <summary>
/// A local replacement for the cloud tables, which keeps their items in a data file. Requests that it doesn't support fail without reaching the
/// network.
/// </summary>
public sealed class EmbeddedTables(DataFile file, IEnumerable<TableInfo> tables) : AmazonDynamoDBClient(
    new AnonymousAWSCredentials(),
    new AmazonDynamoDBConfig { ServiceURL = "http://embedded.invalid", AuthenticationRegion = "eu-west-1", HttpClientFactory = new RefusingClientFactory() })
{
    const int MaxPageBytes = 1 << 20;

    readonly Dictionary<string, TableInfo> tables = tables.ToDictionary(table => table.Name);

    public override Task<GetItemResponse> GetItemAsync(GetItemRequest request, CancellationToken cancel = default) =>
        Read(request.TableName, cancel, (connection, table) => new GetItemResponse
        {
            Item = FindBody(connection, table, request.Key) is { } body ? ReadItem(table, request.Key, body) : null,
        });

    public override Task<DeleteItemResponse> DeleteItemAsync(DeleteItemRequest request, CancellationToken cancel = default) =>
        Write(request.TableName, cancel, (connection, table) =>
        {
            EnsureConditionIsMet(connection, table, request.Key, request.Expected, request.ConditionExpression, request.ExpressionAttributeNames,
                request.ExpressionAttributeValues);
            Delete(connection, table, request.Key);
            return new DeleteItemResponse();
        });

    public override Task<UpdateItemResponse> UpdateItemAsync(UpdateItemRequest request, CancellationToken cancel = default) =>
        Write(request.TableName, cancel, (connection, table) =>
        {
            EnsureConditionIsMet(connection, table, request.Key, request.Expected, request.ConditionExpression, request.ExpressionAttributeNames,
                request.ExpressionAttributeValues);
            var item = FindBody(connection, table, request.Key) is { } old && TryRead(old) is { } storedItem ? storedItem : [];
            foreach (var (name, value) in request.Key) item[name] = value;
            Conditions.ApplyUpdate(request, item);
            Put(connection, table, request.Key, item);
            return new UpdateItemResponse();
        });

    public override Task<BatchGetItemResponse> BatchGetItemAsync(BatchGetItemRequest request, CancellationToken cancel = default) =>
        Read(request.RequestItems.Keys.Single(), cancel, (connection, table) =>
        {
            var keys = request.RequestItems[table.Name].Keys;
            EnsureKeysAreDistinct(table, keys);
            var found = keys.Select(key => FindBody(connection, table, key)).OfType<byte[]>().Select(TryRead).OfType<Item>().ToList();
            return new BatchGetItemResponse { Responses = new() { [table.Name] = found }, UnprocessedKeys = [] };
        });

    public override Task<BatchWriteItemResponse> BatchWriteItemAsync(BatchWriteItemRequest request, CancellationToken cancel = default) =>
        Write(request.RequestItems.Keys.Single(), cancel, (connection, table) =>
        {
            var writes = request.RequestItems[table.Name];
            EnsureKeysAreDistinct(table, writes.Select(write => write.PutRequest?.Item ?? write.DeleteRequest.Key));
            foreach (var write in writes)
                if (write.PutRequest is { } put) Put(connection, table, put.Item, put.Item);
                else Delete(connection, table, write.DeleteRequest.Key);
            return new BatchWriteItemResponse { UnprocessedItems = [] };
        });

    public override Task<QueryResponse> QueryAsync(QueryRequest request, CancellationToken cancel = default) =>
        Read(request.TableName, cancel, (connection, table) =>
        {
            var keys = request.KeyConditions is { Count: > 0 } old
                ? Conditions.Parse(old)
                : Conditions.Parse(request.KeyConditionExpression, request.ExpressionAttributeNames, request.ExpressionAttributeValues);
            var filter = Conditions.Parse(request.FilterExpression, request.ExpressionAttributeNames, request.ExpressionAttributeValues);
            var hash = keys.Single(key => key.AttributeName == table.HashKey && key.Operator == "=").Expected!.S;
            if (!TableInfo.CanBeKey(hash)) throw CreateValidationError("One or more parameter values were invalid: no item can have such a key");
            if (request.IndexName is not null && request.IndexName != table.IndexName)
                throw CreateValidationError("The table does not have the specified index: " + request.IndexName);

            string[] order = request.IndexName is null ? [table.RangeKey ?? table.HashKey] : [table.IndexRangeKey!, table.RangeKey!];
            var direction = request.ScanIndexForward == false ? -1 : 1;
            int Compare(Item a, Item b) =>
                order.Select(name => Conditions.Compare(a[name], b[name]) ?? 0).FirstOrDefault(difference => difference != 0) * direction;

            var items = ReadPartition(connection, table, hash)
                .Where(row => order.All(row.Item.ContainsKey) && keys.All(key => key.IsMet(row.Item))).ToList();
            items.Sort((a, b) => Compare(a.Item, b.Item));
            if (request.ExclusiveStartKey is { Count: > 0 } start) items.RemoveAll(row => Compare(row.Item, start) <= 0);

            // A page ends at the limit or at 1 MB, whichever comes first. Items that are filtered out afterwards count towards both.
            int limit = request.Limit ?? int.MaxValue, scannedCount = 0;
            for (var bytes = 0; scannedCount < items.Count && scannedCount < limit; scannedCount++)
                if ((bytes += items[scannedCount].Size) > MaxPageBytes && scannedCount > 0) break;
            var found = items.Take(scannedCount).Select(row => row.Item).Where(item => filter.All(test => test.IsMet(item))).ToList();
            var hasMore = scannedCount > 0 && (scannedCount == limit || scannedCount < items.Count);
            return new QueryResponse
            {
                Items = found,
                Count = found.Count,
                ScannedCount = scannedCount,
                LastEvaluatedKey = hasMore ? order.Append(table.HashKey).Distinct().ToDictionary(name => name, name => items[scannedCount - 1].Item[name]) : [],
            };
        });

    /// <summary>Returns all readable items of a table at once, in the order of their keys.</summary>
    public override Task<ScanResponse> ScanAsync(ScanRequest request, CancellationToken cancel = default) =>
        Read(request.TableName, cancel, (connection, table) =>
        {
            if (request.FilterExpression is not null || request.ScanFilter is { Count: > 0 })
                throw new NotSupportedException("The embedded tables can't filter scans.");
            using var command = connection.PrepareCommand("SELECT body FROM item WHERE tab=$0 ORDER BY hash, range", table.Name);
            using var found = command.ExecuteReader();
            var items = new List<Item>();
            while (found.Read())
                if (TryRead(found.GetFieldValue<byte[]>(0)) is { } item) items.Add(item);
            return new ScanResponse { Items = items, Count = items.Count, ScannedCount = items.Count, LastEvaluatedKey = [] };
        });

    Task<T> Read<T>(string table, CancellationToken cancel, Func<SqliteConnection, TableInfo, T> work) =>
        Task.Run(() => file.Read(connection => work(connection, FindTable(table))), cancel);

    Task<T> Write<T>(string table, CancellationToken cancel, Func<SqliteConnection, TableInfo, T> work) =>
        Task.Run(() => file.Write(connection => work(connection, FindTable(table))), cancel);

    TableInfo FindTable(string name) =>
        tables.GetValueOrDefault(name) ?? throw new ResourceNotFoundException("Requested resource not found: " + name);

    static byte[]? FindBody(SqliteConnection connection, TableInfo table, Item key) =>
        connection.QueryValue("SELECT body FROM item WHERE tab=$0 AND hash=$1 AND range=$2", GetKeyParameters(table, key)) as byte[];

    static void Delete(SqliteConnection connection, TableInfo table, Item key) =>
        connection.Execute("DELETE FROM item WHERE tab=$0 AND hash=$1 AND range=$2", GetKeyParameters(table, key));

    void Put(SqliteConnection connection, TableInfo table, Item key, Item item)
    {
        // If the old item can't be read, a copy of it is kept in another table, because a later version of the game may be able to read it.
        if (FindBody(connection, table, key) is { } old && TryRead(old) is null)
            connection.Execute("""
                INSERT INTO kept(tab, hash, range, body)
                SELECT tab, hash, range, body FROM item WHERE tab=$0 AND hash=$1 AND range=$2
                """, GetKeyParameters(table, key));
        connection.Execute("INSERT INTO item VALUES($0, $1, $2, $3) ON CONFLICT DO UPDATE SET body=excluded.body", [.. GetKeyParameters(table, key), ItemJson.Write(item)]);
    }

    static IEnumerable<(Item Item, int Size)> ReadPartition(SqliteConnection connection, TableInfo table, string hash)
    {
        using var command = connection.PrepareCommand("SELECT body FROM item WHERE tab=$0 AND hash=$1", table.Name, hash);
        using var found = command.ExecuteReader();
        while (found.Read())
            if (found.GetFieldValue<byte[]>(0) is var body && TryRead(body) is { } item) yield return (item, body.Length);
    }

    /// <summary>
    /// Throws an exception if the item can't be read. If it were treated as missing, the game might begin a new hospital and overwrite the old
    /// one.
    /// </summary>
    static Item ReadItem(TableInfo table, Item key, byte[] body) =>
        TryRead(body) ?? throw new UnreadableItemException(table.Name, key[table.HashKey].S);

    static Item? TryRead(byte[] body)
    {
        if (!ItemJson.TryRead(body, out var item, out var reason)) Log.Warning("An item of the tables can't be read and is kept as it is: " + reason);
        return item;
    }

    /// <exception cref="ConditionalCheckFailedException">The item doesn't meet the conditions of the write.</exception>
    static void EnsureConditionIsMet(SqliteConnection connection, TableInfo table, Item key, Dictionary<string, ExpectedAttributeValue>? expected,
        string? condition,
        Dictionary<string, string>? names, Item? values)
    {
        if (expected is { Count: > 0 }) throw new NotSupportedException("The embedded tables don't support the older form of conditions.");
        if (condition is null) return;
        var item = FindBody(connection, table, key) is { } body ? ReadItem(table, key, body) : [];
        if (!Array.TrueForAll(Conditions.Parse(condition, names, values), test => test.IsMet(item)))
            throw new ConditionalCheckFailedException("The conditional request failed");
    }

    static object[] GetKeyParameters(TableInfo table, Item key)
    {
        return [table.Name, GetKeyPart(table.HashKey, 'S', TableInfo.MaxHashKeyBytes), table.RangeKey is null ? "" : GetKeyPart(table.RangeKey, table.RangeKeyType, TableInfo.MaxRangeKeyBytes)];

        object GetKeyPart(string name, char type, int maxBytes) => (key.GetValueOrDefault(name), type) switch
        {
            (null, _) => throw CreateValidationError("Missing the key " + name),
            ({ N: { } number }, 'N') => long.Parse(number, CultureInfo.InvariantCulture),
            ({ S: "" }, 'S') => throw CreateValidationError("The AttributeValue for a key attribute cannot contain an empty string value. Key: " + name),
            ({ S: { } text }, 'S') => Encoding.UTF8.GetByteCount(text) <= maxBytes ? text
                : throw CreateValidationError($"One or more parameter values were invalid: Size of {name} has exceeded the maximum size limit of {maxBytes} bytes"),
            _ => throw CreateValidationError("Type mismatch for key " + name),
        };
    }

    static void EnsureKeysAreDistinct(TableInfo table, IEnumerable<Item> keys)
    {
        var seen = new HashSet<(object, object)>();
        foreach (var key in keys.Select(key => GetKeyParameters(table, key)))
            if (!seen.Add((key[1], key[2]))) throw CreateValidationError("Provided list of item keys contains duplicates");
    }

    internal static AmazonDynamoDBException CreateValidationError(string message) =>
        new(message, ErrorType.Sender, "ValidationException", "", HttpStatusCode.BadRequest);

    sealed class RefusingClientFactory : HttpClientFactory
    {
        public override HttpClient CreateHttpClient(IClientConfig config) => new(new RefusingHandler());

        sealed class RefusingHandler : HttpMessageHandler
        {
            protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel) =>
                throw new NotSupportedException("The embedded tables don't support this call.");
        }
    }
}

public sealed class UnreadableItemException(string table, string key, Exception? cause = null)
    : Exception($"The item {LocalIdentity.GetShortHash(key)} of {table} cannot be read.", cause);
