namespace Wendmoor.TownEvents;

/// <summary>The town's calendar at this moment: what runs, what ran, and what comes. It looks anew when one of them changes.</summary>
public sealed class GlobalEventParser
{
    /// <summary>The parameter that names the row.</summary>
    const string configNameParamKey = "selectGEconfig";

    const string File = "services/town-events.json";

    static readonly PerRun<GlobalEventParser> current = new(static () => new());

    public static GlobalEventParser Instance => current.Value;

    string? globalEventConfigNameAWS;
    DateTime looked;

    /// <summary>Null until the row has come.</summary>
    public GlobalEventsConfigModel? globalEventsModel { get; private set; }

    public GlobalEventData? CurrentGlobalEventConfig { get; private set; }
    public GlobalEventData? PreviousGlobalEventConfig { get; private set; }
    public GlobalEventData? NextGlobalEventConfig { get; private set; }

    /// <summary>A row has come, perhaps another one than before.</summary>
    public event Action? OnGlobalEventConfigReceived;

    static DateTime Now => Engine.Current.Clock.Now.UtcDateTime;

    /// <summary>Fetches the row that the decision service names; without a name the last one.</summary>
    public async Task Fetch(IReadOnlyDictionary<string, object?> parameters)
    {
        if (parameters.TryGetValue(configNameParamKey, out var name)) globalEventConfigNameAWS = name as string;
        if (globalEventConfigNameAWS is not { Length: > 0 } key)
        {
            Log.Warning("Nobody says what the town does; there are no causes.");
            return;
        }
        try { Load(await ConfigConnector.LoadAsync<GlobalEventsConfigModel>(key, File)); }
        catch (Exception problem) when (!Content.Stops(problem)) { Log.Warning($"The town's causes can't be read: {problem.GetBaseException().Message}"); }
    }

    public void Load(GlobalEventsConfigModel? config)
    {
        globalEventsModel = config;
        SetNewEvents();
        Listeners.Tell(OnGlobalEventConfigReceived, "the town's causes");
    }

    /// <summary>What the calendar told a moment ago holds no more. So it is after a clock that ran ahead was set back.</summary>
    public bool CanUpdateGlobalEventConfig() =>
        globalEventsModel is not null && Now is var now && (now < looked || CurrentGlobalEventConfig?.End <= now || NextGlobalEventConfig?.Start <= now);

    /// <summary>Looks into the calendar. A mistake in it leaves the town without causes.</summary>
    public void SetNewEvents()
    {
        if (globalEventsModel is not { } config) return;
        var now = looked = Now;
        (CurrentGlobalEventConfig, PreviousGlobalEventConfig, NextGlobalEventConfig) = (null, null, null);
        CurrentGlobalEventConfig = GlobalEventDatabase.GetCurrentGlobalEvent(config, now);
        PreviousGlobalEventConfig = GlobalEventDatabase.GetPreviousGlobalEvent(config, now, CurrentGlobalEventConfig);
        NextGlobalEventConfig = GlobalEventDatabase.GetNextGlobalEvent(config, now, CurrentGlobalEventConfig);
    }
}
