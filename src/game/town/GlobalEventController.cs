using Wendmoor.Art;

namespace Wendmoor.TownEvents;

/// <summary>
/// Manages the player's part in the town's events. It starts each event according to the calendar, counts the player's contributions, publishes
/// the score, and finds out whether the player has won a prize.
/// </summary>
public sealed class GlobalEventController
{
    /// <summary>How many seconds to wait before trying again after a request has failed.</summary>
    const long RetryDelay = 20;

    readonly GlobalEventAPI scoreTables = new();
    (string EventID, int Score) lastSentScore;
    StoredTime nextAttemptAt = 0;
    bool isSynchronising;

    static GlobalEventParser Calendar => GlobalEventParser.Instance;
    static GlobalEventSynchronizer Record => GlobalEventSynchronizer.Instance;
    static int PlayerLevel => Game.Instance.gameState().GetHospitalLevel();

    /// <summary>Raised once a second with the number of seconds until the current event ends, or 0 if there is none.</summary>
    public event Action<int>? OnGlobalEventTimerUpdate;

    /// <summary>Raised when another event may have begun, or the current one may have ended.</summary>
    public event Action? Changed;

    /// <summary>Raised when the player has won a prize in a past event.</summary>
    public event Action? OnGlobalEventRewardAdded;

    /// <summary>The player's progress in the current event; null if there is none, for example because the calendar hasn't been read yet.</summary>
    public static GlobalEvent? currentGlobalEvent => Record.GlobalEvent is { } saved && saved.id == Calendar.CurrentGlobalEventConfig?.Id ? saved : null;

    public static bool IsGlobalEventActive => currentGlobalEvent is not null;

    public static int GetCurrentGlobalEventMinLevel() => currentGlobalEvent?.minLevel ?? 0;

    /// <summary>Whether the player's level is high enough for the current event. True if there is no event.</summary>
    public static bool HasRequiredLevel => PlayerLevel >= GetCurrentGlobalEventMinLevel();

    public static int GetCurrentGlobalEventTimeTillEnd =>
        Calendar.CurrentGlobalEventConfig is { } current ? (int)Math.Max(0, (current.End - Engine.Current.Clock.Now.UtcDateTime).TotalSeconds) : 0;

    // The scene -----------------------------------------------------------------------------------------------------------

    public void StartListening()
    {
        var notifications = GlobalEventNotificationCenter.Instance;
        notifications.CurePatientGlobalEvent.Notification += OnPatientCured;
        notifications.CollectGlobalEvent.Notification += OnItemCollected;
        Calendar.OnGlobalEventConfigReceived += SetCurrentEvent;
    }

    public void StopListening()
    {
        var notifications = GlobalEventNotificationCenter.Instance;
        notifications.CurePatientGlobalEvent.Notification -= OnPatientCured;
        notifications.CollectGlobalEvent.Notification -= OnItemCollected;
        Calendar.OnGlobalEventConfigReceived -= SetCurrentEvent;
    }

    public IEnumerator<float> UpdateEverySecond()
    {
        while (true)
        {
            StartEventIfDue();
            Listeners.Notify(OnGlobalEventTimerUpdate, GetCurrentGlobalEventTimeTillEnd);
            if (!isSynchronising && (long)ServerTime.getTime() is var now && now >= nextAttemptAt.GetValidEnd(now, RetryDelay)) _ = SynchronizeWithTables();
            yield return Routines.Seconds(1);
        }
    }

    // One event after the other -------------------------------------------------------------------------------------------

    /// <summary>
    /// Ends an event that is over, and starts the next one if it is due. Call this before counting what the player has done, which could
    /// otherwise count towards the previous event.
    /// </summary>
    public void StartEventIfDue()
    {
        if (!Calendar.CanUpdateGlobalEventConfig()) return;
        try { Calendar.SetNewEvents(); }
        catch (Exception exception) when (exception is FormatException or Cronos.CronFormatException)
        {
            Log.Warning($"The town's calendar can't be read: {exception.Message}");
        }
        SetCurrentEvent();
    }

    /// <summary>
    /// Ends an event that is over, and starts the current one. Does nothing until the calendar has been received and the record has been read.
    /// </summary>
    public void SetCurrentEvent()
    {
        if (Calendar.globalEventsModel is null || !IsRecordLoaded) return;
        var data = Calendar.CurrentGlobalEventConfig;
        var saved = Record.GlobalEvent;
        if (saved is null && data is null) return;
        if (saved is null || saved.id != data?.Id)
        {
            Record.InitGlobalEvent(GlobalEvent.Create(data));
            ReportLastContribution();
        }
        if (data is not null)
        {
            GlobalEventAPI.DeleteStoredRanking(data.Id);
            currentGlobalEvent?.UpdateGoals(data);
        }
        Listeners.Notify(Changed);
    }

    public bool IsRecordLoaded { get; set; }

    static void ReportLastContribution()
    {
        if (CacheManager.GetPrevGlobalEventId() is not { Length: > 0 } last || last != Calendar.PreviousGlobalEventConfig?.Id) return;
        AnalyticsController.instance.ReportPlayerGlobalEventContribution(last, CacheManager.GetLastGlobalEventContribution());
        CacheManager.SetPrevGlobalEventId("");
        CacheManager.SetLastGlobalEventContribution(0);
    }

    // What the player does ------------------------------------------------------------------------------------------------

