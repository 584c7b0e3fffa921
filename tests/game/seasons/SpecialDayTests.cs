using Wendmoor.Art;
using Wendmoor.Events;
using Wendmoor.Platform.Modelling;
using Wendmoor.TownEvents;
using static Wendmoor.Balance.BalanceableFactory;
using static Wendmoor.Balance.StandardEventKeys;

namespace Wendmoor.Tests.Seasons;

/// <summary>Tests of special days, on which some prices, rewards and times are different.</summary>
public sealed class SpecialDayTests : IDisposable
{
    static readonly StandardEventsConfigModel ShippedConfig =
        Content.Read<Dictionary<string, StandardEventsConfigModel>>("services/special-days.json")["specialDays"];

    readonly TestClock clock = new();
    readonly List<LogLine> log = [];
    readonly Engine engine;
    readonly GameState player;

    public SpecialDayTests()
    {
        Log.SetAsyncContextListener(log.Add);
        engine = new Engine(clock);
        player = new SceneObject("Player").Add<GameState>();
        player.hospitalLevel = 30;
    }

    public void Dispose()
    {
        engine.Dispose();
        Log.SetAsyncContextListener(null);
        Assert.DoesNotContain(log, static line => line.Level == LogLevel.Error);
    }

    int CountAndClearErrors() => log.RemoveAll(static line => line.Level == LogLevel.Error);

    void SetTime(string time)
    {
        clock.Now = DateTimeOffset.Parse(time + "Z", null);
        engine.Step();
    }

    /// <summary>Returns a calendar with one event, which starts at noon on the Wednesday of every second week and lasts for a day.</summary>
    static StandardEventsConfigModel CreateCalendar(params EventEffectModel[] effects) => new()
    {
        StartTime = "0 0 1 1 * 2024", LenghtInWeeks = 2, MinVersion = "-", MaxVersion = "-",
        Events = [new() { EventUniqueID = "day", WeekNumber = 1, StartTimeCron = "0 12 * * 3", EventDuration = 86400, Effects = [.. effects] }],
    };

    static EventEffectModel CreateEffect(string type, string parameter, int level = 1) => new() { Type = type, Parameter = parameter, MinLevel = level };

    [Theory]
    [InlineData("2024-01-03 13:00:00", false)]
    [InlineData("2024-01-10 12:00:00", false)]
    [InlineData("2024-01-10 12:00:01", true)]
    [InlineData("2024-01-11 11:59:59", true)]
    [InlineData("2024-01-11 12:00:00", false)]
    [InlineData("2024-01-17 13:00:00", false)]
    [InlineData("2024-01-24 13:00:00", true)]
    [InlineData("2023-12-27 13:00:00", false)]
    public void An_event_returns_with_its_week(string time, bool isActive)
    {
        SetTime(time);
        StandardEventConfig.InitializeEvent(CreateCalendar(CreateEffect("coinsForAds_FACTOR", "2")));
        Assert.Equal(isActive, StandardEventConfig.CanPlayerParticipateInAnyEvent());
    }

    /// <summary>Whenever the game reads a number that events can change, it checks whether an event is running.</summary>
    [Fact]
    public void Effects_begin_and_end_exactly_on_time_even_after_an_absence()
    {
        var coinReward = CreateGoldForDoctorRoomsBalanceable(10, masterableObject: null);
        SetTime("2026-01-13 09:00:00");
        StandardEventConfig.InitializeEvent(ShippedConfig);
        foreach (var (time, expected) in new[]
        {
            ("2026-01-14 12:00:00", 10), ("2026-01-14 12:00:01", 20), ("2026-01-14 19:59:59", 20), ("2026-01-14 20:00:00", 10),
            // The clock jumps back and forth by several weeks.
            ("2026-02-13 13:00:00", 20), ("2026-01-14 13:00:00", 20), ("2026-01-14 11:00:00", 10), ("2026-02-13 12:00:01", 20),
        })
        {
            SetTime(time);
            Assert.Equal((time, expected), (time, coinReward.GetBalancedValue()));
        }
    }

