using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;
using System.Web;

namespace Wendmoor.Platform.Tests;

/// <summary>Loads pages and fills in forms, like a browser.</summary>
static partial class Browser
{
    public static async Task<HttpResponseMessage> GetPage(string page)
    {
        using var client = new HttpClient();
        return await client.GetAsync(page);
    }

    /// <returns>The text of the page that follows the sign-in.</returns>
    public static async Task<string> VisitAndSignIn(string page, string userName)
    {
        using var client = new HttpClient();
        var text = await client.GetStringAsync(page);
        while (FormPattern().Match(text) is { Success: true } form)
        {
            var fields = HiddenFieldPattern().Matches(text).ToDictionary(static field => field.Groups[1].Value, static field => field.Groups[2].Value);
            fields["login"] = userName;
            fields["password"] = "secret";
            using var response = await client.PostAsync(form.Groups[1].Value, new FormUrlEncodedContent(fields));
            text = await response.Content.ReadAsStringAsync();
        }
        return text;
    }

    [GeneratedRegex("<form[^>]* action=\"([^\"]+)\"")]
    private static partial Regex FormPattern();

    [GeneratedRegex("<input type=\"hidden\" name=\"([^\"]+)\" value=\"([^\"]*)\"")]
    private static partial Regex HiddenFieldPattern();
}

/// <summary>A small sign-in provider. It doesn't check passwords, but it only gives a token to the program that started the sign-in.</summary>
sealed class TestSignInProvider : IDisposable
{
    public Dictionary<string, object> WrongClaims { get; } = [];

    readonly HttpListener listener;

    public TestSignInProvider()
    {
        while (true)
        {
            using (var portFinder = new TcpListener(IPAddress.Loopback, 0))
            {
                portFinder.Start();
                Address = $"http://{portFinder.LocalEndpoint}";
            }
            listener = new HttpListener { Prefixes = { Address + "/" } };
            try
            {
                listener.Start();
                break;
            }
            // If the port has been taken in the meantime, another one is tried.
            catch (HttpListenerException) { listener.Close(); }
        }
        _ = ServeRequests();
    }

    public string Address { get; }

    public void Dispose() => listener.Close();

    async Task ServeRequests()
    {
        while (true)
        {
            HttpListenerContext context;
            try { context = await listener.GetContextAsync(); }
            catch (Exception exception) when (exception is HttpListenerException or ObjectDisposedException) { return; }
            var query = context.Request.QueryString;
            var response = context.Response;
            var form = HttpUtility.ParseQueryString(await new StreamReader(context.Request.InputStream).ReadToEndAsync());
            object responseBody = context.Request.Url!.AbsolutePath switch
            {
                "/.well-known/openid-configuration" => new
                {
                    issuer = Address, authorization_endpoint = $"{Address}/auth", token_endpoint = $"{Address}/token", jwks_uri = $"{Address}/keys",
                },
                "/keys" => new { keys = Array.Empty<string>() },
                "/auth" => $"<form method=\"post\" action=\"{Address}/login{context.Request.Url.Query}\">",
                "/login" => $"{query["redirect_uri"]}?state={query["state"]}&code={form["login"]}.{query["code_challenge"]}.{query["nonce"]}",
                "/token" when form["code"]?.Split('.') is [var userName, var challenge, var nonce]
                    && challenge == EncodeBase64Url(SHA256.HashData(Encoding.ASCII.GetBytes(form["code_verifier"] ?? ""))) => new
                    {
                        access_token = "tea", token_type = "Bearer",
                        id_token = $"{EncodeBase64Url("{}"u8)}.{EncodeBase64Url(JsonSerializer.SerializeToUtf8Bytes(CreateClaims(userName, nonce)))}.",
                    },
                _ => new { error = "invalid_grant" },
            };
            if (context.Request.Url.AbsolutePath == "/login") response.Redirect((string)responseBody);
            else response.ContentType = responseBody is string ? "text/html" : "application/json";
            await response.OutputStream.WriteAsync(responseBody is string page ? Encoding.UTF8.GetBytes(page)
                : JsonSerializer.SerializeToUtf8Bytes(responseBody));
            response.Close();
        }
    }

    Dictionary<string, object> CreateClaims(string userName, string nonce)
    {
        Dictionary<string, object> claims = new()
        { ["iss"] = Address, ["aud"] = "wendmoor", ["sub"] = userName, ["nonce"] = nonce, ["exp"] = DateTimeOffset.UtcNow.AddMinutes(10).ToUnixTimeSeconds() };
        foreach (var (name, claim) in WrongClaims) claims[name] = claim;
        return claims;
    }

    static string EncodeBase64Url(ReadOnlySpan<byte> bytes) => System.Buffers.Text.Base64Url.EncodeToString(bytes);
}
