namespace Wendmoor.SimpleUI;

/// <summary>
/// Shows the previous or next item when the player swipes over a popup's large card. Swipes over the small cards only scroll the small cards.
/// </summary>
sealed class CardSwipe(Func<bool> isHeld, Action previous, Action next) : SwipeController
{
    const float Small = 0.28f;

    protected override bool IsBlocked() => isHeld() || IsOverSmallCards(Engine.Current.Input.Pointer) || UIController.Current?.TopPopUp != popup;

    bool IsOverSmallCards(System.Numerics.Vector2 at) =>
        IsUpright ? at.X < Small * Engine.Current.Ui.PixelWidth : at.Y > (1 - Small) * Engine.Current.Ui.PixelHeight;

    protected override void RightSwipeDetected() => previous();
    protected override void LeftSwipeDetected() => next();
}
