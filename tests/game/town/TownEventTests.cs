using System.Diagnostics;
using Wendmoor.Friendship;
using Wendmoor.TownEvents;
using static Wendmoor.Tests.TaskRunner;

namespace Wendmoor.Tests.TownEvents;

/// <summary>Tests of the items that a town event places on the player's land, and of the event centre.</summary>
[Collection(nameof(NonParallelTests))]
public sealed class TownEventTests
{
    const int MaxItems = 8, IntervalSeconds = 240;

    /// <summary>Starts an event of the same kind as in the given week of the calendar. By default, this is one that places items on the land.</summary>
    static GlobalEventController StartEvent(int level = 12, int week = 2, int goalCount = 5)
    {
        var config = TestCalendar.Create();
        // Use this kind of event for all weeks, because the current week may have another one.
        foreach (var weekEvent in config.Events)
        {
            weekEvent.Type = config.Events[week].Type;
            weekEvent.OtherParams = config.Events[week].OtherParams;
            weekEvent.Goals = weekEvent.Goals![..goalCount];
        }
        GameState.Get().hospitalLevel = level;
        GlobalEventParser.Instance.SetCalendar(config);
        var events = new GlobalEventController { IsRecordLoaded = true };
        events.StartListening();
        events.SetCurrentEvent();
        return events;
    }

    [Fact]
    public void Each_collected_item_counts_once_and_appears_again_later()
    {
        using var hospital = new TestHospital();
        StartEvent();
        var itemManager = new GlobalEventChestsManager();
        var townEvent = (CollectOnMapActivityGlobalEvent)GlobalEventController.currentGlobalEvent!;
        itemManager.Initialize(hospital.Map);
        Assert.Equal(MaxItems, itemManager.Chests.Count());
        Assert.Equal(MaxItems, itemManager.Chests.Select(static item => item.Position).Distinct().Count());

        var firstItem = itemManager.Chests.First();
        firstItem.Get<SuperObject>()!.Clicked();
        itemManager.PickUpChest(firstItem);
        Assert.Equal((MaxItems - 1, 1), (itemManager.Chests.Count(), townEvent.personalProgress));
        hospital.PlaySeconds(IntervalSeconds + 1);
        Assert.Equal(MaxItems, itemManager.Chests.Count());
        hospital.PlaySeconds(IntervalSeconds + 1);
        Assert.Equal(MaxItems, itemManager.Chests.Count());

        foreach (var item in itemManager.Chests.ToArray()) itemManager.PickUpChest(item);
        // A new level doesn't bring collected items back, but loading the hospital again does.
        itemManager.Refresh(hospital.Map);
        Assert.Empty(itemManager.Chests);
        itemManager.Initialize(hospital.Map);
        Assert.Equal((MaxItems, MaxItems + 1), (itemManager.Chests.Count(), townEvent.personalProgress));
        itemManager.Initialize(map: null);
        Assert.Empty(itemManager.Chests);
        Assert.Empty(hospital.Map.TreasureSpots.OccupiedSpots);
    }

    [Fact]
    public void Items_only_appear_for_players_with_the_required_level()
    {
        using var hospital = new TestHospital();
        StartEvent(level: 7);
        var itemManager = new GlobalEventChestsManager();
        itemManager.Initialize(hospital.Map);
        Assert.Empty(itemManager.Chests);
        GameState.Get().hospitalLevel = 8;
        itemManager.Refresh(hospital.Map);
        Assert.Equal(MaxItems, itemManager.Chests.Count());
    }

    [Fact]
    public void Chosen_contributions_count_once_and_are_reset_when_the_popup_is_refreshed()
    {
        using var hospital = new TestHospital();
        CognitoEntry.SaveID = "me";
        UIController.CreateHospitalUI();
        var events = StartEvent(week: 0);
        GameState.Get().AddResource(MedicineRef.Get("Syrop(1)"), 9, canExceedLimit: true, EconomySource.Tutorial);
        var popup = UIController.get.Popup<EventCenterPopupUI>();
        string GetChosenAmount() => ((Label)hospital.Engine.Ui.Find("Chosen")!).Text;

        popup.Open(events);
        hospital.PlaySeconds(1);
        hospital.Click("More", times: 3);
        hospital.Click("Bring now");
        Assert.Equal((3, "x0"), (GlobalEventController.currentGlobalEvent!.personalProgress, GetChosenAmount()));

        hospital.Click("More", times: 2);
        Assert.Equal("x2", GetChosenAmount());
        popup.Get<EventCenterPopupInitializer>()!.ReinitializeWhileOpened();
        Assert.Equal("x0", GetChosenAmount());
    }

