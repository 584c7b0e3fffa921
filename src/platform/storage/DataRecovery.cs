using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Wendmoor.Platform.Storage;

/// <summary>Makes backup copies of the data file, and restores a damaged or missing file from its own readable parts and the last copy.</summary>
static partial class DataRecovery
{
    const string BackupSuffix = ".copy", UnfinishedSuffix = ".unfinished", RepairedSuffix = ".mended", ScratchSuffix = ".tried";

    // The suffixes of the files that SQLite keeps beside the data file. The empty one stands for the data file itself. Only earlier versions of
    // the game used the last two.
    static readonly string[] FileSuffixes = ["", "-journal", "-wal", "-shm"];

    /// <summary>Whether there is neither a data file nor anything from which it could be restored, as is the case for a new player.</summary>
    public static bool HasNoData(string path) => !File.Exists(path) && !File.Exists(path + RepairedSuffix) && !File.Exists(path + BackupSuffix);

    /// <returns>False if the data file is missing or empty and first has to be restored from the backup copy.</returns>
    public static bool CanOpenWithoutRepair(string path)
    {
        // If there is a mended file but no data file, the program was killed while it was replacing the damaged file, so finish that now.
        if (!File.Exists(path) && File.Exists(path + RepairedSuffix)) InstallRepairedFile(path);
        return HasContents(path) || !File.Exists(path + BackupSuffix);
    }

    // On some systems, SQLite treats a file of a single byte as empty.
    public static bool HasContents(string path) => new FileInfo(path) is { Exists: true, Length: > 1 };

    /// <returns>The path to which any damaged file has been moved.</returns>
    public static string Repair(string path)
    {
        Delete(path + UnfinishedSuffix);
        FilePermissions.CreateEmpty(path + UnfinishedSuffix, templatePath: File.Exists(path) ? path : path + BackupSuffix);
        var savedCount = 0;
        using (var repaired = DataFile.Open(path + UnfinishedSuffix))
        {
            // Each entry is taken from the damaged file if it is intact there, because that file is newer, or else from the backup copy. If it is
            // intact in neither, a damaged entry is used, because without any entries the game would treat the player as new.
            using var damaged = OpenScratchCopy(path);
            using var backup = OpenScratchCopy(path + BackupSuffix);
            foreach (var onlyIntact in (bool[])[true, false])
                foreach (var source in (SqliteConnection?[])[damaged, backup])
                    savedCount += CopyRows(source, backup, repaired, onlyIntact);
        }
        // A ".mended" file is always complete. If the program is killed after the damaged file has been moved away, the ".mended" file takes its
        // place at the next start.
        Delete(path + RepairedSuffix);
        File.Move(path + UnfinishedSuffix, path + RepairedSuffix);
        // SQLite leaves an empty journal beside the unfinished file.
        foreach (var leftoverPath in (string[])[path + UnfinishedSuffix, path + ScratchSuffix, path + BackupSuffix + ScratchSuffix]) Delete(leftoverPath);
        var damagedPath = InstallRepairedFile(path);
        Log.Warning($"The player's data in {path} is damaged. The damaged file is kept as {damagedPath}. "
            + $"The game continues with the {savedCount} entries that could be read from it and from its copy.");
        return damagedPath;
    }

    static void Delete(string path)
    {
        foreach (var suffix in FileSuffixes) File.Delete(path + suffix);
    }

    static string InstallRepairedFile(string path)
    {
        var damagedPath = MoveAside(path, "unreadable");
        File.Move(path + RepairedSuffix, path);
        return damagedPath;
    }

    /// <summary>
    /// Renames the file at this path, and the logs that SQLite keeps beside it, which would damage a new file that is moved to the same path.
    /// </summary>
    /// <param name="reason">A word that becomes part of the new name, such as "replaced".</param>
    public static string MoveAside(string path, string reason)
    {
        var newPath = $"{path}.{reason}-{DateTime.UtcNow.ToString("yyyyMMddHHmmssfff", CultureInfo.InvariantCulture)}";
        foreach (var suffix in FileSuffixes)
            if (File.Exists(path + suffix)) File.Move(path + suffix, newPath + suffix);
        return newPath;
    }

    // The backup copy -----------------------------------------------------------------------------------------------------

    /// <param name="source">The contents of the data file.</param>
    public static void BackUp(SqliteConnection source, string path)
    {
        var unfinishedPath = path + BackupSuffix + ".new";
        FilePermissions.CreateEmpty(unfinishedPath, templatePath: path);
        source.Execute("VACUUM INTO $0", unfinishedPath);
        using (var previousBackup = Open(path + BackupSuffix))
            if (previousBackup is not null) RestoreDamagedEntries(previousBackup, unfinishedPath);
        File.Move(unfinishedPath, path + BackupSuffix, overwrite: true);
    }

    /// <summary>Replaces damaged entries in the new copy with those from the previous copy, if they are intact there.</summary>
    static void RestoreDamagedEntries(SqliteConnection previousBackup, string newBackupPath)
    {
        using var newBackup = Open(newBackupPath);
        if (newBackup is null) return;
        foreach (var (table, columns, keys) in ((string, int, string)[])[("preference", 2, "key=$0"), ("item", 4, "tab=$0 AND hash=$1 AND range=$2")])
            foreach (var old in ReadRows(previousBackup, $"SELECT * FROM {table}", columns).Where(static row => row.All(IsIntact)))
                if (ReadRows(newBackup, $"SELECT * FROM {table} WHERE {keys}", columns, old[..^1]).FirstOrDefault() is { } currentRow
                    && (!currentRow.All(IsIntact) || IsSavedHospital(old[^1]) && !IsSavedHospital(currentRow[^1])))
                    Insert(newBackup, "REPLACE", table, old);
    }

    /// <summary>Returns a text from the preferences in the backup copy; null if it isn't there.</summary>
    public static string? ReadFromBackup(string path, string preference)
    {
        using var backup = Open(path + BackupSuffix);
        return backup is null ? null : ReadRows(backup, "SELECT value FROM preference WHERE key=$0", 1, preference).FirstOrDefault()?[0] as string;
    }
}
