using System.Net;
using System.Reflection;
using System.Security.Authentication;
using System.Security.Cryptography.X509Certificates;
using Amazon.DynamoDBv2;
using Amazon.DynamoDBv2.DataModel;
using Amazon.DynamoDBv2.DocumentModel;
using Amazon.DynamoDBv2.Model;
using Amazon.Runtime;
using Amazon.Runtime.Internal;
using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Backend;

/// <summary>
/// Gives access to the tables, which are in the player's data file unless an address is set. A request for an item that doesn't exist returns null.
/// <para>Opening the tables takes a while and happens in the background, so <see cref="WarmUp"/> should be called early in the program.</para>
/// </summary>
public sealed class CloudTables
{
    static readonly PerRun<CloudTables> current = new(() => new());

    readonly Task<AmazonDynamoDBClient> client;
    readonly Task<DynamoDBContext> context;

    // Only one write runs at a time. Otherwise, an older record that has to be sent again could overwrite a newer one.
    readonly SemaphoreSlim writeLock = new(1);

#pragma warning disable RS0030 // This only reads a file, and code that needs the settings waits for it.
    readonly Task<List<ConfigModel>> shippedConfigs = Task.Run(static () => Content.Read<List<ConfigModel>>("services/configs.json"));
#pragma warning restore RS0030

    CloudTables()
    {
        var settings = BackendSettings.LoadTask;
        var file = PlayerData.OpeningTask;
        var identity = CognitoEntry.GetIdentitySource();
        var services = OutsideServices.Current;
#pragma warning disable RS0030 // Opens the tables. Requests to them wait for it.
        client = Task.Run(async () =>
        {
            if (await settings.ConfigureAwait(false) is not { TablesAddress.Length: > 0 } set)
                return new EmbeddedTables(await file.ConfigureAwait(false), TableSchema.All);
            var address = new Uri(set.TablesAddress);
            if (address.IsFile) return new EmbeddedTables(new DataFile(address.LocalPath), TableSchema.All);
            services.AreTablesRemote = !address.IsLoopback;
            return (AmazonDynamoDBClient)CreateClient(set, identity);
        });
        context = Task.Run(async () => CreateContext(await client.ConfigureAwait(false)));
#pragma warning restore RS0030
    }

    public static void WarmUp() => _ = current.Value;

    internal static Task<List<ConfigModel>> ShippedConfigs => current.Value.shippedConfigs;

    /// <summary>
    /// Reads from the tables. If other players are still being simulated after an absence, the request waits for them, so that the answer contains
    /// what they did in the meantime (see <see cref="OtherPlayersSync"/>). The request runs in the background and must not touch the game's state.
    /// </summary>
    public static Task<T> Execute<T>(Func<DynamoDBContext, Task<T>> request)
    {
        return OtherPlayersSync.Readiness is { IsCompleted: false } readiness ? SendWhenReady() : Send(request);

        async Task<T> SendWhenReady()
        {
            await readiness;
            return await Send(request);
        }
    }

    static Task<T> Send<T>(Func<DynamoDBContext, Task<T>> request)
    {
        var context = current.Value.context;
        return OutsideServices.Current.Tables.Send(async () =>
        {
            try { return await request(await context.ConfigureAwait(false)).ConfigureAwait(false); }
            catch (AmazonServiceException refusal) when (refusal.InnerException is HttpErrorResponseException) { throw CreateLoggableException(refusal); }
        });
    }

    /// <summary>
    /// Returns an exception that can be logged. It contains only the first line of the original message, because the other lines may quote the
    /// whole request, including the player's session token.
    /// </summary>
    static AmazonDynamoDBException CreateLoggableException(AmazonServiceException refusal) =>
        new(refusal.Message.Split('\n')[0], refusal.ErrorType, refusal.ErrorCode, refusal.RequestId, refusal.StatusCode);

