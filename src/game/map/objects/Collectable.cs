namespace Wendmoor.Map;

/// <summary>A reward that floats above an object until the player collects it: a medicine, positive energy, the result of a blood test, or coins.</summary>
public sealed class Collectable(MedicineRef? medicine, int amount, bool isPositiveEnergy = false, string? patientID = null)
{
    public MedicineRef? medicine { get; } = medicine;

    /// <summary>Never below 0, because a single invalid amount would make every save fail.</summary>
    public int amount { get; } = Math.Max(amount, 0);

    public bool isPositiveEnergy { get; } = isPositiveEnergy;

    /// <summary>The patient who had the blood test, if this is its result; null for any other reward.</summary>
    public string? patientID { get; } = patientID;
}
