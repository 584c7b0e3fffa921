namespace Wendmoor.Mastership;

/// <summary>
/// The mastery of a doctor's room. Its levels bring, in this order, more coins, more experience, more positive energy from children, and quicker
/// cures.
/// </summary>
/// <param name="coins">The coins that a cure brings without mastery. They are only used to show the gain on a card.</param>
public sealed class DoctorRoomMasterableProperties(string tag, int coins = 0, int experience = 0, int energy = 0) : MasterableProperties(tag)
{
    MasterableDoctorRoomConfigData? Config => MasterableConfigData as MasterableDoctorRoomConfigData;

    public override float CoinRewardMultiplier => MasteryLevel >= 1 ? Config!.GoldMultiplier : 1;
    public override float ExpRewardMultiplier => MasteryLevel >= 2 ? Config!.ExpMultiplier : 1;
    public float PositiveEnergyRewardMultiplier => MasteryLevel >= 3 ? Config!.PositiveEnergyMultiplier : 1;
    public override float ProductionTimeMultiplier => MasteryLevel >= 4 ? Config!.CureTimeMultiplier : 1;

    public override MasteryCardContent GetCardContent(int cardIndex) => cardIndex switch
    {
        0 => CreateRewardCard(Config!.GoldMultiplier, coins, IconType.coin),
        1 => CreateRewardCard(Config!.ExpMultiplier, experience, IconType.exp),
        2 => CreateRewardCard(Config!.PositiveEnergyMultiplier, energy, IconType.positiveEnergy),
        _ => CreateCard(GetPercentChange(Config!.CureTimeMultiplier), ValueFormat.percent, IconType.time,
        (int)MathF.Abs(GetPercentChange(Config.CureTimeMultiplier))),
    } with
    { BonusKey = $"MASTERSHIP/DOCTOR_CARD_BACK_{Math.Clamp(cardIndex, 0, 3)}" };

    static MasteryCardContent CreateRewardCard(float factor, int baseAmount, IconType icon) =>
        (int)MathF.Ceiling(factor * baseAmount) is var newAmount ? CreateCard(newAmount - baseAmount, ValueFormat.simpleSigned, icon, newAmount) : default;

    static MasteryCardContent CreateCard(float value, ValueFormat format, IconType icon, int bonus) => new(value, format, icon, "MASTERSHIP/DOCTOR_CARD_FRONT", "", bonus);
}

/// <summary>The mastery of a diagnostic room. Each level makes diagnoses quicker.</summary>
public sealed class DiagnosticRoomMasterableProperties(string tag) : MasterableProperties(tag)
{
    MasterableTimeConfigData? Config => MasterableConfigData as MasterableTimeConfigData;

    public override float ProductionTimeMultiplier => MasteryLevel is > 0 and var level ? Config!.ProductionTimeMultipliers[level - 1] : 1;

    public override MasteryCardContent GetCardContent(int cardIndex) => CreateTimeCard(Config!, cardIndex, "MASTERSHIP/DIAGNOSTIC_CARD");

    internal static MasteryCardContent CreateTimeCard(MasterableTimeConfigData config, int cardIndex, string textKey) =>
        GetPercentChange(config.ProductionTimeMultipliers[cardIndex]) is var percent
            ? new(percent, ValueFormat.percent, IconType.time, textKey + "_FRONT", textKey + "_BACK", (int)MathF.Abs(percent)) : default;
}

/// <summary>
/// The mastery of a machine. Its levels bring, in this order, more coins from patients who take the machine's medicines, more experience from
/// them, and quicker work. The elixir mixers are different: they all share one mastery, and each level makes them quicker.
/// </summary>
public class MedicineProductionMasterableProperties : MasterableProperties
{
    protected MedicineProductionMasterableProperties(string tag) : base(tag) { }

    public static MedicineProductionMasterableProperties Create(string tag)
    {
        var mastery = new MedicineProductionMasterableProperties(tag);
        return mastery.IsShared ? AllFeatures.Get<Mastery>().GetSharedMastery(mastery) : mastery;
    }

    bool IsShared => MasterableConfigData is MasterableElixirLabConfigData;

    MasterableProductionMachineConfigData? Config => MasterableConfigData as MasterableProductionMachineConfigData;

