namespace Wendmoor.Mastership;

/// <summary>
/// The mastery of a doctor's room. Its levels bring, in this order, more coins, more experience, more positive energy from children and quicker
/// cures.
/// </summary>
/// <param name="coins">The coins that a cure brings without mastery, from which the level's card calculates the gain.</param>
public sealed class DoctorRoomMasterableProperties(string tag, int coins = 0, int experience = 0, int energy = 0) : MasterableProperties(tag)
{
    MasterableDoctorRoomConfigData? Gives => MasterableConfigData as MasterableDoctorRoomConfigData;

    public override float CoinRewardMultiplier => MasteryLevel >= 1 ? Gives!.GoldMultiplier : 1;
    public override float ExpRewardMultiplier => MasteryLevel >= 2 ? Gives!.ExpMultiplier : 1;
    public float PositiveEnergyRewardMultiplier => MasteryLevel >= 3 ? Gives!.PositiveEnergyMultiplier : 1;
    public override float ProductionTimeMultiplier => MasteryLevel >= 4 ? Gives!.CureTimeMultiplier : 1;

    public override MasteryStep Step(int card) => card switch
    {
        0 => Reward(Gives!.GoldMultiplier, coins, IconType.coin),
        1 => Reward(Gives!.ExpMultiplier, experience, IconType.exp),
        2 => Reward(Gives!.PositiveEnergyMultiplier, energy, IconType.positiveEnergy),
        _ => Of(Percent(Gives!.CureTimeMultiplier), ValueFormat.percent, IconType.time, (int)MathF.Abs(Percent(Gives.CureTimeMultiplier))),
    } with
    { Promise = $"MASTERSHIP/DOCTOR_CARD_BACK_{Math.Clamp(card, 0, 3)}" };

    static MasteryStep Reward(float factor, int plain, IconType icon) =>
        (int)MathF.Ceiling(factor * plain) is var mastered ? Of(mastered - plain, ValueFormat.simpleSigned, icon, mastered) : default;

    static MasteryStep Of(float value, ValueFormat format, IconType icon, int bonus) => new(value, format, icon, "MASTERSHIP/DOCTOR_CARD_FRONT", "", bonus);
}

/// <summary>The mastery of a diagnostic room, in which each level makes diagnoses quicker.</summary>
public sealed class DiagnosticRoomMasterableProperties(string tag) : MasterableProperties(tag)
{
    MasterableTimeConfigData? Gives => MasterableConfigData as MasterableTimeConfigData;

    public override float ProductionTimeMultiplier => MasteryLevel is > 0 and var level ? Gives!.ProductionTimeMultipliers[level - 1] : 1;

    public override MasteryStep Step(int card) => Quicker(Gives!, card, "MASTERSHIP/DIAGNOSTIC_CARD");

    internal static MasteryStep Quicker(MasterableTimeConfigData gives, int card, string texts) =>
        Percent(gives.ProductionTimeMultipliers[card]) is var percent
            ? new(percent, ValueFormat.percent, IconType.time, texts + "_FRONT", texts + "_BACK", (int)MathF.Abs(percent)) : default;
}

/// <summary>
/// The mastery of a machine. Its levels bring, in this order, more coins from patients who take the machine's medicines, more experience from
/// them, and quicker work. The elixir mixers are different: they all share one mastery, and each level makes them quicker.
/// </summary>
public class MedicineProductionMasterableProperties : MasterableProperties
{
    protected MedicineProductionMasterableProperties(string tag) : base(tag) { }

    /// <summary>Returns the mastery for a new machine of this type.</summary>
    public static MedicineProductionMasterableProperties Of(string tag)
    {
        var own = new MedicineProductionMasterableProperties(tag);
        return own.IsShared ? AllFeatures.Of<Mastery>().Shared(own) : own;
    }

    bool IsShared => MasterableConfigData is MasterableElixirLabConfigData;

    MasterableProductionMachineConfigData? Gives => MasterableConfigData as MasterableProductionMachineConfigData;

