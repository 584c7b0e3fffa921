using Wendmoor.Platform;
using Wendmoor.Platform.Ui;
using static Wendmoor.Platform.Ui.IconArt;

namespace Wendmoor.Art;

/// <summary>
/// The icons of medicines and of the other goods that are listed with them, such as plants and tools. Each is found by its type and its number.
/// In most types, all icons have the same shape and differ only in colour.
/// </summary>
public static class MedicineIcons
{
    static readonly Fill Glassy = Fill.Gradient(0xE3F1FC, 0xA3C8E8), Cork = Fill.Gradient(0xC98B57, 0xA5683A), Metal = Fill.Gradient(0xE8F0FA, 0xA9BBD6), Label = Fill.Gradient(0xFFFFFF, 0xEAF2FF);

    static readonly int[] vitaminColours = [0xEF5350, 0x6EC6F5, 0xFB8C2B, 0xFFD335];

    static readonly Dictionary<string, int[]> colours = new()
    {
        ["BaseElixir"] = [0xF7A63B, 0x4AA8F5, 0xE9EFF8, 0xFFD23E, 0xEF5450, 0xC97B4A, 0xAFBFD2, 0x2FB5AC, 0xFF8A72, 0x5B61D6, 0x77819A, 0xF7DF43],
        ["AdvancedElixir"] = [0x5CC451, 0xFFC02E, 0xFF8DB4, 0x72CCF8, 0x9A6BEA],
        ["Syrop"] = [0xD93A55, 0x3F8FF0, 0xF2AE2E, 0xD98B4A, 0xB9682F, 0x434E9E],
        ["NoseDrops"] = [0x62C7E8, 0xE8604F, 0xF58FB3, 0xB5D6F5],
        ["EyeDrops"] = [0xFFB65C, 0x8FCB5D, 0x6C74E0, 0xF06A5E],
        ["Capsule"] = [0x4FA8F0, 0xB9C6DA, 0xF5A94B, 0x4C6396],
        ["Pill"] = [0x6FD0E8, 0xF07F66, 0xA98BEA, 0x86C96F],
        ["FizzyTab"] = [0xFFE04A, 0xF57F6A, 0x6CC8F0, 0xC07BEE],
        ["InhaleMist"] = [0x58B86A, 0x5C9CE0, 0xA6DDF5, 0xF5B6DC],
        ["Shot"] = [0xFF9F43, 0xEF5B56, 0x54BFD8, 0xF2CC35],
        ["Extract"] = [0x8CC95A, 0x2FA36B, 0x8A6FA8, 0x5AA6BE],
        ["Drips"] = [0x8FD3F2, 0xF0B452, 0xFFD85E, 0xE79BC8],
        ["Jelly"] = [0x7ED46A, 0xF2EFE2, 0xFF9B6A, 0xE0588C],
        ["Balm"] = [0x7CD0F0, 0x6FD3B0, 0xF6BE3F, 0xA79BE8],
        ["Bacteria"] = [0x6BB8E8, 0x9BCB4F, 0xEE7FA8],
    };

