namespace Wendmoor.Maternity;

sealed class BusStopObject : SuperObject
{
    protected override void OnClick() => VisitingController.Instance.RedirectToMainMap();
}
