using Wendmoor.Platform;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>The colours of one kind of room: a pastel wall, two nearly white floor tones and one clear accent.</summary>
public sealed record RoomStyle(Colour Wall, Colour FloorLight, Colour FloorDark, Colour Accent)
{
    public static readonly RoomStyle
        Hallway = new(Hex(0xF3E7D3), Corridor, CorridorDark, Palette.Sea),
        Yellow = new(Hex(0xFFDF9A), Hex(0xFFF4DE), Hex(0xFBE9CA), Sun),
        Blue = new(Hex(0xA9D9F6), Hex(0xE7F5FC), Hex(0xD6ECF8), Palette.Blue),
        Mint = new(Hex(0xB2E8CC), Hex(0xE9F8EF), Hex(0xD8F1E3), Palette.Mint),
        Coral = new(Hex(0xFFC4CB), Hex(0xFFF0EE), Hex(0xFCE1DF), Palette.Coral),
        Violet = new(Hex(0xD0C5F5), Hex(0xF3EFFC), Hex(0xE6DEF8), Palette.Violet),
        Orange = new(Hex(0xFFCDA5), Hex(0xFFF1E3), Hex(0xFBE3CE), Palette.Orange),
        Sea = new(Hex(0xA0DFDD), Hex(0xE4F7F5), Hex(0xD2EFED), Palette.Sea);

    public static readonly RoomStyle[] Rooms = [Yellow, Blue, Mint, Coral, Violet, Orange, Sea];

    public Colour Floor(int x, int z) => (x + z & 1) == 1 ? FloorDark : FloorLight;
}
