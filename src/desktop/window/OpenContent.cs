using System.Text.Json;
using Wendmoor.Balance;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// Data files on which somebody is working while the game runs. F5 saves the hospital and builds it again in the same window, with a complete
/// restart, so that nothing is left of what the old files said.
/// </summary>
static class OpenContent
{
    public const Key ReloadKey = Key.F5;

    public static bool IsOpen { get; private set; }

    /// <param name="folder">A folder like the project's "content". If null, the program uses its own copy.</param>
    /// <returns>What is wrong with the folder, or null.</returns>
    public static string? Open(string? folder)
    {
        if (folder is null) return null;
        if (!File.Exists(Path.Combine(folder, "texts", "en.json")))
            return $"--content {folder}: there is no texts/en.json in it; use the project's folder \"content\".";
        Content.Folder = Path.GetFullPath(folder);
        IsOpen = true;
        return null;
    }

    /// <summary>Whether the files can be read. A file that is only half written must not end the game that somebody is looking at.</summary>
    public static bool IsReadable()
    {
        try
        {
            foreach (var file in Directory.EnumerateFiles(Content.Folder, "*.json", SearchOption.AllDirectories))
                Content.Read<JsonElement>(Path.GetRelativePath(Content.Folder, file));
            _ = new GameData();
            return true;
        }
        catch (InvalidDataException problem)
        {
            Log.Warning($"{problem.Message}\nThe hospital continues with the previous data.");
            return false;
        }
    }
}
