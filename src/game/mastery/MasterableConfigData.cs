namespace Wendmoor.Mastership;

/// <summary>What the mastery levels of a type of room or machine require and bring. All objects of the type share this.</summary>
/// <param name="MasteryGoals">The number of cures, diagnoses or medicines for each level. There are as many levels as goals.</param>
/// <param name="MasteryPrices">The price of each whole level, in diamonds.</param>
public abstract record MasterableConfigData(int[] MasteryGoals, int[] MasteryPrices);

/// <summary>The mastery levels of a doctor's room. The four factors belong to the four levels, in the same order.</summary>
public sealed record MasterableDoctorRoomConfigData(int[] MasteryGoals, int[] MasteryPrices,
    float GoldMultiplier, float ExpMultiplier, float PositiveEnergyMultiplier, float CureTimeMultiplier)
    : MasterableConfigData(MasteryGoals, MasteryPrices);

/// <summary>The mastery levels of a machine. The three factors belong to the three levels, in the same order.</summary>
public sealed record MasterableProductionMachineConfigData(int[] MasteryGoals,
    int[] MasteryPrices, float GoldMultiplier, float ExpMultiplier, float ProductionTimeMultiplier)
    : MasterableConfigData(MasteryGoals, MasteryPrices);

/// <summary>The mastery levels of a type whose work gets quicker with each level.</summary>
public abstract record MasterableTimeConfigData(int[] MasteryGoals, int[] MasteryPrices, float[] ProductionTimeMultipliers)
    : MasterableConfigData(MasteryGoals, MasteryPrices);

public sealed record MasterableDiagnosticMachineConfigData(int[] MasteryGoals, int[] MasteryPrices, float[] ProductionTimeMultipliers)
    : MasterableTimeConfigData(MasteryGoals, MasteryPrices, ProductionTimeMultipliers);

public sealed record MasterableElixirLabConfigData(int[] MasteryGoals, int[] MasteryPrices, float[] ProductionTimeMultipliers)
    : MasterableTimeConfigData(MasteryGoals, MasteryPrices, ProductionTimeMultipliers);

/// <param name="UpgradeCosts">The tools that each level costs.</param>
public sealed record MasterableVIPRoomConfigData(int[] MasteryGoals, int[] MasteryPrices, MedicineAmount[][] UpgradeCosts, float[] PatientInBedTimeMultipliers)
    : MasterableConfigData(MasteryGoals, MasteryPrices);

/// <inheritdoc cref="MasterableVIPRoomConfigData"/>
public sealed record MasterableVIPHelipadConfigData(int[] MasteryGoals, int[] MasteryPrices, MedicineAmount[][] UpgradeCosts, float[] VipArrivalTimeMultipliers)
    : MasterableConfigData(MasteryGoals, MasteryPrices);
