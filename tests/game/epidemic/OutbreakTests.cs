using System.Reflection;
using Wendmoor.Epidemic;
using Wendmoor.Neighbours;
using Wendmoor.Platform.Services;
using static Wendmoor.Tests.TaskRunner;

namespace Wendmoor.Tests.Epidemic;

public sealed class OutbreakTests : FullGameTest
{
    // A saved outbreak with two boxes for elixirs and one for syrup, as in a hospital of level 19.
    static readonly string[] savedOutbreak = ["Enabled", "43200", "True", "True", "50000", "0!2!12!19", "3", "0!0!2!9!10!False!False!!False",
        "2!1!3!18!18!False!False!!False", "12!2!1!23!24!False!False!!False"];

    static EpidemicCentre Centre => AllFeatures.Get<EpidemicCentre>();
    static EpidemyObjectController CentreBuilding => Centre.Building!;
    static Epidemy Epidemy => CentreBuilding.Epidemy;
    static GameState Player => GameState.Get();
    static List<PackageHelpRequest> LoadRequests(string owner) => WaitFor(HelpRequestConnector<PackageHelpRequest>.GetRequests(owner));

    static void LoadOutbreak(params IReadOnlyList<string> lines)
    {
        Player.hospitalLevel = 19;
        CentreBuilding.LoadEpidemyDataFromString(lines, new NullableTimePassedObject());
        Centre.PackageHelp.StartChecks();
    }

    static T RunAs<T>(string playerId, Func<T> action)
    {
        var me = CognitoEntry.SaveID;
        CognitoEntry.SaveID = playerId;
        try { return action(); }
        finally { CognitoEntry.SaveID = me; }
    }

    static void PackBoxAs(string playerId, string boxId)
    {
        var me = CognitoEntry.SaveID!;
        Assert.True(WaitFor(RunAs(playerId, () => HelpRequestConnector<PackageHelpRequest>.MarkAsHelped(me, boxId))));
    }

    [Fact]
    public void Damaged_parts_of_the_record_are_reset_and_nobody_pays_for_the_building_twice() => RunGame(static () =>
    {
        LoadOutbreak(savedOutbreak);
        Assert.Equal(savedOutbreak, CentreBuilding.SaveEpidemyDataToString());
        foreach (var damage in (string[])["", "nonsense", "-1", "99!99", "1e300", "!!!!!!!!"])
            for (var line = 0; line < savedOutbreak.Length; line++)
            {
                List<string> damagedOutbreak = [.. savedOutbreak];
                damagedOutbreak[line] = damage;
                LoadOutbreak(damagedOutbreak);
                var saved = CentreBuilding.SaveEpidemyDataToString();
                Assert.Equal((EExternalHouseState.enabled, "True"), (CentreBuilding.ExternalHouseState, saved[2]));
                // The repaired text can be read again.
                LoadOutbreak(saved);
                Assert.Equal(saved, CentreBuilding.SaveEpidemyDataToString());
                Assert.InRange(Epidemy.TimeTillOutbreak + Epidemy.TimeTillEpidemyEnd, 1, 200000);
            }
        foreach (var length in Enumerable.Range(3, savedOutbreak.Length - 3))
        {
            LoadOutbreak(savedOutbreak[..length]);
            Assert.True(CentreBuilding.IsOpened);
        }
        // The other boxes are kept if one can't be read.
        LoadOutbreak([.. savedOutbreak[..7], "nonsense", .. savedOutbreak[8..]]);
        Assert.Equal(savedOutbreak[8..], CentreBuilding.SaveEpidemyDataToString()[7..]);
        // At this level, a centre that was saved as disabled can be renovated.
        LoadOutbreak("Disabled", "0", "False", "False", "0");
        Assert.Equal(EExternalHouseState.waitingForRenew, CentreBuilding.ExternalHouseState);
    });

