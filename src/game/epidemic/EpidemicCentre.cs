using Wendmoor.Platform.Plays;

namespace Wendmoor.Epidemic;

/// <summary>A station that sends boxes of medicines to places in need. Friends can help to pack the boxes.</summary>
public sealed class EpidemicCentre : Feature
{
    const int ReminderMinutes = 180;

    PackageHelp? packageHelp;
    SentPackages? sentPackages;

    public PackageHelp PackageHelp => packageHelp ??= new();
    public SentPackages SentPackages => sentPackages ??= new(this);

    /// <summary>The epidemic centre of the hospital on the screen. During a visit, it belongs to another player.</summary>
    public EpidemyObjectController? Building => HospitalAreasMapController.HospitalMap?.GetBuilding<EpidemyObjectController>();

    public override IEnumerable<(string, Func<SuperObject>)> Buildings =>
        [(nameof(EpidemyObjectController), static () => new EpidemyObjectController()), (nameof(EpidemyHelicopter), static () => new EpidemyHelicopter())];

    public override IEnumerable<DailyTask.DailyTaskType> DailyTasks => Building is { IsOpened: true }
        ? [DailyTask.DailyTaskType.HelpWithAntiEpidemicCentres, DailyTask.DailyTaskType.CompleteAntiEpidemicBoxes, DailyTask.DailyTaskType.AskForHelp] : [];

    public override IEnumerable<Reminder> Reminders
    {
        get
        {
            if (Building is not { } building || VisitingController.Visiting) yield break;
            if (building.FinishedNotification is { } finished) yield return new(ReminderPriority.EpidemicCentre, finished);
            if (building.IsOpened && building.Epidemy.GetDurationToEpidemyOutbreakEndWithOffsetInMinutes(ReminderMinutes) is > 0 and var seconds)
                yield return new(ReminderPriority.EpidemicEnds, seconds, ReminderKind.EpidemyEndSoon);
        }
    }

    public override IEnumerable<(string, Action<BaseUIController>)> Screens =>
    [
        ("outbreak", static hub => hub.Popup<EpidemyOnPopUpController>().Open(Epidemy.CreateSample(isOutbreak: true))),
        ("outbreak-box", static hub =>
        {
            var popup = hub.Popup<EpidemyOnPopUpController>();
            popup.Open(Epidemy.CreateSample(isOutbreak: true));
            popup.SelectSampleBox();
        }),
        ("outbreak-next", static hub => hub.Popup<EpidemyOffPopUpController>().Open(Epidemy.CreateSample(isOutbreak: false))),
    ];

    public override IEnumerable<NeighbourActivity> NeighbourActivities => [new NeighbourPackageHelp()];

    public override void AddPlayCommands(PlayVocabulary plays) => EpidemicPlayCommands.AddTo(plays, this);

    public override void LeaveScene()
    {
        packageHelp?.StopChecks();
        sentPackages?.StopChecks();
    }

    // The record ----------------------------------------------------------------------------------------------------------

    public override bool IsSeenByVisitors => true;

    public override void ReadAfterRooms(LoadContext context)
    {
        PackageHelp.StopChecks();
        if (context.IsFullLoad) PackageHelp.LoadFromStringList(context.Save.OwedPackages);
        Building?.LoadEpidemyDataFromString(context.Save.EpidemyData, context.TimeAway);
        if (context.IsFullLoad) SentPackages.LoadFromStringList(context.Save.SentPackages);
        if (!context.IsVisit) PackageHelp.StartChecks();
        else if (Building is { IsOpened: true, Epidemy: { Outbreak: true } epidemy } && context.Save.ID is { } hostID)
        {
            _ = HostPackages.UpdateRequests(epidemy, hostID);
        }
    }

    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters =>
    [
        (RecordPart.EpidemicCentre, save =>
        {
            save.EpidemyData = Building?.SaveEpidemyDataToString() ?? save.EpidemyData;
            WriteDataChangedByVisits(save);
        }),
    ];

    public override void WriteDataChangedByVisits(Save save)
    {
        save.OwedPackages = PackageHelp.SaveToStringList();
        save.SentPackages = SentPackages.SaveToStringList();
    }

    public override void WritePublicSave(PublicSaveModel publicSave) => publicSave.EpidemyHelp = PackageHelp.HasAnyHelpRequest;
}
