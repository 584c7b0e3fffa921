namespace Wendmoor.Hospital;

/// <summary>The medicines that waiting patients still need. Whoever lets patients wait for some enters them here.</summary>
public sealed class MedicineBadgeHintsController
{
    static readonly PerRun<MedicineBadgeHintsController> current = new(() => new());
    public static MedicineBadgeHintsController Instance => current.Value;

    /// <summary>By medicine, how many more are needed than lie in stock or are being made.</summary>
    public Dictionary<MedicineRef, int> neededMedicines { get; } = [];

    public int GetMedicineNeededToHealCountFromNeededMedicines(MedicineRef medicine) => neededMedicines.GetValueOrDefault(medicine);
}
