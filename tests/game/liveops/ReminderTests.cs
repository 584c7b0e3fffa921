using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;
using static Wendmoor.LiveOps.LocalNotificationController;

namespace Wendmoor.Tests;

public sealed class ReminderTests : IDisposable
{
    sealed class TestReminder(double minutes, string id, Group group, int cooldown) : LocalNotification(minutes * 60)
    {
        public override string GetTagToAnalitics() => id;
        public override int getCooldown() => cooldown;
        public override string GetBody() => id;
        public override Group GetGroup() => group;
    }

    /// <summary>A planner that proposes the given reminders in the given order.</summary>
    class Planner(Func<IEnumerable<LocalNotification>> createReminders) : BaseLocalNotificationController
    {
        LocalNotification[] proposals = [];

        public override void SetCurrentTime()
        {
            base.SetCurrentTime();
            proposals = [.. createReminders()];
        }

        public override bool SetUp() => Array.TrueForAll(proposals, static proposal => SetNotification(proposal));
    }

    /// <summary>The planner of the other scene, the maternity ward. It needs its own type, because the game tells planners apart by their types.</summary>
    sealed class OtherScenePlanner(Func<IEnumerable<LocalNotification>> createReminders) : Planner(createReminders);

    readonly string folder = Directory.CreateTempSubdirectory("wendmoor-").FullName;
    readonly List<LogLine> log = [];
    readonly TestClock clock = new();
    readonly Engine engine;

    public ReminderTests()
    {
        Log.SetAsyncContextListener(log.Add);
        engine = new Engine(clock);
        GameStart.StartGame(engine, new StartOptions { DataFolder = folder });
        for (var i = 0; i < 120; i++) engine.Step();
    }

    public void Dispose()
    {
        engine.Dispose();
        Log.SetAsyncContextListener(null);
        Directory.Delete(folder, recursive: true);
        Assert.DoesNotContain(log, static line => line.Level == LogLevel.Error);
    }

    static LocalNotificationController Reminders => LocalNotificationController.Instance;
    static NotificationScheduler NotificationService => (NotificationScheduler)OutsideServices.Current.Notifications.Implementation;

    static void ProposeReminders(params (double Minutes, string Id, Group Group, int Cooldown)[] proposals) =>
        Reminders.notificationController =
        new Planner(() => proposals.Select(static proposal => new TestReminder(proposal.Minutes, proposal.Id, proposal.Group, proposal.Cooldown)));

    string GetSchedule() => string.Join(", ", Reminders.GetPlannedNotifications().Select(static line => $"{line[11..16]} {line[26..]}"));

    [Fact]
    public void Every_reminder_has_a_text_in_words()
    {
        LocalNotification[] reminders = [new AllProductionsEndLocalNotification(seconds: 60),
            .. Enum.GetValues<ReminderKind>().Select(static kind => new ExternalRoomEndBuildLocalNotification(seconds: 60, kind, "Tea"))];
        // Many texts are chosen at random. If one is missing, the player sees its key.
        for (var i = 0; i < 50; i++) Assert.All(reminders, static reminder => Assert.DoesNotContain("push_notifications", reminder.GetBody()));
    }

    public static TheoryData<string, int, (double, string, Group, int)[], string> Plans => new()
    {
        { "two at most, an hour apart", 9, [(10, "a", Group.Hospital, 0), (20, "b", Group.VIP, 0), (30, "c", Group.VIP, 0)], "09:10 a, 10:10 b" },
        { "what comes soon goes before what matters more", 9,
            [(300, "a", Group.Hospital, 0), (50, "b", Group.VIP, 0), (55, "c", Group.VIP, 0)], "09:50 b, 10:50 c" },
        { "not before its time", 9, [(5, "a", Group.Hospital, 30)], "09:30 a" },
        { "once of a kind", 9, [(10, "a", Group.Hospital, 0), (200, "a", Group.Hospital, 0), (300, "b", Group.Hospital, 0)], "09:10 a, 14:00 b" },
        { "a group that is off", 9, [(10, "a", Group.Garden, 0), (20, "b", Group.Custom, 0)], "09:20 b" },
        { "the night begins at ten", 21, [(60, "a", Group.Hospital, 0), (59, "b", Group.Hospital, 0)], "21:59 b" },
        { "the morning begins after seven", 6, [(60, "a", Group.Hospital, 0), (61, "b", Group.Hospital, 0)], "07:01 b" },
        { "the distance would lead into the night", 20, [(90, "a", Group.Hospital, 0), (100, "b", Group.Hospital, 0)], "21:30 a" },
    };

    [Theory]
    [MemberData(nameof(Plans))]
    public void Only_a_few_of_the_proposed_reminders_are_scheduled(string _, int hour, (double, string, Group, int)[] proposals, string expected)
    {
        clock.Now = new DateTimeOffset(2026, 3, 2, hour, 0, 0, TimeSpan.Zero);
        Reminders.notificationGroups.GetGroupByType(Group.Garden)!.ToggleSettings();
        ProposeReminders(proposals);
        Assert.Equal(expected, GetSchedule());
    }

