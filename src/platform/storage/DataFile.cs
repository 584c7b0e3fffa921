using System.Data;
using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Wendmoor.Platform.Storage;

/// <summary>
/// A database with preferences and tables, in an SQLite file or in memory. Once <see cref="Write{T}"/> has returned, the data in the file
/// survives a killed program and a power cut. Can be used from any thread; one call runs at a time.
/// </summary>
public sealed class DataFile : IDisposable
{
    const int Version = 1;

    readonly string? path;
    SqliteConnection connection;
    readonly Lock connectionLock = new();

    /// <summary>
    /// How long <see cref="IsReplacedExternally"/> and <see cref="MakeFileWritableAgain"/> wait for another thread. If another program has locked the file,
    /// that thread may be trying to write to it for half a minute, and the window must not freeze for that long.
    /// </summary>
    static readonly TimeSpan MaxLockWait = TimeSpan.FromSeconds(1);

    /// <param name="path">If null, the data is kept in memory and is lost with this object.</param>
    public DataFile(string? path = null)
    {
        this.path = path;
        connection = path is null ? Open(path: null) : OpenOrRepair(path);
    }

    SqliteConnection OpenOrRepair(string path, SqliteConnection? previousConnection = null)
    {
        if (DataRecovery.CanOpenWithoutRepair(path))
            try { return Open(path); }
            catch (SqliteException exception) when (IsDamage(exception)) { }
        // On Windows, the damaged file can't be moved while it is still open.
        previousConnection?.Dispose();
        DamagedFilePath = DataRecovery.Repair(path);
        return Open(path);
    }

    /// <summary>The path to which any damaged file was moved; null if nothing had to be repaired.</summary>
    public string? DamagedFilePath { get; private set; }

