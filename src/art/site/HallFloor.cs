using Wendmoor.Platform;

namespace Wendmoor.Art;

/// <summary>The tiles of a hall: a border along its walls, and coloured ones inlaid at even distances. Rooms cover them as the hospital grows.</summary>
public static class HallFloor
{
    const int Distance = 4;

    public static Colour At(RoomStyle style, int x, int z, bool isEdge) =>
        Palette.Mix(style.Floor(x, z), style.Accent, isEdge ? 0.16f : IsInlaid(x, z) ? 0.3f : 0);

    /// <summary>The entrance hall, which stays free: darker, in large squares.</summary>
    public static Colour Entrance(RoomStyle style, int x, int z) => Palette.Mix(style.Floor(x, z), style.Accent, (x / 2 + z / 2) % 2 == 0 ? 0.46f : 0.30f);

    // Each row stands between those of the next.
    static bool IsInlaid(int x, int z) => x % Distance == z % Distance && x % (Distance / 2) == 0;
}
