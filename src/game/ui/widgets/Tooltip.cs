using System.Numerics;
using Wendmoor.Platform.Ui;

namespace Wendmoor.SimpleUI;

/// <summary>A small panel beside the pointer while it is held, on the side that has room.</summary>
public class Tooltip : Component
{
    const float Distance = 16, Margin = 8;

    protected Element Panel => (Element)Object;

    protected override void OnEnabled() => Engine.Current.Ui.Placing += SetPosition;
    protected override void OnDisabled() => Engine.Current.Ui.Placing -= SetPosition;

    protected override void OnFrame()
    {
        var input = Engine.Current.Input;
        if (!input.IsHeld(MouseButton.Left) && input.Touches.Count == 0) Close();
    }

    public void SetPosition()
    {
        var ui = Engine.Current.Ui;
        var (pointer, size) = (ui.Pointer.Position, Panel.Area.Size);
        Panel.Offset = new Vector2(
            pointer.X - size.X - Distance < Margin ? pointer.X + Distance : pointer.X - size.X - Distance,
            pointer.Y - size.Y - Distance < Margin ? pointer.Y + Distance : pointer.Y - size.Y - Distance);
    }

    public void Close() => Panel.Active = false;
    public void HideTooltip() => Close();
}
