using static Wendmoor.Balance.BaseResourceSpriteData;
using static Wendmoor.Balance.SingleBoxSpriteData;

namespace Wendmoor.Balance;

/// <summary>Creates rewards, either directly or from a string such as "coin;||250#coin3".</summary>
public static class BaseGiftableResourceFactory
{
    /// <summary>The kinds of rewards. The text of a reward begins with its kind, as in "coin;||250#coin3".</summary>
    public enum BaseResroucesType { coin, diamond, positiveEnergy, booster, medicine, decoration, bundle, exp }

    public static BaseGiftableResource CreateCoinGiftableResource(int amount, SpriteType spriteType, EconomySource sourceOfGift) =>
        new SoftCurrencyGiftableResource(amount, spriteType, sourceOfGift);

    public static BaseGiftableResource CreateDiamondGiftableResource(int amount, SpriteType spriteType, EconomySource sourceOfGift) =>
        new HardCurrencyGiftableResource(amount, spriteType, sourceOfGift);

    public static BaseGiftableResource CreateExpGiftableResource(int amount, SpriteType spriteType, EconomySource sourceOfGift) =>
        new ExpGiftableResource(amount, spriteType, sourceOfGift);

    public static BaseGiftableResource CreatePositiveEnergyGiftableResource(int amount, SpriteType spriteType, EconomySource sourceOfGift) =>
        new PositiveEnergyGiftableResource(amount, spriteType, sourceOfGift);

    public static BaseGiftableResource CreateBoosterGiftableResource(int boosterID, int amount, SpriteType spriteType, EconomySource sourceOfGift) =>
        new BoosterResource(boosterID, amount, spriteType, sourceOfGift);

    public static BaseGiftableResource CreateMedicineGiftableResource(MedicineRef medicine, int amount, SpriteType spriteType,
        EconomySource sourceOfGift) =>
        new MedicineResourceGiftableResource(medicine, amount, spriteType, sourceOfGift);

    public static BaseGiftableResource CreateDecorationGiftableResource(ShopRoomInfo decoration, int amount, SpriteType spriteType,
        EconomySource sourceOfGift) =>
        new DecorationGiftableResource(decoration, amount, spriteType, sourceOfGift);

    public static BaseGiftableResource CreateBundleGiftableResource(
        List<BaseGiftableResource> bundledGifts, int amount, EconomySource sourceOfGift, string GiftLocalizationKey, BundledRewardTypes boxType,
        BundledResourceSprite boxSpriteType) =>
        new BundleGiftableResource(bundledGifts, amount, sourceOfGift, GiftLocalizationKey, boxType, boxSpriteType);

    public static BaseGiftableResource? CreateGiftableFromString(string giftableString, EconomySource economySource) =>
        BaseResourceParser.CreateGiftableFromString(giftableString, economySource);
}
