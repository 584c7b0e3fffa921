using System.Net;
using System.Net.Sockets;
using System.Web;
using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Platform.Tests;

/// <summary>
/// By default, these tests use a small test provider. If the script "tests/sign-in" runs them, most of them use a third-party provider instead.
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

    T RunOnDevice<T>(string device, Func<string, bool> openPage, Func<BrowserSignIn, T> action)
    {
        using var engine = new Engine { IsDeterministic = false };
        PlayerData.Open(Directory.CreateDirectory(Path.Combine(folder, device)).FullName);
        return action(new BrowserSignIn(Service, new(provider, "wendmoor"), openPage, static () => "Go <home>."));
    }

    static SocialAccount SignIn(BrowserSignIn browserSignIn, bool mayAsk = true, Action? meanwhile = null)
    {
        var signInTask = Task.Run(() => browserSignIn.SignIn(Service, mayAsk));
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
        _ = Task.Run(() => Browser.VisitAndSignIn(page, userName));
        return true;
    };

    [Fact]
    public void An_account_is_the_same_on_every_device_and_stays_until_the_player_signs_out()
    {
        var id = RunOnDevice("desk", SignInAs("anna"), static browserSignIn => SignIn(browserSignIn).Id);
        Assert.Matches("^[0-9A-F]{32}$", id);
        Assert.Equal(id, RunOnDevice("laptop", SignInAs("anna"), static browserSignIn => SignIn(browserSignIn).Id));
        Assert.NotEqual(id, RunOnDevice("tablet", SignInAs("bert"), static browserSignIn => SignIn(browserSignIn).Id));
        Assert.Equal(id, RunOnDevice("desk", static _ => throw new InvalidOperationException("The player should not be asked again."), static browserSignIn =>
        {
            var knownId = SignIn(browserSignIn, mayAsk: false).Id;
            browserSignIn.SignOut(Service);
            return knownId;
        }));
        Assert.Null(RunOnDevice("desk", SignInAs("anna"), static browserSignIn => browserSignIn.GetAccount(Service)));
        Assert.Throws<ServiceException>(() => RunOnDevice("desk", SignInAs("anna"), static browserSignIn => SignIn(browserSignIn, mayAsk: false)));
    }

    [Fact]
    public void Forged_requests_sign_nobody_in() => RunOnDevice("desk", static page =>
    {
        _ = Task.Run(async () =>
        {
            var redirectAddress = HttpUtility.ParseQueryString(new Uri(page).Query)["redirect_uri"];
            Assert.Equal(HttpStatusCode.NotFound, (await Browser.GetPage($"{redirectAddress}?code=forged&state=forged")).StatusCode);
            Assert.Equal(HttpStatusCode.NotFound, (await Browser.GetPage($"{redirectAddress}favicon.ico")).StatusCode);
            Assert.Contains("Go &lt;home&gt;.", await Browser.VisitAndSignIn(page, "anna"));
        });
        return true;
    }, static browserSignIn => SignIn(browserSignIn));

    [Fact]
    public void Players_who_decline_or_have_no_browser_are_not_signed_in()
    {
        Assert.Throws<OperationCanceledException>(() => RunOnDevice("desk", static page =>
        {
            var query = HttpUtility.ParseQueryString(new Uri(page).Query);
            _ = Browser.GetPage($"{query["redirect_uri"]}?error=access_denied&state={query["state"]}");
            return true;
        }, static browserSignIn => SignIn(browserSignIn)));
        Assert.Throws<ServiceException>(() => RunOnDevice("desk", static _ => false, static browserSignIn => SignIn(browserSignIn)));
    }

    [Fact]
    public void A_page_that_was_closed_is_shown_again()
    {
        var openedPageCount = 0;
        RunOnDevice("desk", page => ++openedPageCount == 1 || SignInAs("anna")(page), static browserSignIn => SignIn(browserSignIn, meanwhile: () => browserSignIn.ReopenSignInPage(Service)));
        Assert.Equal(2, openedPageCount);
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
        Assert.Throws<ServiceException>(() => RunOnDevice("desk", SignInAs("anna"), static browserSignIn => SignIn(browserSignIn)));
    }

    /// <summary>Other programs may connect and never finish their requests.</summary>
    [Fact]
    public void Unfinished_requests_keep_nobody_waiting() => RunOnDevice("desk", page =>
    {
        var port = new Uri(HttpUtility.ParseQueryString(new Uri(page).Query)["redirect_uri"]!).Port;
        for (var i = 0; i < 60; i++)
        {
            var connection = new TcpClient("127.0.0.1", port);
            connection.GetStream().Write("POST / HTTP/1.1\r\nHost: 127.0.0.1\r\nContent-Length: 1000\r\n\r\n"u8);
            idleConnections.Add(connection);
        }
        return SignInAs("anna")(page);
    }, static browserSignIn => SignIn(browserSignIn));

    readonly List<TcpClient> idleConnections = [];
}