    static readonly Dictionary<(string, int), IconArt?> icons = new()
    {
        [("BasePlant", 0)] = new(Leaf(50, 88, 50, 10, 0x4FAE62), Leaf(46, 88, 16, 26, 0x6CC878), Leaf(54, 88, 84, 26, 0x6CC878), Leaf(44, 90, 6, 56, 0x86DA8C), Leaf(56, 90, 94, 56, 0x86DA8C)),
        [("BasePlant", 1)] = new(Rectangle(42, 48, 16, 40, Fill.Gradient(0xFFFBEF, 0xE3D9C2), growth: 5), Path("M 10 50 Q 14 16 50 16 Q 86 16 90 50 Q 50 62 10 50 Z", Fill.Gradient(0x7EC3F7, 0x3E88DB), growth: 3), Disc(34, 34, 6, 0xD8F0FF), Disc(58, 28, 5, 0xD8F0FF), Disc(68, 42, 5, 0xD8F0FF)),
        [("BasePlant", 2)] = new(Rectangle(47, 44, 6, 46, 0x59AC52, growth: 1), Leaf(50, 90, 18, 70, 0x6CC05F), Leaf(50, 90, 82, 70, 0x6CC05F), Star(50, 34, 31, 20, points: 12, 0xF7B21C), Star(50, 34, 21, 13, points: 10, 0xFFDB4D)),
        [("BasePlant", 3)] = new(Leaf(50, 40, 20, 8, 0x59AC52), Leaf(50, 40, 80, 8, 0x6CC05F), Disc(32, 58, 19, Fill.Gradient(0xFF7A6A, 0xD93E3C)), Disc(68, 58, 19, Fill.Gradient(0xFF7A6A, 0xD93E3C)), Disc(50, 76, 18, Fill.Gradient(0xFF8F7D, 0xE34B47)), Disc(27, 53, 5, 0xFFD0C8), Disc(63, 53, 5, 0xFFD0C8)),
        [("BasePlant", 4)] = new(Disc(50, 56, 36, Fill.Gradient(0xFFE27C, 0xF2AC2F)), Path("M 49 22 Q 30 54 49 90 H 51 Q 70 54 51 22 Z", 0xFFEFB0, growth: 1), Path("M 48 24 Q 46 12 58 8 L 62 13 Q 53 16 53 24 Z", 0x59AC52, growth: 2)),
        [("BasePlant", 5)] = new(Rectangle(43, 46, 14, 42, Fill.Gradient(0xFFFBEF, 0xE3D9C2), growth: 5), Path("M 12 50 Q 20 12 50 12 Q 80 12 88 50 Q 50 60 12 50 Z", Fill.Gradient(0xFFB4C8, 0xEF7F9F), growth: 3), Ring(50, 33, 13, 5, 0xFFE1E9), Disc(50, 33, 4, 0xFFE1E9)),

        [("Special", 0)] = new(Path("M 56 44 L 82 18 L 88 12 L 92 16 L 86 22 L 60 48 Z", Metal, growth: 2), Path("M 14 76 L 46 44 L 60 58 L 28 90 Q 18 92 14 84 Z", Fill.Gradient(0xFF8F7E, 0xE5544C), growth: 4)),
        [("Special", 1)] = Icons.Hammer,
        [("Special", 2)] = new(Path("M 20 74 L 58 36 Q 54 18 72 12 L 70 28 L 76 34 L 90 31 Q 86 50 68 46 L 30 84 Q 20 88 18 80 Z", Fill.Gradient(0xDCE7F5, 0x8DA3C6), growth: 3)),
        [("Special", 3)] = new(Path("M 46 44 L 76 14 L 84 22 L 54 52 Z", Cork, growth: 2), Path("M 70 8 L 90 28 L 86 32 L 66 12 Z", 0xB8774A, growth: 2), Path("M 14 88 Q 10 62 34 40 L 58 64 Q 38 90 14 88 Z", Metal, growth: 4)),
        [("Special", 4)] = new(Ring(50, 50, 38, 20, Fill.Gradient(0xF7FAFF, 0x93A8C9)), Ring(50, 50, 34, 6, 0xFFFFFF)),
        [("Special", 5)] = new(Path("M 10 66 L 74 18 L 90 34 L 26 82 Z", Fill.Gradient(0xF0BE86, 0xC98A50), growth: 3), Path("M 28 62 L 70 30 L 72 33 L 30 65 Z", 0xB07340), Path("M 36 68 L 76 38 L 78 41 L 38 71 Z", 0xB07340)),
        [("Special", 6)] = new(Path("M 14 30 H 50 Q 72 30 72 52 V 86 H 48 V 54 H 14 Z", Metal, growth: 2), Rectangle(8, 24, 12, 36, 0x7F96BC, growth: 3), Rectangle(42, 80, 36, 12, 0x7F96BC, growth: 3)),

        [("Fake", 0)] = Icons.Energy,

        [("Vitamins", 0)] = new(Path("M 50 34 Q 30 20 18 40 Q 10 66 34 88 Q 44 92 50 87 Q 56 92 66 88 Q 90 66 82 40 Q 70 20 50 34 Z", Fill.Gradient(0xFF7E6C, 0xDD3F3F), growth: 2), Rectangle(47, 14, 6, 18, 0x8F5E38, growth: 1), Leaf(53, 26, 78, 8, 0x66C25A), Disc(33, 48, 6, 0xFFC9BF)),
        [("Vitamins", 1)] = new(Path("M 28 76 Q 9 76 9 60 Q 9 46 24 44 Q 28 18 54 18 Q 74 18 79 39 Q 93 42 93 58 Q 93 76 76 76 Z", Fill.Gradient(0xE9F6FF, 0x8DC4F2), growth: 4), Path("M 20 86 H 60 M 20 84 H 60 V 88 H 20 Z", 0x8CCBF5, growth: 2), Path("M 40 94 H 74 V 97 H 40 Z", 0x8CCBF5, growth: 2)),
        [("Vitamins", 2)] = new(Leaf(60, 40, 44, 8, 0x59AC52), Leaf(62, 38, 92, 26, 0x59AC52), Leaf(62, 38, 76, 6, 0x78CC68), Path("M 66 30 Q 78 40 70 52 L 18 88 Q 12 90 13 82 L 46 34 Q 56 24 66 30 Z", Fill.Gradient(0xFFB04A, 0xF07F22), growth: 2), Path("M 40 50 L 52 58 L 50 61 L 38 53 Z", 0xD96A14), Path("M 30 66 L 40 72 L 38 75 L 28 69 Z", 0xD96A14)),
        [("Vitamins", 3)] = new(Star(50, 50, 45, 31, points: 12, 0xF9A81E), Disc(50, 50, 29, Fill.Gradient(0xFFF08A, 0xFFC52E)), Disc(41, 47, 3.5f, 0x8A5510), Disc(59, 47, 3.5f, 0x8A5510), Path("M 40 56 Q 50 66 60 56 Q 50 61 40 56 Z", 0x8A5510, growth: 1)),
    };

