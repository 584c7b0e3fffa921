namespace Wendmoor.Vip;

// What ward and helipad have mastered, and what that makes of the times.
public sealed partial class VIPSystemManager
{
    /// <summary>Lets guests stay longer.</summary>
    public VipRoomMasterableProperties vipMastership { get; private set; } = null!;

    /// <summary>Lets the next guest come sooner.</summary>
    public HeliPadMasterableProperties heliMastership { get; private set; } = null!;

    /// <summary>What a guest says beforehand: so many of the medicines.</summary>
    public int KnownMedicines => Math.Min(vipMastership.MasteryLevel, heliMastership.MasteryLevel);

    /// <summary>Until the next guest, from the moment in which the bed is free.</summary>
    public int arriveIntervalSeconds => Math.Max(BalanceableFactory.CreateVIPArriveCooldownBalanceable(heliMastership).GetBalancedValue(), 0);
    public int arriveIntervalSecondsBase => BalanceableFactory.CreateBaseVIPArriveCooldownBalanceable().GetBalancedValue();

    /// <summary>For which a new guest has patience.</summary>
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

    /// <summary>Gives both the look of their level.</summary>
    void ShowLevels()
    {
        if (House is null) return;
        House.Looks.SetLevel(vipMastership.MasteryLevel);
        foreach (var pad in Object.Parent!.AllInChildren<VipHelipad>()) pad.Looks.SetLevel(heliMastership.MasteryLevel);
    }

    internal ManualMasterableProperties Of(bool isHelipad) => isHelipad ? heliMastership : vipMastership;

    /// <summary>The tools that the next level takes; there is none after the last.</summary>
    internal MedicineAmount[] CostOf(ManualMasterableProperties mastery) => (mastery.MasterableConfigData switch
    {
        MasterableVIPRoomConfigData ward => ward.UpgradeCosts,
        MasterableVIPHelipadConfigData helipad => helipad.UpgradeCosts,
        _ => [],
    }).ElementAtOrDefault(mastery.MasteryLevel) ?? [];

    /// <summary>Diamonds for the next level without the guests that it asks for.</summary>
    internal int PriceOf(ManualMasterableProperties mastery) => mastery.MasterableConfigData!.MasteryPrices.ElementAtOrDefault(mastery.MasteryLevel);

    /// <summary>Guests are cured and tools are there.</summary>
    internal bool CanUpgrade(bool isHelipad) => Of(isHelipad) is { CanBeUpgraded: true } mastery && HasTools(mastery);

    bool HasTools(ManualMasterableProperties mastery) =>
        Array.TrueForAll(CostOf(mastery), static tool => Game.Instance.gameState().GetCureCount(tool.medicine) >= tool.amount);

    /// <summary>Seconds for which guests stay, or until the next one comes, at a level.</summary>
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
                // The guests cured so far count for the level after.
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

    /// <summary>Leads the player to what is finer now.</summary>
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
