using Wendmoor.Art;

namespace Wendmoor.Vip;

/// <summary>
/// The popup for upgrading the VIP ward and its helipad, which have a page each. Until enough VIPs have been cured for the next level, the player
/// can buy that level with diamonds. <see cref="UpgradeVIPpopupInitializer"/> provides the contents.
/// </summary>
public sealed class UpgradeVIPPopupUI : UIElement
{
    const float Width = 860, Height = 540, PanelWidth = 130, PanelHeight = 176;

    readonly PopupBookmark[] bookmarks = new PopupBookmark[2];
    readonly Panel[] singleUpgradePanels = new Panel[VipModels.LevelCount];
    readonly UpgradeItemUI[] requiredTools = new UpgradeItemUI[3];
    (MedicineCardModel Tool, Action Buy)[] toolsData = [];
    Label vipsCounterText = null!;
    ProgressBar vipsProgressBar = null!;
    Button upgradeButton = null!, speedupButton = null!;
    Badge upgradeButtonBadge = null!;

    public override UIElementType uiElementType => UIElementType.upgradeVip;

    /// <summary>The part of the popup that shows what the next level needs.</summary>
    internal Element NextLevelView { get; private set; } = null!;

    /// <summary>The part that is shown if the highest level has been reached, with a large picture of that level.</summary>
    internal Element maxLevelLabal { get; private set; } = null!;
    Picture highestLevelPicture = null!;

    protected override void Build()
    {
        var sheet = MakeFrame(Width, Height);
        bookmarks[0] = new PopupBookmark("Ward", Frame, Icons.Star, "VIP_UPGRADE/WARD").Pin(Anchor.TopLeft, 131, 70, 24, -6);
        bookmarks[1] = new PopupBookmark("Helipad", Frame, WardIcons.Helipad, "VIP_UPGRADE/HELIPAD").Pin(Anchor.TopLeft, 131, 70, 162, -6);
        var row = new Element("Levels", sheet) { Layout = Layout.Row(6, along: Align.Centre) }.FillWidthAtTop(PanelHeight, 12, 6);
        for (var level = 0; level < VipModels.LevelCount; level++)
            singleUpgradePanels[level] = new Panel($"Level {level}", row, Theme.Tile).Sized(PanelWidth, PanelHeight);
        maxLevelLabal = new Element("Finest", sheet).Fill(0, PanelHeight + 20, 0, 0);
        var well = new Panel("Well", maxLevelLabal, Theme.PictureWell) { BlocksPointer = false, ClipsChildren = true }.FillWidthAtTop(214, 0, 12).AddGlow(Theme.Violet.Face);
        highestLevelPicture = new Picture("Look", well).Centre(Anchor.Middle, 250, 250);
        new Label("Text", maxLevelLabal, Theme.NameText).WithTextKey("VIP_UPGRADE/MAX").FillWidthAtBottom(40, -14, 60);

        NextLevelView = new Element("Next", sheet).Fill(0, PanelHeight + 20, 0, 0);
        new Label("Cured", NextLevelView, Theme.Heading).WithTextKey("VIP_UPGRADE/CURED").Pin(Anchor.TopLeft, 240, 26, 24, 4);
        vipsCounterText = new Label("Amount", NextLevelView, Theme.Bold(34)).Pin(Anchor.TopLeft, 240, 44, 24, 42);
        vipsProgressBar = new ProgressBar("Bar", NextLevelView).Pin(Anchor.TopLeft, 220, 20, 34, 96);
        upgradeButton = new Button("Upgrade", NextLevelView, Theme.Green) { TextSize = Theme.MainButtonTextSize }.WithTextKey("UPGRADE_U").Pin(Anchor.TopLeft, 240, 62, 24, 142);
        upgradeButtonBadge = new Badge("Badge", upgradeButton) { Offset = new(-8, 6) };
        speedupButton = new Button("Speed up", NextLevelView) { TextSize = 20 }.SetCurrency(ResourceType.Diamonds).Pin(Anchor.TopLeft, 240, 62, 24, 142);
        new Label("Takes", NextLevelView, Theme.Heading).WithTextKey("VIP_UPGRADE/TAKES").Pin(Anchor.TopRight, 504, 26, -18, 4);
        var tools = new Element("Tools", NextLevelView) { Layout = Layout.Row(12) }.Pin(Anchor.TopRight, 504, UpgradeItemUI.Height, -18, 38);
        for (var i = 0; i < requiredTools.Length; i++)
        {
            var toolIndex = i;
            requiredTools[i] = new UpgradeItemUI($"Tool {i + 1}", tools) { BuyClicked = () => toolsData[toolIndex].Buy() };
        }
        Screen.Add(new UpgradeVIPPopupController());
        Screen.Add(new UpgradeVIPpopupInitializer());
    }

    public void Open(VIPSystemManager system, bool isHelipad) =>
        Get<UpgradeVIPpopupInitializer>()!.Initialize(system, isHelipad ? UpgradeVIPpopupInitializer.TabContentType.upgradeVipHelipad
            : UpgradeVIPpopupInitializer.TabContentType.upgradeVipWard);

    internal void SetBookmarks(Action?[] actions)
    {
        for (var i = 0; i < bookmarks.Length; i++)
        {
            bookmarks[i].Clicked = actions[i];
            bookmarks[i].SetBookmarkSelected(actions[i] is null);
        }
    }

    public Element? GetFirstInactiveBookmark() => Array.Find(bookmarks, static bookmark => !bookmark.IsSelected);

    internal void SetSingleUpgradePanels(SingleUpgradePanelData[] panelsData)
    {
        highestLevelPicture.Model = panelsData[^1].pictureName;
        foreach (var panel in panelsData) panel.strategy.SetupPopupAccordingToData(panel, singleUpgradePanels[panel.masterableLevel]);
    }

    internal void SetVipsCounter(int current, int required)
    {
        vipsCounterText.Text = $"{current}/{required}";
        vipsCounterText.Style = Theme.Bold(34, current >= required ? Theme.GoodTextColour : Theme.BadTextColour);
        vipsProgressBar.Value = Math.Clamp((float)current / required, 0, 1);
    }

    internal void SetUpgradeButton(Action? action, bool hasBadge)
    {
        upgradeButton.Active = action is not null;
        upgradeButton.Clicked = action;
        upgradeButtonBadge.Text = hasBadge ? "!" : "";
    }

    internal void SetSpeedupButton(Action? action, int cost)
    {
        speedupButton.Active = action is not null;
        speedupButton.Clicked = action;
        speedupButton.Text = Texts.Get("VIP_UPGRADE/AT_ONCE", cost);
    }

    internal void SetRequiredToolsPanel((MedicineCardModel Tool, Action Buy)[] tools)
    {
        toolsData = tools;
        for (var i = 0; i < requiredTools.Length; i++) requiredTools[i].Active = i < tools.Length;
        ShowState();
    }

    // Players who need diamonds for the next level are sent to the shop, where some packs contain tools.
    protected override void ShowState()
    {
        foreach (var (card, (tool, _)) in requiredTools.Zip(toolsData)) card.Show(tool);
    }
}
