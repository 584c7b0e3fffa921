namespace Wendmoor.SimpleUI;

/// <summary>The panel over a construction site, with the remaining time and a button that finishes the work early.</summary>
public sealed class BuildingHover : BaseHover
{
    Label buildingName = null!;
    SpeedUpPanel speedUpPanel = null!;

    public RotatableObject? rotatable => Owner;

    /// <summary>The panel, even if it is closed; null in a scene without an interface, such as the loading scene.</summary>
    public static BuildingHover? activeHover => UIController.Current?.Hover<BuildingHover>();

    protected override void Build()
    {
        var bubble = MakeBubble(300, 164);
        buildingName = new Label("Name", bubble, Theme.NameText).FillWidthAtTop(32, 12, 20);
        speedUpPanel = new SpeedUpPanel(bubble, OnSpeedUpClick).FillWidthAtBottom(SpeedUpPanel.DefaultHeight, -18, 20);
    }

    /// <summary>Opens the panel for an object. The caller must place the panel afterwards.</summary>
    public static BuildingHover Open(float buildTime, RotatableObject rotatable, string name)
    {
        var hover = UIController.get.Hover<BuildingHover>();
        hover.Initialize(rotatable);
        hover.buildingName.Text = name;
        hover.Refresh();
        return hover;
    }

    protected override void ShowState() => speedUpPanel.Show(Owner!.buildTimeLeft, Owner.BuildTime, Owner.GetSpeedUpCost());

    public void OnSpeedUpClick() => Owner?.OnClickSpeedUp(this);

    public ProgressBarController GetProgressBar() => speedUpPanel.Progress;
    public Button GetBuyWithDiamondsRect() => speedUpPanel.Button;
}
