using System.Diagnostics;
using Wendmoor.Neighbours;
using static Wendmoor.Tests.TaskRunner;

namespace Wendmoor.Tests;

/// <summary>The collection for tests that measure time. None of the other tests in this project run at the same time.</summary>
[CollectionDefinition(nameof(NonParallelTests), DisableParallelization = true)]
public sealed class NonParallelTests;

[Collection(nameof(NonParallelTests))]
public sealed class CatchUpSpeedTests
{
    [Fact]
    public void A_months_absence_is_simulated_in_a_tenth_of_a_second()
    {
        const int MaxMilliseconds = 100;
        var tries = new List<double>();
        // Other programs may slow this down, so the test only fails if every attempt takes too long.
        while (tries.Count < 40 && (tries.Count == 0 || tries[^1] >= MaxMilliseconds))
        {
            var clock = new TestClock();
            using var engine = new Engine(clock);
            CognitoEntry.SaveID = "me";
            WaitFor(NeighbourSimulation.CatchUp());
            clock.Seconds += 30 * 86400;
            var start = Stopwatch.GetTimestamp();
            WaitFor(NeighbourSimulation.CatchUp());
            tries.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        Assert.True(tries[^1] < MaxMilliseconds, $"It took {tries.Min():0} ms at least.");
    }
}
