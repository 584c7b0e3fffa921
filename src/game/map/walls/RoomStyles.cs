using Wendmoor.Art;

namespace Wendmoor.Map;

/// <summary>The colours of each style of wall, and of the floor between the walls.</summary>
public static class RoomStyles
{
    /// <summary>The amounts by which the hue of a ward's colours can be shifted. The results are mint, blue, lavender and apricot.</summary>
    static readonly float[] wardHues = [0, 0.14f, 0.31f, 0.65f];

    static readonly RoomStyle[] styles = [.. Enum.GetNames<WallType>().Select(WallStyles.Get)];
    static readonly RoomStyle[] wardStyles = [.. wardHues.Select(Of(WallType.Bedroom).WithHueShift)];

    public static RoomStyle Of(WallType type) => styles[(int)type];

    public static RoomStyle Of(WallType type, float hue) => hue == 0 ? Of(type) : wardStyles[Array.IndexOf(wardHues, hue)];

    /// <summary>
    /// Returns how far the hue of a room is shifted. For wards this depends on their position, so that neighbouring wards can be told apart.
    /// </summary>
    public static float GetHue(WallType type, int x, int y) => type == WallType.Bedroom ? wardHues[x / 5 + y / 5 * 2 & 3] : 0;

    /// <summary>Returns the hue shift of a wall, which is the same as that of its room.</summary>
    public static float GetWallHue(WallType type, (Floor? Front, Floor? Behind) floors) =>
        type != WallType.Bedroom ? 0 : floors.Front is { } front && front.WallStyle == type ? front.Hue : floors.Behind?.Hue ?? 0;
}
