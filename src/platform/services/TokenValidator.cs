using System.Buffers.Text;
using System.Security.Claims;
using System.Text.Json;
using Duende.IdentityModel.OidcClient;
using Duende.IdentityModel.OidcClient.Results;

namespace Wendmoor.Platform.Services;

/// <summary>
/// Checks that an identity token was made by the provider with which the player is signing in, for this game and for this sign-in, and that it
/// hasn't expired. Its signature isn't checked, because the token comes from the provider itself, over a connection that proves the provider's
/// identity.
/// </summary>
/// <param name="nonce">A random text that was sent to the provider with this sign-in only.</param>
/// <param name="clock">The provider's clock, which is used because that of this machine may be wrong.</param>
sealed class TokenValidator(string nonce, ProviderClock clock) : IIdentityTokenValidator
{
    public Task<IdentityTokenValidationResult> ValidateAsync(string identityToken, OidcClientOptions options, CancellationToken cancel = default)
    {
        var result = new IdentityTokenValidationResult { SignatureAlgorithm = "none" };
        try
        {
            using var token = JsonDocument.Parse(Base64Url.DecodeFromChars(identityToken.Split('.') is [_, var claims, ..] ? claims : ""));
            var root = token.RootElement;
            string?[] audience = root.TryGetProperty("aud", out var audienceClaim) && audienceClaim.ValueKind is JsonValueKind.Array
                ? [.. audienceClaim.EnumerateArray().Select(GetText)] : [GetText(audienceClaim)];
            if (GetClaim("iss") != options.ProviderInformation.IssuerName) result.Error = "The token was made by another provider.";
            else if (!audience.Contains(options.ClientId)) result.Error = "The token was made for another program.";
            else if (GetClaim("nonce") != nonce) result.Error = "The token belongs to another sign-in.";
            else if (!root.TryGetProperty("exp", out var end) || !end.TryGetDouble(out var seconds)
                || seconds <= (clock.Now - options.ClockSkew).ToUnixTimeSeconds())
                result.Error = "The token has expired.";
            else result.User = new(new ClaimsIdentity([new("sub", GetClaim("sub") ?? "")], "token"));

            string? GetClaim(string name) => root.TryGetProperty(name, out var claim) ? GetText(claim) : null;
        }
        catch (Exception exception) when (exception is FormatException or JsonException or InvalidOperationException)
        {
            result.Error = $"The token can't be read: {exception.Message}";
        }
        return Task.FromResult(result);

        static string? GetText(JsonElement claim) => claim.ValueKind is JsonValueKind.String ? claim.GetString() : null;
    }
}

/// <summary>Sends the requests to a provider, and learns the provider's time from the answers.</summary>
sealed class ProviderClock() : DelegatingHandler(new HttpClientHandler())
{
    public DateTimeOffset Now { get; private set; } = DateTimeOffset.UtcNow;

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
    {
        var response = await base.SendAsync(request, cancel).ConfigureAwait(false);
        Now = response.Headers.Date ?? DateTimeOffset.UtcNow;
        return response;
    }
}
