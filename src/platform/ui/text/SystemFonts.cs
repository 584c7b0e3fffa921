namespace Wendmoor.Platform.Ui;

/// <summary>Searches some well-known system fonts for characters that the game's own fonts lack.</summary>
public static class SystemFonts
{
    static readonly string[] PreferredFilePrefixes =
        ["msyh", "malgun", "meiryo", "segoeui", "leelawui", "Arial Unicode", "Hiragino", "STHeiti", "DroidSansFallback", "wqy", "DejaVuSans.", "NotoSans"];
    static readonly Lazy<List<Lazy<TrueTypeFont?>>> Fonts = new(() => FindFontFiles().Select(f => new Lazy<TrueTypeFont?>(() => TryOpen(f))).ToList());

    public static Glyph? FindGlyph(int character)
    {
        foreach (var font in Fonts.Value)
            if (font.Value?.GetGlyphIndex(character) is int index and not 0) return new Glyph(font.Value, index);
        return null;
    }

    static IEnumerable<string> FindFontFiles()
    {
        string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        string[] folders =
        [
            Environment.GetFolderPath(Environment.SpecialFolder.Fonts), "/System/Library/Fonts", "/Library/Fonts",
            "/usr/share/fonts", "/usr/local/share/fonts", Path.Combine(home, ".local/share/fonts"),
        ];
        var options = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true };
        return folders.Where(Directory.Exists).Distinct()
            .SelectMany(folder => Directory.EnumerateFiles(folder, "*.tt?", options))
            .Select(file =>
            (file, rank: Array.FindIndex(PreferredFilePrefixes, name => Path.GetFileName(file).StartsWith(name, StringComparison.OrdinalIgnoreCase))))
            .Where(found => found.rank >= 0)
            .OrderBy(found => found.rank).ThenBy(found => found.file, StringComparer.Ordinal)
            .Select(found => found.file);
    }

    internal static TrueTypeFont? TryOpen(string file)
    {
        try { return new TrueTypeFont(File.ReadAllBytes(file)); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or NotSupportedException or ArgumentException or KeyNotFoundException)
        {
            return null;
        }
    }
}
