using System.Numerics;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>Creates the doors in all visible walls. Where the wall is only a kerb, a door is just an opening without a leaf.</summary>
public sealed class DoorBuilder(AreaMapController map) : Component
{
    readonly Dictionary<(Vector2i Tile, bool InColumn), SceneObject> doors = [];
    readonly Dictionary<(WallType, float, float, bool, bool), Shape> leafShapes = [];

    WallGrid Walls => map.Ground.walls;

    protected override void OnEnabled()
    {
        Walls.Changed += RebuildDoor;
        for (var x = 0; x < Walls.Width; x++)
            for (var y = 0; y < Walls.Height; y++)
            {
                RebuildDoor(new Vector2i(x, y), Rotation.South);
                RebuildDoor(new Vector2i(x, y), Rotation.East);
            }
    }

    protected override void OnDisabled() => Walls.Changed -= RebuildDoor;

    void RebuildDoor(Vector2i tile, Rotation side)
    {
        // Both tiles beside a wall refer to the same door, which is stored under the tile to the south or east of the wall.
        var inColumn = side is Rotation.North or Rotation.South;
        var front = side is Rotation.South or Rotation.East ? tile + side.ToTileOffset() : tile;
        if (doors.Remove((front, inColumn), out var oldDoor)) oldDoor.Destroy();
        if (Walls[tile.x, tile.y, side] is not { isDoor: true } wall) return;
        var isSliding = wall.piece.Design >= 2;
        var door = new SceneObject("door", Object) { Position = inColumn ? new Vector3(front.x + 0.5f, 0, front.y) : new Vector3(front.x, 0, front.y + 0.5f) };
        var wallDirection = inColumn ? Vector3.UnitZ : Vector3.UnitX;
        var leaf = new SceneObject("leaf", door) { Position = isSliding ? default : -0.42f * wallDirection };
        _ = new SceneObject("frame", door);
        var floors = map.GetFloorsBesideWall(front.x, front.y, inColumn);
        var height = WallDrawing.GetHeightBetween(floors);
        if (height > Art.Walls.LowHeight) leaf.Add(new MovingShapeModel(GetLeafShape(wall.wallID, RoomStyles.GetWallHue(wall.wallID, floors), height, isSliding,
            inColumn)));
        map.AddDoorToMap(door.Add(new Doors
        {
            wallRotation = inColumn ? Rotation.North : Rotation.West,
            door_mode = isSliding ? Doors.DoorType.Automatic : Doors.DoorType.Classic,
            near_door = wall.piece.Mirrored,
            openMovement = wallDirection * 0.9f,
        }));
        doors[(front, inColumn)] = door;
    }

    Shape GetLeafShape(WallType style, float hue, float height, bool isSliding, bool inColumn)
    {
        if (leafShapes.TryGetValue((style, hue, height, isSliding, inColumn), out var shape)) return shape;
        var accent = RoomStyles.Of(style, hue).Accent;
        var length = isSliding ? 0.98f : 0.84f;
        var middle = isSliding ? 0 : 0.42f;
        var leafHeight = height - (height >= Art.Walls.TallHeight ? 0.22f : 0.06f);
        return leafShapes[(style, hue, height, isSliding, inColumn)] = ShapeBuilder.Build(m =>
            m.PlaceGroup(inColumn ? 0 : middle, 0, inColumn ? middle : 0, degrees: inColumn ? 90 : 0,
                leaf => Art.Walls.DoorLeaf(leaf, length, leafHeight, accent, isSliding)));
    }
}
