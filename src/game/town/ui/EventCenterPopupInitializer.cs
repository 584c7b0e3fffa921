using Wendmoor.Events;

namespace Wendmoor.TownEvents;

/// <summary>Passes the event centre's data to its popup.</summary>
public sealed class EventCenterPopupController : BaseUIController<EventCenterPopupData, EventCenterPopupUI>
{
    protected override void OnViewInitialize() => ShowData();
    protected override void OnRefreshDataWhileOpened() => ShowData();
    protected override void OnViewDeInitialize() { }

    void ShowData()
    {
        if (data is not null) GetPopup()?.Fill(data);
    }
}

/// <summary>
/// Opens the event centre, fetches its rankings and handles clicks there. The rankings are requested when the event centre opens, and again when
/// the current event may have changed. Last week's ranking is requested repeatedly until it is final. Whenever a ranking arrives, the open page
/// is rebuilt.
/// </summary>
public sealed class EventCenterPopupInitializer : BaseUIInitializer<EventCenterPopupData, EventCenterPopupUI, EventCenterPopupController>
{
    public const int ThisWeek = 0, Ranking = 1, LastWeek = 2, SpecialDays = 3;
    const int TabCount = 4, MaxShownSteps = 5;

    /// <summary>The number of seconds between two requests for last week's result.</summary>
    const int CheckInterval = 5;

    GlobalEventController eventController = null!;
    int currentTab, secondsUntilCheck;
    int? shownProgress;
    bool friendsOnly, isFetchingPrevious, isSpecialDay;
    IReadOnlyList<Contributor>? currentContributors, currentFriendsContributors, previousContributors;
    readonly Dictionary<string, string?[]> prizePictures = [];

    static GlobalEventParser Calendar => GlobalEventParser.Instance;

    public void Initialize(GlobalEventController eventController, int tabID)
    {
        this.eventController = eventController;
        currentTab = tabID;
        friendsOnly = false;
        currentContributors = null;
        currentFriendsContributors = null;
        previousContributors = null;
        FetchRankings();
        Initialize(onSuccess: null, onFailure: null);
    }

    protected override EventCenterPopupController AddPopupControllerRuntime() => Object.Add(new EventCenterPopupController());

    protected override void OnEnabled()
    {
        if (eventController is null) return;
        eventController.OnGlobalEventTimerUpdate += OnTimerUpdate;
        eventController.Changed += OnEventChanged;
        eventController.OnGlobalEventRewardAdded += ReinitializeWhileOpened;
    }

    protected override void OnDisabled()
    {
        if (eventController is null) return;
        eventController.OnGlobalEventTimerUpdate -= OnTimerUpdate;
        eventController.Changed -= OnEventChanged;
        eventController.OnGlobalEventRewardAdded -= ReinitializeWhileOpened;
    }

    void OnTimerUpdate(int secondsLeft)
    {
        // A special day may begin or end while the popup is open.
        if (StandardEventConfig.CanPlayerParticipateInAnyEvent() != isSpecialDay) ReinitializeWhileOpened();
        Get<EventCenterPopupUI>()!.SetTimeLeft(currentTab switch { LastWeek => 0, SpecialDays => StandardEventPanelData.SecondsLeft, _ => secondsLeft });
        // The player's progress may change while the popup is open, for example because coins are still being collected from a doctor's room.
        if (GlobalEventController.currentGlobalEvent?.personalProgress != shownProgress) ReinitializeWhileOpened();
        if (previousContributors is null && --secondsUntilCheck <= 0) _ = FetchPreviousRanking();
    }

    void OnEventChanged()
    {
        currentContributors = null;
        currentFriendsContributors = null;
        previousContributors = null;
        FetchRankings();
        ReinitializeWhileOpened();
    }

    // Everybody's scores --------------------------------------------------------------------------------------------------

    void FetchRankings()
    {
        _ = FetchRanking(async () => await eventController.GetRanking(friendsOnly: false), list => currentContributors = list);
        _ = FetchRanking(async () => await eventController.GetRanking(friendsOnly: true), list => currentFriendsContributors = list);
        _ = FetchPreviousRanking();
    }

    async Task FetchPreviousRanking()
    {
        secondsUntilCheck = CheckInterval;
        if (isFetchingPrevious || Calendar.PreviousGlobalEventConfig is not { } previous) return;
        isFetchingPrevious = true;
        await FetchRanking(async () => await GlobalEventController.GetFinalRanking(previous.Id), list => previousContributors = list);
        isFetchingPrevious = false;
    }

