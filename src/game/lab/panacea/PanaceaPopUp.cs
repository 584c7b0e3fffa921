using Wendmoor.Art;

namespace Wendmoor.Lab;

/// <summary>Shows how much panacea the collector contains and how fast it fills, and lets the player upgrade it.</summary>
public sealed class PanaceaPopUp : UIElement
{
    internal const StepTag ExplainingStep = StepTag.lab_collector_tap;

    Label LevelText = null!, RateValueText = null!, UpgradeMaxLevelReached = null!;
    Picture InfoImage = null!;
    ProgressBar CapacityBarFill = null!;
    Button UpgradeButton = null!;
    PanaceaCollector? collector;

    protected override void Build()
    {
        var sheet = MakeFrame(560, 350, "PANACEA_COLLECTOR_TITLE");
        InfoImage = new Picture("Info", sheet).Pin(Anchor.TopLeft, 200, 200, 18, 10);
        LevelText = new Label("Level", sheet, Theme.NameText) { Align = Align.Left }.Pin(Anchor.TopLeft, 290, 34, 232, 16);
        CapacityBarFill = new ProgressBar("Capacity", sheet, Theme.Violet).Pin(Anchor.TopLeft, 280, 34, 232, 62);
        new Icon("Clock", sheet, Icons.Clock).Pin(Anchor.TopLeft, 34, 34, 232, 110);
        RateValueText = new Label("Rate", sheet, Theme.Bold(20)) { Align = Align.Left }.Pin(Anchor.TopLeft, 230, 34, 274, 110);
        new Label("Description", sheet, Theme.SmallText) { Wraps = true, Align = Align.Left }.WithTextKey("DESCRIPTIONS/PANACEA_COLLECTOR")
            .Pin(Anchor.TopLeft, 280, 48, 232, 152);
        UpgradeButton = new Button("Upgrade", sheet, Theme.Green) { TextSize = Theme.MainButtonTextSize, Clicked = ButtonUpgrade, ClickedWhileDisabled = ButtonUpgrade }
            .WithTextKey("UPGRADE_U").Pin(Anchor.Bottom, 230, 56, y: -14);
        UpgradeMaxLevelReached = new Label("Max", sheet, Theme.Heading).WithTextKey("MAX_LEVEL").Pin(Anchor.Bottom, 400, 40, y: -20);
    }

    public void Open(PanaceaCollector collector)
    {
        this.collector = collector;
        ShowState();
        Show(preservesHovers: true);
    }

    protected override void ShowState()
    {
        if (!collector.IsAlive()) return;
        LevelText.Text = Texts.Get("VIP_UPGRADE/LEVEL", collector.actualLvl);
        InfoImage.Model = collector.GetModelName();
        RateValueText.Text = Texts.Get("PATTERN/PER_HOUR", collector.collectingSpeed);
        CapacityBarFill.Value = (float)collector.actualAmount / collector.maximumAmount;
        CapacityBarFill.Text = $"{collector.actualAmount}/{collector.maximumAmount}";
        UpgradeButton.Active = CanUpgrade(collector);
        UpgradeMaxLevelReached.Active = !CanUpgrade(collector);
        UpgradeButton.IsDisabled = TutorialStatus.Progress.IsBefore(ExplainingStep);
    }

    /// <summary>Returns whether the collector has a next level. The levels are numbered from 0.</summary>
    internal static bool CanUpgrade(PanaceaCollector collector) => collector.actualLvl < collector.GetMaxLevel() - 1;

    public void ButtonUpgrade()
    {
        if (collector is not { } upgradedCollector) return;
        if (TutorialStatus.Progress.IsBefore(ExplainingStep))
        {
            MessageController.instance?.ShowMessage(Toast.ComesSoon);
            return;
        }
        Exit(hidePopupWithShowMainUI: false);
        UIController.get.Popup<PanaceaUpgradePopUp>().Open(upgradedCollector, () => UpgradeConfetti.Show(upgradedCollector));
    }

    public static bool PanaceaLevelReached(int lvl) => (GameState.Get().PanaceaCollector as PanaceaCollector)?.actualLvl >= lvl;
}
