using System.Numerics;
using Wendmoor.Life;

namespace Wendmoor.Tests;

public class LifeOutsideTests
{
    static SceneObject? Thing(ClinicHospital hospital, string name) => hospital.Map.Object.Parent!.Find("Life")!.Children.FirstOrDefault(thing => thing.Name == name);

    [Fact]
    public void The_street_never_lies_empty_for_long_and_the_courier_comes_and_goes()
    {
        using var hospital = new ClinicHospital();
        var (packages, empty, longest, courierSeen, longestCourier) = (0, 0, 0, 0, 0);
        NotificationCenter.Instance.PackageArrived.Notification += _ => packages++;
        for (var second = 0; second < 25 * 60; second++)
        {
            hospital.Play(1);
            empty = Thing(hospital, "car") is null ? empty + 1 : 0;
            longest = Math.Max(longest, empty);
            courierSeen = Thing(hospital, "courier") is null ? 0 : courierSeen + 1;
            longestCourier = Math.Max(longestCourier, courierSeen);
        }
        Assert.InRange(longest, 1, 30);
        Assert.InRange(packages, 2, 3);
        // Unloading takes its time, but he does drive on.
        Assert.InRange(longestCourier, 30, 150);
    }

    [Fact]
    public void Animals_keep_to_their_places_and_answer_taps()
    {
        using var hospital = new ClinicHospital();
        var told = new List<DailyTask.DailyTaskType>();
        DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.Notification += news => told.Add(news.taskType);
        hospital.Play(2);
        var animals = hospital.Map.Object.Parent!.Find("Life")!.Children.Where(static thing => thing.Get<AnimalAI>() is not null).Select(static thing => (Thing: thing, Home: thing.Position)).ToArray();
        var moved = new float[animals.Length];
        for (var second = 0; second < 120; second++)
        {
            hospital.Play(1);
            for (var i = 0; i < animals.Length; i++) moved[i] = Math.Max(moved[i], Vector3.Distance(animals[i].Thing.Position, animals[i].Home));
        }
        Assert.All(moved, static far => Assert.InRange(far, 0.5f, 5));

        var deer = Thing(hospital, "Deer")!.Get<AnimalAI>()!;
        deer.Startle();
        deer.Startle();
        Assert.Equal([DailyTask.DailyTaskType.TapTheDear, DailyTask.DailyTaskType.TapTheDear], told);
        told.Clear();
        var bird = Thing(hospital, "BlueBird")!.Get<AnimalAI>()!;
        while (!bird.IsWaiting) hospital.Play(0.1f);
        bird.Startle();
        bird.Startle(); // it flies already
        Assert.Equal([DailyTask.DailyTaskType.BlueBirdHunting], told);
    }
}
