namespace Wendmoor.Medicines;

/// <summary>Something that medicines come from, after a while.</summary>
public interface IMedicineSource
{
    /// <summary>Seconds until so many of a medicine are made; null when not so many are on the way.</summary>
    double? SecondsUntil(MedicineRef medicine, int amount);
}

/// <summary>A machine that makes medicines out of others. It enters itself in <see cref="BaseGameState.BuiltProductionMachines"/> once it works.</summary>
public interface IProductables
{
    bool IsDestroyed { get; }
    string GetTag();
    Vector2i GetPosition();

    /// <summary>What it has mastered, which speeds up all medicines of its kind; null before there is anything.</summary>
    MasterableProperties? masterableProperties { get; }

    bool HasFreeSlotsForProduction();
    void AddMedicineToQueue(MedicineRef medicine);

    /// <summary>Opens its panel.</summary>
    void ShowMachineHoover();
}
