using System.Numerics;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>Creates the doors in all visible walls. In a low wall, which the player can see over, a door is just an opening without a leaf.</summary>
public sealed class DoorBuilder(AreaMapController map) : Component
{
    readonly Dictionary<(Vector2i Tile, bool InColumn), SceneObject> doors = [];
    readonly Dictionary<(WallType, float, float, bool, bool), Shape> leaves = [];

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
        var front = side is Rotation.South or Rotation.East ? tile + side.Step() : tile;
        if (doors.Remove((front, inColumn), out var old)) old.Destroy();
        if (Walls[tile.x, tile.y, side] is not { isDoor: true } wall) return;
        var isSliding = wall.piece.Design >= 2;
        var place = new SceneObject("door", Object) { Position = inColumn ? new Vector3(front.x + 0.5f, 0, front.y) : new Vector3(front.x, 0, front.y + 0.5f) };
        var along = inColumn ? Vector3.UnitZ : Vector3.UnitX;
        var leaf = new SceneObject("leaf", place) { Position = isSliding ? default : -0.42f * along };
        _ = new SceneObject("frame", place);
        var floors = map.FloorsAt(front.x, front.y, inColumn);
        var height = WallDrawing.HeightBetween(floors);
        if (height > Art.Walls.Low) leaf.Add(new MovingShape(LeafOf(wall.wallID, RoomStyles.HueOfWall(wall.wallID, floors), height, isSliding, inColumn)));
        map.AddDoorToMap(place.Add(new Doors
        {
            wallRotation = inColumn ? Rotation.North : Rotation.West,
            door_mode = isSliding ? Doors.DoorType.Automatic : Doors.DoorType.Classic,
            near_door = wall.piece.Mirrored,
            openMovement = along * 0.9f,
        }));
        doors[(front, inColumn)] = place;
    }

    Shape LeafOf(WallType style, float hue, float height, bool isSliding, bool inColumn)
    {
        if (leaves.TryGetValue((style, hue, height, isSliding, inColumn), out var shape)) return shape;
        var accent = RoomStyles.Of(style, hue).Accent;
        var length = isSliding ? 0.98f : 0.84f;
        var middle = isSliding ? 0 : 0.42f;
        var tall = height - (height >= Art.Walls.Tall ? 0.22f : 0.06f);
        return leaves[(style, hue, height, isSliding, inColumn)] = ShapeBuilder.Build(m =>
            m.Placed(inColumn ? 0 : middle, 0, inColumn ? middle : 0, inColumn ? 90 : 0, leaf => Art.Walls.DoorLeaf(leaf, length, tall, accent, isSliding)));
    }
}
