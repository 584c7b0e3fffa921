using System.Collections.Concurrent;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// Fonts for what Open Sans can't write, as <c>content/texts/fonts/ja.ttf</c>: <c>tools/cut-fonts</c> makes them. Each is read when a
/// text first needs it.
/// </summary>
public static class LanguageFonts
{
    static readonly ConcurrentDictionary<string, TrueTypeFont?> opened = [];

    /// <summary>The font of a language, or none where Open Sans has all its letters.</summary>
    public static TrueTypeFont? Of(string language) => Open(Path.Combine(Folder, language + ".ttf"));

    /// <summary>A character in the font of whichever language has it: friends' names are written in any.</summary>
    public static Glyph? Find(int character)
    {
        if (!Directory.Exists(Folder)) return null;
        foreach (var file in Directory.EnumerateFiles(Folder, "*.ttf").Order(StringComparer.Ordinal))
            if (Open(file) is { } font && font.GlyphOf(character) is var index and not 0) return new Glyph(font, index);
        return null;
    }

    static string Folder => Path.Combine(Content.Folder, "texts", "fonts");

    static TrueTypeFont? Open(string file) => opened.GetOrAdd(file, static file => File.Exists(file) ? SystemFonts.TryOpen(file) : null);
}
