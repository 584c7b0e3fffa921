using System.Globalization;

namespace Wendmoor.Balance;

/// <summary>The remote table for the game's balance, whose values replace the game's own defaults. It is empty until the service has answered.</summary>
public static class BalancableConfig
{
    // The remote value of each key, or NaN if there is none.
    sealed class Table
    {
        public readonly float[] Values = new float[Enum.GetValues<BalancableKeys>().Length];
        public Table() => Array.Fill(Values, float.NaN);
    }

    static readonly PerRun<Table> table = new(() => new Table());

    /// <summary>Replaces the whole table with the values that the remote service has sent.</summary>
    public static void InitializeBalancable(IEnumerable<KeyValuePair<string, object?>> parameters)
    {
        var newTable = new Table();
        foreach (var (name, value) in parameters)
        {
            if (!Enum.TryParse<BalancableKeys>(name, out var key) || !Enum.IsDefined(key) || char.IsAsciiDigit(name[0]))
                Log.Error($"Balance table: there is no number \"{name}\"; it is left out.");
            else if (value is not string text || !float.TryParse(text, CultureInfo.InvariantCulture, out var number) || !float.IsFinite(number))
                Log.Error($"Balance table, {name}: \"{value}\" is not a number in text form; the default is used.");
            else
                newTable.Values[(int)key] = number;
        }
        table.Set(newTable);
    }

    public static float GetBalanceValue(BalancableKeys key, float defaultValue)
    {
        var value = table.Value.Values[(int)key];
        return float.IsNaN(value) ? defaultValue : value;
    }
}
