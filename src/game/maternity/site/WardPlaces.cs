namespace Wendmoor.Maternity;

/// <summary>Where people and vehicles of the ward come, wait and go.</summary>
static class WardPlaces
{
    public const string File = "map/maternity-places.json";
}
