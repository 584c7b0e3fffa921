using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Wendmoor.Platform.Storage;

/// <summary>
/// Brings what can still be read of a damaged data file into a new one: a hospital may lie beside the damage. What can't be read
/// comes from a copy: without a cloud both records of the hospital lie in the one file.
/// </summary>
static partial class Salvage
{
    const string Copied = ".copy", Unfinished = ".unfinished", Mended = ".mended", Tried = ".tried";
    static readonly string[] Parts = ["", "-wal", "-shm"];

    /// <summary>A new player: there is neither the file nor anything of which it could be made.</summary>
    public static bool IsNew(string path) => !File.Exists(path) && !File.Exists(path + Mended) && !File.Exists(path + Copied);

    /// <returns>False for a file that is gone, while there is a copy; a new player has neither.</returns>
    public static bool Finds(string path)
    {
        // A kill came when the damaged file was moved away and the mended one not yet in its place.
        if (!File.Exists(path) && File.Exists(path + Mended)) PutMended(path);
        // One of a single byte passes for empty too.
        return new FileInfo(path) is { Exists: true, Length: > 1 } || !File.Exists(path + Copied);
    }

    /// <returns>Where the damaged file is now.</returns>
    public static string Mend(string path)
    {
        Delete(path + Unfinished);
        FileRights.Make(path + Unfinished, like: File.Exists(path) ? path : path + Copied);
        var saved = 0;
        using (var fresh = DataFile.Open(path + Unfinished))
        {
            // The first to tell of an entry holds. The damaged file is newer, but not where it tells nonsense; and nonsense is better
            // than nothing, which would pass for a new player.
            using var damaged = OpenDamaged(path);
            using var copy = OpenDamaged(path + Copied);
            foreach (var onlyWhole in (bool[])[true, false])
                foreach (var source in (SqliteConnection?[])[damaged, copy])
                    saved += Rows(source, copy, fresh, onlyWhole);
            // At its end it would keep from us that the disk is full, and leave in a second file what is missing here.
            fresh.Run("PRAGMA wal_checkpoint(TRUNCATE)");
        }
        // Whatever bears that name is whole: after a kill it takes the damaged one's place.
        Delete(path + Mended);
        File.Move(path + Unfinished, path + Mended);
        foreach (var source in (string[])[path, path + Copied]) Delete(source + Tried);
        var aside = PutMended(path);
        Log.Warning($"The player's data in {path} is damaged; what is left of it is kept as {aside}. "
            + $"The game goes on with the {saved} entries that it and its copy still tell.");
        return aside;
    }

    static void Delete(string path)
    {
        foreach (var end in Parts) File.Delete(path + end);
    }

    static string PutMended(string path)
    {
        var aside = $"{path}.unreadable-{DateTime.UtcNow.ToString("yyyyMMddHHmmssfff", CultureInfo.InvariantCulture)}";
        foreach (var end in Parts)
            if (File.Exists(path + end)) File.Move(path + end, aside + end);
        File.Move(path + Mended, path);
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

    /// <summary>What the last copy tells whole, and the file no longer, stays in the copy.</summary>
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

    /// <summary>What the copy has of a preference; null for nothing.</summary>
    public static string? InCopy(string path, string preference)
    {
        using var copy = Open(path + Copied);
        return copy is null ? null : All(copy, "SELECT value FROM preference WHERE key=$0", 1, preference).FirstOrDefault()?[0] as string;
    }
}
