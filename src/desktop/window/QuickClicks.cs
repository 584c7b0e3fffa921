using System.Numerics;
using Raylib_cs;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// Notices clicks that begin and end between two frames, such as a tap on a touchpad. raylib only keeps a button's state, so such a click leaves
/// no trace in it, but every press and release also ends the current gesture. So this class simulates a gesture that a mouse can't make, and
/// checks whether it is still there.
/// </summary>
sealed class QuickClicks
{
    const int PlayGesture = 17;

    /// <summary>If the pointer moves by less than this between two frames, a click in between was certainly near its current position.</summary>
    const float Near = 30;

    bool isWatching;
    Vector2 before;

    /// <summary>How far the pointer has moved since the press of the button that is still held, in the system's units.</summary>
    public static Vector2 SincePress => Raylib.GetGestureDragVector() * new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());

    /// <summary>Returns whether a button was pressed or released at least once since the last call.</summary>
    /// <param name="pulled">How far the pointer was moved with the button held; null if that isn't known, because it has moved on since. On a
    /// slow machine, the player may drag a list between two frames, which must not count as a click.</param>
    public unsafe bool Happened(out Vector2? pulled)
    {
        var (happened, at) = (isWatching && Raylib.GetGestureDetected() != Gesture.PinchIn, Raylib.GetMousePosition());
        // Once the button is released, raylib measures the distance from the corner of the window instead of the place of the press.
        pulled = Vector2.Distance(before, at) < Near ? Vector2.Zero : Vector2.Distance(SincePress, at) < 1 ? null : SincePress;
        before = at;
        var mark = new AutomationEvent { Type = PlayGesture };
        mark.Params[0] = (int)Gesture.PinchIn;
        Raylib.PlayAutomationEvent(mark);
        isWatching = Raylib.GetGestureDetected() == Gesture.PinchIn;
        return happened;
    }
}
