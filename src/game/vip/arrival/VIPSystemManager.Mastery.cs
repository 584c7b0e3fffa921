namespace Wendmoor.Vip;

// The levels of the ward and the helipad, which determine how long VIPs wait for a cure and how soon the next one comes.
public sealed partial class VIPSystemManager
{
    /// <summary>The level of the ward. At higher levels, VIPs wait longer for a cure.</summary>
    public VipRoomMasterableProperties vipMastership { get; private set; } = null!;

    /// <summary>The level of the helipad. At higher levels, the next VIP comes sooner.</summary>
    public HeliPadMasterableProperties heliMastership { get; private set; } = null!;

    /// <summary>The number of required medicines that the player can see before the VIP arrives.</summary>
    public int KnownMedicines => Math.Min(vipMastership.MasteryLevel, heliMastership.MasteryLevel);

    /// <summary>The length in seconds of the countdown to the next VIP.</summary>
    public int arriveIntervalSeconds => Math.Max(BalanceableFactory.CreateVIPArriveCooldownBalanceable(heliMastership).GetBalancedValue(), 0);
    public int arriveIntervalSecondsBase => BalanceableFactory.CreateBaseVIPArriveCooldownBalanceable().GetBalancedValue();

    /// <summary>The number of seconds for which a new VIP waits for a cure.</summary>
    public int vipCureTImeSeconds => BalanceableFactory.CreateVIPCureTimeBalanceable(vipMastership).GetBalancedValue();
    public int vipCureTImeSecondsBase => BalanceableFactory.CreateBaseVIPCureTimeBalanceable().GetBalancedValue();

    void Initialize(string ward, string helipad)
    {
        vipMastership = new VipRoomMasterableProperties(VipWardConfigParser.Ward);
        heliMastership = new HeliPadMasterableProperties(VipWardConfigParser.Helipad);
        vipMastership.LoadFromString(ward, TotalVIPCured);
        heliMastership.LoadFromString(helipad, TotalVIPCured);
        ShowLevels();
    }

    /// <summary>Shows the ward and the helipad at their current levels.</summary>
    void ShowLevels()
    {
        if (House is null) return;
        House.Looks.SetLevel(vipMastership.MasteryLevel);
        foreach (var pad in Object.Parent!.AllInChildren<VipHelipad>()) pad.Looks.SetLevel(heliMastership.MasteryLevel);
    }

    internal ManualMasterableProperties Of(bool isHelipad) => isHelipad ? heliMastership : vipMastership;

    /// <summary>Returns the tools that the next level costs; an empty array if there is no next level.</summary>
    internal MedicineAmount[] CostOf(ManualMasterableProperties mastery) => (mastery.MasterableConfigData switch
    {
        MasterableVIPRoomConfigData ward => ward.UpgradeCosts,
        MasterableVIPHelipadConfigData helipad => helipad.UpgradeCosts,
        _ => [],
    }).ElementAtOrDefault(mastery.MasteryLevel) ?? [];

    /// <summary>Returns the price in diamonds for reaching the next level without curing enough VIPs.</summary>
    internal int PriceOf(ManualMasterableProperties mastery) => mastery.MasterableConfigData!.MasteryPrices.ElementAtOrDefault(mastery.MasteryLevel);

    /// <summary>Whether enough VIPs have been cured and the player has the tools for the next level.</summary>
    internal bool CanUpgrade(bool isHelipad) => Of(isHelipad) is { CanBeUpgraded: true } mastery && HasTools(mastery);

    bool HasTools(ManualMasterableProperties mastery) =>
        Array.TrueForAll(CostOf(mastery), static tool => Game.Instance.gameState().GetCureCount(tool.medicine) >= tool.amount);

    /// <summary>
    /// For the ward, returns how many seconds VIPs wait for a cure at this level. For the helipad, returns how many seconds it takes until the
    /// next VIP comes.
    /// </summary>
    internal int TimeAt(bool isHelipad, int level)
    {
        var factors = isHelipad ? ((MasterableVIPHelipadConfigData)heliMastership.MasterableConfigData!).VipArrivalTimeMultipliers
            : ((MasterableVIPRoomConfigData)vipMastership.MasterableConfigData!).PatientInBedTimeMultipliers;
        return (int)MathF.Round((isHelipad ? arriveIntervalSecondsBase : vipCureTImeSecondsBase) * (level == 0 ? 1 : factors[level - 1]));
    }

    internal bool BuyWithTools(bool isHelipad)
    {
        if (!CanUpgrade(isHelipad)) return false;
        foreach (var (tool, amount) in CostOf(Of(isHelipad))) Game.Instance.gameState()
            .GetCure(tool, amount, isHelipad ? EconomySource.VIPHelipadUpgrade : EconomySource.VIPWardUpgrade);
        Upgrade(isHelipad);
        return true;
    }

    internal DiamondOffer OfferLevel(bool isHelipad, Action bought)
    {
        var (mastery, level) = (Of(isHelipad), Of(isHelipad).MasteryLevel);
        return new DiamondOffer(PriceOf(mastery), EconomySource.MissingResourcesStorage)
        {
            What = mastery,
            Stands = () => mastery.MasteryLevel == level && !mastery.IsMaxed() && !mastery.CanBeUpgraded,
            Deliver = () =>
            {
                // VIPs who have already been cured aren't forgotten when the player buys a level. They count towards the following level.
                mastery.AddMasteryProgress(mastery.MasteryGoal);
                Upgrade(isHelipad);
                bought();
            },
        };
    }

    void Upgrade(bool isHelipad)
    {
        if (isHelipad) UpgradeHeliRoomManually(); else UpgradeVipRoomManually();
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.StorageUpgraded);
    }

    /// <summary>Moves the camera to the upgraded ward or helipad, and celebrates the upgrade there.</summary>
    internal void ShowUpgrade(bool isHelipad)
    {
        var place = isHelipad ? heli.Pad : House.Object.WorldPosition;
        AreaMapController.Map?.GlideTo(place);
        RotatableObject.Celebrate(place + System.Numerics.Vector3.UnitY, House.Object.Parent);
    }

    public void UpgradeVipRoomManually() => Upgrade(vipMastership, "VipWard");
    public void UpgradeHeliRoomManually() => Upgrade(heliMastership, "VipHelipad");

    void Upgrade(ManualMasterableProperties mastery, string facility)
    {
        mastery.UpgradeOnPlayersDemand();
        ShowLevels();
        AnalyticsController.instance.ReportFacilityUpgrade(facility, Game.Instance.gameState().GetHospitalLevel(), mastery.MasteryLevel, TotalVIPCured);
    }
}