    static readonly IconArt unknown = Icons.Bottle(0xB9C6DA);

    static MedicineIcons()
    {
        foreach (var (type, shades) in colours)
            for (var i = 0; i < shades.Length; i++) icons[(type, i)] = Create(type, CreateGradient(shades[i]), Colour.Mix(Colour.Hex(shades[i]), Colour.White, 0.6f));
    }

    public static IconArt Get(string type, int id) => icons.GetValueOrDefault((type, id)) ?? unknown;

    /// <summary>Returns the icon for a name such as "Syrop(1)", or null if there is none.</summary>
    public static IconArt? FindByName(string? text) =>
        text?.Split('(') is [var type, var number] && int.TryParse(number.TrimEnd(')'), out var id) ? icons.GetValueOrDefault((type, id)) : null;

    /// <summary>Returns the colour that distinguishes a medicine from others of its type, or grey if there is none.</summary>
    public static Colour GetColour(string type, int id) =>
        (type == "Vitamins" ? vitaminColours : colours.GetValueOrDefault(type)) is { } shades && (uint)id < (uint)shades.Length ? Colour.Hex(shades[id]) : Colour.Hex(0xB9C6DA);

    static Fill CreateGradient(int rgb) => new(Colour.Mix(Colour.Hex(rgb), Colour.White, 0.25f), Colour.Mix(Colour.Hex(rgb), Colour.Hex(0x27335C), 0.12f));

    static IconLayer Leaf(float x, float y, float tipX, float tipY, int colour)
    {
        // The leaf is a third as wide as it is long.
        var (dx, dy) = ((tipX - x) / 3, (tipY - y) / 3);
        var midX = (x + tipX) / 2;
        var midY = (y + tipY) / 2;
        return Path(FormattableString.Invariant($"M {x} {y} Q {midX - dy} {midY + dx} {tipX} {tipY} Q {midX + dy} {midY - dx} {x} {y} Z"), CreateGradient(colour), growth: 1);
    }

    static IconLayer Star(float x, float y, float outer, float inner, int points, Fill fill) => new(new Outline().Star(x, y, outer, inner, points), fill, 3);

