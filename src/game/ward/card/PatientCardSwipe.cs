namespace Wendmoor.Wards;

/// <summary>Turns the card by strokes to the side. Those over the beds below only move these.</summary>
sealed class PatientCardSwipe(Action previous, Action next) : SwipeController
{
    const float Beds = 0.28f;

    protected override bool IsBlocked() => popup is PatientCardController { IsDark: true }
        || Engine.Current.Input.EdgePointer.Y > (1 - Beds) * Engine.Current.Ui.PixelHeight || UIController.Current?.ActivePopUps is not [.., PatientCardController];

    protected override void RightSwipeDetected() => previous();
    protected override void LeftSwipeDetected() => next();
}
