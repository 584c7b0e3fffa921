using System.Runtime.Versioning;

namespace Wendmoor.Platform.Storage;

/// <summary>
/// Who may read a file, where the system keeps that with each one. Whoever knows the identity in a player's data can play the hospital in a town.
/// </summary>
public static class FileRights
{
    const UnixFileMode Owner = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    /// <summary>A folder into which nobody else can look.</summary>
    public static string OwnFolder(string path)
    {
        Directory.CreateDirectory(path);
        if (!OperatingSystem.IsWindows()) Keep(path, Owner | UnixFileMode.UserExecute);
        return path;
    }

    /// <summary>Leaves a file, and all whose names begin with its own, to its owner alone.</summary>
    internal static void Keep(string path)
    {
        if (OperatingSystem.IsWindows()) return;
        foreach (var file in Directory.GetFiles(Path.GetDirectoryName(path)!, Path.GetFileName(path) + "*"))
            Keep(file, Owner);
    }

    [UnsupportedOSPlatform("windows")]
    static void Keep(string path, UnixFileMode rights)
    {
        try { File.SetUnixFileMode(path, rights); }
        catch (Exception refusal) when (refusal is IOException or UnauthorizedAccessException)
        {
            // Some disks know no owners, and others may lend their files.
            Log.Info($"Others may be able to read {path}: {refusal.Message}");
        }
    }

    /// <summary>Begins an empty file that the same people may read as another one.</summary>
    /// <param name="like">Where it is missing, the owner alone may.</param>
    internal static void Make(string path, string like)
    {
        File.Delete(path);
        if (!OperatingSystem.IsWindows()) Make(path, File.Exists(like) ? File.GetUnixFileMode(like) : Owner);
    }

    [UnsupportedOSPlatform("windows")]
    static void Make(string path, UnixFileMode rights) =>
        new FileStream(path, new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write, UnixCreateMode = rights }).Dispose();
}
