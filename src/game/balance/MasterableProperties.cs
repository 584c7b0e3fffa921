namespace Wendmoor.Balance;

/// <summary>What the mastery of one room or machine gives; all factors are 1 before its first level.</summary>
public abstract class MasterableProperties
{
    public float CoinRewardMultiplier { get; protected set; } = 1;
    public float ExpRewardMultiplier { get; protected set; } = 1;
    public float ProductionTimeMultiplier { get; protected set; } = 1;
}

public class DoctorRoomMasterableProperties : MasterableProperties
{
    public float PositiveEnergyRewardMultiplier { get; protected set; } = 1;
}

public class VipRoomMasterableProperties : MasterableProperties
{
    public float VipCureTimeMultiplier { get; protected set; } = 1;
    public float AfterUpgradeVipCureTimeMultiplier { get; protected set; } = 1;
}

public class HeliPadMasterableProperties : MasterableProperties
{
    public float VipCoolDownTimeMultiplier { get; protected set; } = 1;
    public float AfterUpgradeVipCoolDownTimeMultiplier { get; protected set; } = 1;
}

/// <summary>The factors that the levels of a kind of production machine unlock.</summary>
public sealed record MasterableProductionMachineConfigData(float GoldMultiplier, float ExpMultiplier, float ProductionTimeMultiplier);
