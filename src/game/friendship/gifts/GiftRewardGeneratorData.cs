using System.Globalization;

namespace Wendmoor.Friendship;

/// <summary>
/// The settings for the content of presents. They are read from a text with four sections: the weights of the kinds of rewards, the weights of
/// the medicines, the coins by level, and the amounts of everything else.
/// <code>Coin^60;Mixture^40?AdvancedElixir(0)^55;BaseElixir(1)^45?0.5^22?diamond^1;mixture^2;tool^1;shovel^1;energy^3</code>
/// </summary>
/// <param name="aParameter">The number of coins for each level that the player has reached.</param>
/// <param name="bParameter">The number of coins that don't depend on the level. The sum of both is adjusted if it is too small or too large.</param>
public sealed record GiftRewardGeneratorData(
    IReadOnlyList<(GiftRewardType Kind, int Weight)> rewardProbabilityMap,
    IReadOnlyList<(MedicineRef Kind, int Weight)> mixtureProbabilityMap, float aParameter, float bParameter,
    int amountOfHeartsPerGift, int amountOfMixturesPerGift, int amountOfStorageUpgraderPerGift, int amountOfShovelPerGift, int amountOfPositiveEnergy)
{
    sealed record BundledSettings(string GiftRewardGeneratorData);

    /// <summary>Returns the settings from the remote configuration. If it has none, or they can't be read, returns those that come with the game.</summary>
    public static GiftRewardGeneratorData Read()
    {
        try
        {
            if (BundleManager.GetGiftRewardGeneratorData() is { Length: > 0 } remote) return Parse(remote);
        }
        catch (Exception exception) when (exception is FormatException or OverflowException)
        {
            Log.Error($"The configuration's presents can't be read, so the usual ones are given: {exception.Message}");
        }
        return Parse(Content.Read<BundledSettings>("economy/gifts.json").GiftRewardGeneratorData);
    }

    /// <exception cref="FormatException">The text has the wrong format, names something unknown, or lists something twice.</exception>
    public static GiftRewardGeneratorData Parse(string text)
    {
        if (text.Split('?') is not [var kinds, var mixtures, var coins, var amounts, ..]) throw new FormatException("Presents need four sections.");
        var (a, b) = SplitPair(coins.Split(';')[0]);
        int[] counts = [.. amounts.Split(';').Select(static entry => ParseInt(SplitPair(entry).Value))];
        if (counts.Length < 5) throw new FormatException("Presents need five amounts.");
        return new(ParseWeights(kinds, ParseKind), ParseWeights(mixtures, ParseMedicine), ParseFloat(a), ParseFloat(b),
            amountOfHeartsPerGift: counts[0], amountOfMixturesPerGift: counts[1], amountOfStorageUpgraderPerGift: counts[2],
            amountOfShovelPerGift: counts[3], amountOfPositiveEnergy: counts[4]);
    }

    static List<(T, int)> ParseWeights<T>(string section, Func<string, T> parse)
    {
        var weights = section.Split(';').Select(SplitPair).Select(pair => (Kind: parse(pair.Name), Weight: ParseInt(pair.Value))).ToList();
        if (weights.DistinctBy(static entry => entry.Kind).Count() < weights.Count) throw new FormatException($"Something is listed twice: \"{section}\".");
        return [.. weights.OrderByDescending(static entry => entry.Weight)];
    }

    static (string Name, string Value) SplitPair(string entry) =>
        entry.Split('^') is [var name, var value, ..] ? (name, value) : throw new FormatException($"\"{entry}\" has no value.");
    static GiftRewardType ParseKind(string name) => Enum.TryParse(name, out GiftRewardType kind) && Enum.IsDefined(kind) && !char.IsDigit(name[0]) ? kind
        : throw new FormatException($"\"{name}\" isn't a kind of present.");
    static MedicineRef ParseMedicine(string name) => MedicineRef.Parse(name) is { } medicine && GameData.Current.Medicines.Find(medicine) is not null ? medicine
        : throw new FormatException($"\"{name}\" isn't a medicine.");
    static int ParseInt(string text) => int.Parse(text, CultureInfo.InvariantCulture);
    static float ParseFloat(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    // What can be given now -----------------------------------------------------------------------------------------------

    /// <summary>
    /// Returns the kinds of rewards with their weights. Leaves out shovels until the garden is unlocked, and positive energy until children come
    /// to play.
    /// </summary>
    public List<(GiftRewardType Kind, int Weight)> GetRewardProbabilityMap() => RemoveUnavailable(rewardProbabilityMap, static kind => kind switch
    {
        GiftRewardType.Shovel => !IsGardenUnlocked,
        GiftRewardType.PositiveEnergy => !IsPlaygroundUnlocked,
        _ => false,
    }, static kind => kind is GiftRewardType.Coin);

    static bool IsGardenUnlocked =>
        FeatureInfo.Of(LockedFeature.Plantation) is { } garden && Game.Instance.gameState().GetHospitalLevel() >= garden.Level;
    static bool IsPlaygroundUnlocked => GameState.Get().canSpawnKids;

    public List<(MedicineRef Kind, int Weight)> GetMixtureProbabilityMap()
    {
        var level = Game.Instance.gameState().GetHospitalLevel();
        return RemoveUnavailable(mixtureProbabilityMap, medicine => medicine.Entry.minimumLevel > level,
            static medicine => medicine == GiftRewardGenerator.GreenElixir);
    }

    /// <summary>
    /// Removes the entries that aren't available yet, and adds their weights to the others in equal parts. If a weight can't be divided evenly,
    /// the entry that <paramref name="getsRemainder"/> accepts gets the remainder.
    /// </summary>
    static List<(T Kind, int Weight)> RemoveUnavailable<T>(IReadOnlyList<(T Kind, int Weight)> all, Func<T, bool> isUnavailable, Func<T, bool> getsRemainder)
    {
        var available = all.ToList();
        for (var i = available.Count - 1; i >= 0; i--)
        {
            if (!isUnavailable(available[i].Kind)) continue;
            var weight = available[i].Weight;
            available.RemoveAt(i);
            for (var j = 0; j < available.Count; j++)
                available[j] = available[j] with
                {
                    Weight = available[j].Weight + weight / available.Count + (getsRemainder(available[j].Kind)
                    ? weight % available.Count : 0)
                };
        }
        return available;
    }
}
