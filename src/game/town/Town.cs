using Wendmoor.Events;
using Wendmoor.Platform.Plays;

namespace Wendmoor.TownEvents;

/// <summary>Every week the town has a cause, and everybody's share in it counts. The stand before the hospital tells of it.</summary>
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
        Events.Changed += LookAgain;
        Events.OnGlobalEventRewardAdded += Invite;
        BaseGameState.OnLevelUp += LookAgain;
        StandardEventConfig.Activated += RefreshStand;
        Run(Events.Watch());
    }

    public override void Leave()
    {
        Events.Leave();
        BaseGameState.OnLevelUp -= LookAgain;
        StandardEventConfig.Activated -= RefreshStand;
        land.RemoveAllGlobalEventChests();
    }

    /// <summary>Another event runs, or the player may join in now.</summary>
    void LookAgain()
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
        // Whoever only tries something out isn't to be interrupted.
        if (Guides.AreThere) invitation = Run(GameEventsStandController.Invite(), realTime: true);
    }

    /// <summary>The player may soon be led to the stand.</summary>
    internal bool IsInviting => invitation is { IsRunning: true };

    internal void StopInviting() => invitation?.Stop();

    /// <summary>Waits until everything stands. On a visit nothing lies there.</summary>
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

    // One may end, and the next begin, while the player is elsewhere.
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

    /// <summary>Weeks begin at midnight somewhere. Whoever sleeps then hears of it in the morning, while there is still something to do.</summary>
    static long? Awake(GlobalEventData cause, long after) =>
        LocalNotificationController.Awake(DateTimeOffset.FromUnixTimeSeconds(cause.GlobalEventStartTime + after)).ToUnixTimeSeconds() is var morning
            && morning < cause.GlobalEventEndTime ? morning : null;

    /// <summary>Picks up so many of what lies on the land for the town; fewer when there are fewer.</summary>
    internal void PickUp(int amount)
    {
        foreach (var found in land.Found.Take(amount).ToArray()) land.Take(found);
    }

    /// <summary>"contribute 5": brings so many of what the town asks for, or picks them up; all of them when there are fewer.</summary>
    public override void Teach(PlayVocabulary plays) => plays.Add("contribute", line =>
    {
        var amount = line.Whole("a number");
        PickUp(amount);
        Events.Contribute(amount);
    });
}
