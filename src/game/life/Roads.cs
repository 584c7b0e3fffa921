using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Wendmoor.Life;

/// <summary>Where cars and the courier drive: <c>vehicles</c> in content/map/places.json. Points are tiles, speeds tiles a second.</summary>
sealed record Roads(Roads.Street car, Roads.Delivery courier)
{
    /// <param name="stopsAt">The y at which a driver who wants to say something stops.</param>
    /// <param name="waitTime">For so many seconds.</param>
    /// <param name="carIntervalRange">Seconds from one car to the next.</param>
    public sealed record Street(float[][] way, float stopsAt, float waitTime, float speed, float[] carIntervalRange);

    /// <param name="way">To where it unloads.</param>
    /// <param name="wayOn">From there out of sight.</param>
    /// <param name="interval">Seconds from one delivery to the next.</param>
    /// <param name="door">Where the courier gets out.</param>
    /// <param name="bringsTo">Where parcels are handed over.</param>
    public sealed record Delivery(float[][] way, float[][] wayOn, float speed, float[] interval, Vector2i door, Vector2i bringsTo);

    // The ambulance belongs to the ward.
    [JsonExtensionData] public Dictionary<string, JsonElement>? others { get; init; }

    public static Roads Read() => SitePlaces.Of<Roads>("vehicles");

    public static Vector3[] Points(float[][] way) => [.. way.Select(static point => new Vector3(point[0], 0, point[1]))];
}
