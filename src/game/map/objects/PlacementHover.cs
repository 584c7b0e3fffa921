using System.Numerics;

namespace Wendmoor.Map;

/// <summary>
/// The buttons for an object that the player is placing without holding down the mouse button. They turn the object, put it down, or put it back.
/// </summary>
public sealed class PlacementHover : BaseHover
{
    RotatableSimpleController? controller;
    RotatableObject? carriedObject;
    Button confirm = null!;
    bool mayPressOnlyActivateWindow;

    protected override void Build()
    {
        var bubble = MakeBubble(232, 92);
        var buttons = new Element("Buttons", bubble) { Layout = Layout.Row(gap: 14, across: Align.Centre, along: Align.Centre) }.Fill(10, 8, 10, 10);
        new Button("Cancel", buttons, Theme.Red) { IsRound = true, Icon = Symbols.Cross, Clicked = () => controller?.CancelDrag() }.Sized(56, 56);
        new Button("Rotate", buttons, Theme.Blue) { IsRound = true, Icon = RotateHover.TurnIcon, Clicked = Turn }.Sized(56, 56);
        confirm = new Button("Confirm", buttons, Theme.Green)
        {
            IsRound = true, Icon = Symbols.Check, Clicked = Confirm, ClickedWhileDisabled = () => controller?.ConfirmPlacement(),
            PointerDown = _ => mayPressOnlyActivateWindow = Engine.Current.MayClickOnlyActivateWindow,
        }.Sized(56, 56);
    }

    public void Open(RotatableObject rotatable, RotatableSimpleController controller)
    {
        this.controller = controller;
        carriedObject = rotatable;
        Initialize();
        Refresh();
        rotatable.PlaceHover(this);
    }

    void Confirm()
    {
        var input = Engine.Current.Input;
        // The player may only have clicked to bring the window to the front.
        if (mayPressOnlyActivateWindow && !input.UsesKeyboard) input.IgnoreNextDoubleClick(); else controller?.ConfirmPlacement();
    }

    void Turn()
    {
        controller?.Turn();
        Refresh();
    }

    /// <summary>
    /// Switches the confirm button off if the object can't be put down here. The button still responds to taps, so that the player can be told
    /// why.
    /// </summary>
    protected override void ShowState() => confirm.IsDisabled = carriedObject is { ProperlySet: false } && !carriedObject.isTemporaryObject();

    public bool IsUnder(Vector2 pixel) => TouchArea.Contains(Engine.Current.Ui.ToCanvas(pixel));

    /// <summary>Whether a pointer that has moved between these two points is heading for the buttons or has reached them.</summary>
    public bool IsPointerApproaching(Vector2 from, Vector2 to)
    {
        var start = Engine.Current.Ui.ToCanvas(from);
        var area = TouchArea;
        var movement = Engine.Current.Ui.ToCanvas(to) - start;
        var entryTime = 0f;
        var exitTime = float.PositiveInfinity;
        ClipToRange(start.X, movement.X, area.X, area.Right);
        ClipToRange(start.Y, movement.Y, area.Y, area.Bottom);
        return entryTime <= exitTime && exitTime >= 1;

        void ClipToRange(float start, float movement, float minimum, float maximum)
        {
            if (MathF.Abs(movement) < 0.01f)
            {
                if (start < minimum || start > maximum) exitTime = -1;
                return;
            }
            var timeAtMinimum = (minimum - start) / movement;
            var timeAtMaximum = (maximum - start) / movement;
            entryTime = MathF.Max(entryTime, MathF.Min(timeAtMinimum, timeAtMaximum));
            exitTime = MathF.Min(exitTime, MathF.Max(timeAtMinimum, timeAtMaximum));
        }
    }

    Rect TouchArea => Holder.Area.Inset(-10);
}
