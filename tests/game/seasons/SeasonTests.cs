using Wendmoor.Events;
using Wendmoor.Seasons;

namespace Wendmoor.Tests.Seasons;

/// <summary>Tests of the seasons: Valentine's Day, Easter, Labour Day and the charity day.</summary>
public sealed class SeasonTests : IDisposable
{
    readonly TestClock clock = new();
    readonly List<LogLine> log = [];
    readonly Engine engine;

    public SeasonTests()
    {
        Log.SetAsyncContextListener(log.Add);
        engine = new Engine(clock);
        new SceneObject("Player").Add<GameState>().hospitalLevel = 12;
    }

    public void Dispose()
    {
        engine.Dispose();
        Log.SetAsyncContextListener(null);
        Assert.DoesNotContain(log, static line => line.Level == LogLevel.Error);
    }

    void SetTime(string time)
    {
        clock.Now = DateTimeOffset.Parse(time + "Z", null);
        engine.Step();
    }

    static string? ActiveSeason => BaseGameEventInfo.All.SingleOrDefault(static season => season.IsActive())?.type.ToString();

    [Theory]
    [InlineData("2026-02-09 00:00:00", null)]
    [InlineData("2026-02-09 00:00:01", "Valentine")]
    [InlineData("2026-02-16 00:00:00", null)]
    [InlineData("2026-04-06 12:00:00", "Easter")]
    // In 2027, Easter is on 28 March, and in 2028 on 16 April. The season moves with it.
    [InlineData("2027-03-23 12:00:00", "Easter")]
    [InlineData("2027-04-01 12:00:00", null)]
    [InlineData("2028-04-17 12:00:00", "Easter")]
    [InlineData("2031-05-01 12:00:00", "LabourDay")]
    [InlineData("2031-09-07 23:59:59", "CancerDay")]
    [InlineData("2025-02-14 12:00:00", "Valentine")]
    public void Seasons_return_each_year(string time, string? season)
    {
        SetTime(time);
        Assert.Equal(season, ActiveSeason);
    }

    [Fact]
    public void Valid_remote_dates_replace_the_default_ones_and_invalid_dates_are_ignored()
    {
        GameEventParser.Instance.LoadGameEventConfigData(new Dictionary<string, string>
        {
            ["Easter"] = "2026-07-01 00:00:00#2026-07-03 00:00:00", ["Valentine"] = "in July",
            ["Christmas"] = "2026-07-01 00:00:00#2026-07-03 00:00:00", ["LabourDay"] = "",
            ["easter"] = "2026-07-01 00:00:00#2026-07-03 00:00:00", ["CancerDay"] = "1.7.2026#3.7.2026",
        });
        Assert.Equal(4, log.RemoveAll(static line => line.Level == LogLevel.Error));
        foreach (var (time, season) in new[] { ("2026-07-02 00:00:00", "Easter"), ("2026-04-06 12:00:00", null), ("2027-07-02 00:00:00", null),
            ("2026-02-14 12:00:00", "Valentine"), ("2026-05-01 12:00:00", "LabourDay") })
        {
            SetTime(time);
            Assert.Equal((time, season), (time, ActiveSeason));
        }
    }

    [Fact]
    public void A_season_that_was_active_at_loading_ends_exactly_on_time()
    {
        var seasons = new GameEventsController();
        var events = new List<string>();
        seasons.OnEventStarted += () => events.Add("started");
        seasons.OnEventEnded += () => events.Add("ended");
        SetTime("2026-02-08 23:59:00");
        seasons.Initialize();
        SetTime("2026-02-09 12:00:00");
        Assert.False(seasons.IsAnyEventActive());
        seasons.Initialize();
        seasons.Initialize();
        SetTime("2026-02-16 00:00:00");
        Assert.False(seasons.IsEventOfTypeActive(GameEventType.Valentine));
        for (var i = 0; i < 60; i++) engine.Step();
        Assert.Equal(["started", "started", "ended"], events);
    }