    public override float CoinRewardMultiplier => MasteryLevel >= 1 && Config is { } config ? config.GoldMultiplier : 1;
    public override float ExpRewardMultiplier => MasteryLevel >= 2 && Config is { } config ? config.ExpMultiplier : 1;
    public override float ProductionTimeMultiplier => MasterableConfigData switch
    {
        MasterableElixirLabConfigData mixer when MasteryLevel >= 1 => mixer.ProductionTimeMultipliers[MasteryLevel - 1],
        MasterableProductionMachineConfigData machine when MasteryLevel >= 3 => machine.ProductionTimeMultiplier,
        _ => 1,
    };

    public override MasteryCardContent GetCardContent(int cardIndex)
    {
        if (MasterableConfigData is MasterableElixirLabConfigData mixer)
            return DiagnosticRoomMasterableProperties.CreateTimeCard(mixer, cardIndex, "MASTERSHIP/ELIXIR_LAB_CARD");
        var (factor, icon) = cardIndex switch
        {
            0 => (Config!.GoldMultiplier, IconType.coin),
            1 => (Config!.ExpMultiplier, IconType.exp),
            _ => (Config!.ProductionTimeMultiplier, IconType.time),
        };
        return new(GetPercentChange(factor), ValueFormat.percent, icon, "MASTERSHIP/PRODUCTION_CARD_FRONT",
            $"MASTERSHIP/PRODUCTION_CARD_BACK_{Math.Clamp(cardIndex, 0, 2)}", (int)MathF.Abs(GetPercentChange(factor)));
    }

    // The save contains the mastery of each mixer. The highest one counts for all of them.
    protected override void SetLoadedProgress(int readLevel, int readProgress, int actionsDone)
    {
        if (!IsShared || IsBelow(readLevel, readProgress)) base.SetLoadedProgress(readLevel, readProgress, actionsDone);
    }
}

/// <summary>
/// The mastery of vitamin makers, which works like that of other machines. Until the first level is completed, all vitamins ever made count, even
/// those from before there were mastery levels.
/// </summary>
public sealed class VitaminMakerMasterableProperties(string tag = "VitaminMaker") : MedicineProductionMasterableProperties(tag)
{
    protected override void SetLoadedProgress(int readLevel, int readProgress, int actionsDone) =>
        base.SetLoadedProgress(readLevel, readLevel == 0 ? Math.Max(readProgress, actionsDone) : readProgress, actionsDone);
}

/// <summary>A mastery whose levels aren't gained automatically. The player has to ask for each upgrade, and the hospital's level doesn't matter.</summary>
public abstract class ManualMasterableProperties(string tag, MasterableConfigData config) : MasterableProperties(tag, config)
{
    public bool CanBeUpgraded => IsUpgradeAvailable();

    protected override bool AreLevelsUnlocked => true;

    protected override int CompleteLevels(bool isBought) => 0;

    public void UpgradeOnPlayersDemand()
    {
        if (!CanBeUpgraded) return;
        GainLevel(isBought: false);
        NotifyChanged(gainedLevels: 1);
    }

    /// <summary>Reads the mastery from a string that contains nothing else.</summary>
    public override void LoadFromString(string save, int actionsDone) => ReadProgress(save, actionsDone);

    /// <summary>
    /// Returns the factor of the mastery level with this index. If the index is negative or there are no levels, returns 1. If the index is too
    /// high, returns the last factor.
    /// </summary>
    protected static float GetFactor(float[] factors, int level) => factors.Length > 0 && level >= 0 ? factors[Math.Min(level, factors.Length - 1)] : 1;
}

/// <summary>The mastery of the VIP ward. Each level makes VIPs wait longer for a cure before they leave.</summary>
public sealed class VipRoomMasterableProperties(MasterableVIPRoomConfigData config) : ManualMasterableProperties("vipWard", config)
{
    float[] TimeFactors => config.PatientInBedTimeMultipliers;
    public float VipCureTimeMultiplier => GetFactor(TimeFactors, MasteryLevel - 1);
    public float AfterUpgradeVipCureTimeMultiplier => GetFactor(TimeFactors, MasteryLevel);
}

/// <summary>The mastery of the helipad. Each level lets the next VIP arrive sooner.</summary>
public sealed class HeliPadMasterableProperties(MasterableVIPHelipadConfigData config) : ManualMasterableProperties("vipHelipad", config)
{
    float[] TimeFactors => config.VipArrivalTimeMultipliers;
    public float VipCoolDownTimeMultiplier => GetFactor(TimeFactors, MasteryLevel - 1);
    public float AfterUpgradeVipCoolDownTimeMultiplier => GetFactor(TimeFactors, MasteryLevel);
}
