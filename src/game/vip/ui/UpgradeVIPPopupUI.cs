using Wendmoor.Art;

namespace Wendmoor.Vip;

/// <summary>
/// The levels of ward and helipad, a page each: how each looks and what it gives, how many guests are still to be cured for the next one, and
/// the tools that it takes; or diamonds for who doesn't want to wait.
/// </summary>
public sealed class UpgradeVIPPopupUI : UIElement
{
    const float Width = 860, Height = 540, PanelWidth = 130, PanelHeight = 176;

    readonly PopupBookmark[] bookmarks = new PopupBookmark[2];
    readonly Panel[] singleUpgradePanels = new Panel[VipLooks.Levels];
    readonly UpgradeItemUI[] requiredTools = new UpgradeItemUI[3];
    Element next = null!;
    Label vipsCounterText = null!, maxLevelLabal = null!;
    ProgressBar vipsCounter = null!;
    Button upgradeButton = null!, speedupButton = null!;
    VIPSystemManager system = null!;
    bool isHelipad;

    public override UIElementType uiElementType => UIElementType.upgradeVip;

    ManualMasterableProperties Mastery => isHelipad ? system.heliMastership : system.vipMastership;

    protected override void Build()
    {
        var sheet = MakeFrame(Width, Height);
        for (var i = 0; i < bookmarks.Length; i++)
        {
            var toHelipad = i == 1;
            bookmarks[i] = new PopupBookmark(toHelipad ? "Helipad" : "Ward", Frame, toHelipad ? WardIcons.Ambulance : Icons.Star, toHelipad ? "VIP_UPGRADE/HELIPAD" : "VIP_UPGRADE/WARD")
            {
                Clicked = () => Turn(toHelipad),
            }.Pin(At.TopLeft, 131, 70, 24 + i * 138, -6);
        }
        var row = new Element("Levels", sheet) { Layout = Layout.Row(6, along: Align.Centre) }.Strip(0, PanelHeight, 12, 6);
        for (var level = 0; level < VipLooks.Levels; level++) singleUpgradePanels[level] = new Panel($"Level {level}", row, Theme.Tile).Sized(PanelWidth, PanelHeight);
        maxLevelLabal = new Label("Finest", sheet, Theme.Name) { Wraps = true }.Strip(1, 150, -40, 60);
        next = new Element("Next", sheet).Fill(0, PanelHeight + 20, 0, 0);
        new Label("Cured", next, Theme.Heading).Says("VIP_UPGRADE/CURED").Pin(At.TopLeft, 240, 30, 24, 16);
        vipsCounterText = new Label("Amount", next, Theme.Bold(34)).Pin(At.TopLeft, 240, 44, 24, 48);
        vipsCounter = new ProgressBar("Bar", next).Pin(At.TopLeft, 220, 20, 34, 100);
        upgradeButton = new Button("Upgrade", next, Theme.Green) { TextSize = Theme.MainButtonText, Clicked = Upgrade }.Says("UPGRADE_U").Pin(At.TopLeft, 240, 62, 24, 142);
        speedupButton = new Button("Speed up", next, Theme.Violet) { Icon = Icons.Diamond, TextSize = 20, Clicked = () => SpeedUp(this) }.Pin(At.TopLeft, 240, 62, 24, 142);
        var tools = new Element("Tools", next) { Layout = Layout.Row(12) }.Pin(At.TopRight, 520, UpgradeItemUI.Height, -18, 24);
        for (var i = 0; i < requiredTools.Length; i++)
        {
            var tool = i;
            requiredTools[i] = new UpgradeItemUI($"Tool {i + 1}", tools) { Buy = () => BuyMissing(tool) };
        }
    }

    public void Open(VIPSystemManager system, bool isHelipad)
    {
        (this.system, this.isHelipad) = (system, isHelipad);
        Fill();
        Show();
    }

    void Turn(bool toHelipad)
    {
        if (isHelipad == toHelipad) return;
        isHelipad = toHelipad;
        // A tap on the other page must not confirm what was asked on this one.
        InitializeID();
        Fill();
        NotificationCenter.Instance.VipUpgradeTutorial4Closed.Invoke(new BaseNotificationEventArgs());
    }

