namespace Wendmoor.LiveOps;

/// <summary>What may call players back, in the order in which it may: only the first few come.</summary>
public enum ReminderPlace
{
    Mastery, EventChests, EventBegins, EventGoesOn, LevelGoal, MedicineReady, PatientCured, TreatmentHelp, ComeBack, GuestCurable, Built, GuestExamined,
    PatientCurable, PatientMedicinesReady, VipHouse, Playground, VitaminsFull, GoodieBox, EpidemicCentre, QuestDayEnds, QuestDayBegins, BubbleBoy, EpidemicEnds,
    AllMedicinesReady, GardenReady, AllPatientsCured, GuestArrives, Level, DailyReward,

    /// <summary>Machines of a young laboratory, each for itself.</summary>
    FirstMachines,

    /// <summary>From the other house, beside all that this one has to tell.</summary>
    Mothers,
}

/// <summary>One that a feature proposes when the player leaves; see <see cref="Feature.Reminders"/>.</summary>
public sealed record Reminder(ReminderPlace Place, LocalNotification Notification)
{
    /// <param name="seconds">From now on.</param>
    /// <param name="name">What it is about, where the text names it.</param>
    public Reminder(ReminderPlace place, double seconds, ReminderKind type, string name = "")
        : this(place, new ExternalRoomEndBuildLocalNotification(seconds, type, name)) { }
}
