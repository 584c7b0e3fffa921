using System.Numerics;
using Wendmoor.Life;

namespace Wendmoor.Tests;

public class AmbientLifeTests
{
    static SceneObject? FindObject(TestClinic hospital, string name) =>
        hospital.Map.Object.Parent!.Find("Life")!.Children.FirstOrDefault(thing => thing.Name == name);

    [Fact]
    public void The_street_is_never_empty_for_long_and_the_courier_comes_and_goes()
    {
        using var hospital = new TestClinic();
        var courierVisits = 0;
        var emptySeconds = 0;
        var longestEmptySeconds = 0;
        var courierSeconds = 0;
        var longestCourierSeconds = 0;
        for (var second = 0; second < 25 * 60; second++)
        {
            hospital.PlaySeconds(1);
            emptySeconds = FindObject(hospital, "car") is null ? emptySeconds + 1 : 0;
            longestEmptySeconds = Math.Max(longestEmptySeconds, emptySeconds);
            courierSeconds = hospital.Map.Object.Parent!.Find("Boxes/courier") is null ? 0 : courierSeconds + 1;
            if (courierSeconds == 1) courierVisits++;
            longestCourierSeconds = Math.Max(longestCourierSeconds, courierSeconds);
        }
        Assert.InRange(longestEmptySeconds, 1, 30);
        Assert.InRange(courierVisits, 2, 3);
        // Unloading takes a while, but then the courier drives on.
        Assert.InRange(longestCourierSeconds, 30, 150);
    }

    [Fact]
    public void Animals_keep_to_their_places_and_answer_taps()
    {
        using var hospital = new TestClinic();
        var tasks = new List<DailyTask.DailyTaskType>();
        DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.Notification += update => tasks.Add(update.taskType);
        hospital.PlaySeconds(2);
        var animals = hospital.Map.Object.Parent!.Find("Life")!.Children.Where(static animal => animal.Get<AnimalAI>() is not null)
            .Select(static animal => (Thing: animal, Home: animal.Position)).ToArray();
        var maxDistances = new float[animals.Length];
        for (var second = 0; second < 120; second++)
        {
            hospital.PlaySeconds(1);
            for (var i = 0; i < animals.Length; i++) maxDistances[i] = Math.Max(maxDistances[i], Vector3.Distance(animals[i].Thing.Position, animals[i].Home));
        }
        Assert.All(maxDistances, static distance => Assert.InRange(distance, 0.5f, 5));

        var deer = FindObject(hospital, "Deer")!.Get<AnimalAI>()!;
        deer.Startle();
        deer.Startle();
        Assert.Equal([DailyTask.DailyTaskType.TapTheDear, DailyTask.DailyTaskType.TapTheDear], tasks);
        tasks.Clear();
        var bird = FindObject(hospital, "BlueBird")!.Get<AnimalAI>()!;
        while (!bird.IsWaiting) hospital.PlaySeconds(0.1f);
        bird.Startle();
        bird.Startle(); // the bird is already flying
        Assert.Equal([DailyTask.DailyTaskType.BlueBirdHunting], tasks);
    }
}

public class RoomCharacterTests
{
    static readonly Vector2i[] corners = [new(0, 0), new(2, 0), new(1, 2)];

    // A room of three by three tiles, in which a person can't walk directly from the second stop to the third.
    static readonly RoomCharacterInfo roomLayout = new([new(0, 0), new(0, 2), new(2, 2), new(2, 0)], corners,
        [[], [new(1, 0), new(2, 0)], [new(0, 1), new(1, 2)], [new(1, 0), new(0, 0)], [], [], [new(0, 1), new(0, 0)], [new(1, 1), new(2, 0)], []]);

    [Fact]
    public void The_staff_of_a_room_stay_in_it_however_often_it_is_shown_and_turned()
    {
        using var hospital = new TestClinic("3/0/-1.00//0;0/0");
        var character = new SceneObject("who", hospital.Room.Object);
        character.Add(new RoomCharacter(hospital.Room, roomLayout, new RandomGenerator(3)) { StartingPosition = corners[2] });
        var visitedTiles = new HashSet<Vector2i>();
        for (var i = 0; i < 200; i++)
        {
            hospital.PlaySeconds(0.5f);
            Assert.InRange(character.Position.X, 0, 2);
            Assert.InRange(character.Position.Z, 0, 2);
            visitedTiles.Add(new((int)character.Position.X, (int)character.Position.Z));
            if (i % 9 != 0) continue;
            character.Active = false;
            character.Active = true;
        }
        Assert.True(visitedTiles.Count > 3);
    }
}