    [Fact]
    public void Each_packed_box_pays_at_once_and_all_of_them_together_bring_a_prize() => RunGame(static () =>
    {
        LoadOutbreak(savedOutbreak);
        Player.AddResource(new MedicineRef(MedicineType.BaseElixir, 0), 4, canExceedLimit: true, EconomySource.DebugCheats);
        var coins = Player.GetCoinAmount();
        var records = new List<Save>();
        SaveSynchronizer.Instance.RecordStoredOnDevice += records.Add;
        // This listener requests a save in the middle of the payment. The save must contain both the packed box and its reward, or neither.
        NotificationCenter.Instance.ResourceAmountChanged.Notification += static _ => SaveSynchronizer.Instance.InstantSave();
        Assert.False(Epidemy.ForceEpidemyEnd());
        Assert.True(Epidemy.PutMedicineIntoBox(Epidemy.Packages[0]));
        Assert.False(Epidemy.PutMedicineIntoBox(Epidemy.Packages[0]));
        Assert.False(Epidemy.PutMedicineIntoBox(Epidemy.Packages[2]));
        Assert.Equal((coins + 9, 2), (Player.GetCoinAmount(), Player.GetCureCount(new(MedicineType.BaseElixir, 0))));
        Step(5);
        Assert.All(records, record => Assert.Equal(record.CoinAmount > coins, record.EpidemyData![7].Contains("True")));
        LoadOutbreak([.. savedOutbreak[..7], .. savedOutbreak[7..].Select(static box => box.Replace("False!False!!", "False!True!!"))]);
        var diamonds = Player.Diamonds;
        Assert.True(Epidemy.ForceEpidemyEnd());
        Assert.False(Epidemy.ForceEpidemyEnd());
        Assert.Equal((diamonds + 2, false), (Player.Diamonds, Epidemy.Outbreak));
    });

    [Fact]
    public void The_next_outbreak_is_announced_and_begins_by_itself_or_for_diamonds() => RunGame(static () =>
    {
        LoadOutbreak([.. savedOutbreak[..3], "False", "9000", savedOutbreak[5]]);
        Player.SetDiamondAmount(500);
        CentreBuilding.Clicked();
        Step(30);
        Assert.NotNull(Engine.Current.Ui.Find("EpidemyOffPopUpController/Medicine 3/Medicine"));
        ((Button)Engine.Current.Ui.Find("EpidemyOffPopUpController/Now")!).Clicked!();
        Assert.Equal((true, 3, true), (Epidemy.Outbreak, Epidemy.Packages.Count, Player.Diamonds < 500));
        // A helicopter brings the chest.
        WaitUntil(static () => AreaMapController.Map!.GetBuilding<EpidemyHelicopter>()!.Object.Find("Chest")!.Active);
        Epidemy.StopEpidemy(secondsUntilNext: 1);
        WaitUntil(static () => Epidemy.Outbreak);
    });

    [Fact]
    public void An_outbreak_that_begins_between_two_taps_costs_nothing_and_keeps_its_boxes() => RunGame(static () =>
    {
        LoadOutbreak(savedOutbreak);
        Epidemy.StopEpidemy(secondsUntilNext: 20_000);
        WaitUntil(static () => !Epidemy.IsHelicopterInAction);
        DiamondTransactionController.Instance.ToggleSystem(true);
        Player.SetDiamondAmount(500);
        var popup = UIController.get.Popup<EpidemyOffPopUpController>();
        popup.Open(Epidemy);
        Step(2);
        popup.ButtonGetNow();
        Epidemy.StartEpidemy(Epidemy.EpidemyEndTime, useHeli: false);
        var boxes = Epidemy.Packages.ToArray();
        popup.ButtonGetNow();
        Assert.Equal(500, Player.Diamonds);
        Assert.Equal(boxes, Epidemy.Packages);
    });

    [Fact]
    public void The_cycle_goes_on_even_if_the_game_is_closed_while_the_helicopter_flies()
    {
        var start = new DateTimeOffset(2026, 3, 2, 9, 0, 0, TimeSpan.Zero);
        RunGame(static () =>
        {
            LoadOutbreak([.. savedOutbreak[..4], "1", .. savedOutbreak[5..]]);
            WaitUntil(static () => Epidemy.IsHelicopterInAction);
            Assert.False(Epidemy.Outbreak);
            Assert.True(WaitFor(SaveSynchronizer.Instance.SaveBeforeRequest()));
        }, new TestClock { Now = start });
        RunGame(static () =>
        {
            Assert.Equal((true, false, false), (CentreBuilding.IsOpened, Epidemy.Outbreak, Epidemy.IsHelicopterInAction));
            var timeBefore = Epidemy.TimeTillOutbreak;
            Step(300);
            Assert.InRange(timeBefore - Epidemy.TimeTillOutbreak, 9.9, 10.1);
            // For about ten days, the player returns every seven hours.
            var phases = new HashSet<bool>();
            for (var i = 0; i < 34; i++)
            {
                Epidemy.CatchUp(new Absence(seconds: 7 * 3600));
                phases.Add(Epidemy.Outbreak);
                var secondsLeft = Epidemy.Outbreak ? Epidemy.TimeTillEpidemyEnd : Epidemy.TimeTillOutbreak;
                Step(60);
                Assert.NotEqual(secondsLeft, Epidemy.Outbreak ? Epidemy.TimeTillEpidemyEnd : Epidemy.TimeTillOutbreak);
            }
            Assert.Equal(2, phases.Count);
        }, new TestClock { Now = start.AddHours(1) });
    }