    /// <summary>
    /// Whether the request can be assumed to have had no effect, because the tables refused it or never received it. After any other failure, it
    /// is unknown whether they carried it out. Code that moves items or money must then remember the request until it has checked the outcome.
    /// </summary>
    public static bool IsDefiniteFailure(Exception exception) => exception switch
    {
        // Overloaded tables may have carried out the first attempt without answering it in time, and then refuse its repetitions.
        AmazonServiceException { ErrorCode: "ProvisionedThroughputExceededException" or "ThrottlingException" or "RequestLimitExceeded" } => false,
        AmazonServiceException answer => answer.StatusCode is >= HttpStatusCode.BadRequest and < HttpStatusCode.InternalServerError,
        HttpRequestException { HttpRequestError: HttpRequestError.ResponseEnded } => false,
        // A failed request to shared tables is repeated automatically. Even if the last attempt fails, an earlier one may have succeeded.
        _ => !BackendSettings.Current.AreTablesShared,
    };

    /// <summary>Whether the tables have answered, even if they refused the request. If so, the connection isn't lost.</summary>
    public static bool HasAnswered(Exception exception) => exception is AmazonServiceException { StatusCode: not 0 };

    /// <summary>
    /// Whether a request has probably failed because this machine's clock is wrong. For example, access keys or certificates then seem to have
    /// expired.
    /// </summary>
    public static bool IsClockWrong(Exception exception) => exception switch
    {
        AmazonClientException => true,
        AmazonServiceException { ErrorCode: "RequestTimeTooSkewed" or "RequestExpired" or "RequestInTheFuture" } => true,
        AmazonServiceException { ErrorCode: "InvalidSignatureException", Message: var reason } when
            reason.Contains("expired", StringComparison.Ordinal) || reason.Contains("not yet current", StringComparison.Ordinal) => true,
        AuthenticationException { Message: var reason } when reason.Contains(nameof(X509ChainStatusFlags.NotTimeValid), StringComparison.Ordinal) => true,
        { InnerException: { } cause } => IsClockWrong(cause),
        _ => false,
    };

    /// <summary>
    /// Sends a request as another player would, even if this player has no connection. This blocks the calling thread, so it is only for
    /// developers.
    /// </summary>
    internal static T ExecuteAsOtherPlayer<T>(Func<AmazonDynamoDBClient, Task<T>> request) =>
        request(current.Value.client.GetAwaiter().GetResult()).GetAwaiter().GetResult();

    /// <exception cref="UnreadableItemException">The stored item can't be read. If it is replaced, a copy of it is kept.</exception>
    public static async Task<T?> Load<T>(string key) where T : class
    {
        if (!TableInfo.CanBeKey(key)) return null;
        try { return await (IsNeededToLoadHospital<T>(key) ? Send(LoadItem) : Execute(LoadItem)); }
        catch (Exception exception) when (exception is FormatException or OverflowException or InvalidCastException or InvalidOperationException)
        {
            var item = await Send(async tables => await tables.GetTargetTable<T>().GetItemAsync(key).ConfigureAwait(false));
            BackUpDamaged<T>(key, item?.ToJson() ?? "");
            throw new UnreadableItemException(typeof(T).Name, key, exception);
        }

        async Task<T?> LoadItem(DynamoDBContext tables) => await tables.LoadAsync<T>(key).ConfigureAwait(false);
    }

    /// <summary>
    /// Whether this item must be available before other players have been simulated, because the player's own hospital is loaded first. The
    /// simulation never changes such items.
    /// </summary>
    static bool IsNeededToLoadHospital<T>(string key) => key == CognitoEntry.SaveID
        || typeof(T) == typeof(Save) || typeof(T) == typeof(UserModel) || typeof(T) == typeof(ProviderModel) || typeof(T) == typeof(AnalyticsModel);

    /// <summary>
    /// Keeps a copy of an unreadable item on this device, because the item may be replaced in the table. A later version may be able to read the
    /// copy.
    /// </summary>
    public static void BackUpDamaged<T>(string key, string item)
    {
        Preferences.SetString($"{typeof(T).Name}:{key}:unreadable", item);
        Preferences.Flush();
    }

    /// <summary>Writes the item's current values to its row. Attributes that the item's class doesn't know stay as they are.</summary>
    public static Task Save<T>(T item) where T : class
    {
        var snapshot = Snapshot.Of(item);
        return ExecuteWrite(tables => tables.SaveAsync(snapshot));
    }

