using Wendmoor.Bubbles;

namespace Wendmoor.Tests.Bubbles;

public sealed class BubbleGameTests : IDisposable
{
    sealed class Screen : IDiamondTransactionMaker
    {
        readonly Guid id = IDiamondTransactionMaker.NewID();
        public void InitializeID() { }
        public Guid GetID() => id;
        public void EraseID() { }
    }

    readonly Calendar calendar = new();
    readonly Engine engine;
    readonly GameState player;
    readonly BubbleHouse house = new();

    public BubbleGameTests()
    {
        engine = new Engine(calendar);
        player = new SceneObject("Player").Add<GameState>();
        (player.hospitalLevel, player.Coins, player.Diamonds, CognitoEntry.UserID) = (12, 1000, 20, "eu:somebody");
    }

    public void Dispose() => engine.Dispose();

    static BubbleBoyDataSynchronizer Accounts => BubbleBoyDataSynchronizer.Instance;
    static BubbleBoyDatabase Numbers => BubbleBoyDatabase.Current;
    static IReadOnlyList<BubbleBoyReward> Board() => new BubbleBoyMinigameController(Numbers, Accounts).GenerateMinigame();

    BubbleGame Begin()
    {
        BubbleGame? begun = null;
        house.Play(static () => true, game => begun = game);
        return begun ?? throw new InvalidOperationException("No game has begun.");
    }

    static BubbleBoyReward Pop(BubbleGame game)
    {
        game.Buy(new Screen(), static () => true, static () => { });
        return game.Pop(game.Prizes.Index().First(static bubble => !bubble.Item.collected).Index)!;
    }

    void PlayOnce()
    {
        var game = Begin();
        Pop(game);
        house.Leave(game);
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
        for (var who = 0; who < 60; who++)
        {
            CognitoEntry.UserID = $"eu:{who}";
            var board = Board();
            Assert.Equal(BubbleBoyMinigameController.randomizedSize, board.Count);
            Assert.True(board.Count(static prize => prize is BubbleBoyRewardCoin { amount: BubbleBoyDatabase.Jackpot }) <= 1);
            Assert.All(board, prize => Assert.True(prize.Good is not null && prize.amount > 0 && prize.IsAccesibleByPlayer()));
            if (level < 8) Assert.DoesNotContain(board, static prize => prize is BubbleBoyRewardBooster);
        }
    }

    [Fact]
    public void Leaving_brings_no_other_prizes_and_the_next_game_does()
    {
        // All but what chance may add each time.
        string[] Kept() => [.. Board().Where(static prize => prize is not (BubbleBoyRewardCoin or BubbleBoyRewardDiamond)).Select(static prize => $"{prize}").Order()];
        var first = Kept();
        for (var i = 0; i < 9; i++) Assert.Equal(first, Kept());
        PlayOnce();
        Assert.NotEqual(first, Kept());
    }

    // Free games ----------------------------------------------------------------------------------------------------------

    [Fact]
    public void Free_games_come_later_and_later()
    {
        foreach (var wait in (int[])[300, 1800, 3600, 10800, 21600, 43200, 43200])
        {
            Assert.Equal(0, BubbleHouse.EntryFee);
            PlayOnce();
            Assert.Equal(wait, Accounts.SecondsLeft);
            calendar.Now = calendar.Now.AddSeconds(wait - 1);
            Assert.True(BubbleHouse.EntryFee > 0);
            calendar.Now = calendar.Now.AddSeconds(1);
        }
    }

    [Fact]
    public void A_board_counts_once_however_long_it_is_open()
    {
        var game = Begin();
        Pop(game);
        calendar.Now = calendar.Now.AddMinutes(6);
        Pop(game);
        Assert.Equal((1, 1, 2), (Accounts.data.freeEntries, Accounts.data.totalEntries, Accounts.BubbleOpened));
        house.Leave(game);
        Assert.Equal((0, 0), (Accounts.BubbleOpened, BubbleHouse.EntryFee));
    }

    [Fact]
    public void A_paid_game_doesnt_use_up_the_free_one_that_becomes_due_meanwhile()
    {
        PlayOnce();
        calendar.Now = calendar.Now.AddSeconds(290);
        var game = Begin();
        calendar.Now = calendar.Now.AddSeconds(20);
        Pop(game);
        Assert.Equal((1, 2, 0), (Accounts.data.freeEntries, Accounts.data.totalEntries, BubbleHouse.EntryFee));
    }

    [Fact]
    public void Nobody_waits_longer_for_a_clock_that_was_set_back()
    {
        PlayOnce();
        calendar.Now = calendar.Now.AddYears(-1);
        Assert.Equal(300, Accounts.SecondsLeft);
        calendar.Now = calendar.Now.AddSeconds(200);
        Assert.Equal(100, Accounts.SecondsLeft);
        calendar.Zone = -8;
        Assert.InRange(Accounts.SecondsLeft, 0, 300);
    }

    // What is paid --------------------------------------------------------------------------------------------------------

    [Fact]
    public void What_was_paid_for_a_bubble_that_never_came_is_given_back_once()
    {
        PlayOnce();
        var (coins, fee) = (player.Coins, BubbleHouse.EntryFee);
        house.Leave(Begin());
        Assert.Equal((coins - fee, fee), (player.Coins, Accounts.RefundAmount));
        // Whoever just plays on gets it too, and may need it for the next game.
        player.Coins = 0;
        var game = Begin();
        Assert.Equal((0, true), (player.Coins, Accounts.RefundExist));
        Pop(game);
        Assert.False(Accounts.RefundExist);

        // The second bubble costs a diamond, which a kill before the pop mustn't take.
        var diamonds = player.Diamonds;
        game.Buy(new Screen(), static () => true, static () => { });
        Assert.Equal(diamonds - 1, player.Diamonds);
        var record = Accounts.SaveToString(EExternalHouseState.enabled);
        Accounts.LoadFromString(record);
        BubbleHouse.TakeRefund();
        BubbleHouse.TakeRefund();
        Assert.Equal(diamonds, player.Diamonds);
    }

    [Fact]
    public void A_game_ends_with_its_last_bubble_and_each_costs_its_price_once()
    {
        (player.Coins, player.Diamonds) = (100_000, 20);
        var game = Begin();
        var seen = new List<BubbleBoyReward>();
        while (!game.IsOver)
        {
            var (fee, coins, diamonds) = (game.Fee, player.Coins, player.Diamonds);
            game.Buy(new Screen(), static () => true, static () => { });
            game.Buy(new Screen(), static () => true, static () => { });
            Assert.Equal(fee.amount, fee.currencyType == ResourceType.Coin ? coins - player.Coins : diamonds - player.Diamonds);
            var bubble = game.Prizes.Index().First(static one => !one.Item.collected).Index;
            seen.Add(game.Pop(bubble)!);
            Assert.Null(game.Pop(bubble));
        }
        Assert.Equal(BubbleBoyMinigameController.randomizedSize, seen.Distinct().Count());
        game.Buy(new Screen(), static () => true, static () => throw new InvalidOperationException("Nothing is left to sell."));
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
    public void Every_text_loads_and_saves_again(string saved, string expected)
    {
        PlayOnce();
        Accounts.LoadFromString(saved);
        Assert.Equal(expected, Accounts.SaveToString(EExternalHouseState.enabled));
    }
}
