using System.Numerics;

namespace Wendmoor.Platform.Ui;

// What the pointer, a finger or the focus does to an element. Positions are points of the canvas.
public partial class Element
{
    /// <summary>Keeps the pointer from what lies beneath, without doing anything with it.</summary>
    public bool BlocksPointer { get; set; }

    /// <summary>Off: the element and all in it answer neither pointer nor keys, and still block the pointer.</summary>
    public bool IsInteractive { get; set; } = true;

    /// <summary>For things that are dragged out of a list or onto the map.</summary>
    public Action<Vector2>? PointerDown { get; set; }
    public Action<Vector2>? PointerUp { get; set; }
    public Action<Vector2>? DragBegan { get; set; }
    public Action<Vector2>? Dragged { get; set; }
    public Action<Vector2>? DragEnded { get; set; }

    /// <summary>Within a list that scrolls the other way: takes only drags along this axis; (0, 0) takes all.</summary>
    public Vector2 DragAxis { get; set; }

    /// <summary>The pointer came over the element, or left it.</summary>
    public Action<bool>? Hovered { get; set; }

    protected internal virtual bool TakesPointer =>
        PointerDown is not null || PointerUp is not null || DragBegan is not null || Dragged is not null || Hovered is not null;

    /// <summary>Moves a little under pointer and finger, as what can be pressed does.</summary>
    protected internal virtual bool GivesWay => PointerDown is not null;

    /// <summary>Can be reached by Tab and the arrow keys.</summary>
    public virtual bool TakesFocus => false;

    /// <summary>What its panel is there for: the keys begin with it, wherever it lies.</summary>
    public bool ComesFirst { get; set; }

    protected internal virtual bool WantsDrag(Vector2 moved) =>
        (DragBegan is not null || Dragged is not null)
        && (DragAxis == Vector2.Zero || MathF.Abs(Vector2.Dot(moved, DragAxis)) > MathF.Abs(moved.X * DragAxis.Y - moved.Y * DragAxis.X));

    protected internal virtual void OnPointerDown(Vector2 at) => PointerDown?.Invoke(at);

    /// <param name="isOver">Whether the pointer is still over the element.</param>
    protected internal virtual void OnPointerUp(Vector2 at, bool isOver) => Listeners.Tell(PointerUp, at);

    protected internal virtual void OnClicked() { }

    /// <summary>Something else stands there than was pressed, and nobody has meant to pay for that.</summary>
    internal virtual bool IsOvertaken => false;

    protected internal virtual void OnDragBegan(Vector2 at) => DragBegan?.Invoke(at);
    protected internal virtual void OnDragged(Vector2 at, Vector2 moved) => Dragged?.Invoke(at);
    protected internal virtual void OnDragEnded(Vector2 at) => DragEnded?.Invoke(at);
    protected internal virtual void OnHovered(bool isOver) => Hovered?.Invoke(isOver);

    /// <returns>Whether the element has used the wheel.</returns>
    protected internal virtual bool OnWheel(float turn) => false;

    /// <summary>A key while the element has the focus.</summary>
    /// <returns>Whether the element has used it.</returns>
    protected internal virtual bool OnKey(Key key) => false;

    protected internal virtual void OnTyped(string text) { }
    protected internal virtual void OnFocused(bool hasFocus) { }

    /// <summary>Interactive by itself and by everything above it.</summary>
    public bool Answers
    {
        get
        {
            for (SceneObject? at = this; at is not null; at = at.Parent)
                if (at is Element { IsInteractive: false }) return false;
            return IsActive;
        }
    }

    /// <summary>The same element, or one somewhere below the other.</summary>
    public bool IsWithin(Element outer)
    {
        for (SceneObject? at = this; at is not null; at = at.Parent)
            if (at == outer) return true;
        return false;
    }

    internal Element? Hit(Vector2 point)
    {
        if (!IsActive || Alpha <= 0.002f || !Matrix3x2.Invert(Place, out var inverse)) return null;
        var own = Vector2.Transform(point, inverse);
        var isInside = own.X >= 0 && own.Y >= 0 && own.X < Extent.X && own.Y < Extent.Y;
        if (Clips && !isInside) return null;
        for (var i = Children.Count - 1; i >= 0; i--)
            if (i < Children.Count && (Children[i] as Element)?.Hit(point) is { } hit) return hit;
        if (!BlocksPointer && !TakesPointer) return null;
        if (isInside) return this;
        // What is drawn small can still be met with a thumb.
        if (!TakesFocus) return null;
        var missing = Vector2.Max(Vector2.Zero, new Vector2(Theme.SmallestTarget) - Extent) / 2;
        return own.X >= -missing.X && own.Y >= -missing.Y && own.X < Extent.X + missing.X && own.Y < Extent.Y + missing.Y ? this : null;
    }
}