    /// <summary>
    /// Writes these items and replaces any rows that have the same keys. No two items may have the same keys. Up to 25 rows in tables on this
    /// device are written together or not at all. Otherwise, some of the rows may be written before the request fails, so the caller must be able
    /// to write the others later. If rows must appear in a certain order, use two requests.
    /// </summary>
    /// <param name="deletedKeys">The hash keys and range keys of rows to delete in the same request.</param>
    public static Task SaveAll<T>(IReadOnlyCollection<T> items, IReadOnlyCollection<(string Key, string RangeKey)>? deletedKeys = null) where T : class
    {
        if (items.Count == 0 && deletedKeys is null or { Count: 0 }) return Task.CompletedTask;
        var snapshot = items.Select(Snapshot.Of).ToArray();
        return ExecuteWrite(tables =>
        {
            var batch = tables.CreateBatchWrite<T>();
            batch.AddPutItems(snapshot);
            foreach (var (key, rangeKey) in deletedKeys ?? []) batch.AddDeleteKey(key, rangeKey);
            return batch.ExecuteAsync();
        });
    }

    public static Task DeleteAll<T>(IReadOnlyCollection<T> items) where T : class
    {
        if (items.Count == 0) return Task.CompletedTask;
        var snapshot = items.Select(Snapshot.Of).ToArray();
        return ExecuteWrite(tables =>
        {
            var batch = tables.CreateBatchWrite<T>();
            batch.AddDeleteItems(snapshot);
            return batch.ExecuteAsync();
        });
    }

    /// <summary>
    /// Runs a request that changes the tables. Such requests run one after the other, so that a row that is written and then deleted is really
    /// gone. The program waits for them before it ends. As with <see cref="Execute"/>, the request must not touch the game's state.
    /// </summary>
    public static Task ExecuteWrite(Func<DynamoDBContext, Task> request) => ExecuteWrite(async tables =>
    {
        await request(tables).ConfigureAwait(false);
        return true;
    });

    static Task<bool> ExecuteWrite(Func<DynamoDBContext, Task<bool>> request)
    {
        var writeLock = current.Value.writeLock;
        var change = Send(async tables =>
        {
            await writeLock.WaitAsync().ConfigureAwait(false);
            try { return await request(tables).ConfigureAwait(false); }
            finally { writeLock.Release(); }
        });
        Engine.Current.DelayExitUntilDone(change);
        return change;
    }

    // Queries, and rows with two keys -------------------------------------------------------------------------------------

    public static Task<T?> Load<T>(string key, string rangeKey) where T : class => !TableInfo.CanBeKey(key, rangeKey ?? "") ? Task.FromResult<T?>(null)
        : Execute<T?>(async tables => await tables.LoadAsync<T>(key, rangeKey).ConfigureAwait(false));

    /// <summary>Returns all readable rows with this hash key, in the order of their range keys.</summary>
    public static Task<List<T>> Query<T>(string key) where T : class => QueryAll<T>([key]);

    /// <summary>Returns only those readable rows with this hash key in which the attribute has at least this value.</summary>
    public static Task<List<T>> Query<T>(string key, string attribute, long minimum) where T : class =>
        !TableInfo.CanBeKey(key) ? Task.FromResult<List<T>>([])
        : Execute(async tables => ConvertReadable<T>(tables, await tables.GetTargetTable<T>().Query(new QueryOperationConfig
        {
            KeyExpression = CreateKeyCondition<T>(tables, key),
            FilterExpression = new Expression
            {
                ExpressionStatement = "#attribute >= :minimum",
                ExpressionAttributeNames = { ["#attribute"] = attribute },
                ExpressionAttributeValues = { [":minimum"] = minimum },
            },
        }).GetRemainingAsync().ConfigureAwait(false)));

    static async Task<List<T>> QueryRows<T>(DynamoDBContext tables, string key) where T : class =>
        ConvertReadable<T>(tables, await tables.GetTargetTable<T>().Query(key, new QueryFilter()).GetRemainingAsync().ConfigureAwait(false));

