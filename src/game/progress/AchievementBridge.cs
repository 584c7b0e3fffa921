namespace Wendmoor.Progress;

/// <summary>
/// Connects the achievements with the reception, because neither feature knows about the other. The achievements report their news here, and the
/// reception displays the news and opens the list.
/// </summary>
public sealed class AchievementBridge
{
    static readonly PerRun<AchievementBridge> current = new(() => new());

    public static AchievementBridge Instance => current.Value;

    /// <summary>Opens the list of achievements. Null if there is no list to open at the moment.</summary>
    public Action? OpenList { get; set; }

    /// <summary>
    /// Whether a stage of an achievement has been completed since the player last looked at the list, or the list has closed after one reward
    /// although there are more to collect.
    /// </summary>
    public bool HasUnseenStage
    {
        get;
        set
        {
            field = value;
            Listeners.Notify(Changed);
        }
    }

    public event Action? Changed;
}