    [Fact]
    public void Each_outbreak_restores_all_requests_for_help_even_if_it_began_while_nobody_played() => RunGame(static () =>
    {
        Player.hospitalLevel = 19;
        string[] outbreakWithOneHelp = [.. savedOutbreak[..6], "1", .. savedOutbreak[7..]];
        foreach (var (secondsAway, expectedHelps) in new[] { (10, 1), (50000 + Epidemy.EpidemyOutbreakTime + 10, Epidemy.MaxHelps) })
        {
            CentreBuilding.LoadEpidemyDataFromString(outbreakWithOneHelp, new Absence(secondsAway));
            Assert.Equal((true, expectedHelps), (Epidemy.Outbreak, Epidemy.HelpsCounter));
        }
    });

    sealed class Absence(long seconds) : TimePassedObject(hospitalSaveTime: 0, maternitySaveTime: 0)
    {
        public override long GetSaveTime() => 0;
        public override long GetTimePassed() => seconds;
    }

    [Fact]
    public void Friends_pack_the_requested_boxes_and_late_help_is_paid_by_the_boxes_of_its_outbreak()
    {
        var coins = 0;
        RunGame(() =>
        {
            LoadOutbreak(savedOutbreak);
            Assert.Equal([true, true, true, false],
                new[] { 0, 1, 2, 1 }.Select(static box => Centre.PackageHelp.AskForHelpWithCollectingMedicine(Epidemy.Packages[box])));
            WaitUntil(static () => LoadRequests(CognitoEntry.SaveID!).Count == 3 && Centre.PackageHelp.HasAnyHelpRequest);
            WaitUntil(static () => WaitFor(PublicSaveConnector.LoadAsync(CognitoEntry.SaveID!)) is { EpidemyHelp: true });
            PackBoxAs("anna", "0");
            Centre.PackageHelp.RefreshRequests();
            WaitUntil(static () => Epidemy.Packages[0].IsPackageFinished && LoadRequests(CognitoEntry.SaveID!).Count == 2);
            Assert.Equal(("anna", "anna"), (Epidemy.Packages[0].HelpedByWhom, LastHelpersSynchronizer.Instance.SaveToString().First()));
            Assert.True(WaitFor(SaveSynchronizer.Instance.SaveBeforeRequest()));
            PackBoxAs("bert", "2");
            // The outbreak ends while all requests to the cloud tables fail. Then the game is killed.
            OutsideServices.Current.Tables.State = ServiceState.Failing;
            Epidemy.StopEpidemy(secondsUntilNext: 5);
            Step(30);
            SaveSynchronizer.Instance.SaveGameState();
            Step(30);
            coins = Player.GetCoinAmount();
        });
        for (var i = 0; i < 2; i++) RunGame(() =>
        {
            WaitUntil(static () => LoadRequests(CognitoEntry.SaveID!).Count == 0);
            WaitUntil(static () => Centre.PackageHelp.SaveToStringList().Count == 0);
            Assert.Equal("bert", LastHelpersSynchronizer.Instance.SaveToString().First());
            Assert.False(Centre.PackageHelp.HasAnyHelpRequest);
            Assert.Equal(coins + 23, Player.GetCoinAmount());
        });
    }

    [Fact]
    public void News_of_an_outbreak_that_ended_during_an_absence_includes_the_boxes_of_friends() => RunGame(static () =>
    {
        LoadOutbreak(savedOutbreak);
        Assert.True(Centre.PackageHelp.AskForHelpWithCollectingMedicine(Epidemy.Packages[0]));
        WaitUntil(static () => Centre.PackageHelp.HasAnyHelpRequest);
        PackBoxAs("anna", "0");
        var display = DispatchProxy.Create<IPlayerDisplay, MessageRecorder>();
        var news = Texts.Get("EPIDEMIC/OVER", Epidemy.PlaceName);
        BaseGameState.Display = display;
        Epidemy.CatchUp(new Absence(seconds: 60_000));
        WaitUntil(() => ((MessageRecorder)display).Messages.Count == 2);
        Assert.Equal(news, ((MessageRecorder)display).Messages[^1]);
    });

    /// <summary>A screen that only remembers the news that it was asked to show.</summary>
    public class MessageRecorder : DispatchProxy
    {
        public List<string> Messages { get; } = [];

