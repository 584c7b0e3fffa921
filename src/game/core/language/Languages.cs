namespace Wendmoor.Core;

/// <summary>The languages that players can choose. The player's choice is stored as the language's name. The code is used to find the texts.</summary>
public static class Languages
{
    public const string Default = "English";

    public static readonly IReadOnlyList<(string Name, string Code)> All =
    [
        ("English", "en"), ("French", "fr"), ("German", "de"), ("Italian", "it"), ("Spanish", "es"), ("Russian", "ru"), ("Portuguese", "pt"),
        ("Chinese traditional", "zh-Hant"), ("Chinese simplified", "zh-Hans"), ("Turkish", "tr"), ("Japanese", "ja"), ("Korean", "ko"),
        ("Polish", "pl"), ("Thai", "th"), ("Indonesian", "id"), ("Dutch", "nl"), ("Norwegian", "no"), ("Swedish", "sv"), ("Danish", "da"),
    ];

    public static string? GetCode(string name) => All.FirstOrDefault(language => language.Name == name).Code;
    public static string? GetName(string code) => All.FirstOrDefault(language => language.Code == code).Name;

    /// <summary>Returns the name of a device's language, such as German for "de-AT"; null if the game isn't available in it.</summary>
    public static string? GetNameOfDeviceLanguage(string tag) => tag.Split('-') switch
    {
        ["nb" or "nn", ..] => "Norwegian",
        ["zh", .. var subtags] => subtags.Intersect(["Hant", "TW", "HK", "MO"]).Any() ? "Chinese traditional" : "Chinese simplified",
        [var code, ..] => GetName(code),
        _ => null,
    };
}
