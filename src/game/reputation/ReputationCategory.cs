using Wendmoor.ScriptableEventSystem;

namespace Wendmoor.ReputationSystem;

public sealed class ReputationCategory
{
    readonly int[] levelThresholds;
    readonly Dictionary<GameEvent, CategoryReputationCalculation> algorithmDict;
    readonly Action<ReputationCategory, int> onPointsGained;

    /// <param name="findEvent">Returns the game event with a given name. The settings refer to events by name.</param>
    /// <param name="onPointsGained">Called whenever the player has gained points, with the category and the number of points.</param>
    public ReputationCategory(ReputationSettings.Category settings, float diamondToCoinsConversionRate, Func<string, GameEvent> findEvent,
        Action<ReputationCategory, int> onPointsGained)
    {
        Name = settings.name;
        Icon = settings.GetIcon();
        levelThresholds = settings.levelThresholds;
        this.onPointsGained = onPointsGained;
        algorithmDict = settings.events.ToDictionary(pair => findEvent(pair.gameEvent), pair => pair.CreateCalculation(diamondToCoinsConversionRate));
    }

    /// <summary>The name under which the category is stored in the cloud table. Players see <see cref="Title"/>.</summary>
    public string Name { get; }

    public string Title => Texts.Get($"CATEGORY_{Name.ToUpperInvariant()}");
    public string Info => Texts.Get($"REPUTATION/{Name.ToUpperInvariant()}_INFO");

    public string GetLevelName(int level) => Texts.Get($"REPUTATION/{Name.ToUpperInvariant()}_{Math.Clamp(level, 1, levelThresholds.Length)}");

    public IconArt Icon { get; }

    public int CurrentReputationAmount { get; set => field = Math.Max(0, value); }

    /// <summary>Whether the player's actions earn points in this category.</summary>
    public bool IsActive
    {
        get;
        set
        {
            field = value;
            foreach (var gameEvent in algorithmDict.Keys)
                if (value) gameEvent.AddListener(IncreaseReputation); else gameEvent.RemoveListener(IncreaseReputation);
        }
    }

    void IncreaseReputation(object? sender, GameEvent sendingEvent, EventArgs? args)
    {
        if (algorithmDict[sendingEvent].Calculate(args) is not (> 0 and var points)) return;
        CurrentReputationAmount = (int)Math.Min(int.MaxValue, (long)CurrentReputationAmount + points);
        onPointsGained(this, points);
    }

    // Levels begin at 1 -----------------------------------------------------------------------------------------------------

    public int LevelFromRepAmount(int amount) =>
        Array.FindIndex(levelThresholds, threshold => threshold > amount) is >= 0 and var next ? next : levelThresholds.Length;

    public int Level => LevelFromRepAmount(CurrentReputationAmount);
    public bool IsAtMaxLevel => Level >= levelThresholds.Length;

    /// <summary>The number of points gained since the current level began.</summary>
    public int AmountOnCurrentLevel => CurrentReputationAmount - levelThresholds[Math.Max(Level, 1) - 1];

    /// <summary>
    /// The number of points needed to get from the beginning of the current level to the next one. At the last level, this is the number of
    /// points already gained there, but at least 1.
    /// </summary>
    public int CurrentLevelTargetAmount => IsAtMaxLevel ? Math.Max(1, AmountOnCurrentLevel) : levelThresholds[Level] - levelThresholds[Level - 1];
}