    [Fact]
    public void Reminders_of_the_other_scene_are_scheduled_too_unless_they_are_past()
    {
        Reminders.notificationController = new OtherScenePlanner(static () =>
            [new TestReminder(minutes: 10, "past", Group.Hospital, cooldown: 0), new TestReminder(minutes: 200, "next door", Group.Hospital, cooldown: 0), new TestReminder(minutes: 100, "mothers", Group.Maternity, cooldown: 0)]);
        Reminders.CacheNotifications();
        clock.Now = clock.Now.AddMinutes(60);
        ProposeReminders((10, "a", Group.Hospital, 0));
        // Reminders about the mothers aren't taken over from the other scene, because each scene plans its own.
        Assert.Equal("10:10 a, 12:20 next door", GetSchedule());
    }

    [Theory]
    [InlineData("2026-03-02 21:59:00+01", "2026-03-02 21:59:00+01")]
    [InlineData("2026-03-02 22:00:00+01", "2026-03-03 07:01:00+01")]
    [InlineData("2026-03-03 01:00:00+01", "2026-03-03 07:01:00+01")]
    [InlineData("2026-03-03 07:00:00+01", "2026-03-03 07:01:00+01")]
    // Daylight saving time begins or ends on these nights.
    [InlineData("2026-03-28 23:00:00+01", "2026-03-29 07:01:00+02")]
    [InlineData("2026-10-24 23:00:00+02", "2026-10-25 07:01:00+01")]
    [InlineData("2026-10-25 02:30:00+02", "2026-10-25 07:01:00+01")]
    public void Reminders_due_at_night_are_postponed_to_the_morning(string dueTime, string expected)
    {
        clock.UtcOffsetHours = 1;
        clock.HasDaylightSavingTime = true;
        Assert.Equal(DateTimeOffset.Parse(expected, null), MoveOutOfSilentHours(DateTimeOffset.Parse(dueTime, null).ToUniversalTime()));
    }

    [Fact]
    public void With_every_group_switched_off_there_are_no_reminders()
    {
        ProposeReminders((10, "a", Group.Custom, 0), (20, "b", Group.Social, 0));
        var switches = Reminders.notificationGroups;
        foreach (var group in switches.SwitchableGroups) group.ToggleSettings();
        Assert.Equal("", GetSchedule());
        // The switch for the social group appears only when the switches are loaded from a save. It is off then, because the player has switched
        // off all the others.
        switches.LoadFromString(switches.SaveToString());
        Assert.Equal(("", 11), (GetSchedule(), switches.SwitchableGroups.Count()));
        var questionCount = 0;
        NotificationCenter.Instance.PushNotificationsDisabled.Notification += _ => questionCount++;
        foreach (var experience in new[] { 299, 300 })
        {
            GameState.Get().hospitalLevel = 8;
            GameState.Get().ExperienceAmount = experience;
            GameState.Get().CheckExpDependantTutorial(null);
        }
        Assert.Equal(1, questionCount);
        Reminders.TurnOnAllNotifications();
        Assert.Equal("09:10 a, 10:10 b", GetSchedule());
    }

    [Fact]
    public void Reminders_stay_within_their_limits_during_a_month_of_travelling()
    {
        var random = new Random(7);
        var shownTimes = new List<DateTimeOffset>();
        NotificationService.Show = _ => shownTimes.Add(engine.Clock.LocalNow);
        Reminders.notificationController =
            new Planner(() => Enumerable.Range(0, 9).Select(id => new TestReminder(random.Next(900), $"{id}", (Group)random.Next(12), random.Next(2) * 6)));
        for (var end = clock.Now.AddDays(30); clock.Now < end;)
        {
            var shownBefore = shownTimes.Count;
            clock.Now = clock.Now.AddMinutes(random.Next(200));
            Reminders.OnPlayerLeft();
            // The player is travelling, so the time zone sometimes changes. Sometimes the computer sleeps for four hours.
            for (var minutes = random.Next(1200); minutes > 0; minutes -= 1)
            {
                if (random.Next(400) == 0) clock.UtcOffsetHours = random.Next(-11, 13);
                clock.Now = clock.Now.AddMinutes(random.Next(300) == 0 ? 240 : 1);
                NotificationService.ShowDueNotifications();
            }
            Reminders.OnPlayerReturned();
            Assert.Empty(NotificationService.Planned);
            Assert.True(shownTimes.Count - shownBefore <= MaxNotificationsCount);
        }
        Assert.InRange(shownTimes.Count, 20, 120);
        Assert.All(shownTimes, static time => Assert.True(time.Hour is >= 7 and < 22, $"{time}"));
    }

