namespace Wendmoor.Vip;

/// <summary>
/// The settings of the VIP ward and its helipad, such as costs. All values are strings. Valid remote settings take precedence over the defaults
/// in content/economy/vip-ward.json.
/// </summary>
public static class VipWardConfig
{
    sealed class Values
    {
        public readonly Dictionary<string, string> UnparsedMap = [];
        public readonly Dictionary<string, string> Fallback = Content.Read<Dictionary<string, string>>("economy/vip-ward.json");
    }

    static readonly PerRun<Values> current = new(static () => new());

    /// <summary>Stores remote settings. If a setting is missing, its previous value is kept.</summary>
    public static void Initialize(IReadOnlyDictionary<string, object?> parameters)
    {
        foreach (var (name, value) in parameters)
            if (value is string text) current.Value.UnparsedMap[name] = text;
    }

    /// <param name="isFallback">Whether the returned value is the default.</param>
    public static string? GetVipWardConfigParameter(string parameter, out bool isFallback)
    {
        isFallback = !current.Value.UnparsedMap.TryGetValue(parameter, out var text) || text.Length == 0;
        return isFallback ? GetFallback(parameter) : text;
    }

    public static string? GetFallback(string parameter) => current.Value.Fallback.GetValueOrDefault(parameter);
}
