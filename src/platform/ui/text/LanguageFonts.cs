using System.Collections.Concurrent;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// The fonts in <c>content/texts/fonts</c>, for characters that Open Sans lacks. They are made by <c>tools/cut-fonts</c>, and loaded when they
/// are first needed.
/// </summary>
public static class LanguageFonts
{
    static readonly ConcurrentDictionary<string, TrueTypeFont?> openedFonts = [];

    /// <summary>Returns the additional font of a language; null if there is none or it can't be opened.</summary>
    public static TrueTypeFont? FindFontFor(string language) => Open(Path.Combine(Folder, language + ".ttf"));

    /// <summary>Looks for a character in the fonts of all languages, because friends' names may be written in any of them.</summary>
    public static Glyph? FindGlyph(int character)
    {
        if (!Directory.Exists(Folder)) return null;
        foreach (var file in Directory.EnumerateFiles(Folder, "*.ttf").Order(StringComparer.Ordinal))
            if (Open(file) is { } font && font.GetGlyphIndex(character) is var index and not 0) return new Glyph(font, index);
        return null;
    }

    static string Folder => Path.Combine(Content.Folder, "texts", "fonts");

    static TrueTypeFont? Open(string file) => openedFonts.GetOrAdd(file, static file => File.Exists(file) ? SystemFonts.TryOpen(file) : null);
}
