using static Wendmoor.Balance.BaseGiftableResourceFactory;
using static Wendmoor.Balance.BaseResourceSpriteData;

namespace Wendmoor.Friendship;

public sealed record GiftReward(GiftRewardType rewardType, BaseGiftableResource Item)
{
    /// <summary>Gives the reward to the player without showing it. It is shown later, when the present is unwrapped.</summary>
    public void Collect() => Item.Collect(updateCounter: false);
}

/// <summary>Chooses the content of a present at random when the player opens it.</summary>
public sealed class GiftRewardGenerator(GiftRewardGeneratorData giftRewardGeneratorData)
{
    const int MinCoins = 25, MaxCoins = 50;

    public static readonly MedicineRef GreenElixir = new(MedicineType.AdvancedElixir, id: 0);

    /// <summary>The ids of the tools that extend the storage and the tank. One number is missing, because it belongs to the shovel.</summary>
    static readonly int[] storageUpgradableItemsIndexes = [0, 1, 2, 4, 5, 6];
    const int ShovelID = 3;

    public GiftReward GenerateReward()
    {
        var kind = PickByWeight(giftRewardGeneratorData.GetRewardProbabilityMap(), GiftRewardType.Default);
        if (GetConcreteGiftReward(kind) is { } good) return new(kind, good);
        Log.Warning($"Presents can't contain {kind}, so this one contains coins.");
        return new(GiftRewardType.Coin, GetConcreteGiftReward(GiftRewardType.Coin)!);
    }

    BaseGiftableResource? GetConcreteGiftReward(GiftRewardType giftType)
    {
        const EconomySource Source = EconomySource.GiftReward;
        var data = giftRewardGeneratorData;
        return giftType switch
        {
            GiftRewardType.Coin => CreateCoinGiftableResource(GoldAmountBasedOnLevel(), SpriteType.dynamic, Source),
            GiftRewardType.Diamond => CreateDiamondGiftableResource(data.amountOfHeartsPerGift, SpriteType.dynamic, Source),
            GiftRewardType.Mixture => CreateMedicineGiftableResource(PickByWeight(data.GetMixtureProbabilityMap(), GreenElixir),
                data.amountOfMixturesPerGift, SpriteType.dynamic, Source),
            GiftRewardType.StorageUpgrader =>
                CreateTool(storageUpgradableItemsIndexes[BaseGameState.RandomNumber(0, storageUpgradableItemsIndexes.Length)],
                data.amountOfStorageUpgraderPerGift),
            GiftRewardType.Shovel => CreateTool(ShovelID, data.amountOfShovelPerGift),
            GiftRewardType.PositiveEnergy => CreatePositiveEnergyGiftableResource(data.amountOfPositiveEnergy, SpriteType.dynamic, Source),
            _ => null,
        };

        static BaseGiftableResource CreateTool(int id, int amount) =>
            CreateMedicineGiftableResource(new MedicineRef(MedicineType.Special, id), amount, SpriteType.dynamic, Source);
    }

    public int GoldAmountBasedOnLevel() =>
        Math.Clamp((int)MathF.Ceiling(giftRewardGeneratorData.aParameter * Game.Instance.gameState().GetHospitalLevel() + giftRewardGeneratorData.bParameter),
            MinCoins, MaxCoins);

    static T PickByWeight<T>(List<(T Kind, int Weight)> weights, T fallback)
    {
        var roll = MathF.Floor(BaseGameState.RandomFloat(0, 1) * 100);
        var sum = 0;
        foreach (var (kind, weight) in weights)
            if ((sum += weight) > roll) return kind;
        return fallback;
    }
}
