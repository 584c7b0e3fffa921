using System.Numerics;
using Raylib_cs;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// Detects clicks that begin and end between two frames, such as taps on a touchpad. raylib misses them, because it only knows the current state
/// of each button. However, every press or release replaces raylib's current gesture. This class therefore sets a gesture that a mouse can't
/// make, and checks in the next frame whether it is still there.
/// </summary>
sealed class QuickClicks
{
    const int GestureEventType = 17;

    /// <summary>
    /// If the pointer has moved by less than this between two frames, a press and release between them counts as a click at its current position,
    /// not as a drag.
    /// </summary>
    const float MaxClickDistance = 30;

    bool isMarkerSet;
    Vector2 lastPosition;

    /// <summary>
    /// How far the pointer has moved since the mouse button was pressed, in the units of the mouse position. Becomes invalid if the pointer moves
    /// after the button has been released.
    /// </summary>
    public static Vector2 DragSincePress => Raylib.GetGestureDragVector() * new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());

    /// <summary>Returns whether a mouse button has been pressed or released since the last call.</summary>
    /// <param name="dragDistance">How far the pointer moved while the button was held, so that a quick drag isn't taken for a click. Null if this is
    /// unknown.</param>
    public unsafe bool Detect(out Vector2? dragDistance)
    {
        var hasClicked = isMarkerSet && Raylib.GetGestureDetected() != Gesture.PinchIn;
        var at = Raylib.GetMousePosition();
        // If raylib has already forgotten where the button was pressed, DragSincePress contains the pointer's position instead of a distance.
        dragDistance = Vector2.Distance(lastPosition, at) < MaxClickDistance ? Vector2.Zero : Vector2.Distance(DragSincePress, at) < 1 ? null : DragSincePress;
        lastPosition = at;
        var marker = new AutomationEvent { Type = GestureEventType };
        marker.Params[0] = (int)Gesture.PinchIn;
        Raylib.PlayAutomationEvent(marker);
        isMarkerSet = Raylib.GetGestureDetected() == Gesture.PinchIn;
        return hasClicked;
    }
}
