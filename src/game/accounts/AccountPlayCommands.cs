using Wendmoor.Platform.Plays;
using Wendmoor.Platform.Services;

namespace Wendmoor.Accounts;

/// <summary>
/// Adds commands for automated plays: one creates a test account, and the others do the same as the buttons for accounts in the game.
/// <code>account ANNA other.json   # creates an account for ANNA, with the hospital in other.json (optional)
/// link
/// choose cloud                  # or device
/// unlink</code>
/// </summary>
static class AccountPlayCommands
{
    const SocialServiceType Service = SocialServiceType.GooglePlayGames;

    /// <summary>How many seconds ago a hospital was last played, if its file doesn't say.</summary>
    const int DefaultAge = 86400;

    public static void AddTo(PlayVocabulary plays)
    {
        plays.AddCommand("account", line => CreateTestAccount(line.ReadWord("a name"), line.HasMoreWords ? plays.ResolvePath(line.ReadWord("a file")) : null));
        plays.AddCommand("link", static _ => ToggleLink(mustBeLinked: false));
        plays.AddCommand("unlink", static _ => ToggleLink(mustBeLinked: true));
        plays.AddCommand("choose", static line => ChooseHospital(line.ReadWord("cloud or device")));
    }

    static AccountManager Account => AccountManager.Instance;

    static IEnumerable<int> CreateTestAccount(string name, string? file)
    {
        OutsideServices.Current.Social.Implementation = new TestAccount(name);
        if (file is null) yield break;
        var record = SaveLoadController.FromJson(File.ReadAllText(file));
        record.ID = $"hospital of {name}";
        if (record.saveDateTime < 1) record.saveDateTime = (long)ServerTime.getTime() - DefaultAge;
        foreach (var sendRequest in (Func<Task>[])[() => SaveConnector.SaveAsync(record),
            () => ProviderConnector.SaveAsync(new() { ProviderID = name, SaveID = record.ID, Level = record.Level })])
        {
            var request = sendRequest();
            while (!request.IsCompleted) yield return 1;
            request.GetAwaiter().GetResult();
        }
    }

    static IEnumerable<int> ToggleLink(bool mustBeLinked)
    {
        if (!Service.IsAvailable()) throw new PlayFailure("nobody is signed in; say \"account ANNA\" first");
        if (Account.IsConnected(Service) != mustBeLinked) throw new PlayFailure(mustBeLinked ? "no account is linked" : "an account is linked already");
        Account.ToggleConnection(Service);
        return WaitForResult();
    }

    static IEnumerable<int> ChooseHospital(string choice)
    {
        if (UIController.getHospital?.Popup<ChooseAccountPopUp>() is not { IsVisible: true } popup)
            throw new PlayFailure("the game isn't asking which hospital to choose");
        if (choice == "cloud") popup.ChooseAccountHospital();
        else if (choice == "device") popup.ChooseCurrentHospital();
        else throw new PlayFailure($"a hospital is in the cloud or on the device, not \"{choice}\"");
        return WaitForResult();
    }

    static IEnumerable<int> WaitForResult()
    {
        var plays = PlayVocabulary.Current;
        foreach (var step in plays.WaitUntil(static () => !Account.PendingConnection, "an answer about the account")) yield return step;
        // The question about which hospital to continue with doesn't appear until the next frame.
        yield return 2;
        foreach (var step in plays.WaitUntil(() => plays.CanPlayerAct() || UIController.getHospital?.Popup<ChooseAccountPopUp>().IsVisible == true, "a hospital"))
            yield return step;
    }
}

/// <summary>A test player who has the same account at every provider.</summary>
sealed class TestAccount(string name) : ISocial
{
    readonly SocialAccount account = new(name, name);
    readonly HashSet<string> signedIn = [];

    public bool IsAvailable(string provider) => true;
    public SocialAccount? GetAccount(string provider) => signedIn.Contains(provider) ? account : null;

    public Task<SocialAccount> SignIn(string provider, bool isInteractive)
    {
        signedIn.Add(provider);
        return Task.FromResult(account);
    }

    public void SignOut(string provider) => signedIn.Remove(provider);
    public Task ReportAchievement(string provider, string achievement, double percent) => Task.CompletedTask;
}
