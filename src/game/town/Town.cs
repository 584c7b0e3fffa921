using Wendmoor.Platform.Plays;

namespace Wendmoor.TownEvents;

/// <summary>Every week the town has a cause, and everybody's share in it counts.</summary>
public sealed class Town : Feature
{
    const long TwoDays = 2 * 86400;

    public GlobalEventController Events { get; } = new();

    public override IEnumerable<(DecisionPoint, DecisionHandler)> RemoteSettings => [(DecisionPoint.globalEventConfig, static answer => _ = GlobalEventParser.Instance.Fetch(answer))];

    public override IEnumerable<Habit> Habits => [new TownSpirit()];

    public override void Enter(SceneObject scene)
    {
        Events.Enter();
        Run(Events.Watch());
    }

    public override void Leave() => Events.Leave();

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
            if (Game.Instance.gameState().GetHospitalLevel() < GlobalEventController.GetCurrentGlobalEventMinLevel()) yield break;
            if (calendar.NextGlobalEventConfig is { } next) yield return new(ReminderPlace.EventBegins, next.GlobalEventStartTime - now, ReminderKind.StartGlobalEvent);
            if (calendar.CurrentGlobalEventConfig is { } running && running.GlobalEventStartTime + TwoDays - now is > 0 and var seconds)
                yield return new(ReminderPlace.EventGoesOn, seconds, ReminderKind.MidGlobalEvent);
        }
    }

    /// <summary>"contribute 5": brings so many of what the town asks for, or picks up so many; fewer when there are fewer.</summary>
    public override void Teach(PlayVocabulary plays) => plays.Add("contribute", line => Events.Contribute(line.Whole("a number")));
}
