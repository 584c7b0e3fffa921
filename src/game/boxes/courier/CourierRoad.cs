using System.Text.Json;
using System.Text.Json.Serialization;

namespace Wendmoor.Boxes;

/// <summary>Where the courier drives. Points are tiles, the speed tiles a second.</summary>
/// <param name="way">To where it unloads.</param>
/// <param name="wayOn">From there out of sight.</param>
/// <param name="interval">Seconds from one visit to the next.</param>
/// <param name="door">Where the courier gets out.</param>
/// <param name="bringsTo">Where parcels are handed over.</param>
sealed record CourierRoad(float[][] way, float[][] wayOn, float speed, float[] interval, Vector2i door, Vector2i bringsTo)
{
    sealed record Vehicles(CourierRoad courier)
    {
        // The other vehicles belong to others.
        [JsonExtensionData] public Dictionary<string, JsonElement>? others { get; init; }
    }

    public static CourierRoad Read() => SitePlaces.Of<Vehicles>("vehicles").courier;
}
