using Wendmoor.Daily;
using static Wendmoor.Progress.DailyTask;

namespace Wendmoor.Tests;

public sealed class DailyTests : IDisposable
{
    readonly TestClock clock = new() { Now = new(2026, 3, 2, 18, 0, 0, TimeSpan.Zero) };
    readonly Engine engine;
    readonly GameState player;
    readonly List<LogLine> log = [];

    public DailyTests()
    {
        Log.SetAsyncContextListener(log.Add);
        engine = new Engine(clock);
        player = new SceneObject("Player").Add<GameState>();
        player.hospitalLevel = 20;
        Rewards.LoadFromString(null);
    }

    public void Dispose()
    {
        engine.Dispose();
        Log.SetAsyncContextListener(null);
        Assert.DoesNotContain(log, static line => line.Level == LogLevel.Error);
    }

    static DailyFeature Feature => AllFeatures.Get<DailyFeature>();
    static DailyQuestController Quests => Feature.Quests;
    static DailyRewardController Rewards => Feature.Calendar;

    static void CompleteTask(DailyTask task) =>
        DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.Invoke(new DailyQuestProgressEventArgs(task.TaskProgressGoal, task.taskType,
            task.doctorRoomTag ?? ""));

    static void SaveAndLoad()
    {
        var record = new Save { DailyQuest = Quests.Week.SaveToString(), dailyRewardSave = Rewards.SaveToString() ?? [] };
        Quests.LoadFromString(record.DailyQuest);
        Rewards.LoadFromString(record.dailyRewardSave);
        Assert.Equal(record.DailyQuest, Quests.Week.SaveToString());
        Assert.Equal(record.dailyRewardSave, Rewards.SaveToString());
    }

    void AdvanceDays(double days)
    {
        clock.Now = clock.Now.AddDays(days);
        for (var i = 0; i < 40; i++) engine.Step();
    }

    void OpenScreen(string screen)
    {
        Feature.Screens.First(each => each.Item1 == screen).Item2(UIController.CreateHospitalUI());
        AdvanceDays(0);
    }

    void ClickButton(string button)
    {
        ((Button)engine.Ui.Find(button)!).Click();
        AdvanceDays(0);
    }

    [Fact]
    public void Todays_tasks_are_only_announced_again_when_new_ones_arrive()
    {
        var updates = 0;
        DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.DailyQuestUpdate += () => updates++;
        Quests.FirstWeeklyStart();
        SaveAndLoad();
        Assert.Equal(1, updates);
        AdvanceDays(1);
        Assert.Equal(2, updates);
    }

    // Reaching a new level saves the game. The task to reach one must already be complete in that save, because the player might not reach
    // another level on the same day.
    [Fact]
    public void A_new_level_and_the_completion_of_its_task_are_in_the_same_save()
    {
        Quests.FirstWeeklyStart();
        player.AddExperience(player.GetExpForLevel(20), EconomySource.DebugCheats);
        SaveAndLoad();
        Assert.True(Quests.GetCurrentDailyQuest.taskCollection.Single(static task => task.taskType == DailyTaskType.LevelUp).IsCompleted);
    }

