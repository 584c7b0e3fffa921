using System.Text.Json;
using System.Text.Json.Serialization;

namespace Wendmoor.Desktop.Window;

/// <summary>The state of the window, such as its size and position. It is stored in the player's data folder and restored at the next start.</summary>
sealed record WindowPlacement
{
    public int Width { get; init; } = 1280;
    public int Height { get; init; } = 720;
    public int? X { get; init; }
    public int? Y { get; init; }
    public bool Maximised { get; init; }
    public bool FullScreen { get; init; }

    /// <summary>The index in Daytime.All of the sky that the window shows when it opens.</summary>
    public int Sky { get; init; }

    /// <summary>Whether <see cref="Read"/> has found no stored state.</summary>
    [JsonIgnore]
    public bool IsFirst { get; private init; }

    static string GetPath(string folder) => Path.Combine(folder, "window.json");

    public static WindowPlacement Read(string folder)
    {
        try
        {
            var placement = JsonSerializer.Deserialize<WindowPlacement>(System.IO.File.ReadAllBytes(GetPath(folder))) ?? new();
            // An extreme size could crash the graphics driver.
            return placement is { Width: >= 200 and <= 16000, Height: >= 150 and <= 16000 } ? placement : new();
        }
        catch (FileNotFoundException) { return new() { IsFirst = true }; }
        catch (Exception exception) when (exception is IOException or JsonException or UnauthorizedAccessException)
        {
            Log.Warning($"The window's last position can't be read, so it opens in the usual place: {exception.Message}");
            return new();
        }
    }

    public void Write(string folder)
    {
        try { System.IO.File.WriteAllBytes(GetPath(folder), JsonSerializer.SerializeToUtf8Bytes(this)); }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The window's position can't be saved: {exception.Message}");
        }
    }
}
