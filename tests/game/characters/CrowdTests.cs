using System.Numerics;
using Wendmoor.DevTools.Crowds;

namespace Wendmoor.Tests;

public class CrowdTests
{
    [Fact]
    [Trait("Speed", "Slow")]
    public void A_hundred_people_walk_steadily_and_only_on_open_tiles()
    {
        // The greatest distance that a person can walk in one step of the game, in tiles. People sometimes walk slightly faster than usual, for
        // example towards the middle of a door.
        const float MaxStepLength = 1.3f * 1.16f / 30;
        const int Steps = 20 * 60 * 30, MaxIdleSteps = 3;
        using var crowd = new Crowd(count: 100);
        var lastPositions = new Vector3[100];
        var idleSteps = new int[100];
        var faults = new List<string>();
        for (var i = 0; i < 100; i++) lastPositions[i] = crowd.People[i].Object.Position;
        for (var step = 0; step < Steps && faults.Count < 10; step++)
        {
            crowd.Step();
            for (var i = 0; i < 100; i++)
            {
                var person = crowd.People[i];
                var tile = person.position;
                var position = person.Object.Position;
                var distance = Vector3.Distance(position, lastPositions[i]);
                if (distance > MaxStepLength) faults.Add($"step {step}: {i} moved {distance * 30:0.00} tiles a second at {position}");
                idleSteps[i] = person.IsWalking && distance == 0 ? idleSteps[i] + 1 : 0;
                if (idleSteps[i] > MaxIdleSteps) faults.Add($"step {step}: {i} stands at {position} with a way before it");
                if (!crowd.Map.Ground.CanBePassed(tile.x, tile.y, Crowd.WalkingPathType)) faults.Add($"step {step}: {i} is on the closed tile {tile}");
                lastPositions[i] = position;
            }
        }
        Assert.Empty(faults);
        Assert.All(crowd.People, person => Assert.True(person.Arrivals > 6, $"only {person.Arrivals} arrivals"));
    }
}
