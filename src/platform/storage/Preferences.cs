using Microsoft.Data.Sqlite;

namespace Wendmoor.Platform.Storage;

/// <summary>
/// Small facts that the game remembers between runs, by key. A changed one is on the disk when <see cref="Flush"/> has
/// returned; the program also flushes when it pauses or ends. A value of another kind than asked for reads as absent.
/// </summary>
public static class Preferences
{
    static readonly PerRun<PreferenceStore> store = new(() =>
    {
        var made = new PreferenceStore(PlayerData.File);
        Engine.Current.Paused += made.Flush;
        Engine.Current.Quitting += made.Flush;
        return made;
    });

    public static int GetInt(string key, int absent = 0) => store.Value.GetInt(key, absent);
    public static float GetFloat(string key, float absent = 0) => store.Value.GetFloat(key, absent);
    public static string GetString(string key, string absent = "") => store.Value.GetString(key) ?? absent;
    public static void SetInt(string key, int value) => store.Value.Set(key, (long)value);

    public static void SetFloat(string key, float value) =>
        store.Value.Set(key, float.IsNaN(value) ? throw new ArgumentException($"Preference \"{key}\": not a number.") : (double)value);

    public static void SetString(string key, string value) => store.Value.Set(key, value);
    public static bool Has(string key) => store.Value.Has(key);
    public static void Delete(string key) => store.Value.Set(key, null);
    public static void Flush() => store.Value.Flush();
}

/// <summary>The preferences of one data file. Reads come from memory.</summary>
public sealed class PreferenceStore(DataFile file)
{
    readonly Dictionary<string, object> values = file.Read(ReadAll);
    readonly HashSet<string> changed = [];

    public bool Has(string key) => values.ContainsKey(key);

    public int GetInt(string key, int absent) =>
        values.GetValueOrDefault(key) is long number and >= int.MinValue and <= int.MaxValue ? (int)number : absent;

    public float GetFloat(string key, float absent) => values.GetValueOrDefault(key) is double number ? (float)number : absent;

    public string? GetString(string key) => values.GetValueOrDefault(key) as string;

    public void Set(string key, object? value)
    {
        if (Equals(values.GetValueOrDefault(key), value)) return;
        if (value is null) values.Remove(key);
        else values[key] = value;
        changed.Add(key);
    }

    public void Flush()
    {
        if (changed.Count == 0) return;
        file.Write(connection =>
        {
            foreach (var key in changed)
                if (values.TryGetValue(key, out var value))
                    connection.Run("INSERT INTO preference VALUES($0, $1) ON CONFLICT DO UPDATE SET value=excluded.value", key, value);
                else
                    connection.Run("DELETE FROM preference WHERE key=$0", key);
            return true;
        });
        changed.Clear();
    }

    static Dictionary<string, object> ReadAll(SqliteConnection connection)
    {
        using var command = connection.Command("SELECT key, value FROM preference");
        using var rows = command.ExecuteReader();
        var values = new Dictionary<string, object>();
        while (rows.Read()) values[rows.GetString(0)] = rows.GetValue(1);
        return values;
    }
}
