namespace Wendmoor.Mastership;

/// <summary>What the levels of one type ask for and give. All objects of that type share it.</summary>
/// <param name="MasteryGoals">Cures, diagnoses or medicines for each level; there are as many levels as goals.</param>
/// <param name="MasteryPrices">Diamonds for a whole level.</param>
public abstract record MasterableConfigData(int[] MasteryGoals, int[] MasteryPrices);

/// <summary>One factor for each of the four levels, in this order.</summary>
public sealed record MasterableDoctorRoomConfigData(int[] MasteryGoals, int[] MasteryPrices,
    float GoldMultiplier, float ExpMultiplier, float PositiveEnergyMultiplier, float CureTimeMultiplier)
    : MasterableConfigData(MasteryGoals, MasteryPrices);

/// <summary>One factor for each of the three levels, in this order.</summary>
public sealed record MasterableProductionMachineConfigData(int[] MasteryGoals,
    int[] MasteryPrices, float GoldMultiplier, float ExpMultiplier, float ProductionTimeMultiplier)
    : MasterableConfigData(MasteryGoals, MasteryPrices);

/// <summary>Each level makes the work quicker still.</summary>
public abstract record MasterableTimeConfigData(int[] MasteryGoals, int[] MasteryPrices, float[] ProductionTimeMultipliers)
    : MasterableConfigData(MasteryGoals, MasteryPrices);

public sealed record MasterableDiagnosticMachineConfigData(int[] MasteryGoals, int[] MasteryPrices, float[] ProductionTimeMultipliers)
    : MasterableTimeConfigData(MasteryGoals, MasteryPrices, ProductionTimeMultipliers);

public sealed record MasterableElixirLabConfigData(int[] MasteryGoals, int[] MasteryPrices, float[] ProductionTimeMultipliers)
    : MasterableTimeConfigData(MasteryGoals, MasteryPrices, ProductionTimeMultipliers);

/// <param name="UpgradeCosts">Tools for each level.</param>
public sealed record MasterableVIPRoomConfigData(int[] MasteryGoals, int[] MasteryPrices, MedicineAmount[][] UpgradeCosts, float[] PatientInBedTimeMultipliers)
    : MasterableConfigData(MasteryGoals, MasteryPrices);

/// <inheritdoc cref="MasterableVIPRoomConfigData"/>
public sealed record MasterableVIPHelipadConfigData(int[] MasteryGoals, int[] MasteryPrices, MedicineAmount[][] UpgradeCosts, float[] VipArrivalTimeMultipliers)
    : MasterableConfigData(MasteryGoals, MasteryPrices);
