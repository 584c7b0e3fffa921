using System.Numerics;
using Raylib_cs;
using MouseButton = Raylib_cs.MouseButton;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// Detects clicks that begin and end between two frames, such as taps on a touchpad. raylib misses them, because it only knows the current state
/// of each button. However, it also treats every button as a finger on a touch screen, and keeps the state of both. This class therefore pretends
/// that all these fingers are down. The release of a button lifts its finger, even if raylib has missed the press.
/// </summary>
sealed class QuickClicks
{
    const int FingerDownEventType = 15;

    /// <summary>
    /// If the pointer has moved by less than this between two frames, a press and release between them counts as a click at its current position,
    /// not as a drag.
    /// </summary>
    const float MaxClickDistance = 30;

    Vector2 lastPosition;

    /// <summary>Ignores all earlier clicks.</summary>
    public QuickClicks()
    {
        foreach (var button in Enum.GetValues<MouseButton>()) DetectRelease(button);
    }

    /// <summary>
    /// How far the pointer has moved since the mouse button was pressed, in the units of the mouse position. Becomes invalid if the pointer moves
    /// after the button has been released.
    /// </summary>
    public static Vector2 DragSincePress => Raylib.GetGestureDragVector() * new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());

    /// <summary>Returns whether the button has been released since the last call.</summary>
    public static unsafe bool DetectRelease(MouseButton button)
    {
        // raylib returns true if either the button or its finger is down.
        var wasReleased = !Raylib.IsMouseButtonDown(button);
        var fingerDown = new AutomationEvent { Type = FingerDownEventType };
        fingerDown.Params[0] = (int)button;
        Raylib.PlayAutomationEvent(fingerDown);
        return wasReleased;
    }

    /// <summary>
    /// Returns how far the pointer moved while a button was held since the last call, so that a quick drag isn't taken for a click. Null if this is
    /// unknown.
    /// </summary>
    public Vector2? MeasureDrag()
    {
        var at = Raylib.GetMousePosition();
        var hasStayed = Vector2.Distance(lastPosition, at) < MaxClickDistance;
        lastPosition = at;
        // If raylib has already forgotten where the button was pressed, DragSincePress contains the pointer's position instead of a distance.
        return hasStayed ? Vector2.Zero : Vector2.Distance(DragSincePress, at) < 1 ? null : DragSincePress;
    }
}
