using System.Runtime.Versioning;

namespace Wendmoor.Platform.Storage;

/// <summary>
/// On systems with Unix file permissions, restricts who can read the player's files, because they contain the player's identity. If hospitals are
/// stored in the cloud, anyone who knows this identity can play as that player.
/// </summary>
public static class FilePermissions
{
    const UnixFileMode OwnerReadWrite = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    /// <summary>Creates a folder if it doesn't exist yet. Except on Windows, only its owner can look into it, if the file system supports this.</summary>
    public static string CreatePrivateFolder(string path)
    {
        Directory.CreateDirectory(path);
        if (!OperatingSystem.IsWindows()) MakePrivate(path, OwnerReadWrite | UnixFileMode.UserExecute);
        return path;
    }

    /// <summary>
    /// Lets only the owner read and write this file and related ones whose names begin with its name, such as "player.db-journal". Does nothing
    /// on Windows.
    /// </summary>
    internal static void MakePrivate(string path)
    {
        if (OperatingSystem.IsWindows()) return;
        foreach (var file in Directory.GetFiles(Path.GetDirectoryName(path)!, Path.GetFileName(path) + "*"))
            MakePrivate(file, OwnerReadWrite);
    }

    [UnsupportedOSPlatform("windows")]
    static void MakePrivate(string path, UnixFileMode rights)
    {
        try { File.SetUnixFileMode(path, rights); }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // The game continues all the same, because some file systems don't store permissions, and on others only the file's owner can change them.
            Log.Info($"Others may be able to read {path}: {exception.Message}");
        }
    }

    /// <summary>Replaces a file with an empty one that has the same permissions as another file. On Windows, this only deletes the old file.</summary>
    /// <param name="templatePath">The file whose permissions are copied. If it doesn't exist, only the owner can read and write the new file.</param>
    internal static void CreateEmpty(string path, string templatePath)
    {
        File.Delete(path);
        if (!OperatingSystem.IsWindows()) CreateEmpty(path, File.Exists(templatePath) ? File.GetUnixFileMode(templatePath) : OwnerReadWrite);
    }

    [UnsupportedOSPlatform("windows")]
    static void CreateEmpty(string path, UnixFileMode rights) =>
        new FileStream(path, new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write, UnixCreateMode = rights }).Dispose();
}
