using System.Numerics;

namespace Wendmoor.SimpleUI;

// Keeps the panel next to its target and on the screen.
public abstract partial class BaseHover
{
    /// <summary>The distance between the target and the panel. It leaves room for the tip that points from the panel to the target.</summary>
    const float Distance = 18;

    // The offsets from the target's position to its lowest and highest corners on the screen.
    Vector3 frontOffset, backOffset;

    // Whether the panel has already been placed above or below its target. It then stays on that side while the map is moving, because it would
    // be hard to click otherwise.
    bool isSideChosen;

    /// <summary>How far the panel would extend beyond its limits if it were exactly next to its target.</summary>
    Vector2 overhang;

    /// <summary>Whether the panel has been centred because the camera can't move any further. It then stays where it is until it is placed again.</summary>
    bool isAdjustedForBounds;

    /// <summary>Places the panel next to a point in the world.</summary>
    public void SetWorldPointHovering(Vector3 pos) => SetWorldPointHovering(pos, pos, pos);

    /// <summary>Places the panel next to an object, if possible without covering it.</summary>
    /// <param name="front">The object's lowest corner on the screen.</param>
    /// <param name="back">The object's highest corner on the screen.</param>
    public void SetWorldPointHovering(Vector3 pos, Vector3 front, Vector3 back)
    {
        position = pos;
        frontOffset = front - pos;
        backOffset = back - pos;
        mode = HoverMode.StayAtWorldPoint;
        isSideChosen = false;
        isAdjustedForBounds = false;
        UpdateAccordingToMode();
    }

    /// <summary>Places the panel next to an object, and lets it follow the object.</summary>
    public void SetFollowingObject(SceneObject obj)
    {
        followedObject = obj;
        frontOffset = default;
        backOffset = default;
        mode = HoverMode.FollowGameObject;
        isSideChosen = false;
        isAdjustedForBounds = false;
        UpdateAccordingToMode();
    }

    /// <summary>Places the panel at a position relative to the centre of the canvas.</summary>
    public void SetScreenPointHovering(Vector2 pos)
    {
        mode = HoverMode.StayAtPoint;
        SetPosition(pos);
    }

    public void SetPosition(Vector2 newPosition)
    {
        Holder.AnchorMin = Anchor.Middle;
        Holder.AnchorMax = Anchor.Middle;
        Holder.Pivot = Anchor.Middle;
        Holder.Offset = newPosition;
    }

    /// <summary>Updates the position before each frame is drawn, so that the panel moves with the map under it.</summary>
    protected override void OnEnabled() => Engine.Current.Ui.PositionsUpdating += UpdateAccordingToMode;
    protected override void OnDisabled() => Engine.Current.Ui.PositionsUpdating -= UpdateAccordingToMode;

    public virtual void UpdateAccordingToMode()
    {
        if (mode == HoverMode.StayAtWorldPoint) SetWorldPosition(position);
        else if (mode == HoverMode.FollowGameObject && followedObject.IsAlive()) SetWorldPosition(followedObject.WorldPosition);
    }

    /// <summary>
    /// Places the panel below or above its target. The first call chooses the side: below, unless the panel doesn't fit there and there is more
    /// room above.
    /// </summary>
    void SetWorldPosition(Vector3 worldPosition)
    {
        if (isAdjustedForBounds) return;
        var ui = Engine.Current.Ui;
        var target = ui.WorldToCanvas(worldPosition);
        var (limits, size, scale) = FitToScreen();
        if (!isSideChosen) IsAbove = ShouldBeAbove(worldPosition, default);
        isSideChosen = true;
        var wantedCorner = GetCorner(worldPosition, size);
        var corner = Vector2.Clamp(wantedCorner, new Vector2(limits.X, limits.Y), new Vector2(limits.Right, limits.Bottom) - size);
        overhang = wantedCorner - corner;
        if (scale == 1) AdjustForCameraBounds(ref corner, limits.Centre - size / 2);
        Holder.AnchorMin = Anchor.TopLeft;
        Holder.AnchorMax = Anchor.TopLeft;
        Holder.Pivot = Anchor.Middle;
        Holder.Offset = corner + size / 2;
        if (scale < 1) Holder.Zoom = scale;
        TipX = isAdjustedForBounds ? 0 : (target.X - corner.X) / scale;
        onPlaced?.Invoke();
    }

    void AdjustForCameraBounds(ref Vector2 corner, Vector2 middle)
    {
        if (AreaMapController.Map?.engineController.MainCamera is not { } camera) return;
        if (overhang.X != 0 && camera.IsMoveRestrictedHorizontally) corner.X = middle.X;
        else if (overhang.Y != 0 && camera.IsMoveRestrictedVertically) corner.Y = middle.Y;
        else return;
        isAdjustedForBounds = true;
    }

    /// <summary>
    /// Returns the area in which the panel must stay, the size of the panel on the screen, and its scale. A panel that is too large for the area
    /// is made smaller.
    /// </summary>
    (Rect Limits, Vector2 Size, float Scale) FitToScreen()
    {
        var canvas = Engine.Current.Ui.CanvasSize;
        var size = Holder.Size;
        var limits = UIController.Current?.hoverLimits ?? new Rect(0, 0, canvas.X, canvas.Y);
        var largestScale = MathF.Min(limits.Width / size.X, limits.Height / size.Y);
        var scale = largestScale < 1 ? MathF.Min(0.8f, largestScale) : 1;
        return (limits, size * scale, scale);
    }

