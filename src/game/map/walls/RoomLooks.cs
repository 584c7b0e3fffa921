using Wendmoor.Art;

namespace Wendmoor.Map;

/// <summary>The colours of each style of walls, and of the floor between them.</summary>
public static class RoomLooks
{
    static readonly RoomStyle[] styles = [.. Enum.GetNames<WallType>().Select(WallStyles.Of)];

    public static RoomStyle Of(WallType type) => styles[(int)type];
}