    /// <summary>
    /// Returns the first rows with this hash key, in the order of their range keys. The result may contain more rows than requested. The method
    /// stops reading as soon as it has enough, because other players may have written any number of rows.
    /// </summary>
    /// <param name="filter">Whether a row is wanted. Unwanted rows are left out and not counted. This function is called in the background.</param>
    public static Task<List<T>> GetFirst<T>(string key, int count, Func<T, bool> filter) where T : class =>
        !TableInfo.CanBeKey(key) ? Task.FromResult<List<T>>([])
        : Execute(async tables =>
    {
        var rows = new List<T>();
        var search = tables.GetTargetTable<T>().Query(new QueryOperationConfig { Limit = count, KeyExpression = CreateKeyCondition<T>(tables, key) });
        while (rows.Count < count && !search.IsDone)
            rows.AddRange(ConvertReadable<T>(tables, await search.GetNextSetAsync().ConfigureAwait(false)).Where(filter));
        return rows;
    });

    static Expression CreateKeyCondition<T>(DynamoDBContext tables, string key) where T : class => new()
    {
        ExpressionStatement = "#key = :key",
        ExpressionAttributeNames = { ["#key"] = tables.GetTargetTable<T>().HashKeys[0] },
        ExpressionAttributeValues = { [":key"] = key },
    };

    public static Task<List<T>> QueryFirstPage<T>(QueryOperationConfig search) where T : class => Execute(tables => QueryFirstPage<T>(tables, search));

    static async Task<List<T>> QueryFirstPage<T>(DynamoDBContext tables, QueryOperationConfig search) where T : class =>
        ConvertReadable<T>(tables, await tables.GetTargetTable<T>().Query(search).GetNextSetAsync().ConfigureAwait(false));

    /// <summary>Converts rows to objects. Anybody may have written them, so a row that can't be read is left out and doesn't affect the others.</summary>
    internal static List<T> ConvertReadable<T>(DynamoDBContext tables, IEnumerable<Document> rows) where T : class
    {
        var readableItems = new List<T>();
        foreach (var row in rows)
            try { readableItems.Add(tables.FromDocument<T>(row)); }
            catch (Exception exception) when (exception is FormatException or OverflowException or InvalidCastException or InvalidOperationException)
            {
                Log.Warning($"A row of {typeof(T).Name} is left out: {exception.Message}");
            }
        return readableItems;
    }

    /// <summary>
    /// Returns some rows of a table, beginning after the given key in the table's own order. Tables on this device return all rows instead. In a
    /// small table, the same row may be returned twice.
    /// </summary>
    /// <param name="startKey">Any text that could be a key.</param>
    public static Task<List<T>> GetSample<T>(string startKey, int count) where T : class
    {
        var client = current.Value.client;
        return Execute(tables => GetSample<T>(tables, client, startKey, count));
    }

    static async Task<List<T>> GetSample<T>(DynamoDBContext tables, Task<AmazonDynamoDBClient> client, string startKey, int count) where T : class
    {
        var table = tables.GetTargetTable<T>();
        var database = await client.ConfigureAwait(false);
        var request = new ScanRequest
        { TableName = table.TableName, Limit = count, ExclusiveStartKey = new() { [table.HashKeys[0]] = new AttributeValue(startKey) } };
        var rows = (await database.ScanAsync(request).ConfigureAwait(false)).Items ?? [];
        if (rows.Count < count)
        {
            // The end of the table has been reached, so the search continues at its beginning.
            request.ExclusiveStartKey = null;
            rows.AddRange((await database.ScanAsync(request).ConfigureAwait(false)).Items ?? []);
        }
        return ConvertReadable<T>(tables, rows.Select(Document.FromAttributeMap));
    }

    /// <summary>Returns all readable rows with any of these hash keys.</summary>
    public static Task<List<T>> QueryAll<T>(IReadOnlyCollection<string> keys) where T : class => Execute(async tables =>
    {
        var rows = new List<T>();
        foreach (var key in keys.Where(static key => TableInfo.CanBeKey(key))) rows.AddRange(await QueryRows<T>(tables, key).ConfigureAwait(false));
        return rows;
    });