    async Task FetchRanking(Func<Task<IReadOnlyList<Contributor>?>> request, Action<IReadOnlyList<Contributor>> store)
    {
        var session = PlayerSession.ForCurrentScene;
        try
        {
            if (await request() is not { } list || session.IsOver) return;
            store(list);
            ReinitializeWhileOpened();
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"Can't fetch the ranking of the town event: {exception.GetBaseException().Message}");
        }
    }

    // What is shown -------------------------------------------------------------------------------------------------------

    protected override EventCenterPopupData PreparePopupData()
    {
        shownProgress = GlobalEventController.currentGlobalEvent?.personalProgress;
        isSpecialDay = StandardEventConfig.CanPlayerParticipateInAnyEvent();
        bool[] isAvailable = [true, GlobalEventController.IsGlobalEventActive, Calendar.PreviousGlobalEventConfig is not null, isSpecialDay];
        if (!isAvailable[currentTab]) currentTab = ThisWeek;
        if (currentTab == SpecialDays) StandardEventConfig.IsEventDisplayed = true;
        return new()
        {
            currentTab = currentTab,
            isBookmarkInteractable = isAvailable,
            bookmarksActions = [.. Enumerable.Range(0, TabCount)
                .Select(tab => isAvailable[tab] && tab != currentTab ? () => SwitchToTab(tab) : (Action?)null)],
            personalPanelData = currentTab == ThisWeek ? GetGEPersonalPanelData() : null,
            leaderboardPanelData = currentTab == Ranking ? GetGELeaderboardPanelData() : null,
            lastEventPanelData = currentTab == LastWeek ? GetGELastEventPanelData() : null,
            standardEventPanelData = currentTab == SpecialDays ? StandardEventPanelData.Current : null,
        };
    }

    void SwitchToTab(int tab)
    {
        currentTab = tab;
        ReinitializeWhileOpened();
    }

    /// <summary>Returns null if there is no event, or if the calendar or the player's record hasn't been read yet.</summary>
    GEPersonalPanelData? GetGEPersonalPanelData()
    {
        if (GlobalEventController.currentGlobalEvent is not { } current || Calendar.CurrentGlobalEventConfig is not { } eventData) return null;
        // Only a few goals fit on the page. Leave out the first ones as the player advances, so that the next goal is always shown.
        var shownStepCount = Math.Min(MaxShownSteps, eventData.PersonalGoals.Count);
        var firstStep = Math.Max(0, current.GetCurrentGoalID() + 1 - shownStepCount);
        var steps = Enumerable.Range(firstStep, shownStepCount)
            .Select(goal => new GoalStep(current.GetRequiredTotal(goal), current.GetGoalReward(goal)?.Picture, current.GetGoalReward(goal)?.Amount ?? 1))
            .ToArray();
        return new(eventData, unlockLevel: GlobalEventController.HasRequiredLevel ? 0 : current.minLevel, current.personalProgress,
            previousGoalTotal: firstStep == 0 ? 0 : current.GetRequiredTotal(firstStep - 1), steps,
            new(EventPictures.GetItemPicture(eventData), GetHintKey(eventData), current.GetContributionReward,
                current is ConcributeGlobalEvent contributeEvent ? contributeEvent.GetAmountOfAvailableContributeResources() : null, amount =>
                Contribute(amount, current.id)),
            GetGELeaderboardPanelData(), GetGELastEventPanelData());
    }

    static string GetHintKey(GlobalEventData eventData) => eventData.Type switch
    {
        GlobalEventTypes.CollectOnMapActivityGlobalEvent => "EVENTS/HOW_FOUND",
        GlobalEventTypes.MedicineContributeGlobalEvent => "EVENTS/HOW_MEDICINE",
        GlobalEventTypes.DecorationContributeGlobalEvent => "EVENTS/HOW_DECORATION",
        _ => eventData.OtherParameters?.RotatableTag == CurePatientActivityGlobalEvent.BedRoomTag ? "EVENTS/HOW_BEDS" : "EVENTS/HOW_DOCTORS",
    };

    void Contribute(int amount, string eventID)
    {
        if (eventController.Contribute(amount, eventID) > 0) SoundsController.Instance.PlayReward();
        ReinitializeWhileOpened();
    }

    GELeaderboardPanelData GetGELeaderboardPanelData() => new(
        GetEntries(friendsOnly ? currentFriendsContributors : RankingWithFriends, currentContributors, Calendar.CurrentGlobalEventConfig,
            GlobalEventController.currentGlobalEvent?.personalProgress),
        EventPictures.GetItemPicture(Calendar.CurrentGlobalEventConfig), friendsOnly, isOn =>
        {
            friendsOnly = isOn;
            ReinitializeWhileOpened();
        });

    /// <summary>
    /// The general ranking. As soon as the scores of the player's friends are known, they are added to it, even if they aren't among the best.
    /// </summary>
    IReadOnlyList<Contributor>? RankingWithFriends => currentContributors is null || currentFriendsContributors is null ? currentContributors
        : [.. currentContributors.UnionBy(currentFriendsContributors, static contributor => contributor.GetSaveID())];

    GELastEventPanelData GetGELastEventPanelData()
    {
        var eventData = Calendar.PreviousGlobalEventConfig;
        var rows = GetEntries(previousContributors, previousContributors, eventData, ownScore: null);
        var unclaimedPrize = GlobalEventSynchronizer.Instance.GetGlobalEventRewardForReloadSpawn().LastOrDefault(prize => prize.EventID == eventData?.Id);
        return new(eventData, rows, EventPictures.GetItemPicture(eventData),
            rows?.FirstOrDefault(static row => row.contributor is { IsPlayer: true, score: > 0 }),
            unclaimedPrize is null ? null : () => EventEndedPopup.ClaimPrize(unclaimedPrize, ReinitializeWhileOpened));
    }

    /// <param name="fullRanking">The ranking that decides the places and prizes, even if only friends are listed.</param>
    /// <param name="ownScore">The player's latest score, which replaces the one in the rankings; null to keep that one.</param>
    List<GELeaderboardEntryData>? GetEntries(IReadOnlyList<Contributor>? shownRanking, IReadOnlyList<Contributor>? fullRanking, GlobalEventData? eventData,
        int? ownScore)
    {
        if (shownRanking is null || fullRanking is null || eventData is null) return null;
        if (ownScore is { } score)
            foreach (var player in shownRanking.Concat(fullRanking).Where(static contributor => contributor.IsPlayer)) player.score = score;
        var scores = fullRanking.Select(static contributor => contributor.score).ToArray();
        var minScores = RankingPrizes.GetScoreRanges(scores, Calendar.globalEventsModel?.RewardsRanges);
        if (!prizePictures.TryGetValue(eventData.Id, out var pictures))
            prizePictures[eventData.Id] = pictures = [.. eventData.PrizesForRanking.Select(static text => GlobalEventRewardModel.Parse(text).Picture)];
        // Hospitals without public data aren't listed, because their names aren't known, but their scores still affect the ranks of the others.
        return [.. shownRanking.Where(static contributor => contributor.IsPlayer || contributor.Level > 0)
            .OrderByDescending(static contributor => contributor.score).Select(CreateEntry)];

        GELeaderboardEntryData CreateEntry(Contributor contributor)
        {
            var prize = RankingPrizes.FindPrizeIndex(contributor.score, minScores);
            return new(RankingPrizes.GetRank(contributor.score, scores), contributor, prize, prize is { } index ? pictures.ElementAtOrDefault(index)
                : null, () => Visit(contributor));
        }
    }

    static void Visit(Contributor contributor) => VisitingController.Instance.TryVisit(contributor.GetSaveID(), VisitingEntryPoint.GlobalEventTopContributors);
}

