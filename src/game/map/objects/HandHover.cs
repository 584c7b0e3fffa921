using System.Numerics;

namespace Wendmoor.Map;

/// <summary>Hangs beside what is carried without a pressed button: turns it, sets it down, or puts it back.</summary>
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

    /// <summary>Where it can't stand, it can't be set down; a tap still says so.</summary>
    void ShowFit() => confirm.IsOff = held is { ProperlySet: false } && !held.isTemporaryObject();

    public bool IsUnder(Vector2 pixel) => Reach.Contains(Engine.Current.Ui.ToCanvas(pixel));

    /// <summary>Whether a pointer that comes from one pixel and is at another has the buttons before it.</summary>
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
