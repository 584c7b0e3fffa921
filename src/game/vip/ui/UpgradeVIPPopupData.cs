using Wendmoor.Art;

namespace Wendmoor.Vip;

public sealed record UpgradeVIPPopupData
{
    public required UpgradeVIPPopupViewStrategy strategy { get; init; }
    public required SingleUpgradePanelData[] upgradePanelsData { get; init; }

    /// <summary>The actions that open the pages of the ward and the helipad. The action for the current page is null.</summary>
    public required Action?[] bookmarkActions { get; init; }

    /// <summary>The tools that the next level costs. For each kind of tool, <c>Buy</c> offers to sell the player as many as are missing.</summary>
    public (MedicineCardModel Tool, Action Buy)[] toolsData { get; init; } = [];

    public int currentCuredVipsCount { get; init; }
    public int requiredCuredVipsCount { get; init; } = 1;

    /// <summary>
    /// The action that pays for the upgrade with tools; null while more VIPs have to be cured first. In that case,
    /// <see cref="onSpeedupButtonClick"/> pays with diamonds instead. At the highest level, both are null.
    /// </summary>
    public Action? onUpgradeButtonClick { get; init; }
    public Action? onSpeedupButtonClick { get; init; }
    public int speedupCost { get; init; }

    /// <summary>Whether enough VIPs have been cured and the player has all the tools for the upgrade.</summary>
    public bool isUpgradeBadgeVisible { get; init; }
}

/// <summary>One level of the ward or the helipad, as it is shown in the popup.</summary>
/// <param name="timerLabelTerm">The key of the text that explains the time.</param>
public sealed record SingleUpgradePanelData(SingleUpgradePanelViewStrategy strategy,
    int masterableLevel, string pictureName, string timerLabelTerm, int time, bool setBadgeActive);

/// <summary>Fills the popup. There is one subclass that shows what the next level needs, and one for the highest level.</summary>
public abstract class UpgradeVIPPopupViewStrategy : BaseUIElementStrategy<UpgradeVIPPopupData, UpgradeVIPPopupUI>
{
    public override void SetupPopupAccordingToData(UpgradeVIPPopupData data, UpgradeVIPPopupUI popup)
    {
        base.SetupPopupAccordingToData(data, popup);
        popup.SetBookmarks(data.bookmarkActions);
        popup.SetSingleUpgradePanels(data.upgradePanelsData);
    }

    protected override void ClearPopup(UpgradeVIPPopupUI popup)
    {
        popup.NextLevelView.Active = false;
        popup.maxLevelLabal.Active = false;
    }
}

sealed class PossibleUpgradeVIPPopupViewStrategy : UpgradeVIPPopupViewStrategy
{
    public override void SetupPopupAccordingToData(UpgradeVIPPopupData data, UpgradeVIPPopupUI popup)
    {
        base.SetupPopupAccordingToData(data, popup);
        popup.NextLevelView.Active = true;
        popup.SetVipsCounter(data.currentCuredVipsCount, data.requiredCuredVipsCount);
        popup.SetUpgradeButton(data.onUpgradeButtonClick, data.isUpgradeBadgeVisible);
        popup.SetSpeedupButton(data.onSpeedupButtonClick, data.speedupCost);
        popup.SetRequiredToolsPanel(data.toolsData);
    }
}

sealed class MaxedoutUpgradeVIPPopupViewStrategy : UpgradeVIPPopupViewStrategy
{
    public override void SetupPopupAccordingToData(UpgradeVIPPopupData data, UpgradeVIPPopupUI popup)
    {
        base.SetupPopupAccordingToData(data, popup);
        popup.maxLevelLabal.Active = true;
    }
}

/// <summary>
/// Fills the panel of a level. There are three subclasses: for levels that have been reached, for the next level, and for levels that are still
/// locked.
/// </summary>
public abstract class SingleUpgradePanelViewStrategy(PanelStyle background) : BaseUIElementStrategy<SingleUpgradePanelData, Panel>
{
    public override void SetupPopupAccordingToData(SingleUpgradePanelData data, Panel panel)
    {
        base.SetupPopupAccordingToData(data, panel);
        panel.Style = background;
        new Label("Level", panel, Theme.Bold(15)).WithTextKey("VIP_UPGRADE/LEVEL", data.masterableLevel).FillWidthAtTop(22, 5, 2);
        new Picture("Look", panel, data.pictureName) { Alpha = LookAlpha }.Centre(Anchor.Top, 124, 100, 0, 78);
    }

    protected virtual float LookAlpha => 1;

    protected override void ClearPopup(Panel panel)
    {
        while (panel.Children.Count > 0) panel.Children[^1].Destroy();
    }

    protected static void ShowTime(SingleUpgradePanelData data, Panel panel)
    {
        new Label("What", panel, Theme.SmallText).WithTextKey(data.timerLabelTerm).FillWidthAtBottom(20, -28, 7);
        new Label("Time", panel, Theme.Bold(17)) { Text = UIController.GetFormattedShortTime(data.time) }.FillWidthAtBottom(24, -5, 7);
    }
}

sealed class UpgradedSingleUpgradePanelViewStrategy() : SingleUpgradePanelViewStrategy(Theme.HighlightedTile)
{
    public override void SetupPopupAccordingToData(SingleUpgradePanelData data, Panel panel)
    {
        base.SetupPopupAccordingToData(data, panel);
        ShowTime(data, panel);
        new Icon("Reached", panel, Symbols.Check) { Recolour = Theme.GoodTextColour }.Pin(Anchor.TopRight, 26, 26, 4, -4);
    }
}

sealed class CurrentSingleUpgradePanelViewStrategy() : SingleUpgradePanelViewStrategy(Theme.BlueTile)
{
    public override void SetupPopupAccordingToData(SingleUpgradePanelData data, Panel panel)
    {
        base.SetupPopupAccordingToData(data, panel);
        ShowTime(data, panel);
        if (data.setBadgeActive) new Badge("Badge", panel) { Text = "!" };
    }
}

sealed class LockedSingleUpgradePanelViewStrategy() : SingleUpgradePanelViewStrategy(Theme.LockedTile)
{
    protected override float LookAlpha => 0.45f;

    public override void SetupPopupAccordingToData(SingleUpgradePanelData data, Panel panel)
    {
        base.SetupPopupAccordingToData(data, panel);
        new Icon("Locked", panel, Icons.Lock) { HasWhiteRim = true }.Centre(Anchor.Top, 34, 34, 0, 78);
        new Label("Later", panel, Theme.SmallText).WithTextKey("VIP_UPGRADE/LOCKED").FillWidthAtBottom(30, -10, 4);
    }
}