    static IconArt? Create(string type, Fill mainFill, Colour paleColour) => type switch
    {
        "BaseElixir" => new(
            Path("M 32 16 H 68 V 72 Q 68 92 50 92 Q 32 92 32 72 Z", Glassy, growth: 5), Path("M 34 40 H 66 V 72 Q 66 89 50 89 Q 34 89 34 72 Z", mainFill, growth: 1),
            Rectangle(26, 7, 48, 10, 0x8CA3C8, growth: 4), Disc(45, 56, 5, paleColour), Disc(56, 69, 4, paleColour), Disc(44, 76, 3, paleColour), Rectangle(37, 23, 5, 12, Colour.White, growth: 2)),
        "AdvancedElixir" => new(
            Path("M 42 16 H 58 V 36 Q 86 44 86 66 Q 86 92 50 92 Q 14 92 14 66 Q 14 44 42 36 Z", Glassy, growth: 3),
            Path("M 18 62 Q 34 54 50 62 Q 66 70 82 62 Q 82 88 50 88 Q 18 88 18 62 Z", mainFill), Rectangle(37, 8, 26, 9, 0x9DB4D8, growth: 3),
            Disc(36, 74, 5, paleColour), Disc(56, 79, 4, paleColour), Disc(66, 71, 3, paleColour)),
        "Syrop" => new(
            Path("M 40 20 H 60 V 32 Q 76 36 76 50 V 84 Q 76 92 68 92 H 32 Q 24 92 24 84 V 50 Q 24 36 40 32 Z", mainFill, growth: 3),
            Rectangle(36, 8, 28, 14, Fill.Gradient(0xFFFFFF, 0xD5E2F4), growth: 3), Rectangle(27, 52, 46, 26, Label, growth: 2), Path("M 50 56 Q 60 68 56 73 Q 50 78 44 73 Q 40 68 50 56 Z", mainFill, growth: 1), Path("M 32 42 Q 34 38 40 37 L 36 46 Z", paleColour, growth: 2)),
        "NoseDrops" => new(
            Path("M 46 6 H 54 L 60 36 H 40 Z", Glassy, growth: 2), Rectangle(34, 34, 32, 12, 0x8CA3C8, growth: 3), Path("M 30 48 H 70 V 84 Q 70 92 62 92 H 38 Q 30 92 30 84 Z", mainFill, growth: 3),
            Rectangle(32, 58, 36, 20, Label, growth: 1), Path("M 50 60 Q 58 70 55 74 Q 50 78 45 74 Q 42 70 50 60 Z", mainFill, growth: 1)),
        "EyeDrops" => new(
            Path("M 44 8 H 56 L 62 30 H 38 Z", 0x8CA3C8, growth: 3), Path("M 32 32 H 68 Q 76 40 76 56 V 84 Q 76 92 68 92 H 32 Q 24 92 24 84 V 56 Q 24 40 32 32 Z", mainFill, growth: 2),
            Path("M 28 64 Q 50 42 72 64 Q 50 86 28 64 Z", Colour.White, growth: 1), Disc(50, 64, 10, mainFill), Disc(50, 64, 5, 0x2C3E63), Disc(47, 61, 2, Colour.White)),
        "Capsule" => new(
            Path("M 22 78 L 50 50 L 64 64 L 36 92 Q 22 96 16 86 Q 12 82 22 78 Z", Fill.Gradient(0xFFFFFF, 0xD5E2F4), growth: 8), Path("M 44 44 L 66 22 Q 78 12 88 22 Q 96 34 86 44 L 64 66 Z", mainFill, growth: 6),
            Path("M 60 34 L 72 23 Q 76 21 78 24 L 63 38 Z", paleColour, growth: 2)),
        "Pill" => new(
            Disc(38, 62, 29, 0x8CA3C8), Disc(38, 59, 29, mainFill), Path("M 20 74 L 54 42 L 57 45 L 23 77 Z", paleColour, growth: 1),
            Disc(70, 32, 21, 0x8CA3C8), Disc(70, 29, 21, Label), Path("M 57 40 L 82 16 L 84 19 L 60 43 Z", 0xC4D3EA, growth: 1)),
        "FizzyTab" => new(
            Path("M 18 28 H 82 L 75 86 Q 74 92 67 92 H 33 Q 26 92 25 86 Z", Glassy, growth: 2), Path("M 22 44 H 78 L 73 86 Q 72 89 66 89 H 34 Q 28 89 27 86 Z", mainFill, growth: 0),
            Disc(50, 70, 15, Label), Disc(37, 54, 4, paleColour), Disc(62, 52, 3, paleColour), Disc(46, 40, 4, paleColour), Disc(58, 30, 3, mainFill), Disc(42, 20, 4, mainFill), Disc(60, 12, 3, mainFill)),
        "InhaleMist" => new(
            Path("M 34 36 H 66 V 58 H 84 Q 90 58 90 64 V 80 Q 90 86 84 86 H 42 Q 34 86 34 78 Z", mainFill, growth: 3), Rectangle(38, 10, 24, 26, Metal, growth: 4),
            Rectangle(82, 60, 10, 24, paleColour, growth: 2), Disc(18, 60, 8, paleColour), Disc(10, 74, 6, paleColour), Disc(22, 78, 7, paleColour)),
        "Shot" => new(
            Path("M 26 62 L 54 34 L 70 50 L 42 78 Z", Glassy, growth: 5), Path("M 28 64 L 46 46 L 58 58 L 40 76 Z", mainFill, growth: 3), Path("M 6 94 L 28 72 L 32 76 L 10 98 Z", 0x8CA3C8),
            Path("M 62 36 L 76 22 L 82 28 L 68 42 Z", 0x9DB4D8, growth: 1), Path("M 70 12 L 92 34 L 87 39 L 65 17 Z", 0x6B84B0, growth: 3)),
        "Extract" => new(
            Path("M 28 34 H 72 V 82 Q 72 92 62 92 H 38 Q 28 92 28 82 Z", Fill.Gradient(0xB77A4A, 0x8A5530), growth: 4), Rectangle(36, 10, 28, 22, 0x46557A, growth: 5),
            Rectangle(30, 48, 40, 30, Label, growth: 1), Path("M 38 72 Q 38 54 62 54 Q 62 72 44 72 Z", mainFill, growth: 2)),
        "Drips" => new(
            Path("M 24 14 H 76 V 52 Q 76 66 58 68 H 42 Q 24 66 24 52 Z", Glassy, growth: 4), Path("M 26 30 H 74 V 52 Q 74 64 58 66 H 42 Q 26 64 26 52 Z", mainFill, growth: 1), Ring(50, 10, 8, 4, 0x8CA3C8),
            Rectangle(47, 68, 6, 14, 0x8CA3C8, growth: 1), Path("M 50 80 Q 58 90 54 94 Q 50 97 46 94 Q 42 90 50 80 Z", mainFill, growth: 1), Rectangle(36, 38, 28, 6, paleColour, growth: 1), Rectangle(36, 50, 20, 6, paleColour, growth: 1)),
        "Jelly" => new(
            Path("M 12 84 H 88 V 90 H 12 Z", 0x9DB4D8, growth: 4), Path("M 24 80 Q 20 30 50 28 Q 80 30 76 80 Z", mainFill, growth: 4), Path("M 36 78 Q 34 46 42 36 Q 38 56 42 78 Z", paleColour, growth: 1), Path("M 60 78 Q 64 50 60 38 Q 70 54 66 78 Z", paleColour, growth: 1), Disc(50, 22, 9, 0xEF5450)),
        "Balm" => new(
            Path("M 18 48 H 82 V 78 Q 82 90 70 90 H 30 Q 18 90 18 78 Z", mainFill, growth: 3), Path("M 14 36 H 86 V 48 H 14 Z", Fill.Gradient(0xFFFFFF, 0xD5E2F4), growth: 5),
            Path("M 30 32 Q 36 12 52 16 Q 68 18 70 32 Z", paleColour, growth: 3), Disc(50, 69, 14, Label), Path("M 46 61 H 54 V 65 H 58 V 73 H 54 V 77 H 46 V 73 H 42 V 65 H 46 Z", mainFill)),
        "Bacteria" => new(
            new IconLayer(new Outline().Star(50, 52, 44, 32, 9), mainFill, growth: 5), Disc(50, 52, 28, paleColour), Disc(40, 47, 6, 0x2C3E63), Disc(60, 47, 6, 0x2C3E63),
            Disc(42, 45, 2, Colour.White), Disc(62, 45, 2, Colour.White), Path("M 38 60 Q 50 72 62 60 Q 50 66 38 60 Z", 0x2C3E63, growth: 1)),
        _ => null,
    };
}
