namespace Wendmoor.Mastership;

/// <summary>The requirements and effects of the mastery levels for one type of room or machine.</summary>
/// <param name="MasteryGoals">The number of cures, diagnoses or medicines for each level. There are as many levels as goals.</param>
/// <param name="MasteryPrices">The price of each level in diamonds, without any discount for completed work.</param>
public abstract record MasterableConfigData(int[] MasteryGoals, int[] MasteryPrices);

/// <summary>The mastery levels of a doctor's room. Each of the four levels adds the effect of one factor, in the order of the parameters.</summary>
public sealed record MasterableDoctorRoomConfigData(int[] MasteryGoals, int[] MasteryPrices,
    float GoldMultiplier, float ExpMultiplier, float PositiveEnergyMultiplier, float CureTimeMultiplier)
    : MasterableConfigData(MasteryGoals, MasteryPrices);

/// <summary>The mastery levels of a production machine. Each of the three levels adds the effect of one factor, in the order of the parameters.</summary>
public sealed record MasterableProductionMachineConfigData(int[] MasteryGoals,
    int[] MasteryPrices, float GoldMultiplier, float ExpMultiplier, float ProductionTimeMultiplier)
    : MasterableConfigData(MasteryGoals, MasteryPrices);

/// <summary>The mastery levels of a room or machine whose work gets quicker with each level.</summary>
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
