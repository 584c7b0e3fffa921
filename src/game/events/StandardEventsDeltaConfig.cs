namespace Wendmoor.Events;

/// <summary>Loads the calendar of special days.</summary>
public static class StandardEventsDeltaConfig
{
    const string configNameParamKey = "selectSEconfig", File = "services/special-days.json";

    sealed class State { public string ConfigName = ""; }
    static readonly PerRun<State> state = new(static () => new());

    public static string GetStandardEventConfigNameAWS() => state.Value.ConfigName;

    public static async Task Fetch(IReadOnlyDictionary<string, object?> parameters)
    {
        if (parameters.TryGetValue(configNameParamKey, out var name)) state.Value.ConfigName = name as string ?? "";
        if (GetStandardEventConfigNameAWS() is not { Length: > 0 } key)
        {
            Log.Warning("There is no calendar of special days, so there are none.");
            return;
        }
        try { StandardEventConfig.InitializeEvent(await ConfigConnector.LoadAsync<StandardEventsConfigModel>(key, File)); }
        catch (Exception exception) when (!Content.MustEndProgram(exception)) { Log.Warning($"The special days can't be read: {exception.GetBaseException().Message}"); }
    }
}