    [Fact]
    public void New_players_are_told_from_which_level_an_event_is_open_to_them()
    {
        SetTime("2024-01-10 13:00:00");
        StandardEventConfig.InitializeEvent(CreateCalendar(CreateEffect("coinsForAds_FACTOR", "2", level: 15), CreateEffect("diamondsForAds_FACTOR", "2", level: 20),
            CreateEffect("coinsForAds_FACTOR", "3", level: 16)));
        player.hospitalLevel = 15;
        Assert.Equal((false, true, 16), (StandardEventConfig.CanPlayerParticipateInAnyEvent(),
            StandardEventConfig.IsThereAnyEventButPlayerCannotParticipateInAny(), StandardEventConfig.GetMinimumLevelFromPartialEventData()));
        player.hospitalLevel = 16;
        Assert.Equal(3, StandardEventConfig.GetValueFromPartialEvent(coinsForAds_FACTOR, defaultValue: 1));
        Assert.Equal(["EVENTS/EVENT_INFO_30"], StandardEventConfig.GetDescriptionList());
    }

    [Theory]
    [InlineData("coinsForAds_FACTOR", "-2")]
    [InlineData("coinsForAds_FACTOR", "NaN")]
    [InlineData("coinsForAds_FACTOR", "1e99")]
    [InlineData("medicineProductionTime_FACTOR", "75000")]
    [InlineData("coinsForAds_FACTOR", "1,5")]
    [InlineData("coinsForAds_FACTOR", "")]
    [InlineData("36", "2")]
    [InlineData("freeDiamonds", "2")]
    public void An_unreadable_effect_ends_the_list_of_effects(string type, string parameter)
    {
        SetTime("2024-01-10 13:00:00");
        StandardEventConfig.InitializeEvent(CreateCalendar(CreateEffect("expForDoctors_FACTOR", "2"), CreateEffect(type, parameter), CreateEffect("diamondsForAds_FACTOR", "9")));
        Assert.Equal(1, CountAndClearErrors());
        Assert.Equal((2, 1, 1), (StandardEventConfig.GetValueFromPartialEvent(expForDoctors_FACTOR, defaultValue: 1),
            StandardEventConfig.GetValueFromPartialEvent(coinsForAds_FACTOR, defaultValue: 1),
            StandardEventConfig.GetValueFromPartialEvent(diamondsForAds_FACTOR, defaultValue: 1)));
    }

    [Fact]
    public void An_invalid_row_leaves_all_days_as_usual()
    {
        SetTime("2024-01-10 13:00:00");
        foreach (var damage in new Action<StandardEventsConfigModel>[]
        {
            static row => row.StartTime = "soon", static row => row.Events[0].StartTimeCron = "now and then", static row => row.StartTime = "0 0 1 1 * 9000",
            static row => row.LenghtInWeeks = int.MaxValue,
            static row => row.Events[0].EventDuration = -5, static row => row.Events[0].EventDuration = int.MaxValue, static row => row.MinVersion = "99.0",
            static row => row.MaxVersion = "new", static row => row.Events.Clear(),
        })
        {
            var row = CreateCalendar(CreateEffect("coinsForAds_FACTOR", "2"));
            damage(row);
            StandardEventConfig.SetCurrentEvent(null);
            try { StandardEventConfig.InitializeEvent(row); }
            catch (Exception exception) when (exception is ArgumentException or FormatException) { }
            Assert.InRange(StandardEventConfig.GetValueFromPartialEvent(coinsForAds_FACTOR, defaultValue: 1), 1, 2);
        }
        Assert.InRange(CountAndClearErrors(), 2, 4);
    }