    [Theory]
    [InlineData(5, 0, "5, 15, 30, 50, 75")]
    [InlineData(5, 74, "5, 15, 30, 50, 75")]
    [InlineData(5, 75, "15, 30, 50, 75, 100")]
    [InlineData(2, 14, "5, 15")]
    [InlineData(2, 15, "15, 25")]
    [InlineData(2, 38, "35, 45")]
    public void The_next_goal_is_always_shown_however_few_goals_the_event_has(int goalCount, int progress, string expectedSteps)
    {
        using var hospital = new TestHospital();
        CognitoEntry.SaveID = "me";
        UIController.CreateHospitalUI();
        var events = StartEvent(week: 0, goalCount: goalCount);
        GameState.Get().AddResource(MedicineRef.Get("Syrop(1)"), progress, canExceedLimit: true, EconomySource.Tutorial);
        events.Contribute(progress);
        UIController.get.Popup<EventCenterPopupUI>().Open(events);
        hospital.PlaySeconds(2);
        Assert.Equal(expectedSteps, string.Join(", ", hospital.Engine.Ui.Find("Road/Prizes")!.Children.Select(static step => step.Name["Step ".Length..])));
    }

    [Fact]
    public void A_drag_interrupted_by_another_popup_doesnt_block_the_event_centre()
    {
        using var hospital = new TestHospital();
        CognitoEntry.SaveID = "me";
        UIController.CreateHospitalUI();
        var events = StartEvent(week: 0);
        GameState.Get().AddResource(MedicineRef.Get("Syrop(1)"), 9, canExceedLimit: true, EconomySource.Tutorial);
        UIController.get.Popup<EventCenterPopupUI>().Open(events);
        hospital.PlaySeconds(1);
        var ui = hospital.Engine.Ui;
        var input = hospital.Engine.Input;
        input.MovePointer(ui.ToPixels(ui.Find("Well/Hand")!.Area.Centre));
        hospital.PlaySeconds(0.1f);
        input.Press(MouseButton.Left);
        hospital.PlaySeconds(0.1f);
        input.MovePointer(ui.ToPixels(ui.Find("Hamster")!.Area.Centre));
        hospital.PlaySeconds(0.1f);
        Assert.NotNull(ui.Find("Glow"));
        input.ReleaseAll();
        hospital.PlaySeconds(0.1f);
        Assert.Null(ui.Find("Glow"));
    }

    [Theory]
    [InlineData(0, 0, "")]
    [InlineData(7, 0, "You 7")]
    [InlineData(7, 2, "Hospital 2 20, Hospital 1 10, You 7")]
    [InlineData(7, 3, "You 7")]     // the others are on the podium
    public void The_list_isnt_called_empty_if_the_others_are_on_the_podium(int ownScore, int otherCount, string expectedList)
    {
        using var hospital = new TestHospital();
        CognitoEntry.SaveID = "me";
        UIController.CreateHospitalUI();
        var events = StartEvent(week: 0);
        var id = GlobalEventController.currentGlobalEvent!.id;
        WaitFor(CloudTables.SaveAll([.. Enumerable.Range(1, otherCount).Select(i => new ContributorModel { EventID = id, SaveID = $"player {i}", amount = 10 * i })]));
        WaitFor(PublicSaveConnector.SaveAllAsync(
            [.. Enumerable.Range(1, otherCount).Select(static i => new PublicSaveModel { SaveID = $"player {i}", Name = $"Hospital {i}", Level = 9 })]));
        GameState.Get().AddResource(MedicineRef.Get("Syrop(1)"), 9, canExceedLimit: true, EconomySource.Tutorial);
        events.Contribute(ownScore);

        UIController.get.Popup<EventCenterPopupUI>().Open(events);
        hospital.PlaySeconds(1);
        IEnumerable<string> GetColumn(string name) => hospital.Engine.Ui.FindAll($"List/Entry/{name}").OfType<Label>().Select(static label => label.Text);
        Assert.Equal(expectedList, string.Join(", ", GetColumn("Name").Zip(GetColumn("Score"), static (name, score) => $"{name} {score}")));
        Assert.Equal(expectedList.Length == 0, hospital.Engine.Ui.Find("Nobody") is not null);
    }

