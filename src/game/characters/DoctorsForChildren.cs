using System.Numerics;

namespace Wendmoor.Characters;

/// <summary>A doctor's room as its patients know it, whoever they are.</summary>
public interface IDoctorsRoom : ITreatmentRoom
{
    /// <summary>The number of the disease that is cured here.</summary>
    int CuredDisease { get; }

    /// <summary>Stands on the map and isn't carried around.</summary>
    bool shouldWork { get; }

    /// <summary>Seconds that a cure takes, those that the present one has had, and the patients still to cure; 0 while nobody is cured.</summary>
    (float CureTime, float Elapsed, int Patients) WorkLeft { get; }

    Vector2i GetMachineSpot();
    bool GetWaitingSpotByID(int id, out Vector2i pos);
    void ReturnTakenSpot(int id);

    /// <summary>The way from the seat's tile onto the seat.</summary>
    Vector2 GetSpotDirection(int id);

    /// <summary>The patient has taken place in the machine.</summary>
    void PatientReady(BasePatientAI patient);

    /// <summary>A playground has opened: somebody who would wait longest makes way for a child, or the next to come is one.</summary>
    void DissmisPatientIfPossibleOrForceSpawnInNextSpawn();
}

/// <summary>Where the doctors' rooms get children from: their makers are set by whoever knows children.</summary>
public sealed class ChildrenForDoctors
{
    /// <summary>Makes a child that comes to a room. Set as long as there is a playground that can take children.</summary>
    public Func<IDoctorsRoom, BasePatientAI?>? SpawnKid { get; set; }

    /// <summary>Makes one of its saved line; null when that can't be read.</summary>
    public Func<IDoctorsRoom, string, BasePatientAI?>? LoadKid { get; set; }
}
