using System.Diagnostics;
using Wendmoor.Neighbours;

namespace Wendmoor.Tests.Friends;

[Collection(nameof(NonParallelTests))]
public sealed class VisitSpeedTests : FullGameTest
{
    const int Visits = 30, WarmUpVisits = 10, Megabyte = 1 << 20;

    /// <summary>
    /// Visits another hospital and returns how many milliseconds it took to load. Delays that are built into the game add almost nothing, because
    /// the test runs the game's steps as fast as it can.
    /// </summary>
    static double MeasureVisitMilliseconds(string id)
    {
        var start = Stopwatch.GetTimestamp();
        Assert.True(VisitingController.Instance.TryVisit(id, Wendmoor.Social.VisitingEntryPoint.Friends));
        while (VisitingController.Instance.VisitingScheduled) Engine.Current.Step();
        Assert.Equal(id, SaveLoadController.SaveState.ID);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    [Fact]
    public void Thirty_visits_are_quick_and_leave_nothing_behind()
    {
        using var engine = StartGame();
        Step(150);
        GameState.Get().hospitalLevel = 12;
        string[] hosts = [VisitingController.WiseSaveID,
            .. NeighbourProfiles.All.OrderByDescending(static neighbour => neighbour.level).Take(WarmUpVisits - 1).Select(static neighbour => neighbour.id)];
        var times = new List<double>();
        var initialMemory = 0L;
        for (var i = 0; i < Visits; i++)
        {
            times.Add(MeasureVisitMilliseconds(hosts[i % hosts.Length]));
            Step(30);
            if (i == WarmUpVisits - 1) initialMemory = GC.GetTotalMemory(forceFullCollection: true);
        }
        var memoryGrowth = (GC.GetTotalMemory(forceFullCollection: true) - initialMemory) / Megabyte;
        Assert.True(memoryGrowth < 10, $"{memoryGrowth} MB more after {Visits - WarmUpVisits} visits.");
        // Only the fastest of the three visits to each host counts, because a busy machine may have slowed down the others.
        Assert.All(hosts, (host, i) => Assert.True(times.Where((_, visit) => visit % hosts.Length == i).Min() < 1000, $"{host} took more than a second."));
    }
}
