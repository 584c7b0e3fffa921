namespace Wendmoor.Core;

public abstract partial class BaseGameState
{
    static readonly PerRun<List<IProductables>> machines = new(static () => []);

    public static List<IProductables> BuiltProductionMachines => machines.Value;

    public static IEnumerable<IProductables> GetAllMedicineProductionMachines(string machineTag) =>
        BuiltProductionMachines.Where(machine => machine.GetTag() == machineTag);

    public static IProductables? GetMedicineProductionMachine(MedicineDatabaseEntry medicine)
    {
        foreach (var machine in BuiltProductionMachines)
            if (machine.GetTag() == medicine.ProducedInTag) return machine;
        return null;
    }

    public MasterableProperties? GetMasterableProductionMachine(MedicineDatabaseEntry cure) => cure.GetProductionMachine();
}
