using System.Numerics;

namespace Wendmoor.SimpleUI;

/// <summary>A tooltip with a layout of its own. There is only one tooltip of each type, which is created on first use.</summary>
public abstract class SharedTooltip : Tooltip
{
    protected static T GetShared<T>() where T : SharedTooltip, new()
    {
        var layer = Engine.Current.Ui.Tooltips;
        foreach (var child in layer.Children)
            if (child.Get<T>() is { } existing) return existing;
        var tooltip = new Panel(typeof(T).Name, layer, Theme.Tooltip) { Active = false, BlocksPointer = false }.Pin(Anchor.TopLeft, 100, 60).Add(new T());
        tooltip.Build();
        return tooltip;
    }

    /// <summary>Called once to build the contents of the tooltip.</summary>
    protected abstract void Build();

    /// <summary>Makes the tooltip avoid a panel that the player may be reading, if there is room beside the panel.</summary>
    public void Avoid(Element panel)
    {
        AvoidedElement = panel;
        SetPosition();
    }

    protected void Show(float width, float height)
    {
        AvoidedElement = null;
        Panel.Size = new Vector2(width, height);
        ShowAtPointer();
    }
}
