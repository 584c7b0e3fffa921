using Wendmoor.Boxes;
using Wendmoor.Bubbles;
using Wendmoor.Donations;
using Wendmoor.Friendship;
using Wendmoor.Market;
using Wendmoor.Platform.Services;
using Wendmoor.Seasons;
using Wendmoor.TownEvents;
using static Wendmoor.Tests.TaskRunner;

namespace Wendmoor.Tests;

public sealed class ClockChangeTests : IDisposable
{
    const int ClockErrorSeconds = 20 * 3600, Hour = 3600, Day = 86400;

    readonly TestHospital hospital = new();

    public ClockChangeTests()
    {
        CognitoEntry.SaveID = "me";
        GameState.Get().hospitalLevel = 12;
    }

    public void Dispose() => hospital.Dispose();

    static int Now => (int)ServerTime.getTime();

    (int Seconds, Func<bool> IsOver) StartTimer(string timer)
    {
        var map = hospital.Map;
        var player = GameState.Get();
        switch (timer)
        {
            case "weekly play money":
                var store = new PlayMoneyStore();
                decimal GetBalance() => WaitFor(store.GetPurchasePrompt("coins1"))!.Balance;
                var initialBalance = GetBalance();
                return (7 * Day, () => GetBalance() > initialBalance);
            case "booster":
                BoosterManager.Instance.SetBooster(1, duration: Hour, onLoad: false);
                return (Hour, static () => BoosterManager.Instance.BoosterTimeLeft == 0);
            case "courier's box":
                var boxes = new HospitalCasesManager();
                boxes.StartCounting();
                return (boxes.deliveryIntervalSeconds, () => boxes.CanDeliver(tier: 0));
            case "germs":
                var carrier = new SceneObject("Carrier").Add<HospitalCharacterInfo>();
                var roommate = new SceneObject("Other").Add<HospitalCharacterInfo>();
                carrier.AWS_InfectionTime = Hour;
                roommate.GetRoommate = () => carrier;
                roommate.BacteriaGlobalTime = Now;
                return (Hour, () => roommate.GetTimeTillInfection(out _) <= 0);
            case "treasure chest":
                var chests = new SceneObject("Chests", hospital.Root.Object).Add(new TreasureManager());
                chests.Load($"{ServerTime.time.GetUnixServerTime()}");
                return (3 * Hour, () =>
                {
                    chests.OnLoad(map);
                    return chests.Treasure is not null;
                }
                );
            case "season's chest":
                var seasonChests = new GameEventsChestsManager();
                seasonChests.Load(Now, chestsCount: 1);
                return (Hour, () => Now - seasonChests.LastSpawnTime >= Hour);
            case "find of the town":
                var townFinds = new CollectOnMapActivityGlobalEvent { LastGlobalEventChestSpawnTime = Now };
                return (Hour, () => Now - townFinds.LastGlobalEventChestSpawnTime >= Hour);
            case "free bubbles":
                var bubbles = BubbleBoyDataSynchronizer.Instance;
                bubbles.LoadFromString($"0;1;0;1;False;0;0;enabled");
                bubbles.LoadFromString($"{ServerTime.time.GetUnixServerTime() + bubbles.WaitTime};1;0;1;False;0;0;enabled");
                return (bubbles.WaitTime, bubbles.IsFreeEntryAvailable);
            case "present to a friend":
                var gifts = new GiftsSynchronizer();
                var sender = new GiftsSendController(gifts);
                gifts.sendedGifts["anna"] = Now;
                for (var i = 0; i < sender.GetMaxGiftsAmountPerDay(); i++) gifts.giftsCooldownTimers.Add(Now);
                return (Day, () =>
                {
                    gifts.CorrectFutureTimes();
                    return sender.CanSendGiftToFriend("anna");
                }
                );
            case "plea for a patient":
                var helpRequests = new TreatmentRoomHelpSynchronizer();
                helpRequests.AddRequestTime(Now);
                helpRequests.AddNotifiedFriends(Now, ["anna"]);
                return (Hour, () =>
                {
                    helpRequests.RemoveExpired(Now, requestCooldown: Hour, pushCooldown: Hour);
                    return helpRequests.GetRequestCooldownTimers().Count + helpRequests.GetTreatmentRoomPushData().Count == 0;
                }
                );
            case "free look at the board":
                var noticeboard = new Noticeboard();
                WaitFor(noticeboard.GetActualGlobalOffers());
                return (MarketSettings.Current.GlobalOffersBoardIntervalDurationInSeconds, () => WaitFor(noticeboard.GetActualGlobalOffers()));
            case "deal of the day":
                var deals = new DailyDealController();
                deals.Load($"null^{Now}^0");
                return (Day, () => Now - deals.DailyDealStartTime >= Day);
            case "old doctor's shop":
                var shop = new WisePharmacyManager();
                shop.Initialize(new Save { WiseOffers = [], LastRefreshWiseOffers = Now });
                return (6 * Hour, shop.ShouldGenerateOffers);
            case "old doctor's purchase":
                player.LastBuyByWise = Now;
                return (Day, () => Now - player.LastBuyByWise >= Day);
            case "advert on the card":
                player.LastPromotionOfferAdd = player.LastStandardOfferAdd = Now;
                return (Day, () => Now - Math.Max(player.LastPromotionOfferAdd, player.LastStandardOfferAdd) >= Day);
            case "proposed friends":
                player.RandomFriendsTimestamp = Now + BundleManager.RandomFriendsReload();
                return (BundleManager.RandomFriendsReload(), static () => InGameFriendsProvider.SecondsToNewSuggestions == 0);
            default: throw new ArgumentException(timer);
        }
    }

