using Wendmoor.Friendship;
using Wendmoor.Platform.Services;
using static Wendmoor.Tests.TaskRunner;

namespace Wendmoor.Tests.Friends;

public sealed class GiftTests : FullGameTest
{
    const int CoinsPerGift = 30;

    static GameState Player => GameState.Get();
    static FriendsAndGifts Feature => AllFeatures.Get<FriendsAndGifts>();

    /// <summary>Runs the game with presents that all contain the same number of coins.</summary>
    void RunGameWithCoinGifts(Action action) => RunGame(() =>
    {
        BundleManager.Instance.config!.GiftRewardGeneratorData = $"Coin^100?AdvancedElixir(0)^100?0^{CoinsPerGift}?a^1;b^1;c^1;d^1;e^1";
        action();
        return true;
    });

    static List<GiftModel> LoadGifts() => WaitFor(GiftConnector.QueryAndGetRemainingAsync(CognitoEntry.SaveID!));

    static void SendGifts(int count) =>
        WaitFor(GiftConnector.SaveAsync(
            [.. Enumerable.Range(0, count)
                .Select(static i => GiftModel.Create(i % 2 == 0 ? "anna" : "bert", CognitoEntry.SaveID!, ServerTime.getTime() - 100 + i, i == 1))], []));

    [Fact]
    public void Switching_hospitals_while_the_mailbox_is_read_opens_no_presents_of_the_old_one() => RunGameWithCoinGifts(() =>
    {
        Player.hospitalLevel = 12;
        SendGifts(3);
        var fetching = Feature.Gifts.FetchGifts();
        CognitoEntry.SaveID = "another";
        WaitFor(fetching);
        Assert.Empty(Feature.Gifts.GetGifts());
    });

    [Theory]
    [InlineData(7, "")]
    [InlineData(8, "5")]
    public void Presents_to_send_are_counted_on_the_friends_button_from_level_8(int level, string expected) => RunGameWithCoinGifts(() =>
    {
        Player.hospitalLevel = level;
        WaitFor(Feature.GiftReceiver.CollectAll());
        FriendsDataZipper.InGameFriends = static () => [new InGameFriend("anna")];
        FriendsDataZipper.ZipFbInGameFriends();
        Feature.GiftSender.Initialize();
        Assert.Equal(expected, AllFeatures.Get<Social.Friends>().DrawerBadge.Text);
    });

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Presents_that_came_while_the_player_was_away_are_in_the_mailbox_at_once(bool isHospitalReloaded) => RunGameWithCoinGifts(() =>
    {
        Player.hospitalLevel = 12;
        WaitFor(OtherPlayersSync.Completion);
        Step(120);
        // The player returns, and the neighbours haven't caught up yet. After a short pause, the hospital isn't loaded again.
        OtherPlayersSync.Restart();
        if (isHospitalReloaded) Feature.GiftReceiver.Initialize(isVisiting: false);
        Step(120);
        SendGifts(2);
        OtherPlayersSync.SetCompleted();
        Step(120);
        Assert.Equal(2, Feature.Gifts.GetGifts().Count);
    });

    [Fact]
    public void Presents_that_arrive_while_others_are_opened_wait_and_none_is_opened_twice() => RunGameWithCoinGifts(() =>
    {
        Player.hospitalLevel = 12;
        var coins = Player.Coins;
        SendGifts(2);
        WaitFor(Feature.GiftReceiver.FetchGifts());
        WaitFor(GiftConnector.SaveAsync(GiftModel.Create("carla", CognitoEntry.SaveID!, ServerTime.getTime(), isThankYouGift: false)));
        var fetching = Feature.Gifts.FetchGifts();
        var opening = Feature.GiftReceiver.CollectAll();
        WaitFor(fetching);
        Assert.Equal(2, WaitFor(opening).Count);
        Assert.Single(WaitFor(Feature.GiftReceiver.CollectAll()));
        Assert.Equal(coins + 3 * CoinsPerGift, Player.Coins);
    });

