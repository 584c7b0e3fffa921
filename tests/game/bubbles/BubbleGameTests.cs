using Wendmoor.Bubbles;

namespace Wendmoor.Tests.Bubbles;

public sealed class BubbleGameTests : IDisposable
{
    sealed class FakeTransactionMaker : IDiamondTransactionMaker
    {
        readonly Guid id = IDiamondTransactionMaker.NewID();
        public void InitializeID() { }
        public Guid GetID() => id;
        public void EraseID() { }
    }

    readonly TestClock clock = new();
    readonly Engine engine;
    readonly GameState player;
    readonly BubbleBoyFeature feature = new();

    public BubbleGameTests()
    {
        engine = new Engine(clock);
        player = new SceneObject("Player").Add<GameState>();
        player.hospitalLevel = 12;
        player.Coins = 1000;
        player.Diamonds = 20;
        CognitoEntry.UserID = "eu:somebody";
    }

    public void Dispose() => engine.Dispose();

    static BubbleBoyDataSynchronizer Synchronizer => BubbleBoyDataSynchronizer.Instance;
    static BubbleBoyDatabase Database => BubbleBoyDatabase.Current;
    static IReadOnlyList<BubbleBoyReward> CreateBoard() => new BubbleBoyMinigameController(Database, Synchronizer).GenerateMinigame();

    BubbleGame StartGame()
    {
        BubbleGame? startedGame = null;
        feature.StartGame(static () => true, game => startedGame = game);
        return startedGame ?? throw new InvalidOperationException("No game has begun.");
    }

    static BubbleBoyReward BuyAndPopBubble(BubbleGame game)
    {
        game.BuyBubble(new FakeTransactionMaker(), static () => true, static () => { });
        return game.PopBubble(game.Prizes.Index().First(static bubble => !bubble.Item.collected).Index)!;
    }

    void PlayOnce()
    {
        var game = StartGame();
        BuyAndPopBubble(game);
        feature.EndGame(game);
    }

    [Fact]
    public void The_keyboard_reaches_the_bubbles_only_when_they_have_been_mixed()
    {
        var popup = UIController.CreateHospitalUI().Popup<BubbleBoyEntryOverlayUI>();
        popup.Open();
        WaitSeconds(1);
        popup.ButtonPlay();
        WaitSeconds(3);
        PressKey(Key.Right);
        Assert.Equal("More", engine.Ui.Focus.Element?.Name);
        PressKey(Key.Enter);
        WaitSeconds(4);
        PressKey(Key.Left);
        Assert.StartsWith("Bubble", engine.Ui.Focus.Element?.Name);

        void WaitSeconds(float seconds)
        {
            for (var i = 0; i < seconds * 30; i++) engine.Step();
        }

        void PressKey(Key key)
        {
            engine.Input.Press(key);
            engine.Input.Release(key);
            WaitSeconds(0.5f);
        }
    }

    // Boards --------------------------------------------------------------------------------------------------------------

    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    [InlineData(7)]
    [InlineData(8)]
    [InlineData(40)]
    public void Every_player_of_any_level_gets_a_whole_board(int level)
    {
        player.hospitalLevel = level;
        for (var playerNumber = 0; playerNumber < 60; playerNumber++)
        {
            CognitoEntry.UserID = $"eu:{playerNumber}";
            var board = CreateBoard();
            Assert.Equal(BubbleBoyMinigameController.randomizedSize, board.Count);
            Assert.True(board.Count(static prize => prize is BubbleBoyRewardCoin { amount: BubbleBoyDatabase.Jackpot }) <= 1);
            Assert.All(board, prize => Assert.True(prize.ContainedReward is not null && prize.amount > 0 && prize.IsAccesibleByPlayer()));
            if (level < 8) Assert.DoesNotContain(board, static prize => prize is BubbleBoyRewardBooster);
        }
    }

    [Fact]
    public void The_prizes_only_change_after_a_played_game_not_by_leaving()
    {
        // Returns all prizes except coins and diamonds, which may change even if no game has been played.
        string[] GetFixedPrizes() =>
            [.. CreateBoard().Where(static prize => prize is not (BubbleBoyRewardCoin or BubbleBoyRewardDiamond)).Select(static prize => $"{prize}").Order()];
        var initialPrizes = GetFixedPrizes();
        for (var i = 0; i < 9; i++) Assert.Equal(initialPrizes, GetFixedPrizes());
        PlayOnce();
        Assert.NotEqual(initialPrizes, GetFixedPrizes());
    }

