using Wendmoor.Platform.Services;
using Wendmoor.TownEvents;
using static Wendmoor.Tests.TaskRunner;

namespace Wendmoor.Tests.TownEvents;

public sealed class ContributionTests : IDisposable
{
    const string Me = "me";
    static readonly MedicineRef Syrup = MedicineRef.Get("Syrop(1)");

    readonly TestClock clock = new();
    readonly List<LogLine> log = [];
    readonly Engine engine;
    readonly GameState player;
    readonly GlobalEventController events = new();
    long simulatedUntil;

    public ContributionTests()
    {
        Log.SetAsyncContextListener(log.Add);
        engine = new Engine(clock);
        CognitoEntry.SaveID = Me;
        player = new SceneObject("Player").Add<GameState>();
        player.hospitalLevel = 12;
        simulatedUntil = clock.UnixSeconds - 86400;
        GlobalEventParser.Instance.SetCalendar(TestCalendar.Create());
        events.StartListening();
        events.IsRecordLoaded = true;
        events.SetCurrentEvent();
        Routines.Run(events.UpdateEverySecond());
    }

    public void Dispose()
    {
        engine.Dispose();
        Log.SetAsyncContextListener(null);
        Assert.DoesNotContain(log, static line => line.Level == LogLevel.Error);
    }

    static GlobalEventSynchronizer Synchronizer => GlobalEventSynchronizer.Instance;
    static GlobalEvent CurrentEvent => GlobalEventController.currentGlobalEvent!;

    void AddMedicine(MedicineRef medicine, int amount) => player.AddResource(medicine, amount, canExceedLimit: true, EconomySource.Tutorial);

    void SimulateNeighbours()
    {
        Neighbour[] neighbours = [.. Enumerable.Range(0, 40).Select(static i =>
            new Neighbour($"neighbour {i}", $"Hospital {i}", Temperament.Generous) { PublicSave = new() { SaveID = $"neighbour {i}", Level = 10 } })];
        WaitFor(new NeighbourContributions().Simulate(new SimulatedPeriod(neighbours, Me, simulatedUntil, clock.UnixSeconds)));
        simulatedUntil = clock.UnixSeconds;
    }

    void PlaySeconds(float seconds)
    {
        for (var i = 0; i < seconds * 30; i++) engine.Step();
    }

    [Fact]
    public void Each_unit_pays_and_counts_towards_the_next_goal()
    {
        AddMedicine(Syrup, 20);
        var coins = player.Coins;
        var diamonds = player.Diamonds;
        Assert.Equal(4, events.Contribute(4));
        Assert.Equal((4, 0, 4, 5),
            (CurrentEvent.personalProgress, CurrentEvent.GetCurrentGoalID(), CurrentEvent.GetCurrentGoalProgress(), CurrentEvent.GetCurrentGoalMax()));
        Assert.Equal(coins + 16, player.Coins);
        // The fifth unit reaches the first goal, which brings a tool. The fifteenth reaches the second goal, which brings diamonds, and from then on
        // each unit pays 5 coins.
        Assert.Equal(16, events.Contribute(100));
        Assert.Equal((20, 2, 5, 15),
            (CurrentEvent.personalProgress, CurrentEvent.personalGoal, CurrentEvent.GetCurrentGoalProgress(), CurrentEvent.GetCurrentGoalMax()));
        Assert.Equal((coins + 14 * 4 + 6 * 5, diamonds + 2, 0), (player.Coins, player.Diamonds, player.GetCureCount(Syrup)));
        Assert.Equal(1, player.GetCureCount(new MedicineRef(MedicineType.Special, 0)));
        Assert.Equal(0, events.Contribute(1));
    }

    [Fact]
    public void The_last_goal_repeats()
    {
        AddMedicine(Syrup, 130);
        var coins = player.Coins;
        Assert.Equal(130, events.Contribute(130));
        // The goals are 5, 15, 30, 50, 75, 100, 125 and so on.
        Assert.Equal((7, 5, 25), (CurrentEvent.GetCurrentGoalID(), CurrentEvent.GetCurrentGoalProgress(), CurrentEvent.GetCurrentGoalMax()));
        Assert.Equal((coins + 14 * 4 + 116 * 5, 3), (player.Coins, BoosterManager.Instance.boosterStorage[0]));
    }

