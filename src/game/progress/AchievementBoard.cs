namespace Wendmoor.Progress;

/// <summary>
/// Connects the achievements with the reception, because neither feature knows the other. The achievements report their news here, and the
/// reception displays the news and opens the list.
/// </summary>
public sealed class AchievementBoard
{
    static readonly PerRun<AchievementBoard> current = new(() => new());

    public static AchievementBoard Instance => current.Value;

    /// <summary>Opens the list of achievements. Null if there is no list to open at the moment.</summary>
    public Action? Open { get; set; }

    /// <summary>Whether a stage of an achievement has been completed since the player last looked at the list.</summary>
    public bool HasNews
    {
        get;
        set
        {
            field = value;
            Listeners.Tell(Changed);
        }
    }

    public event Action? Changed;
}