    [Fact]
    public void The_arrangement_of_the_board_changes_every_time()
    {
        string GetArrangement()
        {
            var game = StartGame();
            var arrangement = string.Join(' ', game.Prizes);
            feature.EndGame(game);
            return arrangement;
        }
        Assert.NotEqual(GetArrangement(), GetArrangement());
    }

    /// <summary>The price of a game includes only one bubble, so it is compared with the average worth of a single prize.</summary>
    [Theory]
    [InlineData(6, 3, 58)]
    [InlineData(8, 10, 70)]
    [InlineData(12, 25, 100)]
    [InlineData(16, 50, 135)]
    [InlineData(20, 90, 165)]
    [InlineData(30, 250, 240)]
    [InlineData(40, 400, 270)]
    public void A_paid_game_is_worth_its_price_over_a_hundred_games(int level, int playedGames, int coinsPerMinute)
    {
        player.hospitalLevel = level;
        var totalWorth = 0f;
        var prizeCount = 0;
        for (var playerNumber = 0; playerNumber < 40; playerNumber++)
            for (var game = 0; game < 10; game++)
            {
                CognitoEntry.UserID = $"eu:{playerNumber}";
                Synchronizer.LoadFromString($"0;1;0;{playedGames + game};False;0;0");
                foreach (var prize in CreateBoard())
                {
                    totalWorth = totalWorth + EstimateWorth(prize);
                    prizeCount = prizeCount + 1;
                }
            }
        var fee = (float)Database.GetEntryFee(playedGames).amount;
        Assert.InRange(totalWorth / prizeCount / fee, 1, 1.45f);

        float EstimateWorth(BubbleBoyReward prize) => prize.amount * (prize switch
        {
            BubbleBoyRewardCoin => 1,
            BubbleBoyRewardDiamond => 4 * coinsPerMinute,
            BubbleBoyRewardBooster => 5 * coinsPerMinute,
            BubbleBoyRewardMedicine { medicine: { type: MedicineType.Special } } => 60,
            BubbleBoyRewardMedicine medicine => medicine.medicine.Entry.maxPrice,
            BubbleBoyRewardDecoration decoration => decoration.GetShopRoomInfo()!.cost,
            _ => 0,
        });
    }

    // Free games ----------------------------------------------------------------------------------------------------------

    [Fact]
    public void Each_free_game_takes_longer_than_the_last()
    {
        foreach (var waitSeconds in (int[])[300, 1800, 3600, 10800, 21600, 43200, 43200])
        {
            Assert.Equal(0, BubbleBoyFeature.EntryFee);
            PlayOnce();
            Assert.Equal(waitSeconds, Synchronizer.SecondsUntilFreeEntry);
            clock.Now = clock.Now.AddSeconds(waitSeconds - 1);
            Assert.True(BubbleBoyFeature.EntryFee > 0);
            clock.Now = clock.Now.AddSeconds(1);
        }
    }

    [Fact]
    public void A_game_counts_only_once_however_long_it_is_open()
    {
        var game = StartGame();
        BuyAndPopBubble(game);
        clock.Now = clock.Now.AddMinutes(6);
        BuyAndPopBubble(game);
        Assert.Equal((1, 1, 2), (Synchronizer.data.freeEntries, Synchronizer.data.totalEntries, Synchronizer.BubbleOpened));
        feature.EndGame(game);
        Assert.Equal((0, 0), (Synchronizer.BubbleOpened, BubbleBoyFeature.EntryFee));
    }

    [Fact]
    public void A_paid_game_doesnt_use_up_the_free_one_that_becomes_due_meanwhile()
    {
        PlayOnce();
        clock.Now = clock.Now.AddSeconds(290);
        var game = StartGame();
        clock.Now = clock.Now.AddSeconds(20);
        BuyAndPopBubble(game);
        Assert.Equal((1, 2, 0), (Synchronizer.data.freeEntries, Synchronizer.data.totalEntries, BubbleBoyFeature.EntryFee));
    }

