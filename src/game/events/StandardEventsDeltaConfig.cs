namespace Wendmoor.Events;

/// <summary>Loads the calendar of special days.</summary>
public static class StandardEventsDeltaConfig
{
    const string configNameParamKey = "selectSEconfig", File = "services/special-days.json";

    sealed class Named { public string Row = ""; }
    static readonly PerRun<Named> named = new(static () => new());

    public static string GetStandardEventConfigNameAWS() => named.Value.Row;

    public static async Task Fetch(IReadOnlyDictionary<string, object?> parameters)
    {
        if (parameters.TryGetValue(configNameParamKey, out var name)) named.Value.Row = name as string ?? "";
        if (GetStandardEventConfigNameAWS() is not { Length: > 0 } key)
        {
            Log.Warning("There is no calendar of special days, so there are none.");
            return;
        }
        try { StandardEventConfig.InitializeEvent(await ConfigConnector.LoadAsync<StandardEventsConfigModel>(key, File)); }
        catch (Exception problem) when (!Content.Stops(problem)) { Log.Warning($"The special days can't be read: {problem.GetBaseException().Message}"); }
    }
}
