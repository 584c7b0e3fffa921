using Wendmoor.Art;

namespace Wendmoor.Lab;

/// <summary>Sells the next level of the panacea collector for coins, and shows the capacity and the speed that it brings.</summary>
public sealed class PanaceaUpgradePopUp : UIElement
{
    Label InfoText = null!;
    Picture InfoImage = null!;
    Label CapacityFromAmountText = null!, CapacityToAmountText = null!, CollectRateFromAmountText = null!, CollectRateToAmountText = null!;
    Button upgradeButton = null!;
    PanaceaCollector? collector;
    Action? onUpgrade;

    public event EventHandler? panaceaCollectorUpgraded;

    protected override void Build()
    {
        var sheet = MakeFrame(560, 370, "UPGRADE_U");
        InfoText = new Label("Info", sheet, Theme.NameText).FillWidthAtTop(34, 12, 24);
        InfoImage = new Picture("Picture", sheet).Pin(Anchor.TopLeft, 170, 170, 22, 58);
        (CapacityFromAmountText, CapacityToAmountText) = AddRow("Capacity", Icons.Bottle(Fill.Gradient(0xFFC1E0, 0xF0718F)), y: 70);
        (CollectRateFromAmountText, CollectRateToAmountText) = AddRow("Rate", Icons.Clock, y: 146);
        upgradeButton = new Button("Upgrade", sheet, Theme.Orange) { Icon = Icons.Coin, TextSize = Theme.MainButtonTextSize, Clicked = Upgrade }
            .Pin(Anchor.Bottom, 230, 58, y: -14);

        (Label From, Label To) AddRow(string name, IconArt icon, float y)
        {
            var row = new Panel(name, sheet, Theme.BlueTile).Pin(Anchor.TopRight, 320, 64, -18, y);
            new Icon("Icon", row, icon).Pin(Anchor.Left, 42, 42, 12);
            var from = new Label("From", row, Theme.Bold(20)).Pin(Anchor.Left, 76, 40, 62);
            new Icon("Arrow", row, Symbols.Right) { Recolour = Theme.Blue.Face }.Pin(Anchor.Left, 28, 28, 146);
            return (from, new Label("To", row, Theme.Bold(24, Theme.GoodTextColour)).Pin(Anchor.Left, 126, 40, 182));
        }
    }

    public void Open(PanaceaCollector collector, Action onUpgrade)
    {
        this.collector = collector;
        this.onUpgrade = onUpgrade;
        Refresh();
        Show(preservesHovers: true);
    }

    int Cost => collector!.UpgradePrice;

    public void Refresh()
    {
        if (!collector.IsAlive()) return;
        if (!PanaceaPopUp.CanUpgrade(collector))
        {
            Log.Error("COLLECTOR IS ALREADY MAX LEVEL. THIS SHOULD NOT HAPPEN.");
            return;
        }
        upgradeButton.IsInteractive = true;
        upgradeButton.Text = Cost < 1 ? Texts.Get("FREE") : Texts.FormatNumber(Cost);
        InfoText.Text = Texts.Get("PANACEA_COLLECTOR_UPGRADE", collector.actualLvl + 1);
        InfoImage.Model = collector.GetModelName(atNextLevel: true);
        CapacityFromAmountText.Text = $"{collector.GetAmountOnLevel(atNextLevel: false)}";
        CapacityToAmountText.Text = $"{collector.GetAmountOnLevel(atNextLevel: true)}";
        CollectRateFromAmountText.Text = $"{collector.GetCollectionRatePerLevel(atNextLevel: false)}";
        CollectRateToAmountText.Text = $"{collector.GetCollectionRatePerLevel(atNextLevel: true)} / h";
    }

    public void Upgrade()
    {
        if (!IsVisible || !collector.IsAlive() || !PanaceaPopUp.CanUpgrade(collector)) return;
        upgradeButton.IsInteractive = false;
        var player = Game.Instance.gameState();
        var cost = Cost;
        if (player.GetCoinAmount() < cost)
        {
            UIController.get.Popup<BuyResourcesPopUp>()
                .Open(new MissingResources(coins: cost - player.GetCoinAmount()) { IsStillNeeded = () => collector.IsAlive() && Cost == cost },
                onBought: Upgrade, onResigned: () => upgradeButton.IsInteractive = true);
            return;
        }
        collector.BuyUpgrade();
        SoundsController.Instance.PlayObjectUpgrade();
        Listeners.Notify(panaceaCollectorUpgraded, this);
        ExitAfterUpgrade();
        onUpgrade?.Invoke();
    }

    /// <summary>Closes this popup and usually returns to the <see cref="PanaceaPopUp"/>.</summary>
    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        if (!IsVisible) return;
        base.Exit(hidePopupWithShowMainUI);
        if (hidePopupWithShowMainUI && collector.IsAlive() && UIController.Current is { IsClosingAllPopUps: false } hub) hub.Popup<PanaceaPopUp>()
            .Open(collector);
    }

    void ExitAfterUpgrade() => base.Exit();
}
