namespace Wendmoor.Maternity;

/// <summary>The ward's bus stop. A tap takes the player back to the hospital.</summary>
sealed class BusStopObject : SuperObject
{
    protected override void OnClick() => VisitingController.Instance.RedirectToMainMap();
}