    [Theory]
    [InlineData(ServiceState.Online, 0)]
    [InlineData(ServiceState.Online, 1)]
    [InlineData(ServiceState.Online, 4)]
    [InlineData(ServiceState.Online, 60)]
    [InlineData(ServiceState.Failing, 60)]
    [InlineData(ServiceState.Offline, 60)]
    public void A_present_is_paid_once_whatever_fails_and_whenever_the_game_is_killed(ServiceState tables, int stepsUntilKilled)
    {
        var initialCoins = 0;
        RunGameWithCoinGifts(() =>
        {
            Player.hospitalLevel = 12;
            Assert.True(WaitFor(SaveSynchronizer.Instance.SaveBeforeRequest()));
            initialCoins = Player.Coins;
            SendGifts(3);
            WaitFor(Feature.GiftReceiver.FetchGifts());
            OutsideServices.Current.Tables.State = tables;
            var firstCollection = Feature.GiftReceiver.CollectAll();
            var secondCollection = Feature.GiftReceiver.CollectAll();
            Assert.Equal((3, 0), (WaitFor(firstCollection).Count, WaitFor(secondCollection).Count));
            Assert.Equal((initialCoins + 3 * CoinsPerGift, 0), (Player.Coins, Feature.Gifts.GetGifts().Count));
            Step(stepsUntilKilled);
        });
        RunGameWithCoinGifts(() =>
        {
            WaitFor(Feature.GiftReceiver.FetchGifts());
            // Each present has either been paid out or is still wrapped.
            Assert.Equal(initialCoins + 3 * CoinsPerGift, Player.Coins + Feature.Gifts.GetGifts().Count * CoinsPerGift);
            if (Feature.Gifts.GetGifts().Count > 0) WaitFor(Feature.GiftReceiver.CollectAll());
            for (var i = 0; i < 300 && LoadGifts().Count > 0; i++) Step(1);
            Assert.Equal((initialCoins + 3 * CoinsPerGift, 0), (Player.Coins, LoadGifts().Count));
        });
    }

    [Fact]
    public void Presents_beyond_the_limit_are_discarded_and_the_old_doctor_fills_an_empty_mailbox() => RunGameWithCoinGifts(() =>
    {
        Player.hospitalLevel = 12;
        var coins = Player.Coins;
        Assert.True(Feature.GiftReceiver.WiseGifts.ShouldAddGiftFromWise());
        Assert.Equal(FriendsDataZipper.GetDrWise(), Assert.Single(WaitFor(Feature.GiftReceiver.CollectAll())).From);
        // The old doctor's next present only comes after two days.
        Assert.Empty(WaitFor(Feature.GiftReceiver.CollectAll()));
        SendGifts(7);
        WaitFor(Feature.GiftReceiver.FetchGifts());
        Assert.Equal((7, GiftsMailBoxStandController.MailBoxState.Fill), (Feature.Gifts.GetGifts().Count, Feature.Mailbox.State));
        Assert.Equal(GiftsAPI.MaxGifts, WaitFor(Feature.GiftReceiver.CollectAll()).Count);
        Step(120);
        Assert.Equal((coins + (1 + GiftsAPI.MaxGifts) * CoinsPerGift, 0), (Player.Coins, LoadGifts().Count));
    });

    [Fact]
    public void A_flooded_mailbox_holds_no_more_than_any_other() => RunGameWithCoinGifts(() =>
    {
        Player.hospitalLevel = 12;
        var coins = Player.Coins;
        SendGifts(450);
        WaitFor(Feature.GiftReceiver.FetchGifts());
        Assert.Equal(GiftConnector.MaxPerRequest, Feature.Gifts.GetGifts().Count);
        Assert.Equal(GiftsAPI.MaxGifts, WaitFor(Feature.GiftReceiver.CollectAll()).Count);
        Step(300);
        Assert.Equal(coins + GiftsAPI.MaxGifts * CoinsPerGift, Player.Coins);
        Assert.InRange(LoadGifts().Count, 0, GiftConnector.MaxPerRequest - 1);
    });