    public override float CoinRewardMultiplier => MasteryLevel >= 1 && Gives is { } gives ? gives.GoldMultiplier : 1;
    public override float ExpRewardMultiplier => MasteryLevel >= 2 && Gives is { } gives ? gives.ExpMultiplier : 1;
    public override float ProductionTimeMultiplier => MasterableConfigData switch
    {
        MasterableElixirLabConfigData mixer when MasteryLevel >= 1 => mixer.ProductionTimeMultipliers[MasteryLevel - 1],
        MasterableProductionMachineConfigData machine when MasteryLevel >= 3 => machine.ProductionTimeMultiplier,
        _ => 1,
    };

    public override MasteryStep Step(int card)
    {
        if (MasterableConfigData is MasterableElixirLabConfigData mixer)
            return DiagnosticRoomMasterableProperties.Quicker(mixer, card, "MASTERSHIP/ELIXIR_LAB_CARD");
        var (factor, icon) = card switch
        {
            0 => (Gives!.GoldMultiplier, IconType.coin),
            1 => (Gives!.ExpMultiplier, IconType.exp),
            _ => (Gives!.ProductionTimeMultiplier, IconType.time),
        };
        return new(Percent(factor), ValueFormat.percent, icon, "MASTERSHIP/PRODUCTION_CARD_FRONT",
            $"MASTERSHIP/PRODUCTION_CARD_BACK_{Math.Clamp(card, 0, 2)}", (int)MathF.Abs(Percent(factor)));
    }

    // The save contains the mastery of each mixer. The highest one counts for all of them.
    protected override void Take(int readLevel, int readProgress, int actionsDone)
    {
        if (!IsShared || IsLess(readLevel, readProgress)) base.Take(readLevel, readProgress, actionsDone);
    }
}

/// <summary>
/// The mastery of vitamin makers, which works like that of other machines. Vitamins that were made before the game had mastery levels also count.
/// </summary>
public sealed class VitaminMakerMasterableProperties(string tag = "VitaminMaker") : MedicineProductionMasterableProperties(tag)
{
    protected override void Take(int readLevel, int readProgress, int actionsDone) =>
        base.Take(readLevel, readLevel == 0 ? Math.Max(readProgress, actionsDone) : readProgress, actionsDone);
}

/// <summary>A mastery that never rises by itself: the player has to ask for each upgrade. Upgrades are possible at any hospital level.</summary>
public abstract class ManualMasterableProperties(string tag, MasterableConfigData config) : MasterableProperties(tag, config)
{
    public bool CanBeUpgraded => IsUpgradeAvailable();

    protected override bool CanRise => true;

    protected override int Rise(bool isBought) => 0;

    public void UpgradeOnPlayersDemand()
    {
        if (!CanBeUpgraded) return;
        Climb(isBought: false);
        Tell(1);
    }

    /// <summary>Reads the mastery from a text that contains nothing else.</summary>
    public override void LoadFromString(string save, int actionsDone) => Read(save, actionsDone);

    /// <summary>Returns the factor of a level. Levels beyond the last one use the last factor.</summary>
    protected static float At(float[] factors, int level) => factors.Length > 0 && level >= 0 ? factors[Math.Min(level, factors.Length - 1)] : 1;
}

/// <summary>The mastery of the VIP ward, in which each level changes how long VIPs stay in bed.</summary>
public sealed class VipRoomMasterableProperties(MasterableVIPRoomConfigData config) : ManualMasterableProperties("vipWard", config)
{
    float[] Factors => config.PatientInBedTimeMultipliers;
    public float VipCureTimeMultiplier => At(Factors, MasteryLevel - 1);
    public float AfterUpgradeVipCureTimeMultiplier => At(Factors, MasteryLevel);
}

/// <summary>The mastery of the helipad, in which each level lets the next VIP arrive sooner.</summary>
public sealed class HeliPadMasterableProperties(MasterableVIPHelipadConfigData config) : ManualMasterableProperties("vipHelipad", config)
{
    float[] Factors => config.VipArrivalTimeMultipliers;
    public float VipCoolDownTimeMultiplier => At(Factors, MasteryLevel - 1);
    public float AfterUpgradeVipCoolDownTimeMultiplier => At(Factors, MasteryLevel);
}
