using Wendmoor.Platform.Plays;

namespace Wendmoor.Epidemic;

/// <summary>A station that sends boxes of medicines to places in need. Friends can help to pack the boxes.</summary>
public sealed class EpidemicCentre : Feature
{
    const int WarnMinutes = 180;

    PackageHelp? help;
    SentPackages? sent;

    public PackageHelp Help => help ??= new();
    public SentPackages Sent => sent ??= new(this);

    /// <summary>The epidemic centre of the hospital on the screen. During a visit, it belongs to another player.</summary>
    public EpidemyObjectController? House => HospitalAreasMapController.HospitalMap?.Building<EpidemyObjectController>();

    public override IEnumerable<(string, Func<SuperObject>)> Buildings =>
        [(nameof(EpidemyObjectController), static () => new EpidemyObjectController()), (nameof(EpidemyHelicopter), static () => new EpidemyHelicopter())];

    public override IEnumerable<DailyTask.DailyTaskType> DailyTasks => House is { IsOpened: true }
        ? [DailyTask.DailyTaskType.HelpWithAntiEpidemicCentres, DailyTask.DailyTaskType.CompleteAntiEpidemicBoxes, DailyTask.DailyTaskType.AskForHelp] : [];

    public override IEnumerable<Reminder> Reminders
    {
        get
        {
            if (House is not { } house || VisitingController.Visiting) yield break;
            if (house.Finished is { } finished) yield return new(ReminderPlace.EpidemicCentre, finished);
            if (house.IsOpened && house.Epidemy.GetDurationToEpidemyOutbreakEndWithOffsetInMinutes(WarnMinutes) is > 0 and var seconds)
                yield return new(ReminderPlace.EpidemicEnds, seconds, ReminderKind.EpidemyEndSoon);
        }
    }

    public override IEnumerable<(string, Action<BaseUIController>)> Screens =>
    [
        ("outbreak", static hub => hub.Popup<EpidemyOnPopUpController>().Open(Epidemy.Sample(isOutbreak: true))),
        ("outbreak-box", static hub =>
        {
            var popup = hub.Popup<EpidemyOnPopUpController>();
            popup.Open(Epidemy.Sample(isOutbreak: true));
            popup.ChooseSample();
        }),
        ("outbreak-next", static hub => hub.Popup<EpidemyOffPopUpController>().Open(Epidemy.Sample(isOutbreak: false))),
    ];

    public override IEnumerable<Habit> Habits => [new EpidemicNeighbours()];

    public override void Teach(PlayVocabulary plays) => EpidemicPlays.Teach(plays, this);

    public override void Leave()
    {
        help?.End();
        sent?.End();
    }

    // The record ----------------------------------------------------------------------------------------------------------

    public override bool IsSeenByVisitors => true;

    public override void ReadLast(Arrival arrival)
    {
        Help.End();
        if (arrival.IsMoveIn) Help.LoadFromStringList(arrival.Save.OwedPackages);
        House?.LoadEpidemyDataFromString(arrival.Save.EpidemyData, arrival.Away);
        if (arrival.IsMoveIn) Sent.LoadFromStringList(arrival.Save.SentPackages);
        if (!arrival.IsVisit) Help.Begin();
        else if (House is { IsOpened: true, Epidemy: { Outbreak: true } epidemy } && arrival.Save.ID is { } host) _ = HostPackages.Show(epidemy, host);
    }

    public override IEnumerable<(RecordPart, Action<Save>)> Writes =>
    [
        (RecordPart.EpidemicCentre, save =>
        {
            save.EpidemyData = House?.SaveEpidemyDataToString() ?? save.EpidemyData;
            WriteOnVisit(save);
        }),
    ];

    public override void WriteOnVisit(Save save) => (save.OwedPackages, save.SentPackages) = (Help.SaveToStringList(), Sent.SaveToStringList());

    public override void WriteCard(PublicSaveModel card) => card.EpidemyHelp = Help.HasAnyHelpRequest;
}
