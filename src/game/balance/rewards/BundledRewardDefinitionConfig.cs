namespace Wendmoor.Balance;

/// <summary>The contents of each kind of box. They come from the remote settings if these define the box, and otherwise from the game's own data.</summary>
public static class BundledRewardDefinitionConfig
{
    static readonly PerRun<Dictionary<BundledRewardTypes, string>> definitions = new(() => []);

    /// <summary>Replaces all earlier remote definitions with the given ones.</summary>
    public static void InstantiateConfig(IEnumerable<KeyValuePair<string, object?>> parameters)
    {
        var read = new Dictionary<BundledRewardTypes, string>();
        foreach (var (name, value) in parameters)
        {
            if (!Enum.GetNames<BundledRewardTypes>().Contains(name))
                Log.Error($"Box definitions: there is no box \"{name}\"; it is left out.");
            else if (value is string text)
                read[Enum.Parse<BundledRewardTypes>(name)] = text;
        }
        definitions.Set(read);
    }

    /// <summary>Returns true if the definition comes from the remote settings, and false if it is the game's own or doesn't exist.</summary>
    public static bool TryGetDefinition(BundledRewardTypes key, out string? definition)
    {
        if (definitions.Value.TryGetValue(key, out definition)) return true;
        definition = GameData.Current.BundledRewards.GetDefinition(key);
        return false;
    }

    public static string? RecoverRemainingBundleDefinition(BundledRewardTypes key)
    {
        TryGetDefinition(key, out var definition);
        return definition;
    }
}

/// <summary>
/// The box contents and daily rewards that are used unless the remote settings define others. They come from content/economy/reward-boxes.json.
/// </summary>
public sealed class BundledRewardDefinitionDefaults
{
    public required Dictionary<BundledRewardTypes, string> Definitions { get; init; }

    /// <summary>The daily rewards of a week, which are used unless the remote settings define valid ones.</summary>
    public required string defaultWeekDailyRewardConfig { get; init; }
    public required string defaultIncrementValueDailyRewardConfig { get; init; }

    public string? GetDefinition(BundledRewardTypes type) => Definitions.GetValueOrDefault(type);
}
