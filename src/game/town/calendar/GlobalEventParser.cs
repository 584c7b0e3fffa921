namespace Wendmoor.TownEvents;

/// <summary>The town's calendar, and its current, previous and next event.</summary>
public sealed class GlobalEventParser
{
    /// <summary>The decision service's parameter that names the table row with the calendar.</summary>
    const string configNameParamKey = "selectGEconfig";

    const string CalendarFile = "services/town-events.json";

    static readonly PerRun<GlobalEventParser> current = new(static () => new());

    public static GlobalEventParser Instance => current.Value;

    string? globalEventConfigNameAWS;
    DateTime lastUpdate;

    /// <summary>The row with the calendar; null if there is none or it hasn't been received yet.</summary>
    public GlobalEventsConfigModel? globalEventsModel { get; private set; }

    public GlobalEventData? CurrentGlobalEventConfig { get; private set; }
    public GlobalEventData? PreviousGlobalEventConfig { get; private set; }
    public GlobalEventData? NextGlobalEventConfig { get; private set; }

    /// <summary>Raised when a calendar has been received. It may differ from the previous one.</summary>
    public event Action? OnGlobalEventConfigReceived;

    static DateTime Now => Engine.Current.Clock.Now.UtcDateTime;

    /// <summary>Fetches the calendar from the row that the decision service names. If it doesn't name any, the same row as before is used.</summary>
    public async Task FetchCalendar(IReadOnlyDictionary<string, object?> parameters)
    {
        if (parameters.TryGetValue(configNameParamKey, out var name)) globalEventConfigNameAWS = name as string;
        if (globalEventConfigNameAWS is not { Length: > 0 } key)
        {
            Log.Warning("There is no calendar of town events, so there are none.");
            return;
        }
        try { SetCalendar(await ConfigConnector.LoadAsync<GlobalEventsConfigModel>(key, CalendarFile)); }
        catch (Exception exception) when (!Content.MustEndProgram(exception)) { Log.Warning($"The town's causes can't be read: {exception.GetBaseException().Message}"); }
    }

    public void SetCalendar(GlobalEventsConfigModel? config)
    {
        globalEventsModel = config;
        SetNewEvents();
        Listeners.Notify(OnGlobalEventConfigReceived, "the town's causes");
    }

    /// <summary>Whether the events have to be looked up again. This is also the case if the clock was ahead and has been set back.</summary>
    public bool CanUpdateGlobalEventConfig() =>
        globalEventsModel is not null && Now is var now && (now < lastUpdate || CurrentGlobalEventConfig?.End <= now || NextGlobalEventConfig?.Start <= now);

    /// <summary>Looks up the current, previous and next event in the calendar. Throws an exception if it comes across a time that can't be read.</summary>
    public void SetNewEvents()
    {
        if (globalEventsModel is not { } config) return;
        var now = lastUpdate = Now;
        CurrentGlobalEventConfig = null;
        PreviousGlobalEventConfig = null;
        NextGlobalEventConfig = null;
        CurrentGlobalEventConfig = GlobalEventDatabase.GetCurrentGlobalEvent(config, now);
        PreviousGlobalEventConfig = GlobalEventDatabase.GetPreviousGlobalEvent(config, now, CurrentGlobalEventConfig);
        NextGlobalEventConfig = GlobalEventDatabase.GetNextGlobalEvent(config, now, CurrentGlobalEventConfig);
    }
}
