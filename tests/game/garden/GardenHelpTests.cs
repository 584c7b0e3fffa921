using Wendmoor.Garden;
using Wendmoor.Platform.Services;
using static Wendmoor.Tests.Answers;

namespace Wendmoor.Tests.Garden;

/// <summary>Tests exhausted soil, the requests for help with it, and friends who restore it, with the whole game.</summary>
public sealed class GardenHelpTests : PlayedGame
{
    const string Tired = "BasePlant(0)/0/0/0/fallow", VeryTired = "BasePlant(0)/0/-1/0/fallow", Asked = "BasePlant(0)/0/0/0/waitingForHelp",
        Grows = "BasePlant(1)/10/2/3/producing";

    static Plantation Garden => AllFeatures.Of<MedicinalGarden>().Garden!;
    static SentGardenHelp Sent => AllFeatures.Of<MedicinalGarden>().Sent;
    static List<string> PleasOf(string owner) => Answer(PlantationManager.GetUserRequests(owner)).ConvertAll(static plea => plea.PlaceID);
    static List<EPatchState> States(int count) => [.. Garden.Open.Take(count).Select(static patch => patch.PatchState)];

    static void Help(string place, string who)
    {
        var me = CognitoEntry.SaveID;
        CognitoEntry.SaveID = who;
        var help = PlantationManager.FullfillHelpRequest(me!, place);
        CognitoEntry.SaveID = me;
        Answer(help);
    }

    static long? Ask(string who)
    {
        var me = CognitoEntry.SaveID;
        CognitoEntry.SaveID = who;
        var plea = Pleas<HelpRequest>.Ask("(0,0)");
        CognitoEntry.SaveID = me;
        Answer(plea);
        return Answer(PlantationManager.GetUserRequests(who)).Single().Asked;
    }

    static void Plant(params string[] patches)
    {
        GameState.Get().hospitalLevel = 16;
        Garden.LoadFromStringList([string.Join(';', patches)], new NullableTimePassedObject(), CognitoEntry.SaveID, isVisit: false);
    }

    [Fact]
    public void A_friend_revives_exhausted_soil_only_once_even_if_the_game_is_killed_in_between()
    {
        Run(static () =>
        {
            Plant(Tired, VeryTired, Grows);
            var patches = Garden.Open.ToArray();
            Assert.Equal([true, false, false, false], patches.Take(4).Select(static patch => patch.HelpAsk()));
            Assert.False(patches[0].HelpAsk());
            Until(() => patches[0].PatchState == EPatchState.waitingForHelp);
            Until(static () => GardenHelp.HaveHelpRequests);
            Assert.Equal(["(0,0)"], PleasOf(CognitoEntry.SaveID!));
            Assert.True(Answer(SaveSynchronizer.Instance.SaveFirst()));
            Help("(0,0)", "anna");
        });
        Run(static () =>
        {
            Until(static () => States(1)[0] == EPatchState.producing && !GardenHelp.HaveHelpRequests);
            Assert.Equal((0, "anna"), (Garden.Open.First().RegrowthLeft, LastHelpersSynchronizer.Instance.SaveToString().First()));
            Until(static () => PleasOf(CognitoEntry.SaveID!).Count == 0);
            // After the next harvest, friends can't help again, so the soil needs a shovel.
            var patch = Garden.Open.First();
            patch.Grow(patch.productionTime);
            patch.Collect();
            Assert.Equal((EPatchState.fallow, false), (patch.PatchState, patch.HelpAsk()));
        });
    }

