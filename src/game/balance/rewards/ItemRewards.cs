using System.Numerics;
using static Wendmoor.Balance.BaseGiftableResourceFactory;
using static Wendmoor.Balance.BaseResourceSpriteData;

namespace Wendmoor.Balance;

public sealed class BoosterResource(int boosterID, int amount, SpriteType spriteType, EconomySource economySource)
    : BaseGiftableResource(BaseResroucesType.booster, amount, spriteType, economySource)
{
    BoosterDatabase.Booster Booster => GameData.Current.Boosters.boosters[boosterID];

    public int GetBoosterID() => boosterID;
    public override void Collect(bool updateCounter) =>
        BoosterManager.Instance.AddBooster(boosterID, GetEconomySource(), updateIndicators: true, amount);
    public override bool IsSameAs(BaseGiftableResource resource) => resource is BoosterResource other && other.GetBoosterID() == boosterID;
    public override string GetIconForGift() => Booster.icon;
    public override string GetLocalizationKey() => Booster.shortInfo;

    public override void SpawnParticle(Vector2 startPoint, float delay = 0, Action? onStart = null, Action? onEnd = null) =>
        ShowFlyingIcon(GiftType.Booster, startPoint, delay, Booster.icon, startScale: 2);
}

/// <summary>
/// A medicine or another item for the laboratory's stock. It is added even if the storage or the tank is full, because a reward is never lost.
/// </summary>
public sealed class MedicineResourceGiftableResource(MedicineRef medicine, int amount, SpriteType spriteType, EconomySource economySource)
    : BaseGiftableResource(BaseResroucesType.medicine, amount, spriteType, economySource)
{
    public MedicineRef GetMedicine() => medicine;
    public override void Collect(bool updateCounter) => Player.AddResource(medicine, amount, canExceedLimit: true, GetEconomySource());
    public override bool IsSameAs(BaseGiftableResource resource) =>
        resource is MedicineResourceGiftableResource other && other.GetMedicine() == medicine;
    public override string GetIconForGift() => medicine.Entry.image;
    public override string GetLocalizationKey() => medicine.Entry.Name;

    public override void SpawnParticle(Vector2 startPoint, float delay = 0, Action? onStart = null, Action? onEnd = null) =>
        ShowFlyingIcon(medicine.type == MedicineType.Special ? GiftType.Special
        : GiftType.Medicine, startPoint, delay, medicine.Entry.image, startScale: 1, onStart, CreateCounterUpdate() + onEnd);

    // The medicine is already in the stock, but the counter doesn't include it until the icon arrives.
    Action? CreateCounterUpdate()
    {
        var counter = UIController.Current?.storageCounter;
        var arrivingAmount = amount;
        var isTank = medicine.IsMedicineForTankElixir();
        counter?.AddLater(arrivingAmount, isTank);
        // If the scene has changed before the icon arrives, there is nothing to update.
        return counter is null ? null : () => { if (UIController.Current?.storageCounter == counter) counter.Remove(arrivingAmount, isTank); };
    }
}

/// <summary>One or more identical decorations. They are added to those that the player owns but hasn't placed.</summary>
public sealed class DecorationGiftableResource(ShopRoomInfo decoration, int amount, SpriteType spriteType, EconomySource economySource)
    : BaseGiftableResource(BaseResroucesType.decoration, amount, spriteType, economySource)
{
    public ShopRoomInfo GetDecoInfo() => decoration;
    public override void Collect(bool updateCounter) => Player.AddToObjectStored(decoration, amount);
    public override bool IsSameAs(BaseGiftableResource resource) =>
        resource is DecorationGiftableResource other && other.GetDecoInfo().Tag == decoration.Tag;
    public override string GetIconForGift() => decoration.ShopImage;
    public override string GetLocalizationKey() => decoration.ShopTitle;

    public override void SpawnParticle(Vector2 startPoint, float delay = 0, Action? onStart = null, Action? onEnd = null) =>
        ShowFlyingIcon(GiftType.Drawer, startPoint, delay, decoration.ShopImage, startScale: 2, onStart, onEnd);
}
