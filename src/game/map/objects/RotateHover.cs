using System.Numerics;

namespace Wendmoor.Map;

/// <summary>
/// The panel over an object that has just been moved. It has a button that turns the object and, for decorations, one that puts it into storage.
/// </summary>
public sealed class RotateHover : BaseHover
{
    internal static readonly IconArt TurnIcon =
        IconArt.Symbol("M 50 16 Q 82 16 84 48 L 96 48 L 77 72 L 58 48 L 70 48 Q 68 30 50 30 Q 30 30 30 50 Q 30 70 50 70 L 50 84 Q 16 84 16 50 Q 16 16 50 16 Z",
        growth: 3);

    RotatableObject? rotatable;
    RotatableSimpleController? controller;
    Button storeButton = null!;

    public static RotateHover? Active => UIController.Current?.Hover<RotateHover>();

    protected override void Build()
    {
        var bubble = MakeBubble(176, 100);
        var buttons = new Element("Buttons", bubble) { Layout = Layout.Row(gap: 18, across: Align.Centre, along: Align.Centre) }.Fill(12, 8, 12, 12);
        new Button("Rotate", buttons, Theme.Blue) { IsRound = true, Icon = TurnIcon, Clicked = Rotate }.Sized(60, 60);
        storeButton = new Button("Store", buttons, Theme.Orange) { IsRound = true, Icon = Symbols.Down, Clicked = StoreItem }.Sized(60, 60);
    }

    public static void Open(RotatableObject rotatable, RotatableSimpleController controller)
    {
        if (Active is not { } hover) return;
        hover.rotatable = rotatable;
        hover.controller = controller;
        hover.Initialize();
        // Players can store decorations, but no other objects.
        hover.storeButton.Active = rotatable.info.infos is DecorationInfo;
        hover.Holder.Size = new Vector2(hover.storeButton.Active ? 176 : 100, 100);
        hover.UpdatePosition();
    }

    // The buttons are placed relative to the point about which the object turns, so that they stay under the pointer when the player turns it.
    void UpdatePosition()
    {
        const float height = 1.2f;
        var footprint = rotatable!.actualData;
        var tile = rotatable.position;
        var middle = new Vector3(tile.x + footprint.rotationPoint.X, 0, tile.y + footprint.rotationPoint.Y);
        var halfSize = MathF.Max(footprint.tilesX, footprint.tilesY) / 2f;
        SetWorldPointHovering(middle, middle - new Vector3(halfSize, 0, halfSize), middle + new Vector3(halfSize, height, halfSize));
    }

    void Rotate()
    {
        if (!rotatable.IsAlive()) return;
        rotatable.SetAnchored(false);
        controller!.Turn();
        UpdatePosition();
    }

    void StoreItem()
    {
        controller?.StoreItem();
        Close();
    }

    public override void Close()
    {
        var wasOpen = IsOpen;
        base.Close();
        if (rotatable.IsAlive())
        {
            // The object must be fixed on the map again, because a room that isn't fixed doesn't work.
            if (wasOpen && !rotatable.Controller.IsDragging) rotatable.SetAnchored(true);
            rotatable.SetBorderActive(false);
        }
        NotificationCenter.Instance.MoveRotateRoomEnd.Invoke(new MoveRotateRoomEndEventArgs());
    }
}

/// <summary>The arrow that fills up above the pointer while the player presses on an object. When it is full, the object is lifted.</summary>
public sealed class UnanchorArrow : Element
{
    static readonly IconArt ArrowIcon = IconArt.Symbol("M 50 12 L 84 50 L 62 50 L 62 86 L 38 86 L 38 50 L 16 50 Z", growth: 4);

    const float BounceSeconds = 0.3f;

    readonly Icon fill;

    UnanchorArrow() : base("Unanchor", Engine.Current.Ui.WorldLayer)
    {
        this.Centre(Anchor.TopLeft, 54, 54);
        new Icon("Back", this, ArrowIcon) { Recolour = new Fill(Theme.LineColour, Theme.LineColour), HasWhiteRim = true }.Fill();
        fill = new Icon("Full", this, ArrowIcon) { Recolour = Theme.Green.Face, FillAmount = 0 }.Fill();
    }

    public static UnanchorArrow Create() => new();

    /// <param name="scaleFactor">The progress of the long press, from 0 to 1.</param>
    public void UpdateArrow(float scaleFactor)
    {
        Offset = Engine.Current.Ui.ToCanvas(Engine.Current.Input.PointerPosition) - new Vector2(0, 56);
        fill.FillAmount = Zoom = Math.Clamp(scaleFactor, 0, 1);
    }

    /// <summary>Makes the arrow leap upwards and disappear. Called when the long press is complete.</summary>
    public void UnanchorBounce()
    {
        UpdateArrow(scaleFactor: 1);
        this.Animate(BounceSeconds, t =>
        {
            VisualOffset = new Vector2(0, -46 * MathF.Sin(t * MathF.PI / 2));
            Alpha = 1 - t * t;
        }, channel: "bounce");
        Routines.RunAfter(BounceSeconds, () => { if (this.IsAlive()) Destroy(); });
    }
}
