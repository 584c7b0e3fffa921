using System.Numerics;

namespace Wendmoor.Map;

/// <summary>A rectangle of land with its walls and trees.</summary>
public sealed record RectWallInfo(Rectangle rect, IsoWallData data, IReadOnlyList<Vector3i> treePositions)
{
    public RectWallInfo(Area area, WallType innerWall, WallType outerWall) : this(
        new Rectangle(area.position, area.size),
        new IsoWallData
        {
            wallsTo = area.size,
            InnerWallType = innerWall,
            OuterWallType = outerWall,
            InnerWindowID = area.windowType,
            OuterWindowID = area.windowType,
            DoorID = area.doorType,
            doors = area.doorPositions is { Length: > 0 } several ? several : [area.doorPosition],
            windows = area.windowPositions,
            doorPathTypes = area.doorPathTypes,
        },
        area.trees)
    { }

    public Vector3 GetPosition() => new(rect.x, 0, rect.y);
}
