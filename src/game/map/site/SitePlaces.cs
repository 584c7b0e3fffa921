using System.Text.Json;

namespace Wendmoor.Map;

/// <summary>
/// Where people, vehicles and animals come, wait and go: <c>content/map/places.json</c>. Each feature reads its own part, with a
/// record of its own.
/// </summary>
public static class SitePlaces
{
    const string Hospital = "map/places.json";

    /// <summary>The same for the maternity ward.</summary>
    public const string Ward = "map/maternity-places.json";

    static readonly PerRun<Dictionary<string, Dictionary<string, JsonElement>>> files = new(() => []);

    /// <param name="file">That of another scene than the hospital.</param>
    public static T Of<T>(string part, string file = Hospital)
    {
        if (!files.Value.TryGetValue(file, out var parts)) files.Value[file] = parts = Content.Read<Dictionary<string, JsonElement>>(file);
        try
        {
            return (parts.TryGetValue(part, out var found) ? found.Deserialize<T>(Content.Strict) : default)
                ?? throw new JsonException("it is missing");
        }
        catch (JsonException exception) { throw new InvalidDataException($"content/{file}, \"{part}\": {exception.Message}", exception); }
    }
}
