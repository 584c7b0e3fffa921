using System.Collections.Concurrent;

namespace Wendmoor.Platform.Ui;

public readonly record struct Glyph(TrueTypeFont Font, int Index);

/// <summary>
/// One of the game's main fonts. Characters that it lacks are taken from fonts for other languages or from the system's fonts. If none of them
/// has the character, a question mark is shown.
/// </summary>
public sealed class Typeface(string file)
{
    /// <summary>The font of headings, buttons and other bold text.</summary>
    public static readonly Typeface Heavy = new("OpenSans-ExtraBold.ttf");

    /// <summary>The font of running text.</summary>
    public static readonly Typeface Plain = new("OpenSans-SemiBold.ttf");

    static readonly PerRun<List<TrueTypeFont>> languageFonts = new(static () => []);

    // All engines in this process share these glyphs, because font files never change.
    readonly ConcurrentDictionary<int, Glyph> glyphs = [];
    readonly PerRun<List<TrueTypeFont>> fallbackFonts = new(static () => []);
    readonly Lazy<TrueTypeFont> main = new(() => new TrueTypeFont(ReadResource(file)));

    public TrueTypeFont Main => main.Value;

    /// <summary>
    /// Selects the player's language, whose font is then preferred for characters that the main fonts lack. Japanese and Chinese, for example,
    /// share many characters but draw them differently.
    /// </summary>
    public static void SetLanguage(string language)
    {
        languageFonts.Value.Clear();
        if (LanguageFonts.FindFontFor(language) is { } font) languageFonts.Value.Add(font);
    }

    /// <summary>Adds a font for characters that the main font lacks. It is searched before the system's fonts.</summary>
    public void AddFallback(TrueTypeFont font) => fallbackFonts.Value.Add(font);

    public Glyph FindGlyph(int character) =>
        FindInPreferredFallbacks(character)
        ?? (glyphs.TryGetValue(character, out var glyph) ? glyph : glyphs.GetOrAdd(character, FindInMainOrOtherFonts(character)));

    /// <summary>Whether the available fonts contain every character of the text.</summary>
    public bool CanShow(string text) =>
        text.EnumerateRunes().All(rune =>
            rune.Value is ' ' or '?' || FindGlyph(rune.Value) is var glyph && (glyph.Font != Main || glyph.Index != Main.GetGlyphIndex('?')));

    Glyph? FindInPreferredFallbacks(int character)
    {
        if (!Engine.IsRunning || (languageFonts.Value.Count == 0 && fallbackFonts.Value.Count == 0) || Main.GetGlyphIndex(character) != 0) return null;
        return FindIn(languageFonts.Value, character) ?? FindIn(fallbackFonts.Value, character);
    }

    static Glyph? FindIn(List<TrueTypeFont> fonts, int character)
    {
        foreach (var font in fonts)
            if (font.GetGlyphIndex(character) is var index and not 0) return new Glyph(font, index);
        return null;
    }

    Glyph FindInMainOrOtherFonts(int character)
    {
        var index = Main.GetGlyphIndex(character);
        if (index != 0) return new Glyph(Main, index);
        if ((LanguageFonts.FindGlyph(character) ?? SystemFonts.FindGlyph(character)) is { } foreign) return foreign;
        Log.Warning($"No font contains the character U+{character:X4}, so a question mark is shown instead.");
        return new Glyph(Main, Main.GetGlyphIndex('?'));
    }

    static byte[] ReadResource(string name)
    {
        using var stream = typeof(Typeface).Assembly.GetManifestResourceStream(name)!;
        var data = new byte[stream.Length];
        stream.ReadExactly(data);
        return data;
    }
}