    [Fact]
    public void Patches_that_disagree_with_their_requests_are_corrected_without_losing_a_crop() => Run(static () =>
    {
        GameState.Get().hospitalLevel = 16;
        // The patches don't match the requests in the tables. The first one is exhausted, but there is already a request for it. The second is
        // growing again, but its request still exists. The third is exhausted, but a friend has already helped. The fourth is waiting for help,
        // but its request is missing.
        foreach (var place in (string[])["(0,0)", "(1,0)", "(2,0)", "(9,9)", "nonsense"]) Answer(PlantationManager.PostHelpRequest(place));
        Help("(1,0)", "bert");
        Help("(2,0)", "bert");
        Plant(Tired, Grows, Tired, Asked);
        Until(static () => States(4).SequenceEqual([EPatchState.waitingForHelp, EPatchState.producing, EPatchState.producing, EPatchState.fallow]));
        Assert.Equal((new MedicineRef(MedicineType.BasePlant, 1), 2), (Garden.Open.ElementAt(1).GrowingPlant, Garden.Open.ElementAt(1).RegrowthLeft));
        Until(static () => PleasOf(CognitoEntry.SaveID!).SequenceEqual(["(0,0)"]));
    });

    [Fact]
    public void A_request_for_help_that_was_not_delivered_can_be_sent_again() => Run(static () =>
    {
        Plant(Tired);
        var patch = Garden.Open.First();
        OutsideServices.Current.Tables.State = ServiceState.Failing;
        Assert.True(patch.HelpAsk());
        Step(60);
        Assert.Equal(EPatchState.fallow, patch.PatchState);
        OutsideServices.Current.Tables.State = ServiceState.Online;
        Assert.True(patch.HelpAsk());
        Until(() => patch.PatchState == EPatchState.waitingForHelp);
    });

    [Fact]
    public void No_shovel_is_sold_for_soil_that_a_friend_has_already_revived() => Run(static () =>
    {
        Plant(Tired, Tired);
        var (patches, offer) = (Garden.Open.ToArray(), UIController.get.Popup<BuyResourcesPopUp>());
        Assert.True(patches[0].HelpAsk());
        Until(() => patches[0].PatchState == EPatchState.waitingForHelp);
        Assert.False(patches[0].Cultivate());
        Step(30);
        Assert.True(offer.IsVisible);
        Help("(0,0)", "anna");
        // Sending a request also fetches any help that has arrived.
        Assert.True(patches[1].HelpAsk());
        Until(() => patches[0].PatchState == EPatchState.producing);
        Step(30);
        Assert.False(offer.IsVisible);
    });

    [Fact]
    public void A_request_whose_answer_is_lost_is_soon_found_in_the_tables() => Run(static () =>
    {
        Plant(Tired);
        Step(30);
        OutsideServices.Current.Tables.State = ServiceState.Mute;
        Assert.True(Garden.Open.First().HelpAsk());
        Step(30);
        Assert.Equal(EPatchState.fallow, States(1)[0]);
        OutsideServices.Current.Tables.State = ServiceState.Online;
        Until(static () => States(1)[0] == EPatchState.waitingForHelp);
    });

