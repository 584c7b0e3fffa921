using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// Shows content that may be longer than the view, and lets the player scroll through it. The content follows the pointer during a drag, keeps
/// moving after a quick one, and springs back if it was pulled beyond its end.
/// </summary>
public class ScrollView : Element
{
    const float Friction = 3.2f, Spring = 14, WheelUnits = 900;

    /// <summary>The width of the strip at the right edge in which the player drags the scroll bar rather than the content.</summary>
    const float BarWidth = 14;

    float position, wheelTarget = float.NaN;
    bool isDragged, isBarDragged, isMoving;

    public ScrollView(string name, SceneObject? parent = null, bool isHorizontal = false) : base(name, parent)
    {
        IsHorizontal = isHorizontal;
        ClipsChildren = true;
        BlocksPointer = true;
        Content = new ContentElement(this) { AnchorMax = isHorizontal ? new Vector2(0, 1) : new Vector2(1, 0) };
        Content.AutoSize = isHorizontal ? AutoSize.Width : AutoSize.Height;
    }

    public bool IsHorizontal { get; }

    /// <summary>
    /// Whether the content is at least as wide as the view, so that a few elements can be centred in it with <c>Layout.Row(12, along:
    /// Align.Centre)</c>. The rows of a horizontal <see cref="RowList{T}"/> are then centred automatically.
    /// </summary>
    public bool FillsWidth { get; init; }

    /// <summary>
    /// The maximum height of the strips at the upper and lower edges in which the content fades out if there is more to see. Horizontal views
    /// have no such strips.
    /// </summary>
    public float FadeHeight { get; init; } = 26;

    sealed class ContentElement(ScrollView view) : Element("Content", view)
    {
        public override Vector2 Measure(float maxWidth) =>
            base.Measure(maxWidth) is var size && view.FillsWidth ? size with { X = MathF.Max(size.X, view.Extent.X) } : size;

        /// <summary>Repaints the scroll bar, whose length depends on the size of the content.</summary>
        protected override void OnResized() => view.Repaint();
    }

    /// <summary>Whether the view ignores drags and the mouse wheel.</summary>
    public bool IsLocked { get; set; }

    /// <summary>The element that contains everything that is scrolled. Its length is normally determined by its own layout.</summary>
    public Element Content { get; }

    /// <summary>The speed of scrolling, in canvas units per second.</summary>
    public float Velocity { get; set { field = value; StartMoving(); } }

    /// <summary>The scroll position in canvas units. Setting it also stops any movement that follows a drag or a turn of the wheel.</summary>
    public float ScrollPosition
    {
        get => position;
        set
        {
            Velocity = 0;
            wheelTarget = float.NaN;
            MoveTo(value);
        }
    }

    /// <summary>The height that the view needs to show everything without scrolling.</summary>
    public float ContentHeight
    {
        get { _ = Area; return Content.Measure(Content.Extent.X).Y; }
    }

    public float ScrollRange => MathF.Max(0, GetLength(Content.Extent) - GetLength(Extent));

    /// <summary>The scroll position, from 0 at the beginning to 1 at the end.</summary>
    public float NormalisedPosition
    {
        get { _ = Area; return ScrollRange == 0 ? 0 : Math.Clamp(position / ScrollRange, 0, 1); }
        set { _ = Area; ScrollPosition = value * ScrollRange; }
    }

    public Action? Scrolled { get; set; }

    protected internal override bool TakesPointer => true;

    float GetLength(Vector2 size) => IsHorizontal ? size.X : size.Y;

    void MoveTo(float to)
    {
        if (position == to) return;
        position = to;
        // The content moves by whole pixels, so that text stays sharp during scrolling.
        var scale = Engine.Current.Ui.Scale;
        var roundedPosition = -MathF.Round(to * scale) / scale;
        Content.Offset = IsHorizontal ? new Vector2(roundedPosition, 0) : new Vector2(0, roundedPosition);
        Scrolled?.Invoke();
        Repaint();
    }

    /// <summary>Scrolls just far enough to show the given element and a margin beside it.</summary>
    public void ScrollIntoView(Element element, float margin = 20)
    {
        var viewArea = Area;
        var elementArea = element.Area;
        var (start, end) = IsHorizontal ? (elementArea.X - viewArea.X, elementArea.Right - viewArea.Right)
            : (elementArea.Y - viewArea.Y, elementArea.Bottom - viewArea.Bottom);
        if (start - margin < 0) ScrollTo(position + start - margin);
        else if (end + margin > 0) ScrollTo(position + end + margin);
    }

    /// <summary>
    /// Scrolls through the list from the beginning until the callback returns true. If it never does, returns false and restores the old
    /// position. This only works in a <see cref="RowList{T}"/>; other views always return false.
    /// </summary>
    public virtual bool ScrollUntil(Func<bool> isSeen) => false;

    /// <summary>
    /// Scrolls smoothly to a position. If the player scrolls in the meantime, this movement ends. It pauses while the player presses something in the
    /// list, because that would otherwise slide away from the pointer, and the click wouldn't count.
    /// </summary>
    public Motion ScrollTo(float to, float seconds = Durations.Slide)
    {
        _ = Area;
        var (from, end) = (position, Math.Clamp(to, 0, ScrollRange));
        var motion = this.Animate(seconds, t => ScrollPosition = from + (end - from) * t, Ease.Out, channel: nameof(ScrollPosition));
        motion.IsPaused = () => Engine.Current.Ui.Pointer.PressedElement?.IsWithin(Content) == true;
        return motion;
    }

