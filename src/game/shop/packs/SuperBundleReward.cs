using System.Globalization;
using System.Numerics;
using static Wendmoor.Balance.BaseResourceSpriteData;

namespace Wendmoor.Shop;

/// <summary>One item in a pack. Each call to <see cref="Collect"/> gives it to the player again.</summary>
public interface ISuperBundleReward
{
    /// <summary>Gives the player the item at once. Its flying icon appears after the given delay, in seconds.</summary>
    void Collect(float delay);
    int GetAmount();
    string GetName();
    string? GetSprite();

    /// <summary>The resource that the player receives, or null if the game has no such resource.</summary>
    BaseGiftableResource? ContainedReward { get; }
    bool IsAccesibleByPlayer();
}

public sealed class SuperBundleRewardCoin(int amount) : BubbleBoyRewardCoin(amount), ISuperBundleReward
{
    protected override EconomySource Source => EconomySource.SuperBundle;
    public override void Collect(float delay) => PurchaseDelivery.Deliver(ContainedReward, delay);
    public string? GetSprite() => sprite;
}

public sealed class SuperBundleRewardDiamond(int amount) : BubbleBoyRewardDiamond(amount), ISuperBundleReward
{
    protected override EconomySource Source => EconomySource.SuperBundle;
    public override void Collect(float delay) => PurchaseDelivery.Deliver(ContainedReward, delay);
    public string? GetSprite() => sprite;
}

public sealed class SuperBundleRewardBooster(int boosterID, int amount) : BubbleBoyRewardBooster(boosterID, amount), ISuperBundleReward
{
    protected override EconomySource Source => EconomySource.IAPShopBundle;
    public override void Collect(float delay) => PurchaseDelivery.Deliver(ContainedReward, delay);
    public string? GetSprite() => sprite;
}

public sealed class SuperBundleRewardDecoration(ShopRoomInfo decoration, int amount) : BubbleBoyRewardDecoration(decoration, amount), ISuperBundleReward
{
    public override void Collect(float delay) => PurchaseDelivery.Deliver(ContainedReward, delay);
    public string? GetSprite() => sprite;
}

public sealed class SuperBundleRewardMedicine(MedicineRef medicine, int amount) : BubbleBoyRewardMedicine(medicine, amount), ISuperBundleReward
{
    protected override EconomySource Source => EconomySource.IAPShopBundle;
    public override void Collect(float delay) => PurchaseDelivery.Deliver(ContainedReward, delay);
    public string? GetSprite() => sprite;
}

/// <summary>Positive energy in a pack. Unlike the other kinds of items, it is never a prize in the bubble boy's game.</summary>
public sealed class SuperBundleRewardPositiveEnergy(int amount) : ISuperBundleReward
{
    public BaseGiftableResource ContainedReward => new PositiveEnergyGiftableResource(amount, SpriteType.dynamic, EconomySource.IAPShopBundle);
    public void Collect(float delay) => PurchaseDelivery.Deliver(ContainedReward, delay);
    public int GetAmount() => amount;
    public string GetName() => Texts.Get("SPECIAL_ITEM/POSITIVE_ENERGY");
    public string? GetSprite() => ContainedReward.GetMainImageForGift();

    /// <summary>Whether the player can earn positive energy yet. This requires the playground and a certain level.</summary>
    public bool IsAccesibleByPlayer() => PurchaseDelivery.CanAddPositiveEnergy;
    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{{type: {nameof(SuperBundleRewardPositiveEnergy)}, amount: {amount}}}");
}

/// <summary>Gives the player what they have bought in the shop.</summary>
public static class PurchaseDelivery
{
    /// <summary>The position on the canvas where the flying icons of bought items start. It is a little below the middle.</summary>
    public static Vector2 IconStart => Engine.Current.Ui.CanvasSize / 2 + new Vector2(0, 130);

    public static bool CanAddPositiveEnergy => BaseGameState.Current is { CanAddPositiveEnergy: true };

    public static void Deliver(BaseGiftableResource? reward, float delay)
    {
        if (reward is null || reward.GetGiftAmount() < 1) return;
        reward.Collect(updateCounter: false);
        reward.SpawnParticle(IconStart, delay);
    }
}
