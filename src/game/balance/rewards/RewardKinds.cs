namespace Wendmoor.Balance;

/// <summary>
/// The pictures for rewards, such as heaps of coins in different sizes. <see cref="SpriteType.dynamic"/> stands for the reward's usual picture.
/// </summary>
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

/// <summary>The pictures for boxes that contain several rewards.</summary>
public static class SingleBoxSpriteData
{
    public enum BundledResourceSprite { none, dailyRewardBoxWeek1, goodieBox, specialBox, premiumBox, pinkBox }
}
