using System.Numerics;
using System.Runtime.CompilerServices;
using Wendmoor.Art;
using Wendmoor.Platform.Modelling;

namespace Wendmoor.Map;

/// <summary>The floor and walls of a room that the player is carrying.</summary>
static class LiftedRoomModel
{
    const float FloorThickness = 0.12f;

    // Each model is released together with the wall data from which it was built.
    static readonly PerRun<ConditionalWeakTable<IsoWallData, Dictionary<(float, int), StillShape>>> cache = new(static () => []);

    /// <param name="position">The position of the room, which determines the pattern of the floor and the colour of a ward.</param>
    public static StillShape Of(IsoWallData walls, Vector2i position)
    {
        var hue = RoomStyles.GetHue(walls.InnerWallType, position.x, position.y);
        var patternOffset = position.x + position.y & 1;
        var cachedShapes = cache.Value.GetOrCreateValue(walls);
        return cachedShapes.TryGetValue((hue, patternOffset), out var shape) ? shape
            : cachedShapes[(hue, patternOffset)] = StillShape.Build(m => Build(m, walls, hue, patternOffset));
    }

    static void Build(ShapeBuilder m, IsoWallData walls, float hue, int patternOffset)
    {
        var room = HospitalAreasLevelController.GetWallRectangle(0, 0, walls);
        var floor = RoomStyles.Of(walls.InnerWallType, hue);
        foreach (var (x, y) in room.Tiles) m.Box(x, -FloorThickness, y, 1, FloorThickness, 1, floor.GetFloorColour(x + patternOffset, y), bevel: 0);

        var segments = new List<(int X, int Y, Rotation Side, bool IsDoor)>();
        foreach (var segment in HospitalAreasLevelController.GetWallSegments(room, walls))
        {
            if (segments.Count > 0 && (segments[0].Side, segments[0].IsDoor) != (segment.Side, segment.IsDoor)) AddWall();
            segments.Add(segment);
        }
        AddWall();

        var nearX = room.x - 0.5f;
        var nearY = room.y - 0.5f;
        var farX = room.x + room.xSize - 0.5f;
        var farY = room.y + room.ySize - 0.5f;
        var post = Walls.BuildPost(Walls.HalfHeight).UnculledShape;
        foreach (var corner in (ReadOnlySpan<Vector3>)[new(farX, 0, farY), new(farX, 0, nearY), new(nearX, 0, farY)])
            m.Add(post, Matrix4x4.CreateTranslation(corner));

        void AddWall()
        {
            var (first, last) = (segments[0], segments[^1]);
            var inColumn = first.Side is Rotation.North or Rotation.South;
            var isFront = first.Side is Rotation.East or Rotation.South;
            var (type, height) = isFront ? (walls.OuterWallType, Walls.LowHeight) : (walls.InnerWallType, Walls.HalfHeight);
            var style = RoomStyles.Of(type, type == WallType.Bedroom ? hue : 0);
            var shape = first.IsDoor ? Walls.BuildDoorway(style, segments.Count, height) : Walls.BuildStraight(style, segments.Count, height);
            var step = first.Side.ToTileOffset();
            var middle = new Vector3(first.X + last.X + step.x, 0, first.Y + last.Y + step.y) / 2;
            m.Add(shape.UnculledShape, Matrix4x4.CreateRotationY(inColumn ? MathF.PI / 2 : 0) * Matrix4x4.CreateTranslation(middle));
            segments.Clear();
        }
    }
}
