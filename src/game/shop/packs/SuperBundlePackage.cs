using System.Globalization;

namespace Wendmoor.Shop;

/// <summary>
/// A pack with fixed contents. In content/economy/super-bundles.json, packs are written as <c>product#name#diamonds#start#end#active#rewards</c>.
/// The dates and the active flag must be valid but are otherwise ignored.
/// </summary>
public sealed class SuperBundlePackage
{
    readonly Parser.Results results;
    readonly List<ISuperBundleReward> rewards = [];
    ISuperBundleReward? mainReward;

    /// <exception cref="FormatException">Thrown if the text has the wrong format, for example if a part is missing.</exception>
    public SuperBundlePackage(string key, string unparsedPackage) : this(Parser.Execute(unparsedPackage)) => Key = key;

    /// <summary>Creates a pack that contains the given rewards but has no name or price.</summary>
    public SuperBundlePackage(string unparsedRewards) : this(new Parser.Results(
        productId: "", packageName: "", diamondsPrice: 0, startTime: default, endTime: default, isActive: false, unparsedRewards))
    { }

    SuperBundlePackage(Parser.Results results)
    {
        this.results = results;
        SuperBundleRewardFactory.Load(results.unparsedRewards, this, rewards);
    }

    /// <summary>The key of the pack in content/economy/super-bundles.json; null if the pack was created from rewards alone.</summary>
    public string? Key { get; }

    public string GetProductId() => results.productId;

    /// <summary>Returns the text key of the pack's name, or an empty string if the pack has no name.</summary>
    public string GetPackageName() => results.packageName;

    /// <summary>Returns the price in diamonds, or 0 if the pack is sold for money.</summary>
    public int GetDiamondsPrice() => results.diamondsPrice;
    public bool IsForDiamonds() => results.diamondsPrice > 0;

    /// <summary>Returns the coins or diamonds in the pack, or null if there are none.</summary>
    public ISuperBundleReward? GetMainReward() => mainReward;
    public void SetMainReward(ISuperBundleReward mainReward) => this.mainReward = mainReward;

    /// <summary>Returns everything except coins and diamonds.</summary>
    public IReadOnlyList<ISuperBundleReward> GetRewards() => rewards;

    public IEnumerable<ISuperBundleReward> AllRewards => mainReward is null ? rewards : rewards.Prepend(mainReward);

    /// <summary>Gives the player all contents at once, and then shows their icons one after another.</summary>
    public void Collect(bool delayed, float delay)
    {
        var wait = delayed ? delay : 0;
        mainReward?.Collect(wait);
        foreach (var reward in rewards) reward.Collect(wait += delay);
    }

    public override string ToString() => $"key: {Key}, product_id: {results.productId}, is_active: True, main_reward: {mainReward?.ToString() ?? "null"}"
        + $"{string.Concat(rewards.Select(static reward => $", reward: {reward}"))}";

    public static class Parser
    {
        const string DateFormat = "yyyy-MM-dd HH:mm:ss";

        public sealed record Results(string productId, string packageName, int diamondsPrice, DateTime startTime, DateTime endTime, bool isActive,
            string unparsedRewards);

        /// <exception cref="FormatException">Thrown if the number of parts is wrong, or if the price, a date or the active flag is malformed.</exception>
        public static Results Execute(string unparsedPackage) =>
            unparsedPackage.Split('#') is [var product, var name, var price, var start, var end, var active, var rewards]
            ? new(product, name, ParseInt(price), ParseDate(start), ParseDate(end), ParseInt(active) == 1, rewards)
            : throw new FormatException("Invalid length of array - split by '#'");

        static int ParseInt(string text) => int.Parse(text, CultureInfo.InvariantCulture);

        public static DateTime ParseDate(string? unparsedDate)
        {
            if (string.IsNullOrEmpty(unparsedDate)) throw new FormatException("Start or End DateTime is empty or null");
            try { return DateTime.ParseExact(unparsedDate, DateFormat, CultureInfo.InvariantCulture); }
            catch (FormatException exception) { throw new FormatException("Start or End DateTime Parse Error: " + exception.Message); }
        }
    }
}
