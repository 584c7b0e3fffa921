using Wendmoor.Platform.Services;
using Wendmoor.TownEvents;
using static Wendmoor.Tests.Answers;

namespace Wendmoor.Tests.TownEvents;

/// <summary>Tests of the player's contributions to town events, from the first one to the prize.</summary>
public sealed class ShareTests : IDisposable
{
    const string Me = "me";
    static readonly MedicineRef Syrup = MedicineRef.Get("Syrop(1)");

    readonly Calendar calendar = new();
    readonly List<LogLine> log = [];
    readonly Engine engine;
    readonly GameState player;
    readonly GlobalEventController town = new();
    long lived;

    public ShareTests()
    {
        Log.ListenHere(log.Add);
        engine = new Engine(calendar);
        CognitoEntry.SaveID = Me;
        player = new SceneObject("Player").Add<GameState>();
        player.hospitalLevel = 12;
        lived = calendar.Seconds - 86400;
        GlobalEventParser.Instance.Load(Content.Read<Dictionary<string, GlobalEventsConfigModel>>("services/town-events.json")["townEvents"]);
        town.Enter();
        town.IsReady = true;
        town.Install();
        Routines.Run(town.Watch());
    }

    public void Dispose()
    {
        engine.Dispose();
        Log.ListenHere(null);
        Assert.DoesNotContain(log, static line => line.Level == LogLevel.Error);
    }

    static GlobalEventSynchronizer Record => GlobalEventSynchronizer.Instance;
    static GlobalEvent Share => GlobalEventController.currentGlobalEvent!;

    void Give(MedicineRef what, int amount) => player.AddResource(what, amount, canExceedLimit: true, EconomySource.Tutorial);

    /// <summary>Simulates the neighbours' contributions up to the current time.</summary>
    void Neighbours()
    {
        Neighbour[] all = [.. Enumerable.Range(0, 40).Select(static i =>
            new Neighbour($"neighbour {i}", $"Hospital {i}", Temperament.Generous) { Card = new() { SaveID = $"neighbour {i}", Level = 10 } })];
        Answer(new TownSpirit().Live(new Meanwhile(all, Me, lived, calendar.Seconds)));
        lived = calendar.Seconds;
    }

    void Play(float seconds)
    {
        for (var i = 0; i < seconds * 30; i++) engine.Step();
    }

    [Fact]
    public void Each_unit_pays_and_counts_towards_the_next_goal()
    {
        Give(Syrup, 20);
        var (coins, diamonds) = (player.Coins, player.Diamonds);
        Assert.Equal(4, town.Contribute(4));
        Assert.Equal((4, 0, 4, 5), (Share.personalProgress, Share.GetCurrentGoalID(), Share.GetCurrentGoalProgress(), Share.GetCurrentGoalMax()));
        Assert.Equal(coins + 16, player.Coins);
        // The fifth unit reaches the first goal, which brings a tool. The fifteenth reaches the second goal, which brings diamonds, and from then on
        // each unit pays 5 coins.
        Assert.Equal(16, town.Contribute(100));
        Assert.Equal((20, 2, 5, 15), (Share.personalProgress, Share.personalGoal, Share.GetCurrentGoalProgress(), Share.GetCurrentGoalMax()));
        Assert.Equal((coins + 14 * 4 + 6 * 5, diamonds + 2, 0), (player.Coins, player.Diamonds, player.GetCureCount(Syrup)));
        Assert.Equal(1, player.GetCureCount(new MedicineRef(MedicineType.Special, 0)));
        Assert.Equal(0, town.Contribute(1));
    }

    [Fact]
    public void The_last_goal_repeats()
    {
        Give(Syrup, 130);
        var coins = player.Coins;
        Assert.Equal(130, town.Contribute(130));
        // The goals are 5, 15, 30, 50 and 75, and then every further 25.
        Assert.Equal((7, 5, 25), (Share.GetCurrentGoalID(), Share.GetCurrentGoalProgress(), Share.GetCurrentGoalMax()));
        Assert.Equal((coins + 14 * 4 + 116 * 5, 3), (player.Coins, BoosterManager.Instance.boosterStorage[0]));
    }

    [Fact]
    public void New_players_can_look_at_the_event_but_not_contribute()
    {
        player.hospitalLevel = 7;
        Give(Syrup, 5);
        Assert.Equal((0, 5), (town.Contribute(5), player.GetCureCount(Syrup)));
    }

