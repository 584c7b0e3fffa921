using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Wendmoor.Platform.Storage;

/// <summary>
/// Values that the game remembers between runs, by key. <see cref="Flush"/> writes the changed ones to disk. The program also does this when it
/// pauses or ends. If a value doesn't have the requested type, the default is returned instead.
/// </summary>
public static class Preferences
{
    static readonly PerRun<PreferenceStore> store = new(() =>
    {
        var newStore = new PreferenceStore(PlayerData.File);
        Engine.Current.Paused += Flush;
        Engine.Current.Quitting += Flush;
        return newStore;
    });

    static readonly PerRun<WriteQueue> writeQueue = new(() => new());

    public static int GetInt(string key, int defaultValue = 0) => store.Value.GetInt(key, defaultValue);
    public static float GetFloat(string key, float defaultValue = 0) => store.Value.GetFloat(key, defaultValue);
    public static string GetString(string key, string defaultValue = "") => store.Value.GetString(key) ?? defaultValue;
    public static void SetInt(string key, int value) => store.Value.Set(key, (long)value);

    public static void SetFloat(string key, float value) =>
        store.Value.Set(key, float.IsNaN(value) ? throw new ArgumentException($"Preference \"{key}\": not a number.") : (double)value);

    public static void SetString(string key, string value) => store.Value.Set(key, value);
    public static bool Has(string key) => store.Value.Has(key);
    public static void Delete(string key) => store.Value.Set(key, value: null);

    /// <summary>Returns the value as text, whatever its type; null if the value is missing or empty.</summary>
    public static string? GetText(string key) => store.Value.GetText(key);

    /// <summary>Deletes all numbers, such as counters and switches, but keeps texts, such as hospitals and identities.</summary>
    public static void DeleteNumbers() => store.Value.DeleteNumbers();

    /// <summary>
    /// Writes changed values to disk in the background, because a slow disk would otherwise hold up the current frame. The program waits for this
    /// before it exits. If writing fails, for example because the disk is full, the game continues, and the next call tries again.
    /// </summary>
    public static void Flush()
    {
        var target = store.Value;
        writeQueue.Value.Add(() =>
        {
            try { target.Flush(); }
            catch (SqliteException exception) { Log.Warning($"The preferences couldn't be written: {exception.Message}"); }
        });
    }

    /// <summary>
    /// Writes changed values to disk before it returns, and throws if that fails. Use this only if the game then relies on the values being there.
    /// </summary>
    public static void FlushOrThrow() => store.Value.Flush();

    /// <summary>
    /// Creates a long text in the background and stores it. Several texts are stored in the order of the calls. The task ends when the text is on
    /// disk, and the program waits for that before it exits.
    /// </summary>
    /// <param name="createText">Creates the text. It must not use the game's state, because it runs in the background.</param>
    public static Task SetInBackground(string key, Func<string> createText)
    {
        var target = store.Value;
        return writeQueue.Value.Add(() =>
        {
            target.Set(key, createText());
            target.Flush();
        });
    }

    public static bool IsWriting => writeQueue.Value.IsBusy;

    /// <summary>Waits until everything that is written in the background has been stored or has failed.</summary>
    public static void FinishWriting() => writeQueue.Value.FinishAll();
}

/// <summary>The preferences in one data file. They are read from memory, and any thread can use them.</summary>
public sealed class PreferenceStore(DataFile file)
{
    readonly Dictionary<string, object> values = file.Read(ReadAll);
    readonly HashSet<string> changedKeys = [];

    // There are two locks, so that readers never wait for the disk, while changes are still written to it in the right order.
    readonly Lock memoryLock = new(), diskLock = new();

    public bool Has(string key) => Get(key) is not null;

    public int GetInt(string key, int defaultValue) => Get(key) is long number and >= int.MinValue and <= int.MaxValue ? (int)number : defaultValue;

    public float GetFloat(string key, float defaultValue) => Get(key) is double number ? (float)number : defaultValue;

    public string? GetString(string key) => Get(key) as string;

    public string? GetText(string key) => Convert.ToString(Get(key), CultureInfo.InvariantCulture) is { Length: > 0 } text ? text : null;

    public void DeleteNumbers()
    {
        lock (memoryLock)
            foreach (var key in values.Where(static one => one.Value is not string).Select(static one => one.Key).ToArray()) Set(key, value: null);
    }

    object? Get(string key)
    {
        lock (memoryLock) return values.GetValueOrDefault(key);
    }

    public void Set(string key, object? value)
    {
        lock (memoryLock)
        {
            if (Equals(values.GetValueOrDefault(key), value)) return;
            if (value is null) values.Remove(key);
            else values[key] = value;
            changedKeys.Add(key);
        }
    }

    public void Flush()
    {
        lock (diskLock)
        {
            (string Key, object? Value)[] changes;
            lock (memoryLock)
            {
                changes = [.. changedKeys.Select(key => (key, values.GetValueOrDefault(key)))];
                changedKeys.Clear();
            }
            if (changes.Length == 0) return;
            try { Write(changes); }
            catch
            {
                lock (memoryLock) changedKeys.UnionWith(changes.Select(static one => one.Key));
                throw;
            }
        }
    }

    void Write((string Key, object? Value)[] changes) => file.Write(connection =>
    {
        foreach (var (key, value) in changes)
            if (value is not null)
                connection.Execute("INSERT INTO preference VALUES($0, $1) ON CONFLICT DO UPDATE SET value=excluded.value", key, value);
            else
                connection.Execute("DELETE FROM preference WHERE key=$0", key);
        return true;
    });

    static Dictionary<string, object> ReadAll(SqliteConnection connection)
    {
        using var command = connection.PrepareCommand("SELECT key, value FROM preference");
        using var rows = command.ExecuteReader();
        var values = new Dictionary<string, object>();
        while (rows.Read()) values[rows.GetString(0)] = rows.GetValue(1);
        return values;
    }
}