    [Fact]
    public void The_button_is_there_from_level_8_until_three_packs_are_bought()
    {
        var player = GameState.Get();
        var seasons = new GameEventsController();
        var hudButton = UIController.CreateHospitalUI().MainScreen.AddButton(HudPlace.Right, "Season", Theme.Violet, Art.Icons.Gift, "EVENTS/SEASON", static () => { });
        var button = new EventButton(hudButton, seasons);
        var visibility = new List<bool> { hudButton.Active };
        void UpdateButton()
        {
            button.Setup();
            visibility.Add(hudButton.Active);
        }

        SetTime("2026-05-01 12:00:00");
        seasons.Initialize();
        player.hospitalLevel = 7;
        UpdateButton();
        player.hospitalLevel = 8;
        UpdateButton();
        engine.Step();
        Assert.Equal("3d 12h", hudButton.TimeLeft);
        player.IAPLabourDayCount = 3;
        UpdateButton();
        player.IAPLabourDayCount = 2;
        UpdateButton();
        SetTime("2026-05-05 00:00:00");
        UpdateButton();
        Assert.Equal([false, false, true, false, true, false], visibility);
    }

    [Fact]
    public void The_coins_in_a_chest_rise_from_the_minimum_in_steps_of_five()
    {
        var season = BaseGameEventInfo.All[0] with { MinCoinValue = 10, MaxCoinValue = 40 };
        Assert.Equal(Enumerable.Range(2, 11).Select(static five => five * 5), Enumerable.Range(0, 500).Select(_ => season.GetCoinReward()).Distinct().Order());
        Assert.Equal(10, (season with { MaxCoinValue = 5 }).GetCoinReward());
        Assert.Equal(1, log.RemoveAll(static line => line.Level == LogLevel.Error));
    }
}

public sealed class SeasonChestTests : IDisposable
{
    const int MaxChests = 4, IntervalSeconds = 14400;

    readonly TestHospital hospital = new();
    readonly GameEventsChestsManager chests = new();

    public void Dispose() => hospital.Dispose();

    static long Now => (long)ServerTime.getTime();

    /// <summary>A season that began a week before 2 March, the current date in these tests.</summary>
    static readonly BaseGameEventInfo Season = BaseGameEventInfo.All[0] with
    {
        startTimeString = "2026-02-23 00:00:00",
        endTimeString = "2026-03-09 00:00:00",
        MaxNumberOfChests = MaxChests,
        ChestInterval = IntervalSeconds,
    };

    [Theory]
    [InlineData(-1, 0, 1)]                  // the first chest of the season
    [InlineData(IntervalSeconds / 2, 2, 2)]
    [InlineData(IntervalSeconds * 2 + 60, 1, 3)]
    [InlineData(IntervalSeconds * 40, 1, MaxChests)]
    [InlineData(60, 5000, MaxChests)]            // an impossible number
    [InlineData(60, -3, 0)]
    [InlineData(86400 * 20, 3, 1)]          // these chests belonged to another season
    [InlineData(-86400 * 900, 2, 2)]        // the clock was ahead
    public void Chests_keep_appearing_while_nobody_plays(long secondsAgo, int savedCount, int expected)
    {
        chests.Load(secondsAgo == -1 ? -1 : Now - secondsAgo, savedCount);
        chests.Initialize(hospital.Map, Season);
        Assert.Equal((expected, expected), (chests.Chests.Count, chests.ChestsCount));
        Assert.InRange(chests.LastSpawnTime, Now - IntervalSeconds, Now);
    }

    [Fact]
    public void A_chest_pays_once_and_the_next_one_takes_a_while()
    {
        chests.Load(lastSpawnTime: Now - IntervalSeconds * 3, chestsCount: 0);
        chests.Initialize(hospital.Map, Season);
        var coins = GameState.Get().Coins;
        var chest = chests.Chests[0];
        chest.Get<SuperObject>()!.Clicked();
        var paidCoins = GameState.Get().Coins - coins;
        Assert.InRange(paidCoins, Season.MinCoinValue, Season.MaxCoinValue + 12);
        chests.OpenChest(chest);
        Assert.Equal((paidCoins, 2), (GameState.Get().Coins - coins, chests.ChestsCount));
        chests.Initialize(hospital.Map, Season);
        Assert.Equal(2, chests.Chests.Count);
        Assert.Equal(2, hospital.Map.TreasureSpots.OccupiedSpots.Count);

        chests.Initialize(hospital.Map, season: null);
        Assert.Equal((0, -1, 0), (chests.Chests.Count, chests.LastSpawnTime, chests.ChestsCount));
    }

    [Fact]
    public void No_chest_appears_without_a_free_spot()
    {
        while (hospital.Map.TreasureSpots.TakeFreeSpot() is not null) { }
        chests.Initialize(hospital.Map, Season);
        Assert.Equal((0, 0, -1), (chests.Chests.Count, chests.ChestsCount, chests.LastSpawnTime));
    }
}
