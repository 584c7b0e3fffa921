using Wendmoor.Art;
using Wendmoor.Platform.Ui;

namespace Wendmoor.SimpleUI;

/// <summary>The panel over a construction site: how long it takes, and a button that finishes it for diamonds.</summary>
public sealed class BuildingHover : BaseHover
{
    Label buildingName = null!;
    Button speedUp = null!;

    public RotatableObject? rotatable { get; private set; }
    public ProgressBarController progressBar { get; private set; } = null!;

    /// <summary>The shared hover; none outside a scene with a map.</summary>
    public static BuildingHover? activeHover => UIController.Current?.Hover<BuildingHover>();

    protected override void Build()
    {
        var bubble = MakeBubble(300, 164);
        buildingName = new Label("Name", bubble, Theme.Name).Strip(0, 32, 12, 20);
        progressBar = new ProgressBarController("Progress", bubble) { convertToTime = true }.Strip(0, 28, 50, 20);
        speedUp = new Button("Speed up", bubble, Theme.Violet) { Icon = Icons.Diamond, Clicked = OnSpeedUpClick }.Pin(At.Bottom, 200, 52, y: -18);
    }

    /// <summary>Opens the hover for an object; it still wants a place.</summary>
    public static BuildingHover Open(float buildTime, RotatableObject rotatable, string name)
    {
        var hover = UIController.get.Hover<BuildingHover>();
        hover.Initialize(buildTime, rotatable, name);
        BaseGameState.isHoverOn = true;
        return hover;
    }

    void Initialize(float buildTime, RotatableObject rotatable, string name)
    {
        Initialize();
        (this.rotatable, buildingName.Text) = (rotatable, name);
        progressBar.SetMaxValue(buildTime);
        ShowProgress();
    }

    protected override void OnFrame()
    {
        if (rotatable.IsAlive()) ShowProgress(); else Close();
    }

    // The price falls while the building grows.
    void ShowProgress()
    {
        progressBar.SetValue(progressBar.MaxValue - rotatable!.buildTimeLeft);
        var cost = rotatable.GetSpeedUpCost();
        speedUp.Text = cost == 0 ? Texts.Get("FREE") : Texts.Get("FINISH_FOR", cost);
    }

    public void OnSpeedUpClick() => rotatable?.OnClickSpeedUp(this);

    public ProgressBarController GetProgressBar() => progressBar;

    /// <summary>What the tutorial lets blink.</summary>
    public Button GetBuyWithDiamondsRect() => speedUp;

    public override void Close()
    {
        base.Close();
        BaseGameState.isHoverOn = false;
        if (rotatable.IsAlive()) rotatable.SetBorderActive(false, false);
        rotatable = null;
    }
}
