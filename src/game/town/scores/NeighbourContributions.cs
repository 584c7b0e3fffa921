using Wendmoor.Platform.Storage;

namespace Wendmoor.TownEvents;

/// <summary>
/// Lets simulated neighbours take part in the town's events. Their scores grow during the week and are based on what somebody of the player's
/// level achieves in twenty minutes a day, so that it is difficult but possible for the player to come first.
/// </summary>
public sealed class NeighbourContributions : NeighbourActivity
{
    const int DefaultLevel = 8;

    /// <summary>The contents of content/neighbours/town-scores.json.</summary>
    sealed record Settings(int[] levels, Dictionary<string, int[]> managed, float[] shares, float spread, float byTheClock, float[] days);

    static readonly Lazy<Settings> settings = new(static () => Content.Read<Settings>("neighbours/town-scores.json"));

    /// <summary>
    /// Whether the simulated neighbours have received their final scores, so that the ranking of the event is final. This is always true if the
    /// tables are shared with real players, because there are no simulated neighbours then.
    /// </summary>
    public static bool HasFinalScores(string eventID) => BackendSettings.Current.AreTablesShared || Preferences.GetInt(GetFinalScoresKey(eventID)) == 1;

    static string GetFinalScoresKey(string eventID) => $"town:{CognitoEntry.SaveID}:{eventID}";

    public override async Task Simulate(SimulatedPeriod period)
    {
        var calendar = GlobalEventParser.Instance;
        if (calendar.globalEventsModel is null) return;
        var now = DateTime.UnixEpoch.AddSeconds(period.Now);
        // Events whose final ranking isn't known yet are included, because they may have ended while the player was away.
        var openEvents = GlobalEventSynchronizer.Instance.CurrentAndUnrankedEventIDs.Select(GlobalEventDatabase.FindEvent)
            .Append(calendar.PreviousGlobalEventConfig).Append(calendar.CurrentGlobalEventConfig).OfType<GlobalEventData>()
            .DistinctBy(static eventData => eventData.Id);
        // The events are copied into an array, because another event may begin while this loop waits for the tables.
        foreach (var eventData in openEvents.ToArray())
        {
            if (eventData.Start > now || HasFinalScores(eventData.Id) && now >= eventData.End) continue;
            await UpdateScores(period, eventData, now);
            // Mark the event as finished once it is over. If it isn't over, remove the mark, which may have been set while the clock was ahead.
            if (HasFinalScores(eventData.Id) != now >= eventData.End) Preferences.SetInt(GetFinalScoresKey(eventData.Id), now >= eventData.End ? 1 : 0);
        }
        // An event that is no longer in the calendar can't continue, so it counts as finished.
        foreach (var id in GlobalEventSynchronizer.Instance.UnrankedEventIDs)
            if (GlobalEventDatabase.FindEvent(id) is null) Preferences.SetInt(GetFinalScoresKey(id), 1);
    }

    static async Task UpdateScores(SimulatedPeriod period, GlobalEventData eventData, DateTime now)
    {
        var level = (await PublicSaveConnector.LoadAsync(period.PlayerID))?.Level ?? DefaultLevel;
        var storedScores = (await CloudTables.Query<ContributorModel>(eventData.Id)).ToDictionary(static row => row.SaveID, static row => row.amount);
        var scores = CalculateScores(period, eventData, level, now);
        // Scores are only lowered if the clock has been set back.
        var isClockCorrected = period.From > period.Now;
        await CloudTables.SaveAll(
            [.. scores.Where(score => storedScores.GetValueOrDefault(score.Key) is var stored
            && (isClockCorrected ? score.Value != stored : score.Value > stored))
            .Select(score => new ContributorModel { EventID = eventData.Id, SaveID = score.Key, amount = score.Value })]);
    }

    /// <summary>Returns the score of each neighbour at a given time, by save id.</summary>
    internal static Dictionary<string, int> CalculateScores(SimulatedPeriod period, GlobalEventData eventData, int level, DateTime now)
    {
        var settings = NeighbourContributions.settings.Value;
        var typicalScore = GetTypicalScore(eventData, level);
        var scoreFraction = GetScoreFraction((now - eventData.Start) / (eventData.End - eventData.Start));
        // Each event ranks the neighbours in a different random order.
        var rankedNeighbours = period.Neighbours.OrderBy(neighbour => period.CreateRandom(neighbour, eventData.Id).NextFloat()).ToArray();
        var exponent = eventData.Type is GlobalEventTypes.CollectOnMapActivityGlobalEvent ? settings.byTheClock : 1;
        return rankedNeighbours.Select((neighbour, rank) => (neighbour.ID, Score: (int)(typicalScore * scoreFraction
            * MathF.Pow(settings.shares[Math.Min(rank, settings.shares.Length - 1)], exponent)
            * period.CreateRandom(neighbour, "zeal " + eventData.Id).Between(1 - settings.spread, 1 + settings.spread))))
            .ToDictionary(static one => one.ID, static one => one.Score);
    }

    /// <summary>
    /// Returns the score that a player reaches in a whole week by playing for twenty minutes a day. If this isn't known for an event, returns the
    /// sum of its goals.
    /// </summary>
    static int GetTypicalScore(GlobalEventData eventData, int level)
    {
        var activity = eventData.Type is GlobalEventTypes.CollectOnMapActivityGlobalEvent
            ? "CollectOnMap"
            : eventData.OtherParameters?.Medicine ?? eventData.OtherParameters?.RotatableTag ?? "";
        return settings.Value.managed.GetValueOrDefault(activity) is { } typicalScores
            ? typicalScores[Math.Max(0, Array.FindLastIndex(settings.Value.levels, from => from <= level))] : eventData.PersonalGoals.Sum();
    }

    /// <summary>Returns the fraction of their final score that neighbours have reached after this fraction of the week.</summary>
    static double GetScoreFraction(double elapsedFraction)
    {
        var days = settings.Value.days;
        var dayPosition = Math.Clamp(elapsedFraction, 0, 1) * days.Length;
        var day = Math.Min((int)dayPosition, days.Length - 1);
        var previousShare = day == 0 ? 0 : days[day - 1];
        return previousShare + (days[day] - previousShare) * (dayPosition - day);
    }
}
