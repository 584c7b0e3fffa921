namespace Wendmoor.LiveOps;

/// <summary>The kinds of reminders, in order of priority.</summary>
public enum ReminderPriority
{
    Mastery, EventChests, EventBegins, EventGoesOn, LevelGoal, MedicineReady, PatientCured, TreatmentHelp, ComeBack, GuestCurable, Built, GuestExamined,
    PatientCurable, PatientMedicinesReady, VipHouse, Playground, VitaminsFull, GoodieBox, EpidemicCentre, QuestDayEnds, QuestDayBegins, BubbleBoy, EpidemicEnds,
    AllMedicinesReady, GardenReady, AllPatientsCured, GuestArrives, Level, DailyReward,

    /// <summary>A machine has been built. While the laboratory is small, there is a separate reminder for each machine.</summary>
    FirstMachines,

    Mothers,
}

/// <summary>A reminder that a feature proposes when the player leaves. See <see cref="Feature.Reminders"/>.</summary>
public sealed record Reminder(ReminderPriority Priority, LocalNotification Notification)
{
    /// <param name="seconds">When the reminder is due, in seconds from now.</param>
    /// <param name="name">What the reminder is about, for texts that name it.</param>
    public Reminder(ReminderPriority place, double seconds, ReminderKind type, string name = "")
        : this(place, new ExternalRoomEndBuildLocalNotification(seconds, type, name)) { }
}
