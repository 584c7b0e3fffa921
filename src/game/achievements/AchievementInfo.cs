namespace Wendmoor.Achievements;

/// <summary>
/// How the progress of an achievement is counted. With Standard, each stage has a count of its own; with the other types, all stages share one.
/// </summary>
public enum AchievementType { Upgrade = 0, Standard = 1, StandardIncremental = 2 }

/// <summary>One achievement from content/economy/achievements.json. Each of its three stages has a higher goal than the one before.</summary>
/// <param name="requiredTimes">The minutes for each stage, if the achievement has a time limit.</param>
public sealed record AchievementInfo(
    string achievementID, string titleString, string questString, AchievementType achievementType, int[] requiredValues,
    int[] starRewards, int[] diamondRewards, int[]? requiredTimes = null)
{
    public const int StageCount = 3;

    /// <summary>Returns the text that tells the player what to do for a stage.</summary>
    public string GetQuestText(int stage) => Texts.Get(questString)
        .Replace("requiredValue", Texts.FormatNumber(requiredValues[stage]), StringComparison.Ordinal)
        .Replace("requiredTime", requiredTimes is null ? "" : UIController.GetFormattedTime(requiredTimes[stage] * 60).Trim(), StringComparison.Ordinal);
}

/// <summary>All achievements. Saves refer to them by their id, so an id must never change.</summary>
public sealed record AchievementDatabase(AchievementInfo[] AchievementItem)
{
    static readonly PerRun<AchievementDatabase> current = new(static () => Content.Read<AchievementDatabase>("economy/achievements.json"));

    public static AchievementDatabase Current => current.Value;
}
