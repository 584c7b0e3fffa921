namespace Wendmoor.SimpleUI;

/// <summary>
/// Shows the previous or next item when the player swipes over a popup's large card. Swipes over the small cards only scroll the small cards.
/// </summary>
sealed class CardSwipe(Element smallCards, Func<bool> isSwipeBlocked, Action showPrevious, Action showNext) : SwipeController
{
    const float SmallCardsFraction = 0.28f;

    protected override bool IsBlocked() =>
        isSwipeBlocked() || IsOverSmallCards(Engine.Current.Input.PointerPosition) || UIController.Current?.TopPopUp != popup;

    // In a very tall or very wide window, the small cards aren't at the edge of the screen.
    bool IsOverSmallCards(System.Numerics.Vector2 pointer) => smallCards.Area.Contains(Engine.Current.Ui.ToCanvas(pointer))
        || (IsVertical ? pointer.X < SmallCardsFraction * Engine.Current.Ui.PixelWidth
        : pointer.Y > (1 - SmallCardsFraction) * Engine.Current.Ui.PixelHeight);

    protected override void RightSwipeDetected() => showPrevious();
    protected override void LeftSwipeDetected() => showNext();
}
