using Wendmoor.Events;

namespace Wendmoor.Hospital;

/// <summary>A key's value in the remote table for the game's balance, expressed as a multiple of the key's default value.</summary>
public sealed class BalanceableMutator(BalancableKeys key) : IMutator
{
    public float GetValue()
    {
        // The tests of the content don't allow a default of 0, so this can't divide by zero.
        var standard = GameData.Current.Tweakables.GetValueFloat(key);
        return BalancableConfig.GetBalanceValue(key, standard) / standard;
    }
}

/// <summary>The factor by which the current economy event changes a number, or 1 if there is none.</summary>
public sealed class EventableMutator(StandardEventKeys key) : IMutator
{
    public float GetValue() => StandardEventConfig.GetValueFromPartialEvent(key, TweakablesDefaultValuesObject.NeutralEventValue);
}

/// <summary>The factor by which the mastery of a room or machine changes a number, or 1 if there is none.</summary>
public sealed class MasterableMutator : IMutator
{
    public enum MasteryType
    {
        Default, Exp, Coin, ProductionTime, PositiveEnergy,
        VIPWaitingForCureTime, VIPWaitingForCureTimeAfterUpgrade, VIPCoolDownTime, VIPCoolDownTimeAfterUpgrade,
    }

    readonly Func<MasterableProperties?>? findMastery;
    readonly MasterableProperties? masterableObject;
    readonly MasterableProductionMachineConfigData? productionMachineConfig;
    readonly MasteryType mastery;

    public MasterableMutator(MasterableProperties? masterableObject, MasteryType masteryType) =>
        (this.masterableObject, mastery) = (masterableObject, masteryType);

    public MasterableMutator(MasterableProductionMachineConfigData? productionMachineConfigData, MasteryType masteryType) =>
        (productionMachineConfig, mastery) = (productionMachineConfigData, masteryType);

    /// <summary>Creates a factor for a number that exists longer than its machine. The mastery is looked up each time the number is read.</summary>
    public MasterableMutator(Func<MasterableProperties?> findMastery, MasteryType masteryType) =>
        (this.findMastery, mastery) = (findMastery, masteryType);

    public float GetValue() => GetValue(mastery);

    public float GetValue(MasteryType mastery)
    {
        if (productionMachineConfig is { } config)
            return mastery switch
            {
                MasteryType.Exp => config.ExpMultiplier,
                MasteryType.Coin => config.GoldMultiplier,
                MasteryType.ProductionTime => config.ProductionTimeMultiplier,
                _ => 1,
            };
        var owner = masterableObject ?? findMastery?.Invoke();
        if (owner is null) return 1;
        return mastery switch
        {
            MasteryType.Exp => owner.ExpRewardMultiplier,
            MasteryType.Coin => owner.CoinRewardMultiplier,
            MasteryType.ProductionTime => owner.ProductionTimeMultiplier,
            MasteryType.PositiveEnergy => ((DoctorRoomMasterableProperties)owner).PositiveEnergyRewardMultiplier,
            MasteryType.VIPWaitingForCureTime => ((VipRoomMasterableProperties)owner).VipCureTimeMultiplier,
            MasteryType.VIPWaitingForCureTimeAfterUpgrade => ((VipRoomMasterableProperties)owner).AfterUpgradeVipCureTimeMultiplier,
            MasteryType.VIPCoolDownTime => ((HeliPadMasterableProperties)owner).VipCoolDownTimeMultiplier,
            MasteryType.VIPCoolDownTimeAfterUpgrade => ((HeliPadMasterableProperties)owner).AfterUpgradeVipCoolDownTimeMultiplier,
            _ => 1,
        };
    }
}

/// <summary>The factor of the active booster, or 1 if none of the given boosters is active.</summary>
public sealed class BoosterableMutator(params int[] boosterID) : IMutator
{
    public BoosterableMutator(params BoosterDatabase.Booster.BoosterID[] boosterID) : this(Array.ConvertAll(boosterID, id => (int)id)) { }

    public float GetValue()
    {
        var factor = 1f;
        var manager = BoosterManager.Instance;
        if (!manager.boosterActive) return factor;
        foreach (var id in boosterID)
            if (manager.currentBoosterID == id) factor *= GameData.Current.Boosters.boosters[id].modifier;
        return factor;
    }
}
