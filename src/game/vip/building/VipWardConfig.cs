namespace Wendmoor.Vip;

/// <summary>
/// What the VIP ward and its helipad cost and give, as texts by their names. A text from outside goes first; the built-in ones lie in
/// content/economy/vip-ward.json.
/// </summary>
public static class VipWardConfig
{
    sealed class Values
    {
        public readonly Dictionary<string, string> UnparsedMap = [];
        public readonly Dictionary<string, string> Fallback = Content.Read<Dictionary<string, string>>("economy/vip-ward.json");
    }

    static readonly PerRun<Values> current = new(static () => new());

    /// <summary>Names that are missing now keep the text they had.</summary>
    public static void Initialize(IReadOnlyDictionary<string, object?> parameters)
    {
        foreach (var (name, value) in parameters)
            if (value is string text) current.Value.UnparsedMap[name] = text;
    }

    /// <param name="isFallback">It is the built-in text.</param>
    public static string? GetVipWardConfigParameter(string parameter, out bool isFallback)
    {
        isFallback = !current.Value.UnparsedMap.TryGetValue(parameter, out var text) || text.Length == 0;
        return isFallback ? GetFallback(parameter) : text;
    }

    public static string? GetFallback(string parameter) => current.Value.Fallback.GetValueOrDefault(parameter);
}
