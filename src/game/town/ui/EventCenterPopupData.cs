namespace Wendmoor.TownEvents;

/// <summary>
/// What the event centre shows, put together anew whenever something about it has changed. Of its pages only the one that is open has a record.
/// </summary>
public sealed record EventCenterPopupData
{
    public required int currentTab { get; init; }

    /// <summary>What the bookmarks do; none for the page that is open and for those that aren't there.</summary>
    public required Action?[] bookmarksActions { get; init; }

    /// <summary>Greyed bookmarks have no page now.</summary>
    public required bool[] isBookmarkInteractable { get; init; }

    public GEPersonalPanelData? personalPanelData { get; init; }
    public GELeaderboardPanelData? leaderboardPanelData { get; init; }
    public GELastEventPanelData? lastEventPanelData { get; init; }
    public StandardEventPanelData? standardEventPanelData { get; init; }
}

/// <summary>The player's own week: what the town does, the road of prizes, what can be brought, and beside it the ranking and last week.</summary>
/// <param name="unlockLevel">From which the player may join in; 0 for whoever may.</param>
public sealed record GEPersonalPanelData(GlobalEventData cause, int unlockLevel, int progress, int stepsBegin, IReadOnlyList<GoalStep> steps,
    GEContributionPanelData contributionPanelData, GELeaderboardPanelData leaderboard, GELastEventPanelData lastEvent);

/// <summary>A goal on the road.</summary>
/// <param name="At">Reached with so many units in all.</param>
public sealed record GoalStep(int At, string? Picture, int Amount);

/// <summary>What counts, and what it pays.</summary>
/// <param name="hintTerm">How it is done.</param>
/// <param name="pays">For so many units.</param>
/// <param name="available">How many the player could bring; null for what is counted by itself.</param>
public sealed record GEContributionPanelData(string? picture, string hintTerm, Func<int, (int Coins, int Experience)> pays, int? available,
    Action<int> contribute);

/// <param name="rows">Null while nobody has answered.</param>
public sealed record GELeaderboardPanelData(IReadOnlyList<GELeaderboardEntryData>? rows, string? picture, bool isFriendsToggleOn, Action<bool> onFriendsToggle)
{
    /// <summary>Alone among friends is no ranking.</summary>
    public IReadOnlyList<GELeaderboardEntryData>? Ranked => isFriendsToggleOn && rows is [{ contributor.IsPlayer: true }] ? [] : rows;
}

/// <param name="prize">From 0 for the first prize; null for none.</param>
public sealed record GELeaderboardEntryData(int place, Contributor contributor, int? prize, string? prizePicture, Action onAvatarClicked);

/// <summary>How the last event has ended.</summary>
/// <param name="cause">Null before there was one.</param>
/// <param name="own">The player's line; null for who did nothing.</param>
/// <param name="claim">Takes a prize that still waits.</param>
public sealed record GELastEventPanelData(GlobalEventData? cause, IReadOnlyList<GELeaderboardEntryData>? rows, string? picture,
    GELeaderboardEntryData? own, Action? claim);
