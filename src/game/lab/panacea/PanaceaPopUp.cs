using Wendmoor.Art;

namespace Wendmoor.Lab;

/// <summary>Shows how much panacea the collector contains and how fast it fills, and lets the player upgrade it.</summary>
public sealed class PanaceaPopUp : UIElement
{
    /// <summary>The step of the tutorial that explains the collector.</summary>
    internal const StepTag Explained = StepTag.lab_collector_tap;

    Label LevelText = null!, RateValueText = null!, UpgradeMaxLevelReached = null!;
    Picture InfoImage = null!;
    ProgressBar CapacityBarFill = null!;
    Button UpgradeButton = null!;
    PanaceaCollector? collector;

    protected override void Build()
    {
        var sheet = MakeFrame(560, 350, "PANACEA_COLLECTOR_TITLE");
        InfoImage = new Picture("Info", sheet).Pin(At.TopLeft, 200, 200, 18, 10);
        LevelText = new Label("Level", sheet, Theme.Name) { Align = Align.Left }.Pin(At.TopLeft, 290, 34, 232, 16);
        CapacityBarFill = new ProgressBar("Capacity", sheet, Theme.Violet).Pin(At.TopLeft, 280, 34, 232, 62);
        new Icon("Clock", sheet, Icons.Clock).Pin(At.TopLeft, 34, 34, 232, 110);
        RateValueText = new Label("Rate", sheet, Theme.Bold(20)) { Align = Align.Left }.Pin(At.TopLeft, 230, 34, 274, 110);
        new Label("Description", sheet, Theme.Small) { Wraps = true, Align = Align.Left }.Says("DESCRIPTIONS/PANACEA_COLLECTOR")
            .Pin(At.TopLeft, 280, 48, 232, 152);
        UpgradeButton = new Button("Upgrade", sheet, Theme.Green) { TextSize = Theme.MainButtonText, Clicked = ButtonUpgrade, ClickedWhileOff = ButtonUpgrade }
            .Says("UPGRADE_U").Pin(At.Bottom, 230, 56, y: -14);
        UpgradeMaxLevelReached = new Label("Max", sheet, Theme.Heading).Says("MAX_LEVEL").Pin(At.Bottom, 400, 40, y: -20);
    }

    public void Open(PanaceaCollector collector)
    {
        this.collector = collector;
        Refresh();
        Show(preservesHovers: true);
    }

    protected override void OnEnabled() => PanaceaCollector.OnPanaceaAmountChanged += Refresh;
    protected override void OnDisabled() => PanaceaCollector.OnPanaceaAmountChanged -= Refresh;

    public void Refresh()
    {
        if (!collector.IsAlive()) return;
        LevelText.Text = Texts.Get("VIP_UPGRADE/LEVEL", collector.actualLvl);
        InfoImage.Model = collector.GetLook();
        RateValueText.Text = Texts.Get("PATTERN/PER_HOUR", collector.collectingSpeed);
        (CapacityBarFill.Value, CapacityBarFill.Text) =
            ((float)collector.actualAmount / collector.maximumAmount, $"{collector.actualAmount}/{collector.maximumAmount}");
        (UpgradeButton.Active, UpgradeMaxLevelReached.Active) = (CanGrow(collector), !CanGrow(collector));
        UpgradeButton.IsOff = Guides.Chain.IsBefore(Explained);
    }

    /// <summary>Whether the collector can still be upgraded. Its levels are numbered from 0.</summary>
    internal static bool CanGrow(PanaceaCollector collector) => collector.actualLvl < collector.GetMaxLevel() - 1;

    public void ButtonUpgrade()
    {
        if (collector is not { } own) return;
        if (Guides.Chain.IsBefore(Explained))
        {
            MessageController.instance?.ShowMessage(Toast.ComesSoon);
            return;
        }
        Exit(false);
        UIController.get.Popup<PanaceaUpgradePopUp>().Open(own, () => StoreGrowth.Celebrate(own));
    }

    public static bool PanaceaLevelReached(int lvl) => (GameState.Get().PanaceaCollector as PanaceaCollector)?.actualLvl >= lvl;
}
