using System.Numerics;

namespace Wendmoor.Map;

/// <summary>
/// The buttons for an object that the player is placing without holding down the mouse button. They turn the object, put it down, or put it back.
/// </summary>
public sealed class HandHover : BaseHover
{
    RotatableSimpleController? hand;
    RotatableObject? held;
    Button confirm = null!;

    protected override void Build()
    {
        var bubble = MakeBubble(232, 92);
        var buttons = new Element("Buttons", bubble) { Layout = Layout.Row(14, across: Align.Centre, along: Align.Centre) }.Fill(10, 8, 10, 10);
        new Button("Cancel", buttons, Theme.Red) { IsRound = true, Icon = Signs.Cross, Clicked = () => hand?.RefuseDrop() }.Sized(56, 56);
        new Button("Rotate", buttons, Theme.Blue) { IsRound = true, Icon = RotateHover.Turn, Clicked = Turn }.Sized(56, 56);
        confirm = new Button("Confirm", buttons, Theme.Green)
        {
            IsRound = true, Icon = Signs.Check, Clicked = () => hand?.Confirm(), ClickedWhileOff = () => hand?.Confirm(),
        }.Sized(56, 56);
    }

    public void Open(RotatableObject thing, RotatableSimpleController hand)
    {
        (this.hand, held) = (hand, thing);
        Initialize();
        thing.Place(this);
        ShowFit();
    }

    void Turn()
    {
        hand?.Turn();
        ShowFit();
    }

    /// <summary>Switches the confirm button off if the object can't stand here. A tap on it still tells the player why.</summary>
    void ShowFit() => confirm.IsOff = held is { ProperlySet: false } && !held.isTemporaryObject();

    public bool IsUnder(Vector2 pixel) => Reach.Contains(Engine.Current.Ui.ToCanvas(pixel));

    /// <summary>Whether a pointer that has moved between these two points is heading for the buttons or has reached them.</summary>
    public bool IsAhead(Vector2 from, Vector2 at)
    {
        var (start, area) = (Engine.Current.Ui.ToCanvas(from), Reach);
        var way = Engine.Current.Ui.ToCanvas(at) - start;
        var (enters, leaves) = (0f, float.PositiveInfinity);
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
            var (one, other) = ((low - start) / way, (high - start) / way);
            (enters, leaves) = (MathF.Max(enters, MathF.Min(one, other)), MathF.Min(leaves, MathF.Max(one, other)));
        }
    }

    Rect Reach => Holder.Area.Inset(-10);
}
