using Wendmoor.Accounts;
using Wendmoor.Achievements;
using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Tests.Accounts;

/// <summary>
/// Tests linked accounts, above all when the player has two hospitals. In some tests, the game is repeatedly killed or cut off from its tables,
/// each time one step later than before.
/// </summary>
public sealed class AccountLinkTests : FullGameTest
{
    const string OwnSaveLabel = "own", AnnasSaveId = "hospital of ANNA";
    const int OwnCoins = 1111, AnnasCoins = 2222;

    readonly List<LogLine> log = [];
    string ownSaveId = "";

    public AccountLinkTests() => Log.SetAsyncContextListener(log.Add);

    public override void Dispose()
    {
        Log.SetAsyncContextListener(null);
        base.Dispose();
        Assert.DoesNotContain(log, static line => line.Level == LogLevel.Error);
    }

    [Fact]
    public void The_time_at_which_a_hospital_was_last_played_is_the_players_own()
    {
        // It is ten in the morning in Tokyo, where the hospital was played two hours ago.
        using var engine = new Engine(new TestClock { Now = new(2026, 3, 2, 1, 0, 0, TimeSpan.Zero), UtcOffsetHours = 9 });
        Assert.Equal(Texts.Get("ACCOUNT/PLAYED_TODAY", "8:00"), AccountItemView.FormatLastPlayed(engine.Clock.Now.AddHours(-2).ToUnixTimeSeconds()));
    }

    [Fact]
    public void The_time_at_which_a_hospital_was_last_played_stays_the_same_when_daylight_saving_time_ends()
    {
        // In the night before this Sunday in October, the clock was set back by an hour.
        using var engine = new Engine(new TestClock { Now = new(2026, 10, 25, 9, 0, 0, TimeSpan.Zero), HasDaylightSavingTime = true });
        var eveningBefore = new DateTimeOffset(2026, 10, 24, 20, 30, 0, TimeSpan.FromHours(1));
        Assert.Equal(Texts.Get("ACCOUNT/PLAYED_YESTERDAY", "20:30"), AccountItemView.FormatLastPlayed(eveningBefore.ToUnixTimeSeconds()));
    }

    internal sealed class FakeSocialService : ISocial
    {
        SocialAccount? account;

        public bool IsAvailable(string provider) => true;
        public SocialAccount? GetAccount(string provider) => account;
        public Exception? SignInException { private get; set; }

        public Task<SocialAccount> SignIn(string provider, bool isInteractive) =>
            SignInException is null ? Task.FromResult(account = new SocialAccount("ANNA", "Anna")) : Task.FromException<SocialAccount>(SignInException);

        public void SignOut(string provider) => account = null;
        public readonly List<(string Achievement, double Percent)> AchievementReports = [];

        public Task ReportAchievement(string provider, string achievement, double percent)
        {
            AchievementReports.Add((achievement, percent));
            return Task.CompletedTask;
        }
    }

    static AccountManager Account => AccountManager.Instance;

    protected override void ReplaceServices()
    {
        OutsideServices.Current.Social.Implementation = new FakeSocialService();
        if (isSignedInAtStart) _ = OutsideServices.Current.Social.Implementation.SignIn("", isInteractive: false);
    }

    static T WaitFor<T>(Task<T> task)
    {
        WaitUntil(() => task.IsCompleted);
        return task.GetAwaiter().GetResult();
    }

    static void WaitFor(Task task)
    {
        WaitUntil(() => task.IsCompleted);
        task.GetAwaiter().GetResult();
    }

    /// <summary>Creates the player's own hospital and a second one, which is linked to Anna's account.</summary>
    void CreateHospitals() => ownSaveId = RunGame(() =>
    {
        GameState.Get().Coins = OwnCoins;
        Assert.True(WaitFor(SaveSynchronizer.Instance.SaveBeforeRequest()));
        var annasSave = SaveLoadController.GenerateDefaultSave();
        annasSave.ID = AnnasSaveId;
        annasSave.CoinAmount = AnnasCoins;
        annasSave.Level = 9;
        annasSave.HospitalName = "Larkspur Lodge";
        WaitFor(SaveConnector.SaveAsync(annasSave));
        WaitFor(ProviderConnector.SaveAsync(new ProviderModel { ProviderID = "ANNA", SaveID = AnnasSaveId }));
        return CognitoEntry.SaveID!;
    });

