using System.Diagnostics;
using Wendmoor.Neighbours;

namespace Wendmoor.Tests.Friends;

[Collection(nameof(MeasuredAlone))]
public sealed class WayTests : PlayedGame
{
    const int Visits = 30, Settled = 10, Megabyte = 1 << 20;

    /// <summary>
    /// Visits another hospital and returns how many milliseconds it took to load. Delays that are built into the game add almost nothing,
    /// because the test runs its steps as fast as it can.
    /// </summary>
    static double Go(string id)
    {
        var start = Stopwatch.GetTimestamp();
        Assert.True(VisitingController.Instance.Call(id, Wendmoor.Social.VisitingEntryPoint.Friends));
        while (VisitingController.Instance.VisitingScheduled) Engine.Current.Step();
        Assert.Equal(id, SaveLoadController.SaveState.ID);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    [Fact]
    public void Thirty_visits_are_quick_and_leave_nothing_behind()
    {
        using var engine = Start();
        Step(150);
        GameState.Get().hospitalLevel = 12;
        string[] hosts = [VisitingController.Wise,
            .. Street.Residents.OrderByDescending(static who => who.level).Take(Settled - 1).Select(static who => who.id)];
        var (times, before) = (new List<double>(), 0L);
        for (var i = 0; i < Visits; i++)
        {
            times.Add(Go(hosts[i % hosts.Length]));
            Step(30);
            if (i == Settled - 1) before = GC.GetTotalMemory(forceFullCollection: true);
        }
        var more = (GC.GetTotalMemory(forceFullCollection: true) - before) / Megabyte;
        Assert.True(more < 10, $"{more} MB more after {Visits - Settled} visits.");
        // Only the fastest of the three visits to each host counts, because a busy machine may have slowed down the others.
        Assert.All(hosts, (host, i) => Assert.True(times.Where((_, visit) => visit % hosts.Length == i).Min() < 1000, $"{host} took more than a second."));
    }
}
