using System.Globalization;

namespace Wendmoor.LiveOps;

public static class MiscellaneousDeltaConfig
{
    public const string ShowIntroKey = "showIntro";

    sealed class Values { public bool ShowIntro = true; }

    static readonly PerRun<Values> current = new(() => new());

    /// <summary>Whether the intro is shown to new players.</summary>
    public static bool ShowIntro => current.Value.ShowIntro;

    public static void Initialize(IReadOnlyDictionary<string, object?> parameters)
    {
        if (!parameters.TryGetValue(ShowIntroKey, out var value)) return;
        var text = Convert.ToString(value, CultureInfo.InvariantCulture);
        current.Value.ShowIntro = int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) && number != 0;
    }
}
