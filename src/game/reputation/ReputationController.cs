using Wendmoor.ScriptableEventSystem;

namespace Wendmoor.ReputationSystem;

/// <param name="increaseAmount">The sum of all points that were gained in this category at about the same time.</param>
public sealed class ReputationIncreasedEventArgs(ReputationCategory category, int currentRepAmount, int increaseAmount) : EventArgs
{
    public ReputationCategory ReputationCategory { get; } = category;
    public int CurrentRepAmount { get; } = currentRepAmount;
    public int IncreaseAmount { get; } = increaseAmount;
}

/// <summary>
/// The hospital's reputation. New points are saved together with the action that earned them. Shortly afterwards, an animation shows them flying
/// to their counter, and the cloud tables are updated.
/// </summary>
public sealed class ReputationController
{
    const char Separator = ';';
    const float AnnouncementDelay = 0.1f;

    readonly Feature owner;
    readonly Dictionary<ReputationCategory, int> pendingGains = [];

    /// <summary>Whether the player's public save still has to be updated. This isn't possible during a visit, so it is done afterwards.</summary>
    bool isPublicSaveOutdated;

    public ReputationController(Feature owner, Func<string, GameEvent> findEvent)
    {
        this.owner = owner;
        var settings = ReputationSettings.Current;
        Categories = [.. settings.categories.Select(category =>
            new ReputationCategory(category, settings.diamondToCoinsConversionRate, findEvent, OnPointsGained))];
    }

    /// <summary>All categories, in the order in which their points are saved.</summary>
    public ReputationCategory[] Categories { get; }

    public GameEvent reputationIncreasedEvent { get; } = new();

    public static bool IsUnlocked => Game.Instance.gameState().GetHospitalLevel() >= ReputationSettings.Current.requiredLevel;

    public void SetReputationActive(bool isActive)
    {
        foreach (var category in Categories) category.IsActive = isActive;
    }

    // Gains -----------------------------------------------------------------------------------------------------------------

    void OnPointsGained(ReputationCategory category, int points)
    {
        if (pendingGains.Count == 0) Routines.RunAfter(AnnouncementDelay, AnnounceGains, tag: owner);
        pendingGains[category] = pendingGains.GetValueOrDefault(category) + points;
        SaveSynchronizer.Instance.InstantSave();
    }

    void AnnounceGains()
    {
        var gains = pendingGains.ToArray();
        pendingGains.Clear();
        foreach (var (category, points) in gains)
            reputationIncreasedEvent.Invoke(this, new ReputationIncreasedEventArgs(category, category.CurrentReputationAmount, points));
        isPublicSaveOutdated = true;
        UpdatePublicSave();
        if (CognitoEntry.SaveID is { } playerID) _ = UpdatePlayerReputation([.. gains.Select(gain =>
            new ReputationModel { CategoryID = gain.Key.Name, SaveID = playerID, Amount = gain.Key.CurrentReputationAmount })]);
    }

    /// <summary>Writes the points into the cloud tables. If this fails, a category's points aren't written until it gains more.</summary>
    static async Task UpdatePlayerReputation(ReputationModel[] rows)
    {
        try { await CloudTables.SaveAll(rows); }
        catch (Exception exception) when (!Content.MustEndProgram(exception)) { Log.Warning($"Failed to update reputation data! {exception.GetBaseException().Message}"); }
    }

    internal void UpdatePublicSave()
    {
        if (!isPublicSaveOutdated || VisitingController.Visiting) return;
        isPublicSaveOutdated = false;
        PublicSaveManager.Instance?.UpdatePublicSave();
    }

    // The record ------------------------------------------------------------------------------------------------------------

    // Example: "120;0;45" contains the points of three categories.
    public string SaveToString() =>
        string.Join(Separator, Categories.Select(static category => Checkers.CheckedAmount(category.CurrentReputationAmount, 0, int.MaxValue, "Reputation")));

    public void Load(string? saveString)
    {
        var amounts = ParseRepValues(saveString);
        for (var i = 0; i < Categories.Length; i++) Categories[i].CurrentReputationAmount = amounts[i];
    }

    /// <summary>Reads the points of any player from a saved text. They are all 0 if the text doesn't have the right number of categories.</summary>
    public int[] ParseRepValues(string? dataString)
    {
        if (string.IsNullOrEmpty(dataString)) return new int[Categories.Length];
        var parts = dataString.Split(Separator);
        if (parts.Length == Categories.Length) return [.. parts.Select(static part => SaveText.TryParse(part, out int amount) ? Math.Max(0, amount) : 0)];
        Log.Warning($"Number of categories doesn't match! \"{dataString}\" counts for nothing.");
        return new int[Categories.Length];
    }
}
