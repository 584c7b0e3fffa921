namespace Wendmoor.Achievements;

/// <summary>How an achievement counts: each stage from its beginning, or one total over all stages.</summary>
public enum AchievementType { Upgrade = 0, Standard = 1, StandardIncremental = 2 }

/// <summary>One achievement of content/economy/achievements.json. Its three stages want more each time.</summary>
/// <param name="requiredTimes">For those that must be done in time: minutes for each stage.</param>
public sealed record AchievementInfo(
    string achievementID, string titleString, string questString, AchievementType achievementType, int[] requiredValues,
    int[] starRewards, int[] diamondRewards, int[]? requiredTimes = null)
{
    public const int Stages = 3;

    /// <summary>What to do for a stage.</summary>
    public string Quest(int stage) => Texts.Get(questString)
        .Replace("requiredValue", Texts.Number(requiredValues[stage]), StringComparison.Ordinal)
        .Replace("requiredTime", requiredTimes is null ? "" : UIController.GetFormattedTime(requiredTimes[stage] * 60).Trim(), StringComparison.Ordinal);
}

/// <summary>All achievements. Records know them by their places, so new ones go to the end.</summary>
public sealed record AchievementDatabase(AchievementInfo[] AchievementItem)
{
    static readonly PerRun<AchievementDatabase> current = new(static () => Content.Read<AchievementDatabase>("economy/achievements.json"));

    public static AchievementDatabase Current => current.Value;
}
