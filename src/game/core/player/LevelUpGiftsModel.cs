using System.Globalization;

namespace Wendmoor.Core;

/// <summary>
/// A rule for an additional gift at certain levels. The "%" only separates its parts and doesn't mean a percentage.
/// <code>
/// 5%10%coin;||250#coin3   250 coins at each level from 5 to 10
/// 20%P5%diamond;||2       two diamonds at level 20, 25, 30 ...
/// </code>
/// </summary>
public sealed class LevelUpGiftsModel
{
    const char DATA_SEPARATOR = '%', PERIODIC_TYPE = 'P';
    const int MinimumWhenUnreadable = 50;

    LevelUpGiftsModel(string definition, int min, int max, bool isPeriodic, BaseGiftableResource gift)
    {
        giftStringDefinition = definition;
        minLevel = min;
        maxLevel = max;
        IsPeriodic = isPeriodic;
        this.gift = gift;
    }

    public string giftStringDefinition { get; }
    public int minLevel { get; }

    /// <summary>The last level or, for a periodic rule, the number of levels from one gift to the next.</summary>
    public int maxLevel { get; }

    public bool IsPeriodic { get; }
    public BaseGiftableResource gift { get; }

    /// <summary>Reads a rule. Returns null if the text has fewer than three parts or doesn't contain a valid gift.</summary>
    public static LevelUpGiftsModel? ParseFromString(string? text)
    {
        if (text?.Split(DATA_SEPARATOR) is not [var from, var to, var reward, ..]) return null;
        if (BaseGiftableResourceFactory.CreateGiftableFromString(reward, EconomySource.LevelUpGift) is not { } gift) return null;
        var (min, max, isPeriodic) = ParseRange(from, to);
        return new(text, min, max, isPeriodic, gift);
    }

    /// <summary>Returns whether the rule in this text applies to a level, without creating its gift.</summary>
    public static bool AppliesToLevel(string? text, int level) =>
        text?.Split(DATA_SEPARATOR) is [var from, var to, _, ..] && ParseRange(from, to) is var (min, max, isPeriodic) && IsWithin(level, min, max, isPeriodic);

    static (int Min, int Max, bool IsPeriodic) ParseRange(string from, string to)
    {
        var min = ParseNumber(from) ?? MinimumWhenUnreadable;
        if (ParseNumber(to) is { } max) return (min, max, false);
        var period = to.Split(PERIODIC_TYPE) is [_, var levels, ..] ? ParseNumber(levels) : null;
        return (min, period ?? int.MaxValue, period is not null);
    }

    public static LevelUpGiftsModel? GetFromParams(int minLevel, int maxLevel, string rewardDefinition, bool isPeriodic) =>
        ParseFromString(SaveToString(minLevel, maxLevel, rewardDefinition, isPeriodic));

    public static string SaveToString(int minLevel, int maxLevel, string giftDefinition, bool periodic) => string.Create(
        CultureInfo.InvariantCulture, $"{minLevel}{DATA_SEPARATOR}{(periodic ? "P" : "")}{maxLevel}{DATA_SEPARATOR}{giftDefinition}");

    public bool CheckIfLevelIsWithinRange(int level) => IsWithin(level, minLevel, maxLevel, IsPeriodic);

    static bool IsWithin(int level, int min, int max, bool isPeriodic) => level >= min && (isPeriodic
        ? max switch { 0 => level == min, -1 => true, _ => (level - min) % max == 0 }
        : level <= max);

    public bool TryGetGift(int level, out BaseGiftableResource? found) =>
        (found = CheckIfLevelIsWithinRange(level) ? gift : null) is not null;

    static int? ParseNumber(string text) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : null;
}
