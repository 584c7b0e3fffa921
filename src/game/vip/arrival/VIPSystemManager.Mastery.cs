namespace Wendmoor.Vip;

// The levels of the ward and the helipad, which determine how long guests stay and how soon the next one comes.
public sealed partial class VIPSystemManager
{
    /// <summary>The level of the ward. Higher levels let guests stay longer.</summary>
    public VipRoomMasterableProperties vipMastership { get; private set; } = null!;

    /// <summary>The level of the helipad. Higher levels let the next guest come sooner.</summary>
    public HeliPadMasterableProperties heliMastership { get; private set; } = null!;

    /// <summary>How many of the required medicines are known before a guest arrives.</summary>
    public int KnownMedicines => Math.Min(vipMastership.MasteryLevel, heliMastership.MasteryLevel);

    /// <summary>The number of seconds until the next guest, from the moment when the bed is free.</summary>
    public int arriveIntervalSeconds => Math.Max(BalanceableFactory.CreateVIPArriveCooldownBalanceable(heliMastership).GetBalancedValue(), 0);
    public int arriveIntervalSecondsBase => BalanceableFactory.CreateBaseVIPArriveCooldownBalanceable().GetBalancedValue();

    /// <summary>The number of seconds for which a new guest has patience.</summary>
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

    /// <summary>Gives the ward and the helipad the look of their levels.</summary>
    void ShowLevels()
    {
        if (House is null) return;
        House.Looks.SetLevel(vipMastership.MasteryLevel);
        foreach (var pad in Object.Parent!.AllInChildren<VipHelipad>()) pad.Looks.SetLevel(heliMastership.MasteryLevel);
    }

    internal ManualMasterableProperties Of(bool isHelipad) => isHelipad ? heliMastership : vipMastership;

    /// <summary>Returns the tools that the next level costs; empty if there is no next level.</summary>
    internal MedicineAmount[] CostOf(ManualMasterableProperties mastery) => (mastery.MasterableConfigData switch
    {
        MasterableVIPRoomConfigData ward => ward.UpgradeCosts,
        MasterableVIPHelipadConfigData helipad => helipad.UpgradeCosts,
        _ => [],
    }).ElementAtOrDefault(mastery.MasteryLevel) ?? [];

    /// <summary>Returns the price in diamonds for the next level if not enough guests have been cured.</summary>
    internal int PriceOf(ManualMasterableProperties mastery) => mastery.MasterableConfigData!.MasteryPrices.ElementAtOrDefault(mastery.MasteryLevel);

    /// <summary>Whether enough guests have been cured and the player has the tools for the next level.</summary>
    internal bool CanUpgrade(bool isHelipad) => Of(isHelipad) is { CanBeUpgraded: true } mastery && HasTools(mastery);

    bool HasTools(ManualMasterableProperties mastery) =>
        Array.TrueForAll(CostOf(mastery), static tool => Game.Instance.gameState().GetCureCount(tool.medicine) >= tool.amount);

    /// <summary>
    /// Returns for how many seconds guests stay at a level of the ward, or how many seconds it takes until the next guest comes at a level of the
    /// helipad.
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
                // The guests who have been cured so far count towards the level after this one.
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

    /// <summary>Shows the player what has been upgraded.</summary>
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
