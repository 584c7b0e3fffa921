namespace Wendmoor.Progress;

/// <summary>
/// Something that the player has done and that counts in several places, such as achievements, daily tasks, goals and town events. It is reported
/// once, and then passed on to all of them:
/// <code>ProgressEvents.Report(new GoodsSold(coins));</code>
/// If an action can count towards goals, report it before giving the player experience for it. The experience may bring a new level with new
/// goals, and the action would then no longer count towards the old ones.
/// <para>Actions that count in only one place are reported there directly, for example with <see cref="DailyTask.ReportProgress"/>.</para>
/// </summary>
public abstract record ProgressEvent;

public sealed record PatientCuredInBed(HospitalCharacterInfo Patient) : ProgressEvent;

/// <summary>Reported when a doctor has finished treating a patient. The player hasn't collected the reward yet.</summary>
/// <param name="Room">The tag of the doctor's room.</param>
/// <param name="Disease">The type of the cured disease; null if the cure doesn't count for goals that ask for a certain type.</param>
public sealed record PatientCuredByDoctor(string Room, bool IsChild, DiseaseType? Disease) : ProgressEvent;

/// <summary>Reported when the player has collected the reward for one patient from a doctor's room.</summary>
public sealed record PatientRewardCollected(string Room, int Coins) : ProgressEvent;

/// <summary>Reported when the player has collected the positive energy for a child who was cured.</summary>
public sealed record ChildRewardCollected : ProgressEvent;

/// <summary>Reported when a machine has diagnosed a bed patient.</summary>
/// <param name="IsPaid">Whether the player finished the diagnosis with diamonds.</param>
public sealed record PatientDiagnosed(DiseaseType Disease, bool IsPaid = false) : ProgressEvent;

/// <summary>Reported when the player has collected a product from a probe table or a machine.</summary>
public sealed record ProductCollected(MedicineRef Product, int Amount = 1) : ProgressEvent;

public sealed record GoodsSold(int Coins) : ProgressEvent;

/// <param name="Tag">The tag of the placed object or, for a renovation, the text key of the building's name.</param>
/// <param name="IsRenovation">Whether the building was there from the beginning and is renovated instead of built.</param>
public sealed record ObjectBuilt(string Tag, ObjectiveRotatableEventArgs.EventType Stage, bool IsRenovation = false) : ProgressEvent;

public sealed record AreaExpanded(HospitalArea Area) : ProgressEvent;

/// <summary>Reported when the hospital has reached its next level.</summary>
public sealed record LevelReached : ProgressEvent;

public static class ProgressEvents
{
    sealed class Handlers { public Action<ProgressEvent>? Reported; }

    static readonly PerRun<Handlers> handlers = new(static () => new());

    /// <summary>Raised for each event, after the notification centres have been told about it.</summary>
    public static event Action<ProgressEvent>? Reported { add => handlers.Value.Reported += value; remove => handlers.Value.Reported -= value; }

    public static void Report(ProgressEvent progressEvent)
    {
        AchievementNotificationCenter.Instance.Handle(progressEvent);
        DailyTask.Handle(progressEvent);
        GlobalEventNotificationCenter.Instance.Handle(progressEvent);
        ObjectiveNotificationCenter.Instance.Handle(progressEvent);
        Listeners.Notify(handlers.Value.Reported, progressEvent, progressEvent.GetType().Name);
    }
}
