namespace Wendmoor.Balance;

/// <summary>
/// The default values of the game's balance numbers, read from content/economy/tweakables.json. Each can be read as a whole number or as a
/// fraction.
/// </summary>
public sealed class TweakablesDefaultValuesObject
{
    /// <summary>The factor for a number that the current event doesn't change.</summary>
    public const float NeutralEventValue = 1;

    sealed record Tweakable(BalancableKeys Key, float Value, string Why);

    sealed record File(Tweakable[] Tweakables);

    readonly float[] values = new float[Enum.GetValues<BalancableKeys>().Length];

    public static TweakablesDefaultValuesObject Read()
    {
        const string file = "economy/tweakables.json";
        var read = new TweakablesDefaultValuesObject();
        Array.Fill(read.values, float.NaN);
        foreach (var (key, value, _) in Content.Read<File>(file).Tweakables) read.values[(int)key] = value;
        var missing = Array.FindIndex(read.values, float.IsNaN);
        return missing < 0 ? read : throw new InvalidDataException($"content/{file}: {(BalancableKeys)missing} has no value.");
    }

    public int GetValueInt(BalancableKeys key) => (int)MathF.Round(values[(int)key]);
    public float GetValueFloat(BalancableKeys key) => values[(int)key];
    public float GetValueFloat(StandardEventKeys key) => NeutralEventValue;
}
