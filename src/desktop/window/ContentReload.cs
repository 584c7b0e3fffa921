using System.Text.Json;
using Wendmoor.Backend;
using Wendmoor.Balance;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// Lets somebody edit the game's data files while the game is running. F5 saves the hospital and restarts the game in the same window, so that
/// nothing remains of the old data.
/// </summary>
static class ContentReload
{
    public const Key ReloadKey = Key.F5;

    public static bool IsEnabled { get; private set; }

    /// <param name="folder">A folder like the project's "content". If null, the program uses its own copy of that folder.</param>
    /// <returns>A message that says what is wrong with the folder; null if nothing is.</returns>
    public static string? Enable(string? folder)
    {
        if (folder is null) return null;
        if (!File.Exists(Path.Combine(folder, "texts", "en.json")))
            return $"--content {folder}: there is no texts/en.json in it; use the project's folder \"content\".";
        Content.Folder = Path.GetFullPath(folder);
        IsEnabled = true;
        return null;
    }

    /// <summary>
    /// Whether all data files can be read. This is checked before the game restarts, because a file that is only half written would end the
    /// program.
    /// </summary>
    public static bool CanReadAllFiles()
    {
        try
        {
            foreach (var file in Directory.EnumerateFiles(Content.Folder, "*.json", SearchOption.AllDirectories))
                Content.Read<JsonElement>(Path.GetRelativePath(Content.Folder, file));
            _ = new GameData();
            Content.Read<BackendSettings>("services/backend.json");
            return true;
        }
        catch (InvalidDataException exception)
        {
            Log.Warning($"{exception.Message}\nThe hospital continues with the previous data.");
            return false;
        }
    }
}
