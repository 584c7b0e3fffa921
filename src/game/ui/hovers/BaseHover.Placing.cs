using System.Numerics;
using Wendmoor.Platform.Ui;

namespace Wendmoor.SimpleUI;

// Where the panel lies. It follows its target and stops at the edges of the screen.
public abstract partial class BaseHover
{
    /// <summary>Free room between the target and the panel's tip.</summary>
    const float Distance = 18;

    // From the target's point to its lowest and highest corners.
    Vector3 reachDown, reachUp;

    // The side is chosen once: a panel that jumps while the map moves under it would be hard to hit.
    bool hasSide;

    /// <summary>How far the panel would lie beyond the screen if it didn't stop at the edges.</summary>
    Vector2 overhang;

    /// <summary>Over this point of the world.</summary>
    public void SetWorldPointHovering(Vector3 pos) => SetWorldPointHovering(pos, pos, pos);

    /// <summary>The same for a large thing, which the panel leaves in sight if it can.</summary>
    /// <param name="front">The thing's corner that is lowest on the screen.</param>
    /// <param name="back">The highest one.</param>
    public void SetWorldPointHovering(Vector3 pos, Vector3 front, Vector3 back)
    {
        (position, reachDown, reachUp, mode, hasSide) = (pos, front - pos, back - pos, HoverMode.StayAtWorldPoint, false);
        UpdateAccordingToMode();
    }

    /// <summary>Over a thing, wherever it goes.</summary>
    public void SetFollowingObject(SceneObject obj)
    {
        (tr, reachDown, reachUp, mode, hasSide) = (obj, default, default, HoverMode.FollowGameObject, false);
        UpdateAccordingToMode();
    }

    /// <summary>At a place of the canvas, counted from its middle.</summary>
    public void SetScreenPointHovering(Vector2 pos)
    {
        mode = HoverMode.StayAtPoint;
        SetPosition(pos);
    }

    public void SetPosition(Vector2 newPosition)
    {
        (Holder.AnchorMin, Holder.AnchorMax, Holder.Pivot) = (At.Middle, At.Middle, At.Middle);
        Holder.Offset = newPosition;
    }

    /// <summary>Before each drawn picture, so that the panel moves with the map under it.</summary>
    protected override void OnEnabled() => Engine.Current.Ui.Placing += UpdateAccordingToMode;
    protected override void OnDisabled() => Engine.Current.Ui.Placing -= UpdateAccordingToMode;

    public virtual void UpdateAccordingToMode()
    {
        if (mode == HoverMode.StayAtWorldPoint) SetWorldPosition(position);
        else if (mode == HoverMode.FollowGameObject && tr.IsAlive()) SetWorldPosition(tr.WorldPosition);
    }

    /// <summary>Below the target, or above it where there is more room.</summary>
    void SetWorldPosition(Vector3 worldPosition)
    {
        var ui = Engine.Current.Ui;
        var target = ui.CanvasAt(worldPosition);
        var limits = UIController.Current?.hoverLimits ?? new Rect(0, 0, ui.CanvasSize.X, ui.CanvasSize.Y);
        var size = Holder.Size;
        // Too large for a small window, it shrinks instead of being cut off.
        var scale = MathF.Min(1, MathF.Min(limits.Width / size.X, limits.Height / size.Y));
        size *= scale;
        var (above, below) = (ui.CanvasAt(worldPosition + reachUp).Y - Distance, ui.CanvasAt(worldPosition + reachDown).Y + Distance);
        if (!hasSide) IsAbove = below + size.Y > limits.Bottom && above - limits.Y > limits.Bottom - below;
        hasSide = true;
        var wanted = new Vector2(target.X - size.X / 2, IsAbove ? above - size.Y : below);
        var corner = Vector2.Clamp(wanted, new Vector2(limits.X, limits.Y), new Vector2(limits.Right, limits.Bottom) - size);
        overhang = wanted - corner;
        (Holder.AnchorMin, Holder.AnchorMax, Holder.Pivot) = (At.TopLeft, At.TopLeft, At.Middle);
        Holder.Offset = corner + size / 2;
        if (scale < 1) Holder.Zoom = scale;
        Tip = (target.X - corner.X) / scale;
        Placed?.Invoke();
    }

    /// <summary>Moves the map so far that the panel and its target are both in sight.</summary>
    public void MoveCameraToShow()
    {
        if (overhang == default) return;
        var (camera, ui) = (Engine.Current.World.Camera, Engine.Current.Ui);
        AreaMapController.Map?.engineController.MainCamera?.SmoothMoveToPoint(
            camera.GroundAt(camera.PixelOf(camera.Target) + ui.ToPixels(overhang)), 0.5f, false, false, 7);
    }

    /// <summary>Where the target lies along the panel's edge, counted from its left end.</summary>
    protected float Tip { get; private set; }

    /// <summary>The panel lies over its target, and its tip shows down.</summary>
    protected bool IsAbove { get; private set; }

    Action? Placed;

    /// <summary>Makes the white bubble with a tip that shows at the target.</summary>
    protected Panel MakeBubble(float width, float height)
    {
        Holder.Size = new Vector2(width, height);
        var bubble = new Panel("Bubble", Holder, Theme.Bubble).Fill();
        // Within the bubble, so that what the bubble holds lies over its tip.
        var tip = new Drawing("Tip", bubble, PaintTip).Fill();
        var (lastTip, wasAbove) = (Tip, IsAbove);
        Placed = () =>
        {
            if (MathF.Abs(Tip - lastTip) < 0.25f && IsAbove == wasAbove) return;
            (lastTip, wasAbove) = (Tip, IsAbove);
            tip.Refresh();
        };
        return bubble;
    }

    void PaintTip(Painter painter, Vector2 size)
    {
        const float half = 22;
        if (Tip < half || Tip > size.X - half) return;
        var edge = IsAbove ? size.Y - 2 : 2;
        var point = new Vector2(Tip, edge);
        using (painter.Clip(IsAbove ? new Rect(Tip - half, size.Y - 3, 2 * half, 30) : new Rect(Tip - half, -27, 2 * half, 30)))
        using (painter.Turn(point, 1, 45)) painter.Box(Rect.Around(point, 30, 30), new BoxStyle(Theme.Bubble.Face.Top, 5, 3, Theme.Edge));
    }
}