    [Fact]
    public void The_event_centre_shows_the_players_progress_who_wins_what_and_how_friends_are_doing()
    {
        using var hospital = new TestHospital();
        CognitoEntry.SaveID = "me";
        UIController.CreateHospitalUI();
        var events = StartEvent(week: 0);
        var id = GlobalEventController.currentGlobalEvent!.id;
        foreach (var (name, score) in new[] { ("Anna", 6), ("Ben", 20) })
        {
            WaitFor(CloudTables.Save(new ContributorModel { EventID = id, SaveID = name, amount = score }));
            WaitFor(PublicSaveConnector.SaveAllAsync([new PublicSaveModel { SaveID = name, Name = name, Level = 9 }]));
        }
        FriendsDataZipper.InGameFriends = static () => [new InGameFriend("Anna")];
        FriendsDataZipper.ZipFbInGameFriends();
        GameState.Get().AddResource(MedicineRef.Get("Syrop(1)"), 7, canExceedLimit: true, EconomySource.Tutorial);
        events.Contribute(7);
        string?[] prizes = [.. GlobalEventController.currentGlobalEvent.PrizesForRanking.Select(static prize => prize.Picture)];
        string GetRanking() => string.Join(", ", hospital.Engine.Ui.FindAll("Leaderboard/Entry")
            .Select(row => $"{((Label)row.Find("Name")!).Text} {Array.IndexOf(prizes, ((Picture)row.Find("Prize")!).Model) + 1}"));

        UIController.get.Popup<EventCenterPopupUI>().Open(events);
        hospital.PlaySeconds(1);
        Assert.Equal("7 / 15", ((Label)hospital.Engine.Ui.Find("Road/You/Done")!).Text);
        hospital.Click("Tab 2");
        Assert.Equal("Ben 1, You 2, Anna 2", GetRanking());
        hospital.Click("Whose/Friends");
        Assert.Equal("You 2, Anna 2", GetRanking());
        // The event centre closes when the player sets out for Anna's hospital.
        hospital.Click("Entry/Visit");
        Assert.False(UIController.get.Popup<EventCenterPopupUI>().IsVisible);
    }

    [Theory]
    [InlineData(1, 5)]    // the patients of all doctors
    [InlineData(6, 2)]    // those in beds
    public void Only_the_right_patients_count_and_the_first_goal_is_announced(int week, int expectedProgress)
    {
        using var hospital = new TestHospital();
        UIController.CreateHospitalUI();
        StartEvent(week: week);
        for (var i = 0; i < 5; i++) ProgressEvents.Report(new PatientRewardCollected("BlueDoc", Coins: 10));
        for (var i = 0; i < 2; i++) ProgressEvents.Report(new PatientCuredInBed(new SceneObject("Patient").Add(new HospitalCharacterInfo())));
        hospital.PlaySeconds(0.5f);
        Assert.Equal((expectedProgress, expectedProgress >= 5),
            (GlobalEventController.currentGlobalEvent!.personalProgress, hospital.Engine.Ui.Find("Goal reached") is not null));
    }

