namespace Wendmoor.Balance;

/// <summary>What each kind of box holds: as the service last said, else as our own data has it.</summary>
public static class BundledRewardDefinitionConfig
{
    static readonly PerRun<Dictionary<BundledRewardTypes, string>> definitions = new(() => []);

    /// <summary>Replaces all definitions with an answer of the decision point "bundledRewardDefinition".</summary>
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

    /// <summary>True for a definition of the service, false for our own; null where there is neither.</summary>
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

/// <summary>Our own box contents and daily rewards, from content/economy/reward-boxes.json.</summary>
public sealed class BundledRewardDefinitionDefaults
{
    public required Dictionary<BundledRewardTypes, string> Definitions { get; init; }

    /// <summary>The daily rewards of a week when the service names none.</summary>
    public required string defaultWeekDailyRewardConfig { get; init; }
    public required string defaultIncrementValueDailyRewardConfig { get; init; }

    public string? GetDefinition(BundledRewardTypes type) => Definitions.GetValueOrDefault(type);
}
