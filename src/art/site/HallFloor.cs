using Wendmoor.Platform;

namespace Wendmoor.Art;

/// <summary>
/// The colours of the floor tiles in halls. Most halls have a border along their outer edges and a pattern inside it. The shapes of the pattern
/// are wider than people, so that people stand out against it.
/// </summary>
public static class HallFloor
{
    const int FlowerSpacing = 6, PatchSize = 5;

    public static Colour GetColour(RoomStyle style, int x, int z, bool isEdge) => isEdge ? GetTintedColour(style, x, z, 0.48f)
        : style.IsMaternityStyle ? GetQuiltColour(style, x, z) : GetTintedColour(style, x, z, GetFlowerTint(x, z));

    /// <summary>Returns the colour of a tile in the entrance hall, whose floor is darker than others and has a pattern of large squares.</summary>
    public static Colour GetEntranceColour(RoomStyle style, int x, int z) => GetTintedColour(style, x, z, (x / 2 + z / 2) % 2 == 0 ? 0.6f : 0.45f);

    // Mixes the accent colour with white, because mixing it with the colour of the floor would make it look grey.
    static Colour GetTintedColour(RoomStyle style, int x, int z, float strength) =>
        strength > 0 ? Palette.Lighten(style.Accent, 1 - strength) : style.IsMaternityStyle ? style.FloorLight : style.GetFloorColour(x, z);

    /// <summary>Returns how strongly a tile is tinted with the accent colour, from 0 to 1. The tinted tiles form flowers with four petals.</summary>
    static float GetFlowerTint(int x, int z)
    {
        const int half = FlowerSpacing / 2;
        if (x / half % 2 != z / half % 2) return 0;
        return (Math.Abs(x % half - 1) + Math.Abs(z % half - 1)) switch { 0 => 0.6f, 1 => 0.38f, _ => 0 };
    }

    /// <summary>
    /// Returns the colour of a tile in a pattern like a baby's blanket, which consists of patches in matching colours with a heart on each of
    /// them. The hearts look upright on the screen.
    /// </summary>
    static Colour GetQuiltColour(RoomStyle style, int x, int z)
    {
        var column = x / PatchSize;
        var row = z / PatchSize;
        var i = x % PatchSize;
        var j = z % PatchSize;
        var isHeart = i is > 0 and < 4 && j is > 0 and < 4 && (i, j) != (3, 3);
        var cloth = style.Accent.WithHueShift(((column + 2 * row) % 3 - 1) * 0.14f);
        return Palette.Lighten(cloth, (column + row) % 2 == 0 ? isHeart ? 0.90f : 0.62f : isHeart ? 0.46f : 0.86f);
    }
}
