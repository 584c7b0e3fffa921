namespace Wendmoor.Core;

public abstract partial class BaseGameState
{
    public MedicineCombinations MedicineCombinations { get; } = new();

    /// <summary>The hospital's level when medicines were last chosen for a new bed patient or VIP.</summary>
    public int lastSpawnedPatientLevel { get; set => field = Math.Max(value, 0); }
}