    /// <summary>Returns the top of a ranking, which consists of all rows with this hash key. The row with the highest value comes first.</summary>
    /// <param name="index">The index that sorts the rows for this ranking. <see cref="TableSchema"/> lists all indexes.</param>
    /// <param name="count">The maximum number of rows. If it is 0 or less, the result is empty.</param>
    public static Task<List<T>> GetHighest<T>(string key, string index, int count) where T : class =>
        count < 1 ? Task.FromResult<List<T>>([]) : Execute(tables =>
        QueryFirstPage<T>(tables, new QueryOperationConfig
        {
            IndexName = index,
            BackwardSearch = true,
            Limit = count,
            KeyExpression = CreateKeyCondition<T>(tables, key),
        }));

    public static Task Delete<T>(string key, string rangeKey) where T : class => ExecuteWrite(tables => tables.DeleteAsync<T>(key, rangeKey));

    // Rows that others change too ---------------------------------------------------------------------------------------------

    /// <summary>Deletes a row unless the given attribute has this value. The table checks and deletes in one step.</summary>
    /// <returns>False if the attribute has this value, so that the row stays. True even if there was no such row.</returns>
    public static Task<bool> DeleteUnlessEqual<T>(string key, string rangeKey, string attribute, DynamoDBEntry value) where T : class =>
        TryWrite(tables =>
            tables.GetTargetTable<T>()
            .DeleteItemAsync(key, rangeKey, new DeleteItemOperationConfig { ConditionalExpression = CreateDifferenceCondition(attribute, value) }));

    /// <summary>
    /// Changes some attributes of a row, unless <paramref name="attribute"/> already equals <paramref name="value"/>. The table checks this and
    /// makes the changes in a single step.
    /// </summary>
    /// <returns>False if nothing has changed, for example because there is no such row.</returns>
    public static Task<bool> UpdateUnlessEqual<T>(string key, string rangeKey, Dictionary<string, DynamoDBEntry> changes, string attribute, DynamoDBEntry value)
        where T : class => TryWrite(tables =>
    {
        var table = tables.GetTargetTable<T>();
        var condition = CreateDifferenceCondition(attribute, value);
        condition.ExpressionStatement += " AND #key = :key";
        condition.ExpressionAttributeNames["#key"] = table.HashKeys[0];
        condition.ExpressionAttributeValues[":key"] = key;
        return table.UpdateItemAsync(new Document(changes), key, rangeKey, new UpdateItemOperationConfig { ConditionalExpression = condition });
    });

    /// <summary>Writes the item as <see cref="Save{T}"/> does, but only if the stored row still has the values that the caller expects.</summary>
    /// <param name="expectedValues">The values that the row's attributes must have, or null for an attribute that must be missing. A missing
    /// number counts as 0.</param>
    /// <returns>False if the stored row is different.</returns>
    public static Task<bool> SaveIfUnchanged<T>(T item, IReadOnlyDictionary<string, DynamoDBEntry?> expectedValues) where T : class
    {
        var snapshot = Snapshot.Of(item);
        return TryWrite(tables =>
        {
            var row = tables.ToDocument(snapshot);
            // Attributes that are empty now must not keep their earlier values.
            foreach (var name in Attributes<T>.Names)
                if (!row.ContainsKey(name)) row[name] = null;
            return tables.GetTargetTable<T>()
                .UpdateItemAsync(row, new UpdateItemOperationConfig { ConditionalExpression = CreateMatchCondition(expectedValues) });
        });
    }

    /// <summary>
    /// Changes some attributes of a row, but only if it still has the values that the caller expects. Its other attributes stay as they are.
    /// </summary>
    /// <inheritdoc cref="SaveIfUnchanged{T}"/>
    public static Task<bool> UpdateIfUnchanged<T>(string key, Dictionary<string, DynamoDBEntry> changes,
        IReadOnlyDictionary<string, DynamoDBEntry?> expectedValues)
        where T : class
    {
        var condition = new UpdateItemOperationConfig { ConditionalExpression = CreateMatchCondition(expectedValues) };
        return TryWrite(tables => tables.GetTargetTable<T>().UpdateItemAsync(new Document(changes), key, condition));
    }

