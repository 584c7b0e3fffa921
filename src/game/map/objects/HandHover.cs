using System.Numerics;

namespace Wendmoor.Map;

/// <summary>
/// The buttons for an object that the player is placing without holding down the mouse button. They turn the object, put it down, or put it back.
/// </summary>
public sealed class HandHover : BaseHover
{
    RotatableSimpleController? controller;
    RotatableObject? held;
    Button confirm = null!;

    protected override void Build()
    {
        var bubble = MakeBubble(232, 92);
        var buttons = new Element("Buttons", bubble) { Layout = Layout.Row(14, across: Align.Centre, along: Align.Centre) }.Fill(10, 8, 10, 10);
        new Button("Cancel", buttons, Theme.Red) { IsRound = true, Icon = Symbols.Cross, Clicked = () => controller?.CancelDrag() }.Sized(56, 56);
        new Button("Rotate", buttons, Theme.Blue) { IsRound = true, Icon = RotateHover.TurnIcon, Clicked = Turn }.Sized(56, 56);
        confirm = new Button("Confirm", buttons, Theme.Green)
        {
            IsRound = true, Icon = Symbols.Check, Clicked = () => controller?.Confirm(), ClickedWhileDisabled = () => controller?.Confirm(),
        }.Sized(56, 56);
    }

    public void Open(RotatableObject thing, RotatableSimpleController controller)
    {
        this.controller = controller;
        held = thing;
        Initialize();
        thing.PlaceHover(this);
        UpdateConfirmButton();
    }

    void Turn()
    {
        controller?.Turn();
        UpdateConfirmButton();
    }

    /// <summary>Switches the confirm button off if the object can't stand here. A tap on it still tells the player why.</summary>
    void UpdateConfirmButton() => confirm.IsDisabled = held is { ProperlySet: false } && !held.isTemporaryObject();

    public bool IsUnder(Vector2 pixel) => TouchArea.Contains(Engine.Current.Ui.ToCanvas(pixel));

    /// <summary>Whether a pointer that has moved between these two points is heading for the buttons or has reached them.</summary>
    public bool IsPointerApproaching(Vector2 from, Vector2 at)
    {
        var start = Engine.Current.Ui.ToCanvas(from);
        var area = TouchArea;
        var way = Engine.Current.Ui.ToCanvas(at) - start;
        var enters = 0f;
        var leaves = float.PositiveInfinity;
        Cross(start.X, way.X, area.X, area.Right);
        Cross(start.Y, way.Y, area.Y, area.Bottom);
        return enters <= leaves && leaves >= 1;

        void Cross(float start, float way, float low, float high)
        {
            if (MathF.Abs(way) < 0.01f)
            {
                if (start < low || start > high) leaves = -1;
                return;
            }
            var one = (low - start) / way;
            var other = (high - start) / way;
            enters = MathF.Max(enters, MathF.Min(one, other));
            leaves = MathF.Min(leaves, MathF.Max(one, other));
        }
    }

    Rect TouchArea => Holder.Area.Inset(-10);
}