    [Theory]
    [InlineData("weekly play money")]
    [InlineData("booster")]
    [InlineData("courier's box")]
    [InlineData("germs")]
    [InlineData("treasure chest")]
    [InlineData("season's chest")]
    [InlineData("find of the town")]
    [InlineData("free bubbles")]
    [InlineData("present to a friend")]
    [InlineData("plea for a patient")]
    [InlineData("free look at the board")]
    [InlineData("deal of the day")]
    [InlineData("old doctor's shop")]
    [InlineData("old doctor's purchase")]
    [InlineData("advert on the card")]
    [InlineData("proposed friends")]
    public void Timers_last_as_long_as_usual_after_a_wrong_clock_is_corrected(string timer)
    {
        hospital.Clock.UnixSeconds += ClockErrorSeconds;
        var (seconds, isOver) = StartTimer(timer);
        Assert.False(isOver());
        hospital.Clock.UnixSeconds -= ClockErrorSeconds;
        Assert.False(isOver());
        hospital.Clock.UnixSeconds += seconds - 1;
        Assert.False(isOver());
        hospital.Clock.UnixSeconds += 2;
        Assert.True(isOver());
    }

    /// <summary>If the battery of a computer's clock is empty, the clock can be years behind until the computer has fetched the right time.</summary>
    [Theory]
    [InlineData("weekly play money")]
    [InlineData("booster")]
    [InlineData("courier's box")]
    [InlineData("germs")]
    [InlineData("treasure chest")]
    [InlineData("free look at the board")]
    [InlineData("old doctor's shop")]
    public void Timers_survive_a_clock_that_is_years_behind_for_a_moment(string timer)
    {
        var (seconds, isOver) = StartTimer(timer);
        var correctTime = hospital.Clock.Now;
        hospital.Clock.Now = correctTime.AddYears(-10);
        Assert.False(isOver());
        hospital.Clock.Now = correctTime.AddSeconds(seconds - 1);
        Assert.False(isOver());
        hospital.Clock.UnixSeconds += 2;
        Assert.True(isOver());
    }
}