    /// <summary>Tests every factor that the game uses, except the one for how long VIPs wait to be cured.</summary>
    [Fact]
    public void Every_effect_changes_its_number()
    {
        var numbers = new Dictionary<StandardEventKeys, Func<float>>
        {
            [positiveEnergyRewardForHelpInTreatment_MIN_FACTOR] = () => CreateMinPositiveEnergyRewardForTreatmentRoomHelpBalanceable().GetBalancedValue(),
            [positiveEnergyRewardForHelpInTreatment_MAX_FACTOR] = () => CreateMaxPositiveEnergyRewardForTreatmentRoomHelpBalanceable().GetBalancedValue(),
            [shovelDrawChance_FACTOR] = () => CreateShovelDrawChanceBalanceable().GetBalancedValue(),
            [positiveEnergyFromKids_FACTOR] = () => CreateDoctorRoomsPositiveEnergyFromKids(4, masterableObject: null).GetBalancedValue(),
            [spawnKidChance_FACTOR] = () => CreateSpawnKidsChanceBalanceable().GetBalancedValue(),
            [nextEpidemyCooldown_FACTOR] = () => CreateEpidemyCooldownBalanceable().GetBalancedValue(),
            [nextVIPArriveCooldown_FACTOR] = () => CreateVIPArriveCooldownBalanceable(masterableObject: null).GetBalancedValue(),
            [nextFreeBubbleBoy_FACTOR] = () => CreateNextFreeBubbleBoyBalanceable().GetBalancedValue(),
            [treasureChestInterval_FACTOR] = () => CreateTreasureChestSpawnCooldownBalanceable().GetBalancedValue(),
            [bacteriaSpreadDuration0_FACTOR] = () => CreateBacteriaSpreadDuration_0_Balanceable().GetBalancedValue(),
            [bacteriaSpreadDuration1_FACTOR] = () => CreateBacteriaSpreadDuration_1_Balanceable().GetBalancedValue(),
            [bacteriaSpreadDuration2_FACTOR] = () => CreateBacteriaSpreadDuration_2_Balanceable().GetBalancedValue(),
            [expForGardenHelp_FACTOR] = () => CreateExpForGardenHelpBalanceable().GetBalancedValue(),
            [panaceaCollectorFillRate_FACTOR] = () => CreatePanaceaCollectorFillRateBalanceable().GetBalancedValue(),
            [patientToDiagnoseChance_FACTOR] = () => CreatePatientToDiagnozeChanceBalanceable().GetBalancedValue(),
            [patientWithBacteriaChance_FACTOR] = () => CreatePatientWithBacteriaChanceBalanceable().GetBalancedValue(),
            [bacteriaReward0_FACTOR] = () => CreateBacteriaReward_0_Balanceable().GetBalancedValue(),
            [bacteriaReward1_FACTOR] = () => CreateBacteriaReward_1_Balanceable().GetBalancedValue(),
            [bacteriaReward2_FACTOR] = () => CreateBacteriaReward_2_Balanceable().GetBalancedValue(),
            [shovelDrawChanceForHelpInGarden_FACTOR] = () => CreateShovelDrawChanceForGardenHelpBalanceable().GetBalancedValue(),
            [doctorsWorkingTime_FACTOR] = () => CreateDoctorRoomsCureTime(90, masterableObject: null).GetBalancedValue(),
            [medicineProductionTime_FACTOR] = () => CreateMedicineProductionTimeBalanceable(60, (MasterableProperties?)null).GetBalancedValue(),
            [diagnosticStationsTime_FACTOR] = () => CreateDiagnosisTime(600, masterableObject: null).GetBalancedValue(),
            [expForDoctors_FACTOR] = () => CreateXPForDoctorRoomsBalanceable(5, masterableObject: null).GetBalancedValue(),
            [expForMedicineProduction_FACTOR] = () => CreateMedicineProductionXPBalanceable(5).GetBalancedValue(),
            [expForTreatmentRooms_FACTOR] = () => CreateXPForTreatmentRoomsBalanceable(5).GetBalancedValue(),
            [coinsForDoctorRooms_FACTOR] = () => CreateGoldForDoctorRoomsBalanceable(5, masterableObject: null).GetBalancedValue(),
            [coinsForTreatmentRooms_FACTOR] = () => CreateGoldForTreatmentRoomsBalanceable(5).GetBalancedValue(),
            [costOfDiagnosis_FACTOR] = () => CreateDiagnosisCostBalanceable(5).GetBalancedValue(),
            [rewardForTODOSCoins_FACTOR] = () => CreateRewardForTODOsCoinsBalanceable().GetBalancedValue(),
            [expForHelpingInTreatmentRoom_FACTOR] = () => CreateExpRewardForHelpInTreatmentRoomBalanceable().GetBalancedValue(),
            [coinsForAds_FACTOR] = () => CreateCoinsForAdsAmountBalanceable(100).GetBalancedValue(),
            [diamondsForAds_FACTOR] = () => CreateDiamondsForAdsAmountBalanceable(2).GetBalancedValue(),
        };
        Assert.Equal([generalData, vipCureTime_FACTOR, nextVIPPenalizedArrive_FACTOR, maxGiftsPerDay_FACTOR, rewardForTODOSDiamonds_FACTOR],
            Enum.GetValues<StandardEventKeys>().Except(numbers.Keys));
        foreach (var (key, getNumber) in numbers)
        {
            StandardEventConfig.SetCurrentEvent(null);
            var usualNumber = getNumber();
            StandardEventConfig.SetCurrentEvent(new("day", engine.Clock.Now.AddDays(-1), engine.Clock.Now.AddDays(1)), new StandardEventPartialData(key, eventValue: 2, minLevel: 1));
            Assert.Equal((key, usualNumber * 2), (key, getNumber()));
        }
    }

