using System.Text.Json;
using System.Text.Json.Serialization;

namespace Wendmoor.Boxes;

/// <summary>The courier's route. Points are in tiles, and the speed is in tiles per second.</summary>
/// <param name="way">The route to the place where the car is unloaded.</param>
/// <param name="wayOn">The route from there until the car is out of view.</param>
/// <param name="interval">The shortest and longest time until the next regular visit, in seconds. The visit is left out if the car is still there.</param>
/// <param name="door">The tile where the courier gets out of the car.</param>
/// <param name="bringsTo">The tile where the courier hands over parcels.</param>
sealed record CourierRoute(float[][] way, float[][] wayOn, float speed, float[] interval, Vector2i door, Vector2i bringsTo)
{
    sealed record Vehicles(CourierRoute courier)
    {
        // The file also contains other vehicles, which other classes read.
        [JsonExtensionData] public Dictionary<string, JsonElement>? others { get; init; }
    }

    public static CourierRoute Read() => SitePlaces.Read<Vehicles>("vehicles").courier;
}
