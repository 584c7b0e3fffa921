using Wendmoor.Art;

namespace Wendmoor.TownEvents;

/// <summary>
/// Leads the player through the town's events: begins each when the calendar does, counts what the player does for it, tells the tables, and
/// finds out afterwards which place that was.
/// </summary>
public sealed class GlobalEventController
{
    /// <summary>Seconds until a table that didn't answer is asked again.</summary>
    const long BetweenAttempts = 20;

    readonly GlobalEventAPI scores = new();
    (string EventID, int Score) sent;
    StoredTime attemptAgain = 0;
    bool isAsking;

    static GlobalEventParser Calendar => GlobalEventParser.Instance;
    static GlobalEventSynchronizer Record => GlobalEventSynchronizer.Instance;
    static int Level => Game.Instance.gameState().GetHospitalLevel();

    /// <summary>The seconds that are left, once a second.</summary>
    public event Action<int>? OnGlobalEventTimerUpdate;

    /// <summary>Another event runs, or none.</summary>
    public event Action? Changed;

    /// <summary>A prize waits for the player.</summary>
    public event Action? OnGlobalEventRewardAdded;

    /// <summary>The player's share in the event that runs; null while there is none.</summary>
    public static GlobalEvent? currentGlobalEvent => Record.GlobalEvent is { } own && own.id == Calendar.CurrentGlobalEventConfig?.Id ? own : null;

    public static bool IsGlobalEventActive => currentGlobalEvent is not null;

    public static int GetCurrentGlobalEventMinLevel() => currentGlobalEvent?.minLevel ?? 0;

    /// <summary>The player may join in.</summary>
    public static bool HasRequiredLevel => Level >= GetCurrentGlobalEventMinLevel();

    public static int GetCurrentGlobalEventTimeTillEnd =>
        Calendar.CurrentGlobalEventConfig is { } now ? (int)Math.Max(0, (now.End - Engine.Current.Clock.Now.UtcDateTime).TotalSeconds) : 0;

    // The scene -----------------------------------------------------------------------------------------------------------

    public void Enter()
    {
        var hub = GlobalEventNotificationCenter.Instance;
        hub.CurePatientGlobalEvent.Notification += Cured;
        hub.CollectGlobalEvent.Notification += Collected;
        Calendar.OnGlobalEventConfigReceived += Install;
    }

    public void Leave()
    {
        var hub = GlobalEventNotificationCenter.Instance;
        hub.CurePatientGlobalEvent.Notification -= Cured;
        hub.CollectGlobalEvent.Notification -= Collected;
        Calendar.OnGlobalEventConfigReceived -= Install;
    }

    /// <summary>Looks once a second whether something has begun or ended, or is still to be told or asked.</summary>
    public IEnumerator<float> Watch()
    {
        while (true)
        {
            Update();
            Listeners.Tell(OnGlobalEventTimerUpdate, GetCurrentGlobalEventTimeTillEnd);
            if (!isAsking && (long)ServerTime.getTime() is var now && now >= attemptAgain.Until(now, BetweenAttempts)) _ = SpeakWithTables();
            yield return Routines.Seconds(1);
        }
    }

    // One event after the other -------------------------------------------------------------------------------------------

    /// <summary>Begins what is due. Whoever counts something asks first, or it would count for last week's event.</summary>
    public void Update()
    {
        if (!Calendar.CanUpdateGlobalEventConfig()) return;
        try { Calendar.SetNewEvents(); }
        catch (Exception problem) when (problem is FormatException or Cronos.CronFormatException)
        {
            Log.Warning($"The town's calendar can't be read: {problem.Message}");
        }
        Install();
    }

    /// <summary>Makes the calendar's event the player's. Before the calendar has come, and before the record was read, everything stays.</summary>
    public void Install()
    {
        if (Calendar.globalEventsModel is null || !IsReady) return;
        var (data, own) = (Calendar.CurrentGlobalEventConfig, Record.GlobalEvent);
        if (own is null && data is null) return;
        if (own is null || own.id != data?.Id)
        {
            Record.InitGlobalEvent(GlobalEvent.Of(data));
            ReportLastContribution();
        }
        if (data is not null)
        {
            GlobalEventAPI.ForgetRanking(data.Id);
            currentGlobalEvent?.Match(data);
        }
        Listeners.Tell(Changed);
    }

    /// <summary>The player's record was read.</summary>
    public bool IsReady { get; set; }

    static void ReportLastContribution()
    {
        if (CacheManager.GetPrevGlobalEventId() is not { Length: > 0 } last || last != Calendar.PreviousGlobalEventConfig?.Id) return;
        AnalyticsController.instance.ReportPlayerGlobalEventContribution(last, CacheManager.GetLastGlobalEventContribution());
        CacheManager.SetPrevGlobalEventId("");
        CacheManager.SetLastGlobalEventContribution(0);
    }

    // What the player does ------------------------------------------------------------------------------------------------

