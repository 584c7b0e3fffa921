using static Wendmoor.Balance.BaseGiftableResourceFactory;
using static Wendmoor.Balance.BaseResourceSpriteData;
using static Wendmoor.Core.BaseGameState;

namespace Wendmoor.Balance;

/// <summary>
/// The kinds of boxes. The courier brings the first three, which are listed from the least to the most valuable. The others are boxes from VIPs
/// and the epidemic centre, and treasure chests.
/// </summary>
public enum CaseTier { Small = 0, Medium = 1, Large = 2, Vip = 3, Epidemic = 4, Chest = 5 }

/// <summary>
/// The amounts and probabilities of what boxes can contain, read from content/economy/cases.json. The lists are indexed by tier, and the upper
/// bound of a range is exclusive. The contents of the courier's boxes are defined separately.
/// </summary>
public sealed record CasePrizesParams(
    float[][] coinRanges, float[][] diamondRanges, float[][] positiveEnergyRanges, int[] itemAmount, int[] decoAmount, float[][] boosterProbabilities);

/// <summary>Chooses the random contents of boxes. The contents aren't saved, so they should be given to the player in the same step of the game.</summary>
public static class CasePrizeGenerator
{
    public sealed record Fallback(int Tier, string rewardConfig);

    /// <param name="collectXP">The experience that the player gets for putting a small or a medium box on the shelf.</param>
    /// <param name="treasureWeights">The relative probabilities of coins, diamonds and tools in a treasure chest.</param>
    public sealed record CaseSettings(CasePrizesParams casePrizesParams, Fallback[] prizesFallback, int[] collectXP, Dictionary<string, float> treasureWeights);

    static readonly PerRun<CaseSettings> settings = new(static () => Content.Read<CaseSettings>("economy/cases.json"));
    static readonly PerRun<Dictionary<int, string>> remoteBoxes = new(static () => []);

    public static CaseSettings Settings => settings.Value;
    static CasePrizesParams PrizeParams => Settings.casePrizesParams;
    static BaseGameState Player => BaseGameState.Current!;

    /// <summary>Stores the remote settings for the contents of the courier's boxes. Once a box has been set, later calls don't change it.</summary>
    public static void Initialize(IReadOnlyDictionary<string, object?> parameters)
    {
        foreach (var (key, value) in parameters)
            if (key is ['t', 'i', 'e', 'r', >= '1' and <= '3' and var number] && value is string text) remoteBoxes.Value.TryAdd(number - '1', text);
            else Log.Warning($"Problem with parsing string: {key} to enum Tiers");
    }

    /// <summary>Returns one of the courier's three boxes with its contents, or null if it has no valid definition.</summary>
    public static BundleGiftableResource? CreateDepotBox(int tier)
    {
        var text = remoteBoxes.Value.GetValueOrDefault(tier) is { Length: > 0 } remoteText
            ? remoteText
            : Array.Find(Settings.prizesFallback, fallback => fallback.Tier == tier)?.rewardConfig;
        return BaseResourceParser.CreateGiftableFromString(text, EconomySource.GiftBoxPrize) as BundleGiftableResource;
    }

    /// <summary>Chooses random currencies, tools, decorations and boosters for a box of this tier. Some of them may be missing.</summary>
    public static List<BaseGiftableResource> StandardPrize(CaseTier tier, EconomySource source) =>
    [
        .. CreateRewardIfPositive(CoinGambling(tier), CreateCoinGiftableResource, source),
        .. CreateRewardIfPositive(DiamondGambling(tier), CreateDiamondGiftableResource, source),
        .. CreateRewardIfPositive(RoundToFives(GetRandomAmount(PrizeParams.positiveEnergyRanges, tier)), CreatePositiveEnergyGiftableResource, source),
        .. ItemGambling(tier, source), .. DecorationGambling(tier, source), .. BoosterGambling(tier, source),
    ];

    public static List<BaseGiftableResource> PrepareCasePrizeForVip() =>
    [
        .. CreateRewardIfPositive(DiamondGambling(CaseTier.Vip), CreateDiamondGiftableResource, EconomySource.GiftBoxPrize),
        .. ItemGambling(CaseTier.Vip, EconomySource.GiftBoxPrize), .. DecorationGambling(CaseTier.Vip, EconomySource.GiftBoxPrize),
    ];