    // Quests --------------------------------------------------------------------------------------------------------------

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(7)]
    public void Each_day_pays_once_and_each_week_is_followed_by_the_next(int daysBetweenVisits)
    {
        Quests.FirstWeeklyStart();
        var daysPlayed = 0;
        var summaries = 0;
        for (var day = 0; day < 42; day += daysBetweenVisits)
        {
            if (Quests.isWeekPassed)
            {
                summaries++;
                Quests.ClaimRewardWeekly(RewardPackage.CreateUnclaimedRewards(Quests.GetAllDailyQuests));
            }
            foreach (var task in Quests.GetCurrentDailyQuest.taskCollection) CompleteTask(task);
            var today = Quests.Week.DayCounter;
            var coins = player.GetCoinAmount();
            var diamonds = player.Diamonds;
            Assert.Equal(RewardPackage.RewardQuality.Starx3, Quests.ClaimRewardForQuest(today)?.PackageRewardQuality);
            Assert.Equal((coins + 50 * today + 50, diamonds + 1), (player.GetCoinAmount(), player.Diamonds));
            SaveAndLoad();
            Assert.Null(Quests.ClaimRewardForQuest(today));
            Assert.Equal(coins + 50 * today + 50, player.GetCoinAmount());
            daysPlayed++;
            AdvanceDays(daysBetweenVisits);
        }
        Assert.Equal(42 / daysBetweenVisits, daysPlayed);
        Assert.Equal(5, summaries);
    }

    [Fact]
    public void An_uncollected_week_is_paid_once()
    {
        Quests.FirstWeeklyStart();
        for (var day = 0; day < 7; day++)
        {
            foreach (var task in Quests.GetCurrentDailyQuest.taskCollection) CompleteTask(task);
            AdvanceDays(1);
        }
        var initialCoins = player.GetCoinAmount();
        var week = RewardPackage.CreateUnclaimedRewards(Quests.GetAllDailyQuests);
        Quests.ClaimRewardWeekly(week);
        var coins = player.GetCoinAmount();
        Assert.True(coins > initialCoins);
        Quests.ClaimRewardWeekly(week);
        Assert.Equal(coins, player.GetCoinAmount());
    }

    [Fact]
    public void A_clock_that_was_set_back_pays_no_day_twice_and_stops_no_week()
    {
        Quests.FirstWeeklyStart();
        foreach (var task in Quests.GetCurrentDailyQuest.taskCollection) CompleteTask(task);
        Assert.NotNull(Quests.ClaimRewardForQuest(day: 0));
        AdvanceDays(1);
        AdvanceDays(-1);
        Assert.Null(Quests.ClaimRewardForQuest(day: 0));
        // If the clock is set back by years, the same week begins again on the new date.
        AdvanceDays(-1000);
        SaveAndLoad();
        Assert.InRange(Quests.TimeTillNextDay, 80_000, 86_400);
        for (var day = 1; day < 7; day++)
        {
            AdvanceDays(1);
            Assert.Equal(day, Quests.Week.DayCounter);
        }
        AdvanceDays(1);
        Assert.True(Quests.isWeekPassed);
        // The player still gets the summary of the week, even if the clock is set back now.
        AdvanceDays(-3);
        Assert.True(Quests.isWeekPassed);
    }

    [Fact]
    public void A_new_day_begins_even_while_the_game_is_open()
    {
        Quests.FirstWeeklyStart();
        var yesterdaysTask = Quests.GetCurrentDailyQuest.taskCollection[1];
        AdvanceDays(1);
        Assert.Equal(1, Quests.Week.DayCounter);
        CompleteTask(yesterdaysTask);
        Assert.False(yesterdaysTask.IsCompleted);
        CompleteTask(Quests.GetCurrentDailyQuest.taskCollection[0]);
        Assert.Equal(1, Quests.GetCurrentDailyQuest.GetCompletedTasksCount());
        // Only one of the day's tasks is complete, so the reward can't be claimed until the next day.
        Assert.Null(Quests.ClaimRewardForQuest(day: 1));
        AdvanceDays(1);
        Assert.Equal(RewardPackage.RewardQuality.Starx1, Quests.ClaimRewardForQuest(day: 1)?.PackageRewardQuality);
    }

    [Fact]
    public void A_week_contains_only_tasks_that_can_be_done()
    {
        for (var level = 10; level < 40; level += 3)
        {
            player.hospitalLevel = level;
            var generator = new DailyQuestGenerator();
            var availableTypes = AllFeatures.DailyTasks;
            foreach (var isFirst in new[] { true, false })
            {
                var week = isFirst ? generator.GenerateDailyQuestsForFirstWeekEver() : generator.GenerateDailyQuestesForEntireWeek();
                // After the player's first week, all tasks of a week are different. A task can't be replaced by one that the week already contains.
                DailyTaskType[] taskTypes = [.. week.SelectMany(static quest => quest.taskCollection).Select(static task => task.taskType)];
                Assert.InRange(taskTypes.Distinct().Count(), isFirst ? 16 : 21, 21);
                Assert.Empty(generator.GetReplacementTypes(week).Intersect(taskTypes));
                foreach (var quest in week)
                {
                    Assert.All(quest.taskCollection, task =>
                        Assert.True(availableTypes.Contains(task.taskType)
                            && DailyTaskDataBase.Current.Find(task.taskType)!.MinimumLevel <= level, $"level {level}: {task.taskType}"));
                }
                Assert.Equal(isFirst, week[0].taskCollection[0].taskType == DailyTaskType.UnlockDailyQuests);
                Assert.Equal(isFirst,
                    week.Any(static quest => quest.taskCollection.Any(static task => DailyTaskDataBase.Current.Find(task.taskType)!.IsFirstWeekOnly)));
            }
        }
    }

    [Theory]
    [InlineData(DailyTaskType.TapOnCampFire, 10, 22)]
    [InlineData(DailyTaskType.PatientTalk, 5, 9)]
    [InlineData(DailyTaskType.TreatmentRoomPatients, 1, 3)]
    public void Tasks_get_larger_over_the_week(DailyTaskType type, int firstDayAmount, int lastDayAmount)
    {
        var generator = new DailyQuestGenerator();
        Assert.Equal((firstDayAmount, lastDayAmount),
            (generator.CreateTask(type, day: 0).TaskProgressGoal, generator.CreateTask(type, day: 6).TaskProgressGoal));
    }

    [Fact]
    public void Each_kind_of_task_has_a_text_and_a_picture()
    {
        Art.GamePictures.Register(engine.Pictures);
        Assert.Equal(Enum.GetValues<DailyTaskType>().Except([DailyTaskType.Default]), DailyTaskDataBase.Current.All.Select(static task => task.Type).Order());
        Assert.All(DailyTaskDataBase.Current.All, task =>
            Assert.True(engine.Pictures.Has(task.Picture) && Texts.Has($"DAILY_QUESTS/{task.Text}")
                && Texts.Has($"DAILY_QUESTS/{task.Text}_INFO"), $"{task.Type}"));
    }

    [Fact]
    public void Replacing_a_task_costs_more_each_time_and_completed_ones_stay()
    {
        Quests.FirstWeeklyStart();
        AdvanceDays(1);
        var prices = new List<int>();
        for (var i = 0; i < 11; i++)
        {
            prices.Add(Quests.GetReplacementCost());
            Quests.GetCurrentDailyQuest.replacementTaskCounter++;
        }
        Assert.Equal([1, 5, 10, 15, 20, 25, 31, 36, 42, 50, 50], prices);
        var replacedTask = Quests.GetCurrentDailyQuest.taskCollection[1];
        var completedTask = Quests.GetCurrentDailyQuest.taskCollection[2];
        Quests.ReplaceCurrentDailyTask(replacedTask);
        Assert.NotEqual(replacedTask.taskType, Quests.GetCurrentDailyQuest.taskCollection[1].taskType);
        CompleteTask(completedTask);
        Assert.False(Quests.CanReplace(completedTask));
        SaveAndLoad();
        // If a new day begins before the player has decided whether to pay for another task, the question closes.
        var task = Quests.GetCurrentDailyQuest.taskCollection[1];
        var question = UIController.CreateHospitalUI().Popup<ReplaceDailyTaskPopup>();
        question.Open(task);
        AdvanceDays(0);
        Assert.True(Quests.CanReplace(task) && question.IsVisible);
        // Shortly before the next day, the player can't get another task by watching a film, because the task might be gone when the film ends.
        Quests.GetCurrentDailyQuest.replacementTaskCounter = 0;
        var replaceButton = (Button)engine.Ui.Find("ReplaceDailyTaskPopup/Replace")!;
        AdvanceDays(0);
        Assert.Equal(Texts.Get("FREE"), replaceButton.Text);
        AdvanceDays((Quests.TimeTillNextDay - 30) / 86_400.0);
        Assert.Equal("1", replaceButton.Text);
        player.Diamonds = 1;
        replaceButton.Click();
        Assert.Equal((0, false), (player.Diamonds, Quests.GetCurrentDailyQuest.taskCollection.Contains(task)));
        task = Quests.GetCurrentDailyQuest.taskCollection[1];
        question.Open(task);
        AdvanceDays(1);
        Assert.False(Quests.CanReplace(task) || question.IsVisible);
    }

    // If the second click counted, it would turn the card back, or show a message that today's reward has already been claimed.
    [Theory]
    [InlineData("quests", "Task 3/Flip", "Task 3/Back")]
    [InlineData("calendar", "Calendar page/Claim", "Calendar page/Claim")]
    public void A_double_click_counts_once(string screen, string button, string shown)
    {
        OpenScreen(screen);
        var input = engine.Input;
        input.MovePointer(engine.Ui.ToPixels(engine.Ui.Find(button)!.Area.Centre));
        for (var click = 0; click < 2; click++)
        {
            input.Press(MouseButton.Left);
            for (var i = 0; i < 3; i++) engine.Step();
            input.Release(MouseButton.Left);
            for (var i = 0; i < 3; i++) engine.Step();
        }
        AdvanceDays(0);
        Assert.Equal((true, null), (engine.Ui.Find(shown) is { IsActive: true }, MessageController.instance!.lastMessage));
        Assert.Equal(screen == "quests", Rewards.CanClaimToday);
    }

    [Fact]
    public void An_earlier_days_present_can_be_opened_on_the_page_and_todays_stars_are_on_its_button()
    {
        OpenScreen("quests");
        var coins = player.GetCoinAmount();
        ClickButton("Day 2/Take");
        Assert.Equal(coins + 100, player.GetCoinAmount());
        Assert.Equal([true, false, false], Enumerable.Range(1, 3).Select(star => engine.Ui.Find($"Left/Quests/Star {star}") is { Active: true }));
    }

    [Fact]
    public void The_present_appears_if_the_last_task_is_completed_while_the_page_is_open()
    {
        OpenScreen("quests");
        var present = $"Day {Quests.Week.DayCounter + 1}/Present";
        Assert.Null(engine.Ui.Find(present));
        foreach (var task in Quests.GetCurrentDailyQuest.taskCollection) CompleteTask(task);
        // The stars don't fly over another popup, such as the box that the last task was about.
        var box = UIController.getHospital!.Popup<SettingsPopup>();
        box.Show();
        AdvanceDays(0);
        Assert.Null(engine.Ui.Find("Flying star"));
        box.Exit();
        for (var i = 0; i < 10; i++) AdvanceDays(0);
        Assert.NotNull(engine.Ui.Find(present));
    }

    [Fact]
    public void A_flying_star_disappears_when_the_player_leaves_the_page()
    {
        OpenScreen("quests");
        foreach (var task in Quests.GetCurrentDailyQuest.taskCollection) CompleteTask(task);
        for (var i = 0; i < 100 && engine.Ui.Find("Flying star") is null; i++) engine.Step();
        var star = (Element)engine.Ui.Find("Flying star")!;
        for (var i = 0; i < 5; i++) engine.Step();
        Assert.Equal(1, star.Alpha);
        UIController.get.ActivePopUps[^1].Exit();
        for (var i = 0; i < 5; i++) engine.Step();
        Assert.Equal((false, 0), (star.IsDestroyed, star.Alpha));
    }

    [Fact]
    public void The_bookmark_of_the_calendar_is_marked_until_todays_reward_is_taken()
    {
        OpenScreen("quests");
        Assert.NotNull(engine.Ui.Find("Tabs/Calendar/Badge"));
        ClickButton("Tabs/Calendar");
        ClickButton("Calendar page/Claim");
        Assert.Null(engine.Ui.Find("Tabs/Calendar/Badge"));
    }

    [Fact]
    public void The_third_star_on_the_button_doesnt_hide_that_a_present_is_waiting()
    {
        OpenScreen("quests");
        foreach (var task in Quests.GetCurrentDailyQuest.taskCollection) CompleteTask(task);
        for (var i = 0; i < 3; i++) AdvanceDays(0);
        var badge = engine.Ui.Find("Left/Quests/Badge")!;
        Assert.False(badge.Area.Overlaps(engine.Ui.Find("Left/Quests/Star 3")!.Area));
    }

    [Fact]
    public void The_marker_moves_to_the_new_day_if_it_begins_while_the_page_is_open()
    {
        OpenScreen("quests");
        AdvanceDays(1);
        for (var i = 0; i < 4; i++) AdvanceDays(0);
        var today = engine.Ui.Find($"Week/Day {Quests.Week.DayCounter + 1}")!.Area;
        Assert.InRange(engine.Ui.Find("Quests page/Today")!.Area.Centre.X, today.X, today.Right);
    }

    [Fact]
    public void A_task_completed_after_midnight_doesnt_bring_back_yesterdays_tasks()
    {
        OpenScreen("quests");
        AdvanceDays(1);
        // Wait until the cards show the new tasks.
        for (var i = 0; i < 4; i++) AdvanceDays(0);
        var tasks = GetTexts();
        CompleteTask(Quests.GetCurrentDailyQuest.taskCollection[0]);
        engine.Step();
        Assert.Equal(tasks, GetTexts());

        string[] GetTexts() => [.. Enumerable.Range(1, 3).Select(card => ((Label)engine.Ui.Find($"Task {card}/Text")!).Text)];
    }

    [Fact]
    public void A_task_for_one_doctor_counts_only_that_doctors_patients()
    {
        var task = new DailyTask(DailyTaskType.CurePatientsForGivenDoctor, goal: 3, "RedDoc");
        task.AddListener();
        foreach (var doctor in (string[])["BlueDoc", "RedDoc"]) ProgressEvents.Report(new PatientRewardCollected(doctor, Coins: 5));
        Assert.Equal(1, task.taskProgressCounter);
    }

    [Fact]
    public void Tasks_stop_counting_once_their_hospital_is_left()
    {
        Quests.FirstWeeklyStart();
        var task = Quests.GetCurrentDailyQuest.taskCollection[1];
        Quests.Object.Destroy();
        engine.Step();
        CompleteTask(task);
        Assert.Equal(0, task.taskProgressCounter);
    }

    [Theory]
    [InlineData("")]
    [InlineData("soon;2;1;;;")]
    [InlineData("1772000000;99;-4;TapTheDear!x!10^^Moon!1!2;?;")]
    [InlineData("1772000000;2;1;TapTheDear!2!10^CurePatientsForGivenDoctor!0!3!RedDoc^LevelUp!1!1^False^True^True")]
    public void Every_save_results_in_a_playable_week(string text)
    {
        Quests.LoadFromString(text);
        if (Quests.IsFirstStart) Quests.FirstWeeklyStart();
        if (Quests.isWeekPassed) Quests.ClaimRewardWeekly([]);
        Assert.All(Quests.GetAllDailyQuests,
            static quest => Assert.DoesNotContain(quest.taskCollection, static task => task.taskType == DailyTaskType.Default));
        SaveAndLoad();
    }

    // The calendar --------------------------------------------------------------------------------------------------------

    [Fact]
    public void A_film_for_yesterdays_present_pays_even_if_midnight_passes()
    {
        OpenScreen("calendar");
        AdvanceDays(1);
        ClickButton("Calendar page/Day 1/Fetch");
        AdvanceDays(0.25);
        for (var i = 0; i < 5; i++) AdvanceDays(0);
        Assert.Equal((true, 2), (Rewards.IsClaimed(day: 0), Rewards.GetCurrentDayInWeek()));
    }

    [Theory]
    [InlineData(1, 28, 4)]
    [InlineData(2, 14, 0)]
    [InlineData(7, 4, 0)]
    public void The_login_calendar_pays_each_day_only_once(int daysBetweenVisits, int rewards, int boxes)
    {
        for (var day = 0; day < 28; day += daysBetweenVisits)
        {
            var today = Rewards.GetCurrentDayInWeek();
            if (Rewards.CollectRewardForDay(today, fromAdd: false) is { } reward)
            {
                rewards--;
                if (reward is BundleGiftableResource) boxes--;
            }
            SaveAndLoad();
            Assert.Null(Rewards.CollectRewardForDay(today, fromAdd: false));
            AdvanceDays(daysBetweenVisits);
        }
        Assert.Equal((0, 0), (rewards, boxes));
    }

    [Fact]
    public void The_next_present_arrives_at_midnight_where_the_player_lives()
    {
        // It is ten in the evening there.
        clock.UtcOffsetHours = 4;
        Rewards.CollectRewardForDay(0, fromAdd: false);
        foreach (var hasArrived in new[] { false, true })
        {
            AdvanceDays(1 / 24.0);
            Assert.Equal(hasArrived, Rewards.CanClaimToday);
        }
    }

    [Fact]
    public void Yesterdays_present_can_be_caught_up_on_but_a_longer_gap_restarts_the_week()
    {
        Rewards.CollectRewardForDay(0, fromAdd: false);
        AdvanceDays(2);
        Assert.Equal(2, Rewards.GetCurrentDayInWeek());
        Assert.Null(Rewards.CollectRewardForDay(1, fromAdd: false));
        Assert.NotNull(Rewards.CollectRewardForDay(1, fromAdd: true));
        Assert.Null(Rewards.CollectRewardForDay(1, fromAdd: true));
        AdvanceDays(3);
        Assert.Equal(0, Rewards.GetCurrentDayInWeek());
        Assert.True(Rewards.CanClaimToday);
    }

    [Fact]
    public void Travelling_or_changing_the_clock_pays_nothing_twice_and_breaks_no_streak()
    {
        // At nine in the morning, it is still the previous day in the time zone to which the player travels.
        clock.Now = new(2026, 3, 2, 9, 0, 0, TimeSpan.Zero);
        for (var day = 0; day < 5; day++)
        {
            Assert.NotNull(Rewards.CollectRewardForDay(Rewards.GetCurrentDayInWeek(), fromAdd: false));
            // The player travels west and back.
            foreach (var utcOffset in new[] { -11, 0 })
            {
                clock.UtcOffsetHours = utcOffset;
                AdvanceDays(0);
                SaveAndLoad();
                Assert.False(Rewards.CanClaimToday && utcOffset == 0);
            }
            AdvanceDays(1);
            Assert.Equal(day + 1, Rewards.GetCurrentDayInWeek());
        }
        // The clock is set back by years. Today's reward still counts as claimed, and the week continues tomorrow.
        Rewards.CollectRewardForDay(5, fromAdd: false);
        AdvanceDays(-900);
        SaveAndLoad();
        Assert.Equal((5, false), (Rewards.GetCurrentDayInWeek(), Rewards.CanClaimToday));
        AdvanceDays(1);
        Assert.IsType<BundleGiftableResource>(Rewards.CollectRewardForDay(6, fromAdd: false));
        // The clock is set forward and back again. The reward for each date can only be claimed once.
        foreach (var isNew in new[] { true, false })
        {
            AdvanceDays(10);
            Assert.Equal(isNew, Rewards.CollectRewardForDay(Rewards.GetCurrentDayInWeek(), fromAdd: false) is not null);
            AdvanceDays(-10);
            SaveAndLoad();
            Assert.False(Rewards.CanClaimToday);
        }
    }

    [Fact]
    public void Days_repeated_by_setting_the_clock_back_pay_nothing()
    {
        foreach (var (days, isNew) in new[] { (0, true), (1, true), (1, true), (20, true), (-22, false), (1, false), (1, false), (1, true) })
        {
            AdvanceDays(days);
            SaveAndLoad();
            Assert.Equal(isNew, Rewards.CollectRewardForDay(Rewards.GetCurrentDayInWeek(), fromAdd: false) is not null);
        }
    }

    [Fact]
    public void A_calendar_saved_with_another_date_format_still_works()
    {
        Rewards.CollectRewardForDay(0, fromAdd: false);
        var record = Rewards.SaveToString()!;
        Assert.Equal("2026-03-02", record[0]);
        record[0] = "03/01/2026 00:00:00";
        record[3] = "coin;||1#coin2!nonsense";
        Rewards.LoadFromString(record);
        Assert.Equal(1, Rewards.GetCurrentDayInWeek());
        Assert.True(Rewards.IsClaimed(day: 0));
        player.hospitalLevel = 10;
        Rewards.LoadFromString(record);
        Assert.Null(Rewards.SaveToString());
    }
}