    protected internal override bool WantsDrag(Vector2 movement) =>
        !IsLocked && ScrollRange > 0 && (IsHorizontal ? MathF.Abs(movement.X) > MathF.Abs(movement.Y) : MathF.Abs(movement.Y) >= MathF.Abs(movement.X));

    protected internal override void OnPointerDown(Vector2 at)
    {
        base.OnPointerDown(at);
        Velocity = 0;
    }

    protected internal override void OnDragBegan(Vector2 at)
    {
        Engine.Current.Ui.Motions.Stop(this, nameof(ScrollPosition));
        isDragged = true;
        isBarDragged = HasScrollBar && at.X > Area.Right - BarWidth;
        wheelTarget = float.NaN;
        Velocity = 0;
    }

    float dragDistanceSinceFrame;

    protected internal override void OnDragged(Vector2 at, Vector2 movement)
    {
        // The view may have been locked since the drag began.
        if (IsLocked) return;
        if (isBarDragged)
        {
            var (track, length) = ScrollBar;
            MoveTo(Math.Clamp(position + movement.Y * ScrollRange / MathF.Max(1, track - length), 0, ScrollRange));
            return;
        }
        var distance = -GetLength(movement);
        if ((position < 0 && distance < 0) || (position > ScrollRange && distance > 0)) distance *= 0.4f;
        dragDistanceSinceFrame += distance;
        MoveTo(position + distance);
    }

    protected internal override void OnDragEnded(Vector2 at)
    {
        isDragged = false;
        StartMoving();
    }

    protected internal override bool OnWheel(float turn)
    {
        _ = Area;
        if (ScrollRange == 0) return false;
        if (IsLocked) return true;
        Engine.Current.Ui.Motions.Stop(this, nameof(ScrollPosition));
        var from = float.IsNaN(wheelTarget) ? position : wheelTarget;
        wheelTarget = Math.Clamp(from - turn * WheelUnits, 0, ScrollRange);
        StartMoving();
        return true;
    }

    /// <summary>Moves the content back if it is now scrolled too far, for example because it has become shorter or the window taller.</summary>
    protected override void BeforeArrangeChildren() { if (position > 0) StartMoving(); }

    void StartMoving()
    {
        if (isMoving) return;
        isMoving = true;
        Engine.Current.Ui.Advancing += AdvanceMovement;
    }

    void StopMoving()
    {
        if (!isMoving) return;
        isMoving = false;
        Engine.Current.Ui.Advancing -= AdvanceMovement;
    }

    protected override void OnDestroyed() => StopMoving();

    void AdvanceMovement(float seconds)
    {
        if (!IsActive || seconds <= 0) return;
        if (isDragged)
        {
            Velocity += (dragDistanceSinceFrame / seconds - Velocity) * MathF.Min(1, seconds * 20);
            dragDistanceSinceFrame = 0;
            return;
        }
        if (!float.IsNaN(wheelTarget))
        {
            MoveTo(position + (wheelTarget - position) * MathF.Min(1, seconds * 18));
            if (MathF.Abs(wheelTarget - position) < 0.5f) wheelTarget = float.NaN;
            return;
        }
        var end = Math.Clamp(position, 0, ScrollRange);
        if (end != position)
        {
            Velocity = 0;
            var next = position + (end - position) * MathF.Min(1, seconds * Spring);
            MoveTo(MathF.Abs(next - end) < 0.3f ? end : next);
            return;
        }
        if (MathF.Abs(Velocity) < 8) { Velocity = 0; StopMoving(); return; }
        MoveTo(position + Velocity * seconds);
        Velocity *= MathF.Exp(-Friction * seconds);
    }

    /// <summary>
    /// The colour of the surface behind the view. If the view scrolls vertically, its content fades into this colour at the upper and lower
    /// edges.
    /// </summary>
    public Fill Surface { get; init; } = Theme.Sheet.Face;

    protected override bool PaintsOnTop => true;

    bool HasScrollBar => !IsHorizontal && ScrollRange > 0 && Extent.Y >= 60;

    (float Track, float Length) ScrollBar => (Extent.Y - 12, MathF.Max(30, (Extent.Y - 12) * Extent.Y / Content.Extent.Y));

    protected override void Paint(Painter painter)
    {
        if (!HasScrollBar) return;
        float topFadeHeight = MathF.Min(FadeHeight, position), bottomFadeHeight = MathF.Min(FadeHeight, ScrollRange - position);
        var (top, bottom) = (Surface.Top, Surface.Bottom);
        if (topFadeHeight > 0) painter.Box(new Rect(0, 0, Extent.X, topFadeHeight), new BoxStyle(new Fill(top, top.MultiplyOpacity(0)), Radius: 0));
        if (bottomFadeHeight > 0) painter.Box(new Rect(0, Extent.Y - bottomFadeHeight, Extent.X, bottomFadeHeight),
            new BoxStyle(new Fill(bottom.MultiplyOpacity(0), bottom), Radius: 0));
        var (track, length) = ScrollBar;
        var at = 6 + (track - length) * Math.Clamp(position / ScrollRange, 0, 1);
        painter.Box(new Rect(Extent.X - 8, 6, 5, track), new BoxStyle(Theme.Well.Face, Radius: 2.5f));
        painter.Box(new Rect(Extent.X - 8, at, 5, length), new BoxStyle(Colour.Hex(0x9FC3EC), Radius: 2.5f));
    }
}