    void Fill()
    {
        for (var i = 0; i < bookmarks.Length; i++) bookmarks[i].SetBookmarkSelected(isHelipad == (i == 1));
        for (var level = 0; level < VipLooks.Levels; level++) Fill(singleUpgradePanels[level], level);
        (next.Active, maxLevelLabal.Active) = (!Mastery.IsMaxed(), Mastery.IsMaxed());
        maxLevelLabal.Text = Texts.Get("VIP_UPGRADE/MAX");
        if (Mastery.IsMaxed()) return;
        var (progress, goal) = (Mastery.MasteryProgress, Mastery.MasteryGoal);
        (vipsCounterText.Text, vipsCounterText.Style) = ($"{progress}/{goal}", Theme.Bold(34, progress >= goal ? Theme.TextGood : Theme.Text));
        vipsCounter.Value = Math.Clamp((float)progress / goal, 0, 1);
        (upgradeButton.Active, speedupButton.Active) = (Mastery.CanBeUpgraded, !Mastery.CanBeUpgraded);
        speedupButton.Text = Texts.Get("VIP_UPGRADE/AT_ONCE", system.PriceOf(Mastery));
        var costs = system.CostOf(Mastery);
        for (var i = 0; i < requiredTools.Length; i++) requiredTools[i].Show(new MedicineCardModel(costs[i].amount, costs[i].medicine));
    }

    void Fill(Panel panel, int level)
    {
        while (panel.Children.Count > 0) panel.Children[^1].Destroy();
        var reached = Mastery.MasteryLevel;
        var isLocked = level > reached + 1;
        panel.Style = level <= reached ? Theme.GiftTile : level == reached + 1 ? Theme.BlueTile : Theme.LockedTile;
        new Label("Level", panel, Theme.Bold(15)).Says("VIP_UPGRADE/LEVEL", level).Strip(0, 22, 5, 2);
        new Picture("Look", panel, $"{(isHelipad ? "VipHelipad" : "VipWard")}({level})") { Alpha = isLocked ? 0.45f : 1 }.Centre(At.Top, 112, 96, 0, 76);
        if (isLocked)
        {
            new Label("Later", panel, Theme.Small).Says("VIP_UPGRADE/LOCKED").Strip(1, 30, -10, 4);
            return;
        }
        new Label("What", panel, Theme.Small).Says(isHelipad ? "VIP_UPGRADE/WAIT" : "VIP_UPGRADE/STAY").Strip(1, 20, -28, 2);
        new Label("Time", panel, Theme.Bold(17)) { Text = UIController.GetFormattedShortTime(system.TimeAt(isHelipad, level)) }.Strip(1, 24, -5, 2);
        if (level <= reached) new Icon("Reached", panel, Signs.Check) { Recolour = Theme.TextGood }.Pin(At.TopRight, 26, 26, 4, -4);
    }

    void Upgrade()
    {
        if (!IsVisible || !Mastery.CanBeUpgraded) return;
        var missing = system.CostOf(Mastery).Select(static tool => (tool.amount - Game.Instance.gameState().GetCureCount(tool.medicine), tool.medicine.Entry)).Where(static tool => tool.Item1 > 0).ToArray();
        if (missing.Length > 0)
        {
            UIController.get.Popup<BuyResourcesPopUp>().Open(new MissingResources(medicines: missing), Upgrade, Fill);
            return;
        }
        if (system.BuyWithTools(isHelipad)) Celebrate();
    }

    void SpeedUp(IDiamondTransactionMaker asker) => system.OfferLevel(isHelipad, Celebrate).Take(asker);

    void Celebrate()
    {
        SoundsController.Instance.PlayObjectUpgrade();
        Exit();
        system.ShowUpgrade(isHelipad);
    }

    void BuyMissing(int tool)
    {
        var (medicine, amount) = system.CostOf(Mastery)[tool];
        if (amount - Game.Instance.gameState().GetCureCount(medicine) is not (> 0 and var missing)) return;
        UIController.get.Popup<BuyResourcesPopUp>().Open(new MissingResources(medicines: [(missing, medicine.Entry)]), Fill, Fill);
    }
}
