namespace Wendmoor.Medicines;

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
