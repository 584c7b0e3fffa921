using Wendmoor.Events;
using Wendmoor.Platform.Plays;

namespace Wendmoor.TownEvents;

/// <summary>
/// The weekly events, in which all players of the town have the same task and can win prizes. A stand in front of the hospital tells the player
/// about the current event.
/// </summary>
public sealed class TownEventsFeature : Feature
{
    const long TwoDays = 2 * 86400;

    readonly GlobalEventChestsManager chests = new();
    Routine? chestPlacement, standRoutine;

    public GlobalEventController Events { get; } = new();

    public override IEnumerable<(string, Func<SuperObject>)> Buildings => [(nameof(GameEventsStandObject), static () => new GameEventsStandObject())];

    public override IEnumerable<(DecisionPoint, DecisionHandler)> RemoteSettings =>
    [
        (DecisionPoint.globalEventConfig, static parameters => _ = GlobalEventParser.Instance.FetchCalendar(parameters)),
        (DecisionPoint.fakedContributionConfig, FakedContributionConfig.InstantiateConfig),
    ];

    public override IEnumerable<NeighbourActivity> NeighbourActivities => [new NeighbourContributions()];

    public override IEnumerable<(string, Action<BaseUIController>)> Screens => TownSampleScreens.Screens;

    // The scene -----------------------------------------------------------------------------------------------------------

    public override void EnterScene(SceneObject scene)
    {
        Events.StartListening();
        Events.Changed += RefreshEvent;
        Events.OnGlobalEventRewardAdded += ScheduleShowingStand;
        BaseGameState.OnLevelUp += RefreshEvent;
        StandardEventConfig.Activated += RefreshStand;
        RunUntilSceneEnds(Events.UpdateEverySecond());
    }

    public override void LeaveScene()
    {
        Events.StopListening();
        BaseGameState.OnLevelUp -= RefreshEvent;
        StandardEventConfig.Activated -= RefreshStand;
        chests.RemoveAllGlobalEventChests();
    }

    /// <summary>Called when another event may have begun, or the player may have reached the level for taking part.</summary>
    void RefreshEvent()
    {
        if (AreaMapController.HomeMapLoaded) chests.Refresh(HospitalAreasMapController.HospitalMap);
        RefreshStand();
    }

    static void RefreshStand() => HospitalAreasMapController.HospitalMap?.GetBuilding<GameEventsStandObject>()?.Refresh();

    // The hospital --------------------------------------------------------------------------------------------------------

    public override void SetUpSite(HospitalAreasMapController map, Save? save)
    {
        chestPlacement?.Stop();
        chestPlacement = RunUntilSceneEnds(PlaceChests(map));
        ScheduleShowingStand();
    }

    void ScheduleShowingStand()
    {
        CancelShowingStand();
        // Tests and automated plays usually run without the tutorial, and opening the stand would interrupt them.
        if (TutorialStatus.IsTutorialAvailable) standRoutine = RunUntilSceneEnds(GameEventsStandController.ShowStandWhenIdle(), realTime: true);
    }

    internal bool IsWaitingToShowStand => standRoutine is { IsRunning: true };

    internal void CancelShowingStand() => standRoutine?.Stop();

    /// <summary>Places the event's items as soon as the player's own hospital has been loaded. There are none during a visit.</summary>
    IEnumerator<float> PlaceChests(HospitalAreasMapController map)
    {
        while (!AreaMapController.HomeMapLoaded) yield return Routines.NextFrame;
        chests.Initialize(map);
    }

    public override void LeaveHospital()
    {
        chestPlacement?.Stop();
        chests.Initialize(map: null);
    }

    public override void Read(LoadContext context) => GlobalEventSynchronizer.Instance.LoadFromString(context.Save.GlobalEvent);

    public override void ReadAfterRooms(LoadContext context)
    {
        Events.IsRecordLoaded = true;
        Events.SetCurrentEvent();
    }

    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters => [(RecordPart.GlobalEvent, WriteDataChangedByVisits)];

    // The event is also saved during visits, because it may end then, and the next one may begin.
    public override void WriteDataChangedByVisits(Save save) => save.GlobalEvent = GlobalEventSynchronizer.Instance.SaveToString();

    public override IEnumerable<Reminder> Reminders
    {
        get
        {
            var calendar = GlobalEventParser.Instance;
            var now = ServerTime.getTime();
            if (!GlobalEventController.HasRequiredLevel) yield break;
            if (chests.GetTimeStampAfterAllChestsWillBeAvailable() is { } allAvailableAt)
                yield return new(ReminderPriority.EventChests, allAvailableAt - now, ReminderKind.GlobalEventMaxChests);
            if (calendar.NextGlobalEventConfig is { } next && GetReminderTime(next, secondsAfterStart: 0) is { } beginReminderAt)
                yield return new(ReminderPriority.EventBegins, beginReminderAt - now, ReminderKind.StartGlobalEvent);
            if (calendar.CurrentGlobalEventConfig is { } running && running.GlobalEventStartTime + TwoDays > now
                && GetReminderTime(running, TwoDays) is { } midReminderAt)
                yield return new(ReminderPriority.EventContinues, midReminderAt - now, ReminderKind.MidGlobalEvent);
        }
    }

    /// <summary>
    /// Returns when to remind the player of an event, in seconds since 1970. If this would be at night, the reminder waits until morning. Returns
    /// null if the event is over by then.
    /// </summary>
    static long? GetReminderTime(GlobalEventData eventData, long secondsAfterStart) =>
        LocalNotificationController.MoveOutOfSilentHours(DateTimeOffset.FromUnixTimeSeconds(eventData.GlobalEventStartTime + secondsAfterStart))
        .ToUnixTimeSeconds() is var morning
            && morning < eventData.GlobalEventEndTime ? morning : null;

    internal void PickUpItems(int amount)
    {
        foreach (var chest in chests.Chests.Take(amount).ToArray()) chests.PickUpChest(chest);
    }

    /// <summary>
    /// Adds the command "contribute 5", which contributes five items to the current event, or picks up five of its items on the map. If there are
    /// fewer, it takes all of them.
    /// </summary>
    public override void AddPlayCommands(PlayVocabulary plays) => plays.AddCommand("contribute", line =>
    {
        var amount = line.ReadInt("a number");
        PickUpItems(amount);
        Events.Contribute(amount);
    });
}
