namespace Wendmoor.Platform.Storage;

/// <summary>
/// Who may read a file, where the system keeps that with each one. Whoever knows the identity in a player's data can play the hospital in a town.
/// </summary>
static class FileRights
{
    const UnixFileMode Owner = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    /// <summary>Leaves a file, and all whose names begin with its own, to its owner alone.</summary>
    public static void Keep(string path)
    {
        if (OperatingSystem.IsWindows()) return;
        foreach (var file in Directory.GetFiles(Path.GetDirectoryName(path)!, Path.GetFileName(path) + "*"))
            try { File.SetUnixFileMode(file, Owner); }
            catch (Exception refusal) when (refusal is IOException or UnauthorizedAccessException)
            {
                // Some disks know no owners, and others may lend their files.
                Log.Info($"Others may be able to read {file}: {refusal.Message}");
            }
    }

    /// <summary>Begins an empty file that the same people may read as another one.</summary>
    /// <param name="like">Where it is missing, the owner alone may.</param>
    public static void Make(string path, string like)
    {
        File.Delete(path);
        if (!OperatingSystem.IsWindows()) Make(path, File.Exists(like) ? File.GetUnixFileMode(like) : Owner);
    }

    [System.Runtime.Versioning.UnsupportedOSPlatform("windows")]
    static void Make(string path, UnixFileMode rights) =>
        new FileStream(path, new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write, UnixCreateMode = rights }).Dispose();
}
