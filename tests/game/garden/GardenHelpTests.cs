using Wendmoor.Garden;
using Wendmoor.Platform.Services;
using static Wendmoor.Tests.TaskRunner;

namespace Wendmoor.Tests.Garden;

/// <summary>Runs the whole game to test garden patches, especially exhausted soil that friends can restore.</summary>
public sealed class GardenHelpTests : FullGameTest
{
    const string ExhaustedPatch = "BasePlant(0)/0/0/0/fallow", ExhaustedPatchAfterHelp = "BasePlant(0)/0/-1/0/fallow", PatchWaitingForHelp = "BasePlant(0)/0/0/0/waitingForHelp",
        GrowingPatch = "BasePlant(1)/10/2/3/producing";

    static Plantation Garden => AllFeatures.Get<MedicinalGarden>().Garden!;
    static SentGardenHelp SentHelp => AllFeatures.Get<MedicinalGarden>().SentHelp;
    static List<string> LoadRequestedPlaces(string owner) => WaitFor(PlantationManager.GetUserRequests(owner)).ConvertAll(static request => request.PlaceID);
    static List<EPatchState> GetFirstPatchStates(int count) => [.. Garden.OpenPatches.Take(count).Select(static patch => patch.PatchState)];

    static void HelpWithPatchAs(string patch, string playerId)
    {
        var me = CognitoEntry.SaveID;
        CognitoEntry.SaveID = playerId;
        var help = PlantationManager.FullfillHelpRequest(me!, patch);
        CognitoEntry.SaveID = me;
        WaitFor(help);
    }

    static long? RequestHelpAs(string playerId)
    {
        var me = CognitoEntry.SaveID;
        CognitoEntry.SaveID = playerId;
        var request = HelpRequestConnector<HelpRequest>.PostRequest("(0,0)");
        CognitoEntry.SaveID = me;
        WaitFor(request);
        return WaitFor(PlantationManager.GetUserRequests(playerId)).Single().Asked;
    }

    static void LoadPatches(params string[] patches)
    {
        GameState.Get().hospitalLevel = 16;
        Garden.LoadFromStringList([string.Join(';', patches)], new NullableTimePassedObject(), CognitoEntry.SaveID, isVisit: false);
    }

    [Fact]
    public void A_friend_revives_exhausted_soil_only_once_even_if_the_game_is_killed_in_between()
    {
        RunGame(static () =>
        {
            LoadPatches(ExhaustedPatch, ExhaustedPatchAfterHelp, GrowingPatch);
            var patches = Garden.OpenPatches.ToArray();
            Assert.Equal([true, false, false, false], patches.Take(4).Select(static patch => patch.HelpAsk()));
            Assert.False(patches[0].HelpAsk());
            WaitUntil(() => patches[0].PatchState == EPatchState.waitingForHelp);
            WaitUntil(static () => GardenHelp.HaveHelpRequests);
            Assert.Equal(["(0,0)"], LoadRequestedPlaces(CognitoEntry.SaveID!));
            Assert.True(WaitFor(SaveSynchronizer.Instance.SaveBeforeRequest()));
            HelpWithPatchAs("(0,0)", "anna");
            WaitFor(PublicSaveConnector.SaveAsync(new PublicSaveModel { SaveID = "anna", Name = "Willow Hill" }));
        });
        RunGame(static () =>
        {
            WaitUntil(static () => GetFirstPatchStates(count: 1)[0] == EPatchState.producing && !GardenHelp.HaveHelpRequests);
            Assert.Equal("Willow Hill", (Engine.Current.Ui.Find("Helper/Name") as Label)?.Text);
            Assert.Equal((0, "anna"), (Garden.OpenPatches.First().RegrowthLeft, LastHelpersSynchronizer.Instance.SaveToString().First()));
            WaitUntil(static () => LoadRequestedPlaces(CognitoEntry.SaveID!).Count == 0);
            // After the next harvest, friends can't help again, so the soil needs a shovel.
            var patch = Garden.OpenPatches.First();
            patch.AdvanceGrowth(patch.productionTime);
            patch.Collect();
            Assert.Equal((EPatchState.fallow, false), (patch.PatchState, patch.HelpAsk()));
        });
    }

