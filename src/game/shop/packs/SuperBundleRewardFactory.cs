using System.Globalization;

namespace Wendmoor.Shop;

/// <summary>
/// Reads the contents of a pack, such as <c>Diamond!!300*PositiveEnergy!!200*Medicine!Special(3)!25</c>. Items that can't be read are logged and
/// left out.
/// </summary>
public static class SuperBundleRewardFactory
{
    /// <summary>The types of items, as written in the definitions of packs. The names are case-sensitive.</summary>
    enum DailyQuestRewardType { Diamond, Decoration, Booster, Medicine, Coin, PositiveEnergy }

    /// <summary>Returns all valid items, in the order of the text.</summary>
    public static List<ISuperBundleReward> Parse(string unparsedRewards) => ParseRewards(unparsedRewards, "Reward Parse Error: ");

    /// <summary>
    /// Adds the contents to a pack. Coins or diamonds become its main reward, and everything else is added to <paramref name="rewards"/>. If
    /// there are several amounts of coins or diamonds, only the last one counts.
    /// </summary>
    public static void Load(string unparsedRewards, SuperBundlePackage package, List<ISuperBundleReward> rewards)
    {
        foreach (var reward in ParseRewards(unparsedRewards, "Parse Error: "))
            if (reward is SuperBundleRewardCoin or SuperBundleRewardDiamond) package.SetMainReward(reward);
            else rewards.Add(reward);
    }

    static List<ISuperBundleReward> ParseRewards(string text, string errorPrefix)
    {
        var rewards = new List<ISuperBundleReward>();
        foreach (var piece in text.Split('*'))
            try { rewards.Add(GetRewardInstance(piece)); }
            catch (Exception exception) when (exception is FormatException or OverflowException) { Log.Error(errorPrefix + exception.Message); }
        return rewards;
    }

    /// <exception cref="FormatException">Thrown if the text has the wrong form or refers to an unknown item.</exception>
    public static ISuperBundleReward GetRewardInstance(string unparsedReward)
    {
        if (unparsedReward.Split('!') is not [var kind, var item, var count]) throw new FormatException("Incorrect length of reward array");
        if (!SaveText.TryParse(kind, out DailyQuestRewardType type)) throw new FormatException("Invalid type of reward");
        var amount = int.Parse(count, CultureInfo.InvariantCulture);
        if (amount < 1) throw new FormatException("Reward amount < 1");
        return type switch
        {
            DailyQuestRewardType.Coin => new SuperBundleRewardCoin(amount),
            DailyQuestRewardType.Diamond => new SuperBundleRewardDiamond(amount),
            DailyQuestRewardType.PositiveEnergy => new SuperBundleRewardPositiveEnergy(amount),
            DailyQuestRewardType.Booster => new SuperBundleRewardBooster(ParseBoosterID(item), amount),
            DailyQuestRewardType.Decoration =>
                new SuperBundleRewardDecoration(GameData.Current.ObjectInfos.Find(item) ?? throw new FormatException("Decoration not found by tag: " + item), amount),
            _ => new SuperBundleRewardMedicine(MedicineRef.Parse(item) ?? throw new FormatException("There is no medicine " + item), amount),
        };
    }

    static int ParseBoosterID(string text) =>
        int.Parse(text, CultureInfo.InvariantCulture) is var id && id < GameData.Current.Boosters.boosters.Length
            ? id : throw new FormatException("There is no booster " + text);
}
