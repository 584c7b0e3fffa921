namespace Wendmoor.Maternity;

/// <summary>The way back to the hospital.</summary>
sealed class BusStopObject : SuperObject
{
    protected override void OnClick() => VisitingController.Instance.RedirectToMainMap();
}
