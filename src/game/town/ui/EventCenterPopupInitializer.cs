using Wendmoor.Events;

namespace Wendmoor.TownEvents;

/// <summary>Updates the event centre's popup when its data has changed.</summary>
public sealed class EventCenterPopupController : BaseUIController<EventCenterPopupData, EventCenterPopupUI>
{
    protected override void OnViewInitialize() => Apply();
    protected override void OnRefreshDataWhileOpened() => Apply();
    protected override void OnViewDeInitialize() { }

    void Apply()
    {
        if (data is not null) GetPopup()?.Fill(data);
    }
}

/// <summary>
/// Opens the event centre, fetches its rankings and handles clicks there. The rankings are requested when the event centre opens. Last week's
/// ranking is requested repeatedly until it is final. Whenever a ranking arrives, the open page is rebuilt.
/// </summary>
public sealed class EventCenterPopupInitializer : BaseUIInitializer<EventCenterPopupData, EventCenterPopupUI, EventCenterPopupController>
{
    public const int ThisWeek = 0, Ranking = 1, LastWeek = 2, SpecialDays = 3;
    const int Tabs = 4, StepsInSight = 5;

    /// <summary>The time between two requests for last week's result, in seconds.</summary>
    const int CheckInterval = 5;

    GlobalEventController town = null!;
    int currentTab, untilCheck;
    int? shownProgress;
    bool friendsOnly, isFetching, isSpecialDay;
    IReadOnlyList<Contributor>? currentContributors, currentFriendsContributors, previousContributors;
    readonly Dictionary<string, string?[]> prizes = [];

    static GlobalEventParser Calendar => GlobalEventParser.Instance;

    /// <summary>Opens the popup on the given page.</summary>
    public void Initialize(GlobalEventController town, int tabID)
    {
        (this.town, currentTab, friendsOnly) = (town, tabID, false);
        (currentContributors, currentFriendsContributors, previousContributors) = (null, null, null);
        Fetch();
        Initialize(null, null);
    }

    protected override EventCenterPopupController AddPopupControllerRuntime() => Object.Add(new EventCenterPopupController());

    protected override void OnEnabled()
    {
        if (town is null) return;
        town.OnGlobalEventTimerUpdate += Tick;
        town.Changed += Renew;
    }

    protected override void OnDisabled()
    {
        if (town is null) return;
        town.OnGlobalEventTimerUpdate -= Tick;
        town.Changed -= Renew;
    }

    void Tick(int secondsLeft)
    {
        // A special day may begin or end while the popup is open.
        if (StandardEventConfig.CanPlayerParticipateInAnyEvent() != isSpecialDay) ReinitializeWhileOpened();
        Get<EventCenterPopupUI>()!.SetTimeLeft(currentTab switch { LastWeek => 0, SpecialDays => StandardEventPanelData.SecondsLeft, _ => secondsLeft });
        // Patients may be cured while the popup is open, which changes the player's progress.
        if (GlobalEventController.currentGlobalEvent?.personalProgress != shownProgress) ReinitializeWhileOpened();
        if (previousContributors is null && --untilCheck <= 0) _ = FetchPrevious();
    }

    /// <summary>Called when another event may have begun. All rankings are then fetched again.</summary>
    void Renew()
    {
        (currentContributors, currentFriendsContributors, previousContributors) = (null, null, null);
        Fetch();
        ReinitializeWhileOpened();
    }

    // Everybody's scores --------------------------------------------------------------------------------------------------

    void Fetch()
    {
        _ = Fetch(async () => await town.GetRanking(friendsOnly: false), list => currentContributors = list);
        _ = Fetch(async () => await town.GetRanking(friendsOnly: true), list => currentFriendsContributors = list);
        _ = FetchPrevious();
    }

    async Task FetchPrevious()
    {
        untilCheck = CheckInterval;
        if (isFetching || Calendar.PreviousGlobalEventConfig is not { } previous) return;
        isFetching = true;
        await Fetch(async () => await GlobalEventController.GetFinalRanking(previous.Id), list => previousContributors = list);
        isFetching = false;
    }

