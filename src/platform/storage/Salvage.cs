using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Wendmoor.Platform.Storage;

/// <summary>
/// Brings what can still be read of a damaged data file into a new one: a hospital may lie beside the damage. What can't be read
/// comes from a copy: without a cloud both records of the hospital lie in the one file.
/// </summary>
static class Salvage
{
    const string Copied = ".copy", Mended = ".mended";
    static readonly string[] Parts = ["", "-wal", "-shm"];

    // Where keys are unique, from both ends towards the damage.
    static readonly (string Table, int Columns, string[] Orders)[] Tables =
    [
        ("preference", 2, ["key ASC", "key DESC"]),
        ("item", 4, ["rowid ASC", "rowid DESC"]),
        ("kept", 5, ["rowid ASC"]),
    ];

    /// <returns>False for a file that is gone, while there is a copy; a new player has neither.</returns>
    public static bool Finds(string path)
    {
        // A kill came when the damaged file was moved away and the mended one not yet in its place.
        if (!File.Exists(path) && File.Exists(path + Mended)) PutMended(path);
        return new FileInfo(path) is { Exists: true, Length: > 0 } || !File.Exists(path + Copied);
    }

    /// <returns>Where the damaged file is now.</returns>
    public static string Mend(string path)
    {
        foreach (var end in Parts) File.Delete(path + Mended + end);
        var saved = 0;
        using (var fresh = DataFile.Open(path + Mended))
            // The first to tell of an entry holds. The damaged file is newer, but not where it tells nonsense; and nonsense is better
            // than nothing, which would pass for a new player.
            foreach (var onlyWhole in (bool[])[true, false])
                foreach (var source in (string[])[path, path + Copied])
                    saved += Rows(source, fresh, onlyWhole);
        var aside = PutMended(path);
        Log.Warning($"The player's data in {path} is damaged; what is left of it is kept as {aside}. "
            + $"The game goes on with the {saved} entries that it and its copy still tell.");
        return aside;
    }

    static string PutMended(string path)
    {
        var aside = $"{path}.unreadable-{DateTime.UtcNow.ToString("yyyyMMddHHmmssfff", CultureInfo.InvariantCulture)}";
        foreach (var end in Parts)
            if (File.Exists(path + end)) File.Move(path + end, aside + end);
        File.Move(path + Mended, path);
        return aside;
    }

    public static void KeepCopy(string path)
    {
        var unfinished = path + Copied + ".new";
        File.Delete(unfinished);
        using (var reader = DataFile.Open(path)) reader.Run("VACUUM INTO $0", unfinished);
        File.Move(unfinished, path + Copied, overwrite: true);
    }

    static int Rows(string from, SqliteConnection to, bool onlyWhole)
    {
        var count = 0;
        using var damaged =
            new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = from, Mode = SqliteOpenMode.ReadWrite, Pooling = false }.ToString());
        try { damaged.Open(); }
        catch (SqliteException) { return 0; }
        using var whole = to.BeginTransaction();
        foreach (var (table, columns, orders) in Tables)
            foreach (var order in orders)
                count += Copy(damaged, to, table, columns, order, onlyWhole);
        whole.Commit();
        return count;
    }

    static int Copy(SqliteConnection damaged, SqliteConnection to, string table, int columns, string order, bool onlyWhole)
    {
        var count = 0;
        var values = new object[columns];
        var places = string.Join(", ", Enumerable.Range(0, columns).Select(i => "$" + i));
        try
        {
            using var command = damaged.Command($"SELECT * FROM {table} ORDER BY {order}");
            using var rows = command.ExecuteReader();
            while (rows.Read())
            {
                rows.GetValues(values);
                if (onlyWhole && !values.All(IsWhole)) continue;
                using var insert = to.Command($"INSERT OR IGNORE INTO {table} VALUES({places})", values);
                count += insert.ExecuteNonQuery();
            }
        }
        catch (SqliteException)
        {
            // Here lies the damage, or the table is gone.
        }
        return count;
    }

    static bool IsWhole(object value) => value switch
    {
        // Neither is ever written, and both come of bytes that are no text.
        string text => !text.AsSpan().ContainsAny('\0', '\uFFFD'),
        byte[] body => ItemJson.TryRead(body, out _, out _),
        _ => true,
    };
}
