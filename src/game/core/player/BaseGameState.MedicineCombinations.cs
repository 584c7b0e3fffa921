namespace Wendmoor.Core;

// Data for choosing the medicines that new patients need.
public abstract partial class BaseGameState
{
    public MedicineCombinations MedicineCombinations { get; } = new();

    /// <summary>The hospital's level when the last new bed patient or VIP came.</summary>
    public int lastSpawnedPatientLevel { get; set => field = Math.Max(value, 0); }
}