    static Expression CreateMatchCondition(IReadOnlyDictionary<string, DynamoDBEntry?> expectedValues)
    {
        var condition = new Expression();
        foreach (var ((name, value), i) in expectedValues.Select(static (pair, i) => (pair, i)))
        {
            // If the value is null or an empty string, the converted row has no such attribute.
            var attribute = new Document { [name] = value }.ToAttributeMap().GetValueOrDefault(name);
            condition.ExpressionStatement += (i > 0 ? " AND " : "") + attribute switch
            {
                null or { NULL: true } => $"attribute_not_exists(#k_{i})",
                { N: "0" } => $"(attribute_not_exists(#k_{i}) OR #k_{i} = :k_{i})",
                _ => $"#k_{i} = :k_{i}",
            };
            condition.ExpressionAttributeNames[$"#k_{i}"] = name;
            if (attribute is not null and not { NULL: true }) condition.ExpressionAttributeValues[$":k_{i}"] = value;
        }
        return condition;
    }

    static class Attributes<T>
    {
        public static readonly string[] Names = [.. typeof(T).GetFields(BindingFlags.Instance | BindingFlags.Public)
            .Select(static field => field.GetCustomAttribute<DynamoDBPropertyAttribute>()?.AttributeName ?? field.Name)];
    }

    static Expression CreateDifferenceCondition(string attribute, DynamoDBEntry value) => new()
    {
        ExpressionStatement = "#now <> :value",
        ExpressionAttributeNames = { ["#now"] = attribute },
        ExpressionAttributeValues = { [":value"] = value },
    };

    static Task<bool> TryWrite(Func<DynamoDBContext, Task> request) => ExecuteWrite(async tables =>
    {
        try { await request(tables).ConfigureAwait(false); }
        catch (ConditionalCheckFailedException) { return false; }
        return true;
    });

    /// <summary>Returns the items with these keys, in any order. Keys without a readable item are left out.</summary>
    public static Task<List<T>> LoadAll<T>(IEnumerable<string> keys) where T : class => LoadAll<T>(keys.Select(static key => (key, (string?)null)));

    /// <inheritdoc cref="LoadAll{T}(IEnumerable{string})"/>
    public static Task<List<T>> LoadAll<T>(IEnumerable<(string Key, string? RangeKey)> keys) where T : class
    {
        var validKeys = keys.Distinct().Where(static key => TableInfo.CanBeKey(key.Key, key.RangeKey)).ToArray();
        return Execute(async tables =>
        {
            var batch = tables.GetTargetTable<T>().CreateBatchGet();
            foreach (var (key, range) in validKeys)
                if (range is null) batch.AddKey(key); else batch.AddKey(key, range);
            if (validKeys.Length > 0) await batch.ExecuteAsync().ConfigureAwait(false);
            return ConvertReadable<T>(tables, batch.Results ?? []);
        });
    }

    /// <summary>
    /// Creates the client for remote tables. It uses the access keys that belong to the player's identity. If no identity service is configured,
    /// the server must accept any keys.
    /// </summary>
    static RemoteTables CreateClient(BackendSettings settings, Func<Task<string>> identity) => new(
        settings.IdentityAddress.Length > 0
            ? new PoolCredentials(new IdentityPool(new Uri(settings.IdentityAddress)), identity)
            : new BasicAWSCredentials("local", "local"),
        new AmazonDynamoDBConfig
        {
            ServiceURL = settings.TablesAddress,
            AuthenticationRegion = settings.IdentityPoolID.Split(':')[0],
            Timeout = TimeSpan.FromSeconds(10),
            MaxErrorRetry = 2,
            RetryMode = RequestRetryMode.Standard,
        });

    static DynamoDBContext CreateContext(AmazonDynamoDBClient client) => new DynamoDBContextBuilder()
        .WithDynamoDBClient(() => client)
        .ConfigureContext(settings =>
        {
            settings.Conversion = DynamoDBEntryConversion.V2;
            // Without this, empty strings aren't stored.
            settings.IsEmptyStringValueEnabled = true;
            // Without this, the first use of a table sends an additional request and blocks its thread until it is answered.
            settings.DisableFetchingTableMetadata = true;
        }).Build();
}