    [Fact]
    public void New_players_can_look_at_the_event_but_not_contribute()
    {
        player.hospitalLevel = 7;
        AddMedicine(Syrup, 5);
        Assert.Equal((0, 5), (events.Contribute(5), player.GetCureCount(Syrup)));
        UIController.CreateHospitalUI().Popup<EventCenterPopupUI>().Open(events);
        PlaySeconds(1);
        Assert.Equal(Texts.Get("EVENTS/FROM_LEVEL", 8), ((Platform.Ui.Label)engine.Ui.Find("From level")!).Text);
    }

    [Fact]
    public void The_prize_for_a_place_is_paid_once_all_scores_are_known_even_after_a_month()
    {
        SimulateNeighbours();
        AddMedicine(Syrup, 400);
        events.Contribute(400);
        // There is no connection, so the last score isn't sent before the week ends. The player is then away for a month.
        OutsideServices.Current.Tables.State = ServiceState.Offline;
        PlaySeconds(1.5f);
        var eventId = CurrentEvent.id;
        clock.Now = clock.Now.AddDays(31);
        PlaySeconds(2);
        Assert.Equal((1, 0), (Synchronizer.UnrankedEvents.Count, Synchronizer.GetGlobalEventRewardForReloadSpawn().Count));
        Assert.NotEqual(eventId, CurrentEvent.id);
        Assert.Equal(0, CurrentEvent.personalProgress);

        // Saving and loading at this point doesn't lose anything.
        var text = Synchronizer.SaveToString();
        Synchronizer.LoadFromString(text);
        Assert.Equal(text, Synchronizer.SaveToString());
        events.SetCurrentEvent();

        OutsideServices.Current.Tables.State = ServiceState.Online;
        clock.Now = clock.Now.AddMinutes(1);
        PlaySeconds(2);
        // There is no result yet, because the neighbours haven't been simulated up to the end of the event.
        Assert.Single(Synchronizer.UnrankedEvents);
        SimulateNeighbours();
        clock.Now = clock.Now.AddMinutes(1);
        PlaySeconds(3);
        Assert.Empty(Synchronizer.UnrankedEvents);
        var prize = Assert.Single(Synchronizer.GetGlobalEventRewardForReloadSpawn());
        Assert.Equal(eventId, prize.EventID);
        var ranking = WaitFor(GlobalEventController.GetFinalRanking(eventId))!;
        Assert.Equal((41, Me, 400), (ranking.Count, ranking[0].GetSaveID(), ranking[0].score));
        // Scores that are written later no longer change the final ranking.
        WaitFor(CloudTables.Save(new ContributorModel { EventID = eventId, SaveID = "late", amount = 1000 }));
        Assert.Equal(Me, WaitFor(GlobalEventController.GetFinalRanking(eventId))![0].GetSaveID());

        Assert.True(Synchronizer.ClaimPrize(prize));
        Assert.False(Synchronizer.ClaimPrize(prize));
        Assert.DoesNotContain(eventId + "^", Synchronizer.SaveToString());
    }

    [Theory]
    [InlineData(3)]
    [InlineData(365)]
    public void An_event_ended_by_a_wrong_clock_continues_once_the_clock_is_right(int days)
    {
        clock.Now = new(2026, 3, 7, 9, 0, 0, TimeSpan.Zero);
        SimulateNeighbours();
        AddMedicine(Syrup, 40);
        events.Contribute(30);
        var eventId = CurrentEvent.id;
        var diamonds = player.Diamonds;
        var correctTime = clock.Now;
        Synchronizer.LoadFromString(Synchronizer.SaveToString());
        clock.Now = correctTime.AddDays(days);
        PlaySeconds(2);
        SimulateNeighbours();
        PlaySeconds(2);
        Assert.Empty(Synchronizer.UnrankedEvents);
        Assert.NotEqual(eventId, CurrentEvent.id);
        // The program is restarted in the meantime.
        Synchronizer.LoadFromString(Synchronizer.SaveToString());
        clock.Now = correctTime.AddHours(1);
        PlaySeconds(2);
        Assert.Equal((eventId, 30, 3), (CurrentEvent.id, CurrentEvent.personalProgress, CurrentEvent.personalGoal));
        SimulateNeighbours();
        events.Contribute(5);
        Assert.Equal(diamonds, player.Diamonds);

        // Now the event is really over, so its result can be determined.
        clock.Now = new(2026, 3, 9, 9, 0, 0, TimeSpan.Zero);
        Synchronizer.LoadFromString(Synchronizer.SaveToString());
        PlaySeconds(2);
        Assert.NotEmpty(Synchronizer.UnrankedEvents);
        SimulateNeighbours();
        Assert.Equal(35, WaitFor(GlobalEventController.GetFinalRanking(eventId))!.Single(static contributor => contributor.GetSaveID() == Me).score);
        PlaySeconds(2);
        Assert.Single(Synchronizer.GetGlobalEventRewardForReloadSpawn(), prize => prize.EventID == eventId);
    }

