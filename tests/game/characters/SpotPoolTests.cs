namespace Wendmoor.Tests;

public class SpotPoolTests
{
    static SpotPool CreatePool(Action<int>? onFreed = null)
    {
        var pool = new SpotPool(static spot => new Vector2i(spot.x, spot.y), onFreed);
        pool.SetSpots([new(1, 0, 0, default), new(2, 0, 0, default), new(3, 0, 0, default)]);
        return pool;
    }

    [Theory]
    [InlineData("", 0, 0)]
    [InlineData("0", 1, 1)]
    [InlineData("02", 1, -1)]
    [InlineData("1", 0, 2)]
    [InlineData("012", -1, -1)]
    public void Seats_are_taken_from_the_front_but_a_queue_grows_behind_its_last_person(string takenSpots, int expectedSeat, int expectedQueueSpot)
    {
        Assert.Equal((expectedSeat, expectedQueueSpot), (CreateWithTakenSpots().TakeFirstFree(), CreateWithTakenSpots().TakeBehindLast()));

        SpotPool CreateWithTakenSpots()
        {
            var pool = CreatePool();
            foreach (var spot in takenSpots) Assert.True(pool.TryTake(spot - '0'));
            return pool;
        }
    }

    [Fact]
    public void Taken_places_stay_taken_when_more_are_added_and_are_offered_when_left()
    {
        var freedSpots = new List<int>();
        var pool = CreatePool(freedSpots.Add);
        Assert.True(pool.TryTake(1));
        Assert.False(pool.TryTake(1) || pool.TryTake(3) || pool.ForceTake(-1));
        pool.SetSpots([.. Enumerable.Range(5, 4).Select(static x => new IsoObjectPrefabData.SpotData(x, 0, 0, default))]);
        Assert.Equal((false, true, new Vector2i(6, 0)), (pool.IsFree(1), pool.IsFree(3), pool.GetTile(1)));
        pool.FreeSpot(1);
        pool.FreeSpot(9);
        Assert.Equal([1], freedSpots);
        Assert.True(pool.IsFree(1));
    }
}