    [Fact]
    public void Setting_the_clock_back_doesnt_delay_the_next_free_game()
    {
        PlayOnce();
        clock.Now = clock.Now.AddYears(-1);
        Assert.Equal(300, Synchronizer.SecondsUntilFreeEntry);
        clock.Now = clock.Now.AddSeconds(200);
        Assert.Equal(100, Synchronizer.SecondsUntilFreeEntry);
        clock.UtcOffsetHours = -8;
        Assert.InRange(Synchronizer.SecondsUntilFreeEntry, 0, 300);
    }

    // Payments ------------------------------------------------------------------------------------------------------------

    [Fact]
    public void The_fee_of_a_game_left_without_a_bubble_is_refunded_once()
    {
        PlayOnce();
        var coins = player.Coins;
        var fee = BubbleBoyFeature.EntryFee;
        feature.EndGame(StartGame());
        Assert.Equal((coins - fee, fee), (player.Coins, Synchronizer.RefundAmount));
        // The refund is paid out before the next game begins, so that the player can use it for the fee.
        player.Coins = 0;
        var game = StartGame();
        Assert.Equal((0, true), (player.Coins, Synchronizer.RefundExist));
        BuyAndPopBubble(game);
        Assert.False(Synchronizer.RefundExist);

        // The second bubble costs a diamond, which mustn't be lost if the program is killed before the bubble is popped.
        var diamonds = player.Diamonds;
        game.BuyBubble(new FakeTransactionMaker(), static () => true, static () => { });
        Assert.Equal(diamonds - 1, player.Diamonds);
        var record = Synchronizer.SaveToString(EExternalHouseState.enabled);
        Synchronizer.LoadFromString(record);
        new BubbleBoyFeature().RefundUnusedPayment();
        new BubbleBoyFeature().RefundUnusedPayment();
        Assert.Equal(diamonds, player.Diamonds);
    }

    [Fact]
    public void A_game_ends_with_its_last_bubble_and_each_costs_its_price_once()
    {
        player.Coins = 100_000;
        player.Diamonds = 20;
        var game = StartGame();
        var poppedPrizes = new List<BubbleBoyReward>();
        while (!game.IsOver)
        {
            var fee = game.Fee;
            var coins = player.Coins;
            var diamonds = player.Diamonds;
            Assert.All(game.Prizes.Index(), bubble => Assert.Null(game.PopBubble(bubble.Index)));
            game.BuyBubble(new FakeTransactionMaker(), static () => true, static () => { });
            game.BuyBubble(new FakeTransactionMaker(), static () => true, static () => { });
            Assert.Equal(fee.amount, fee.currencyType == ResourceType.Coin ? coins - player.Coins : diamonds - player.Diamonds);
            Assert.All(game.Prizes.Index().Where(static bubble => bubble.Item.collected), bubble => Assert.Null(game.PopBubble(bubble.Index)));
            coins = player.Coins;
            var prize = game.PopBubble(game.Prizes.Index().First(static bubble => !bubble.Item.collected).Index)!;
            Assert.Equal(coins + (prize is BubbleBoyRewardCoin ? prize.amount : 0), player.Coins);
            poppedPrizes.Add(prize);
        }
        Assert.Equal(BubbleBoyMinigameController.randomizedSize, poppedPrizes.Distinct().Count());
        game.BuyBubble(new FakeTransactionMaker(), static () => true, static () => throw new InvalidOperationException("Nothing is left to sell."));
    }

    // Other players -------------------------------------------------------------------------------------------------------

    [Fact]
    public void A_visit_leaves_the_players_games_as_they_are()
    {
        PlayOnce();
        var ownData = Synchronizer.data;
        feature.ReadAfterRooms(new LoadContext(new Save { Level = 30, BubbleBoy = "900;9;0;99;True;0;800;enabled" }, new NullableTimePassedObject(), IsVisit: true));
        feature.ReadAfterRooms(new LoadContext(new Save { Level = 12, BubbleBoy = "" }, new NullableTimePassedObject(), IsReturnFromVisit: true));
        Assert.Equal(ownData, Synchronizer.data);
        feature.ReadAfterRooms(new LoadContext(new Save { Level = 12, BubbleBoy = "" }, new NullableTimePassedObject()));
        Assert.Equal(new BubbleBoySaveData(), Synchronizer.data);
    }