    async Task Fetch(Func<Task<IReadOnlyList<Contributor>?>> ask, Action<IReadOnlyList<Contributor>> take)
    {
        var stay = Stay.AtHome;
        try
        {
            if (await ask() is not { } list || stay.IsOver) return;
            take(list);
            ReinitializeWhileOpened();
        }
        catch (Exception problem) when (!Content.Stops(problem))
        {
            Log.Warning($"Can't fetch the ranking of the town event: {problem.GetBaseException().Message}");
        }
    }

    // What is shown -------------------------------------------------------------------------------------------------------

    protected override EventCenterPopupData PreparePopupData()
    {
        shownProgress = GlobalEventController.currentGlobalEvent?.personalProgress;
        isSpecialDay = StandardEventConfig.CanPlayerParticipateInAnyEvent();
        bool[] isThere = [true, GlobalEventController.IsGlobalEventActive, Calendar.PreviousGlobalEventConfig is not null, isSpecialDay];
        if (!isThere[currentTab]) currentTab = ThisWeek;
        if (currentTab == SpecialDays) StandardEventConfig.IsDisplayed = true;
        return new()
        {
            currentTab = currentTab,
            isBookmarkInteractable = isThere,
            bookmarksActions = [.. Enumerable.Range(0, Tabs)
                .Select(tab => isThere[tab] && tab != currentTab ? () => Turn(tab) : (Action?)null)],
            personalPanelData = currentTab == ThisWeek ? GetGEPersonalPanelData() : null,
            leaderboardPanelData = currentTab == Ranking ? GetGELeaderboardPanelData() : null,
            lastEventPanelData = currentTab == LastWeek ? GetGELastEventPanelData() : null,
            standardEventPanelData = currentTab == SpecialDays ? StandardEventPanelData.Now : null,
        };
    }

    void Turn(int tab)
    {
        currentTab = tab;
        ReinitializeWhileOpened();
    }

    /// <summary>Returns null while there is no event.</summary>
    GEPersonalPanelData? GetGEPersonalPanelData()
    {
        if (GlobalEventController.currentGlobalEvent is not { } own || Calendar.CurrentGlobalEventConfig is not { } cause) return null;
        // Only a few goals fit on the page. Leave out the first ones as the player advances, so that the next goal is always shown.
        var first = Math.Max(0, own.GetCurrentGoalID() + 1 - StepsInSight);
        var steps = Enumerable.Range(first, Math.Min(StepsInSight, cause.PersonalGoals.Count))
            .Select(goal => new GoalStep(own.ReachedWith(goal), own.PrizeOfGoal(goal)?.Picture, own.PrizeOfGoal(goal)?.Amount ?? 1)).ToArray();
        return new(cause, GlobalEventController.HasRequiredLevel ? 0 : own.minLevel, own.personalProgress, first == 0 ? 0 : own.ReachedWith(first - 1), steps,
            new(CausePictures.Wanted(cause), HintOf(cause), own.PayFor,
                own is ConcributeGlobalEvent giving ? giving.GetAmountOfAvailableContributeResources() : null, amount => Contribute(amount, own.id)),
            GetGELeaderboardPanelData(), GetGELastEventPanelData());
    }

    static string HintOf(GlobalEventData cause) => cause.Type switch
    {
        GlobalEventTypes.CollectOnMapActivityGlobalEvent => "EVENTS/HOW_FOUND",
        GlobalEventTypes.MedicineContributeGlobalEvent => "EVENTS/HOW_MEDICINE",
        GlobalEventTypes.DecorationContributeGlobalEvent => "EVENTS/HOW_DECORATION",
        _ => cause.OtherParameters?.RotatableTag == CurePatientActivityGlobalEvent.Beds ? "EVENTS/HOW_BEDS" : "EVENTS/HOW_DOCTORS",
    };

    void Contribute(int amount, string eventID)
    {
        if (town.Contribute(amount, eventID) > 0) SoundsController.Instance.PlayReward();
        ReinitializeWhileOpened();
    }

    GELeaderboardPanelData GetGELeaderboardPanelData() => new(
        GetEntries(friendsOnly ? currentFriendsContributors : WithFriends, currentContributors, Calendar.CurrentGlobalEventConfig,
            GlobalEventController.currentGlobalEvent?.personalProgress),
        CausePictures.Wanted(Calendar.CurrentGlobalEventConfig), friendsOnly, isOn =>
        {
            friendsOnly = isOn;
            ReinitializeWhileOpened();
        });

