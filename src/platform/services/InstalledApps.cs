namespace Wendmoor.Platform.Services;

/// <summary>Tells which other programs the player has, as far as the system reports this without being searched.</summary>
public static class InstalledApps
{
    /// <param name="id">The name under which the system lists it.</param>
    public static bool Has(string id)
    {
        if (!OperatingSystem.IsLinux() || Engine.Current.RepeatsExactly) return false;
        var own = Environment.GetEnvironmentVariable("XDG_DATA_HOME")
            ?? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".local/share");
        var all = Environment.GetEnvironmentVariable("XDG_DATA_DIRS") ?? "/usr/local/share:/usr/share";
        return all.Split(':').Prepend(own).Any(folder => File.Exists(Path.Combine(folder, "applications", Path.GetFileName(id) + ".desktop")));
    }
}
