using System.Numerics;
using static Wendmoor.Balance.BaseGiftableResourceFactory;
using static Wendmoor.Balance.BaseResourceSpriteData;

namespace Wendmoor.Balance;

/// <summary>A reward of coins, diamonds, energy or experience.</summary>
public abstract class CountedGiftableResource(
    BaseResroucesType rewardType, ResourceType resource, GiftType giftType, string nameKey, int amount, SpriteType spriteType, EconomySource economySource)
    : BaseGiftableResource(rewardType, amount, spriteType, economySource)
{
    public override void Collect(bool updateCounter) => Player.AddResource(resource, amount, GetEconomySource(), updateCounter);
    public override bool IsSameAs(BaseGiftableResource resource) => resource.rewardType == rewardType;
    public override string GetIconForGift() => rewardType.ToString();
    public override string GetLocalizationKey() => nameKey;

    public override void SpawnParticle(Vector2 startPoint, float delay = 0, Action? onStart = null, Action? onEnd = null) =>
        ShowFlyingIcon(giftType, startPoint, delay, picture: null, startScale: 1.2f, onStart: null, onEnd: CreateCounterUpdate());

    protected Action CreateCounterUpdate()
    {
        var state = Player;
        var arrivingAmount = amount;
        return () => state.UpdateCounter(resource, arrivingAmount);
    }
}

public sealed class SoftCurrencyGiftableResource(int amount, SpriteType spriteType, EconomySource economySource)
    : CountedGiftableResource(BaseResroucesType.coin, ResourceType.Coin, GiftType.Coin, "COINS", amount, spriteType, economySource);

public sealed class HardCurrencyGiftableResource(int amount, SpriteType spriteType, EconomySource economySource)
    : CountedGiftableResource(BaseResroucesType.diamond, ResourceType.Diamonds, GiftType.Diamond, "DIAMONDS", amount, spriteType, economySource);

public sealed class ExpGiftableResource(int amount, SpriteType spriteType, EconomySource economySource)
    : CountedGiftableResource(BaseResroucesType.exp, ResourceType.Exp, GiftType.Exp, "-", amount, spriteType, economySource);

public sealed class PositiveEnergyGiftableResource(int amount, SpriteType spriteType, EconomySource economySource)
    : CountedGiftableResource(BaseResroucesType.positiveEnergy, ResourceType.PositiveEnergy, GiftType.PositiveEnergy, "POSITIVE_ENERGY",
        amount, spriteType, economySource)
{
    public override void SpawnParticle(Vector2 startPoint, float delay = 0, Action? onStart = null, Action? onEnd = null) =>
        ShowFlyingIcon(GiftType.PositiveEnergy, startPoint, delay, picture: null, startScale: 1, onStart, CreateCounterUpdate() + onEnd);
}