    /// <summary>The game doesn't know how many players win each prize until it has received the calendar.</summary>
    [Fact]
    public void The_players_place_is_kept_until_the_prizes_are_known()
    {
        AddMedicine(Syrup, 400);
        events.Contribute(400, CurrentEvent.id);
        Synchronizer.LoadFromString(Synchronizer.SaveToString());
        // Other players can already see the score while the event is running.
        PlaySeconds(2);
        Assert.Equal(400, WaitFor(GlobalEventAPI.GetSingleContribution(CurrentEvent.id, Me))?.amount);
        clock.Now = clock.Now.AddDays(7);
        PlaySeconds(2);
        Assert.Equal(0, events.Contribute(1, Synchronizer.UnrankedEvents[0].id));
        SimulateNeighbours();
        var config = GlobalEventParser.Instance.globalEventsModel!;
        foreach (var incompleteModel in new[] { null, new GlobalEventsConfigModel { StartTime = config.StartTime, LeaderboardLength = 150 } })
        {
            GlobalEventParser.Instance.SetCalendar(incompleteModel);
            PlaySeconds(2);
            Assert.Contains(Synchronizer.UnrankedEvents, static endedEvent => endedEvent.personalProgress == 400);
        }
        GlobalEventParser.Instance.SetCalendar(config);
        PlaySeconds(3);
        Assert.Single(Synchronizer.GetGlobalEventRewardForReloadSpawn());
    }

    [Fact]
    public void A_longer_calendar_may_end_the_event_early_but_not_take_its_prize()
    {
        SimulateNeighbours();
        AddMedicine(Syrup, 400);
        events.Contribute(400);
        var eventId = CurrentEvent.id;
        Synchronizer.LoadFromString(Synchronizer.SaveToString());
        var calendar = TestCalendar.Create();
        calendar.LenghtInWeeks++;
        GlobalEventParser.Instance.SetCalendar(calendar);
        Assert.NotEqual(eventId, GlobalEventController.currentGlobalEvent?.id);
        SimulateNeighbours();
        PlaySeconds(3);
        Assert.Equal(eventId, Assert.Single(Synchronizer.GetGlobalEventRewardForReloadSpawn()).EventID);
    }

    [Fact]
    public void Neighbours_grow_over_the_week_and_spread_around_the_player()
    {
        SimulateNeighbours();
        var initialScores = LoadScores();
        clock.Now = new(2026, 3, 6, 12, 0, 0, TimeSpan.Zero);
        SimulateNeighbours();
        var laterScores = LoadScores();
        Assert.All(initialScores, score => Assert.True(laterScores[score.Key] >= score.Value));
        // At the end of the week, some neighbours must be ahead of somebody who plays for twenty minutes a day and contributes about 62 syrups.
        clock.Now = new(2026, 3, 8, 23, 59, 59, TimeSpan.Zero);
        SimulateNeighbours();
        var finalScores = LoadScores().Values.OrderDescending().ToArray();
        Assert.InRange(finalScores[0], 250, 400);
        Assert.InRange(finalScores.Count(static score => score > 62), 10, 22);

        static Dictionary<string, int> LoadScores() =>
            WaitFor(CloudTables.Query<ContributorModel>(CurrentEvent.id)).ToDictionary(static row => row.SaveID, static row => row.amount);
    }

