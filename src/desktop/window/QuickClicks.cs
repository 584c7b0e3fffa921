using Raylib_cs;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// Notices clicks that begin and end between two frames, such as a tap on a touchpad. raylib only keeps a button's state, so such a click leaves
/// no trace in it, but every press and release also ends the current gesture. So this class plays a gesture that a mouse can't make, and checks
/// whether it is still there.
/// </summary>
sealed class QuickClicks
{
    const int PlayGesture = 17;

    bool isWatching;

    /// <summary>Returns whether a button was pressed or released at least once since the last call.</summary>
    public unsafe bool Happened()
    {
        var happened = isWatching && Raylib.GetGestureDetected() != Gesture.PinchIn;
        var mark = new AutomationEvent { Type = PlayGesture };
        mark.Params[0] = (int)Gesture.PinchIn;
        Raylib.PlayAutomationEvent(mark);
        isWatching = Raylib.GetGestureDetected() == Gesture.PinchIn;
        return happened;
    }
}
