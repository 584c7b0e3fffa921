namespace Wendmoor.Storefront;

/// <summary>Names, pictures and ribbons of cards in the shop, and the contents of some packs, from content/economy/shop-cards.json.</summary>
sealed record ShopCards(ShopCards.Diamonds[] diamondCards, ShopCards.Coins[] coinCards, ShopCards.Bundle[] bundleCards)
{
#pragma warning disable RS0030 // This reads a file, and the code that needs it has to wait for it.
    static readonly PerRun<Task<ShopCards>> readTask = new(static () => Task.Run(static () => Content.Read<ShopCards>("economy/shop-cards.json")));
#pragma warning restore RS0030

    public static ShopCards Current => readTask.Value.GetAwaiter().GetResult();

    /// <summary>Starts reading the file early, so that nobody has to wait when the shop opens.</summary>
    public static void StartReading() => _ = readTask.Value;

    /// <param name="picture">The name of the model that is shown on the card.</param>
    public sealed record Diamonds(int index, string IAPName, string picture, float size, string ribbon = "");
    public sealed record Coins(IAPShopCoinPackageID ID, string IAPName, string picture, float size, string ribbon = "");

    /// <param name="PackageName">The text key of the title that is shown when the player is asked to confirm the purchase.</param>
    public sealed record Bundle(
        IAPShopBundleID ID, string IAPName, string PackageName, string picture, int amount = 0, string? medicine = null, RewardData[]? rewardsData = null)
    {
        public IReadOnlyList<ISuperBundleReward> Rewards => rewardsData is { } several ? Array.ConvertAll(several, static reward => reward.GetReward())
            : medicine is not null && MedicineRef.Parse(medicine) is { } tool
                ? [new SuperBundleRewardMedicine(tool, amount)]
                : [new SuperBundleRewardPositiveEnergy(amount)];
    }

    public enum RewardKind { CoinsRewardData, PositiveEnergyRewardData }

    public sealed record RewardData(RewardKind type, int amount)
    {
        public ISuperBundleReward GetReward() =>
            type == RewardKind.CoinsRewardData ? new SuperBundleRewardCoin(amount) : new SuperBundleRewardPositiveEnergy(amount);
    }
}
