using System.Text.Json;

namespace Wendmoor.Map;

/// <summary>
/// Places on the site, such as where people arrive and wait, from <c>content/map/places.json</c>. Each feature reads its own part of the file.
/// </summary>
public static class SitePlaces
{
    const string Hospital = "map/places.json";

    /// <summary>The file with the places of the maternity ward.</summary>
    public const string Ward = "map/maternity-places.json";

    static readonly PerRun<Dictionary<string, Dictionary<string, JsonElement>>> files = new(() => []);

    /// <param name="file">The file to read. The default is the hospital's <c>map/places.json</c>.</param>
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