    static AccountManager.UserSaveItem LinkAccount()
    {
        AccountManager.UserSaveItem? otherHospital = null;
        Account.HospitalChoiceRequired += item => otherHospital = item;
        Account.Connect(SocialServiceType.GooglePlayGames, SocialEntryPoint.Settings);
        WaitUntil(static () => !Account.PendingConnection);
        return otherHospital!;
    }

    static void ChooseHospital(AccountManager.UserSaveItem otherHospital, bool isCloudChosen) =>
        Account.ForceConnect(isCloudChosen ? otherHospital : otherHospital with { SaveID = CognitoEntry.SaveID! });

    /// <summary>Returns which hospital is open, its coins, and the coins that the tables hold for each of the two hospitals.</summary>
    (string?, int, int?, int?) GetOpenHospitalAndCoins() =>
        (CognitoEntry.SaveID == ownSaveId ? OwnSaveLabel : CognitoEntry.SaveID, GameState.Get().Coins, WaitFor(SaveConnector.LoadAsync(ownSaveId))?.CoinAmount,
            WaitFor(SaveConnector.LoadAsync(AnnasSaveId))?.CoinAmount);

    static readonly (string?, int, int?, int?) OwnHospitalOpen = (OwnSaveLabel, OwnCoins, OwnCoins, AnnasCoins),
        AnnasHospitalOpen = (AnnasSaveId, AnnasCoins, OwnCoins, AnnasCoins);