    /// <summary>The general ranking, with the player's friends added to it even if they aren't among the best.</summary>
    IReadOnlyList<Contributor>? WithFriends => currentContributors is null || currentFriendsContributors is null ? currentContributors
        : [.. currentContributors.UnionBy(currentFriendsContributors, static one => one.GetSaveID())];

    GELastEventPanelData GetGELastEventPanelData()
    {
        var cause = Calendar.PreviousGlobalEventConfig;
        var rows = GetEntries(previousContributors, previousContributors, cause, null);
        var waiting = GlobalEventSynchronizer.Instance.GetGlobalEventRewardForReloadSpawn().LastOrDefault(prize => prize.EventID == cause?.Id);
        return new(cause, rows, CausePictures.Wanted(cause), rows?.FirstOrDefault(static row => row.contributor is { IsPlayer: true, score: > 0 }),
            waiting is null ? null : () => EventEndedPopup.Claim(waiting, ReinitializeWhileOpened));
    }

    /// <param name="all">The ranking that decides the places and prizes, even if only friends are listed.</param>
    /// <param name="own">The player's latest score, which replaces the one in the rankings; null to keep that one.</param>
    List<GELeaderboardEntryData>? GetEntries(IReadOnlyList<Contributor>? list, IReadOnlyList<Contributor>? all, GlobalEventData? cause, int? own)
    {
        if (list is null || all is null || cause is null) return null;
        if (own is { } score)
            foreach (var player in list.Concat(all).Where(static one => one.IsPlayer)) player.score = score;
        var scores = all.Select(static one => one.score).ToArray();
        var ranges = Places.GetScoreRanges(scores, Calendar.globalEventsModel?.RewardsRanges);
        if (!prizes.TryGetValue(cause.Id, out var pictures))
            prizes[cause.Id] = pictures = [.. cause.Prizes.Select(static text => GlobalEventRewardModel.Parse(text).Picture)];
        // Hospitals without public data aren't listed, because their names aren't known, but their scores still count for the places.
        return [.. list.Where(static one => one.IsPlayer || one.Level > 0).OrderByDescending(static one => one.score).Select(Entry)];

        GELeaderboardEntryData Entry(Contributor who)
        {
            var prize = Places.PrizeOf(who.score, ranges);
            return new(Places.PlaceOf(who.score, scores), who, prize, prize is { } which ? pictures.ElementAtOrDefault(which) : null, () => Visit(who));
        }
    }

    static void Visit(Contributor who) => VisitingController.Instance.Call(who.GetSaveID(), VisitingEntryPoint.GlobalEventTopContributors);
}

/// <summary>Provides an event's story, and a picture of the item or activity that counts towards the event.</summary>
static class CausePictures
{
    public static string Story(GlobalEventData cause) => Texts.Get(cause.EventDescription, Texts.Get(cause.Type switch
    {
        GlobalEventTypes.CollectOnMapActivityGlobalEvent => "",
        GlobalEventTypes.MedicineContributeGlobalEvent => MedicineRef.Parse(cause.OtherParameters?.Medicine ?? "")?.Entry.Name ?? "",
        _ => GameData.Current.Shop.Find(cause.OtherParameters?.RotatableTag)?.ShopTitle ?? "",
    }));

    /// <summary>Returns the name of the picture that shows what counts towards an event. It is the name of a model or of a medicine.</summary>
    public static string? Wanted(GlobalEventData? cause) => cause?.Type switch
    {
        GlobalEventTypes.MedicineContributeGlobalEvent => cause.OtherParameters?.Medicine,
        GlobalEventTypes.DecorationContributeGlobalEvent => GameData.Current.Shop.Find(cause.OtherParameters?.RotatableTag)?.ShopImage,
        GlobalEventTypes.CollectOnMapActivityGlobalEvent => cause.OtherParameters?.IconActivitySprite,
        GlobalEventTypes.CurePatientActivityGlobalEvent => cause.OtherParameters?.RotatableTag switch
        {
            CurePatientActivityGlobalEvent.AnyDoctor => "BlueDoc",
            CurePatientActivityGlobalEvent.Beds => "Ward(bed)",
            var room => GameData.Current.Shop.Find(room)?.ShopImage,
        },
        _ => null,
    };
}
