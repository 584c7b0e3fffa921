using Raylib_cs;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// Notices clicks that begin and end between two pictures, as a tap on a touchpad does. The library keeps only a button's state, so
/// such a click leaves none; but every press and release also ends the gesture of the moment. So this plays a gesture that a
/// mouse can't make, and looks whether it is still there.
/// </summary>
sealed class QuickClicks
{
    const int PlayGesture = 17;

    bool isWatching;

    /// <summary>Whether a button was pressed or released since the last question, at least once.</summary>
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
