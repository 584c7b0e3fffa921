namespace Wendmoor.Core;

/// <summary>The rules for further gifts: those of the remote settings, or else the game's own.</summary>
public static class LevelUpGiftsConfig
{
    const string KEY_REQUIREMENT = "def";

    sealed class Definitions { public IReadOnlyList<string?> Texts = []; }

    static readonly PerRun<Definitions> Current = new(() => new());

    public static IReadOnlyList<string?> giftModels => Current.Value.Texts;

    /// <summary>Takes the rules from an answer: "def0", "def1" and so on, in its order.</summary>
    public static void InstantiateConfig(IReadOnlyDictionary<string, object?>? parameters)
    {
        if (parameters is not { Count: > 0 }) return;
        Current.Value.Texts = [.. parameters
            .Where(static entry =>
                entry.Key.StartsWith(KEY_REQUIREMENT, StringComparison.Ordinal) && int.TryParse(entry.Key.AsSpan(KEY_REQUIREMENT.Length), out _))
            .Select(static entry => entry.Value as string)];
    }

    static IReadOnlyList<string?> Rules => giftModels.Count > 0 ? giftModels : Current.Value.Texts = GameData.Current.LevelUpGifts.levelUpGiftsDefinitions;

    /// <summary>Whether a level brings a further gift; which one is drawn when it is given.</summary>
    public static bool HasLevelUpGift(int level) => Rules.Any(rule => LevelUpGiftsModel.HoldsAt(rule, level));

    /// <summary>A new gift by the first rule for this level.</summary>
    public static BaseGiftableResource? GetLevelUpGift(int level)
    {
        foreach (var text in Rules)
            if (LevelUpGiftsModel.ParseFromString(text) is { } rule && rule.TryGetGift(level, out var gift)) return gift;
        return null;
    }
}