    void OnPatientCured(GlobalEventCurePatientProgressEventArgs args)
    {
        StartEventIfDue();
        if (currentGlobalEvent is CurePatientActivityGlobalEvent globalEvent && globalEvent.IsCounted(args.rotatableTag)) AddProgress(globalEvent, amount: 1);
    }

    void OnItemCollected(GlobalEventCollectProgressEventArgs args)
    {
        StartEventIfDue();
        if (currentGlobalEvent is CollectOnMapActivityGlobalEvent globalEvent) AddProgress(globalEvent, amount: 1);
    }

    public static int GetAmountOfAvailableContributeResources() =>
        currentGlobalEvent is ConcributeGlobalEvent globalEvent ? globalEvent.GetAmountOfAvailableContributeResources() : 0;

    /// <summary>Contributes items to the current event, but no more than the player has.</summary>
    /// <param name="eventID">The event's id, or null for the current one. Nothing is contributed if this event is over.</param>
    /// <returns>The number of items that were contributed.</returns>
    public int Contribute(int amount, string? eventID = null)
    {
        StartEventIfDue();
        amount = Math.Min(amount, GetAmountOfAvailableContributeResources());
        if (amount < 1) Log.Info("Trying to contribute negative or zero amount!");
        if (amount < 1 || !HasRequiredLevel || currentGlobalEvent is not { } globalEvent || globalEvent.id != (eventID ?? globalEvent.id)) return 0;
        var previousProgress = globalEvent.personalProgress;
        AddProgress(globalEvent, amount);
        return globalEvent.personalProgress - previousProgress;
    }

    static void AddProgress(GlobalEvent globalEvent, int amount)
    {
        if (!HasRequiredLevel) return;
        var goalRewards = globalEvent.AddPersonalProgress(amount);
        // Only events that count activities need the banner. Items are contributed in the event centre, which already shows the result.
        if (goalRewards.Count > 0 && globalEvent is ActivityGlobalEvent)
            BaseGameState.Display.Show(static _ =>
                NewsBanner.Show("Goal reached", Icons.Target, Texts.Get("EVENTS/GOAL_REACHED"), Texts.Get("EVENTS/GOAL_REACHED_INFO")));
    }

    // The tables ----------------------------------------------------------------------------------------------------------

    /// <summary>
    /// If necessary, sends the player's score in the current event, as it was last safely stored. Then finds out whether the player has won a
    /// prize in past events.
    /// </summary>
    async Task SynchronizeWithTables()
    {
        if (CognitoEntry.SaveID is null || !IsRecordLoaded) return;
        isSynchronising = true;
        try
        {
            if (currentGlobalEvent is { } current && (current.id, Score: Record.GetSecuredScore(current.id)) is { Score: > 0 } score && score != lastSentScore)
            {
                await GlobalEventAPI.SynchronizeContribution(score.id, score.Score);
                lastSentScore = score;
                Log.Info("Success synchronize contribution data");
            }
            foreach (var pastEvent in Record.UnrankedEvents.ToArray()) await FinaliseEvent(pastEvent);
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"The town doesn't answer: {exception.GetBaseException().Message}");
            nextAttemptAt = (long)ServerTime.getTime() + RetryDelay;
        }
        finally { isSynchronising = false; }
    }

    async Task FinaliseEvent(GlobalEvent pastEvent)
    {
        // The calendar says how many players win each prize. If it hasn't been received yet or lacks these numbers, try again later.
        if (Calendar.globalEventsModel is not { LeaderboardLength: > 0, RewardsRanges: { Count: >= RankingPrizes.PrizeCount } winnerCounts }) return;
        var session = PlayerSession.ForCurrentScene;
        if (await GetFinalRanking(pastEvent.id) is not { } ranking || session.IsOver) return;
        var minScores = RankingPrizes.GetScoreRanges(ranking.Select(static contributor => contributor.score), winnerCounts);
        var prize = RankingPrizes.FindPrizeIndex(pastEvent.personalProgress, minScores) is { } prizeIndex
            ? pastEvent.PrizesForRanking.ElementAtOrDefault(prizeIndex)
            : null;
        Record.RecordResult(pastEvent, prize);
        if (prize is not null) Listeners.Notify(OnGlobalEventRewardAdded);
    }

    /// <summary>Returns the final ranking of an event, best first, or null if it isn't available yet.</summary>
    public static async Task<IReadOnlyList<Contributor>?> GetFinalRanking(string eventID)
    {
        if (!NeighbourContributions.HasFinalScores(eventID)) return null;
        var ownScore = Record.UnrankedEvents.FirstOrDefault(pastEvent => pastEvent.id == eventID)?.personalProgress ?? 0;
        if (Record.GetSecuredScore(eventID) < ownScore) return null;
        if (ownScore > 0) await GlobalEventAPI.SynchronizeContribution(eventID, ownScore);
        return await GlobalEventAPI.GetTopContributorsForPreviousEvent(eventID, ownScore);
    }

    /// <summary>Returns the current ranking, with the player's latest score.</summary>
    public async Task<IReadOnlyList<Contributor>> GetRanking(bool friendsOnly)
    {
        if (currentGlobalEvent is not { } current || CognitoEntry.SaveID is not { } playerID) return [];
        var others = friendsOnly ? await GlobalEventAPI.GetFriendsScores(current.id) : await scoreTables.GetTopContributorsForActiveEvent(current.id);
        return [.. others.Where(static contributor => !contributor.IsPlayer).Append(new Contributor(playerID, current.personalProgress))
            .OrderByDescending(static contributor => contributor.score)];
    }
}