    [Theory]
    [InlineData(costOfDiagnosis_FACTOR, 0f, 0f)]
    [InlineData(diagnosticStationsTime_FACTOR, 0.25f, 4f)]
    [InlineData(diagnosticStationsTime_FACTOR, 0f, null)]    // The text says "sooner", and no number belongs to "at once".
    public void A_day_may_make_something_free_or_immediate(StandardEventKeys key, float factor, float? describedFactor)
    {
        var effect = new StandardEventPartialData(key, factor, minLevel: 1);
        StandardEventConfig.SetCurrentEvent(new("day", engine.Clock.Now.AddDays(-1), engine.Clock.Now.AddDays(1)), effect);
        Assert.Equal(describedFactor, StandardEventConfig.GetFactorForDescription(effect.GetDetailInfoTerm()));
    }

    [Fact]
    public void The_event_centre_lists_what_is_different_for_players_of_this_level()
    {
        SetTime("2026-01-24 09:00:00");
        StandardEventConfig.InitializeEvent(ShippedConfig);
        UIController.CreateHospitalUI();
        foreach (var (level, expected) in new[] { (13, ""), (14, "× 2, × 2, −50%") })
        {
            player.hospitalLevel = level;
            UIController.get.Popup<EventCenterPopupUI>().Open(new GlobalEventController(), EventCenterPopupInitializer.SpecialDays);
            for (var i = 0; i < 30; i++) engine.Step();
            ((Platform.Ui.Button)engine.Ui.Find("Stage/Info")!).Click();
            Assert.Equal(expected, string.Join(", ", engine.Ui.FindAll("Line/Change").Select(static change => ((Platform.Ui.Label)change).Text)));
        }
    }

    [Fact]
    public void The_event_centre_marks_a_special_day_until_the_player_has_looked_at_it()
    {
        SetTime("2026-01-24 09:00:00");
        StandardEventConfig.InitializeEvent(ShippedConfig);
        UIController.CreateHospitalUI().Popup<EventCenterPopupUI>().Open(new GlobalEventController());
        for (var i = 0; i < 30; i++) engine.Step();
        var specialDays = (PopupBookmark)engine.Ui.Find("EventCenterPopupUI/Tab 4")!;
        Assert.Equal("!", specialDays.Badge.Text);
        specialDays.Click();
        Assert.Equal("", specialDays.Badge.Text);
    }

    [Fact]
    public void Every_shipped_day_has_its_name_its_picture_and_up_to_six_lines_that_are_true()
    {
        var pictures = new PictureRegistry();
        GamePictures.Register(pictures);
        var dayCount = 0;
        SetTime("2026-01-05 00:30:00");
        StandardEventConfig.InitializeEvent(ShippedConfig);
        var end = clock.Now.AddDays(7 * ShippedConfig.LenghtInWeeks);
        for (var lastEventId = ""; clock.Now < end;
            SetTime(clock.Now.AddHours(1).UtcDateTime.ToString("yyyy-MM-dd HH:mm:ss")))
        {
            if (!StandardEventConfig.CanPlayerParticipateInAnyEvent() || StandardEventConfig.GetGeneralEventData() is not { } day || day.EventID == lastEventId)
                continue;
            lastEventId = day.EventID;
            dayCount = dayCount + 1;
            var lines = StandardEventConfig.GetDescriptionList();
            Assert.InRange(lines.Count, 1, 6);
            // A minus next to "sooner" or "more often" would contradict the text.
            Assert.All(lines, static key => Assert.Equal((key, Texts.Get(key).Contains("Fewer") || Texts.Get(key).Contains(" less ")),
                (key, StandardEventConfig.GetFactorForDescription(key) < 1)));
            Assert.All([.. lines, "EVENTS/" + day.EventID], static key => Assert.NotEqual(key, Texts.Get(key)));
            Assert.True(pictures.Has(day.imageDecisionPoint));
        }
        Assert.Equal(ShippedConfig.Events.Count, dayCount);
    }
}
