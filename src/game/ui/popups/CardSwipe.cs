namespace Wendmoor.SimpleUI;

/// <summary>Turns a large card by strokes to the side. Those over the small cards below only move these.</summary>
sealed class CardSwipe(Func<bool> isHeld, Action previous, Action next) : SwipeController
{
    const float Below = 0.28f;

    protected override bool IsBlocked() => isHeld() || Engine.Current.Input.EdgePointer.Y > (1 - Below) * Engine.Current.Ui.PixelHeight
        || UIController.Current?.TopPopUp != popup;

    protected override void RightSwipeDetected() => previous();
    protected override void LeftSwipeDetected() => next();
}