    [Fact]
    public void A_present_that_isnt_delivered_doesnt_count_towards_the_daily_limit() => RunGameWithCoinGifts(() =>
    {
        Player.hospitalLevel = 12;
        var sender = Feature.GiftSender;
        sender.Initialize();
        var limit = sender.GetMaxGiftsAmountPerDay();
        var notifications = 0;
        NotificationCenter.Instance.GiftSent.Notification += _ => notifications++;
        OutsideServices.Current.Tables.State = ServiceState.Failing;
        var sending = sender.SendGift("anna");
        Assert.Equal((limit - 1, false), (sender.AvailableGifts, sender.CanSendGiftToFriend("anna")));
        Assert.Throws<ServiceException>(() => WaitFor(sending));
        Assert.Equal((limit, true, 0), (sender.AvailableGifts, sender.CanSendGiftToFriend("anna"), notifications));
        OutsideServices.Current.Tables.State = ServiceState.Online;
        for (var i = 0; i < limit; i++) Assert.True(WaitFor(sender.SendGift($"friend {i}")));
        Assert.Equal((0, false, limit), (sender.AvailableGifts, WaitFor(sender.SendGift("anna")), notifications));
        Assert.InRange(sender.GetDurationInSecondsToNextGift(), 86300, 86400);

        var save = SaveSynchronizer.Instance.UpdateRecord()!;
        save.SendedGifts!.AddRange(["friend 0;5", "nonsense"]);
        var loadedGifts = new GiftsSynchronizer();
        loadedGifts.Load(save);
        Assert.Equal((limit, limit), (loadedGifts.giftsCooldownTimers.Count, loadedGifts.sendedGifts.Count));
    });

    static List<GiftModel> LoadSentGifts() => WaitFor(GiftConnector.QueryAndGetRemainingAsync("anna"));

    /// <summary>If a failure could lead to a second present, players could send any number of them by cutting the connection.</summary>
    [Theory]
    [InlineData(ServiceState.Online, 0)]
    [InlineData(ServiceState.Online, 60)]
    [InlineData(ServiceState.Failing, 60)]
    [InlineData(ServiceState.Mute, 60)]
    [InlineData(ServiceState.Slow, 200)]
    [InlineData(ServiceState.Slow, 320)]
    public void A_friend_gets_one_present_a_day_whatever_fails_and_whenever_the_game_is_killed(ServiceState tables, int stepsUntilKilled)
    {
        var clock = new TestClock();
        RunGame(() =>
        {
            Player.hospitalLevel = 12;
            Assert.True(WaitFor(SaveSynchronizer.Instance.SaveBeforeRequest()));
            OutsideServices.Current.Tables.State = tables;
            _ = Feature.GiftSender.SendGift("anna");
            for (var i = 0; i < stepsUntilKilled; i++)
            {
                // From now on, all answers from the cloud tables are lost, but the present itself is still stored.
                if (i == 200) OutsideServices.Current.Tables.State = ServiceState.Mute;
                Step();
            }
        }, clock);
        for (var run = 0; run < 2; run++)
        {
            clock.Now = clock.Now.AddMinutes(1);
            RunGame(() =>
            {
                if (Feature.GiftSender.CanSendGiftToFriend("anna")) Assert.True(WaitFor(Feature.GiftSender.SendGift("anna")));
                // If the cloud tables haven't confirmed the present yet, the game sends it again.
                Step(400);
                Assert.Single(LoadSentGifts());
            }, clock);
        }
    }

