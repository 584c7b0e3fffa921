namespace Wendmoor.Medicines;

/// <summary>Something that produces medicines over time.</summary>
public interface IMedicineSource
{
    /// <summary>Returns the number of seconds until this amount of a medicine is ready, or null if less than that is in production.</summary>
    double? GetSecondsUntilReady(MedicineRef medicine, int amount);
}

/// <summary>A machine that makes medicines. It adds itself to <see cref="BaseGameState.BuiltProductionMachines"/> when it has been built.</summary>
public interface IProductables
{
    bool IsDestroyed { get; }
    string GetTag();
    Vector2i GetPosition();

    /// <summary>The machine's mastery, which can reduce the production time of its medicines.</summary>
    MasterableProperties? masterableProperties { get; }

    bool HasFreeSlotsForProduction();
    void AddMedicineToQueue(MedicineRef medicine);

    /// <summary>Opens the machine's panel.</summary>
    void ShowMachineHoover();
}