    [Fact]
    public void The_prize_for_a_place_is_paid_once_all_scores_are_known_even_after_a_month()
    {
        Neighbours();
        Give(Syrup, 400);
        town.Contribute(400);
        // There is no connection, so the last score isn't sent before the week ends. The player is then away for a month.
        OutsideServices.Current.Tables.State = ServiceState.Offline;
        Play(1.5f);
        var id = Share.id;
        calendar.Now = calendar.Now.AddDays(31);
        Play(2);
        Assert.Equal((1, 0), (Record.Ended.Count, Record.GetGlobalEventRewardForReloadSpawn().Count));
        Assert.NotEqual(id, Share.id);
        Assert.Equal(0, Share.personalProgress);

        // Saving and loading at this point doesn't lose anything.
        var text = Record.SaveToString();
        Record.LoadFromString(text);
        Assert.Equal(text, Record.SaveToString());
        town.Install();

        OutsideServices.Current.Tables.State = ServiceState.Online;
        calendar.Now = calendar.Now.AddMinutes(1);
        Play(2);
        // There is no result yet, because the neighbours haven't been simulated up to the end of the event.
        Assert.Single(Record.Ended);
        Neighbours();
        calendar.Now = calendar.Now.AddMinutes(1);
        Play(3);
        Assert.Empty(Record.Ended);
        var prize = Assert.Single(Record.GetGlobalEventRewardForReloadSpawn());
        Assert.Equal(id, prize.EventID);
        var ranking = Answer(GlobalEventController.GetFinalRanking(id))!;
        Assert.Equal((41, Me, 400), (ranking.Count, ranking[0].GetSaveID(), ranking[0].score));
        // Scores that are written later no longer change the final ranking.
        Answer(CloudTables.Save(new ContributorModel { EventID = id, SaveID = "late", amount = 1000 }));
        Assert.Equal(Me, Answer(GlobalEventController.GetFinalRanking(id))![0].GetSaveID());

        Assert.True(Record.Claim(prize));
        Assert.False(Record.Claim(prize));
        Assert.DoesNotContain(id + "^", Record.SaveToString());
    }

    [Theory]
    [InlineData(3)]
    [InlineData(365)]
    public void An_event_ended_by_a_wrong_clock_continues_once_the_clock_is_right(int days)
    {
        calendar.Now = new(2026, 3, 7, 9, 0, 0, TimeSpan.Zero);
        Neighbours();
        Give(Syrup, 40);
        town.Contribute(30);
        var (id, diamonds, right) = (Share.id, player.Diamonds, calendar.Now);
        Record.LoadFromString(Record.SaveToString());
        calendar.Now = right.AddDays(days);
        Play(2);
        Neighbours();
        Play(2);
        Assert.Empty(Record.Ended);
        Assert.NotEqual(id, Share.id);
        // The program is restarted in the meantime.
        Record.LoadFromString(Record.SaveToString());
        calendar.Now = right.AddHours(1);
        Play(2);
        Assert.Equal((id, 30, 3), (Share.id, Share.personalProgress, Share.personalGoal));
        Neighbours();
        town.Contribute(5);
        Assert.Equal(diamonds, player.Diamonds);

        // Now the event is really over, so its result can be determined.
        calendar.Now = new(2026, 3, 9, 9, 0, 0, TimeSpan.Zero);
        Record.LoadFromString(Record.SaveToString());
        Play(2);
        Assert.NotEmpty(Record.Ended);
        Neighbours();
        Assert.Equal(35, Answer(GlobalEventController.GetFinalRanking(id))!.Single(static one => one.GetSaveID() == Me).score);
        Play(2);
        Assert.Single(Record.GetGlobalEventRewardForReloadSpawn(), prize => prize.EventID == id);
    }

    /// <summary>After each start of the game, the prizes of an event are unknown for a moment, or for longer if there is no connection.</summary>
    [Fact]
    public void The_players_place_is_kept_until_the_prizes_are_known()
    {
        Give(Syrup, 400);
        town.Contribute(400, Share.id);
        Record.LoadFromString(Record.SaveToString());
        calendar.Now = calendar.Now.AddDays(7);
        Play(2);
        Assert.Equal(0, town.Contribute(1, Record.Ended[0].id));
        Neighbours();
        var row = GlobalEventParser.Instance.globalEventsModel!;
        foreach (var unknown in new[] { null, new GlobalEventsConfigModel { StartTime = row.StartTime, LeaderboardLength = 150 } })
        {
            GlobalEventParser.Instance.Load(unknown);
            Play(2);
            Assert.Contains(Record.Ended, static one => one.personalProgress == 400);
        }
        GlobalEventParser.Instance.Load(row);
        Play(3);
        Assert.Single(Record.GetGlobalEventRewardForReloadSpawn());
    }