        protected override object? Invoke(MethodInfo? method, object?[]? arguments)
        {
            if (method!.Name == nameof(IPlayerDisplay.QueueNews)) Messages.Add((string)arguments![0]!);
            return method.ReturnType == typeof(bool) ? false : null;
        }
    }

    [Fact]
    public void A_request_for_help_that_was_not_delivered_can_be_sent_again() => RunGame(static () =>
    {
        LoadOutbreak(savedOutbreak);
        OutsideServices.Current.Tables.State = ServiceState.Failing;
        Assert.True(Centre.PackageHelp.AskForHelpWithCollectingMedicine(Epidemy.Packages[1]));
        WaitUntil(static () => !Epidemy.Packages[1].IsHelpRequested);
        Assert.Equal(3, Epidemy.HelpsCounter);
        OutsideServices.Current.Tables.State = ServiceState.Online;
        Assert.True(Centre.PackageHelp.AskForHelpWithCollectingMedicine(Epidemy.Packages[1]));
        WaitUntil(static () => LoadRequests(CognitoEntry.SaveID!).Count == 1);
        Assert.Equal(2, Epidemy.HelpsCounter);
    });

    [Theory]
    [InlineData(ServiceState.Online, 1)]
    [InlineData(ServiceState.Failing, 0)]
    public void A_request_for_help_may_have_to_wait_until_the_hospital_is_closed(ServiceState laterState, int requestCount) => RunGame(() =>
    {
        List<LogLine> log = [];
        Log.SetAsyncContextListener(log.Add);
        LoadOutbreak(savedOutbreak);
        var help = Centre.PackageHelp;
        OutsideServices.Current.Tables.State = ServiceState.Slow;
        UIController.get.Popup<EpidemyOnPopUpController>().Open(Epidemy);
        static Button? FindBox() => Engine.Current.Ui.Find("EpidemyOnPopUpController/Box 1/Press") as Button;
        WaitUntil(static () => FindBox() is not null);
        // The popup now shows the player's stock of a medicine, which doesn't exist any more after the hospital has been closed.
        FindBox()!.Click();
        Assert.True(help.AskForHelpWithCollectingMedicine(Epidemy.Packages[1]));
        OutsideServices.Current.Version.State = ServiceState.Slow;
        LoadingGame.Restart();
        WaitUntil(static () => BaseGameState.Current is null);
        OutsideServices.Current.Tables.State = laterState;
        WaitUntil(() => !help.IsBusy);
        Assert.Null(BaseGameState.Current);
        Log.SetAsyncContextListener(null);
        Assert.DoesNotContain(log, static line => line.Level == LogLevel.Error);
        OutsideServices.Current.Tables.State = ServiceState.Online;
        Assert.Equal(requestCount, LoadRequests(CognitoEntry.SaveID!).Count);
    });

    [Fact]
    public void Friends_can_be_asked_even_after_a_failed_refresh() => RunGame(static () =>
    {
        LoadOutbreak(savedOutbreak);
        Epidemy.Packages.Add(null!);
        Centre.PackageHelp.RefreshRequests();
        Step(30);
        Epidemy.Packages.Remove(null!);
        Assert.True(Centre.PackageHelp.AskForHelpWithCollectingMedicine(Epidemy.Packages[1]));
        WaitUntil(static () => LoadRequests(CognitoEntry.SaveID!).Count == 1);
    });

