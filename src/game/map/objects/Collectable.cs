namespace Wendmoor.Map;

/// <summary>A reward that floats over an object until the player takes it: a medicine, or else positive energy or coins.</summary>
public sealed class Collectable(MedicineRef? medicine, int amount, bool isPositiveEnergy = false, string? patientID = null)
{
    public MedicineRef? medicine { get; } = medicine;

    /// <summary>Never below 0: one refused amount would stop every save.</summary>
    public int amount { get; } = Math.Max(amount, 0);

    public bool isPositiveEnergy { get; } = isPositiveEnergy;

    /// <summary>Whose blood test this is the result of.</summary>
    public string? patientID { get; } = patientID;
}