    [Theory]
    [InlineData(ServiceState.Online)]
    // The help is stored, but the confirmation is lost.
    [InlineData(ServiceState.Mute)]
    public void A_visitor_who_helps_a_neighbour_is_paid_once(ServiceState state) => Run(() =>
    {
        var player = GameState.Get();
        player.hospitalLevel = 16;
        // After the neighbours have been simulated for the first time, at least one of them needs help.
        Answer(Neighbours.Neighbourhood.CatchUp());
        var host = Neighbours.Street.Residents.First(static who => PleasOf(who.id).Count > 0).id;
        var places = PleasOf(host);
        Assert.True(VisitingController.Instance.Call(host, VisitingEntryPoint.Friends));
        Until(static () => !VisitingController.Instance.VisitingScheduled);
        Until(static () => Garden.IsVisited && Garden.Open.Any(static patch => patch.PatchState == EPatchState.waitingForHelp));
        Assert.Equal(places.Order(),
            Garden.Open.Where(static patch => patch.PatchState == EPatchState.waitingForHelp).Select(static patch => patch.PlaceID).Order());
        var (patch, exp, helps) =
            (Garden.Open.First(static patch => patch.PatchState == EPatchState.waitingForHelp), player.GetExperienceAmount(), player.HelpsCounter);
        var records = new List<Save>();
        SaveSynchronizer.Instance.Stored += records.Add;
        OutsideServices.Current.Tables.State = state;
        patch.Tap();
        patch.Tap();
        Step(30);
        OutsideServices.Current.Tables.State = ServiceState.Online;
        patch.Tap();
        Until(() => patch.PatchState == EPatchState.producing);
        Step(10);
        patch.Tap();
        Step(30);
        Assert.Equal((exp + PlantationPatch.ExpForGardenHelp, helps + 1), (player.GetExperienceAmount(), player.HelpsCounter));
        Assert.Contains(Answer(PlantationManager.GetUserRequests(host)), row => row.PlaceID == patch.PlaceID && row.ByWhom == CognitoEntry.SaveID);
        // Each save contains either the help that hasn't been confirmed yet or the reward for it, but never both.
        Assert.Equal([(1, helps), (0, helps + 1)], records.Select(static record => (record.SentGardenHelp.Count, record.HelpsCounter)).Distinct());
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
        var (exp, helps) = (0, 0);
        Run(() =>
        {
            GameState.Get().hospitalLevel = 16;
            var asked = Ask("anna");
            (exp, helps) = (GameState.Get().GetExperienceAmount(), GameState.Get().HelpsCounter);
            OutsideServices.Current.Tables.State = state;
            Assert.True(Sent.HelpWithPatch("anna", "(0,0)", asked));
            Step(30);
            Assert.Single(Sent.SaveToStringList());
            if (!isAskedAgain) return;
            OutsideServices.Current.Tables.State = ServiceState.Online;
            Assert.NotEqual(asked, Ask("anna"));
        });
        foreach (var _ in "ab") Run(() =>
        {
            Until(static () => Sent.SaveToStringList().Count == 0);
            Assert.Equal(isHelped ? (exp + PlantationPatch.ExpForGardenHelp, helps + 1) : (exp, helps),
                (GameState.Get().GetExperienceAmount(), GameState.Get().HelpsCounter));
            Assert.True(Answer(SaveSynchronizer.Instance.SaveFirst()));
        });
    }

    [Fact]
    public void Every_save_contains_either_the_price_or_the_seed_and_each_crop_only_once() => Run(static () =>
    {
        Plant("null/0/3/0/empty");
        var (player, patch, herb) = (GameState.Get(), Garden.Open.First(), new MedicineRef(MedicineType.BasePlant, 0));
        player.AddResource(ResourceType.Coin, 50, EconomySource.DebugCheats, updateCounter: false);
        var (coins, price, records) = (player.GetCoinAmount(), PlantationPatch.PriceOf((BasePlantInfo)herb.Entry), new List<Save>());
        SaveSynchronizer.Instance.Stored += records.Add;
        // This listener requests a save while the harvest is being stored. The save must contain all of the harvest's effects or none of them.
        NotificationCenter.Instance.MedicineExistInStorage.Notification += static _ => SaveSynchronizer.Instance.InstantSave();
        SaveSynchronizer.Instance.InstantSave();
        Step(5);
        Assert.True(patch.Seed(herb));
        SaveSynchronizer.Instance.InstantSave();
        Step(5);
        patch.Grow(patch.productionTime);
        patch.Collect();
        Step(30);
        var seen = records.Select(record => (Coins: record.CoinAmount, IsSown: record.Plantation![0].StartsWith("BasePlant", StringComparison.Ordinal),
            Harvests: 3 - int.Parse(record.Plantation[0].Split('/')[2]), Herbs: record.Elixirs.Contains("1400+3"))).Distinct();
        Assert.Equal([(coins, false, 0, false), (coins - price, true, 0, false), (coins - price, true, 1, true)], seen);
    });
}
