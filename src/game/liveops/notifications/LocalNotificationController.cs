using Wendmoor.Platform.Services;

namespace Wendmoor.LiveOps;

/// <summary>
/// Calls players back who have left. When they go, the scene's planner proposes what the hospital will have to tell; what the settings, the
/// night and the distance between two let through is shown by the system, unless they look again before.
/// </summary>
public sealed class LocalNotificationController
{
    public enum Group { Hospital, Laboratory, Garden, Building, VIP, Epidemy, DailyQuest, BubbleBoy, Custom, GameEvent, Social, Maternity }

    public const int PRIORITY_DURATION_IN_MINUTES = 60, MaxNotificationsCount = 2;

    public static readonly TimeSpan CooldownBetweenNotifications = TimeSpan.FromHours(1);

    // The night wraps midnight, and both ends belong to it.
    static readonly TimeSpan SilentStartTime = TimeSpan.FromHours(22), SilentEndTime = TimeSpan.FromHours(7);

    static readonly PerRun<LocalNotificationController> current = new(() => new());
    public static LocalNotificationController Instance => current.Value;

    readonly List<LocalNotification> notificationsToSchedule = [];
    readonly Dictionary<Type, List<LocalNotification>> cached = [];
    bool CheckForTimePriority, isAway;

    LocalNotificationController()
    {
        var system = OutsideServices.Current.Notifications.Behind;
        system.MayDisturb = static now => !IsSilent(now);
        system.Shown += static shown => AnalyticsController.instance.ReportLocalNotificationShown(shown.Kind);
        system.Opened += static opened => AnalyticsController.instance.ReportLocalNotificationOpened(opened.Kind);
    }

    public NotificationGroups notificationGroups { get; } = new();

    /// <summary>What the planners remember in the record.</summary>
    public NotificationData Data { get; } = new();

    /// <summary>The scene's planner; without one nothing is planned.</summary>
    public BaseLocalNotificationController? notificationController { get; set; }

    static DateTimeOffset Now => Engine.Current.Clock.LocalNow;

    /// <summary>On the wall of the place where the player is: the clocks may change in between.</summary>
    static DateTimeOffset Local(DateTimeOffset time) => TimeZoneInfo.ConvertTime(time, Engine.Current.Clock.Provider.LocalTimeZone);

    public static bool IsSilent(DateTimeOffset time) => Local(time).TimeOfDay is var hour && (hour >= SilentStartTime || hour <= SilentEndTime);

    /// <summary>The moment itself, or the first minute after the silent hours in which it lies: for what is news in the morning, too.</summary>
    public static DateTimeOffset Awake(DateTimeOffset time)
    {
        if (!IsSilent(time)) return time;
        var morning = Local(time).Date + SilentEndTime + TimeSpan.FromMinutes(1);
        return new DateTimeOffset(morning, Local(time).Offset).AddDays(Local(time).TimeOfDay >= SilentStartTime ? 1 : 0);
    }

    // Leaving and coming back ---------------------------------------------------------------------------------------------

    /// <summary>The player looks elsewhere. Planned once, however often that is noticed. A reminder is never worth the save that comes after it.</summary>
    public void PlayerLeft()
    {
        if (isAway) return;
        isAway = true;
        try { SetAllNotifications(); }
        catch (Exception problem) when (!Content.Stops(problem)) { Log.Error("Nothing will remind the player this time", problem); }
    }

    public void PlayerIsBack()
    {
        if (!isAway) return;
        isAway = false;
        RemoveNotifications();
    }

    /// <summary>Nothing reminds of a hospital that isn't the player's.</summary>
    static bool IsHome => !VisitingController.Visiting && AreaMapController.HomeMapLoaded;

    public void SetAllNotifications()
    {
        RemoveNotifications();
        if (!IsHome) return;
        foreach (var (notification, body, at) in Plan())
        {
            // One that fails costs only itself.
            try
            {
                NotificationCustomPlugin.Current.ScheduleNotification(new Notification { body = body, title = "Wendmoor", sound = notification.GetSound() },
                    at, notification.GetTagToAnalitics());
                Log.Info($"{body} | {at:s}");
            }
            catch (Exception problem) when (!Content.Stops(problem)) { Log.Warning($"LocalNotification::Schedule ERROR: {problem.Message}"); }
        }
        NotificationCustomPlugin.Current.SaveValues();
    }