    [Fact]
    public void Neighbours_win_prizes_of_their_level_and_friends_see_them_for_a_while()
    {
        var now = clock.UnixSeconds;
        var lifetimeSeconds = Database.bestWonItemLifeTime * 3600;
        Neighbour[] neighbours = [.. Enumerable.Range(1, 40).Select(static level =>
            new Neighbour($"n{level}", "", Temperament.Thrifty) { PublicSave = new PublicSaveModel { SaveID = $"n{level}", Level = level } })];
        TaskRunner.WaitFor(feature.NeighbourActivities.Single().Simulate(new SimulatedPeriod(neighbours, "eu:somebody", now - 5 * 86400, now)));
        foreach (var neighbour in neighbours)
        {
            var prize = BubbleBoyReward.Read(neighbour.PublicSave.BestWonItem);
            Assert.Equal(neighbour.Level >= 6, prize is not null);
            if (prize is null) continue;
            Assert.InRange(prize.expireTime, now - 5 * 86400 + lifetimeSeconds, now + lifetimeSeconds);
            Assert.True(prize is not BubbleBoyRewardMedicine medicine || medicine.medicine.Entry.minimumLevel <= neighbour.Level);
        }

        IFollower[] friends =
            [.. neighbours.Select(static neighbour => { var friend = new BaseUserModel(neighbour.ID); friend.SetSave(neighbour.PublicSave); return friend; })];
        var winners = friends.Where(friend => BubbleBoyReward.Read(friend.Reward)?.expireTime > now).Take(3).ToArray();
        Assert.Equal(winners.Select(static friend => friend.Level), BubbleBoyFriendsFeedController.CreateFeed(friends).Select(static card => card.level));
        clock.Now = clock.Now.AddDays(30);
        Assert.All(BubbleBoyFriendsFeedController.CreateFeed(friends), static card => Assert.Equal(Texts.Get("STRANGER"), card.name));
    }

    // The record ----------------------------------------------------------------------------------------------------------

    [Theory]
    [InlineData("900;1;0;4;False;0;0;enabled", "900;1;0;4;False;0;0;enabled")]
    [InlineData("-5;1;0;4;true;0;60", "0;1;0;4;True;0;60;enabled")]
    [InlineData("900;1;0;4;True;1;2;disabled", "900;1;0;4;True;1;2;enabled")]
    [InlineData("900;1;0;-4;False;0;0;enabled", "0;0;0;0;False;0;0;enabled")]
    [InlineData("900;1;0;4;True;7;60;enabled", "0;0;0;0;False;0;0;enabled")]
    [InlineData("soap", "0;0;0;0;False;0;0;enabled")]
    [InlineData("", "0;0;0;0;False;0;0;enabled")]
    public void Every_saved_state_loads_and_saves_again(string saved, string expected)
    {
        PlayOnce();
        Synchronizer.LoadFromString(saved);
        Assert.Equal(expected, Synchronizer.SaveToString(EExternalHouseState.enabled));
    }

    // Screens -------------------------------------------------------------------------------------------------------------

    // Each face is a separate picture, and drawing one takes a moment. Without this preparation, the bubble boy's face would change too late. But if
    // the other faces were drawn first, he would be without a body until then.
    [Fact]
    public void The_bubble_boys_other_faces_are_drawn_before_he_needs_them_but_after_his_body()
    {
        using var hospital = new TestHospital();
        var (_, show) = feature.Screens.First(static screen => screen.Item1 == "bubbles");
        show(UIController.CreateHospitalUI());
        var pictures = hospital.Engine.Ui.Pictures;
        var drawn = new List<string>();
        for (var frame = 0; frame < 60; frame++)
        {
            hospital.Engine.Step();
            hospital.Engine.BeginDraw(Engine.StepSeconds);
            hospital.Engine.Ui.PrepareQuads();
            if (pictures.Requested is not [var next, ..]) continue;
            drawn.Add(next);
            pictures.Allocate(next);
        }
        var lastPartOfBody = drawn.IndexOf("Speaker(BubbleBoy Forearm Smiles 0)");
        Assert.True(lastPartOfBody >= 0);
        Assert.All(["Speaks", "Smiles", "Blinks"], face => Assert.True(drawn.IndexOf($"Speaker(BubbleBoy Head {face} 0)") > lastPartOfBody));
    }
}