    [Fact]
    public void Patches_that_disagree_with_their_requests_are_corrected_without_losing_a_crop() => RunGame(static () =>
    {
        GameState.Get().hospitalLevel = 16;
        // The patches don't match the requests in the tables. The first one is exhausted, but there is already a request for it. The second is
        // growing again, but its request still exists. The third is exhausted, but a friend has already helped. The fourth is waiting for help,
        // but its request is missing.
        foreach (var patch in (string[])["(0,0)", "(1,0)", "(2,0)", "(9,9)", "nonsense"]) WaitFor(PlantationManager.PostHelpRequest(patch));
        HelpWithPatchAs("(1,0)", "bert");
        HelpWithPatchAs("(2,0)", "bert");
        LoadPatches(ExhaustedPatch, GrowingPatch, ExhaustedPatch, PatchWaitingForHelp);
        WaitUntil(static () =>
            GetFirstPatchStates(count: 4).SequenceEqual([EPatchState.waitingForHelp, EPatchState.producing, EPatchState.producing, EPatchState.fallow]));
        Assert.Equal((new MedicineRef(MedicineType.BasePlant, 1), 2),
            (Garden.OpenPatches.ElementAt(1).GrowingPlant, Garden.OpenPatches.ElementAt(1).RegrowthLeft));
        WaitUntil(static () => LoadRequestedPlaces(CognitoEntry.SaveID!).SequenceEqual(["(0,0)"]));
    });

    [Fact]
    public void A_request_for_help_that_was_not_delivered_can_be_sent_again() => RunGame(static () =>
    {
        LoadPatches(ExhaustedPatch);
        var patch = Garden.OpenPatches.First();
        OutsideServices.Current.Tables.State = ServiceState.Failing;
        Assert.True(patch.HelpAsk());
        Step(60);
        Assert.Equal(EPatchState.fallow, patch.PatchState);
        OutsideServices.Current.Tables.State = ServiceState.Online;
        Assert.True(patch.HelpAsk());
        WaitUntil(() => patch.PatchState == EPatchState.waitingForHelp);
    });

    [Fact]
    public void Only_unlocked_herbs_can_be_sown() => RunGame(static () =>
    {
        LoadPatches("null/0/3/0/empty");
        Garden.OpenPatches.First().ShowHover();
        Step(15);
        Assert.Equal((true, true, false), (HasElement("BasePlant(0)/Hand"), HasElement("BasePlant(1)"), HasElement("BasePlant(1)/Hand")));

        static bool HasElement(string path) => Engine.Current.Ui.Find($"PlantationPatchHover/{path}") is not null;
    });

    [Theory]
    [InlineData("null/0/3/0/empty", EPatchState.producing)]
    [InlineData(ExhaustedPatch, EPatchState.empty)]
    public void The_panel_of_a_patch_closes_when_the_player_has_bought_what_was_missing(string savedPatch, EPatchState nextState) => RunGame(() =>
    {
        LoadPatches(savedPatch);
        GameState.Get().Coins = 0;
        GameState.Get().Diamonds = 50;
        var patch = Garden.OpenPatches.First();
        patch.ShowHover();
        Step(15);
        Assert.False(nextState == EPatchState.producing ? patch.Seed(new MedicineRef(MedicineType.BasePlant, 0)) : patch.Cultivate());
        Step(30);
        ((Button)Engine.Current.Ui.Find("BuyResourcesPopUp/Buy")!).Click();
        Step(30);
        Assert.Equal((nextState, null), (patch.PatchState, UIController.get.ActiveHover));
    });

