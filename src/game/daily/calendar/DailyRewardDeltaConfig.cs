namespace Wendmoor.Daily;

/// <summary>The weeks of the login calendar as the decision point "dailyRewardNew" last told them; the calendar reads them when it begins one.</summary>
public static class DailyRewardDeltaConfig
{
    static readonly PerRun<Dictionary<string, string>> unparsed = new(static () => []);

    public static void SaveUnparsedData(IReadOnlyDictionary<string, object?> parameters)
    {
        unparsed.Value.Clear();
        foreach (var (name, value) in parameters)
            if (value is string text) unparsed.Value[name] = text;
    }

    public static IReadOnlyDictionary<string, string> Texts => unparsed.Value;
}
