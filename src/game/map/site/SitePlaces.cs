using System.Text.Json;

namespace Wendmoor.Map;

/// <summary>
/// Where people, vehicles and animals come, wait and go: <c>content/map/places.json</c>. Each feature reads its own part, with a
/// record of its own.
/// </summary>
public static class SitePlaces
{
    const string File = "map/places.json";

    static readonly PerRun<Dictionary<string, JsonElement>> parts = new(() => Content.Read<Dictionary<string, JsonElement>>(File));

    public static T Of<T>(string part)
    {
        try
        {
            return (parts.Value.TryGetValue(part, out var found) ? found.Deserialize<T>(Content.Strict) : default)
                ?? throw new JsonException("it is missing");
        }
        catch (JsonException exception) { throw new InvalidDataException($"content/{File}, \"{part}\": {exception.Message}", exception); }
    }
}
