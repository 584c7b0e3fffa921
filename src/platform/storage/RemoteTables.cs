using System.Text.RegularExpressions;
using Amazon.DynamoDBv2;
using Amazon.DynamoDBv2.Model;
using Amazon.Runtime;

namespace Wendmoor.Platform.Storage;

/// <summary>
/// A client for the tables in the cloud. The database limits the text of an update to 4 KB, and the player's record nearly reached this limit
/// because the client library uses long names such as "#awsavar12". This class shortens them, which leaves room for twice as many fields.
/// <para>The database may answer with rows as they were a moment ago, unless it is asked not to. This class asks for the latest rows wherever it can,
/// because the game compares them with what it has just changed itself, for example to find out whether an offer was stored.</para>
/// </summary>
public sealed partial class RemoteTables(AWSCredentials credentials, AmazonDynamoDBConfig settings) : AmazonDynamoDBClient(credentials, settings)
{
    [GeneratedRegex("(?<=[#:])[a-z]+(?=[0-9])")] private static partial Regex NamePrefix();

    public override Task<UpdateItemResponse> UpdateItemAsync(UpdateItemRequest request, CancellationToken cancel = default)
    {
        if (request.UpdateExpression is not null) request.UpdateExpression = Shorten(request.UpdateExpression);
        if (request.ConditionExpression is not null) request.ConditionExpression = Shorten(request.ConditionExpression);
        request.ExpressionAttributeNames = request.ExpressionAttributeNames?.ToDictionary(name => Shorten(name.Key), name => name.Value);
        request.ExpressionAttributeValues = request.ExpressionAttributeValues?.ToDictionary(value => Shorten(value.Key), value => value.Value);
        return base.UpdateItemAsync(request, cancel);
    }

    public override Task<GetItemResponse> GetItemAsync(GetItemRequest request, CancellationToken cancel = default)
    {
        request.ConsistentRead = true;
        return base.GetItemAsync(request, cancel);
    }

    public override Task<BatchGetItemResponse> BatchGetItemAsync(BatchGetItemRequest request, CancellationToken cancel = default)
    {
        foreach (var keys in request.RequestItems.Values) keys.ConsistentRead = true;
        return base.BatchGetItemAsync(request, cancel);
    }

    public override Task<QueryResponse> QueryAsync(QueryRequest request, CancellationToken cancel = default)
    {
        // The database refuses this for an index, which is always updated a little later than its table.
        request.ConsistentRead = request.IndexName is null;
        return base.QueryAsync(request, cancel);
    }

    static string Shorten(string text) => NamePrefix().Replace(text, "");
}
