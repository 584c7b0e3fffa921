using Wendmoor.Platform.Services;

namespace Wendmoor.LiveOps;

/// <summary>
/// Schedules notifications when the player leaves the game, and cancels them when the player comes back. It respects the player's settings, the
/// silent hours and a minimum interval.
/// </summary>
public sealed class LocalNotificationController
{
    public enum Group { Hospital, Laboratory, Garden, Building, VIP, Epidemy, DailyQuest, BubbleBoy, Custom, GameEvent, Social, Maternity }

    public const int PRIORITY_DURATION_IN_MINUTES = 60, MaxNotificationsCount = 2;

    public static readonly TimeSpan CooldownBetweenNotifications = TimeSpan.FromHours(1);

    // No notifications are shown during the silent hours. They span midnight and include both ends.
    static readonly TimeSpan SilentStartTime = TimeSpan.FromHours(22), SilentEndTime = TimeSpan.FromHours(7);

    static readonly PerRun<LocalNotificationController> current = new(() => new());
    public static LocalNotificationController Instance => current.Value;

    readonly List<LocalNotification> notificationsToSchedule = [];
    readonly Dictionary<Type, List<LocalNotification>> notificationsByPlanner = [];
    bool CheckForTimePriority, isAway;

    LocalNotificationController()
    {
        var system = OutsideServices.Current.Notifications.Implementation;
        system.CanDisturb = static now => !IsInSilentHours(now);
        system.Shown += static shown => AnalyticsController.instance.ReportLocalNotificationShown(shown.Kind);
        system.Opened += static opened => AnalyticsController.instance.ReportLocalNotificationOpened(opened.Kind);
    }

    public NotificationGroups notificationGroups { get; } = new();

    /// <summary>Remembers which of the one-time notifications have been sent. This is part of the save.</summary>
    public NotificationData Data { get; } = new();

    /// <summary>Chooses the notifications for the current scene. If null, none are scheduled.</summary>
    public BaseLocalNotificationController? notificationController { get; set; }

    static DateTimeOffset Now => Engine.Current.Clock.LocalNow;

    static DateTimeOffset ToLocalTime(DateTimeOffset time) => Engine.Current.Clock.ToLocalTime(time);

    public static bool IsInSilentHours(DateTimeOffset time) => ToLocalTime(time).TimeOfDay is var hour && (hour >= SilentStartTime || hour <= SilentEndTime);

    /// <summary>
    /// Returns the time itself or, if it's within the silent hours, the first minute after them. Use this for news that still matters in the
    /// morning.
    /// </summary>
    public static DateTimeOffset MoveOutOfSilentHours(DateTimeOffset time)
    {
        if (!IsInSilentHours(time)) return time;
        var due = ToLocalTime(time);
        var morning = due.Date.AddDays(due.TimeOfDay >= SilentStartTime ? 1 : 0) + SilentEndTime + TimeSpan.FromMinutes(1);
        // Daylight saving time may begin or end during the night.
        return new DateTimeOffset(morning, Engine.Current.Clock.Provider.LocalTimeZone.GetUtcOffset(morning));
    }

    // Leaving and coming back ---------------------------------------------------------------------------------------------

    /// <summary>
    /// Called when the player leaves the game, sometimes more than once. Only the first call schedules notifications. An error is only logged,
    /// because it must not prevent the save that follows.
    /// </summary>
    public void OnPlayerLeft()
    {
        if (isAway) return;
        isAway = true;
        try { SetAllNotifications(); }
        catch (Exception exception) when (!Content.MustEndProgram(exception)) { Log.Error("The reminders could not be planned this time", exception); }
    }

    public void OnPlayerReturned()
    {
        if (!isAway) return;
        isAway = false;
        RemoveNotifications();
    }

    /// <summary>Whether the player's own hospital or maternity ward is loaded. Nothing is scheduled if the player leaves the game during a visit.</summary>
    static bool IsHome => !VisitingController.Visiting && AreaMapController.HomeMapLoaded;

    public void SetAllNotifications()
    {
        RemoveNotifications();
        if (!IsHome) return;
        foreach (var (notification, body, dueTime) in PlanNotifications())
        {
            // If one notification fails, the others are still scheduled.
            try
            {
                NotificationCustomPlugin.Current.ScheduleNotification(new Notification { body = body, title = "Wendmoor", sound = notification.GetSound() },
                    dueTime, notification.GetTagToAnalitics());
                Log.Info($"{body} | {dueTime:s}");
            }
            catch (Exception exception) when (!Content.MustEndProgram(exception)) { Log.Warning($"LocalNotification::Schedule ERROR: {exception.Message}"); }
        }
        NotificationCustomPlugin.Current.SaveValues();
    }