    /// <summary>
    /// Lets the player choose between the two hospitals and kills the program soon afterwards, one step later with each attempt. Calls
    /// <paramref name="beforeKill"/> before each kill. Returns the open hospital and the coins after each attempt.
    /// </summary>
    List<(string?, int, int?, int?)> KillAtEachStep(bool isCloudChosen, Action beforeKill)
    {
        var states = new List<(string?, int, int?, int?)>();
        CreateHospitals();
        var preparedFiles = Directory.GetFiles(dataFolder).ToDictionary(static file => file, File.ReadAllBytes);
        for (var isDone = false; !isDone;)
        {
            foreach (var file in Directory.GetFiles(dataFolder)) File.Delete(file);
            foreach (var (file, content) in preparedFiles) File.WriteAllBytes(file, content);
            isDone = RunGame(() =>
            {
                ChooseHospital(LinkAccount(), isCloudChosen);
                for (var i = 0; i < states.Count && Account.PendingConnection; i++) Step();
                var wasDone = !Account.PendingConnection;
                beforeKill();
                return wasDone;
            });
            states.Add(RunGame(GetOpenHospitalAndCoins));
        }
        Assert.True(states.Count > 5);
        Assert.All(states, state => Assert.True(state == OwnHospitalOpen || state == AnnasHospitalOpen, state.ToString()));
        return states;
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_kill_during_the_choice_leaves_one_of_the_two_hospitals_complete(bool isCloudChosen)
    {
        var states = KillAtEachStep(isCloudChosen, static () => { });
        Assert.Equal((OwnHospitalOpen, isCloudChosen ? AnnasHospitalOpen : OwnHospitalOpen), (states[0], states[^1]));
    }

    [Theory]
    [InlineData(true, ServiceState.Failing)]
    [InlineData(false, ServiceState.Failing)]
    [InlineData(true, ServiceState.Online, true)]
    [InlineData(false, ServiceState.Online, true)]
    public void A_failure_of_the_tables_or_the_disk_during_the_choice_leaves_one_of_the_two_hospitals(bool isCloudChosen, ServiceState state,
        bool isDiskFull = false) => KillAtEachStep(isCloudChosen, () =>
    {
        SetFaults(state, isDiskFull);
        WaitUntil(static () => !Account.PendingConnection);
        Assert.False(UIController.Current!.LoadingPopup.IsOpen);
        SetFaults(ServiceState.Online, isDiskFull: false);
        var currentState = GetOpenHospitalAndCoins();
        Assert.True(currentState == OwnHospitalOpen || currentState == AnnasHospitalOpen, currentState.ToString());
        // Saving stores the current hospital under its own id and doesn't change the other one.
        Assert.True(WaitFor(SaveSynchronizer.Instance.SaveBeforeRequest()));
        Assert.Equal(currentState, GetOpenHospitalAndCoins());
    });

    static void SetFaults(ServiceState tables, bool isDiskFull)
    {
        OutsideServices.Current.SetState("tables", tables);
        PlayerData.File.Read(connection =>
        {
            using var command = connection.CreateCommand();
            command.CommandText = $"PRAGMA query_only={(isDiskFull ? 1 : 0)}";
            return command.ExecuteNonQuery();
        });
    }

    [Fact]
    public void A_hospital_whose_newer_save_is_damaged_continues_from_the_older_one()
    {
        CreateHospitals();
        RunGame(() =>
        {
            var annasSave = WaitFor(SaveConnector.LoadAsync(AnnasSaveId))!;
            annasSave.CoinAmount = 2000;
            WaitFor(SaveLoadController.SaveGame(annasSave));
            annasSave.version = "damaged";
            annasSave.saveDateTime = annasSave.saveDateTime + 60;
            WaitFor(SaveConnector.SaveAsync(annasSave));
            ChooseHospital(LinkAccount(), isCloudChosen: true);
            WaitUntil(static () => !Account.PendingConnection);
            Assert.Equal((AnnasSaveId, 2000), (CognitoEntry.SaveID, GameState.Get().Coins));
            Assert.Contains("damaged", Preferences.GetString($"Save:{AnnasSaveId}:unreadable"));
            return 0;
        });
    }

    [Theory]
    [InlineData("999.1", null, 9)]      // last played with a newer version of the game
    [InlineData(null, "damaged", 9)]
    [InlineData(null, null, 0)]
    public void A_hospital_that_cant_be_opened_is_left_alone(string? maxGameVersion, string? version, int level)
    {
        CreateHospitals();
        RunGame(() =>
        {
            var annasSave = WaitFor(SaveConnector.LoadAsync(AnnasSaveId))!;
            annasSave.maxGameVersion = maxGameVersion ?? annasSave.maxGameVersion;
            annasSave.version = version ?? annasSave.version;
            annasSave.Level = level;
            WaitFor(SaveConnector.SaveAsync(annasSave));
            ChooseHospital(LinkAccount(), isCloudChosen: true);
            WaitUntil(static () => !Account.PendingConnection);
            Assert.Equal((OwnHospitalOpen, false), (GetOpenHospitalAndCoins(), Account.IsGameCenterConnected));
            // The player has to know that an update is needed, so this message stays until they close it.
            if (maxGameVersion is not null)
                WaitUntil(static () => (Engine.Current.Ui.Find("AlertPopupController/Message") as Label)?.Text == Texts.Get("ACCOUNT/NEWER"));
            return 0;
        });
        Assert.Equal(OwnHospitalOpen, RunGame(GetOpenHospitalAndCoins));
    }

    [Fact]
    public void The_hospital_that_was_replaced_returns_when_the_account_is_linked_again()
    {
        CreateHospitals();
        RunGame(() =>
        {
            foreach (var (isCloudChosen, expected) in ((bool, (string?, int, int?, int?))[])[(true, AnnasHospitalOpen), (true, OwnHospitalOpen),
                (false, OwnHospitalOpen),
                (true, AnnasHospitalOpen)])
            {
                LinkAccount();
                var answer = isCloudChosen ? "Cloud/Choose" : "Device/Choose";
                WaitUntil(() => Engine.Current.Ui.Find(answer) is not null);
                ((Button)Engine.Current.Ui.Find(answer)!).Click();
                WaitUntil(static () => !Account.PendingConnection);
                Assert.Equal((expected, true), (GetOpenHospitalAndCoins(), Account.IsGameCenterConnected));
                Account.Disconnect(SocialServiceType.GooglePlayGames, SocialEntryPoint.Settings);
                WaitUntil(static () => !Account.PendingConnection);
                Assert.Equal((expected, false), (GetOpenHospitalAndCoins(), Account.IsGameCenterConnected));
            }
            return 0;
        });
        // Other players see each hospital under its own name.
        RunGame(() =>
        {
            var annasPublicSave = WaitFor(PublicSaveConnector.LoadAsync(AnnasSaveId))!;
            var ownPublicSave = WaitFor(PublicSaveConnector.LoadAsync(ownSaveId))!;
            Assert.Equal((9, "Larkspur Lodge", 1), (annasPublicSave.Level, annasPublicSave.Name, ownPublicSave.Level));
            Assert.NotEqual(annasPublicSave.Name, ownPublicSave.Name);
            return 0;
        });
        // The player stays in Anna's hospital even after unlinking the account.
        Assert.Equal(AnnasHospitalOpen, RunGame(GetOpenHospitalAndCoins));
    }

    [Fact]
    public void An_account_without_a_hospital_gets_the_current_one_which_another_device_can_load()
    {
        var saveId = RunGame(() =>
        {
            GameState.Get().Coins = OwnCoins;
            Assert.Null(LinkAccount());
            Assert.True(Account.IsGameCenterConnected);
            return CognitoEntry.SaveID;
        });
        RunGame(() =>
        {
            // When the game starts, it reconnects a linked account without asking the player.
            WaitUntil(static () => Account.IsGameCenterConnected);
            var user = Account.UserModel!;
            var row = WaitFor(ProviderConnector.LoadAsync("ANNA"))!;
            Assert.Equal((saveId, "ANNA", (int)UserModel.Providers.GAMECENTER, saveId), (user.SaveID, user.GameCenterID, user.CurrentProvider, row.SaveID));
            Assert.Equal(OwnCoins, WaitFor(SaveConnector.LoadAsync(row.SaveID!))?.CoinAmount);
            return 0;
        });
    }

    [Fact]
    public void A_damaged_save_of_a_linked_hospital_is_replaced_by_the_one_on_the_device()
    {
        CreateHospitals();
        RunGame(() =>
        {
            ChooseHospital(LinkAccount(), isCloudChosen: true);
            WaitUntil(static () => !Account.PendingConnection);
            return WaitFor(SaveSynchronizer.Instance.SaveBeforeRequest());
        });
        using (var file = new DataFile(Path.Combine(dataFolder, "player.db")))
            file.Write(static connection =>
            {
                using var command = connection.CreateCommand();
                command.CommandText = "UPDATE item SET body=CAST('{\"ID\":{\"S\":\"half' AS BLOB) WHERE tab='Saves'";
                return command.ExecuteNonQuery();
            });
        Assert.Equal((AnnasSaveId, AnnasCoins), RunGame(static () => (CognitoEntry.SaveID, GameState.Get().Coins)));
    }

    [Fact]
    public void A_provider_that_cant_be_reached_changes_nothing() => RunGame(() =>
    {
        OutsideServices.Current.SetState("social", ServiceState.Failing);
        Assert.Null(LinkAccount());
        Assert.Equal((false, Texts.Get("ACCOUNT/FAILED")), (Account.IsGameCenterConnected, MessageController.instance!.lastMessage?.Text));
        Assert.Null(WaitFor(ProviderConnector.LoadAsync("ANNA")));
        return 0;
    });

    /// <summary>Somebody else may use this device next time, and must be able to sign in with their own account.</summary>
    [Fact]
    public void Players_whose_account_could_not_be_linked_are_signed_out_again()
    {
        RunGame(static () =>
        {
            OutsideServices.Current.Tables.State = ServiceState.Failing;
            LinkAccount();
            Assert.False(SocialServiceType.GooglePlayGames.IsSignedIn());
            return 0;
        });
        // The player had signed in, but the program ended before the account was linked.
        isSignedInAtStart = true;
        Assert.False(RunGame(static () => SocialServiceType.GooglePlayGames.IsSignedIn()));
    }

    bool isSignedInAtStart;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Two_devices_that_link_an_account_at_once_lose_no_hospital(bool isChoiceRequired)
    {
        const string BertsSaveId = "hospital of BERT";
        CreateHospitals();
        RunGame(() =>
        {
            var bertsSave = SaveLoadController.GenerateDefaultSave();
            bertsSave.ID = BertsSaveId;
            WaitFor(SaveConnector.SaveAsync(bertsSave));
            return 0;
        });
        // In each round, the other device links the account one step later than before.
        for (var step = 0; step < 12; step++)
            RunGame(() =>
            {
                var account = new ProviderModel { ProviderID = "ANNA", SaveID = isChoiceRequired ? AnnasSaveId : ownSaveId };
                WaitFor(ProviderConnector.SaveAsync(account));
                AccountManager.UserSaveItem? otherHospital = null;
                Account.HospitalChoiceRequired += item => otherHospital = item;
                Account.Connect(SocialServiceType.GooglePlayGames, SocialEntryPoint.Settings);
                if (isChoiceRequired)
                {
                    WaitUntil(static () => !Account.PendingConnection);
                    ChooseHospital(otherHospital!, isCloudChosen: false);
                    otherHospital = null;
                }
                Step(step);
                _ = ProviderConnector.SaveAsync(new ProviderModel { ProviderID = "ANNA", SaveID = BertsSaveId });
                WaitUntil(static () => !Account.PendingConnection);
                Step(5);
                var row = WaitFor(ProviderConnector.LoadAsync("ANNA"))!;
                Assert.True(row.SaveID == BertsSaveId || row.Others.Contains(BertsSaveId) || otherHospital?.SaveID == BertsSaveId);
                if (Account.IsGameCenterConnected) Account.Disconnect(SocialServiceType.GooglePlayGames, SocialEntryPoint.Settings);
                WaitUntil(static () => !Account.PendingConnection);
                return 0;
            });
    }

    /// <summary>A player who declines to sign in needs no message, but a player whose sign-in took too long does.</summary>
    [Fact]
    public void Only_a_sign_in_cancelled_by_the_player_ends_without_a_message() => RunGame(() =>
    {
        var socialService = (FakeSocialService)OutsideServices.Current.Social.Implementation;
        string? GetMessageAfter(Exception exception)
        {
            socialService.SignInException = exception;
            LinkAccount();
            return MessageController.instance!.lastMessage?.Text;
        }
        Assert.NotEqual(Texts.Get("ACCOUNT/FAILED"), GetMessageAfter(new OperationCanceledException("no")));
        Assert.Equal(Texts.Get("ACCOUNT/FAILED"), GetMessageAfter(new TaskCanceledException("late", new TimeoutException())));
        return 0;
    });

    [Fact]
    public void Achievements_are_sent_to_the_account_when_the_player_looks_at_them() => RunGame(() =>
    {
        var achievement = AllFeatures.Get<AchievementFeature>().Achievements["whats_up_doc"];
        achievement.ChangeProgress(new(achievement.achievementInfo.requiredValues[0]));
        var reports = ((FakeSocialService)OutsideServices.Current.Social.Implementation).AchievementReports;
        AchievementBridge.Instance.OpenList!();
        Step(5);
        Assert.Empty(reports);
        LinkAccount();
        AchievementBridge.Instance.OpenList!();
        Step(5);
        Assert.Equal([100, 100.0 * achievement.progress / achievement.achievementInfo.requiredValues[1]],
            reports.Where(static report => report.Achievement.StartsWith("whats_up_doc")).Select(static report => report.Percent));
        return 0;
    });

    [Fact]
    public void The_reward_for_linking_arrives_even_if_the_program_ended_right_afterwards()
    {
        var initialDiamonds = RunGame(static () =>
        {
            WaitFor(UserConnector.SaveAsync(new UserModel { ID = CognitoEntry.UserID!, SaveID = CognitoEntry.SaveID!, GameCenterID = "ANNA" }));
            Assert.True(WaitFor(SaveSynchronizer.Instance.SaveBeforeRequest()));
            return GameState.Get().Diamonds;
        });
        for (var i = 0; i < 2; i++)
            Assert.Equal(initialDiamonds + 5, RunGame(static () =>
            {
                Step(90);
                return GameState.Get().Diamonds;
            }));
    }

    [Fact]
    public void Only_the_first_link_is_rewarded_with_diamonds()
    {
        RunGame(() =>
        {
            var initialDiamonds = GameState.Get().Diamonds;
            for (var i = 0; i < 2; i++)
            {
                LinkAccount();
                // The reward isn't paid until the player is idle.
                Step(120);
                Assert.Equal(initialDiamonds + 5, GameState.Get().Diamonds);
                Account.Disconnect(SocialServiceType.GooglePlayGames, SocialEntryPoint.Settings);
                WaitUntil(static () => !Account.PendingConnection);
            }
            return 0;
        });
    }

    [Fact]
    public void Players_who_dont_want_to_be_reminded_are_never_invited_again()
    {
        RunGame(static () =>
        {
            WaitUntil(static () => Engine.Current.Ui.Find("Don't remind") is not null);
            ((Button)Engine.Current.Ui.Find("Don't remind")!).Click();
            Step(6);
        });
        Assert.False(RunGame(static () => ConnectFBPopupController.ShouldInvite));
    }
}
