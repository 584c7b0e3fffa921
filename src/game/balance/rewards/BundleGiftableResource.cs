using System.Numerics;
using static Wendmoor.Balance.BaseGiftableResourceFactory;
using static Wendmoor.Balance.BaseResourceSpriteData;
using static Wendmoor.Balance.SingleBoxSpriteData;

namespace Wendmoor.Balance;

/// <summary>A box of rewards. Its amount is the number of times that the contents are given.</summary>
public sealed class BundleGiftableResource(
    List<BaseGiftableResource> bundledGifts, int amount, EconomySource economySource, string localizationKey, BundledRewardTypes bundleType,
    BundledResourceSprite boxSpriteType)
    : BaseGiftableResource(BaseResroucesType.bundle, amount, SpriteType.dynamic, economySource)
{
    public List<BaseGiftableResource> GetBundledGifts() => bundledGifts;
    public BundledRewardTypes GetGiftBoxType() => bundleType;
    public BundledResourceSprite GetBoxImageCoverType() => boxSpriteType;

    public override void Collect(bool updateCounter)
    {
        for (var i = 0; i < amount; i++)
            foreach (var gift in bundledGifts) gift.Collect(updateCounter);
    }

    public override bool IsSameAs(BaseGiftableResource resource) => false;
    public override string? GetIconForGift() => null;
    public override string GetMainImageForGift() => $"Box({boxSpriteType})";
    public override string GetLocalizationKey() => localizationKey;

    /// <summary>Does nothing, because the icons of the contents are shown when the box is opened.</summary>
    public override void SpawnParticle(Vector2 startPoint, float delay = 0, Action? onStart = null, Action? onEnd = null) { }
}
