using System.Numerics;

namespace Wendmoor.SimpleUI;

/// <summary>A tooltip of its own build, of which there is one for the whole scene, made at its first use.</summary>
public abstract class SharedTooltip : Tooltip
{
    protected static T Shared<T>() where T : SharedTooltip, new()
    {
        var layer = Engine.Current.Ui.Tooltips;
        foreach (var child in layer.Children)
            if (child.Get<T>() is { } known) return known;
        var made = new Panel(typeof(T).Name, layer, Theme.Tooltip) { Active = false, BlocksPointer = false }.Pin(At.TopLeft, 100, 60).Add(new T());
        made.Build();
        return made;
    }

    /// <summary>Puts together what the tooltip shows; called once.</summary>
    protected abstract void Build();

    /// <summary>Moves the tooltip to the side of a panel that the player goes on reading.</summary>
    public void Spare(Element panel)
    {
        Spared = panel;
        SetPosition();
    }

    /// <summary>Shows the tooltip, which has been filled, beside the finger.</summary>
    protected void Show(float width, float height)
    {
        Spared = null;
        Panel.Size = new Vector2(width, height);
        Appear();
    }
}