    [Fact]
    public void No_shovel_is_sold_for_soil_that_a_friend_has_already_revived() => RunGame(static () =>
    {
        LoadPatches(ExhaustedPatch, ExhaustedPatch);
        var patches = Garden.OpenPatches.ToArray();
        var buyPopup = UIController.get.Popup<BuyResourcesPopUp>();
        Assert.True(patches[0].HelpAsk());
        WaitUntil(() => patches[0].PatchState == EPatchState.waitingForHelp);
        Assert.False(patches[0].Cultivate());
        Step(30);
        Assert.True(buyPopup.IsVisible);
        HelpWithPatchAs("(0,0)", "anna");
        // Sending a request also fetches any help that has arrived.
        Assert.True(patches[1].HelpAsk());
        WaitUntil(() => patches[0].PatchState == EPatchState.producing);
        Step(30);
        Assert.False(buyPopup.IsVisible);
    });

    [Fact]
    public void A_request_whose_answer_is_lost_and_a_friends_help_are_soon_found_in_the_tables() => RunGame(static () =>
    {
        LoadPatches(ExhaustedPatch);
        Step(30);
        OutsideServices.Current.Tables.State = ServiceState.Mute;
        Assert.True(Garden.OpenPatches.First().HelpAsk());
        Step(30);
        Assert.Equal(EPatchState.fallow, GetFirstPatchStates(count: 1)[0]);
        OutsideServices.Current.Tables.State = ServiceState.Online;
        WaitUntil(static () => GetFirstPatchStates(count: 1)[0] == EPatchState.waitingForHelp);
        HelpWithPatchAs("(0,0)", "anna");
        WaitUntil(static () => GetFirstPatchStates(count: 1)[0] == EPatchState.producing);
    });

    [Theory]
    [InlineData(ServiceState.Online)]
    // The help is stored, but the confirmation is lost.
    [InlineData(ServiceState.Mute)]
    public void A_visitor_who_helps_a_neighbour_is_paid_once(ServiceState state) => RunGame(() =>
    {
        var player = GameState.Get();
        player.hospitalLevel = 16;
        // After the neighbours have been simulated for the first time, at least one of them needs help.
        WaitFor(Neighbours.NeighbourSimulation.SimulateMissedPeriod());
        var host = Neighbours.NeighbourProfiles.All.First(static neighbour => LoadRequestedPlaces(neighbour.id).Count > 0).id;
        var places = LoadRequestedPlaces(host);
        Assert.True(VisitingController.Instance.TryVisit(host, VisitingEntryPoint.Friends));
        WaitUntil(static () => !VisitingController.Instance.VisitingScheduled);
        WaitUntil(static () => Garden.IsVisited && Garden.OpenPatches.Any(static patch => patch.PatchState == EPatchState.waitingForHelp));
        Assert.Equal(places.Order(),
            Garden.OpenPatches.Where(static patch => patch.PatchState == EPatchState.waitingForHelp).Select(static patch => patch.PlaceID).Order());
        var patch = Garden.OpenPatches.First(static patch => patch.PatchState == EPatchState.waitingForHelp);
        var initialExperience = player.GetExperienceAmount();
        var initialHelps = player.HelpsCounter;
        var records = new List<Save>();
        SaveSynchronizer.Instance.RecordStoredOnDevice += records.Add;
        OutsideServices.Current.Tables.State = state;
        patch.HandleTap();
        patch.HandleTap();
        Step(30);
        OutsideServices.Current.Tables.State = ServiceState.Online;
        patch.HandleTap();
        WaitUntil(() => patch.PatchState == EPatchState.producing);
        Step(10);
        patch.HandleTap();
        Step(30);
        Assert.Equal((initialExperience + PlantationPatch.ExpForGardenHelp, initialHelps + 1), (player.GetExperienceAmount(), player.HelpsCounter));
        Assert.Contains(WaitFor(PlantationManager.GetUserRequests(host)), row => row.PlaceID == patch.PlaceID && row.ByWhom == CognitoEntry.SaveID);
        // Each save contains either the help that hasn't been confirmed yet or the reward for it, but never both.
        Assert.Equal([(1, initialHelps), (0, initialHelps + 1)],
            records.Select(static record => (record.SentGardenHelp.Count, record.HelpsCounter)).Distinct());
    });

