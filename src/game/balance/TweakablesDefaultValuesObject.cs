namespace Wendmoor.Balance;

/// <summary>The default values of the game's balance numbers, read from content/economy/tweakables.json.</summary>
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
        var result = new TweakablesDefaultValuesObject();
        Array.Fill(result.values, float.NaN);
        foreach (var (key, value, _) in Content.Read<File>(file).Tweakables) result.values[(int)key] = value;
        var missing = Array.FindIndex(result.values, float.IsNaN);
        return missing < 0 ? result : throw new InvalidDataException($"content/{file}: {(BalancableKeys)missing} has no value.");
    }

    public int GetValueInt(BalancableKeys key) => (int)MathF.Round(values[(int)key]);
    public float GetValueFloat(BalancableKeys key) => values[(int)key];
    public float GetValueFloat(StandardEventKeys key) => NeutralEventValue;
}
