namespace Wendmoor.LiveOps;

/// <summary>Chooses the notifications for players who leave the game while they are in the hospital.</summary>
public sealed class MainScene_LocalNotificationController : BaseLocalNotificationController
{
    const int REMAIND_NOTIFICATION_OFFSET_IN_HOURS = 12;

    // At these levels, each machine that is being built has a reminder of its own. At all others, only the room or machine that is finished first has one.
    static bool RemindsAboutEachMachine => Game.Instance.gameState().GetHospitalLevel() is >= 7 and <= 10;

    // Encouraging reminders, each for a level and a range of experience within it.
    static readonly (int Level, int MinExperience, int MaxExperience, OneTimeReminder Reminder)[] Encouragements =
    [
        (6, 0, 50, OneTimeReminder.Level6Part1NotificationSend), (6, 51, 100, OneTimeReminder.Level6Part2NotificationSend),
        (6, 101, 220, OneTimeReminder.Level6Part3NotificationSend),
        (7, 0, 50, OneTimeReminder.Level7Part1NotificationSend), (7, 51, 100, OneTimeReminder.Level7Part2NotificationSend),
        (7, 101, 220, OneTimeReminder.Level7Part3NotificationSend),
        (7, 221, 350, OneTimeReminder.Level7Part4NotificationSend),
    ];

    /// <summary>The reminders from which notifications are chosen, in order of priority.</summary>
    public IReadOnlyList<Reminder> Reminders { get; private set; } = [];

    /// <summary>The encouraging reminder for the player's level and experience; null if there is none or it has already been sent.</summary>
    OneTimeReminder? encouragement;

    public override void SetCurrentTime()
    {
        base.SetCurrentTime();
        Reminders = [.. AllFeatures.Reminders.Concat(GetBuildingReminders()).Concat(GetComebackReminders()).OrderBy(static each => each.Priority)];
    }

    public override bool SetUp()
    {
        foreach (var (priority, notification) in Reminders.TakeWhile(static each => each.Priority < ReminderPriority.MachineReady))
        {
            // The encouraging reminder counts as sent even if it isn't shown in the end.
            if (priority == ReminderPriority.Level) LocalNotificationController.Instance.Data.MarkAsSent(encouragement!.Value);
            // Don't stop at the general reminder to come back, even if there are enough notifications by then, because a more specific one may follow.
            if (!SetNotification(notification, breakProcess: priority != ReminderPriority.ComeBack)) return false;
        }
        return true;
    }

    public override void SetUpSpecialNotifications()
    {
        foreach (var machine in Reminders.SkipWhile(static each => each.Priority < ReminderPriority.MachineReady))
            SetNotification(machine.Notification, breakProcess: false, checkTypeConstraints: false);
    }

    IEnumerable<Reminder> GetComebackReminders()
    {
        yield return new(ReminderPriority.ComeBack, seconds: REMAIND_NOTIFICATION_OFFSET_IN_HOURS * 3600, ReminderKind.Remaind);
        var level = Game.Instance.gameState().GetHospitalLevel();
        var experience = Game.Instance.gameState().GetExperienceAmount();
        encouragement = null;
        foreach (var each in Encouragements)
            if (each.Level == level && each.MinExperience <= experience && experience <= each.MaxExperience
                && !LocalNotificationController.Instance.Data.WasSent(each.Reminder))
                encouragement = each.Reminder;
        if (encouragement is not null) yield return new(ReminderPriority.Level, seconds: level == 6 ? 300 : 600, ReminderKind.Level);
    }

    static IEnumerable<Reminder> GetBuildingReminders()
    {
        if (AreaMapController.Map is not { } map) yield break;
        var sites = map.AllObjects.Where(static placedObject => placedObject.state == RotatableObject.State.building)
            .ToLookup(static placedObject => RemindsAboutEachMachine && BuildEndLocalNotification.IsMachine(placedObject));
        if (sites[false].MinBy(static site => site.buildTimeLeft) is { } nextSite) yield return new(ReminderPriority.BuildingReady,
            CreateBuildingEnd(nextSite));
        foreach (var machine in sites[true]) yield return new(ReminderPriority.MachineReady, CreateBuildingEnd(machine));
    }

    static BuildEndLocalNotification CreateBuildingEnd(RotatableObject site) => new(site.buildTimeLeft, Texts.Get(site.GetRoomInfo().ShopTitle), site);
}