    [Theory]
    // The help is stored, but the program ends before the confirmation arrives.
    [InlineData(ServiceState.Mute, true)]
    // The same, but the owner of the patch asks for help again in the meantime.
    [InlineData(ServiceState.Mute, true, true)]
    // The program ends before the help is stored.
    [InlineData(ServiceState.Slow, false)]
    public void Help_is_paid_only_once_even_if_the_game_is_killed_before_the_answer(ServiceState state, bool isHelped, bool isAskedAgain = false)
    {
        const string Host = "orchid-palace";
        var clock = new TestClock();
        var initialExperience = 0;
        var initialHelps = 0;
        RunGame(() =>
        {
            GameState.Get().hospitalLevel = 16;
            var requestTime = RequestHelpAs(Host);
            WaitFor(Neighbours.NeighbourSimulation.SimulateMissedPeriod());
            initialExperience = GameState.Get().GetExperienceAmount();
            initialHelps = GameState.Get().HelpsCounter;
            OutsideServices.Current.Tables.State = state;
            Assert.True(SentHelp.HelpWithPatch(Host, "(0,0)", requestTime));
            Step(30);
            Assert.Single(SentHelp.SaveToStringList());
            if (!isAskedAgain) return;
            OutsideServices.Current.Tables.State = ServiceState.Online;
            clock.UnixSeconds++;
            Assert.NotEqual(requestTime, RequestHelpAs(Host));
        }, clock);
        // While the player is away, somebody else answers the request if it is still open.
        clock.UnixSeconds += 3 * 86400;
        for (var i = 0; i < 2; i++) RunGame(() =>
        {
            WaitUntil(static () => SentHelp.SaveToStringList().Count == 0);
            Assert.Equal(isHelped ? (initialExperience + PlantationPatch.ExpForGardenHelp, initialHelps + 1) : (initialExperience, initialHelps),
                (GameState.Get().GetExperienceAmount(), GameState.Get().HelpsCounter));
            Assert.True(WaitFor(SaveSynchronizer.Instance.SaveBeforeRequest()));
        }, clock);
    }

    [Fact]
    public void Every_save_contains_either_the_price_or_the_seed_and_each_crop_only_once() => RunGame(static () =>
    {
        LoadPatches("null/0/3/0/empty");
        var player = GameState.Get();
        var patch = Garden.OpenPatches.First();
        var herb = new MedicineRef(MedicineType.BasePlant, 0);
        player.AddResource(ResourceType.Coin, 50, EconomySource.DebugCheats, updateCounter: false);
        var coins = player.GetCoinAmount();
        var price = PlantationPatch.GetSeedPrice((BasePlantInfo)herb.Entry);
        var records = new List<Save>();
        SaveSynchronizer.Instance.RecordStoredOnDevice += records.Add;
        // This listener requests a save while the harvest is being stored. The save must contain all of the harvest's effects or none of them.
        NotificationCenter.Instance.MedicineExistInStorage.Notification += static _ => SaveSynchronizer.Instance.InstantSave();
        SaveSynchronizer.Instance.InstantSave();
        Step(5);
        Assert.True(patch.Seed(herb));
        SaveSynchronizer.Instance.InstantSave();
        Step(5);
        patch.AdvanceGrowth(patch.productionTime);
        patch.Collect();
        Step(30);
        var states = records.Select(record => (Coins: record.CoinAmount, IsSown: record.Plantation![0].StartsWith("BasePlant", StringComparison.Ordinal),
            Harvests: 3 - int.Parse(record.Plantation[0].Split('/')[2]), Herbs: record.Elixirs.Contains("1400+3"))).Distinct();
        Assert.Equal([(coins, false, 0, false), (coins - price, true, 0, false), (coins - price, true, 1, true)], states);
    });
}
