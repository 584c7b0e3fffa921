using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Tests;

public sealed class AccountTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("wendmoor-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    static void Step(int steps = 12)
    {
        for (var i = 0; i < steps; i++) Engine.Current.Step();
    }

    static T WaitFor<T>(Task<T> task)
    {
        Step();
        return task.GetAwaiter().GetResult();
    }

    static void WaitFor(Task task)
    {
        Step();
        task.GetAwaiter().GetResult();
    }

    static (bool IsAnswered, Save? Save, Exception? Failure) LoadHospital(string userId)
    {
        (bool, Save?, Exception?) result = default;
        AccountManager.Instance.GetCurrentSaveByUserId(userId, save => result = (true, save, null), onChooseAccount: null,
            exception => result = (true, null, exception));
        Step();
        return result;
    }

    [Fact]
    public void A_player_keeps_the_identity_of_the_first_start()
    {
        string? GetUserIdAfterStart(int seed)
        {
            using var engine = new Engine(seed: seed);
            PlayerData.Open(folder);
            var receivedIds = new List<string?>();
            CognitoEntry.OnUserIDRetrieval += receivedIds.Add;
            CognitoEntry.AuthCognito();
            Step(2);
            Assert.Equal([CognitoEntry.UserID], receivedIds);
            return CognitoEntry.UserID;
        }
        var firstUserId = GetUserIdAfterStart(seed: 1);
        Assert.Matches("^eu-west-1:[0-9a-f-]{36}$", firstUserId);
        Assert.Equal(firstUserId, GetUserIdAfterStart(seed: 2));
    }

    /// <summary>
    /// The game must notice that the stored identity is damaged. If it used the damaged one, it would create a new hospital instead of loading
    /// the player's own.
    /// </summary>
    [Theory]
    [InlineData("UPDATE preference SET value = 'eu-west-1:x' || substr(value, 12) WHERE key LIKE 'CognitoIdentity%'")]
    [InlineData("UPDATE preference SET key = 'c' || substr(key, 2) WHERE key LIKE 'CognitoIdentity%'")]
    [InlineData("UPDATE preference SET value = 'x' || substr(value, 2) WHERE key LIKE 'WhoPlays%'")]
    [InlineData("DELETE FROM preference WHERE key LIKE 'WhoPlays%'")]
    public void A_damaged_identity_is_restored_instead_of_creating_a_new_player(string damagingCommand)
    {
        string GetUserIdAfterStart(int seed)
        {
            using var engine = new Engine(seed: seed);
            PlayerData.Open(folder);
            CognitoEntry.AuthCognito();
            Step(2);
            Preferences.Flush();
            return CognitoEntry.UserID!;
        }
        var firstUserId = GetUserIdAfterStart(seed: 1);
        using (var file = new DataFile(Path.Combine(folder, PlayerData.FileName)))
            Assert.Equal(1, file.Write(connection =>
            {
                using var command = connection.CreateCommand();
                command.CommandText = damagingCommand;
                return command.ExecuteNonQuery();
            }));
        foreach (var seed in (int[])[2, 3]) Assert.Equal(firstUserId, GetUserIdAfterStart(seed));
    }

    [Fact]
    public void Without_an_identity_the_player_may_try_again()
    {
        using var engine = new Engine();
        OutsideServices.Current.SetState("identity", ServiceState.Failing);
        var failures = 0;
        CognitoEntry.OnUserIDFailure += _ => failures++;
        CognitoEntry.AuthCognito();
        Step();
        Assert.Equal((null, 1), (CognitoEntry.UserID, failures));
        OutsideServices.Current.SetState("all", ServiceState.Online);
        CognitoEntry.AuthCognito();
        Step();
        Assert.NotNull(CognitoEntry.UserID);
    }

    sealed class CountingIdentityService : IIdentity
    {
        int count;

        public Task<string> GetIdentityId(string pool) => Task.FromResult("eu-west-1:" + ++count);
    }

    [Fact]
    public void Two_attempts_at_once_make_one_player()
    {
        using var engine = new Engine();
        OutsideServices.Current.Identity.Implementation = new CountingIdentityService();
        var receivedIds = new List<string?>();
        CognitoEntry.OnUserIDRetrieval += receivedIds.Add;
        CognitoEntry.AuthCognito();
        CognitoEntry.AuthCognito();
        Step();
        Assert.Equal(["eu-west-1:1", "eu-west-1:1"], receivedIds);
    }

    [Fact]
    public void A_new_player_gets_a_row_that_leads_to_the_saved_hospital()
    {
        using var engine = new Engine();
        Assert.Equal((true, null, null), LoadHospital("me"));
        Assert.Equal("me", CognitoEntry.SaveID);
        var row = WaitFor(UserConnector.LoadAsync("me"))!;
        Assert.Equal(("me", "me", null, null, 1), (row.ID, row.SaveID, row.FacebookID, row.GameCenterID, row.CurrentProvider));

        var save = new Save { ID = "me", Level = 7, UnlockedClinicAreas = [1, 2] };
        var saving = SaveConnector.SaveAsync(save);
        save.UnlockedClinicAreas.Clear();
        save.Level = 0;
        WaitFor(saving);
        var loadedSave = LoadHospital("me").Save!;
        Assert.Equal(7, loadedSave.Level);
        Assert.Equal([1, 2], loadedSave.UnlockedClinicAreas);
    }

    [Theory]
    [InlineData(false, "me")]
    [InlineData(true, "me")]
    [InlineData(true, "linked")] // the hospital of a linked account
    public void A_lost_or_damaged_row_doesnt_cost_the_player_the_hospital(bool isDamaged, string currentSaveId)
    {
        using var engine = new Engine();
        CognitoEntry.UserID = "me";
        WaitFor(SaveConnector.SaveAsync(new Save { ID = "me", Level = 10 }));
        WaitFor(SaveConnector.SaveAsync(new Save { ID = currentSaveId, Level = 12 }));
        if (isDamaged)
        {
            CognitoEntry.SetSaveID(currentSaveId);
            WaitFor(UserConnector.SaveAsync(new UserModel { ID = "me", SaveID = "me" }));
            PlayerData.File.Write(static connection =>
            {
                using var command = connection.CreateCommand();
                command.CommandText = "UPDATE item SET body=CAST('{\"ID\":{\"S' AS BLOB) WHERE tab='Users'";
                return command.ExecuteNonQuery();
            });
        }
        Assert.Equal(12, LoadHospital("me").Save?.Level);
        Assert.Equal(currentSaveId, WaitFor(UserConnector.LoadAsync("me"))?.SaveID);
    }

    [Theory]
    [InlineData(1, "fb", "own")]     // the player uses no account
    [InlineData(2, "fb", "linked")]  // the player uses an account
    [InlineData(2, null, "own")]     // the account's id is missing
    [InlineData(2, "gone", "own")]   // the account has no row
    [InlineData(9, "fb", "own")]     // the provider is unknown
    public void The_account_in_use_decides_which_hospital_is_played(int provider, string? facebookId, string expected)
    {
        using var engine = new Engine();
        WaitFor(UserConnector.SaveAsync(new UserModel { ID = "me", SaveID = "own", FacebookID = facebookId, CurrentProvider = provider }));
        WaitFor(ProviderConnector.SaveAsync(new ProviderModel { ProviderID = "fb", SaveID = "linked" }));
        WaitFor(SaveConnector.SaveAsync(new Save { ID = "own", Level = 3 }));
        WaitFor(SaveConnector.SaveAsync(new Save { ID = "linked", Level = 9 }));

        Assert.Equal(expected, LoadHospital("me").Save?.ID);
        Assert.Equal(expected, CognitoEntry.SaveID);
        Assert.Equal(expected == "linked" ? 9 : 1, WaitFor(ProviderConnector.LoadAsync("fb"))!.Level);
    }

    [Fact]
    public void Starting_the_game_changes_only_the_level_of_an_account()
    {
        using var engine = new Engine();
        var row = new ProviderModel { ProviderID = "fb", SaveID = "linked", Level = 9, Others = ["left"] };
        WaitFor(ProviderConnector.SaveAsync(row));
        WaitFor(ProviderConnector.SaveLevelAsync(new() { ProviderID = "fb", SaveID = "linked", Level = 12 }));
        // This is no longer the account's current hospital, so its level isn't stored.
        WaitFor(ProviderConnector.SaveLevelAsync(new() { ProviderID = "fb", SaveID = "left", Level = 3 }));
        Assert.Equivalent(new { row.SaveID, Level = 12, row.Others }, WaitFor(ProviderConnector.LoadAsync("fb")));
    }

    /// <summary>If the game can't find out which hospital belongs to an account, it must not open the player's own hospital instead.</summary>
    [Fact]
    public void An_account_that_cannot_be_reached_opens_no_other_hospital()
    {
        using var engine = new Engine();
        WaitFor(UserConnector.SaveAsync(new UserModel { ID = "me", SaveID = "own", FacebookID = "fb", CurrentProvider = 2 }));
        WaitFor(SaveConnector.SaveAsync(new Save { ID = "own", Level = 3 }));
        (bool IsAnswered, Exception? Failure) result = default;
        AccountManager.Instance.GetCurrentSaveByUserId("me", _ => result.IsAnswered = true, onChooseAccount: null, exception => result.Failure = exception);
        // The first step reads the player's own row. The tables then fail before the account's row has been read.
        Step(1);
        OutsideServices.Current.SetState("tables", ServiceState.Failing);
        Step();
        Assert.False(result.IsAnswered);
        Assert.IsType<ServiceException>(result.Failure);
    }

    [Fact]
    public void An_account_that_cannot_be_read_is_reported_instead_of_creating_a_new_player()
    {
        using var engine = new Engine();
        WaitFor(UserConnector.SaveAsync(new UserModel { ID = "me", SaveID = "own", CurrentProvider = 1 }));
        OutsideServices.Current.SetState("tables", ServiceState.Failing);
        Assert.IsType<ServiceException>(LoadHospital("me").Failure);
        OutsideServices.Current.SetState("tables", ServiceState.Online);
        Assert.Equal("own", WaitFor(UserConnector.LoadAsync("me"))!.SaveID);
    }

    [Fact]
    public void If_the_success_callback_fails_the_failure_callback_is_called()
    {
        using var engine = new Engine();
        Exception? reportedException = null;
        AccountManager.GetSave("none", _ => throw new InvalidOperationException("oops"), exception => reportedException = exception);
        Step();
        Assert.Equal("oops", reportedException?.Message);
    }

    sealed record Player(string? SaveID) : CacheManager.IGetPublicSave
    {
        public string? GetSaveID() => SaveID;
    }

    [Fact]
    public void Cards_are_fetched_once_and_returned_in_the_requested_order()
    {
        using var engine = new Engine();
        foreach (var id in (string[])["a", "b"]) WaitFor(PublicSaveConnector.SaveAsync(new PublicSaveModel { SaveID = id, Name = id + "1" }));
        var fetched = new List<string>();
        CacheManager.onPublicSaveUpdate += publicSave => fetched.Add(publicSave.SaveID);
        string LoadNames(bool forceGetFromServer = false)
        {
            var names = "none";
            Player[] list = [new("b"), new("a"), new("b"), new(""), new(null), new("gone")];
            CacheManager.BatchPublicSavesWithResults(list, publicSaves => names = string.Join(" ", publicSaves.Select(publicSave => publicSave.Name)), onFailure: null, forceGetFromServer);
            Step();
            return names;
        }
        Assert.Equal("b1 a1 b1", LoadNames());
        Assert.Equal(["a", "b"], fetched.Order());

        WaitFor(PublicSaveConnector.SaveAsync(new PublicSaveModel { SaveID = "a", Name = "a2" }));
        var hospitalName = "";
        CacheManager.GetPublicSaveById("a", publicSave => hospitalName = publicSave.Name!, onFailure: null, forceGetFromServer: true);
        Step();
        Assert.Equal(("a2", "b1 a1 b1"), (hospitalName, LoadNames()));
        Assert.Equal("b1 a2 b1", LoadNames(forceGetFromServer: true));

        string? failure = null;
        CacheManager.GetPublicSaveById("gone", _ => { }, exception => failure = exception.Message);
        Step();
        Assert.Equal("public_save_not_found", failure);
    }

    [Fact]
    public void A_card_shows_at_once_that_its_owner_has_been_helped()
    {
        var clock = new TestClock();
        using var engine = new Engine(clock);
        WaitFor(PublicSaveConnector.SaveAsync(new PublicSaveModel { SaveID = "anna", PlantationHelp = true }));
        Assert.True(IsAskingForHelp());
        CacheManager.UpdatePlantationHelpRequest("anna", HasHelpRequest: false);
        // The table only changes when Anna's own game has noticed the help.
        Assert.False(IsAskingForHelp());
        // If it still hasn't changed after a while, she may have asked again.
        clock.Now += TimeSpan.FromMinutes(2);
        Assert.True(IsAskingForHelp());

        static bool IsAskingForHelp() => WaitFor(CacheManager.LoadPublicSaves([new Player("anna")], forceRequestServer: true)).Single().PlantationHelp;
    }

    [Fact]
    public void Cached_facts_belong_to_one_hospital()
    {
        using var engine = new Engine();
        CognitoEntry.SetSaveID("one");
        CacheManager.SetSocialNotifications(false);
        CacheManager.AddToHelpers("x");
        CognitoEntry.SetSaveID("two");
        Assert.True(CacheManager.IsSocialNotificationsOn());
        Assert.False(CacheManager.WasHelped("x"));
        CognitoEntry.SetSaveID("one");
        Assert.False(CacheManager.IsSocialNotificationsOn());
        Assert.True(CacheManager.WasHelped("x"));

        var start = new DateTime(2026, 3, 2);
        Assert.False(CacheManager.IsGameEventDisplayedCached("spring", start));
        CacheManager.SetEventDisplayed("spring", start, isDisplayed: false);
        Assert.True(CacheManager.IsGameEventDisplayedCached("spring", start));
        Assert.False(CacheManager.IsEventDisplayed("spring", start));
    }
}
