namespace Wendmoor.Balance;

/// <summary>The picture of a reward, which is either the standard picture for its kind or a special one, such as a larger heap of coins.</summary>
public static class BaseResourceSpriteData
{
    public enum SpriteType
    {
        dynamic, coin1, coin2, coin3, coin4, coin5, coin6,
        diamond1, diamond2, diamond3, diamond4, diamond5, diamond6, positiveEnergy1,
    }

    /// <summary>Returns the name of the picture, or null for <see cref="SpriteType.dynamic"/>.</summary>
    public static string? GetSprite(SpriteType type) => type == SpriteType.dynamic ? null : $"Reward({type})";
}

/// <summary>The picture of a box that contains several rewards.</summary>
public static class SingleBoxSpriteData
{
    public enum BundledResourceSprite { none, dailyRewardBoxWeek1, goodieBox, specialBox, premiumBox, pinkBox }
}