    public static void RemoveNotifications() => NotificationCustomPlugin.Current.CancelAllScheduledNotifications();

    /// <summary>
    /// Called when the player moves between the hospital and the maternity ward. Keeps the notifications of the scene, so that they can still be
    /// scheduled if the player leaves the game from the other one.
    /// </summary>
    public void CacheNotifications()
    {
        if (notificationController is not { } planner) return;
        CollectNotifications(planner);
        // Notifications about mothers aren't kept, because the hospital and the maternity ward each create their own.
        notificationsByPlanner[planner.GetType()] = [.. notificationsToSchedule.Where(static each => each.GetGroup() != Group.Maternity)];
    }

    /// <summary>Returns the notifications that would be scheduled if the player left now.</summary>
    public IEnumerable<string> GetPlannedNotifications()
    {
        if (!IsHome) return [];
        var savedData = Data.SaveToString();
        var lines = PlanNotifications().Select(static each => $"{each.DueTime:yyyy-MM-dd'T'HH:mm:sszzz} {each.Body}").ToArray();
        Data.LoadFromString(savedData);
        return lines;
    }

    // Planning ------------------------------------------------------------------------------------------------------------

    void CollectNotifications(BaseLocalNotificationController planner)
    {
        notificationsToSchedule.Clear();
        planner.SetCurrentTime();
        // At first, only notifications that are due soon are accepted. If there are too few of them, later ones are accepted as well.
        CheckForTimePriority = true;
        if (planner.SetUp())
        {
            CheckForTimePriority = false;
            planner.SetUp();
        }
        planner.SetUpSpecialNotifications();
    }

    List<(LocalNotification Notification, string Body, DateTimeOffset DueTime)> PlanNotifications()
    {
        var plan = new List<(LocalNotification, string Body, DateTimeOffset)>();
        if (notificationController is not { } planner) return plan;
        CollectNotifications(planner);
        var cachedNotifications = notificationsByPlanner.Where(each => each.Key != planner.GetType()).SelectMany(static each => each.Value)
            .Where(static each => each.FireDate > Now);
        DateTimeOffset earliestTime = default;
        foreach (var notification in notificationsToSchedule.Concat(cachedNotifications).OrderBy(static each => each.FireDate))
        {
            var dueTime = ToLocalTime(notification.FireDate > earliestTime ? notification.FireDate : earliestTime);
            // The minimum interval may have moved the notification into the silent hours.
            if (IsInSilentHours(dueTime)) continue;
            // Some texts are chosen at random, so try again if another notification already has the same text.
            var body = notification.GetBody();
            for (var tries = 0; tries < 5 && plan.Exists(entry => entry.Body == body); tries++) body = notification.GetBody();
            plan.Add((notification, body, dueTime));
            if (plan.Count == MaxNotificationsCount) break;
            earliestTime = dueTime + CooldownBetweenNotifications;
        }
        return plan;
    }

    /// <summary>
    /// Adds a notification to those that may be scheduled, unless something such as the player's settings or the silent hours prevents this.
    /// </summary>
    /// <param name="breakProcess">Whether to return false once there are enough notifications.</param>
    /// <param name="checkTypeConstraints">Whether to refuse the notification if there is already one with the same ID.</param>
    /// <returns>False if no more notifications are needed.</returns>
    public bool SetNotification(LocalNotification notification, bool breakProcess, bool checkTypeConstraints)
    {
        if (!IsAllowed(notification.GetGroup())) return true;
        var now = notificationController!.now;
        if (now.AddMinutes(notification.getCooldown()) is var earliest && notification.FireDate < earliest) notification.FireDate = earliest;
        if (IsInSilentHours(notification.FireDate)) return true;
        if (CheckForTimePriority && notification.FireDate > now.AddMinutes(PRIORITY_DURATION_IN_MINUTES)) return true;
        if (checkTypeConstraints && notificationsToSchedule.Exists(scheduled => scheduled.GetId() == notification.GetId())) return true;
        notificationsToSchedule.Add(notification);
        return !breakProcess || notificationsToSchedule.Count < MaxNotificationsCount;
    }

    /// <summary>
    /// Returns whether the player allows a group of notifications. A group without a switch is allowed as long as any other group is switched on.
    /// </summary>
    bool IsAllowed(Group group) => !IsAllNotificationsOff() && notificationGroups.GetGroupByType(group) is not { AllowNotificationSend: false };

    public bool IsAllNotificationsOff() => !notificationGroups.SwitchableGroups.Any(static group => group.AllowNotificationSend);

    public void TurnOnAllNotifications() => notificationGroups.TurnOn();
}
