namespace Wendmoor.LiveOps;

/// <summary>The kinds of reminders, in order of priority.</summary>
public enum ReminderPriority
{
    Mastery, EventChests, EventBegins, EventContinues, LevelGoal, MedicineReady, PatientCured, TreatmentHelp, ComeBack, VipCurable, BuildingReady, VipExamined,
    PatientCurable, PatientMedicinesReady, VipHouse, Playground, VitaminsFull, GoodieBox, EpidemicCentre, QuestDayEnds, QuestDayBegins, BubbleBoy, EpidemicEnds,
    AllMedicinesReady, GardenReady, AllPatientsCured, VipArrives, Level, DailyReward,

    /// <summary>A machine has been built. Only used at the few levels at which the player gets a separate reminder for each new machine.</summary>
    MachineReady,

    Maternity,
}

/// <summary>A reminder that may be scheduled when the player leaves. See <see cref="Feature.Reminders"/>.</summary>
public sealed record Reminder(ReminderPriority Priority, LocalNotification Notification)
{
    /// <param name="seconds">When the reminder is due, in seconds from now.</param>
    /// <param name="name">A name to insert into the text, such as that of a finished medicine. Only some kinds of reminders use it.</param>
    public Reminder(ReminderPriority priority, double seconds, ReminderKind type, string name = "")
        : this(priority, new ExternalRoomEndBuildLocalNotification(seconds, type, name)) { }
}
