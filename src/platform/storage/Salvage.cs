using Microsoft.Data.Sqlite;

namespace Wendmoor.Platform.Storage;

/// <summary>Brings what can still be read of a damaged data file into a new one: a hospital may lie beside the damage.</summary>
static class Salvage
{
    // Where keys are unique, from both ends towards the damage.
    static readonly (string Table, int Columns, string[] Orders)[] Tables =
    [
        ("preference", 2, ["key ASC", "key DESC"]),
        ("item", 4, ["rowid ASC", "rowid DESC"]),
        ("kept", 5, ["rowid ASC"]),
    ];

    /// <returns>How many rows were brought.</returns>
    public static int Rows(string from, SqliteConnection to)
    {
        var count = 0;
        using var damaged = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = from, Mode = SqliteOpenMode.ReadWrite, Pooling = false }.ToString());
        try { damaged.Open(); }
        catch (SqliteException) { return 0; }
        using var whole = to.BeginTransaction();
        foreach (var (table, columns, orders) in Tables)
            foreach (var order in orders)
                count += Copy(damaged, to, table, columns, order);
        whole.Commit();
        return count;
    }

    static int Copy(SqliteConnection damaged, SqliteConnection to, string table, int columns, string order)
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
}