/// <summary>Provides an event's story, and a picture of the item or activity that counts towards the event.</summary>
static class EventPictures
{
    public static string GetStory(GlobalEventData eventData) => Texts.Get(eventData.EventDescription, Texts.Get(eventData.Type switch
    {
        GlobalEventTypes.CollectOnMapActivityGlobalEvent => "",
        GlobalEventTypes.MedicineContributeGlobalEvent => MedicineRef.Parse(eventData.OtherParameters?.Medicine ?? "")?.Entry.Name ?? "",
        _ => GameData.Current.ObjectInfos.Find(eventData.OtherParameters?.RotatableTag)?.ShopTitle ?? "",
    }));

    /// <summary>Returns the name of the picture that shows what counts towards an event. It is the name of a model or of a medicine.</summary>
    public static string? GetItemPicture(GlobalEventData? eventData) => eventData?.Type switch
    {
        GlobalEventTypes.MedicineContributeGlobalEvent => eventData.OtherParameters?.Medicine,
        GlobalEventTypes.DecorationContributeGlobalEvent => GameData.Current.ObjectInfos.Find(eventData.OtherParameters?.RotatableTag)?.ShopImage,
        GlobalEventTypes.CollectOnMapActivityGlobalEvent => eventData.OtherParameters?.IconActivitySprite,
        GlobalEventTypes.CurePatientActivityGlobalEvent => eventData.OtherParameters?.RotatableTag switch
        {
            CurePatientActivityGlobalEvent.AnyDoctorTag => "BlueDoc",
            CurePatientActivityGlobalEvent.BedRoomTag => "Ward(bed)",
            var room => GameData.Current.ObjectInfos.Find(room)?.ShopImage,
        },
        _ => null,
    };
}
