using System.Globalization;

namespace Wendmoor.Shop;

/// <summary>
/// A pack with fixed contents, as content/economy/super-bundles.json describes it: <c>product#name#diamonds#start#end#active#rewards</c>. Whoever
/// sells it decides when; the dates only have to be well formed.
/// </summary>
public sealed class SuperBundlePackage
{
    readonly Parser.Results results;
    readonly List<ISuperBundleReward> rewards = [];
    ISuperBundleReward? mainReward;

    /// <exception cref="FormatException">The text isn't complete.</exception>
    public SuperBundlePackage(string key, string unparsedPackage) : this(Parser.Execute(unparsedPackage)) => Key = key;

    /// <summary>One of a kind, made of a reward text alone.</summary>
    public SuperBundlePackage(string unparsedRewards) : this(new Parser.Results("", "", 0, default, default, false, unparsedRewards)) { }

    SuperBundlePackage(Parser.Results results)
    {
        this.results = results;
        SuperBundleRewardFactory.Load(results.unparsedRewards, this, rewards);
    }

    /// <summary>The product by which it is sold.</summary>
    public string? Key { get; }

    public string GetProductId() => results.productId;

    /// <summary>A text's key.</summary>
    public string GetPackageName() => results.packageName;

    /// <summary>0 for one that is sold for money.</summary>
    public int GetDiamondsPrice() => results.diamondsPrice;
    public bool IsForDiamonds() => results.diamondsPrice > 0;

    /// <summary>The coins or diamonds.</summary>
    public ISuperBundleReward? GetMainReward() => mainReward;
    public void SetMainReward(ISuperBundleReward mainReward) => this.mainReward = mainReward;

    /// <summary>Everything else.</summary>
    public IReadOnlyList<ISuperBundleReward> GetRewards() => rewards;

    public IEnumerable<ISuperBundleReward> All => mainReward is null ? rewards : rewards.Prepend(mainReward);

    /// <summary>Gives everything at once; only the icons fly one after the other.</summary>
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
        const string Date = "yyyy-MM-dd HH:mm:ss";

        public sealed record Results(string productId, string packageName, int diamondsPrice, DateTime startTime, DateTime endTime, bool isActive,
            string unparsedRewards);

        /// <exception cref="FormatException">It isn't complete.</exception>
        public static Results Execute(string unparsedPackage) =>
            unparsedPackage.Split('#') is [var product, var name, var price, var start, var end, var active, var rewards]
            ? new(product, name, Number(price), ParseDate(start), ParseDate(end), Number(active) == 1, rewards)
            : throw new FormatException("Invalid length of array - split by '#'");

        static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);

        public static DateTime ParseDate(string? unparsedDate)
        {
            if (string.IsNullOrEmpty(unparsedDate)) throw new FormatException("Start or End DateTime is empty or null");
            try { return DateTime.ParseExact(unparsedDate, Date, CultureInfo.InvariantCulture); }
            catch (FormatException problem) { throw new FormatException("Start or End DateTime Parse Error: " + problem.Message); }
        }
    }
}
