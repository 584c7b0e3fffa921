using static Wendmoor.Balance.BaseResourceSpriteData;

namespace Wendmoor.Shop;

// The products of the shop and their contents. Their prices are in the store's own catalogue.
public sealed partial class IAPController
{
    public static readonly string[] coinProductIDs = ["coins1", "coins2", "coins3", "coins4", "coins5", "coins6"];
    public static readonly string[] diamondProductIDs = ["diamonds1", "diamonds2", "diamonds3", "diamonds4", "diamonds5", "diamonds6"];
    public static readonly string[] promoCoinProductIDs = ["coins2_33off", "coins5_50off", "coins5_90off", "coins6_50off"];

    public static readonly string[] promoDiamondProductIDs =
    [
        "diamonds1_50off", "diamonds1_33off", "diamonds1_67off", "diamonds2_20off", "diamonds2_40off", "diamonds2_60off", "diamonds2_80off",
        "diamonds3_20off", "diamonds3_30off", "diamonds3_50off", "diamonds3_70off", "diamonds3_80off", "diamonds3_90off",
        "diamonds4_20off", "diamonds4_25off", "diamonds4_30off", "diamonds4_50off", "diamonds4_75off", "diamonds4_90off",
        "diamonds5_20off", "diamonds5_25off", "diamonds5_30off", "diamonds5_50off", "diamonds5_75off", "diamonds5_90off",
        "diamonds6_20off", "diamonds6_25off", "diamonds6_30off", "diamonds6_50off", "diamonds6_75off", "diamonds6_90off", "diamonds5_65off",
    ];

    public static readonly string[] specialPacksIDs =
    [
        "specialpack_1", "specialpack_2", "bundlepack_1", "bundlepack_2", "bundlepack_3", "bundlepack_4", "valentines_1", "easter_1", "Labor_Day_Special_Offer",
        "super_bundle_1", "super_bundle_2", "super_bundle_3", "super_bundle_4", "super_bundle_5", "bbq_bundle_offer_1",
        "halloween_bundle_offer_1", "pink_ribbon_deco_1",
        "super_bundle_3_50off", "super_bundle_6", "super_bundle_6_50off", "super_bundle_7", "super_bundle_8", "super_bundle_4_hearts",
        "super_bundle_4_hearts_50off",
        "who_bundle_offer_1", "fireworks_bundle", "valentines_2", "valentines_3",
    ];

    public static readonly string[] lootBoxIDS = ["box_1", "box_1_50off", "box_2"];

    static readonly int[] diamondPackageAmounts = [75, 130, 275, 570, 1500, 4000];
    static readonly float[] coinPackageMultipliers = [1, 3.16667f, 8, 19.5f, 41, 132.33333f];

    static IEnumerable<string> AllProducts =>
        [.. coinProductIDs, .. diamondProductIDs, .. promoCoinProductIDs, .. promoDiamondProductIDs, .. specialPacksIDs, .. lootBoxIDS];

    /// <summary>Returns the number of coins in a pack at the player's current level.</summary>
    public static int GetCoinAmount(float coinPackageMultiplier) => (int)MathF.Round(DiamondCostCalculator.GetBaseIAPCoinAmount() * coinPackageMultiplier);

    /// <summary>
    /// Returns the index of a product in a list of packs, or -1 if it isn't one of them. Discounts make no difference, so the index is 4 for both
    /// "coins5" and "coins5_90off".
    /// </summary>
    static int FindPackIndex(string productId, string[] packs, string[] discountedPacks) =>
        Array.IndexOf(packs, discountedPacks.Contains(productId) ? productId[..productId.IndexOf('_')] : productId);

    /// <summary>
    /// Returns what a product contains at the moment, and for each item the delay in seconds before its animation starts. A purchase delivers
    /// these items. The list is empty for boxes and unknown products.
    /// </summary>
    public IReadOnlyList<(BaseGiftableResource Reward, float Delay)> GetContents(string productId)
    {
        if (FindPackIndex(productId, coinProductIDs, promoCoinProductIDs) is >= 0 and var coinPackIndex)
            return [(new SoftCurrencyGiftableResource(GetCoinAmount(coinPackageMultipliers[coinPackIndex]), SpriteType.dynamic, EconomySource.IAP), Delay: 0)];
        if (FindPackIndex(productId, diamondProductIDs, promoDiamondProductIDs) is >= 0 and var diamondPackIndex)
            return [(new HardCurrencyGiftableResource(diamondPackageAmounts[diamondPackIndex], SpriteType.dynamic, EconomySource.IAP), Delay: 0)];
        if (!specialPacksIDs.Contains(productId)) return [];
        if (FindSpecialPack(productId) is { } pack) return [.. pack.Contents];
        return [.. (BundleManager.GetPackage(productId)?.AllRewards ?? []).Select(static reward => reward.ContainedReward).OfType<BaseGiftableResource>()
            .Select(static reward => (reward, 0f))];
    }

    static IAPSpecialPack? FindSpecialPack(string productId) => Array.Find(GameData.Current.SpecialPacks, pack => pack.productID == productId);

    /// <summary>Returns the discount that is part of the product's id, as a text such as "50% off", or an empty string for the full price.</summary>
    public static string GetDiscountText(string productId) => productId.EndsWith("off", StringComparison.Ordinal) && productId.LastIndexOf('_') is > 0 and var separatorIndex
        ? Texts.Get("DISCOUNT_OFF", productId[(separatorIndex + 1)..^3]) : "";

    /// <summary>Whether the product contains anything at the moment. Products without contents can't be bought.</summary>
    public bool HasContents(string productId) =>
        lootBoxIDS.Contains(productId) ? LootBoxes?.GetPossibleContents(productId) is not null : GetContents(productId).Count > 0;
}
