using System.Diagnostics;
using Wendmoor.Neighbours;
using static Wendmoor.Tests.Answers;

namespace Wendmoor.Tests;

/// <summary>The collection for tests that measure time. None of the other tests in this project run at the same time.</summary>
[CollectionDefinition(nameof(MeasuredAlone), DisableParallelization = true)]
public sealed class MeasuredAlone;

[Collection(nameof(MeasuredAlone))]
public sealed class AbsenceTests
{
    [Fact]
    public void A_months_absence_takes_a_moment()
    {
        const int Moment = 100;
        var tries = new List<double>();
        // Other programs may slow this down, so the test only fails if every attempt takes too long.
        while (tries.Count < 40 && (tries.Count == 0 || tries[^1] >= Moment))
        {
            var calendar = new Calendar();
            using var engine = new Engine(calendar);
            CognitoEntry.SaveID = "me";
            Answer(Neighbourhood.CatchUp());
            calendar.Seconds += 30 * 86400;
            var start = Stopwatch.GetTimestamp();
            Answer(Neighbourhood.CatchUp());
            tries.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        Assert.True(tries[^1] < Moment, $"It took {tries.Min():0} ms at least.");
    }
}
