using static Wendmoor.Balance.BaseResourceSpriteData;

namespace Wendmoor.Shop;

/// <summary>The festival to which a pack belongs. The player's purchases are counted separately for each festival.</summary>
public enum Occasion { Valentine = 0, Easter = 1, None = 2 }

/// <summary>
/// A pack of items, as described in content/economy/special-packs.json. If it contains coins, their number depends on the player's level.
/// </summary>
/// <param name="coinPackMultiplier">The number of coins, as a multiple of the base amount for packs.</param>
/// <param name="boosterID">The id of the booster in the pack; negative if there is none.</param>
/// <param name="decorations">The tags of the decorations. The pack contains one of each.</param>
public sealed record IAPSpecialPack(
    string productID, float coinPackMultiplier = 0, int diamondAmount = 0, int positiveAmount = 0, int boosterID = -1,
    string[]? decorations = null, MedicineGift[]? medicines = null, Occasion occasion = Occasion.None, bool isStarterPack = false)
{
    const float NoCoins = 0.001f;

    public sealed record Database(IAPSpecialPack[] specialPacks);

    /// <summary>The contents of the pack at the player's current level. Each item comes with the delay in seconds before its animation starts.</summary>
    public IEnumerable<(BaseGiftableResource Reward, float Delay)> Contents
    {
        get
        {
            if (coinPackMultiplier > NoCoins)
                yield return (new SoftCurrencyGiftableResource(IAPController.GetCoinAmount(coinPackMultiplier), SpriteType.dynamic, EconomySource.IAP),
                    Delay: 0.4f);
            if (diamondAmount > 0) yield return (new HardCurrencyGiftableResource(diamondAmount, SpriteType.dynamic, EconomySource.IAP), Delay: 0);
            foreach (var tag in decorations ?? [])
                if (GameData.Current.ObjectInfos.Find(tag) is { } decoration)
                    yield return (new DecorationGiftableResource(decoration, amount: 1, SpriteType.dynamic, EconomySource.IAP), Delay: 0.8f);
            if (medicines is { Length: > 0 })
            {
                var delay = 0.2f;
                foreach (var tool in new SuperBundlePackage(string.Join('*', medicines.Select(static gift => gift.GetMedicineCode()))).GetRewards())
                    if (tool.ContainedReward is { } reward) yield return (reward, delay += 0.2f);
            }
            if (positiveAmount > 0) yield return (new PositiveEnergyGiftableResource(positiveAmount, SpriteType.dynamic, EconomySource.IAP), Delay: 1);
            if (boosterID >= 0) yield return (new BoosterResource(boosterID, amount: 1, SpriteType.dynamic, EconomySource.IAP), Delay: 1.5f);
        }
    }

    /// <summary>Gives the player the contents. The caller has to save.</summary>
    public void ApplyPack()
    {
        foreach (var (reward, delay) in Contents.ToArray()) PurchaseDelivery.Deliver(reward, delay);
        var player = Game.Instance.gameState();
        if (isStarterPack) player.SetStarterPackUsed(true);
        if (occasion == Occasion.Easter) player.IncrementIAPEasterCount();
        if (occasion == Occasion.Valentine) player.IncrementIAPValentineCount();
    }
}