    internal static SqliteConnection Open(string? path)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path ?? ":memory:", Pooling = false }.ToString());
        try
        {
            connection.Open();
            // In TRUNCATE mode, the file is complete after every save. In WAL mode, the latest saves would be in a second file, which would no
            // longer fit if the first one were replaced, for example from a backup or by a program that synchronises folders.
            connection.Execute("PRAGMA busy_timeout=5000; PRAGMA journal_mode=TRUNCATE; PRAGMA synchronous=FULL;");
            var version = Convert.ToInt32(connection.QueryValue("PRAGMA user_version"), CultureInfo.InvariantCulture);
            if (version > Version) throw new NewerDataException(path, version);
            EnsureIntact(connection);
            if (path is not null && IsTruncated(path, connection)) throw CreateDamageError();
            if (version < Version)
                connection.Execute($"""
                    BEGIN IMMEDIATE;
                    CREATE TABLE IF NOT EXISTS preference(key TEXT PRIMARY KEY, value ANY NOT NULL) STRICT, WITHOUT ROWID;
                    CREATE TABLE IF NOT EXISTS item(tab TEXT NOT NULL, hash TEXT NOT NULL, range ANY NOT NULL, body BLOB NOT NULL,
                        PRIMARY KEY(tab, hash, range)) STRICT;
                    CREATE TABLE IF NOT EXISTS kept(tab TEXT NOT NULL, hash TEXT NOT NULL, range ANY NOT NULL, body BLOB NOT NULL,
                        at TEXT NOT NULL DEFAULT CURRENT_TIMESTAMP) STRICT;
                    PRAGMA user_version={Version};
                    COMMIT;
                    """);
            // A file can be read even if the disk is full. Without this check, the player would only find out after playing that nothing can be saved.
            EnsureWritable(connection);
            // Fails if a table or column is missing. This can happen if a part of the file that contains their names is damaged.
            connection.Execute(
                "SELECT p.key, p.value, i.tab, i.hash, i.range, i.body, k.tab, k.hash, k.range, k.body, k.at FROM preference p, item i, kept k LIMIT 0");
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    /// <summary>Begins a change and rolls it back. This throws an exception if the file can't be written.</summary>
    static void EnsureWritable(SqliteConnection connection)
    {
        using var transaction = connection.BeginTransaction();
        connection.Execute($"PRAGMA user_version={Version}");
    }

    static void EnsureIntact(SqliteConnection connection)
    {
        if (connection.QueryValue("PRAGMA quick_check(1)") is not "ok") throw CreateDamageError();
    }

    // If the first page is damaged, SQLite may only report that a table doesn't exist, which is an SQLITE_ERROR.
    static bool IsDamage(SqliteException exception) =>
        exception.SqliteErrorCode is SQLitePCL.raw.SQLITE_CORRUPT or SQLitePCL.raw.SQLITE_NOTADB or SQLitePCL.raw.SQLITE_ERROR;

    static SqliteException CreateDamageError() => new("damaged", SQLitePCL.raw.SQLITE_CORRUPT);

    // SQLite's own check may not notice that a part of the last page is missing.
    static bool IsTruncated(string path, SqliteConnection connection) =>
        new FileInfo(path).Length % Convert.ToInt64(connection.QueryValue("PRAGMA page_size"), CultureInfo.InvariantCulture) != 0;

    /// <summary>
    /// Makes a backup copy. If the file was deleted or replaced while it was open, the previous copy stays, because it may be all that is left of
    /// the hospital.
    /// </summary>
    public void BackUp()
    {
        // The copy is first made in memory, so that other threads don't have to wait until it has been written to disk.
        using var snapshot = new SqliteConnection("Data Source=:memory:");
        snapshot.Open();
        lock (connectionLock)
        {
            if (path is null || IsMovedOrDeleted) return;
            connection.BackupDatabase(snapshot);
        }
        EnsureIntact(snapshot);
        DataRecovery.BackUp(snapshot, path);
    }

    public T Read<T>(Func<SqliteConnection, T> work) => Run(work, isReadOnly: true);

    /// <summary>
    /// Stores everything that <paramref name="work"/> writes, or nothing if it fails. This also fails if the file was deleted or replaced while it
    /// was open, because everything written to it would then be lost when the program ends.
    /// </summary>
    public T Write<T>(Func<SqliteConnection, T> work) => Run(work, isReadOnly: false);

    T Run<T>(Func<SqliteConnection, T> work, bool isReadOnly)
    {
        lock (connectionLock)
        {
            using var transaction = BeginTransaction(isReadOnly);
            var result = work(connection);
            transaction.Commit();
            return result;
        }
    }

    // If the disk was disconnected for a moment, the file has to be opened again before it can be used. A transaction that fails later isn't
    // repeated, because it may have been stored after all and would then be carried out twice.
    SqliteTransaction BeginTransaction(bool isReadOnly)
    {
        try { return connection.BeginTransaction(deferred: isReadOnly); }
        // SQLite may report a disconnected disk as damage.
        catch (SqliteException exception) when (path is not null && (IsDamage(exception) || exception.SqliteErrorCode == SQLitePCL.raw.SQLITE_IOERR))
        {
            if (IsMovedOrDeleted || !TryReopen(path)) throw;
        }
        return connection.BeginTransaction(deferred: isReadOnly);
    }

    void SwitchTo(SqliteConnection newConnection)
    {
        connection.Dispose();
        connection = newConnection;
    }

    bool TryReopen(string path)
    {
        // If the file is missing or empty, opening it would create a new database.
        if (!DataRecovery.HasContents(path)) return false;
        try
        {
            SwitchTo(Open(path));
            return true;
        }
        // The present connection is kept, because it may still be able to write to the undamaged parts of the file.
        catch (Exception exception) when (exception is SqliteException or IOException or DataUnavailableException) { return false; }
    }

    /// <summary>Whether the file was moved, deleted or replaced while it was open, which some systems allow.</summary>
    bool IsMovedOrDeleted => FindWriteError() == SQLitePCL.raw.SQLITE_READONLY_DBMOVED;

    /// <summary>
    /// Returns the extended error code with which SQLite refuses to write to the file; SQLITE_OK if there is none or the connection is closed.
    /// </summary>
    int FindWriteError()
    {
        // The connection is already closed if an earlier repair has failed.
        if (path is null || connection.State is ConnectionState.Closed) return SQLitePCL.raw.SQLITE_OK;
        var timeout = connection.DefaultTimeout;
        // If another program keeps the file locked, the window must not freeze for half a minute.
        connection.DefaultTimeout = 1;
        // Before SQLite writes anything, it checks whether the file has been moved or deleted.
        try { EnsureWritable(connection); }
        catch (SqliteException exception) { return exception.SqliteExtendedErrorCode; }
        finally { connection.DefaultTimeout = timeout; }
        return SQLitePCL.raw.SQLITE_OK;
    }

    /// <summary>Whether another file is known to have taken the place of this one since it was opened.</summary>
    public bool IsReplacedExternally
    {
        get
        {
            if (!connectionLock.TryEnter(MaxLockWait)) return false;
            try { return IsMovedOrDeleted && File.Exists(path); }
            finally { connectionLock.Exit(); }
        }
    }

    /// <summary>
    /// Tries to make the file usable again if it can't be written any more. A damaged file is repaired. If the file is no longer at its original
    /// path, it is written there again, and any other file at that path is renamed.
    /// </summary>
    public void MakeFileWritableAgain()
    {
        if (!connectionLock.TryEnter(MaxLockWait)) return;
        try
        {
            var error = FindWriteError();
            // Another program has locked the file, so trying to open it again would only keep the player waiting.
            if (error == SQLitePCL.raw.SQLITE_BUSY) return;
            if (error != SQLitePCL.raw.SQLITE_READONLY_DBMOVED)
            {
                if (path is null || DataRecovery.HasNoData(path)) return;
                // If the file is intact but can't be opened, for example because the disk is full, the previous connection stays in use.
                SwitchTo(OpenOrRepair(path, connection));
                return;
            }
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            // Write to a temporary file first. Otherwise, if this failed, an unfinished file at the original path might be taken for a complete one.
            var unfinishedPath = path + ".back";
            FilePermissions.CreateEmpty(unfinishedPath, templatePath: path!);
            connection.Execute("VACUUM INTO $0", unfinishedPath);
            var isReplaced = File.Exists(path);
            var otherFile = DataRecovery.MoveAside(path!, "replaced");
            if (isReplaced) Log.Warning($"{path} was replaced while the game was running. The other file is kept as {otherFile}.");
            File.Move(unfinishedPath, path!);
            // Until the new file is open, the data is only safe in the previous connection. If anything fails, the next try needs it again.
            SwitchTo(Open(path));
        }
        finally { connectionLock.Exit(); }
    }

    public void Dispose()
    {
        lock (connectionLock) connection.Dispose();
    }
}

/// <summary>
/// Thrown when the game can't be played because the player's data can't be opened. The data stays as it is, and the message is shown to the
/// player.
/// </summary>
public class DataUnavailableException(string message, Exception? cause = null) : Exception(message, cause);

public sealed class NewerDataException(string? path, int version)
    : DataUnavailableException($"{path} was written by a newer version of the game (format {version}). Start that one, or choose another data folder.");

static class Sql
{
    public static SqliteCommand PrepareCommand(this SqliteConnection connection, string sql, params ReadOnlySpan<object> values)
    {
        var command = connection.CreateCommand();
        command.CommandText = sql;
        for (var i = 0; i < values.Length; i++) command.Parameters.AddWithValue("$" + i, values[i]);
        return command;
    }

    public static void Execute(this SqliteConnection connection, string sql, params ReadOnlySpan<object> values)
    {
        using var command = connection.PrepareCommand(sql, values);
        command.ExecuteNonQuery();
    }

    public static object? QueryValue(this SqliteConnection connection, string sql, params ReadOnlySpan<object> values)
    {
        using var command = connection.PrepareCommand(sql, values);
        return command.ExecuteScalar();
    }
}
