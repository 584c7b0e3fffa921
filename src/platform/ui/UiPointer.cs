using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>The shape of the pointer, which shows what a click would do.</summary>
public enum PointerShape { Arrow, Hand, Text }

/// <summary>
/// Passes mouse and touch input on to the elements. Only the first finger counts. If the pointer moves far enough during a press, the press
/// becomes a drag. The drag goes to the pressed element or to the nearest parent that accepts it.
/// </summary>
public sealed class UiPointer
{
    const float DragDistance = 10;

    /// <summary>
    /// The minimum distance for a drag that only begins in the step in which the button is released. A shorter movement counts as a click.
    /// </summary>
    const float QuickDragDistance = 30;

    readonly Ui ui;
    readonly Input input;
    readonly List<Element> hovered = [];
    Element? pressed, dragged;
    Vector2 pressedAt, last;
    int? finger;

    internal UiPointer(Ui ui, Input input) => (this.ui, this.input) = (ui, input);

    /// <summary>The position of the pointer, in canvas units.</summary>
    public Vector2 Position => ui.ToCanvas(Pixel);

    Vector2 Pixel => input.Touches.Count > 0 ? input.Touches[0].Position : input.Pointer;

    /// <summary>The current shape of the pointer, which depends on what is under it.</summary>
    public PointerShape Shape { get; private set; }

    /// <summary>The element that was pressed and not yet released.</summary>
    public Element? Pressed => pressed.IsAlive() ? pressed : null;

    /// <summary>The element that is being dragged.</summary>
    public Element? Dragged => dragged.IsAlive() ? dragged : null;

    /// <summary>Whether the latest press began on the interface.</summary>
    public bool IsTaken { get; private set; }

    internal void Step()
    {
        if (input.Ignored is var (isKey, place) && (!isKey || ui.Focus.IsVisible)
            && Above(isKey ? ui.Focus.Element : ui.At(ui.ToCanvas(place)), static element => element.TakesPointer) is { } met) TouchAnswer.Refuse(met);
        var (down, up, at) = Edges();
        if (down) Press(at);
        if (up)
        {
            // The pointer may have moved since the last step, and the dragged element needs its final position.
            Drag(at, QuickDragDistance);
            Release(at);
        }
        else if (!down) Drag(Position);
        if (input.Wheel != 0)
            for (SceneObject? over = ui.At(Position); over is not null; over = over.Parent)
                if (over is Element element && element.OnWheel(input.Wheel)) break;
    }

    (bool Down, bool Up, Vector2 At) Edges()
    {
        for (var i = 0; i < input.Touches.Count; i++)
        {
            var touch = input.Touches[i];
            if (finger is null && touch.Phase == TouchPhase.Began) { finger = touch.Id; return (true, false, ui.ToCanvas(touch.Position)); }
            if (finger == touch.Id && touch.Phase is TouchPhase.Ended or TouchPhase.Canceled)
            {
                finger = null;
                return (false, true, ui.ToCanvas(touch.Position));
            }
        }
        return finger is not null ? default : (input.WasPressed(MouseButton.Left), input.WasReleased(MouseButton.Left), ui.ToCanvas(input.Pointer));
    }

    void Press(Vector2 at)
    {
        var hit = ui.At(at);
        IsTaken = hit is not null;
        (pressed, dragged, pressedAt, last) = (Above(hit, static element => element.TakesPointer), null, at, at);
        ui.Focus.Pressed(pressed);
        if (pressed is null) return;
        TouchAnswer.Press(pressed);
        pressed.OnPointerDown(at);
    }

    void Drag(Vector2 at, float least = DragDistance)
    {
        if (Dragged is { } held)
        {
            if (at != last) held.OnDragged(at, at - last);
            last = at;
            return;
        }
        if (Pressed is { } start && (at - pressedAt).Length() >= least) BeginDrag(start, at, at - pressedAt);
    }

    void BeginDrag(Element start, Vector2 at, Vector2 moved)
    {
        var taker = Above(start, element => element.WantsDrag(moved));
        if (taker is null) return;
        TouchAnswer.LetGo(start);
        if (taker != start) start.OnPointerUp(at, isOver: false);
        (dragged, last) = (taker, at);
        // The drag begins where the button was pressed, even if the pointer has already moved on to something else.
        taker.OnDragBegan(pressedAt);
        taker.OnDragged(at, moved);
    }

    void Release(Vector2 at)
    {
        var (was, held) = (Pressed, Dragged);
        (pressed, dragged) = (null, null);
        if (held is not null) held.OnDragEnded(at);
        if (was is null || (held is not null && held != was)) return;
        if (held is null) TouchAnswer.LetGo(was);
        var isOver = !input.WasInterrupted && Above(ui.At(at), element => element == was) is not null;
        was.OnPointerUp(at, isOver);
        if (!isOver || held is not null || !was.IsAlive() || !was.Answers) return;
        if (was.IsOvertaken) TouchAnswer.Refuse(was); else was.OnClicked();
    }

    /// <summary>Moves whatever is being dragged, so that it follows the pointer smoothly, and updates which elements are under the pointer.</summary>
    internal void Follow(float seconds)
    {
        if (Dragged is not null) Drag(Position);
        if (input.Touches.Count > 0) return;
        var over = Pressed is null ? ui.At(Position) : null;
        Hover(over);
        if (Pressed is null) Shape = ShapeOver(over);
    }

    static PointerShape ShapeOver(Element? over) => Above(over, static element => element.TakesFocus || element.RespondsToPointer) switch
    {
        null or Button { IsOff: true } => PointerShape.Arrow,
        Field => PointerShape.Text,
        _ => PointerShape.Hand,
    };

    void Hover(Element? over)
    {
        for (var i = hovered.Count - 1; i >= 0; i--)
        {
            var known = hovered[i];
            if (known.IsAlive() && over is not null && over.IsWithin(known)) continue;
            hovered.RemoveAt(i);
            if (!known.IsAlive()) continue;
            known.OnHovered(false);
            if (known != pressed) TouchAnswer.PointAt(known, isOver: false);
        }
        for (SceneObject? at = over; at is not null; at = at.Parent)
            if (at is Element { TakesPointer: true } element && !hovered.Contains(element))
            {
                hovered.Add(element);
                element.OnHovered(true);
                if (element.Answers) TouchAnswer.PointAt(element, isOver: true);
            }
    }

    static Element? Above(Element? from, Func<Element, bool> fits)
    {
        for (SceneObject? at = from; at is not null; at = at.Parent)
            if (at is Element element && fits(element)) return element.Answers ? element : null;
        return null;
    }
}