    /// <summary>
    /// Returns the random contents of a treasure chest: coins, a tool or diamonds. If diamonds are allowed, players who have spent diamonds or
    /// real money since the last chest always get some.
    /// </summary>
    public static List<BaseGiftableResource> PrepareCasePrizeForTreasure(bool canContainDiamonds)
    {
        const EconomySource Source = EconomySource.GiftBoxPrize;
        if (canContainDiamonds && (Player.IAPBoughtLately || Player.DiamondUsedLately))
        {
            var amount = Player.IAPBoughtLately ? BalanceableFactory.CreateTreasureChestDiamondsAfterIAPBalanceable().GetBalancedValue() : 1;
            Player.IAPBoughtLately = false;
            Player.DiamondUsedLately = false;
            return [CreateDiamondGiftableResource(Math.Max(amount, 1), SpriteType.dynamic, Source)];
        }
        float GetWeight(string kind) => Settings.treasureWeights.GetValueOrDefault(kind);
        var diamonds = canContainDiamonds ? GetWeight("Diamonds") : 0;
        var randomWeight = RandomFloat(0, 1) * (GetWeight("Coins") + diamonds + GetWeight("Tools"));
        return randomWeight < GetWeight("Coins") ? [CreateCoinGiftableResource(Math.Max(CoinGambling(CaseTier.Chest), 5), SpriteType.dynamic, Source)]
            : randomWeight < GetWeight("Coins") + diamonds ? [CreateDiamondGiftableResource(Math.Max(DiamondGambling(CaseTier.Chest), 1), SpriteType.dynamic, Source)]
            : ItemGambling(CaseTier.Chest, Source);
    }

    // Single draws --------------------------------------------------------------------------------------------------------

    static float GetRandomAmount(float[][] ranges, CaseTier tier) => ranges[(int)tier] is [var min, var max] ? RandomFloat(min, max) : 0;
    static int RoundToFives(float amount) => ((int)amount + 2) / 5 * 5;

    public static int CoinGambling(CaseTier tier) => RoundToFives(GetRandomAmount(PrizeParams.coinRanges, tier));
    public static int DiamondGambling(CaseTier tier) => (int)GetRandomAmount(PrizeParams.diamondRanges, tier);

    static IEnumerable<BaseGiftableResource> CreateRewardIfPositive(int amount, Func<int, SpriteType, EconomySource, BaseGiftableResource> createReward,
        EconomySource source) =>
        amount > 0 ? [createReward(amount, SpriteType.dynamic, source)] : [];

    static List<BaseGiftableResource> ItemGambling(CaseTier tier, EconomySource source)
    {
        var shovelSource = tier switch
        {
            CaseTier.Small => DrawShovelSource.GoodieBox1,
            CaseTier.Medium => DrawShovelSource.GoodieBox2,
            CaseTier.Large => DrawShovelSource.GoodieBox3,
            CaseTier.Vip => DrawShovelSource.VIPBox,
            CaseTier.Epidemic => DrawShovelSource.EpidemyBox,
            _ => DrawShovelSource.TreasureChest,
        };
        return CreateGroupedRewards(Enumerable.Range(0, PrizeParams.itemAmount[(int)tier]).Select(_ => Player.GetRandomSpecial(shovelSource)),
            (item, amount) => CreateMedicineGiftableResource(item, amount, SpriteType.dynamic, source));
    }

    static List<BaseGiftableResource> DecorationGambling(CaseTier tier, EconomySource source)
    {
        var unlocked = GameData.Current.ObjectInfos.RandomRewardDecorations.Where(static decoration => decoration.unlockLVL <= Player.hospitalLevel).ToArray();
        // The last decoration in the list is never chosen, unless it is the only one.
        return CreateGroupedRewards(Enumerable.Range(0, unlocked.Length > 0 ? PrizeParams.decoAmount[(int)tier] : 0)
            .Select(_ => unlocked[RandomNumber(Math.Max(unlocked.Length - 1, 1))]),
            (decoration, amount) => CreateDecorationGiftableResource(decoration, amount, SpriteType.dynamic, source));
    }

    static List<BaseGiftableResource> BoosterGambling(CaseTier tier, EconomySource source)
    {
        var boosters = GameData.Current.Boosters.StandardIDs;
        return CreateGroupedRewards(PrizeParams.boosterProbabilities[(int)tier].Where(static chance => RandomFloat(0, 1) < chance)
            .Select(_ => boosters[RandomNumber(boosters.Length)]),
            (booster, amount) => CreateBoosterGiftableResource(booster, amount, SpriteType.dynamic, source));
    }

    static List<BaseGiftableResource> CreateGroupedRewards<T>(IEnumerable<T> drawn, Func<T, int, BaseGiftableResource> createReward) =>
        [.. drawn.GroupBy(static one => one).Select(group => createReward(group.Key, group.Count()))];
}
