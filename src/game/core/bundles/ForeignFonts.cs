namespace Wendmoor.Core;

/// <summary>Adds the fonts of a downloaded bundle to the game. They are used for characters that the game's main fonts don't contain.</summary>
static class ForeignFonts
{
    static readonly string[] Scripts = ["Cyrylic", "Japanese", "Korean", "SC", "TC", "Thai"];

    public static void AddFrom(AssetBundle bundle)
    {
        foreach (var (face, set) in new[] { (Typeface.Plain, "[new][noStroke]"), (Typeface.Heavy, "[new][stroke]") })
            foreach (var script in Scripts)
                if (bundle.Read($"{set}{script}.ttf") is { } font) AddFallback(face, font, set + script);
    }

    static void AddFallback(Typeface face, byte[] font, string name)
    {
        try { face.AddFallback(new TrueTypeFont(font)); }
        catch (Exception exception) when (exception is NotSupportedException or ArgumentException or KeyNotFoundException or IndexOutOfRangeException)
        {
            Log.Warning($"The font {name} of the bundle can't be read and is left out: {exception.Message}");
        }
    }
}
