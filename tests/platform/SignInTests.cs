using System.Net;
using System.Net.Sockets;
using System.Web;
using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Platform.Tests;

/// <summary>
/// Tests signing in without a window. "tests/sign-in" runs this with a third-party provider; otherwise a small test provider answers.
/// </summary>
public sealed class SignInTests : IDisposable
{
    const string Service = "Tea";

    readonly string folder = Directory.CreateTempSubdirectory("wendmoor-").FullName;
    readonly TestSignInProvider? testProvider;
    string provider = Environment.GetEnvironmentVariable("OPENID_PROVIDER") ?? "";

    public SignInTests()
    {
        if (provider.Length == 0) provider = (testProvider = new TestSignInProvider()).Address;
    }

    public void Dispose()
    {
        testProvider?.Dispose();
        foreach (var connection in idleConnections) connection.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    T Run<T>(string device, Func<string, bool> open, Func<BrowserSignIn, T> action)
    {
        using var engine = new Engine { IsDeterministic = false };
        PlayerData.Open(Directory.CreateDirectory(Path.Combine(folder, device)).FullName);
        return action(new BrowserSignIn(Service, new(provider, "wendmoor"), open, static () => "Go <home>."));
    }

    static SocialAccount SignIn(BrowserSignIn social, bool mayAsk = true, Action? meanwhile = null)
    {
        var signInTask = Task.Run(() => social.SignIn(Service, mayAsk));
        for (var i = 0; !signInTask.IsCompleted; i++)
        {
            Assert.True(i < 2000, "Signing in never ends.");
            if (i == 100) meanwhile?.Invoke();
            Engine.Current.Step();
            Thread.Sleep(5);
        }
        Engine.Current.Step();
        return signInTask.GetAwaiter().GetResult();
    }

    static Func<string, bool> SignInAs(string userName) => page =>
    {
        _ = Task.Run(() => Browser.Visit(page, userName));
        return true;
    };

    [Fact]
    public void An_account_is_the_same_on_every_device_and_stays_until_the_player_signs_out()
    {
        var id = Run("desk", SignInAs("anna"), static social => SignIn(social).Id);
        Assert.Matches("^[0-9A-F]{32}$", id);
        Assert.Equal(id, Run("laptop", SignInAs("anna"), static social => SignIn(social).Id));
        Assert.NotEqual(id, Run("tablet", SignInAs("bert"), static social => SignIn(social).Id));
        Assert.Equal(id, Run("desk", static _ => throw new InvalidOperationException("The player should not be asked again."), static social =>
        {
            var knownId = SignIn(social, mayAsk: false).Id;
            social.SignOut(Service);
            return knownId;
        }));
        Assert.Null(Run("desk", SignInAs("anna"), static social => social.GetAccount(Service)));
        Assert.Throws<ServiceException>(() => Run("desk", SignInAs("anna"), static social => SignIn(social, mayAsk: false)));
    }

    [Fact]
    public void Forged_requests_sign_nobody_in() => Run("desk", static page =>
    {
        _ = Task.Run(async () =>
        {
            var redirectAddress = HttpUtility.ParseQueryString(new Uri(page).Query)["redirect_uri"];
            Assert.Equal(HttpStatusCode.NotFound, (await Browser.Get($"{redirectAddress}?code=forged&state=forged")).StatusCode);
            Assert.Equal(HttpStatusCode.NotFound, (await Browser.Get($"{redirectAddress}favicon.ico")).StatusCode);
            Assert.Contains("Go &lt;home&gt;.", await Browser.Visit(page, "anna"));
        });
        return true;
    }, static social => SignIn(social));

    [Fact]
    public void Players_who_decline_or_have_no_browser_are_not_signed_in()
    {
        Assert.Throws<OperationCanceledException>(() => Run("desk", static page =>
        {
            var query = HttpUtility.ParseQueryString(new Uri(page).Query);
            _ = Browser.Get($"{query["redirect_uri"]}?error=access_denied&state={query["state"]}");
            return true;
        }, static social => SignIn(social)));
        Assert.Throws<ServiceException>(() => Run("desk", static _ => false, static social => SignIn(social)));
    }

    [Fact]
    public void A_page_that_was_closed_is_shown_again()
    {
        var shown = 0;
        Run("desk", page => ++shown == 1 || SignInAs("anna")(page), static social => SignIn(social, meanwhile: () => social.ReopenSignInPage(Service)));
        Assert.Equal(2, shown);
    }

    [Theory]
    [InlineData("iss", "https://elsewhere.example.org")]
    [InlineData("aud", "tea-room")]
    [InlineData("nonce", "of yesterday")]
    [InlineData("exp", 1_700_000_000)]
    public void A_token_that_is_meant_for_somebody_else_signs_nobody_in(string claim, object wrongValue)
    {
        using var wrongProvider = new TestSignInProvider { WrongClaims = { [claim] = wrongValue } };
        provider = wrongProvider.Address;
        Assert.Throws<ServiceException>(() => Run("desk", SignInAs("anna"), static social => SignIn(social)));
    }

    /// <summary>Other programs may connect and never finish their requests.</summary>
    [Fact]
    public void Unfinished_requests_keep_nobody_waiting() => Run("desk", page =>
    {
        var port = new Uri(HttpUtility.ParseQueryString(new Uri(page).Query)["redirect_uri"]!).Port;
        for (var i = 0; i < 60; i++)
        {
            var connection = new TcpClient("127.0.0.1", port);
            connection.GetStream().Write("POST / HTTP/1.1\r\nHost: 127.0.0.1\r\nContent-Length: 1000\r\n\r\n"u8);
            idleConnections.Add(connection);
        }
        return SignInAs("anna")(page);
    }, static social => SignIn(social));

    readonly List<TcpClient> idleConnections = [];
}
