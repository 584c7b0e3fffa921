using System.Numerics;

namespace Wendmoor.SimpleUI;

public enum SwipeDirection { left = 0, right = 1, up = 2, down = 3 }

/// <summary>Recognises swipes across the screen with the left mouse button held.</summary>
public sealed class SwipeDetector : Component
{
    const float minSwipeTime = 0.1f, minSwipeDistance = 0.2f, vToHFactor = 3;

    Vector2 startPosition;
    double startTime;

    public event Action<SwipeDirection>? onSwipe;

    protected override void OnFrame()
    {
        var input = Engine.Current.Input;
        var ui = Engine.Current.Ui;
        var now = Engine.Current.Clock.RealTime;
        if (input.WasPressed(MouseButton.Left))
        {
            startPosition = input.PointerPosition;
            startTime = now;
        }
        if (!input.WasReleased(MouseButton.Left) || input.WasInterrupted || now - startTime < minSwipeTime) return;
        if (GetDirection(input.PointerPosition - startPosition, new Vector2(ui.PixelWidth, ui.PixelHeight)) is { } direction) Listeners.Notify(onSwipe,
            direction);
    }

    /// <summary>Returns the direction of a swipe, or null if the movement was too short.</summary>
    public static SwipeDirection? GetDirection(Vector2 dragVector, Vector2 screenSize)
    {
        if (MathF.Abs(dragVector.X) < minSwipeDistance * screenSize.X && MathF.Abs(dragVector.Y) < minSwipeDistance * screenSize.Y) return null;
        if (MathF.Abs(dragVector.Y) >= vToHFactor * MathF.Abs(dragVector.X)) return dragVector.Y <= 0 ? SwipeDirection.up : SwipeDirection.down;
        return dragVector.X >= 0 ? SwipeDirection.right : SwipeDirection.left;
    }
}

/// <summary>Turns the pages of a popup when the player drags across the screen.</summary>
public abstract class SwipeController : Component
{
    float? lastPointerPos;

    /// <summary>The fraction of the screen's width or height that a drag has to cover in order to turn a page.</summary>
    public float swipeDetectionThreshold { get; init; } = 0.1f;

    /// <summary>
    /// Whether the player turns the pages by dragging vertically instead of horizontally. Dragging down then counts as a swipe to the right.
    /// </summary>
    public bool IsVertical { get; init; }

    public UIElement? popup { get; init; }

    protected abstract bool IsBlocked();
    protected abstract void RightSwipeDetected();
    protected abstract void LeftSwipeDetected();

    protected override void OnDisabled() => lastPointerPos = null;

    protected override void OnFrame()
    {
        var isBlocked = popup is not { IsVisible: true } || IsBlocked();
        var input = Engine.Current.Input;
        var ui = Engine.Current.Ui;
        var (position, screenLength) = IsVertical ? (input.PointerPosition.Y, ui.PixelHeight) : (input.PointerPosition.X, ui.PixelWidth);
        // A press that doesn't begin a swipe also ends the previous one, which may have been released where it didn't count.
        if (input.WasPressed(MouseButton.Left)) lastPointerPos = isBlocked ? null : position;
        if (isBlocked || !input.WasReleased(MouseButton.Left) || input.WasInterrupted || lastPointerPos is not { } from) return;
        lastPointerPos = null;
        var dragDistance = position - from;
        if (MathF.Abs(dragDistance) <= swipeDetectionThreshold * screenLength) return;
        if (dragDistance > 0) RightSwipeDetected(); else LeftSwipeDetected();
    }
}
