using Wendmoor.Events;

namespace Wendmoor.Hospital;

/// <summary>
/// The factor by which a remote setting changes a number. The setting contains the number's new value, and dividing it by the default gives the
/// factor.
/// </summary>
public sealed class BalanceableMutator(BalancableKeys key) : IMutator
{
    public float GetValue()
    {
        // The default is never 0. The tests of the content check this.
        var defaultValue = GameData.Current.Tweakables.GetValueFloat(key);
        return BalancableConfig.GetBalanceValue(key, defaultValue) / defaultValue;
    }
}

/// <summary>The factor by which the current economy event changes a number; 1 if no event changes it.</summary>
public sealed class EventableMutator(StandardEventKeys key) : IMutator
{
    public float GetValue() => StandardEventConfig.GetValueFromPartialEvent(key, TweakablesDefaultValuesObject.NeutralEventValue);
}

/// <summary>The factor by which an object's mastery changes a number, or 1 if the object has no mastery.</summary>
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

    public MasterableMutator(MasterableProperties? masterableObject, MasteryType masteryType)
    {
        this.masterableObject = masterableObject;
        mastery = masteryType;
    }

    public MasterableMutator(MasterableProductionMachineConfigData? productionMachineConfigData, MasteryType masteryType)
    {
        productionMachineConfig = productionMachineConfigData;
        mastery = masteryType;
    }

    /// <summary>Creates a factor that looks up the machine's mastery each time it is read. Use this if the machine may be built or removed later.</summary>
    public MasterableMutator(Func<MasterableProperties?> findMastery, MasteryType masteryType)
    {
        this.findMastery = findMastery;
        mastery = masteryType;
    }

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

    /// <summary>Creates the factor of all boosters that raise this reward, as described at <see cref="BoosterDatabase.Booster.Raises"/>.</summary>
    public BoosterableMutator(BoosterType reward, BoosterTarget patients)
        : this(GameData.Current.Boosters.GetIDs(booster => booster.Raises(reward, patients))) { }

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
