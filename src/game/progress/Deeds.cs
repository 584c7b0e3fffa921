namespace Wendmoor.Progress;

/// <summary>
/// Something that the player has done and that many count: achievements, daily tasks, goals, the town's events. Whoever does it says so once,
/// <code>Deeds.Tell(new Sold(coins));</code>
/// and each board hears of it by itself (<c>Hear</c>). What only one board counts goes straight there, as <see cref="DailyTask.Count"/>.
/// </summary>
public abstract record Deed;

/// <summary>Somebody in bed has got all that they needed.</summary>
public sealed record CuredInBed(HospitalCharacterInfo Who) : Deed;

/// <summary>A doctor has finished with somebody; the pay still lies in the room.</summary>
/// <param name="Room">The tag of the doctor's room.</param>
/// <param name="Disease">What it was, when the room knows.</param>
public sealed record CuredByDoctor(string Room, bool IsChild, DiseaseType? Disease) : Deed;

/// <summary>The pay for one patient was collected from a doctor's room.</summary>
public sealed record PaidByPatient(string Room, int Coins) : Deed;

/// <summary>A healthy child's joy was collected.</summary>
public sealed record PaidByChild : Deed;

/// <summary>A machine has found out what somebody in bed has.</summary>
/// <param name="IsPaid">The player has ended it with diamonds.</param>
public sealed record Diagnosed(DiseaseType Disease, bool IsPaid = false) : Deed;

/// <summary>The player got something that they have made themselves, from a table, a machine or a collector.</summary>
public sealed record Gathered(MedicineRef What, int Amount = 1) : Deed;

/// <param name="Coins">What it has brought.</param>
public sealed record Sold(int Coins) : Deed;

/// <param name="Tag">The placed object's tag, or the name of a building of the site.</param>
/// <param name="Stage">Begun, or unwrapped.</param>
/// <param name="IsOfSite">It stands there from the first day and was renovated.</param>
public sealed record Built(string Tag, ObjectiveRotatableEventArgs.EventType Stage, bool IsOfSite = false) : Deed;

public sealed record Expanded(HospitalArea Area) : Deed;

/// <summary>The hospital has reached its next level.</summary>
public sealed record LevelledUp : Deed;

public static class Deeds
{
    sealed class Ears { public Action<Deed>? Done; }

    static readonly PerRun<Ears> ears = new(static () => new());

    /// <summary>For whoever counts in a way of their own.</summary>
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
