using System.Globalization;
using static Wendmoor.Balance.BaseGiftableResourceFactory;
using static Wendmoor.Balance.BaseResourceSpriteData;

namespace Wendmoor.Daily;

/// <summary>
/// The rewards of one week of the calendar. Up to six different weeks can be set remotely, and the calendar goes through them in turn. If none
/// are set, the game uses its built-in week.
/// </summary>
/// <param name="Days">Seven rewards. The last one is only a placeholder for the box.</param>
/// <param name="Box">The reward of the seventh day.</param>
public sealed record DailyRewardWeek(BaseGiftableResource[] Days, BaseGiftableResource Box)
{
    public const int Length = 7;

    /// <summary>The weeks whose rewards can be set remotely. Saves and remote settings contain these names.</summary>
    public enum WeekNomenclature { week1, week2, week3, week4, week5, week6 }

    static BundledRewardDefinitionDefaults Defaults => GameData.Current.BundledRewards;

    /// <summary>Returns how many different weeks there are before the first one is repeated.</summary>
    public static int HowManyWeeksAreUnique() => Math.Max(1, Enum.GetNames<WeekNomenclature>().TakeWhile(DailyRewardDeltaConfig.Values.ContainsKey).Count());

    /// <summary>
    /// Creates the rewards of a week, some of which are random. If the week isn't set remotely or can't be read, the built-in week is used.
    /// </summary>
    public static DailyRewardWeek Create(int weekIndex)
    {
        var remoteText = DailyRewardDeltaConfig.Values.GetValueOrDefault(((WeekNomenclature)weekIndex).ToString());
        if (remoteText is not null && ParseWeek(remoteText, static (text, day) => CreateReward(text, day)) is { } week) return week;
        if (remoteText is not null) Log.Error($"Login calendar, week {weekIndex + 1}: cannot read \"{remoteText}\"; the game's own week is used.");
        return ParseWeek(Defaults.defaultWeekDailyRewardConfig, static (text, day) => CreateReward(text, day))
            ?? throw new InvalidDataException("content/economy/reward-boxes.json, defaultWeekDailyRewardConfig: needs seven days and a box.");
    }

    /// <summary>Reads a saved week. Returns null if it can't be read.</summary>
    public static DailyRewardWeek? Load(string? days, string? box) =>
        ParseWeek($"{days}!{box}", static (text, _) => BaseResourceParser.CreateGiftableFromString(text, EconomySource.DailyRewards, isSaved: true));

    static DailyRewardWeek? ParseWeek(string text, Func<string, int, BaseGiftableResource?> parseReward)
    {
        var items = text.Split('!');
        if (items.Length <= Length) return null;
        var rewards = new BaseGiftableResource[Length + 1];
        for (var i = 0; i < rewards.Length; i++)
        {
            if (parseReward(items[i], i) is not { } reward) return null;
            rewards[i] = reward;
        }
        return new DailyRewardWeek(rewards[..Length], rewards[Length]);
    }

    public string DaysToString() => string.Join('!', Days.Select(BaseResourceParser.GiftableToString));

    // Creating rewards --------------------------------------------------------------------------------------------------------

    // Creates a reward from a string such as "coin;#coin1" or "medicine;0|30|0|3#R#dynamic". The four numbers in the second example are the
    // lowest price of a medicine in diamonds, the budget in diamonds, an unused value and the highest amount. Other texts are read by
    // BaseResourceParser.
    static BaseGiftableResource? CreateReward(string text, int day)
    {
        var pieces = text.Split(';') is [var kind, var rest, ..] ? rest.Split('#') : [];
        if (text.StartsWith("coin;", StringComparison.Ordinal))
            return CreateCoins(day, pieces.Length > 1 && SaveText.TryParse(pieces[1], out SpriteType picture) ? picture : SpriteType.dynamic);
        if (!text.StartsWith("medicine;", StringComparison.Ordinal) || pieces.Length < 2 || !pieces[1].Equals("R", StringComparison.OrdinalIgnoreCase))
            return BaseResourceParser.CreateGiftableFromString(text, EconomySource.DailyRewards);
        if (pieces[0].Split('|') is not [var minPriceText, var budgetText, _, var maxAmountText, ..] || !SaveText.TryParse(minPriceText, out int minPrice)
            || !SaveText.TryParse(budgetText, out int budget) || !SaveText.TryParse(maxAmountText, out int maxAmount)) return null;
        MedicineDatabaseEntry[] affordable = [.. GameData.Current.Medicines.GetUnlocked(Game.Instance.gameState().GetHospitalLevel())
            .Where(entry => entry.reference.type != MedicineType.Special && entry.diamondPrice >= Math.Max(1, minPrice) && entry.diamondPrice <= budget)];
        if (affordable.Length == 0) return null;
        var medicine = Engine.Current.Random.Pick(affordable);
        return CreateMedicineGiftableResource(medicine.reference, Math.Max(1, Math.Min(budget / medicine.diamondPrice, maxAmount)),
            SpriteType.dynamic, EconomySource.DailyRewards);
    }

    public static BaseGiftableResource CreateCoins(int day, SpriteType picture) =>
        CreateCoinGiftableResource(Math.Max(1, GetAmountOfCoins(day)), picture, EconomySource.DailyRewards);

    public static int GetAmountOfCoins(int day)
    {
        var level = Game.Instance.gameState().GetHospitalLevel();
        return (int)MathF.Round((MathF.Log10(level + 3) * (level * level * 0.48f) + 180) * ReadCoinFactors()[Math.Min(day, Length - 1)]);
    }

    static float[] ReadCoinFactors() => (DailyRewardDeltaConfig.Values.TryGetValue("incrementValue", out var remoteText) ? ReadCoinFactors(remoteText) : null)
        ?? ReadCoinFactors(Defaults.defaultIncrementValueDailyRewardConfig)!;

    static float[]? ReadCoinFactors(string text)
    {
        var factors = new List<float>();
        foreach (var piece in text.Split('!'))
            if (float.TryParse(piece, CultureInfo.InvariantCulture, out var factor) && float.IsFinite(factor)) factors.Add(factor);
        return factors.Count == Length ? [.. factors] : null;
    }
}
