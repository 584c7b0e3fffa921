namespace Wendmoor.Vip;

// The levels of the ward and the helipad, which determine how long VIPs wait for a cure and how soon the next one comes.
public sealed partial class VIPSystemManager
{
    /// <summary>The level of the ward. At higher levels, VIPs wait longer for a cure.</summary>
    public VipRoomMasterableProperties vipMastership { get; private set; } = null!;

    /// <summary>The level of the helipad. At higher levels, the next VIP comes sooner.</summary>
    public HeliPadMasterableProperties heliMastership { get; private set; } = null!;

    /// <summary>The number of required medicines that are revealed before the VIP arrives. The VIP may need fewer.</summary>
    public int KnownMedicineCount => Math.Min(vipMastership.MasteryLevel, heliMastership.MasteryLevel);

    /// <summary>The usual length of the countdown to the next VIP, in seconds.</summary>
    public int arriveIntervalSeconds => Math.Max(BalanceableFactory.CreateVIPArriveCooldownBalanceable(heliMastership).GetBalancedValue(), 0);
    public int arriveIntervalSecondsBase => BalanceableFactory.CreateBaseVIPArriveCooldownBalanceable().GetBalancedValue();

    /// <summary>The number of seconds for which a new VIP waits for a cure.</summary>
    public int vipCureTImeSeconds => BalanceableFactory.CreateVIPCureTimeBalanceable(vipMastership).GetBalancedValue();
    public int vipCureTImeSecondsBase => BalanceableFactory.CreateBaseVIPCureTimeBalanceable().GetBalancedValue();

    void LoadMastery(string ward, string helipad)
    {
        vipMastership = new VipRoomMasterableProperties(VipWardConfigParser.WardConfig);
        heliMastership = new HeliPadMasterableProperties(VipWardConfigParser.HelipadConfig);
        vipMastership.LoadFromString(ward, TotalVIPCured);
        heliMastership.LoadFromString(helipad, TotalVIPCured);
        UpdateLevelVisuals();
    }

    void UpdateLevelVisuals()
    {
        if (Building is null) return;
        Building.LevelVisuals.SetLevel(vipMastership.MasteryLevel);
        foreach (var pad in Object.Parent!.GetAllInChildren<VipHelipad>()) pad.LevelVisuals.SetLevel(heliMastership.MasteryLevel);
    }

    internal ManualMasterableProperties GetMastery(bool isHelipad) => isHelipad ? heliMastership : vipMastership;

    /// <summary>Returns the tools that the next level costs; an empty array if there is no next level.</summary>
    internal MedicineAmount[] GetToolCost(ManualMasterableProperties mastery) => (mastery.MasterableConfigData switch
    {
        MasterableVIPRoomConfigData ward => ward.UpgradeCosts,
        MasterableVIPHelipadConfigData helipad => helipad.UpgradeCosts,
        _ => [],
    }).ElementAtOrDefault(mastery.MasteryLevel) ?? [];

    /// <summary>Returns the price in diamonds for reaching the next level without curing enough VIPs.</summary>
    internal int GetDiamondPrice(ManualMasterableProperties mastery) => mastery.MasterableConfigData!.MasteryPrices.ElementAtOrDefault(mastery.MasteryLevel);

    /// <summary>Whether enough VIPs have been cured and the player has the tools for the next level.</summary>
    internal bool CanUpgrade(bool isHelipad) => GetMastery(isHelipad) is { CanBeUpgraded: true } mastery && HasTools(mastery);

    bool HasTools(ManualMasterableProperties mastery) =>
        Array.TrueForAll(GetToolCost(mastery), static tool => Game.Instance.gameState().GetCureCount(tool.medicine) >= tool.amount);

    /// <summary>
    /// For the ward, returns how many seconds VIPs wait for a cure at this level. For the helipad, returns how many seconds it takes until the
    /// next VIP comes.
    /// </summary>
    internal int GetTimeAtLevel(bool isHelipad, int level)
    {
        var factors = isHelipad ? ((MasterableVIPHelipadConfigData)heliMastership.MasterableConfigData!).VipArrivalTimeMultipliers
            : ((MasterableVIPRoomConfigData)vipMastership.MasterableConfigData!).PatientInBedTimeMultipliers;
        return (int)MathF.Round((isHelipad ? arriveIntervalSecondsBase : vipCureTImeSecondsBase) * (level == 0 ? 1 : factors[level - 1]));
    }

    internal bool TryUpgradeWithTools(bool isHelipad)
    {
        if (!CanUpgrade(isHelipad)) return false;
        var source = isHelipad ? EconomySource.VIPHelipadUpgrade : EconomySource.VIPWardUpgrade;
        foreach (var (tool, amount) in GetToolCost(GetMastery(isHelipad))) Game.Instance.gameState().GetCure(tool, amount, source);
        Upgrade(isHelipad);
        return true;
    }

    internal DiamondOffer CreateLevelOffer(bool isHelipad, Action onBought)
    {
        var mastery = GetMastery(isHelipad);
        var level = GetMastery(isHelipad).MasteryLevel;
        return new DiamondOffer(GetDiamondPrice(mastery), EconomySource.MissingResourcesStorage)
        {
            Item = mastery,
            IsValid = () => mastery.MasteryLevel == level && !mastery.IsMaxed() && !mastery.CanBeUpgraded,
            Deliver = () =>
            {
                // VIPs who have already been cured count towards the following level, if there is one.
                mastery.AddMasteryProgress(mastery.MasteryGoal);
                Upgrade(isHelipad);
                onBought();
            },
        };
    }

    void Upgrade(bool isHelipad)
    {
        if (isHelipad) UpgradeHeliRoomManually(); else UpgradeVipRoomManually();
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.StorageUpgraded);
    }

    /// <summary>Moves the camera to the upgraded ward or helipad, and celebrates the upgrade there.</summary>
    internal void CelebrateUpgrade(bool isHelipad)
    {
        var position = isHelipad ? heli.PadPosition : Building.Object.WorldPosition;
        AreaMapController.Map?.MoveCameraTo(position);
        RotatableObject.ShowCelebrationParticles(position + System.Numerics.Vector3.UnitY, Building.Object.Parent);
    }

    public void UpgradeVipRoomManually() => Upgrade(vipMastership, "VipWard");
    public void UpgradeHeliRoomManually() => Upgrade(heliMastership, "VipHelipad");

    void Upgrade(ManualMasterableProperties mastery, string facility)
    {
        mastery.UpgradeOnPlayersDemand();
        UpdateLevelVisuals();
        AnalyticsController.instance.ReportFacilityUpgrade(facility, Game.Instance.gameState().GetHospitalLevel(), mastery.MasteryLevel, TotalVIPCured);
    }
}
