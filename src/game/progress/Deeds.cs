namespace Wendmoor.Progress;

/// <summary>
/// Something that the player has done and that counts in several places, such as achievements, daily tasks, goals and town events. It is reported
/// once, and then passed on to all of them:
/// <code>Deeds.Tell(new Sold(coins));</code>
/// Actions that count in only one place are reported there directly, for example with <see cref="DailyTask.Count"/>.
/// </summary>
public abstract record Deed;

/// <summary>Reported when the player has cured a patient in bed.</summary>
public sealed record CuredInBed(HospitalCharacterInfo Who) : Deed;

/// <summary>Reported when a doctor has finished treating a patient. The player hasn't collected the reward yet.</summary>
/// <param name="Room">The tag of the doctor's room.</param>
/// <param name="Disease">The type of the cured disease; null if the cure doesn't count for goals that ask for a certain type.</param>
public sealed record CuredByDoctor(string Room, bool IsChild, DiseaseType? Disease) : Deed;

/// <summary>Reported when the player has collected the reward for one patient from a doctor's room.</summary>
public sealed record PaidByPatient(string Room, int Coins) : Deed;

/// <summary>Reported when the player has collected the positive energy for a child who was cured.</summary>
public sealed record PaidByChild : Deed;

/// <summary>Reported when a machine has diagnosed a bed patient.</summary>
/// <param name="IsPaid">Whether the player finished the diagnosis with diamonds.</param>
public sealed record Diagnosed(DiseaseType Disease, bool IsPaid = false) : Deed;

/// <summary>Reported when the player has collected something that was produced in the hospital, from a table, a machine or a collector.</summary>
public sealed record Gathered(MedicineRef What, int Amount = 1) : Deed;

/// <param name="Coins">The coins earned by the sale.</param>
public sealed record Sold(int Coins) : Deed;

/// <param name="Tag">The tag of the placed object, or the name of a building that was there from the beginning.</param>
/// <param name="Stage">Whether the construction has just begun, or the finished building has been unwrapped.</param>
/// <param name="IsOfSite">Whether the building was there from the beginning and is renovated instead of built.</param>
public sealed record Built(string Tag, ObjectiveRotatableEventArgs.EventType Stage, bool IsOfSite = false) : Deed;

public sealed record Expanded(HospitalArea Area) : Deed;

/// <summary>Reported when the hospital has reached its next level.</summary>
public sealed record LevelledUp : Deed;

public static class Deeds
{
    sealed class Ears { public Action<Deed>? Done; }

    static readonly PerRun<Ears> ears = new(static () => new());

    /// <summary>Raised for each deed, after the notification centres have been told about it.</summary>
    public static event Action<Deed>? Done { add => ears.Value.Done += value; remove => ears.Value.Done -= value; }

    public static void Tell(Deed deed)
    {
        AchievementNotificationCenter.Instance.Hear(deed);
        DailyTask.Hear(deed);
        GlobalEventNotificationCenter.Instance.Hear(deed);
        ObjectiveNotificationCenter.Instance.Hear(deed);
        Listeners.Tell(ears.Value.Done, deed, deed.GetType().Name);
    }
}
