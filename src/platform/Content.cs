using System.Text.Json;
using System.Text.Json.Serialization;

namespace Wendmoor.Platform;

/// <summary>
/// Reads the game's data files from the folder "content". A misspelt or repeated field causes an error, because the game would otherwise silently
/// use another value.
/// </summary>
public static class Content
{
    public static readonly JsonSerializerOptions JsonOptions = new()
    {
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        AllowDuplicateProperties = false,
        RespectNullableAnnotations = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        IncludeFields = true,
        PropertyNameCaseInsensitive = true,
        Converters = { new JsonStringEnumConverter(null, allowIntegerValues: false) },
    };

    static readonly string shippedFolder = FindFolder();

    /// <summary>The full path of the folder "content". Change it only before the first engine starts.</summary>
    public static string Folder { get; set; } = shippedFolder;

    /// <summary>Whether the files are those that come with the program. Otherwise, somebody has named another folder.</summary>
    public static bool IsShipped => Folder == shippedFolder;

    // In a macOS bundle, the program and its data files are in different folders.
    static string FindFolder()
    {
        var usual = Path.Combine(AppContext.BaseDirectory, "content");
        var inBundle = Path.Combine(AppContext.BaseDirectory, "..", "Resources", "content");
        return !Directory.Exists(usual) && Directory.Exists(inBundle) ? inBundle : usual;
    }

    /// <summary>
    /// Returns whether an exception has to end the program. This is only the case for serious errors while a scene is loading, such as damaged
    /// game files, because the hospital would never appear. Once a scene is complete, the player can go on without the part that failed.
    /// </summary>
    public static bool MustEndProgram(Exception exception)
    {
        for (var cause = exception; cause is not null; cause = cause.InnerException)
            if (cause is InvalidDataException or Storage.DataUnavailableException or BrokenSceneException) return !Engine.Current.Scenes.IsLoaded;
        return false;
    }

    public static bool FileExists(string file) => File.Exists(Path.Combine(Folder, file));

    /// <param name="file">The path of the file in the folder "content", such as "map/hospital.json".</param>
    public static T Read<T>(string file)
    {
        try
        {
            using var stream = File.OpenRead(Path.Combine(Folder, file));
            return JsonSerializer.Deserialize<T>(stream, JsonOptions) ?? throw new JsonException("the file contains nothing but null");
        }
        catch (Exception exception) when (exception is JsonException or IOException)
        {
            throw new InvalidDataException($"content/{file}: {exception.Message}", exception);
        }
    }
}
