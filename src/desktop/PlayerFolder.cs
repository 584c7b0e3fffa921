using Wendmoor.Platform.Storage;

namespace Wendmoor.Desktop;

/// <summary>Where the player's hospital, settings and reports are kept.</summary>
static class PlayerFolder
{
    public const string Variable = "WENDMOOR_DATA";

    const int RoomForNew = 1 << 20;

    /// <summary>The chosen folder, or else the platform's usual place; it exists afterwards.</summary>
    public static string Open(string? chosen)
    {
        if (string.IsNullOrWhiteSpace(chosen)) chosen = Environment.GetEnvironmentVariable(Variable);
        var path = Path.TrimEndingDirectorySeparator(Path.GetFullPath(string.IsNullOrWhiteSpace(chosen) ? Usual() : chosen));
        Directory.CreateDirectory(path);
        // One folder has one name, or a second start would not find the first.
        path = Directory.ResolveLinkTarget(path, returnFinalTarget: true)?.FullName ?? path;
        // A folder that can only be read shows it now and not at the first save, and so does a disk without room for a new hospital.
        var trial = Path.Combine(path, $"trial-{Environment.ProcessId}");
        try { File.WriteAllBytes(trial, new byte[File.Exists(Path.Combine(path, PlayerData.FileName)) ? 0 : RoomForNew]); }
        finally { File.Delete(trial); }
        return path;
    }

    static string Usual()
    {
        // On Linux this is $XDG_DATA_HOME or ~/.local/share, on macOS ~/Library/Application Support, on Windows AppData\Local.
        var data = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        return data.Length > 0 ? Path.Combine(data, "Wendmoor") : Path.Combine(AppContext.BaseDirectory, "data");
    }
}
