namespace Wendmoor.Events;

/// <summary>
/// An economy event, which changes numbers such as rewards and waiting times for a while. <c>imageDecisionPoint</c> is the name of its picture.
/// </summary>
public sealed record StandardEventGeneralData(string EventID, DateTimeOffset startTime, DateTimeOffset endTime, string imageDecisionPoint = "");

/// <summary>
/// The current economy event. Balance numbers ask this class for their factors each time they are read, so they change as soon as an event starts
/// or ends.
/// </summary>
public static partial class StandardEventConfig
{
    sealed class RunningEvent
    {
        public StandardEventGeneralData? GeneralData;
        public readonly StandardEventPartialData?[] Factors = new StandardEventPartialData?[Enum.GetValues<StandardEventKeys>().Length];

        /// <summary>The event's factors in their original order, with at most one for each key.</summary>
        public StandardEventPartialData[] OrderedFactors = [];
        public int MinLevel = int.MaxValue;

        public StandardEventsConfigModel? Calendar;

        /// <summary>The period for which this is known to be the current event. Outside it, the calendar has to be checked again.</summary>
        public DateTimeOffset ValidFrom, ValidUntil;
    }

    sealed class Subscribers { public Action? Activated; }

    static readonly PerRun<RunningEvent> runningEvent = new(() => new RunningEvent());
    static readonly PerRun<Subscribers> subscribers = new(() => new());

    /// <summary>Replaces the current event; null means that there is none. If two factors have the same key, the later one is used.</summary>
    public static void SetCurrentEvent(StandardEventGeneralData? generalData, params IEnumerable<StandardEventPartialData> factors)
    {
        var next = new RunningEvent { GeneralData = generalData };
        var order = new List<StandardEventKeys>();
        foreach (var factor in factors)
        {
            if (next.Factors[(int)factor.key] is null) order.Add(factor.key);
            next.Factors[(int)factor.key] = factor;
        }
        next.OrderedFactors = [.. order.Select(key => next.Factors[(int)key]!)];
        if (next.OrderedFactors.Length > 0) next.MinLevel = next.OrderedFactors.Min(static factor => factor.minLevel);
        runningEvent.Set(next);
    }

    static RunningEvent Current
    {
        get
        {
            var current = runningEvent.Value;
            if (current.Calendar is not { } calendar || Engine.Current.Clock.Now is var now && now >= current.ValidFrom
                && now < current.ValidUntil) return current;
            UpdateCurrentEvent(calendar, now);
            return runningEvent.Value;
        }
    }

    // The current event ---------------------------------------------------------------------------------------------------

    public static StandardEventGeneralData? GetGeneralEventData() => Current.GeneralData;

    public static int GetMinimumLevelFromPartialEventData() => Current.MinLevel;

    public static DateTimeOffset GetEventEndTime() => Current.GeneralData?.endTime ?? Engine.Current.Clock.Now;

    public static bool IsEventHappeningNow() => IsRunning(Current);

    public static bool CanPlayerParticipateInAnyEvent() => Current is var runningEvent && IsRunning(runningEvent) && Level >= runningEvent.MinLevel;

    public static bool IsThereAnyEventButPlayerCannotParticipateInAny() =>
        Current is var runningEvent && runningEvent.MinLevel < int.MaxValue && IsRunning(runningEvent) && Level < runningEvent.MinLevel;

    public static bool IsPartialDataIsActiveInEvent(StandardEventKeys key) =>
        Current is { GeneralData: not null } runningEvent && runningEvent.Factors[(int)key] is { } factor && Level >= factor.minLevel
        && IsRunning(runningEvent);

    public static float GetValueFromPartialEvent(StandardEventKeys key, float defaultValue) =>
        IsPartialDataIsActiveInEvent(key) ? runningEvent.Value.Factors[(int)key]!.eventValue : defaultValue;

    /// <summary>Returns the text keys of the changes that apply to the player, without duplicates. Changes without a text have the key "-".</summary>
    public static IReadOnlyList<string> GetDescriptionList() =>
        [.. Current.OrderedFactors.Where(static factor => Level >= factor.minLevel).Select(static factor => factor.GetDetailInfoTerm()).Distinct()];

    /// <summary>Returns the first factor of the current event that has this text key and applies at the player's level; null if there is none.</summary>
    public static float? GetFactorForDescription(string term) =>
        Current.OrderedFactors.FirstOrDefault(factor => Level >= factor.minLevel && factor.GetDetailInfoTerm() == term)?.DescribedFactor;

    static int Level => Game.Instance.gameState().GetHospitalLevel();

    static bool IsRunning(RunningEvent runningEvent) =>
        runningEvent.GeneralData is { } general && Engine.Current.Clock.Now is var time && general.startTime < time && time < general.endTime;

    // The start of an event -----------------------------------------------------------------------------------------------

    /// <summary>
    /// Raised when an event starts, and when the player levels up or loads their hospital during one. It isn't raised if none of the event's
    /// changes apply at the player's level. If the event shortens a waiting time, subscribers should also shorten any countdown that is already
    /// running.
    /// </summary>
    public static event Action Activated { add => subscribers.Value.Activated += value; remove => subscribers.Value.Activated -= value; }

    public static void OnActivate()
    {
        if (GetGeneralEventData() is not { } general) return;
        Listeners.Notify(subscribers.Value.Activated, "the beginning of an economy event");
        if (!CacheManager.IsGameEventDisplayedCached(general.EventID, general.startTime.UtcDateTime)) IsEventDisplayed = false;
    }

    /// <summary>Whether the player has opened the page about the current event.</summary>
    public static bool IsEventDisplayed
    {
        get => GetGeneralEventData() is { } general && CacheManager.IsEventDisplayed(general.EventID, general.startTime.UtcDateTime);
        set { if (GetGeneralEventData() is { } general) CacheManager.SetEventDisplayed(general.EventID, general.startTime.UtcDateTime, value); }
    }
}
