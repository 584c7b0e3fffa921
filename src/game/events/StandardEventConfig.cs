namespace Wendmoor.Events;

/// <summary>A timed economy event: when it runs, and the name of the picture that stands for it.</summary>
public sealed record StandardEventGeneralData(string EventID, DateTimeOffset startTime, DateTimeOffset endTime, string imageDecisionPoint = "");

/// <summary>
/// The one economy event of the moment. It changes tuned numbers from its start to its end without any further step: every number
/// asks here when it is read. The calendar is looked into anew by whoever asks first after an event has begun or ended.
/// </summary>
public static partial class StandardEventConfig
{
    sealed class Running
    {
        public StandardEventGeneralData? General;
        public readonly StandardEventPartialData?[] Factors = new StandardEventPartialData?[Enum.GetValues<StandardEventKeys>().Length];

        /// <summary>In the order in which they were given.</summary>
        public StandardEventPartialData[] All = [];
        public int LeastLevel = int.MaxValue;

        /// <summary>Null when nothing follows.</summary>
        public StandardEventsConfigModel? Calendar;

        /// <summary>Before and after these the calendar may say something else.</summary>
        public DateTimeOffset From, Until;
    }

    sealed class Hearers { public Action? Activated; }

    static readonly PerRun<Running> running = new(() => new Running());
    static readonly PerRun<Hearers> hearers = new(() => new());

    /// <summary>Takes the place of the event before; null for none. Of two factors for one number the later holds.</summary>
    public static void Install(StandardEventGeneralData? generalData, params IEnumerable<StandardEventPartialData> factors)
    {
        var next = new Running { General = generalData };
        var order = new List<StandardEventKeys>();
        foreach (var factor in factors)
        {
            if (next.Factors[(int)factor.key] is null) order.Add(factor.key);
            next.Factors[(int)factor.key] = factor;
        }
        next.All = [.. order.Select(key => next.Factors[(int)key]!)];
        if (next.All.Length > 0) next.LeastLevel = next.All.Min(static factor => factor.minLevel);
        running.Set(next);
    }

    static Running Current
    {
        get
        {
            var current = running.Value;
            if (current.Calendar is not { } calendar || Engine.Current.Clock.Now is var now && now >= current.From && now < current.Until) return current;
            Look(calendar, now);
            return running.Value;
        }
    }

    // What runs -----------------------------------------------------------------------------------------------------------

    public static StandardEventGeneralData? GetGeneralEventData() => Current.General;

    public static int GetMinimumLevelFromPartialEventData() => Current.LeastLevel;

    public static DateTimeOffset GetEventEndTime() => Current.General?.endTime ?? Engine.Current.Clock.Now;

    public static bool IsEventHappeningNow() => IsNow(Current);

    public static bool CanPlayerParticipateInAnyEvent() => Current is var now && IsNow(now) && Level >= now.LeastLevel;

    /// <summary>It runs, and the player's level is too low for all of it.</summary>
    public static bool IsThereAnyEventButPlayerCannotParticipateInAny() =>
        Current is var now && now.LeastLevel < int.MaxValue && IsNow(now) && Level < now.LeastLevel;

    public static bool IsPartialDataIsActiveInEvent(StandardEventKeys key) =>
        Current is { General: not null } now && now.Factors[(int)key] is { } factor && Level >= factor.minLevel && IsNow(now);

    public static float GetValueFromPartialEvent(StandardEventKeys key, float defaultValue) =>
        IsPartialDataIsActiveInEvent(key) ? running.Value.Factors[(int)key]!.eventValue : defaultValue;

    /// <summary>Keys of texts that say what is different for the player, each once.</summary>
    public static IReadOnlyList<string> GetDescriptionList() =>
        [.. Current.All.Where(static factor => Level >= factor.minLevel).Select(static factor => factor.GetDetailInfoTerm()).Distinct()];

    /// <summary>By how much the first of the numbers changes that a text speaks of; null for a text that isn't in the list.</summary>
    public static float? FactorOf(string term) =>
        Current.All.FirstOrDefault(factor => Level >= factor.minLevel && factor.GetDetailInfoTerm() == term)?.eventValue;

    static int Level => Game.Instance.gameState().GetHospitalLevel();

    static bool IsNow(Running now) =>
        now.General is { } general && Engine.Current.Clock.Now is var time && general.startTime < time && time < general.endTime;

    // Its beginning -------------------------------------------------------------------------------------------------------

    /// <summary>
    /// An event has begun to count for the player, or the hospital was loaded while one does: whoever counts down to something that it brings
    /// sooner begins anew when that is shorter.
    /// </summary>
    public static event Action Activated { add => hearers.Value.Activated += value; remove => hearers.Value.Activated -= value; }

    /// <summary>Tells of the event that runs.</summary>
    public static void OnActivate()
    {
        if (GetGeneralEventData() is not { } general) return;
        Listeners.Tell(hearers.Value.Activated, "the beginning of an economy event");
        if (!CacheManager.IsGameEventDisplayedCached(general.EventID, general.startTime.UtcDateTime)) IsDisplayed = false;
    }

    /// <summary>The player has seen what the event that runs changes.</summary>
    public static bool IsDisplayed
    {
        get => GetGeneralEventData() is { } general && CacheManager.IsEventDisplayed(general.EventID, general.startTime.UtcDateTime);
        set { if (GetGeneralEventData() is { } general) CacheManager.SetEventDisplayed(general.EventID, general.startTime.UtcDateTime, value); }
    }
}
