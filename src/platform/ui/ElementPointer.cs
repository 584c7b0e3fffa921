using System.Numerics;

namespace Wendmoor.Platform.Ui;

// How an element responds to the pointer, a finger or the keyboard focus. Positions are in canvas units.
public partial class Element
{
    /// <summary>Whether the element keeps the pointer from reaching whatever is beneath it, even if it doesn't respond itself.</summary>
    public bool BlocksPointer { get; set; }

    /// <summary>If false, the player can't press, drag or select the element or anything in it. Elements beneath it remain covered.</summary>
    public bool IsInteractive { get; set; } = true;

    /// <summary>
    /// Called when the element is pressed, for example to show a tooltip. The callbacks below report how the press continues, so that the element
    /// can be dragged, for example onto the map.
    /// </summary>
    public Action<Vector2>? PointerDown { get; set; }
    public Action<Vector2>? PointerUp { get; set; }
    public Action<Vector2>? DragBegan { get; set; }
    public Action<Vector2>? Dragged { get; set; }
    public Action<Vector2>? DragEnded { get; set; }

    /// <summary>
    /// The axis along which a drag of the element must begin; (0, 0) for any direction. A drag that begins across it can scroll the list that
    /// contains the element.
    /// </summary>
    public Vector2 DragAxis { get; set; }

    /// <summary>Called with true when the pointer begins to hover over the element, and with false when it leaves or an element is pressed.</summary>
    public Action<bool>? Hovered { get; set; }

    protected internal virtual bool TakesPointer =>
        PointerDown is not null || PointerUp is not null || DragBegan is not null || Dragged is not null || Hovered is not null;

    /// <summary>Whether the element shows that it can be pressed, for example by growing under the pointer.</summary>
    protected internal virtual bool RespondsToPointer => PointerDown is not null;

    /// <summary>Whether the element can be reached with Tab and the arrow keys.</summary>
    public virtual bool TakesFocus => false;

    /// <summary>Whether keyboard navigation prefers this element as the starting point in its panel.</summary>
    public bool IsDefaultFocus { get; set; }

    protected internal virtual bool WantsDrag(Vector2 movement) =>
        (DragBegan is not null || Dragged is not null)
        && (DragAxis == Vector2.Zero || MathF.Abs(Vector2.Dot(movement, DragAxis)) > MathF.Abs(movement.X * DragAxis.Y - movement.Y * DragAxis.X));

    protected internal virtual void OnPointerDown(Vector2 at) => PointerDown?.Invoke(at);

    protected internal virtual void OnPointerUp(Vector2 at) => Listeners.Notify(PointerUp, at);

    protected internal virtual void OnClicked() { }

    /// <summary>Whether to refuse a click because the player might pay by mistake, for example because the offer changed during the press.</summary>
    internal virtual bool IsClickOutdated => false;

    protected internal virtual void OnDragBegan(Vector2 at) => DragBegan?.Invoke(at);
    protected internal virtual void OnDragged(Vector2 at, Vector2 movement) => Dragged?.Invoke(at);
    protected internal virtual void OnDragEnded(Vector2 at) => DragEnded?.Invoke(at);
    protected internal virtual void OnHovered(bool isOver) => Hovered?.Invoke(isOver);

    /// <returns>Whether the element has handled the wheel.</returns>
    protected internal virtual bool OnWheel(float turn) => false;

    /// <summary>Called when certain keys, such as Enter and the arrow keys, are pressed while the element has the focus.</summary>
    /// <returns>Whether the element has handled the key.</returns>
    protected internal virtual bool OnKey(Key key) => false;

    protected internal virtual void OnTyped(string text) { }
    protected internal virtual void OnFocused(bool hasFocus) { }

    /// <summary>Whether the element is active, and it and all its parents are interactive.</summary>
    public bool CanInteract
    {
        get
        {
            for (SceneObject? at = this; at is not null; at = at.Parent)
                if (at is Element { IsInteractive: false }) return false;
            return IsActive;
        }
    }

    /// <summary>Whether this is the given element or is contained in it.</summary>
    public bool IsWithin(Element outer)
    {
        for (SceneObject? at = this; at is not null; at = at.Parent)
            if (at == outer) return true;
        return false;
    }

    internal Element? HitTest(Vector2 point)
    {
        if (!IsActive || Alpha <= 0.002f || !Matrix3x2.Invert(CanvasTransform, out var inverse)) return null;
        var localPoint = Vector2.Transform(point, inverse);
        var isInside = localPoint.X >= 0 && localPoint.Y >= 0 && localPoint.X < Extent.X && localPoint.Y < Extent.Y;
        if (ClipsChildren && !isInside) return null;
        for (var i = Children.Count - 1; i >= 0; i--)
            if (i < Children.Count && (Children[i] as Element)?.HitTest(point) is { } hit) return hit;
        if (!BlocksPointer && !TakesPointer) return null;
        if (isInside) return this;
        // Small elements that can take the focus respond in a larger area, so that a thumb can still hit them.
        if (!TakesFocus) return null;
        var margin = Vector2.Max(Vector2.Zero, new Vector2(Theme.MinTargetSize) - Extent) / 2;
        return localPoint.X >= -margin.X && localPoint.Y >= -margin.Y && localPoint.X < Extent.X + margin.X && localPoint.Y < Extent.Y + margin.Y ? this : null;
    }
}