    [Fact]
    public void A_game_in_the_background_schedules_reminders_and_cancels_them_when_it_is_looked_at()
    {
        ProposeReminders((10, "a", Group.Hospital, 0));
        engine.IsInForeground = false;
        for (var i = 0; i < 40; i++) engine.Step();
        Assert.Equal("a", Assert.Single(NotificationService.Planned).Value.Body);
        engine.IsInForeground = true;
        for (var i = 0; i < 40; i++) engine.Step();
        Assert.Empty(NotificationService.Planned);
    }

    [Fact]
    public void An_answered_reminder_is_reported_by_its_kind_although_the_player_is_back_by_then()
    {
        PlannedNotification? shownNotification = null;
        NotificationService.Show = notification => shownNotification = notification;
        ProposeReminders((10, "a", Group.Hospital, 0));
        engine.Pause();
        clock.Now = clock.Now.AddMinutes(10);
        NotificationService.ShowDueNotifications();
        engine.Resume();
        NotificationService.ReportOpened(shownNotification!);
        var reports = ((EventLog)OutsideServices.Current.Analytics.Implementation).RecentEvents.Where(static sent => sent.Name == "localnotif").ToArray();
        Assert.Equal(("Show", "a", "Open", "a"),
            (reports[^2].Parameters["actionType"], reports[^2].Parameters["tag"], reports[^1].Parameters["actionType"], reports[^1].Parameters["notifTag"]));
    }

    [Theory]
    [InlineData(9, false, 2, 12)]
    [InlineData(9, true, 3, 12)]
    [InlineData(15.5, false, 2, 19)]
    [InlineData(19.5, false, 3, 12)]
    public void The_login_calendar_reminds_at_noon_and_again_in_the_evening(double hour, bool isClaimed, int day, int expected)
    {
        clock.UtcOffsetHours = 5;
        GameState.Get().hospitalLevel = 12;
        for (var i = 0; i < 40; i++) engine.Step();
        var rewards = AllFeatures.Get<Daily.DailyFeature>().Calendar;
        if (isClaimed) rewards.CollectRewardForDay(0, fromAdd: false);
        clock.Now = new DateTimeOffset(2026, 3, 2, 0, 0, 0, TimeSpan.FromHours(5)).AddHours(hour);
        Assert.Equal(new DateTime(2026, 3, day, expected, 0, 0), rewards.NextReminder!.FireDate.DateTime);
    }

    [Fact]
    public void A_failure_while_reminders_are_planned_doesnt_prevent_saving()
    {
        Reminders.notificationController = new Planner(static () => throw new InvalidOperationException("No plan."));
        GameState.Get().Coins = 4321;
        engine.Pause();
        Preferences.FinishWriting();
        Assert.Equal(4321, CacheManager.GetSaveFromCache()!.CoinAmount);
        Assert.Equal(1, log.RemoveAll(static line => line.Level == LogLevel.Error));
    }

    [Fact]
    public void Some_reminders_are_shown_only_once_per_hospital()
    {
        GameState.Get().hospitalLevel = 6;
        GameState.Get().ExperienceAmount = 60;
        Assert.StartsWith("09:05 ", GetSchedule());
        Reminders.OnPlayerLeft();
        Reminders.OnPlayerReturned();
        Assert.DoesNotContain("09:05", GetSchedule());
        var text = Reminders.Data.SaveToString();
        Assert.Contains("\"Level6Part1NotificationSend\":false,\"Level6Part2NotificationSend\":true", text);
        foreach (var damagedText in new[] { null, "", "{", "[]", "{\"Level6Part2NotificationSend\":7}" })
        {
            Reminders.Data.LoadFromString(damagedText);
            Assert.StartsWith("09:05 ", GetSchedule());
        }
        Reminders.Data.LoadFromString(text);
        Assert.DoesNotContain("09:05", GetSchedule());
        GameState.Get().ExperienceAmount = 101;
        Assert.StartsWith("09:05 ", GetSchedule());
    }

    [Fact]
    public void Scheduled_reminders_can_be_cancelled_by_a_later_run()
    {
        var plugin = NotificationCustomPlugin.Current;
        plugin.CancelAllScheduledNotifications();
        int Schedule(string body, int id = 0) => plugin.ScheduleNotification(new Notification { body = body, ID = id }, clock.Now, body);
        Assert.Equal([0, 1, 77, 2], [Schedule("{one}, \"ö\""), Schedule(""), Schedule("own", 77), Schedule("last")]);
        var text = NotificationCustomPlugin.Serialize(plugin.NotificationsIDs);
        Assert.StartsWith("{0:{\"body\":", text);
        Assert.Equal(["0 {one}, \"ö\"", "1 ", "2 last", "77 own"],
            NotificationCustomPlugin.Deserialize(text).Select(static each => $"{each.Key} {each.Value.body}"));
        Assert.Equal([0, 0, 1], new[] { "", "{}", text[..(text.IndexOf("1:", StringComparison.Ordinal) + 9)] }
            .Select(static damagedText => NotificationCustomPlugin.Deserialize(damagedText).Count));
    }
}