    [Theory]
    [InlineData(ServiceState.Online, true)]
    [InlineData(ServiceState.Failing, false)]
    // The help is stored, but the confirmation is lost. In the last case, the host asks for help with this box again in the meantime.
    [InlineData(ServiceState.Mute, true)]
    [InlineData(ServiceState.Mute, true, true)]
    public void A_visitor_who_packs_a_box_is_paid_or_gets_the_medicine_back(ServiceState state, bool isPacked, bool isAskedAgain = false) => RunGame(() =>
    {
        LoadOutbreak(savedOutbreak);
        Assert.True(Centre.PackageHelp.AskForHelpWithCollectingMedicine(Epidemy.Packages[1]));
        WaitUntil(static () => Centre.PackageHelp.HasAnyHelpRequest);
        WaitFor(Wendmoor.Neighbours.NeighbourSimulation.SimulateMissedPeriod());
        // The simulation of the neighbours is stopped, because it could change the host's requests during the test.
        Routines.StopTagged(AllFeatures.Get<Wendmoor.Neighbours.NeighbourSimulation>());
        var host = Wendmoor.Neighbours.NeighbourProfiles.All.First(static neighbour => LoadRequests(neighbour.id).Exists(static request => !request.helped)).id;
        Assert.True(VisitingController.Instance.TryVisit(host, VisitingEntryPoint.Friends));
        WaitUntil(static () => !VisitingController.Instance.VisitingScheduled && VisitingController.Visiting);
        WaitUntil(static () => CentreBuilding.IsOpened && Epidemy.Packages.Exists(static box => box.HasOpenRequest));
        WaitUntil(HasHelpButton);
        var box = Epidemy.Packages.Find(static box => box.HasOpenRequest)!;
        Player.AddResource(box.Medicine!.reference, box.Amount, canExceedLimit: true, EconomySource.DebugCheats);
        var coins = Player.GetCoinAmount();
        var medicineCount = Player.GetCureCount(box.Medicine.reference);
        OutsideServices.Current.Tables.State = state;
        Assert.True(Centre.SentPackages.HelpWithPackage(host, box));
        Assert.False(Centre.SentPackages.HelpWithPackage(host, box));
        Assert.Equal(medicineCount - box.Amount, Player.GetCureCount(box.Medicine.reference));
        Step(60);
        OutsideServices.Current.Tables.State = ServiceState.Online;
        if (isAskedAgain) WaitFor(RunAs(host, () => HelpRequestConnector<PackageHelpRequest>.PostRequest(box.BoxID)));
        WaitUntil(static () => Centre.SentPackages.SaveToStringList().Count == 0);
        Assert.Equal((isPacked, isPacked ? coins + box.CoinsReward : coins, isPacked ? medicineCount - box.Amount : medicineCount),
            (box.IsPackageFinished, Player.GetCoinAmount(), Player.GetCureCount(box.Medicine.reference)));
        Assert.Equal(isPacked && !isAskedAgain, LoadRequests(host).Exists(request => request.BoxID == box.BoxID && request.helped));
        Assert.Equal(!isPacked, HasHelpButton());
        Assert.Equal(!isPacked, Centre.SentPackages.HelpWithPackage(host, box));
        // The player's own request for help isn't affected.
        Assert.True(Centre.PackageHelp.HasAnyHelpRequest);
    });

    // Returns whether a button beside the host's name shows that the host needs help with a box.
    static bool HasHelpButton() => AllFeatures.Get<Wendmoor.Social.Friends>().HostBar.Object.Find("Buttons")!.Children
        .Any(static button => button is { Name: "HELP/ASKS_BOX", Active: true });

    [Fact]
    public void Neighbours_ask_only_for_medicines_that_the_player_can_already_make() => RunGame(static () =>
    {
        const int Level = 18;
        WaitFor(PublicSaveConnector.SaveAsync(new PublicSaveModel { SaveID = CognitoEntry.SaveID!, Level = Level }));
        List<string> medicineIndices = [.. NeighbourProfiles.All.Where(static neighbour => neighbour.level >= Level)
            .SelectMany(static neighbour => WaitFor(SaveConnector.LoadAsync(neighbour.id))!.EpidemyData![5].Split('!').Take(3))];
        Assert.InRange(medicineIndices.Distinct().Count(), 10, int.MaxValue);
        Assert.All(medicineIndices, static index => Assert.InRange(AllMedicines.At(int.Parse(index))!.minimumLevel, -2, Level));
    });

    [Fact]
    public void A_friend_who_packed_a_box_can_still_be_thanked_after_a_visit() => RunGame(static () =>
    {
        string[] outbreak = [.. savedOutbreak[..7], "0!0!2!9!10!True!True!anna!False", .. savedOutbreak[8..]];
        var popup = UIController.get.Popup<EpidemyOnPopUpController>();
        LoadOutbreak(outbreak);
        popup.Open(Epidemy);
        Step(30);
        popup.Exit();
        // The return from a visit loads the boxes again.
        LoadOutbreak(outbreak);
        popup.Open(Epidemy);
        Step(30);
        ((Button)popup.Screen.Find("Frame/Sheet/Boxes/Box 0/Helper")!).Clicked!();
        Assert.True(Epidemy.Packages[0].HelperConfirmed);
    });

    [Fact]
    public void Packing_goes_on_after_the_celebration_of_a_level() => RunGame(static () =>
    {
        LoadOutbreak(savedOutbreak);
        var outbreakPopup = UIController.get.Popup<EpidemyOnPopUpController>();
        var levelUpPopup = UIController.get.Popup<LevelUpPopUpController>();
        outbreakPopup.Open(Epidemy);
        Player.LevelUp();
        WaitUntil(() => levelUpPopup.lvlUPOpened);
        Assert.False(outbreakPopup.IsVisible);
        levelUpPopup.ButtonContinue();
        WaitUntil(() => outbreakPopup.IsVisible);
    });
}
