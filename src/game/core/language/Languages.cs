namespace Wendmoor.Core;

/// <summary>
/// The languages that players can choose. The player's choice is stored as the language's English name. The code is used to find the texts.
/// </summary>
public static class Languages
{
    public const string Default = "English";

    public static readonly IReadOnlyList<(string Name, string Code, string OwnName)> All =
    [
        ("English", "en", "English"), ("French", "fr", "Français"), ("German", "de", "Deutsch"), ("Italian", "it", "Italiano"),
        ("Spanish", "es", "Español"), ("Russian", "ru", "Русский"), ("Portuguese", "pt", "Português"), ("Chinese traditional", "zh-Hant", "繁體中文"),
        ("Chinese simplified", "zh-Hans", "简体中文"), ("Turkish", "tr", "Türkçe"), ("Japanese", "ja", "日本語"), ("Korean", "ko", "한국어"),
        ("Polish", "pl", "Polski"), ("Thai", "th", "ไทย"), ("Indonesian", "id", "Bahasa Indonesia"), ("Dutch", "nl", "Nederlands"),
        ("Norwegian", "no", "Norsk"), ("Swedish", "sv", "Svenska"), ("Danish", "da", "Dansk"),
    ];

    public static string? GetCode(string name) => All.FirstOrDefault(language => language.Name == name).Code;
    public static string? GetName(string code) => All.FirstOrDefault(language => language.Code == code).Name;

    /// <summary>Returns the name of a device's language, such as German for "de-AT"; null if the game isn't available in it.</summary>
    public static string? GetNameOfDeviceLanguage(string tag) => tag.Split('-') switch
    {
        ["nb" or "nn", ..] => "Norwegian",
        // macOS also names the region. In "zh-Hans-HK", the player has chosen simplified characters in Hong Kong.
        ["zh", .. var subtags] when !subtags.Contains("Hans") && subtags.Intersect(["Hant", "TW", "HK", "MO"]).Any() => "Chinese traditional",
        ["zh", ..] => "Chinese simplified",
        [var code, ..] => GetName(code),
        _ => null,
    };
}