    [Fact]
    public void Neighbours_grow_over_the_week_and_spread_around_the_player()
    {
        Neighbours();
        var first = Scores();
        calendar.Now = new(2026, 3, 6, 12, 0, 0, TimeSpan.Zero);
        Neighbours();
        var later = Scores();
        Assert.All(first, score => Assert.True(later[score.Key] >= score.Value));
        // A player at level 10 who plays for twenty minutes a day contributes about 62 syrups per week.
        calendar.Now = new(2026, 3, 8, 23, 59, 59, TimeSpan.Zero);
        Neighbours();
        var end = Scores().Values.OrderDescending().ToArray();
        Assert.InRange(end[0], 250, 400);
        Assert.InRange(end.Count(static score => score > 62), 10, 22);

        static Dictionary<string, int> Scores() =>
            Answer(CloudTables.Query<ContributorModel>(Share.id)).ToDictionary(static row => row.SaveID, static row => row.amount);
    }

    [Fact]
    public void Cures_count_for_the_event_that_was_running_at_that_moment()
    {
        var hub = GlobalEventNotificationCenter.Instance.CurePatientGlobalEvent;
        hub.Invoke(new("BlueDoc"));
        Assert.Equal(0, Share.personalProgress);
        // It is already Monday where the player lives, but the event only changes at midnight UTC.
        (calendar.Now, calendar.Zone) = (new(2026, 3, 8, 20, 0, 0, TimeSpan.Zero), 10);
        hub.Invoke(new("BlueDoc"));
        Assert.Equal(("EVENTS/CHOIR", 0), (GlobalEventParser.Instance.CurrentGlobalEventConfig!.EventTitle, Share.personalProgress));
        // The event changes at this moment. A patient is cured before the game has noticed the change.
        calendar.Now = new(2026, 3, 9, 0, 0, 0, TimeSpan.Zero);
        hub.Invoke(new("BlueDoc"));
        hub.Invoke(new("2xBedsRoom"));
        Assert.Equal(("EVENTS/CAROUSEL", 1), (GlobalEventParser.Instance.CurrentGlobalEventConfig!.EventTitle, Share.personalProgress));
        Assert.Equal(0, Record.Ended[0].personalProgress);
        // Then the clock is set back by a second.
        calendar.Now = calendar.Now.AddSeconds(-1);
        town.Update();
        Assert.IsType<MedicineContributeGlobalEvent>(Share);
        calendar.Now = calendar.Now.AddSeconds(1);
        town.Update();
        Assert.Equal(1, Share.personalProgress);
    }

    [Fact]
    public void The_towns_total_never_falls_and_reaches_its_goal_before_the_end()
    {
        const int Week = 604800, Goal = 100;
        var total = new GlobalEventContributionCounterFaked(Week, Goal, 106);
        var before = 0;
        for (var hour = 0; hour <= 168; hour++)
        {
            total.Update(Week - hour * 3600, own: 0);
            Assert.InRange(total.CurrentContribution, before, 106);
            before = total.CurrentContribution;
            if (hour == 84) Assert.InRange(before, 50, 60);
        }
        Assert.Equal(106, before);
        var alone = new GlobalEventContributionCounterFaked(Week, Goal, 106);
        alone.Update(Week, own: 70);
        Assert.Equal(70, alone.CurrentContribution);
    }

    [Theory]
    [InlineData(6, 100, "17 15 14 5 2 1")]
    [InlineData(6, 8, "5 2 1")]
    [InlineData(2, 100, "5 2 1")]
    public void A_short_ranking_can_be_filled_with_generated_players(int limit, int enough, string scores) =>
        Assert.Equal(scores, string.Join(' ',
            ContributorGenerator.Fake([new("a", 5), new("b", 2), new("c", 1)], limit, enough).Select(static one => one.score)));

    [Theory]
    [InlineData("")]
    [InlineData("FINISHED!!True!0!False")]
    [InlineData("Nonsense;1;2!x%y^!!-5!")]
    [InlineData("CurePatientActivityGlobalEvent;GE_1_0_X;8;-3;x;{};[];<>;HealPatientInDoctorRoom;AnyDoc!")]
    [InlineData("CollectOnMapActivityGlobalEvent;GE_1_0_X;8;3;0;{coin;||5#dynamic=False};[];<>;CollectOnMap;3")]
    public void Damaged_texts_dont_prevent_saving(string text)
    {
        Record.LoadFromString(text);
        Assert.Equal("FINISHED!!True!0!False", Record.SaveToString());
    }

    [Theory]
    [InlineData("Coin?150?False", "coin;||150#dynamic=False")]
    [InlineData("Booster?2?True?3", "booster;||2#3#dynamic=True")]
    [InlineData("GoodieBox?1?False", "bundle;||1@goodieBox=False")]
    public void Prizes_in_old_saves_are_still_valid(string old, string now) => Assert.Equal(now, GlobalEventRewardModel.Parse(old).SaveToString());
}