    void Cured(GlobalEventCurePatientProgressEventArgs news)
    {
        Update();
        if (currentGlobalEvent is CurePatientActivityGlobalEvent cause && cause.Counts(news.rotatableTag)) Count(cause, 1);
    }

    void Collected(GlobalEventCollectProgressEventArgs news)
    {
        Update();
        if (currentGlobalEvent is CollectOnMapActivityGlobalEvent cause) Count(cause, 1);
    }

    /// <summary>How many of what is asked for the player could bring now.</summary>
    public static int GetAmountOfAvailableContributeResources() =>
        currentGlobalEvent is ConcributeGlobalEvent cause ? cause.GetAmountOfAvailableContributeResources() : 0;

    /// <summary>Brings what is asked for, at most what there is.</summary>
    /// <param name="eventID">For which event it is meant; one that has begun meanwhile gets nothing. Null for whichever runs.</param>
    /// <returns>How many it were.</returns>
    public int Contribute(int amount, string? eventID = null)
    {
        Update();
        amount = Math.Min(amount, GetAmountOfAvailableContributeResources());
        if (amount < 1) Log.Info("Trying to contribute negative or zero amount!");
        if (amount < 1 || !HasRequiredLevel || currentGlobalEvent is not { } cause || cause.id != (eventID ?? cause.id)) return 0;
        var before = cause.personalProgress;
        Count(cause, amount);
        return cause.personalProgress - before;
    }

    static void Count(GlobalEvent cause, int amount)
    {
        if (!HasRequiredLevel) return;
        var reached = cause.AddPersonalProgress(amount);
        // Whoever brings something sees it in the event centre.
        if (reached.Count > 0 && cause is ActivityGlobalEvent)
            BaseGameState.Display.Show(static _ =>
                NewsBanner.Show("Goal reached", Icons.Target, Texts.Get("EVENTS/GOAL_REACHED"), Texts.Get("EVENTS/GOAL_REACHED_INFO")));
    }

    // The tables ----------------------------------------------------------------------------------------------------------

    /// <summary>Tells the player's score when it has changed and is stored, and asks for the places that are still open.</summary>
    async Task SpeakWithTables()
    {
        if (CognitoEntry.SaveID is null || !IsReady) return;
        isAsking = true;
        try
        {
            if (currentGlobalEvent is { } own && (own.id, Score: Record.HeldShare(own.id)) is { Score: > 0 } news && news != sent)
            {
                await GlobalEventAPI.SynchronizeContribution(news.id, news.Score);
                sent = news;
                Log.Info("Success synchronize contribution data");
            }
            foreach (var over in Record.Ended.ToArray()) await Settle(over);
        }
        catch (Exception problem) when (!Content.Stops(problem))
        {
            Log.Warning($"The town doesn't answer: {problem.GetBaseException().Message}");
            attemptAgain = (long)ServerTime.getTime() + BetweenAttempts;
        }
        finally { isAsking = false; }
    }

    async Task Settle(GlobalEvent over)
    {
        // Before the calendar has come nobody knows who wins what, and a place would be thrown away.
        if (Calendar.globalEventsModel is not { LeaderboardLength: > 0, RewardsRanges: { Count: >= Places.Prizes } counts }) return;
        var stay = Stay.AtHome;
        if (await GetFinalRanking(over.id) is not { } ranking || stay.IsOver) return;
        var ranges = Places.GetScoreRanges(ranking.Select(static one => one.score), counts);
        var prize = Places.PrizeOf(over.personalProgress, ranges) is { } place ? over.Prizes.ElementAtOrDefault(place) : null;
        Record.Settle(over, prize);
        if (prize is not null) Listeners.Tell(OnGlobalEventRewardAdded);
    }

    /// <summary>
    /// How an event has ended, the best first. Null while that isn't certain: the player's own last score must be stored and have arrived, and the
    /// neighbours have played to the end.
    /// </summary>
    public static async Task<IReadOnlyList<Contributor>?> GetFinalRanking(string eventID)
    {
        if (!TownSpirit.HavePlayed(eventID)) return null;
        var own = Record.Ended.FirstOrDefault(one => one.id == eventID)?.personalProgress ?? 0;
        if (Record.HeldShare(eventID) < own) return null;
        if (own > 0) await GlobalEventAPI.SynchronizeContribution(eventID, own);
        return await GlobalEventAPI.GetTopContributorsForPreviousEvent(eventID, own);
    }

    /// <summary>Who leads now, with the player's newest score.</summary>
    public async Task<IReadOnlyList<Contributor>> GetRanking(bool friendsOnly)
    {
        if (currentGlobalEvent is not { } own || CognitoEntry.SaveID is not { } me) return [];
        var others = friendsOnly ? await GlobalEventAPI.GetFriends(own.id) : await scores.GetTopContributorsForActiveEvent(own.id);
        return [.. others.Where(static one => !one.IsPlayer).Append(new Contributor(me, own.personalProgress)).OrderByDescending(static one => one.score)];
    }
}
