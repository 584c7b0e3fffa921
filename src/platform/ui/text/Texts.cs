using System.Globalization;
using System.Text;
using System.Text.Json;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// The texts for players, by key. They are read from <c>content/texts/LANGUAGE.json</c> and from files beside it for individual features, such as
/// <c>garden.en.json</c>. If a language has its own folder, such as <c>fr</c>, they are read from there instead. A missing text is shown in
/// English, or as its key if there is no English text either.
/// </summary>
public static class Texts
{
    static readonly PerRun<TextBook> book = new(() => new TextBook(Path.Combine(Content.Folder, "texts")));

    public static TextBook Book => book.Value;

    public static string Language => Book.Language;

    /// <summary>Returns the text with this key. {0}, {1} and so on are replaced by the arguments.</summary>
    public static string Get(string key, params ReadOnlySpan<object?> args) => Book.Get(key, args);

    /// <summary>Formats a whole number for the player, such as "12,500" in English and "12.500" in German.</summary>
    public static string FormatNumber(long value) => Book.FormatNumber(value);

    /// <summary>Formats a fraction for the player. Depending on the language, 0.25 becomes "25%", "25 %" or "%25".</summary>
    public static string FormatPercent(float fraction) => Get("PATTERN/PERCENT", (int)MathF.Round(fraction * 100));

    /// <summary>Joins several things into one phrase, such as "Tea, milk".</summary>
    public static string FormatList(IEnumerable<string> items) =>
        items.Aggregate("", static (list, next) => list.Length == 0 ? next : Get("PATTERN/LIST", list, next));

    /// <summary>Returns a button's text followed by a price. The icon of the currency isn't part of the text.</summary>
    public static string AppendPrice(string key, long price) => Get("PATTERN/PRICED", Get(key), FormatNumber(price));

    /// <summary>Returns the capital form of a letter in the player's language.</summary>
    public static Rune ToCapital(Rune letter) => letter.Value switch
    {
        'ß' => new Rune('ẞ'),
        'ı' => new Rune('I'),
        'i' when Engine.IsRunning && Language == "tr" => new Rune('İ'),
        _ => Rune.ToUpperInvariant(letter),
    };

    /// <summary>Returns a text in capitals, following the rules of the player's language.</summary>
    public static string ToCapitals(string text) => string.Concat(text.EnumerateRunes().Select(ToCapital));

    public static bool Has(string key) => Book.Has(key);

    /// <summary>Switches to another language. If its texts can't be read, the current language stays and false is returned.</summary>
    public static bool SetLanguage(string language) => Book.SetLanguage(language);

    /// <summary>Replaces the texts with those from another folder, for example to check the layout with long texts.</summary>
    public static void LoadFrom(string folder) => book.Set(new TextBook(folder));
}

/// <summary>The texts in the player's language, with English ones in place of any that are missing.</summary>
public sealed class TextBook
{
    static readonly JsonSerializerOptions lenient = new() { ReadCommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    readonly string folder;
    readonly Dictionary<string, string> english;
    readonly HashSet<string> reportedKeys = [];
    Dictionary<string, string> texts;
    NumberFormatInfo? numberFormat;

    public TextBook(string folder)
    {
        this.folder = folder;
        texts = english = Read("en") ?? [];
    }

    /// <summary>The code of the current language, such as "en" or "de".</summary>
    public string Language { get; private set; } = "en";

    public event Action? LanguageChanged;

    public string FormatNumber(long value) => value.ToString("N0", numberFormat ??= new NumberFormatInfo { NumberGroupSeparator = Get("THOUSANDS_SEPARATOR") });

    public bool Has(string key) => texts.ContainsKey(key) || english.ContainsKey(key);

    public string Get(string key, params ReadOnlySpan<object?> args)
    {
        if (string.IsNullOrEmpty(key)) return "";
        if (!texts.TryGetValue(key, out var text))
        {
            var isKnown = english.TryGetValue(key, out text);
            if (reportedKeys.Add(key)) Log.Info($"texts/{Language}.json has no \"{key}\"; {(isKnown ? "the English text" : "the key")} is shown.");
            text ??= key;
        }
        if (args.Length == 0) return text;
        try { return string.Format(CultureInfo.InvariantCulture, text, args); }
        catch (FormatException)
        {
            if (reportedKeys.Add(key))
                Log.Warning($"texts/{Language}.json, \"{key}\": \"{text}\" refers to more than the {args.Length} values that were given, so it is shown as it is.");
            return text;
        }
    }

    /// <summary>Returns the fraction of all English texts that have been translated into a language, from 0 to 1.</summary>
    public float GetTranslatedFraction(string language) =>
        language == "en" ? 1 : Read(language) is { } translated ? (float)english.Keys.Count(translated.ContainsKey) / english.Count : 0;

    public bool SetLanguage(string language)
    {
        if (language == Language) return true;
        if ((language == "en" ? english : Read(language)) is not { } found) return false;
        texts = found;
        Language = language;
        numberFormat = null;
        reportedKeys.Clear();
        Typeface.SetLanguage(language);
        Listeners.Notify(LanguageChanged);
        return true;
    }

    /// <summary>
    /// Returns the files with the texts of a language: all files in its folder or, if it has no folder, its main file and the files of individual
    /// features.
    /// </summary>
    public static IEnumerable<string> GetFiles(string folder, string language) => Directory.Exists(Path.Combine(folder, language))
        ? Directory.EnumerateFiles(Path.Combine(folder, language), "*.json").Order(StringComparer.Ordinal)
        : Directory.EnumerateFiles(folder, $"*.{language}.json").Order(StringComparer.Ordinal).Prepend(Path.Combine(folder, language + ".json"));

    Dictionary<string, string>? Read(string language)
    {
        if (!language.All(letter => char.IsAsciiLetterOrDigit(letter) || letter == '-')) return null;
        var file = Path.Combine(folder, language + ".json");
        try
        {
            var found = new Dictionary<string, string>();
            foreach (var path in GetFiles(folder, language))
            {
                file = path;
                using var stream = File.OpenRead(file);
                foreach (var (key, text) in JsonSerializer.Deserialize<Dictionary<string, string>>(stream, lenient) ?? []) found[key] = text;
            }
            return found;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or JsonException)
        {
            Log.Warning($"{file} can't be read, so the language \"{language}\" is missing: {exception.Message}");
            return null;
        }
    }
}
