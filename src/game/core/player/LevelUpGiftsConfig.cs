namespace Wendmoor.Core;

/// <summary>The rules for additional gifts at new levels. They come from the remote settings or, if there are none, from the game's own content.</summary>
public static class LevelUpGiftsConfig
{
    const string KEY_REQUIREMENT = "def";

    sealed class Definitions { public IReadOnlyList<string?> Texts = []; }

    static readonly PerRun<Definitions> Current = new(() => new());

    public static IReadOnlyList<string?> giftModels => Current.Value.Texts;

    /// <summary>
    /// Reads the rules from a response from the decision service. Their keys are "def0", "def1" and so on. The rules are used in the order of the
    /// response, not of the keys.
    /// </summary>
    public static void InstantiateConfig(IReadOnlyDictionary<string, object?>? parameters)
    {
        if (parameters is not { Count: > 0 }) return;
        Current.Value.Texts = [.. parameters
            .Where(static entry =>
                entry.Key.StartsWith(KEY_REQUIREMENT, StringComparison.Ordinal) && int.TryParse(entry.Key.AsSpan(KEY_REQUIREMENT.Length), out _))
            .Select(static entry => entry.Value as string)];
    }

    static IReadOnlyList<string?> Rules => giftModels.Count > 0 ? giftModels : Current.Value.Texts = GameData.Current.LevelUpGifts.levelUpGiftsDefinitions;

    /// <summary>Returns whether any rule applies to this level, without creating the gift.</summary>
    public static bool HasLevelUpGift(int level) => Rules.Any(rule => LevelUpGiftsModel.AppliesToLevel(rule, level));

    /// <summary>Returns a new gift according to the first rule that applies to this level.</summary>
    public static BaseGiftableResource? GetLevelUpGift(int level)
    {
        foreach (var text in Rules)
            if (LevelUpGiftsModel.ParseFromString(text) is { } rule && rule.TryGetGift(level, out var gift)) return gift;
        return null;
    }
}
