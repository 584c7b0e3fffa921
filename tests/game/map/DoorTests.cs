using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Tests;

public class DoorTests
{
    sealed class Visitor : BasePatientAI
    {
        public bool HasArrived;
        public override void ReachedDestination() => HasArrived = true;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_visitor_finds_the_way_in_and_the_door_slides_open_and_shut(bool isMovedByPair)
    {
        using var hospital = new TestHospital();
        hospital.Engine.Step();
        var person = new SceneObject("visitor", hospital.Root.Object);
        person.Add<Person>();
        var visitor = person.Add<Visitor>();
        visitor.Initialize(new Vector2i(20, 42));
        visitor.GoTo(new Vector2i(31, 42), PathType.GoHealingPath);

        var wings = hospital.Map.AllDoors.Where(door => door.position is { x: 23, y: 42 or 43 }).OrderBy(door => door.position.y).ToArray();
        Assert.Equal(2, wings.Length);
        wings[1].istThisNeraDoorToOtherDooor = isMovedByPair;
        var maxGap = 0f;
        var steps = 0;
        float GetGap() => Vector3.Distance(wings[0].Object.Children[0].WorldPosition, wings[1].Object.Children[0].WorldPosition);
        var closedGap = GetGap();
        for (; steps < 900 && !visitor.HasArrived; steps++)
        {
            hospital.Engine.Step();
            maxGap = MathF.Max(maxGap, GetGap());
        }
        Assert.True(visitor.HasArrived);
        Assert.Equal(new Vector2i(31, 42), visitor.position);
        Assert.True(maxGap > closedGap + 1.5f, $"the wings of the door were only {maxGap} apart");
        hospital.PlaySeconds(5);
        Assert.Equal(closedGap, GetGap(), 0.01f);
        Assert.True(hospital.Map.isAnyPersonOnTile(new Vector2i(31, 42)));
    }

    [Fact]
    public void A_door_shuts_again_when_nobody_comes_through_after_all()
    {
        using var hospital = new TestHospital();
        hospital.Engine.Step();
        var person = new SceneObject("visitor", hospital.Root.Object);
        person.Add<Person>();
        var visitor = person.Add<Visitor>();
        visitor.Initialize(new Vector2i(20, 42));
        visitor.GoTo(new Vector2i(31, 42), PathType.GoHealingPath);
        var doorLeaf = hospital.Map.AllDoors.First(static door => door.position is { x: 23, y: 42 }).Object.Children[0];
        var closedPosition = doorLeaf.WorldPosition;
        for (var i = 0; i < 900 && Vector3.Distance(doorLeaf.WorldPosition, closedPosition) < 0.3f; i++) hospital.Engine.Step();
        Assert.InRange(Vector3.Distance(doorLeaf.WorldPosition, closedPosition), 0.3f, 0.6f);
        visitor.IsoDestroy();
        foreach (var door in hospital.Map.AllDoors) door.UpdateWithNearPatient();
        hospital.PlaySeconds(5);
        Assert.Equal(0, Vector3.Distance(doorLeaf.WorldPosition, closedPosition), 0.01f);
    }

    [Fact]
    public void People_walk_around_a_room_that_blocks_their_way()
    {
        using var hospital = new TestHospital();
        hospital.Engine.Step();
        var person = new SceneObject("visitor", hospital.Root.Object);
        person.Add<Person>();
        var visitor = person.Add<Visitor>();
        visitor.Initialize(new Vector2i(25, 42));
        visitor.GoTo(new Vector2i(33, 42), PathType.GoHealingPath);
        hospital.PlaySeconds(1);
        Assert.InRange(visitor.position.x, 26, 28);
        var passability = hospital.Ground.Passability;
        var visitedTiles = new HashSet<Vector2i>();
        for (var y = 40; y <= 43; y++) passability.SetPassable(passability.IndexOf(30, y), passable: false);
        for (var i = 0; i < 900 && !visitor.HasArrived; i++)
        {
            hospital.Engine.Step();
            visitedTiles.Add(visitor.position);
        }
        Assert.Equal(new Vector2i(33, 42), visitor.position);
        Assert.DoesNotContain(visitedTiles, tile => tile.x == 30 && tile.y is >= 40 and <= 43);
    }
}
