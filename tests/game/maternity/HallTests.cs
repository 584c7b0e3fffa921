using System.Numerics;
using Wendmoor.Platform.World;

namespace Wendmoor.Tests;

/// <summary>Tests of the furniture in the maternity ward's hall. A piece of it disappears if something is built in its place.</summary>
public class HallTests
{
    [Fact]
    public void Nobody_walks_through_the_furniture_of_the_hall_wherever_a_room_is_built()
    {
        using var ward = new TestMaternityWard(new Save { Level = 25 });
        ward.PlaySeconds(0.1f);
        var ground = ward.Map.Ground;
        var furniture = ward.Map.Ground.Object.Find("Hall")!.GetAllInChildren<StillModel>().ToArray();
        Assert.All(furniture, static model => Assert.True(model.Enabled));
        var bloodTestTile = ward.Map.AllObjects.Single().isoObj!.GetSpotOfType(SpotTypes.Door)!.Tile;
        var collisions = new List<string>();
        var placements =
            from x in Enumerable.Range(44, 12) from y in Enumerable.Range(43, 10) from rotation in Enum.GetValues<Rotation>() select (x, y, rotation);
        foreach (var (x, y, rotation) in placements)
        {
            if (!ground.IsFree(x, y, 5, 5)
                || RotatableObject.CreateRotatableObject("WaitingRoomBlueOrchid", new(x, y), rotation, RotatableObject.State.working) is not { } room) continue;
            if (room is { IsDummy: false, isoObj: { } placedRoom })
            {
                ward.PlaySeconds(0.05f);
                foreach (var from in (Vector2i[])[new(53, 69), bloodTestTile])
                    foreach (var tile in ground.GetPath(from, placedRoom.GetSpotOfType(SpotTypes.Door)!.Tile, PathType.Default, isPathForPatient: true)?.path
                        ?? [])
                        collisions.AddRange(furniture.Where(model => model.Enabled && Blocks(model, tile)).Select(model => $"{model.Object.Name}, room at ({x},{y}) {rotation}"));
            }
            room.IsoDestroy();
        }
        Assert.Empty(collisions);

        ward.Map.PlaceSampleObjects();
        ward.PlaySeconds(0.1f);
        Assert.All(furniture, static model => Assert.False(model.Enabled));
    }

    /// <summary>Returns whether people on this tile would bump into the object. Rugs and objects above people's heads don't count.</summary>
    static bool Blocks(StillModel model, Vector2i tile)
    {
        var offset = model.Object.WorldPosition - new Vector3(tile.x, 0, tile.y);
        return model.Shape!.GetRotated(model.QuarterTurns).Vertices.Any(vertex => vertex.Position.Y is > 0.12f and < 1.3f
            && new Vector2(offset.X + vertex.Position.X, offset.Z + vertex.Position.Z).Length() < 0.2f);
    }
}