    float GetEdgeAbove(Vector3 worldPosition) => Engine.Current.Ui.WorldToCanvas(worldPosition + backOffset).Y - Distance;
    float GetEdgeBelow(Vector3 worldPosition) => Engine.Current.Ui.WorldToCanvas(worldPosition + frontOffset).Y + Distance;

    Vector2 GetCorner(Vector3 worldPosition, Vector2 size) =>
        new(Engine.Current.Ui.WorldToCanvas(worldPosition).X - size.X / 2, IsAbove ? GetEdgeAbove(worldPosition) - size.Y : GetEdgeBelow(worldPosition));

    /// <param name="shift">How far the map is about to move across the screen.</param>
    bool ShouldBeAbove(Vector3 worldPosition, Vector2 shift)
    {
        var (limits, size, _) = FitToScreen();
        var above = GetEdgeAbove(worldPosition) + shift.Y;
        var below = GetEdgeBelow(worldPosition) + shift.Y;
        return below + size.Y > limits.Bottom && above - limits.Y > limits.Bottom - below;
    }

    /// <summary>The point in the world next to which the panel was placed; null if it was placed in another way.</summary>
    internal Vector3? Target => mode == HoverMode.StayAtWorldPoint ? position : null;

    /// <summary>Moves the map just far enough for the panel to fit next to its target.</summary>
    public void MoveCameraToShow()
    {
        // The map must not move while the player is dragging an object over it.
        if (overhang != default && AreaMapController.Map?.DraggedObject is null) MoveMap(overhang, seconds: 0.5f);
    }

    /// <summary>Moves the camera to a point on the map and, if necessary, a little further to bring the panel into view.</summary>
    public void MoveCameraToShow(Vector3 target)
    {
        var ui = Engine.Current.Ui;
        var shift = ui.WorldToCanvas(target with { Y = 0 }) - ui.WorldToCanvas(Engine.Current.World.Camera.Target);
        IsAbove = ShouldBeAbove(position, -shift);
        var (limits, size, _) = FitToScreen();
        var wantedCorner = GetCorner(position, size) - shift;
        MoveMap(shift + wantedCorner - Vector2.Clamp(wantedCorner, new Vector2(limits.X, limits.Y), new Vector2(limits.Right, limits.Bottom) - size),
            seconds: 1);
    }

    static void MoveMap(Vector2 shift, float seconds)
    {
        var camera = Engine.Current.World.Camera;
        var ui = Engine.Current.Ui;
        AreaMapController.Map?.engineController.MainCamera?.SmoothMoveToPoint(
            camera.PixelToGround(camera.WorldToPixel(camera.Target) + ui.ToPixels(shift)), seconds);
    }

    /// <summary>
    /// The horizontal position of the tip, measured from the left edge of the panel. If it is too close to the left or right edge, no tip is
    /// drawn.
    /// </summary>
    protected float TipX { get; private set; }

    /// <summary>Whether the panel is above its target, in which case its tip points down.</summary>
    protected bool IsAbove { get; private set; }

    internal bool IsAboveTarget => IsAbove;

    /// <summary>
    /// Makes the panel transparent or opaque. It is transparent while the player is dragging a tool, so that the map behind it can be seen.
    /// </summary>
    internal void SetTransparent(bool isTransparent)
    {
        const float transparentAlpha = 0.25f;
        var (from, to) = (Holder.Alpha, isTransparent ? transparentAlpha : 1);
        Holder.Animate(Durations.Press * 2, t => Holder.Alpha = from + (to - from) * t, channel: nameof(Holder.Alpha));
    }

    Action? onPlaced;

    /// <summary>Creates the white bubble with a tip that points at the target.</summary>
    protected Panel MakeBubble(float width, float height)
    {
        Holder.Size = new Vector2(width, height);
        var bubble = new Panel("Bubble", Holder, Theme.Bubble).Fill();
        // The tip is a child of the bubble, so that the bubble's contents are drawn over it.
        var tip = new PaintedElement("Tip", bubble, PaintTip).Fill();
        var lastTipX = TipX;
        var wasAbove = IsAbove;
        onPlaced = () =>
        {
            if (MathF.Abs(TipX - lastTipX) < 0.25f && IsAbove == wasAbove) return;
            lastTipX = TipX;
            wasAbove = IsAbove;
            tip.Refresh();
        };
        return bubble;
    }

    void PaintTip(Painter painter, Vector2 size)
    {
        const float halfWidth = 22;
        if (TipX < halfWidth || TipX > size.X - halfWidth) return;
        var edge = IsAbove ? size.Y - 2 : 2;
        var point = new Vector2(TipX, edge);
        using (painter.Clip(IsAbove ? new Rect(TipX - halfWidth, size.Y - 3, 2 * halfWidth, 30) : new Rect(TipX - halfWidth, -27, 2 * halfWidth, 30)))
        using (painter.ScaleAndRotate(point, scale: 1, 45)) painter.Box(Rect.CentredAt(point, 30, 30),
            new BoxStyle(Theme.Bubble.Face.Top, Radius: 5, Border: 3, Theme.EdgeColour));
    }
}
