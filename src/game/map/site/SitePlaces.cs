using System.Text.Json;

namespace Wendmoor.Map;

/// <summary>
/// Places on a site, such as where people arrive and wait. The hospital and the maternity ward have a file each, from which features read their
/// own parts.
/// </summary>
public static class SitePlaces
{
    const string HospitalFile = "map/places.json";

    public const string MaternityFile = "map/maternity-places.json";

    static readonly PerRun<Dictionary<string, Dictionary<string, JsonElement>>> files = new(() => []);

    public static T Read<T>(string part, string file = HospitalFile)
    {
        if (!files.Value.TryGetValue(file, out var parts)) files.Value[file] = parts = Content.Read<Dictionary<string, JsonElement>>(file);
        try
        {
            return (parts.TryGetValue(part, out var found) ? found.Deserialize<T>(Content.JsonOptions) : default)
                ?? throw new JsonException("it is missing");
        }
        catch (JsonException exception) { throw new InvalidDataException($"content/{file}, \"{part}\": {exception.Message}", exception); }
    }
}
