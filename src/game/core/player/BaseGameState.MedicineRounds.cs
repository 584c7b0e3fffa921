namespace Wendmoor.Core;

// What new patients have needed, so that early players meet every medicine before one comes again.
public abstract partial class BaseGameState
{
    public MedicineRounds MedicineRounds { get; } = new();

    /// <summary>The level whose new medicine the last new patient has been given.</summary>
    public int lastSpawnedPatientLevel { get; set => field = Math.Max(value, 0); }
}
