using System.Text.Json;
using Microsoft.Data.Sqlite;

namespace Wendmoor.Platform.Storage;

// Copies whatever can still be read from a damaged file.
static partial class DataRecovery
{
    /// <summary>
    /// PageSize is the size of a database page in bytes. PageCountOffset is the offset in the file's header at which the number of pages is stored.
    /// If that number is 0, SQLite works it out from the length of the file.
    /// </summary>
    const int PageSize = 4096, PageCountOffset = 28;

    /// <summary>The maximum number of rows to look up one at a time between two damaged parts of the file.</summary>
    const int MaxRowsTried = 100_000;

    // Reading a table stops at the first damaged part of the file, so each table is read from both ends.
    static readonly (string Table, int Columns, string[] Orders)[] Tables =
    [
        ("preference", 2, ["key ASC", "key DESC"]),
        ("item", 4, ["rowid ASC", "rowid DESC"]),
        ("kept", 5, ["rowid ASC", "rowid DESC"]),
    ];

    /// <summary>
    /// Opens a duplicate of the file, because SQLite may change a file even while only reading it. Returns null if the file is missing or
    /// unreadable.
    /// </summary>
    static SqliteConnection? OpenScratchCopy(string path)
    {
        if (!File.Exists(path)) return null;
        var scratchPath = path + ScratchSuffix;
        CopyTo(scratchPath);
        if (Open(scratchPath) is { } readable) return readable;
        // The file can't be opened, so its first page is replaced with that of a new data file. This page says where each table begins, which is
        // the same in every data file.
        Delete(scratchPath);
        DataFile.Open(scratchPath).Dispose();
        var firstPage = File.ReadAllBytes(scratchPath)[..PageSize];
        firstPage.AsSpan(PageCountOffset, sizeof(int)).Clear();
        CopyTo(scratchPath);
        using (var file = File.OpenWrite(scratchPath)) file.Write(firstPage);
        return Open(scratchPath);

        void CopyTo(string scratchPath)
        {
            Delete(scratchPath);
            foreach (var suffix in FileSuffixes[..3])
                if (File.Exists(path + suffix)) File.Copy(path + suffix, scratchPath + suffix);
        }
    }

    static SqliteConnection? Open(string path)
    {
        if (!File.Exists(path)) return null;
        var connection =
            new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Mode = SqliteOpenMode.ReadWrite, Pooling = false }.ToString());
        try
        {
            connection.Open();
            // Without this setting, nothing at all can be read from a file that is shorter than it should be.
            connection.Execute("PRAGMA writable_schema=ON");
            connection.Execute("SELECT 1 FROM preference, item, kept LIMIT 0");
            return connection;
        }
        catch (SqliteException)
        {
            connection.Dispose();
            return null;
        }
    }

    static int CopyRows(SqliteConnection? source, SqliteConnection? backup, SqliteConnection target, bool onlyIntact)
    {
        if (source is null) return 0;
        using var transaction = target.BeginTransaction();
        var count = 0;
        foreach (var (table, columns, orders) in Tables)
            foreach (var order in orders)
                count += InsertRows(ReadRows(source, $"SELECT * FROM {table} ORDER BY {order}", columns), target, table, onlyIntact);
        // Rows between two damaged parts of the file can't be reached from either end of the table, so they are looked up one at a time.
        foreach (var keyRow in backup is null ? [] : ReadRows(backup, "SELECT key FROM preference", 1))
            count += InsertRows(ReadRows(source, "SELECT * FROM preference WHERE key=$0", 2, keyRow), target, "preference", onlyIntact);
        var (first, last) = (FindLastReadableRow("ASC"), FindLastReadableRow("DESC"));
        for (var row = first + 1; row < last && row <= first + MaxRowsTried; row++)
            count += InsertRows(ReadRows(source, "SELECT * FROM item WHERE rowid=$0", 4, row), target, "item", onlyIntact);
        transaction.Commit();
        return count;

        long FindLastReadableRow(string order) =>
            ReadRows(source, $"SELECT rowid, body FROM item ORDER BY rowid {order}", 2).Select(static row => (long)row[0]).LastOrDefault();
    }

    static int InsertRows(IEnumerable<object[]> rows, SqliteConnection target, string table, bool onlyIntact) =>
        rows.Where(row => !onlyIntact || row.All(IsIntact)).Sum(row => Insert(target, "IGNORE", table, row));

    static int Insert(SqliteConnection target, string conflictAction, string table, object[] row)
    {
        var values = string.Join(", ", row.Select(static (_, i) => "$" + i));
        // The table "kept" has no unique key, so rows that it already contains are left out here.
        var newRow = table == "kept" ? $"SELECT {values} EXCEPT SELECT * FROM kept" : $"VALUES({values})";
        using var insert = target.PrepareCommand($"INSERT OR {conflictAction} INTO {table} {newRow}", row);
        try { return insert.ExecuteNonQuery(); }
        // This row contains a value that doesn't fit the table, so it is skipped. If the disk is full, the exception isn't caught, because the
        // damaged file must then stay where it is.
        catch (SqliteException exception) when (exception.SqliteErrorCode is SQLitePCL.raw.SQLITE_CONSTRAINT or SQLitePCL.raw.SQLITE_MISMATCH) { return 0; }
    }

    /// <summary>Returns the rows that the query finds, up to the first damaged place. If the table is gone, there are none.</summary>
    static IEnumerable<object[]> ReadRows(SqliteConnection source, string sql, int columnCount, params object[] arguments)
    {
        using var command = source.PrepareCommand(sql, arguments);
        SqliteDataReader? rows = null;
        try
        {
            while (ReadNextRow(ref rows, command, columnCount) is { } row) yield return row;
        }
        finally { rows?.Dispose(); }
    }

    static object[]? ReadNextRow(ref SqliteDataReader? rows, SqliteCommand command, int columnCount)
    {
        try
        {
            rows ??= command.ExecuteReader();
            if (!rows.Read()) return null;
            var values = new object[columnCount];
            rows.GetValues(values);
            return values;
        }
        catch (SqliteException) { return null; }
    }

    static bool IsIntact(object value) => value switch
    {
        // These characters appear when bytes that aren't text are read as text.
        string text => !text.AsSpan().ContainsAny('\0', '\uFFFD') && (!IsSavedHospital(text) || IsValidSave(text)),
        byte[] body => ItemJson.TryRead(body, out _, out _),
        _ => true,
    };

    /// <summary>Whether the value looks like a saved hospital, which is JSON in Base64 and therefore begins with "eyJ".</summary>
    static bool IsSavedHospital(object value) => value is string text && text.StartsWith("eyJ", StringComparison.Ordinal);

    static bool IsValidSave(string text)
    {
        try
        {
            using var record = JsonDocument.Parse(Convert.FromBase64String(text));
            return true;
        }
        catch (Exception exception) when (exception is FormatException or JsonException) { return false; }
    }
}
