namespace Wendmoor.Progress;

/// <summary>The player's achievements hang at the reception. Both know only this board: the one marks it, the other shows and opens it.</summary>
public sealed class AchievementBoard
{
    static readonly PerRun<AchievementBoard> current = new(() => new());

    public static AchievementBoard Instance => current.Value;

    /// <summary>Shows the achievements; null where there are none.</summary>
    public Action? Open { get; set; }

    /// <summary>Something was achieved since the player last looked.</summary>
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
