using System.Numerics;

namespace Wendmoor.Platform.Ui;

public enum PointerShape { Arrow, Hand, Text }

/// <summary>
/// Passes mouse and touch input on to the elements. Only one finger can press at a time. A press becomes a drag if the pointer moves far enough
/// and the pressed element or one of its parents accepts the drag.
/// </summary>
public sealed class UiPointer
{
    const float DragDistance = 10;

    /// <summary>
    /// If the button is released before a drag has begun, the pointer must have moved this far for the press to become a drag. Otherwise, the
    /// press can still be a click.
    /// </summary>
    const float QuickDragDistance = 30;

    readonly Ui ui;
    readonly Input input;
    readonly List<Element> hoveredElements = [];
    Element? pressed, dragged;
    Vector2 pressPosition, lastPosition;
    int? fingerId;
    bool canClick;

    internal UiPointer(Ui ui, Input input)
    {
        this.ui = ui;
        this.input = input;
    }

    /// <summary>The position of the pointer, in canvas units.</summary>
    public Vector2 Position => ui.ToCanvas(PixelPosition);

    Vector2 PixelPosition => input.Touches.Count > 0 ? input.Touches[0].Position : input.PointerPosition;

    public PointerShape Shape { get; private set; }

    public Element? PressedElement => pressed.IsAlive() ? pressed : null;

    public Element? DraggedElement => dragged.IsAlive() ? dragged : null;

    public bool PressBeganOnInterface { get; private set; }

    internal void Step()
    {
        if (input.IgnoredPress is var (isKey, position) && (!isKey || ui.Focus.IsVisible))
        {
            var ignoredElement = isKey ? ui.Focus.Element : ui.FindElementAt(ui.ToCanvas(position));
            if (FindInteractive(ignoredElement, static element => element.TakesPointer) is { } refused) PointerFeedback.ShowRefusal(refused);
        }
        var (isPressed, isReleased, at) = GetPressAndRelease();
        if (isPressed) Press(at);
        if (isReleased)
        {
            // If the pointer has moved since the last step, the dragged element must still follow it before the drag ends.
            Drag(at, QuickDragDistance);
            Release(at);
        }
        else if (!isPressed) Drag(Position);
        if (input.Wheel != 0)
            for (SceneObject? over = ui.FindElementAt(Position); over is not null; over = over.Parent)
                if (over is Element element && element.OnWheel(input.Wheel)) break;
    }

    (bool IsPressed, bool IsReleased, Vector2 At) GetPressAndRelease()
    {
        for (var i = 0; i < input.Touches.Count; i++)
        {
            var touch = input.Touches[i];
            if (fingerId is null
                && touch.Phase == TouchPhase.Began) { fingerId = touch.Id; return (IsPressed: true, IsReleased: false, ui.ToCanvas(touch.Position)); }
            if (fingerId == touch.Id && touch.Phase is TouchPhase.Ended or TouchPhase.Canceled)
            {
                fingerId = null;
                return (IsPressed: false, IsReleased: true, ui.ToCanvas(touch.Position));
            }
        }
        return fingerId is not null ? default : (input.WasPressed(MouseButton.Left), input.WasReleased(MouseButton.Left), ui.ToCanvas(input.PointerPosition));
    }

    void Press(Vector2 at)
    {
        var hit = ui.FindElementAt(at);
        PressBeganOnInterface = hit is not null;
        canClick = !input.IsSecondPressHeld;
        pressed = FindInteractive(hit, static element => element.TakesPointer);
        dragged = null;
        pressPosition = at;
        lastPosition = at;
        ui.Focus.HandlePointerPress(pressed);
        if (pressed is null) return;
        PointerFeedback.ShowPress(pressed);
        pressed.OnPointerDown(at);
    }

    void Drag(Vector2 at, float minDistance = DragDistance)
    {
        if (DraggedElement is { } draggedElement)
        {
            if (at != lastPosition) draggedElement.OnDragged(at, at - lastPosition);
            lastPosition = at;
            return;
        }
        if (PressedElement is { } pressedElement && (at - pressPosition).Length() >= minDistance) BeginDrag(pressedElement, at, at - pressPosition);
    }

    void BeginDrag(Element start, Vector2 at, Vector2 movement)
    {
        var dragTarget = FindInteractive(start, element => element.WantsDrag(movement));
        if (dragTarget is null) return;
        PointerFeedback.ShowRelease(start);
        if (dragTarget != start) start.OnPointerUp(at);
        dragged = dragTarget;
        lastPosition = at;
        // The drag begins where the button was pressed, even if the pointer has already moved on to something else.
        dragTarget.OnDragBegan(pressPosition);
        dragTarget.OnDragged(at, movement);
    }

    void Release(Vector2 at)
    {
        var releasedElement = PressedElement;
        var draggedElement = DraggedElement;
        pressed = null;
        dragged = null;
        if (draggedElement is not null) draggedElement.OnDragEnded(at);
        if (releasedElement is null || (draggedElement is not null && draggedElement != releasedElement)) return;
        if (draggedElement is null) PointerFeedback.ShowRelease(releasedElement);
        var isOver = !input.WasInterrupted && FindInteractive(ui.FindElementAt(at), element => element == releasedElement) is not null;
        releasedElement.OnPointerUp(at);
        if (!isOver || draggedElement is not null || !releasedElement.IsAlive() || !releasedElement.CanInteract) return;
        if (!canClick || releasedElement.IsClickOutdated) PointerFeedback.ShowRefusal(releasedElement);
        else releasedElement.OnClicked();
    }

    /// <summary>Lets a dragged element follow the pointer smoothly, and updates the hovered elements and the shape of the pointer.</summary>
    internal void FollowPointer(float seconds)
    {
        if (DraggedElement is not null) Drag(Position);
        if (input.Touches.Count > 0) return;
        var over = PressedElement is null ? ui.FindElementAt(Position) : null;
        UpdateHovered(over);
        if (PressedElement is null) Shape = GetShapeOver(over);
    }

    static PointerShape GetShapeOver(Element? over) => FindInteractive(over, static element => element.TakesFocus || element.RespondsToPointer) switch
    {
        null or Button { IsDisabled: true } => PointerShape.Arrow,
        TextField => PointerShape.Text,
        _ => PointerShape.Hand,
    };

    void UpdateHovered(Element? over)
    {
        for (var i = hoveredElements.Count - 1; i >= 0; i--)
        {
            var element = hoveredElements[i];
            if (element.IsAlive() && over is not null && over.IsWithin(element)) continue;
            hoveredElements.RemoveAt(i);
            if (!element.IsAlive()) continue;
            element.OnHovered(isOver: false);
            if (element != pressed) PointerFeedback.ShowPointerOver(element, isOver: false);
        }
        for (SceneObject? at = over; at is not null; at = at.Parent)
            if (at is Element { TakesPointer: true } element && !hoveredElements.Contains(element))
            {
                hoveredElements.Add(element);
                element.OnHovered(isOver: true);
                if (element.CanInteract) PointerFeedback.ShowPointerOver(element, isOver: true);
            }
    }

    static Element? FindInteractive(Element? from, Func<Element, bool> isTarget)
    {
        for (SceneObject? ancestor = from; ancestor is not null; ancestor = ancestor.Parent)
            if (ancestor is Element element && isTarget(element)) return element.CanInteract ? element : null;
        return null;
    }
}
