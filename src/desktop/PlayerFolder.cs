using Wendmoor.Platform.Storage;

namespace Wendmoor.Desktop;

/// <summary>The folder in which the player's hospital, settings and reports are kept.</summary>
static class PlayerFolder
{
    public const string EnvironmentVariable = "WENDMOOR_DATA";

    const int NewHospitalBytes = 1 << 20;

    /// <summary>
    /// Returns the chosen folder. If none was chosen, the folder comes from <see cref="EnvironmentVariable"/>, or a default one is used. It is
    /// created if necessary.
    /// </summary>
    public static string Open(string? chosenPath)
    {
        if (string.IsNullOrWhiteSpace(chosenPath)) chosenPath = Environment.GetEnvironmentVariable(EnvironmentVariable);
        var path = Path.TrimEndingDirectorySeparator(Path.GetFullPath(string.IsNullOrWhiteSpace(chosenPath) ? GetDefaultPath() : chosenPath));
        Directory.CreateDirectory(path);
        // If the folder is a link, its target is used, because a second instance of the program finds the first one by this path.
        path = Directory.ResolveLinkTarget(path, returnFinalTarget: true)?.FullName ?? path;
        // If the folder is read-only or the disk has no space for a new hospital, this fails right away instead of at the first save.
        var testFile = Path.Combine(path, $"trial-{Environment.ProcessId}");
        try { File.WriteAllBytes(testFile, new byte[File.Exists(Path.Combine(path, PlayerData.FileName)) ? 0 : NewHospitalBytes]); }
        finally { File.Delete(testFile); }
        return path;
    }

    static string GetDefaultPath()
    {
        // On Linux this is $XDG_DATA_HOME or ~/.local/share, on macOS ~/Library/Application Support, on Windows AppData\Local.
        var data = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        return data.Length > 0 ? Path.Combine(data, "Wendmoor") : Path.Combine(AppContext.BaseDirectory, "data");
    }
}
