namespace Wendmoor.Platform.Services;

/// <summary>Finds out whether another program is installed. This only works on Linux, where programs are listed in known folders.</summary>
public static class InstalledApps
{
    /// <param name="id">The name under which the system lists the program.</param>
    public static bool IsInstalled(string id)
    {
        if (!OperatingSystem.IsLinux() || Engine.Current.IsDeterministic) return false;
        var userFolder = Environment.GetEnvironmentVariable("XDG_DATA_HOME")
            ?? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".local/share");
        var systemFolders = Environment.GetEnvironmentVariable("XDG_DATA_DIRS") ?? "/usr/local/share:/usr/share";
        return systemFolders.Split(':').Prepend(userFolder).Any(folder => File.Exists(Path.Combine(folder, "applications", Path.GetFileName(id) + ".desktop")));
    }
}
