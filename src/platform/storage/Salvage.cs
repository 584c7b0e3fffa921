using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Wendmoor.Platform.Storage;

/// <summary>Saves what can still be read of a damaged data file into a new one, and takes the rest from the last copy.</summary>
static partial class Salvage
{
    const string Copied = ".copy", Unfinished = ".unfinished", Mended = ".mended", Tried = ".tried";

    // Earlier versions of the game used the last two of these.
    static readonly string[] Parts = ["", "-journal", "-wal", "-shm"];

    /// <summary>Whether there is neither a data file nor anything from which it could be restored, as is the case for a new player.</summary>
    public static bool IsNew(string path) => !File.Exists(path) && !File.Exists(path + Mended) && !File.Exists(path + Copied);

    /// <returns>False if the data file is missing or empty but there is a copy to restore it from; otherwise true.</returns>
    public static bool Finds(string path)
    {
        // If only the mended file exists, the program was killed while it was replacing the damaged file, so finish that now.
        if (!File.Exists(path) && File.Exists(path + Mended)) PutMended(path);
        // A file of a single byte counts as empty too.
        return new FileInfo(path) is { Exists: true, Length: > 1 } || !File.Exists(path + Copied);
    }

    /// <returns>The path to which the damaged file has been moved.</returns>
    public static string Mend(string path)
    {
        Delete(path + Unfinished);
        FileRights.Make(path + Unfinished, like: File.Exists(path) ? path : path + Copied);
        var saved = 0;
        using (var fresh = DataFile.Open(path + Unfinished))
        {
            // Each entry is taken from the first source that has it: intact from the damaged file, which is newer, then intact from the backup copy,
            // then damaged from either. Even a damaged entry is better than none, because without any, the game would treat the player as new.
            using var damaged = OpenDamaged(path);
            using var copy = OpenDamaged(path + Copied);
            foreach (var onlyWhole in (bool[])[true, false])
                foreach (var source in (SqliteConnection?[])[damaged, copy])
                    saved += Rows(source, copy, fresh, onlyWhole);
        }
        // A file with the ending ".mended" is always complete. If the program is killed after the damaged file has been moved away, this file
        // takes its place at the next start.
        Delete(path + Mended);
        File.Move(path + Unfinished, path + Mended);
        // SQLite leaves an empty journal beside the unfinished file.
        foreach (var rest in (string[])[path + Unfinished, path + Tried, path + Copied + Tried]) Delete(rest);
        var aside = PutMended(path);
        Log.Warning($"The player's data in {path} is damaged. The damaged file is kept as {aside}. "
            + $"The game continues with the {saved} entries that could be read from it and from its copy.");
        return aside;
    }

    static void Delete(string path)
    {
        foreach (var end in Parts) File.Delete(path + end);
    }

    static string PutMended(string path)
    {
        var aside = SetAside(path, "unreadable");
        File.Move(path + Mended, path);
        return aside;
    }

    /// <summary>
    /// Renames the file at this path, and the logs that SQLite keeps beside it, which would damage a new file that is moved to the same path.
    /// </summary>
    /// <param name="why">A word for the new name.</param>
    /// <returns>The new path.</returns>
    public static string SetAside(string path, string why)
    {
        var aside = $"{path}.{why}-{DateTime.UtcNow.ToString("yyyyMMddHHmmssfff", CultureInfo.InvariantCulture)}";
        foreach (var end in Parts)
            if (File.Exists(path + end)) File.Move(path + end, aside + end);
        return aside;
    }

    // The copy ------------------------------------------------------------------------------------------------------------

    public static void KeepCopy(string path)
    {
        var unfinished = path + Copied + ".new";
        FileRights.Make(unfinished, like: path);
        using (var reader = DataFile.Open(path)) reader.Run("VACUUM INTO $0", unfinished);
        using (var last = Open(path + Copied))
            if (last is not null) TakeOver(last, unfinished);
        File.Move(unfinished, path + Copied, overwrite: true);
    }

    /// <summary>Replaces damaged entries in the new copy with those from the previous copy, if they are intact there.</summary>
    static void TakeOver(SqliteConnection last, string unfinished)
    {
        using var copy = Open(unfinished);
        if (copy is null) return;
        foreach (var (table, columns, keys) in ((string, int, string)[])[("preference", 2, "key=$0"), ("item", 4, "tab=$0 AND hash=$1 AND range=$2")])
            foreach (var old in All(last, $"SELECT * FROM {table}", columns).Where(static row => row.All(IsWhole)))
                if (All(copy, $"SELECT * FROM {table} WHERE {keys}", columns, old[..^1]).FirstOrDefault() is { } now
                    && (!now.All(IsWhole) || IsPacked(old[^1]) && !IsPacked(now[^1])))
                    Insert(copy, "REPLACE", table, old);
    }

    /// <summary>Returns a text from the preferences in the copy; null if it isn't there.</summary>
    public static string? InCopy(string path, string preference)
    {
        using var copy = Open(path + Copied);
        return copy is null ? null : All(copy, "SELECT value FROM preference WHERE key=$0", 1, preference).FirstOrDefault()?[0] as string;
    }
}
