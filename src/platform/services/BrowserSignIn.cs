using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using Duende.IdentityModel.Client;
using Duende.IdentityModel.OidcClient;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Platform.Services;

/// <summary>The provider with which players sign in. It can be any OpenID Connect provider that allows native apps (RFC 8252).</summary>
/// <param name="Address">The provider's issuer, such as "https://accounts.example.org".</param>
/// <param name="Client">The id by which the provider knows the game.</param>
/// <param name="Secret">The client secret, which some providers require even from programs that players install. It isn't really secret, because
/// anyone who has the game can read it.</param>
/// <param name="Prompt">"select_account" or "login" if the provider should ask each time who the player is.</param>
public sealed record OpenIdProvider(string Address = "", string Client = "", string Secret = "", string Prompt = "");

/// <summary>
/// Lets players sign in with their own browser. The game only needs an id from the provider, so no token has to be kept. Players stay signed in
/// until the game signs them out.
/// </summary>
/// <param name="service">The game's name for the provider.</param>
/// <param name="openPage">Opens a page in the browser; returns false if that isn't possible.</param>
/// <param name="getClosingText">Returns the text that the browser shows when the player has finished.</param>
public sealed class BrowserSignIn(string service, OpenIdProvider settings, Func<string, bool> openPage, Func<string> getClosingText) : ISocial
{
    static readonly TimeSpan SignInTimeout = TimeSpan.FromMinutes(10), ResponseTimeout = TimeSpan.FromSeconds(5);

    readonly MainThread mainThread = Engine.Current.MainThread;

    volatile SocialAccount? account = Preferences.GetString(GetPreferenceKey(service)) is { Length: > 0 } id ? new(id, "") : null;

    volatile string? currentSignInPage;

    public bool IsAvailable(string provider) => provider == service;

    public SocialAccount? GetAccount(string provider) => provider == service ? account : null;

    public async Task<SocialAccount> SignIn(string provider, bool isInteractive)
    {
        if (account is { } signedIn) return signedIn;
        if (!isInteractive) throw new ServiceException("Nobody is signed in.");
        using var timeout = new CancellationTokenSource(SignInTimeout);
        using var listener = StartListener();
        var nonce = Convert.ToHexString(RandomNumberGenerator.GetBytes(16));
        var clock = new ProviderClock();
        var client = new OidcClient(new OidcClientOptions
        {
            Authority = settings.Address, ClientId = settings.Client, ClientSecret = settings.Secret.Length > 0 ? settings.Secret : null,
            RedirectUri = listener.Prefixes.Single(), Scope = "openid", LoadProfile = false,
            // With pushed authorisation, the page couldn't be shown again after the player has closed it.
            DisablePushedAuthorization = true,
            BackchannelHandler = clock, IdentityTokenValidator = new TokenValidator(nonce, clock),
            // Some large providers use several hosts, so their endpoints can't be checked against the issuer's address.
            Policy = { RequireIdentityTokenSignature = false, Discovery = { ValidateEndpoints = false } },
        });
        var parameters = new Parameters { { "nonce", nonce } };
        if (settings.Prompt.Length > 0) parameters.Add("prompt", settings.Prompt);
        var state = await client.PrepareLoginAsync(parameters, timeout.Token).ConfigureAwait(false);
        var response = await WaitForResponse(state, listener, timeout.Token).ConfigureAwait(false);
        var result = await client.ProcessResponseAsync(response, state, cancellationToken: timeout.Token).ConfigureAwait(false);
        if (result.Error is "access_denied") throw new OperationCanceledException("The player refused to sign in.");
        if (result.IsError || result.User.FindFirst("sub")?.Value is not { Length: > 0 } subject)
            throw new ServiceException($"The sign-in failed: {result.Error} {result.ErrorDescription}");
        // The hash includes the provider's name, because another provider may give the same id to somebody else. It also hides the id, because
        // other players can read which accounts are linked.
        var id = SHA256.HashData(Encoding.UTF8.GetBytes($"{client.Options.ProviderInformation.IssuerName} {subject}"));
        signedIn = new(Convert.ToHexString(id, 0, 16), "");
        mainThread.Post(() =>
        {
            StoreAccount(signedIn);
            Engine.Current.BringToFront?.Invoke();
        });
        return account = signedIn;
    }

    public void SignOut(string provider) => StoreAccount(account = null);

    void StoreAccount(SocialAccount? newAccount)
    {
        if (newAccount is null) Preferences.Delete(GetPreferenceKey(service));
        else Preferences.SetString(GetPreferenceKey(service), newAccount.Id);
        Preferences.Flush();
    }

    static string GetPreferenceKey(string service) => "SignedIn:" + service;

    public void ReopenSignInPage(string provider)
    {
        if (currentSignInPage is { } page) openPage(page);
    }

    public Task ReportAchievement(string provider, string achievement, double percent) => Task.CompletedTask;

    /// <summary>Listens at a local address to which the browser will send the provider's answer. Only this machine can reach it.</summary>
    static HttpListener StartListener()
    {
        for (var tries = 0; ; tries++)
        {
            using var portFinder = new TcpListener(IPAddress.Loopback, 0);
            portFinder.Start();
            var address = $"http://{portFinder.LocalEndpoint}/";
            portFinder.Stop();
            var listener = new HttpListener { Prefixes = { address } };
            try
            {
                listener.Start();
                return listener;
            }
            // If another program has taken the port in the meantime, another port is tried.
            catch (HttpListenerException) when (tries < 5) { listener.Close(); }
        }
    }

    /// <returns>The answer that the provider sends through the browser.</returns>
    async Task<string> WaitForResponse(AuthorizeState state, HttpListener listener, CancellationToken timeout)
    {
        var pageOpened = new TaskCompletionSource<string?>(TaskCreationOptions.RunContinuationsAsynchronously);
        mainThread.Post(() => pageOpened.SetResult(openPage(currentSignInPage = state.StartUrl) ? getClosingText() : null));
        try
        {
            var closingText = await pageOpened.Task.WaitAsync(timeout).ConfigureAwait(false) ?? throw new ServiceException("No browser can be opened.");
            while (true)
            {
                var context = await listener.GetContextAsync().WaitAsync(timeout).ConfigureAwait(false);
                // Any page or program on this machine can send a request here, but only the provider's answer contains this state.
                var isResponse = context.Request.QueryString["state"] == state.State;
                var sent = SendPage(context.Response, isResponse ? CreatePage(closingText) : null);
                if (!isResponse) continue;
                await sent.ConfigureAwait(false);
                return context.Request.Url!.Query;
            }
        }
        finally { currentSignInPage = null; }
    }

    static async Task SendPage(HttpListenerResponse response, byte[]? page)
    {
        try
        {
            // With KeepAlive, closing the response would wait for the rest of the request, which may never arrive.
            response.KeepAlive = false;
            response.StatusCode = page is null ? 404 : 200;
            response.ContentType = "text/html; charset=utf-8";
            response.ContentLength64 = page?.Length ?? 0;
            await response.OutputStream.WriteAsync(page ?? []).AsTask().WaitAsync(ResponseTimeout).ConfigureAwait(false);
            response.Close();
        }
        catch (Exception exception) when (exception is HttpListenerException or IOException or TimeoutException or ObjectDisposedException)
        {
            Log.Info($"The browser didn't wait for the page: {exception.Message}");
        }
    }

    static byte[] CreatePage(string text) => Encoding.UTF8.GetBytes(
        $"<!doctype html><title>Wendmoor</title><p style='font:20px sans-serif;text-align:center;margin:20vh 2em'>{WebUtility.HtmlEncode(text)}");
}
