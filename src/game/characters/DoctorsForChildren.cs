using System.Numerics;

namespace Wendmoor.Characters;

/// <summary>A room in which a doctor cures adults and children.</summary>
public interface IDoctorsRoom : ITreatmentRoom
{
    /// <summary>The ID of the disease that is cured here.</summary>
    int CuredDisease { get; }

    /// <summary>Whether the room is finished, on the map and not being moved.</summary>
    bool shouldWork { get; }

    /// <summary>
    /// The duration of a cure and the time since the current one began, both in seconds, and the number of elixirs in the room. All are 0 if
    /// nobody is being cured or the room is being moved.
    /// </summary>
    (float CureTime, float Elapsed, int ElixirCount) CureProgress { get; }

    Vector2i GetMachineSpot();
    bool GetWaitingSpotByID(int id, out Vector2i pos);
    void ReturnTakenSpot(int id);

    /// <summary>Returns the position of a seat, relative to its tile.</summary>
    Vector2 GetSpotDirection(int id);

    /// <summary>Called when the patient is at the machine.</summary>
    void PatientReady(BasePatientAI patient);

    /// <summary>
    /// Called when the playground has opened. If this doctor already has patients, this usually replaces one of them with a child or guarantees
    /// that a later patient is a child.
    /// </summary>
    void DissmisPatientIfPossibleOrForceSpawnInNextSpawn();
}

/// <summary>Lets the doctors' rooms create children as patients. The code that manages children sets these functions.</summary>
public sealed class ChildPatientFactory
{
    /// <summary>Creates a child as a patient for a doctor's room; null until the playground has been opened.</summary>
    public Func<IDoctorsRoom, BasePatientAI?>? SpawnKid { get; set; }

    /// <summary>Recreates a child from its saved text; returns null if that can't be read.</summary>
    public Func<IDoctorsRoom, string, BasePatientAI?>? LoadKid { get; set; }
}
