namespace Wendmoor.Daily;

/// <summary>The latest remote settings for the rewards of the login calendar.</summary>
public static class DailyRewardDeltaConfig
{
    static readonly PerRun<Dictionary<string, string>> unparsed = new(static () => []);

    public static void SaveUnparsedData(IReadOnlyDictionary<string, object?> parameters)
    {
        unparsed.Value.Clear();
        foreach (var (name, value) in parameters)
            if (value is string text) unparsed.Value[name] = text;
    }

    public static IReadOnlyDictionary<string, string> Values => unparsed.Value;
}
