using Wendmoor.Art;

namespace Wendmoor.Vip;

public sealed class UpgradeVIPPopupController : BaseUIController<UpgradeVIPPopupData, UpgradeVIPPopupUI>
{
    protected override void OnViewInitialize() => ApplyData();
    protected override void OnRefreshDataWhileOpened() => ApplyData();
    protected override void OnViewDeInitialize() { }

    void ApplyData()
    {
        if (data is not null && GetPopup() is { } popup) data.strategy.SetupPopupAccordingToData(data, popup);
    }
}

/// <summary>Opens the popup with the upgrades of the ward or the helipad, provides its data, and carries out the upgrades.</summary>
public sealed class UpgradeVIPpopupInitializer : BaseUIInitializer<UpgradeVIPPopupData, UpgradeVIPPopupUI, UpgradeVIPPopupController>
{
    public enum TabContentType { upgradeVipWard, upgradeVipHelipad }

    VIPSystemManager system = null!;
    TabContentType contentType;

    bool IsHelipad => contentType == TabContentType.upgradeVipHelipad;
    UpgradeVIPPopupUI Popup => Get<UpgradeVIPPopupUI>()!;

    public void Initialize(VIPSystemManager system, TabContentType contentType)
    {
        this.system = system;
        this.contentType = contentType;
        Initialize(onSuccess: null, onFailure: null);
    }

    protected override UpgradeVIPPopupController AddPopupControllerRuntime() => Object.Add(new UpgradeVIPPopupController());

    protected override UpgradeVIPPopupData PreparePopupData()
    {
        var mastery = system.GetMastery(IsHelipad);
        var panels = Enumerable.Range(0, VipModels.LevelCount).Select(level => PreparePanel(mastery.MasteryLevel, level)).ToArray();
        Action?[] bookmarks =
            [IsHelipad ? () => SwitchTo(TabContentType.upgradeVipWard) : null, IsHelipad ? null : () => SwitchTo(TabContentType.upgradeVipHelipad)];
        if (mastery.IsMaxed())
            return new UpgradeVIPPopupData { strategy = new MaxedoutUpgradeVIPPopupViewStrategy(), upgradePanelsData = panels, bookmarkActions = bookmarks };
        return new UpgradeVIPPopupData
        {
            strategy = new PossibleUpgradeVIPPopupViewStrategy(), upgradePanelsData = panels, bookmarkActions = bookmarks,
            currentCuredVipsCount = mastery.MasteryProgress, requiredCuredVipsCount = mastery.MasteryGoal,
            toolsData = [.. system.GetToolCost(mastery).Select(tool =>
                (new MedicineCardModel(tool.amount, tool.medicine), (Action)(() => OfferMissingTools([tool], ReinitializeWhileOpened))))],
            isUpgradeBadgeVisible = system.CanUpgrade(IsHelipad),
            onUpgradeButtonClick = mastery.CanBeUpgraded ? OnUpgradeButtonClicked : null,
            onSpeedupButtonClick = mastery.CanBeUpgraded ? null : OnSpeedupButtonClicked,
            speedupCost = system.GetDiamondPrice(mastery),
        };
    }

    SingleUpgradePanelData PreparePanel(int reachedLevel, int level) => new(
        level <= reachedLevel ? new UpgradedSingleUpgradePanelViewStrategy() : level == reachedLevel + 1 ? new CurrentSingleUpgradePanelViewStrategy()
            : new LockedSingleUpgradePanelViewStrategy(),
        level, $"{(IsHelipad ? "VipHelipad" : "VipWard")}({level})", IsHelipad ? "VIP_UPGRADE/WAIT" : "VIP_UPGRADE/STAY",
        system.GetTimeAtLevel(IsHelipad, level), system.CanUpgrade(IsHelipad));

    void SwitchTo(TabContentType page)
    {
        contentType = page;
        ReinitializeWhileOpened();
        NotificationCenter.Instance.VipUpgradeTutorial4Closed.Invoke(new BaseNotificationEventArgs());
    }

    void OnUpgradeButtonClicked()
    {
        var mastery = system.GetMastery(IsHelipad);
        if (!Popup.IsVisible || !mastery.CanBeUpgraded) return;
        if (!OfferMissingTools(system.GetToolCost(mastery), OnUpgradeButtonClicked) && system.TryUpgradeWithTools(IsHelipad)) Celebrate();
    }

    void OnSpeedupButtonClicked() => system.CreateLevelOffer(IsHelipad, Celebrate).Buy(Popup);

    void Celebrate()
    {
        SoundsController.Instance.PlayObjectUpgrade();
        Popup.Exit();
        system.CelebrateUpgrade(IsHelipad);
    }

    /// <summary>Offers the missing tools for sale. Returns false if nothing is missing.</summary>
    bool OfferMissingTools(MedicineAmount[] tools, Action onBought)
    {
        var missing = tools.Select(static tool => (Amount: tool.amount - Game.Instance.gameState().GetCureCount(tool.medicine), tool.medicine.Entry))
            .Where(static tool => tool.Amount > 0).ToArray();
        if (missing.Length == 0) return false;
        var mastery = system.GetMastery(IsHelipad);
        var level = system.GetMastery(IsHelipad).MasteryLevel;
        UIController.get.Popup<BuyResourcesPopUp>()
            .Open(new MissingResources(medicines: missing) { IsStillNeeded = () => mastery.MasteryLevel == level }, onBought,
            onResigned: ReinitializeWhileOpened);
        return true;
    }
}
