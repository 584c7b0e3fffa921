using System.Numerics;

namespace Wendmoor.SimpleUI;

/// <summary>
/// A tool that is dragged out of a panel and works on everything that it passes. One drag can fill many probe tables or harvest many plants.
/// </summary>
public abstract class SweepTool : DraggedPicture
{
    protected const float Size = 76;
    const float TapRange = 14;
    static readonly Vector2 InfoSize = new(200, 66);

    readonly Vector2 pickUpPosition = Engine.Current.Ui.Pointer.Position;
    Vector2 lastPosition;
    bool hasLastPosition;

    // The tool is above the pointer, so that it doesn't hide the objects that it works on.
    protected SweepTool(Element frame)
    {
        Frame = frame;
        PointerOffset = new Vector2(0, Size * -0.35f);
    }

    protected Element Frame { get; }

    /// <summary>Information about the tool, shown beside it.</summary>
    protected Panel? Info { get; private set; }

    /// <summary>Whether the tool has left the place where it was picked up.</summary>
    internal bool IsDragged { get; private set; }

    /// <summary>
    /// The height of the objects on which the tool works. It is needed because players point at the top of an object, not at the ground below it.
    /// </summary>
    protected abstract float TargetHeight { get; }

    /// <summary>Whether the tool can still be used. It can't, for example, if a visit has begun.</summary>
    protected abstract bool CanBeUsed { get; }

    /// <summary>
    /// Called for points along the path of the tool. They are so close together that no object is skipped, even if the pointer moves quickly.
    /// </summary>
    protected abstract void UseAt(Vector2 point);

    protected static Element MakeFrame(string name) => new Element(name, Engine.Current.Ui.Toasts).Centre(Anchor.TopLeft, Size, Size);

    protected Panel MakeInfoPanel() => Info = new Panel("Info", Frame, Theme.Tooltip) { BlocksPointer = false }.Centre(Anchor.Middle, InfoSize.X, InfoSize.Y);

    /// <param name="source">The pressed element from which the tool is dragged.</param>
    protected static T StartDrag<T>(Element source, T tool, Action onDragEnded) where T : SweepTool
    {
        tool.DragEnded = onDragEnded;
        StartDrag(source, tool.Frame, tool);
        UIController.get.ActiveTool = tool.Frame;
        return tool;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        if (UIController.Current is { } hub && hub.ActiveTool == Frame) hub.ActiveTool = null;
    }

    protected override void FollowPointer()
    {
        base.FollowPointer();
        IsDragged |= Vector2.Distance(Engine.Current.Ui.Pointer.Position, pickUpPosition) > TapRange;
        if (Info is null) return;
        // Show the information beside the tool. Above or below the tool, it would hide the objects to which the tool is dragged.
        var toolPosition = Frame.Offset;
        var sideOffset = (Size + InfoSize.X) / 2 + 4;
        Info.Offset = new Vector2(toolPosition.X - sideOffset < InfoSize.X / 2 ? sideOffset : -sideOffset, Math.Max(0, InfoSize.Y / 2 - toolPosition.Y));
    }

    protected override void UpdateDrag()
    {
        if (!CanBeUsed)
        {
            EndDrag();
            return;
        }
        var (from, to) = (hasLastPosition ? lastPosition : GetPositionUnderPointer(), GetPositionUnderPointer());
        hasLastPosition = true;
        var steps = Math.Clamp((int)(Vector2.Distance(from, to) * 3) + 1, 1, 200);
        for (var i = 1; i <= steps && this.IsAlive(); i++) UseAt(Vector2.Lerp(from, to, (float)i / steps));
        lastPosition = to;
    }

    protected Vector2 GetPositionUnderPointer()
    {
        var ray = Engine.Current.World.Camera.PixelToRay(Engine.Current.Input.PointerPosition);
        var point = ray.Origin + ray.Direction * ((TargetHeight - ray.Origin.Y) / ray.Direction.Y);
        return new Vector2(point.X, point.Z);
    }
}