    [Fact]
    public void Players_are_reminded_of_events_in_the_morning()
    {
        using var hospital = new TestHospital();
        StartEvent(week: 0);
        Assert.Equal(["EventBegins 9 March 07:01", "EventContinues 4 March 07:01"],
            new TownEventsFeature().Reminders.Select(static reminder => $"{reminder.Priority} {reminder.Notification.FireDate:d MMMM HH:mm}"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_new_event_is_presented_when_the_player_has_nothing_else_to_do(bool isTutorialGuiding)
    {
        using var hospital = new TestHospital();
        CognitoEntry.SaveID = "me";
        var hub = UIController.CreateHospitalUI();
        TutorialStatus.IsTutorialAvailable = true;
        TutorialStatus.SetConditions(() => isTutorialGuiding, static () => false);
        StartEvent();
        new TownEventsFeature().SetUpSite(hospital.Map, save: null);
        var camera = hospital.Root.MainCamera!;
        var previousView = camera.LookingAt = new(31, 0, 35);
        var settings = hub.Popup<SettingsPopup>();
        settings.Show();
        hospital.PlaySeconds(10);
        Assert.False(hub.Popup<EventCenterPopupUI>().IsVisible);
        settings.Exit();
        hospital.PlaySeconds(10);
        Assert.True(hub.Popup<EventCenterPopupUI>().IsVisible);
        // Whatever the tutorial is talking about stays in view.
        for (var i = 0; i < 60; i++) hospital.Engine.BeginDraw(Engine.StepSeconds);
        Assert.Equal(isTutorialGuiding, camera.LookingAt == previousView);
    }

    [Fact]
    public void The_ranking_waits_for_what_others_did_while_the_player_was_away()
    {
        using var hospital = new TestHospital();
        CognitoEntry.SaveID = "me";
        UIController.CreateHospitalUI();
        var events = StartEvent(week: 0);
        OtherPlayersSync.Restart();
        UIController.get.Popup<EventCenterPopupUI>().Open(events);
        hospital.PlaySeconds(1);
        Assert.Equal(Texts.Get("EVENTS/COUNTING"), ((Label)hospital.Engine.Ui.Find("Nobody")!).Text);
        WaitFor(CloudTables.Save(new ContributorModel { EventID = GlobalEventController.currentGlobalEvent!.id, SaveID = "neighbour", amount = 10 }));
        WaitFor(PublicSaveConnector.SaveAllAsync([new PublicSaveModel { SaveID = "neighbour", Name = "Windflower", Level = 9 }]));
        OtherPlayersSync.SetCompleted();
        hospital.PlaySeconds(1);
        Assert.Null(hospital.Engine.Ui.Find("Nobody"));
    }

    [Fact]
    public void A_prize_can_be_claimed_as_soon_as_it_has_been_won()
    {
        using var hospital = new TestHospital();
        CognitoEntry.SaveID = "me";
        UIController.CreateHospitalUI();
        var events = StartEvent(week: 0);
        GameState.Get().AddResource(MedicineRef.Get("Syrop(1)"), 9, canExceedLimit: true, EconomySource.Tutorial);
        events.Contribute(9);
        hospital.Clock.Now = hospital.Clock.Now.AddDays(7);
        events.StartEventIfDue();
        // Only a score that has been safely stored is final.
        var record = GlobalEventSynchronizer.Instance;
        record.LoadFromString(record.SaveToString());
        events.SetCurrentEvent();
        WaitFor(new NeighbourContributions().Simulate(new SimulatedPeriod([], "me", hospital.Clock.UnixSeconds, hospital.Clock.UnixSeconds)));

        // The player's place is already shown before the prize is known.
        UIController.get.Popup<EventCenterPopupUI>().Open(events);
        hospital.PlaySeconds(1);
        Assert.Equal(Texts.Get("EVENTS/YOUR_PLACE", "1"), ((Label)hospital.Engine.Ui.Find("Last event/Place")!).Text);
        Assert.Null(hospital.Engine.Ui.Find("Last event/Claim"));
        Routines.Run(events.UpdateEverySecond());
        hospital.PlaySeconds(2);
        Assert.NotNull(hospital.Engine.Ui.Find("Last event/Claim"));
        UIController.get.Popup<EventEndedPopup>().Open();
        hospital.PlaySeconds(1);
        Assert.Equal((Texts.Get("EVENTS/YOUR_PLACE", "1"), "9"),
            (((Label)hospital.Engine.Ui.Find("EventEndedPopup/Place")!).Text, ((Label)hospital.Engine.Ui.Find("EventEndedPopup/Score")!).Text));
    }

    [Fact]
    public void The_event_centre_opens_quickly_even_with_many_participants()
    {
        const int ParticipantCount = 150;
        using var hospital = new TestHospital();
        CognitoEntry.SaveID = "me";
        UIController.CreateHospitalUI();
        var events = StartEvent();
        var id = GlobalEventController.currentGlobalEvent!.id;
        // The player with the highest score has no public save, so the game doesn't know their name.
        WaitFor(
            CloudTables.SaveAll([.. Enumerable.Range(0, ParticipantCount + 1)
                .Select(i => new ContributorModel { EventID = id, SaveID = $"player {i}", amount = i })]));
        WaitFor(PublicSaveConnector.SaveAllAsync(
            [.. Enumerable.Range(0, ParticipantCount).Select(static i => new PublicSaveModel { SaveID = $"player {i}", Name = $"Hospital {i}", Level = 9 })]));
        WaitFor(events.GetRanking(friendsOnly: false));

        var popup = UIController.get.Popup<EventCenterPopupUI>();
        var durations = new List<double>();
        // Other programs may slow this down, so one attempt that is fast enough will do.
        while (durations.Count < 40 && (durations.Count == 0 || durations[^1] >= 66))
        {
            var start = Stopwatch.GetTimestamp();
            popup.Open(events, EventCenterPopupInitializer.Ranking);
            hospital.Engine.Step();
            hospital.Engine.Step();
            durations.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            Assert.True(popup.IsVisible);
            hospital.PlaySeconds(1);
            string[] names = [.. hospital.Engine.Ui.FindAll("Entry/Name").OfType<Label>().Select(static name => name.Text)];
            Assert.Contains("Hospital 149", names);
            Assert.DoesNotContain(Texts.Get("GAME_NAME"), names);
            popup.Exit();
            hospital.PlaySeconds(1);
        }
        Assert.True(durations[^1] < 66, $"It took {durations.Min():0} ms at least, the first time {durations[0]:0}.");
    }
}
