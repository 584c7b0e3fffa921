using System.Net.Http.Headers;
using System.Text;
using System.Text.Json;
using Amazon.Runtime;

namespace Wendmoor.Platform.Services;

/// <summary>The real identity service, which is used if its address is set. Nobody has to sign in, because the pool gives an id to anyone.</summary>
public sealed class IdentityPool(Uri address) : IIdentity
{
    static readonly HttpClient web = new() { Timeout = TimeSpan.FromSeconds(10), MaxResponseContentBufferSize = 1 << 16 };

    public async Task<string> GetIdentityId(string pool)
    {
        using var response = await Call("GetId", new() { ["IdentityPoolId"] = pool }).ConfigureAwait(false);
        return response.RootElement.GetProperty("IdentityId").GetString() ?? throw new ServiceException("The identity service gave no id.");
    }

    /// <summary>Returns temporary keys with which an identity can sign its requests to the database tables. They are valid for about an hour.</summary>
    public async Task<(ImmutableCredentials Keys, DateTime Until)> GetCredentials(string identityId)
    {
        using var response = await Call("GetCredentialsForIdentity", new() { ["IdentityId"] = identityId }).ConfigureAwait(false);
        var keys = response.RootElement.GetProperty("Credentials");
        return (
            new ImmutableCredentials(GetText("AccessKeyId"), GetText("SecretKey"), GetText("SessionToken")),
            DateTime.UnixEpoch.AddSeconds(keys.GetProperty("Expiration").GetDouble()));

        string GetText(string name) => keys.GetProperty(name).GetString() ?? "";
    }

    async Task<JsonDocument> Call(string operation, Dictionary<string, string> arguments)
    {
        using var request = new HttpRequestMessage(HttpMethod.Post, address)
        {
            Content = new ByteArrayContent(Encoding.UTF8.GetBytes(JsonSerializer.Serialize(arguments))),
        };
        request.Content.Headers.ContentType = new MediaTypeHeaderValue("application/x-amz-json-1.1");
        request.Headers.Add("X-Amz-Target", "AWSCognitoIdentityService." + operation);
        using var response = await web.SendAsync(request).ConfigureAwait(false);
        if (!response.IsSuccessStatusCode) throw new ServiceException($"The identity service answered {operation} with {(int)response.StatusCode}.");
        return await JsonDocument.ParseAsync(await response.Content.ReadAsStreamAsync().ConfigureAwait(false)).ConfigureAwait(false);
    }
}

public sealed class PoolCredentials(IdentityPool pool, Func<Task<string>> identityId) : RefreshingAWSCredentials
{
    protected override async Task<CredentialsRefreshState> GenerateNewCredentialsAsync()
    {
        var (keys, expiryTime) = await pool.GetCredentials(await identityId().ConfigureAwait(false)).ConfigureAwait(false);
        return new CredentialsRefreshState(keys, expiryTime);
    }

    protected override CredentialsRefreshState GenerateNewCredentials() => GenerateNewCredentialsAsync().GetAwaiter().GetResult();
}