    public static void RemoveNotifications() => NotificationCustomPlugin.Current.CancelAllScheduledNotifications();

    /// <summary>Keeps what this scene has to tell, for when the player leaves the next one.</summary>
    public void CacheNotifications()
    {
        if (notificationController is not { } planner) return;
        Propose(planner);
        // Both houses tell of the mothers, and the one in which the player is knows more of them by then.
        cached[planner.GetType()] = [.. notificationsToSchedule.Where(static each => each.GetGroup() != Group.Maternity)];
    }

    /// <summary>What would come if the player left now. Nothing is remembered of it.</summary>
    public IEnumerable<string> Preview()
    {
        if (!IsHome) return [];
        var before = Data.SaveToString();
        var lines = Plan().Select(static each => $"{each.At:yyyy-MM-dd'T'HH:mm:sszzz} {each.Body}").ToArray();
        Data.LoadFromString(before);
        return lines;
    }

    // Planning ------------------------------------------------------------------------------------------------------------

    void Propose(BaseLocalNotificationController planner)
    {
        notificationsToSchedule.Clear();
        planner.SetCurrentTime();
        // What comes soon goes first; a second round fills up what is left.
        CheckForTimePriority = true;
        if (planner.SetUp())
        {
            CheckForTimePriority = false;
            planner.SetUp();
        }
        planner.SetUpSpecialNotifications();
    }

    List<(LocalNotification Notification, string Body, DateTimeOffset At)> Plan()
    {
        var plan = new List<(LocalNotification, string Body, DateTimeOffset)>();
        if (notificationController is not { } planner) return plan;
        Propose(planner);
        var others = cached.Where(each => each.Key != planner.GetType()).SelectMany(static each => each.Value).Where(static each => each.FireDate > Now);
        DateTimeOffset earliest = default;
        foreach (var notification in notificationsToSchedule.Concat(others).OrderBy(static each => each.FireDate))
        {
            var at = Local(notification.FireDate > earliest ? notification.FireDate : earliest);
            // The distance to the one before may have pushed it into the night.
            if (IsSilent(at)) continue;
            // Two kinds share their sayings, and nobody laughs at the same one twice.
            var body = notification.GetBody();
            for (var tries = 0; tries < 5 && plan.Exists(known => known.Body == body); tries++) body = notification.GetBody();
            plan.Add((notification, body, at));
            if (plan.Count == MaxNotificationsCount) break;
            earliest = at + CooldownBetweenNotifications;
        }
        return plan;
    }

    /// <summary>A planner offers one.</summary>
    /// <param name="breakProcess">It counts towards the most that there may be.</param>
    /// <param name="checkTypeConstraints">Of two with the same id only the first is taken.</param>
    /// <returns>False when there are enough.</returns>
    public bool SetNotification(LocalNotification offered, bool breakProcess, bool checkTypeConstraints)
    {
        if (!IsAllowed(offered.GetGroup())) return true;
        var now = notificationController!.now;
        if (now.AddMinutes(offered.getCooldown()) is var soonest && offered.FireDate < soonest) offered.FireDate = soonest;
        if (IsSilent(offered.FireDate)) return true;
        if (CheckForTimePriority && offered.FireDate > now.AddMinutes(PRIORITY_DURATION_IN_MINUTES)) return true;
        if (checkTypeConstraints && notificationsToSchedule.Exists(known => known.GetId() == offered.GetId())) return true;
        notificationsToSchedule.Add(offered);
        return !breakProcess || notificationsToSchedule.Count < MaxNotificationsCount;
    }

    /// <summary>A kind without a switch comes as long as any other is on.</summary>
    bool IsAllowed(Group group) => !IsAllNotificationsOff() && notificationGroups.GetGroupByType(group) is not { AllowNotificationSend: false };

    public bool IsAllNotificationsOff() => !notificationGroups.Shown.Any(static group => group.AllowNotificationSend);

    public void TurnOnAllNotifications() => notificationGroups.TurnOn();
}