    [Fact]
    public void Presents_without_a_sender_take_no_place() => RunGameWithCoinGifts(() =>
    {
        Player.hospitalLevel = 12;
        GiftModel[] senderlessGifts = [.. Enumerable.Range(0, 150).Select(static i => new GiftModel { TargetSaveID = CognitoEntry.SaveID!, ID = $"{1000 + i}" })];
        foreach (var batch in senderlessGifts.Chunk(25)) WaitFor(GiftConnector.SaveAsync(batch, []));
        WaitFor(GiftConnector.SaveAsync([.. senderlessGifts.Take(9).Select(static row => new GiftModel { TargetSaveID = "anna", ID = row.ID })], []));
        SendGifts(2);
        WaitFor(Feature.GiftReceiver.FetchGifts());
        Assert.Equal((2, 2), (Feature.Gifts.GetGifts().Count, LoadGifts().Count));
        Assert.True(WaitFor(Feature.GiftSender.SendGift("anna")));
        Assert.Single(LoadSentGifts(), static row => row.SaveID is not null);
    });

    [Fact]
    public void Rewards_that_a_player_cannot_use_yet_leave_their_share_to_the_others()
    {
        using var game = new TestEngine(level: 6);
        var data =
            GiftRewardGeneratorData.Parse("Diamond^20;Coin^40;Shovel^20;PositiveEnergy^20?AdvancedElixir(0)^60;Extract(2)^40?0.5^22?a^1;b^2;c^1;d^1;e^3");
        Assert.Equal([(GiftRewardType.Coin, 61), (GiftRewardType.Diamond, 39)], data.GetRewardProbabilityMap());
        Assert.Equal(100, Assert.Single(data.GetMixtureProbabilityMap()).Weight);
        foreach (var (level, coins) in new[] { (6, 25), (17, 31), (99, 50) })
        {
            game.Player.hospitalLevel = level;
            Assert.Equal(coins, new GiftRewardGenerator(data).GoldAmountBasedOnLevel());
        }
        foreach (var invalidText in new[] { "", "Coin^100", "Coin^1?Nothing(0)^1?1^1?a^1;b^1;c^1;d^1;e^1",
            "Coin^1;Coin^2?AdvancedElixir(0)^1?1^1?a^1;b^1;c^1;d^1;e^1", "Coin^1?AdvancedElixir(0)^1?1^1?a^1" })
            Assert.ThrowsAny<FormatException>(() => GiftRewardGeneratorData.Parse(invalidText));
        // Presents are never empty, whatever the configuration contains.
        foreach (var invalidText in new[] { "Coin", "Coin^99999999999?AdvancedElixir(0)^1?1^1?a^1;b^1;c^1;d^1;e^1" })
        {
            BundleManager.Instance.config = new ConfigModel { GiftRewardGeneratorData = invalidText };
            var defaultData = GiftRewardGeneratorData.Read();
            Assert.Equal((1, 100, 100), (game.CountAndClearErrors(), defaultData.rewardProbabilityMap.Sum(static entry => entry.Weight),
                defaultData.mixtureProbabilityMap.Sum(static entry => entry.Weight)));
        }
    }

    [Fact]
    public void Each_kind_of_present_comes_as_often_as_its_share_says()
    {
        using var game = new TestEngine(level: 20);
        var data = GiftRewardGeneratorData.Read();
        var generator = new GiftRewardGenerator(data);
        var presents = Enumerable.Range(0, 1000).Select(_ => generator.GenerateReward().rewardType).ToList();
        foreach (var (kind, percentage) in data.GetRewardProbabilityMap())
            Assert.InRange(presents.Count(present => present == kind), 10 * percentage - 50, 10 * percentage + 50);
    }

    [Fact]
    public void Presents_grow_with_the_level_of_the_hospital()
    {
        using var game = new TestEngine(level: 6);
        var data = GiftRewardGeneratorData.Read();
        for (; game.Player.hospitalLevel <= 52; game.Player.hospitalLevel++)
        {
            var medicines = data.GetMixtureProbabilityMap();
            Assert.Equal(100, medicines.Sum(static entry => entry.Weight));
            Assert.InRange(medicines.Max(static entry => entry.Weight), 1, 50);
            Assert.InRange(medicines.Max(static entry => entry.Kind.Entry.minimumLevel), game.Player.hospitalLevel - 10, game.Player.hospitalLevel);
        }
    }
}
