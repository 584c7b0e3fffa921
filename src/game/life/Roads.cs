using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Wendmoor.Life;

/// <summary>Where cars drive: <c>vehicles</c> in content/map/places.json. Points are tiles, speeds tiles a second.</summary>
sealed record Roads(Roads.Street car)
{
    /// <param name="stopsAt">The y at which a driver who wants to say something stops.</param>
    /// <param name="waitTime">For so many seconds.</param>
    /// <param name="carIntervalRange">Seconds from one car to the next.</param>
    public sealed record Street(float[][] way, float stopsAt, float waitTime, float speed, float[] carIntervalRange);

    // Ambulance and courier belong to others.
    [JsonExtensionData] public Dictionary<string, JsonElement>? others { get; init; }

    public static Roads Read() => SitePlaces.Of<Roads>("vehicles");

    public static Vector3[] Points(float[][] way) => VehicleController.Points(way);
}
