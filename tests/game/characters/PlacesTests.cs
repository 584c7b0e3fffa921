namespace Wendmoor.Tests;

public class PlacesTests
{
    static Places Make(Action<int>? offer = null)
    {
        var places = new Places(static spot => new Vector2i(spot.x, spot.y), offer);
        places.SetSpots([new(1, 0, 0, default), new(2, 0, 0, default), new(3, 0, 0, default)]);
        return places;
    }

    [Theory]
    [InlineData("", 0, 0)]
    [InlineData("0", 1, 1)]
    [InlineData("02", 1, -1)]
    [InlineData("1", 0, 2)]
    [InlineData("012", -1, -1)]
    public void Seats_are_taken_from_the_front_but_a_queue_grows_behind_its_last_person(string taken, int seat, int queued)
    {
        Assert.Equal((seat, queued), (Taken().Take(), Taken().TakeBehindLast()));

        Places Taken()
        {
            var places = Make();
            foreach (var place in taken) Assert.True(places.Take(place - '0'));
            return places;
        }
    }

    [Fact]
    public void Taken_places_stay_taken_when_more_are_added_and_are_offered_when_left()
    {
        var offered = new List<int>();
        var places = Make(offered.Add);
        Assert.True(places.Take(1));
        Assert.False(places.Take(1) || places.Take(3) || places.Hold(-1));
        places.SetSpots([.. Enumerable.Range(5, 4).Select(static x => new IsoObjectPrefabData.SpotData(x, 0, 0, default))]);
        Assert.Equal((false, true, new Vector2i(6, 0)), (places.IsFree(1), places.IsFree(3), places.TileOf(1)));
        places.Return(1);
        places.Return(9);
        Assert.Equal([1], offered);
        Assert.True(places.IsFree(1));
    }
}