    [Fact]
    public void Cures_count_for_the_event_that_was_running_at_that_moment()
    {
        var cureEvent = GlobalEventNotificationCenter.Instance.CurePatientGlobalEvent;
        cureEvent.Invoke(new("BlueDoc"));
        Assert.Equal(0, CurrentEvent.personalProgress);
        // It is already Monday where the player lives, but the event only changes at midnight UTC.
        clock.Now = new(2026, 3, 8, 20, 0, 0, TimeSpan.Zero);
        clock.UtcOffsetHours = 10;
        cureEvent.Invoke(new("BlueDoc"));
        Assert.Equal(("EVENTS/CHOIR", 0), (GlobalEventParser.Instance.CurrentGlobalEventConfig!.EventTitle, CurrentEvent.personalProgress));
        // The game only notices that the event has changed when the next patient is cured. The new event counts the patients of doctors, but not
        // those in beds.
        clock.Now = new(2026, 3, 9, 0, 0, 0, TimeSpan.Zero);
        cureEvent.Invoke(new("BlueDoc"));
        cureEvent.Invoke(new("2xBedsRoom"));
        Assert.Equal(("EVENTS/CAROUSEL", 1), (GlobalEventParser.Instance.CurrentGlobalEventConfig!.EventTitle, CurrentEvent.personalProgress));
        Assert.Equal(0, Synchronizer.UnrankedEvents[0].personalProgress);
        clock.Now = clock.Now.AddSeconds(-1);
        events.StartEventIfDue();
        Assert.IsType<MedicineContributeGlobalEvent>(CurrentEvent);
        clock.Now = clock.Now.AddSeconds(1);
        events.StartEventIfDue();
        Assert.Equal(1, CurrentEvent.personalProgress);
    }

    [Fact]
    public void The_towns_total_never_falls_and_reaches_its_goal_before_the_end()
    {
        const int Week = 604800, Goal = 100;
        var townTotal = new GlobalEventContributionCounterFaked(Week, Goal, gameEventMaxGoalWithNoise: 106);
        var previousTotal = 0;
        for (var hour = 0; hour <= 168; hour++)
        {
            townTotal.Update(Week - hour * 3600, ownScore: 0);
            Assert.InRange(townTotal.CurrentContribution, previousTotal, 106);
            previousTotal = townTotal.CurrentContribution;
            if (hour == 84) Assert.InRange(previousTotal, 50, 60);
        }
        Assert.Equal(106, previousTotal);
        var counter = new GlobalEventContributionCounterFaked(Week, Goal, gameEventMaxGoalWithNoise: 106);
        counter.Update(Week, ownScore: 70);
        Assert.Equal(70, counter.CurrentContribution);
    }

    [Theory]
    [InlineData(6, 100, "17 15 14 5 2 1")]
    [InlineData(6, 8, "5 2 1")]
    [InlineData(2, 100, "5 2 1")]
    public void A_short_ranking_can_be_filled_with_generated_players(int limit, int targetSum, string scores) =>
        Assert.Equal(scores, string.Join(' ',
            ContributorGenerator.Fake([new("a", 5), new("b", 2), new("c", 1)], limit, targetSum).Select(static contributor => contributor.score)));

    [Theory]
    [InlineData("")]
    [InlineData("FINISHED!!True!0!False")]
    [InlineData("Nonsense;1;2!x%y^!!-5!")]
    [InlineData("CurePatientActivityGlobalEvent;GE_1_0_X;8;-3;x;{};[];<>;HealPatientInDoctorRoom;AnyDoc!")]
    [InlineData("CollectOnMapActivityGlobalEvent;GE_1_0_X;8;3;0;{coin;||5#dynamic=False};[];<>;CollectOnMap;3")]
    public void Damaged_texts_dont_prevent_saving(string text)
    {
        Synchronizer.LoadFromString(text);
        Assert.Equal("FINISHED!!True!0!False", Synchronizer.SaveToString());
    }

    [Theory]
    [InlineData("Coin?150?False", "coin;||150#dynamic=False")]
    [InlineData("Booster?2?True?3", "booster;||2#3#dynamic=True")]
    [InlineData("GoodieBox?1?False", "bundle;||1@goodieBox=False")]
    public void Prizes_in_old_saves_are_still_valid(string saved, string expected) =>
        Assert.Equal(expected, GlobalEventRewardModel.Parse(saved).SaveToString());
}
