using Wendmoor.Accounts;
using Wendmoor.Platform.Services;
using Wendmoor.Platform.Tests;

namespace Wendmoor.Tests.Accounts;

/// <summary>Runs the whole game to test signing in.</summary>
public sealed class SignInTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("wendmoor-").FullName;
    readonly TestSignInProvider provider = new();

    public void Dispose()
    {
        provider.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    T RunOnDevice<T>(string device, string tablesAddress, string providerAddress, Func<T> action)
    {
        using var engine = new Engine(TimeProvider.System, seed: 1) { IsDeterministic = false };
        BackendSettings.Current = new() { IdentityPoolID = "eu:1", DevIdentityPoolID = "eu:1", TablesAddress = tablesAddress, SignIn = new(providerAddress, "wendmoor") };
        // Without this row, the game believes that the town is under maintenance.
        if (tablesAddress.Length > 0) TaskRunner.WaitFor(CloudTables.Save(new ConfigModel { Key = "version" }));
        GameStart.StartGame(engine, new StartOptions { DataFolder = Path.Combine(folder, device) });
        WaitUntil(static () => AreaMapController.HomeMapLoaded);
        return action();
    }

    static void WaitUntil(Func<bool> condition)
    {
        for (var i = 0; !condition(); i++)
        {
            Assert.True(i < 10000, "The condition never became true.");
            Engine.Current.Step();
            Thread.Sleep(1);
        }
    }

    string SharedTablesAddress => new Uri(Path.Combine(folder, "town.db")).ToString();

    [Theory]
    [InlineData(true, true)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void Signing_in_is_only_offered_if_there_are_shared_tables_and_a_provider(bool hasSharedTables, bool hasProvider) =>
        Assert.Equal(hasSharedTables && hasProvider,
        RunOnDevice("desk", hasSharedTables ? SharedTablesAddress : "", hasProvider ? provider.Address : "", static () => SocialServiceType.GooglePlayGames.IsAvailable()));

    [Fact]
    public void A_hospital_follows_its_account_to_another_device()
    {
        var saveId = RunOnDevice("desk", SharedTablesAddress, provider.Address, () =>
        {
            LinkAccount();
            Assert.True(Account.IsConnected(SocialServiceType.GooglePlayGames));
            return CognitoEntry.SaveID;
        });
        Assert.Equal((true, saveId), RunOnDevice("laptop", SharedTablesAddress, provider.Address, () =>
        {
            Assert.NotEqual(saveId, CognitoEntry.SaveID);
            var accountPopup = UIController.getHospital!.Popup<ChooseAccountPopUp>();
            LinkAccount();
            WaitUntil(() => accountPopup.isStopVisibleAnim());
            // A player who closes the question without choosing a hospital is signed out and can sign in again.
            accountPopup.Exit();
            Assert.False(SocialServiceType.GooglePlayGames.IsSignedIn());
            LinkAccount();
            WaitUntil(() => accountPopup.isStopVisibleAnim());
            accountPopup.ChooseAccountHospital();
            WaitUntil(static () => !Account.PendingConnection);
            return (Account.IsConnected(SocialServiceType.GooglePlayGames), CognitoEntry.SaveID);
        }));
    }

    static AccountManager Account => AccountManager.Instance;

    void LinkAccount()
    {
        OutsideServices.Current.Social.Implementation = new BrowserSignIn(nameof(SocialServiceType.GooglePlayGames), new(provider.Address, "wendmoor"), static page =>
        {
            _ = Task.Run(() => Browser.VisitAndSignIn(page, "anna"));
            return true;
        }, static () => "");
        Account.Connect(SocialServiceType.GooglePlayGames, SocialEntryPoint.Settings);
        WaitUntil(static () => !Account.PendingConnection);
    }
}
