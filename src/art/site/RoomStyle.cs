using Wendmoor.Platform;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

public enum WallPattern { Plain, Flowers, Dots, Stripes, Bricks, Planks, Tiles, Glass }

/// <summary>The colours of one kind of room: a pastel wall, two nearly white floor tones and one clear accent.</summary>
public sealed record RoomStyle(Colour Wall, Colour FloorLight, Colour FloorDark, Colour Accent, WallPattern Pattern = WallPattern.Plain)
{
    public static readonly RoomStyle
        Hallway = new(Hex(0xF3E7D3), Corridor, CorridorDark, Palette.Sea),
        Yellow = new(Hex(0xFFDF9A), Hex(0xFFF4DE), Hex(0xFBE9CA), Sun),
        Blue = new(Hex(0xA9D9F6), Hex(0xE7F5FC), Hex(0xD6ECF8), Palette.Blue),
        Mint = new(Hex(0xB2E8CC), Hex(0xE9F8EF), Hex(0xD8F1E3), Palette.Mint),
        Coral = new(Hex(0xFFC4CB), Hex(0xFFF0EE), Hex(0xFCE1DF), Palette.Coral),
        Violet = new(Hex(0xD0C5F5), Hex(0xF3EFFC), Hex(0xE6DEF8), Palette.Violet),
        Orange = new(Hex(0xFFCDA5), Hex(0xFFF1E3), Hex(0xFBE3CE), Palette.Orange),
        Sea = new(Hex(0xA0DFDD), Hex(0xE4F7F5), Hex(0xD2EFED), Palette.Sea),
        Green = new(Hex(0xBDE5AC), Hex(0xEEF8E8), Hex(0xDFF1D5), Palette.Green),
        Pink = new(Hex(0xFFCBDD), Hex(0xFFF1F6), Hex(0xFCE3EC), Palette.Pink),
        Sky = new(Hex(0xC3E8FA), Hex(0xF0F9FE), Hex(0xE0F2FB), Hex(0x8ED5F7)),
        White = new(Hex(0xE2EAF0), Hex(0xFAFCFD), Hex(0xEEF3F6), Palette.Sea),
        Diagnosis = new(Hex(0xBCD3EE), Hex(0xEDF3FA), Hex(0xDEE8F4), Hex(0x7FA6DC)),
        Laboratory = new(Hex(0xA9D8D4), Hex(0xEBF6F5), Hex(0xDCEEEC), Hex(0x4FB3B0));

    public static readonly RoomStyle[] Rooms = [Yellow, Blue, Mint, Coral, Violet, Orange, Sea];

    /// <summary>The same room in another colour.</summary>
    public RoomStyle HueTurned(float turn) => turn == 0 ? this
        : this with { Wall = Wall.HueTurned(turn), FloorLight = FloorLight.HueTurned(turn), FloorDark = FloorDark.HueTurned(turn), Accent = Accent.HueTurned(turn) };

    public Colour Floor(int x, int z) => (x + z & 1) == 1 ? FloorDark : FloorLight;
}
