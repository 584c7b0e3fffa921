namespace Wendmoor.SimpleUI;

/// <summary>Shows what something costs and how long it takes, side by side. The game doesn't use this class at the moment.</summary>
public sealed class CostAndTimeAreaUI : Element
{
    readonly SimpleIconValueController cost, time;

    public CostAndTimeAreaUI(string name, SceneObject? parent = null, float height = 28) : base(name, parent)
    {
        Layout = Platform.Ui.Layout.Row(Theme.WideGap);
        AutoSize = AutoSize.Width;
        Size = new(0, height);
        cost = new("Cost", this, height: height);
        time = new("Time", this, height: height);
    }

    public void SetCostAndTimeArea(string costText, string timeText, IconType currency = IconType.coin)
    {
        cost.SetIconValueObject(costText, currency);
        time.SetIconValueObject(timeText, IconType.time);
    }
}
