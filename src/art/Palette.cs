using Wendmoor.Platform;

namespace Wendmoor.Art;

public static class Palette
{
    // Outdoors
    public static readonly Colour Grass = Hex(0xA9DC7C), GrassDark = Hex(0x9CD272), GrassLight = Hex(0xB4E183);
    public static readonly Colour Paving = Hex(0xF0E2C6), PavingDark = Hex(0xE8D8B9);
    public static readonly Colour Asphalt = Hex(0xB9C0CC), AsphaltDark = Hex(0xB1B8C5), Kerb = Hex(0xE6E8EC), Sand = Hex(0xF7E7B8);
    public static readonly Colour Leaf = Hex(0x80D06B), LeafLight = Hex(0xA0E27F), LeafDark = Hex(0x68BD70);
    public static readonly Colour Blossom = Hex(0xFFB3C7), BlossomLight = Hex(0xFFCBD8);
    public static readonly Colour Bark = Hex(0xA97C58), Soil = Hex(0x9C7656), Stone = Hex(0xD9DCE3), Water = Hex(0x86D6F2);

    // Buildings
    public static readonly Colour White = Hex(0xFFFFFF), Cream = Hex(0xFFF6E6), Trim = Hex(0xFDFDFB);
    public static readonly Colour Corridor = Hex(0xFFF6E0), CorridorDark = Hex(0xFFEFD4);
    public static readonly Colour Glass = Hex(0xC5ECFA), Steel = Hex(0xB4C3D1), SteelDark = Hex(0x8798A9), Ink = Hex(0x414A5C);
    public static readonly Colour Wood = Hex(0xF1C88F), WoodDark = Hex(0xDBA96C), Brick = Hex(0xF0A58E);

    // Accents
    public static readonly Colour Coral = Hex(0xFF8C78), Red = Hex(0xF4635F), Sun = Hex(0xFFD15C), Orange = Hex(0xFFAE5E);
    public static readonly Colour Mint = Hex(0x82D9AE), Green = Hex(0x76C96B), Sea = Hex(0x58C4C4), Blue = Hex(0x6CB8F2);
    public static readonly Colour Violet = Hex(0xA997EA), Pink = Hex(0xFFA3BE), Navy = Hex(0x56699B);
    public static readonly Colour Gold = Hex(0xFFC83D), GoldLight = Hex(0xFFE27A), Diamond = Hex(0x35AEEB), DiamondLight = Hex(0xBFF3FF);
    public static readonly Colour CoinCross = Hex(0xFFF6C9);

    // Marks on the ground
    public static readonly Colour ValidPlacement = Hex(0x5BD66B), InvalidPlacement = Hex(0xF92F33), SelectedObject = Hex(0xFFFFFF);

    public static Colour Hex(int rgb) => Colour.Hex(rgb);

    public static Colour Mix(Colour a, Colour b, float t) => Colour.Mix(a, b, t);

    public static Colour Lighten(Colour colour, float strength = 0.45f) => Colour.Mix(colour, White, strength);

    public static Colour Darken(Colour colour, float strength = 0.22f) => Colour.Mix(colour, Ink, strength);

    /// <summary>Marks a colour whose hue can be shifted separately for each copy of a model.</summary>
    public static Colour WithVariableHue(Colour colour) => colour with { A = 254 };
}
