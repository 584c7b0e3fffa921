namespace Wendmoor.TownEvents;

/// <summary>
/// The content of the event centre. It is created again whenever something has changed, and only includes data for the page that is open.
/// </summary>
public sealed record EventCenterPopupData
{
    public required int currentTab { get; init; }

    /// <summary>What the bookmarks do; null for the page that is open and for missing pages.</summary>
    public required Action?[] bookmarksActions { get; init; }

    /// <summary>Whether each bookmark has a page at the moment. If not, it is grey.</summary>
    public required bool[] isBookmarkInteractable { get; init; }

    public GEPersonalPanelData? personalPanelData { get; init; }
    public GELeaderboardPanelData? leaderboardPanelData { get; init; }
    public GELastEventPanelData? lastEventPanelData { get; init; }
    public StandardEventPanelData? standardEventPanelData { get; init; }
}

/// <summary>
/// The content of the page about this week: the town's cause, the player's road of prizes and what they can bring, together with the ranking and
/// last week's result.
/// </summary>
/// <param name="unlockLevel">The level from which the player can take part; 0 if they already can.</param>
public sealed record GEPersonalPanelData(GlobalEventData cause, int unlockLevel, int progress, int stepsBegin, IReadOnlyList<GoalStep> steps,
    GEContributionPanelData contributionPanelData, GELeaderboardPanelData leaderboard, GELastEventPanelData lastEvent);

/// <summary>A goal on the player's road of prizes.</summary>
/// <param name="At">The total number of units with which it is reached.</param>
public sealed record GoalStep(int At, string? Picture, int Amount);

/// <summary>What counts towards the event, and what it pays.</summary>
/// <param name="hintTerm">The key of the text that explains how to contribute.</param>
/// <param name="pays">Returns what this many units pay.</param>
/// <param name="available">How many the player could bring; null for something that is counted automatically.</param>
public sealed record GEContributionPanelData(string? picture, string hintTerm, Func<int, (int Coins, int Experience)> pays, int? available,
    Action<int> contribute);

/// <param name="rows">Null until the ranking has been received.</param>
public sealed record GELeaderboardPanelData(IReadOnlyList<GELeaderboardEntryData>? rows, string? picture, bool isFriendsToggleOn, Action<bool> onFriendsToggle)
{
    /// <summary>The rows to show. If the player is the only one among friends, there is no ranking.</summary>
    public IReadOnlyList<GELeaderboardEntryData>? Ranked => isFriendsToggleOn && rows is [{ contributor.IsPlayer: true }] ? [] : rows;
}

/// <param name="prize">From 0 for the first prize; null if there is none.</param>
public sealed record GELeaderboardEntryData(int place, Contributor contributor, int? prize, string? prizePicture, Action onAvatarClicked);

/// <summary>The result of the last event.</summary>
/// <param name="cause">Null if there hasn't been one.</param>
/// <param name="own">The player's row; null if they didn't do anything.</param>
/// <param name="claim">Claims the prize, if it hasn't been claimed yet.</param>
public sealed record GELastEventPanelData(GlobalEventData? cause, IReadOnlyList<GELeaderboardEntryData>? rows, string? picture,
    GELeaderboardEntryData? own, Action? claim);
