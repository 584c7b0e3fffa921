namespace Wendmoor.Core;

// The machines that make medicines.
public abstract partial class BaseGameState
{
    static readonly PerRun<List<IProductables>> machines = new(static () => []);

    /// <summary>Those that work, in the order in which they came into use.</summary>
    public static List<IProductables> BuiltProductionMachines => machines.Value;

    public static IEnumerable<IProductables> GetAllMedicineProductionMachines(string machineTag) =>
        BuiltProductionMachines.Where(machine => machine.GetTag() == machineTag);

    /// <summary>The first machine that makes a medicine; null before one is built.</summary>
    public static IProductables? GetMedicineProductionMachine(MedicineDatabaseEntry medicine)
    {
        // Asked every frame for every machine at work.
        foreach (var machine in BuiltProductionMachines)
            if (machine.GetTag() == medicine.ProducedInTag) return machine;
        return null;
    }

    public MasterableProperties? GetMasterableProductionMachine(MedicineDatabaseEntry cure) => cure.GetProductionMachine();
}
