using Wendmoor.TownEvents;

namespace Wendmoor.Tests.TownEvents;

public sealed class TownEventDuringVisitTests : FullGameTest
{
    static GlobalEventSynchronizer Synchronizer => GlobalEventSynchronizer.Instance;

    static SceneObject[] EventItems => [.. AreaMapController.Map!.Object.Children.Where(static thing => thing.Name.StartsWith("Found ", StringComparison.Ordinal))];

    [Fact]
    public void Contributions_stay_correct_if_the_event_changes_during_a_visit()
    {
        // This is the last minute of a week in which the event counts cures. In the next week, players collect ducks.
        var clock = new TestClock { Now = new(2026, 3, 15, 23, 59, 0, TimeSpan.Zero) };
        using var engine = StartGame(clock);
        GlobalEventParser.Instance.SetCalendar(TestCalendar.Create());
        GameState.Get().hospitalLevel = 12;
        var cureEvent = GlobalEventNotificationCenter.Instance.CurePatientGlobalEvent;
        cureEvent.Invoke(new("BlueDoc"));
        Assert.Equal(1, GlobalEventController.currentGlobalEvent?.personalProgress);

        VisitingController.Instance.VisitWiseHospital();
        WaitUntil(static () => VisitingController.Visiting && !VisitingController.Instance.VisitingScheduled);
        cureEvent.Invoke(new("BlueDoc"));
        clock.Now = clock.Now.AddMinutes(2);
        WaitUntil(static () => GlobalEventController.currentGlobalEvent is CollectOnMapActivityGlobalEvent);
        Assert.Empty(EventItems);
        Assert.Equal((0, 1), (GlobalEventController.currentGlobalEvent!.personalProgress,
            Synchronizer.UnrankedEvents.Single(static endedEvent => endedEvent.personalProgress > 0).personalProgress));

        VisitingController.Instance.Restore();
        WaitUntil(static () => !VisitingController.Instance.RestoringScheduled && AreaMapController.HomeMapLoaded);
        for (var i = 0; i < 60; i++) engine.Step();
        Assert.Equal(1, Synchronizer.UnrankedEvents.Single(static endedEvent => endedEvent.personalProgress > 0).personalProgress);
        foreach (var duck in EventItems[..2]) duck.Get<SuperObject>()!.Clicked();
        Assert.Equal(2, GlobalEventController.currentGlobalEvent!.personalProgress);
    }
}
