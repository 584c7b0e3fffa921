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
        var durations = new List<double>();
        // Other programs may slow an attempt down, so the test only fails if every attempt takes too long.
        while (durations.Count < 40 && (durations.Count == 0 || durations[^1] >= MaxMilliseconds))
        {
            var clock = new TestClock();
            using var engine = new Engine(clock);
            CognitoEntry.SaveID = "me";
            WaitFor(NeighbourSimulation.SimulateMissedPeriod());
            clock.UnixSeconds += 30 * 86400;
            var start = Stopwatch.GetTimestamp();
            WaitFor(NeighbourSimulation.SimulateMissedPeriod());
            durations.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        Assert.True(durations[^1] < MaxMilliseconds, $"It took {durations.Min():0} ms at least.");
    }
}
