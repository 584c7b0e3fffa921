namespace Wendmoor.TownEvents;

/// <summary>
/// The content of the event centre. It is created again whenever something has changed, and only includes data for the page that is open.
/// </summary>
public sealed record EventCenterPopupData
{
    public required int currentTab { get; init; }

    /// <summary>The callbacks for clicks on the tabs. They are null for the open tab and for tabs that aren't available.</summary>
    public required Action?[] bookmarksActions { get; init; }

    /// <summary>Whether each tab is available. Unavailable tabs are grey.</summary>
    public required bool[] isBookmarkInteractable { get; init; }

    public GEPersonalPanelData? personalPanelData { get; init; }
    public GELeaderboardPanelData? leaderboardPanelData { get; init; }
    public GELastEventPanelData? lastEventPanelData { get; init; }
    public StandardEventPanelData? standardEventPanelData { get; init; }
}

/// <summary>The content of the page about this week's event, including the ranking and last week's result.</summary>
/// <param name="unlockLevel">The level from which the player can take part; 0 if they already can.</param>
public sealed record GEPersonalPanelData(GlobalEventData eventData, int unlockLevel, int progress, int previousGoalTotal, IReadOnlyList<GoalStep> steps,
    GEContributionPanelData contributionPanelData, GELeaderboardPanelData leaderboard, GELastEventPanelData lastEvent);

/// <param name="RequiredTotal">The total number of contributions needed to reach the goal.</param>
public sealed record GoalStep(int RequiredTotal, string? PrizePicture, int PrizeAmount);

/// <summary>What counts towards the event, and the rewards for it.</summary>
/// <param name="hintTerm">The key of the text that explains how to contribute.</param>
/// <param name="getReward">Returns the reward for a given number of contributions.</param>
/// <param name="availableAmount">How many items the player could hand over now; null if progress is counted automatically.</param>
public sealed record GEContributionPanelData(string? picture, string hintTerm, Func<int, (int Coins, int Experience)> getReward, int? availableAmount,
    Action<int> contribute);

/// <param name="rows">Null until the ranking has been received.</param>
public sealed record GELeaderboardPanelData(IReadOnlyList<GELeaderboardEntryData>? rows, string? picture, bool isFriendsToggleOn, Action<bool> onFriendsToggle)
{
    /// <summary>The rows to show. If only friends are listed and there are none, the player's own row is left out too.</summary>
    public IReadOnlyList<GELeaderboardEntryData>? VisibleRows => isFriendsToggleOn && rows is [{ contributor.IsPlayer: true }] ? [] : rows;
}

/// <param name="prizeIndex">The index of the prize that this place wins; null if it doesn't win anything.</param>
public sealed record GELeaderboardEntryData(int rank, Contributor contributor, int? prizeIndex, string? prizePicture, Action onAvatarClicked);

/// <param name="eventData">The last event that has ended; null if none is known.</param>
/// <param name="playerEntry">The player's row in the ranking; null if it isn't known or has no points.</param>
/// <param name="claim">Claims the prize; null if there is nothing to claim.</param>
public sealed record GELastEventPanelData(GlobalEventData? eventData, IReadOnlyList<GELeaderboardEntryData>? rows, string? picture,
    GELeaderboardEntryData? playerEntry, Action? claim);
