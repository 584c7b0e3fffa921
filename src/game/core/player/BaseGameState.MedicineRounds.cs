namespace Wendmoor.Core;

// Keeps track of the medicines that new patients have needed. At low levels, patients need every combination of medicines once before any is repeated.
public abstract partial class BaseGameState
{
    public MedicineRounds MedicineRounds { get; } = new();

    /// <summary>
    /// The hospital's level when the last new patient came. The first new patient at each level needs a medicine that this level has unlocked.
    /// </summary>
    public int lastSpawnedPatientLevel { get; set => field = Math.Max(value, 0); }
}
