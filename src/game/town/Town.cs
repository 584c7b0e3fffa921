using Wendmoor.Events;
using Wendmoor.Platform.Plays;

namespace Wendmoor.TownEvents;

/// <summary>
/// The weekly events, in which all players of the town have the same task and can win prizes. A stand in front of the hospital tells the player
/// about the current event.
/// </summary>
public sealed class Town : Feature
{
    const long TwoDays = 2 * 86400;

    readonly GlobalEventChestsManager land = new();
    Routine? moving, invitation;

    public GlobalEventController Events { get; } = new();

    public override IEnumerable<(string, Func<SuperObject>)> Buildings => [(nameof(GameEventsStandObject), static () => new GameEventsStandObject())];

    public override IEnumerable<(DecisionPoint, DecisionHandler)> RemoteSettings =>
    [
        (DecisionPoint.globalEventConfig, static answer => _ = GlobalEventParser.Instance.Fetch(answer)),
        (DecisionPoint.fakedContributionConfig, FakedContributionConfig.InstantiateConfig),
    ];

    public override IEnumerable<Habit> Habits => [new TownSpirit()];

    public override IEnumerable<(string, Action<BaseUIController>)> Screens => SampleTown.Screens;

    // The scene -----------------------------------------------------------------------------------------------------------

    public override void Enter(SceneObject scene)
    {
        Events.Enter();
        Events.Changed += RefreshEvent;
        Events.OnGlobalEventRewardAdded += Invite;
        BaseGameState.OnLevelUp += RefreshEvent;
        StandardEventConfig.Activated += RefreshStand;
        Run(Events.Watch());
    }

    public override void Leave()
    {
        Events.Leave();
        BaseGameState.OnLevelUp -= RefreshEvent;
        StandardEventConfig.Activated -= RefreshStand;
        land.RemoveAllGlobalEventChests();
    }

    /// <summary>Called when another event may have begun, or the player may have reached the level for taking part.</summary>
    void RefreshEvent()
    {
        if (AreaMapController.HomeMapLoaded) land.Refresh(HospitalAreasMapController.HospitalMap);
        RefreshStand();
    }

    static void RefreshStand() => HospitalAreasMapController.HospitalMap?.Building<GameEventsStandObject>()?.Refresh();

    // The hospital --------------------------------------------------------------------------------------------------------

    public override void Settle(HospitalAreasMapController map, Save? save)
    {
        moving?.Stop();
        moving = Run(MoveIn(map));
        Invite();
    }

    void Invite()
    {
        StopInviting();
        // Only introduce the stand if the game runs with the tutorial. Otherwise, the introduction would interrupt tests and automated plays.
        if (Guides.AreThere) invitation = Run(GameEventsStandController.Invite(), realTime: true);
    }

    /// <summary>Whether the game is waiting for a suitable moment to show the player the stand.</summary>
    internal bool IsInviting => invitation is { IsRunning: true };

    internal void StopInviting() => invitation?.Stop();

    /// <summary>Waits until the map is complete, and then places the items that the player can find for the event. There are none during a visit.</summary>
    IEnumerator<float> MoveIn(HospitalAreasMapController map)
    {
        while (!AreaMapController.HomeMapLoaded) yield return Routines.NextFrame;
        land.Initialize(map);
    }

    public override void Clear()
    {
        moving?.Stop();
        land.Initialize(null);
    }

    public override void Read(Arrival arrival) => GlobalEventSynchronizer.Instance.LoadFromString(arrival.Save.GlobalEvent);

    public override void ReadLast(Arrival arrival)
    {
        Events.IsReady = true;
        Events.Install();
    }

    public override IEnumerable<(RecordPart, Action<Save>)> Writes => [(RecordPart.GlobalEvent, WriteOnVisit)];

    // This is also saved during visits, because an event may end then, and the next one may begin.
    public override void WriteOnVisit(Save save) => save.GlobalEvent = GlobalEventSynchronizer.Instance.SaveToString();

    public override IEnumerable<Reminder> Reminders
    {
        get
        {
            var (calendar, now) = (GlobalEventParser.Instance, ServerTime.getTime());
            if (!GlobalEventController.HasRequiredLevel) yield break;
            if (land.GetTimeStampAfterAllChestsWillBeAvailable() is { } full)
                yield return new(ReminderPlace.EventChests, full - now, ReminderKind.GlobalEventMaxChests);
            if (calendar.NextGlobalEventConfig is { } next && Awake(next, 0) is { } begins)
                yield return new(ReminderPlace.EventBegins, begins - now, ReminderKind.StartGlobalEvent);
            if (calendar.CurrentGlobalEventConfig is { } running && running.GlobalEventStartTime + TwoDays > now && Awake(running, TwoDays) is { } goesOn)
                yield return new(ReminderPlace.EventGoesOn, goesOn - now, ReminderKind.MidGlobalEvent);
        }
    }

    /// <summary>
    /// Returns when to remind the player of an event, in seconds since 1970. If this would be at night, the reminder waits until morning. Returns
    /// null if the event is over by then.
    /// </summary>
    static long? Awake(GlobalEventData cause, long after) =>
        LocalNotificationController.Awake(DateTimeOffset.FromUnixTimeSeconds(cause.GlobalEventStartTime + after)).ToUnixTimeSeconds() is var morning
            && morning < cause.GlobalEventEndTime ? morning : null;

    /// <summary>Picks up this many of the event's items on the map, or all of them if there are fewer.</summary>
    internal void PickUp(int amount)
    {
        foreach (var found in land.Found.Take(amount).ToArray()) land.Take(found);
    }

    /// <summary>
    /// Adds the command "contribute 5", which contributes five items to the current event, or picks up five of its items on the map. If there are
    /// fewer, it takes all of them.
    /// </summary>
    public override void Teach(PlayVocabulary plays) => plays.Add("contribute", line =>
    {
        var amount = line.Whole("a number");
        PickUp(amount);
        Events.Contribute(amount);
    });
}
