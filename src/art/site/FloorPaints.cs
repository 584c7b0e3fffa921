using System.Numerics;
using Wendmoor.Platform;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>The models of paint cans, which are shown on the map while the player carries a can to the hall that will be painted.</summary>
sealed class PaintCanModels : BuildableModelSource
{
    public override IEnumerable<(string Tag, BuildableModel Look)> BuildableModels => FloorPaints.Cans.Select(static can =>
        (can, new BuildableModel(tilesX: 1, tilesY: 1, plan => plan.Place(Side.South, m => m.PlaceGroup(Matrix4x4.CreateScale(0.62f), RewardModels.FindPaintCan(can)!)))));
}

/// <summary>The colours in which players can paint the floors of their halls, by the tag of the paint can.</summary>
public static class FloorPaints
{
    static readonly Dictionary<string, Colour> paints = new()
    {
        ["LightBlueCan"] = Hex(0xFFF0D0), ["SeaGreenCan"] = Hex(0x63C9BE), ["VanillaCan"] = Hex(0xFBE7A9), ["PeachCan"] = Hex(0xFFC49C), ["LilacCan"] = Hex(0xCDB8F2),
        ["MintCan"] = Hex(0xA8E6C6), ["CoralCan"] = Coral, ["SlateCan"] = Hex(0x8494AC), ["OliveCan"] = Hex(0xAEB765), ["BrickCan"] = Hex(0xCF7358), ["PlumCan"] = Hex(0x96609E),
        ["MidnightCan"] = Hex(0x46598F), ["CopperCan"] = Hex(0xD08A4F), ["PearlCan"] = Hex(0xF1EEF6), ["SunsetCan"] = Hex(0xFF9A5C), ["AuroraCan"] = Hex(0x74E0A6),
    };

    public static IEnumerable<string> Cans => paints.Keys;

    public static Colour? Find(string can) => paints.TryGetValue(can, out var paint) ? paint : null;

    /// <summary>
    /// Returns the style of a hall after its floor has been painted. "SeaGreenCan" gives the floor the original colours of the laboratory, and
    /// "LightBlueCan" those of the clinic. In the maternity ward, "LightBlueCan" restores the ward's own colours. An unknown paint changes
    /// nothing.
    /// </summary>
    public static RoomStyle Apply(RoomStyle hall, string can) => can switch
    {
        "LightBlueCan" => hall.IsMaternityStyle ? hall : WithColoursOf(hall, RoomStyle.Hallway),
        "SeaGreenCan" => WithColoursOf(hall, RoomStyle.Laboratory),
        _ when Find(can) is { } paint => hall with { FloorLight = Lighten(paint, 0.74f), FloorDark = Lighten(paint, 0.66f), Accent = Darken(paint, 0.10f) },
        _ => hall,
    };

    static RoomStyle WithColoursOf(RoomStyle hall, RoomStyle other) => hall with { FloorLight = other.FloorLight, FloorDark = other.FloorDark, Accent = other.Accent };
}
