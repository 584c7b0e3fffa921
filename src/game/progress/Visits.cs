namespace Wendmoor.Progress;

static class Visits
{
    /// <summary>Another player's hospital is shown.</summary>
    public static bool AreOn => AreaMapController.Map is { VisitingMode: true };
}
