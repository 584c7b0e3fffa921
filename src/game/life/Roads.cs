using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Wendmoor.Life;

/// <summary>
/// The route of the cars that pass the hospital, from <c>vehicles</c> in content/map/places.json. Points are in tiles, speeds in tiles per
/// second.
/// </summary>
sealed record Roads(Roads.Street car)
{
    /// <param name="stopsAt">The y coordinate, in tiles, at which drivers stop if they want to say something.</param>
    /// <param name="waitTime">How long they stop, in seconds.</param>
    /// <param name="carIntervalRange">The shortest and longest time between two cars, in seconds.</param>
    public sealed record Street(float[][] way, float stopsAt, float waitTime, float speed, float[] carIntervalRange);

    // The other vehicles in this part of the file, such as the ambulance. Without this property, they would cause an error as unknown fields.
    [JsonExtensionData] public Dictionary<string, JsonElement>? others { get; init; }

    public static Roads Read() => SitePlaces.Read<Roads>("vehicles");

    public static Vector3[] ToPoints(float[][] way) => VehicleController.ToPoints(way);
}
