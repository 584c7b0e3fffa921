namespace Wendmoor.Balance;

/// <summary>A reward's picture: the kind's own, or a fixed one such as a larger heap of coins.</summary>
public static class BaseResourceSpriteData
{
    public enum SpriteType
    {
        dynamic, coin1, coin2, coin3, coin4, coin5, coin6,
        diamond1, diamond2, diamond3, diamond4, diamond5, diamond6, positiveEnergy1,
    }

    /// <summary>The name of the picture; null for <see cref="SpriteType.dynamic"/>.</summary>
    public static string? GetSprite(SpriteType type) => type == SpriteType.dynamic ? null : $"Reward({type})";
}

/// <summary>The picture of a box that holds several rewards.</summary>
public static class SingleBoxSpriteData
{
    public enum BundledResourceSprite { none, dailyRewardBoxWeek1, goodieBox, specialBox, premiumBox, pinkBox }
}
