using Wendmoor.Platform.Plays;

namespace Wendmoor.Garden;

/// <summary>The garden behind the patio, where the player grows herbs that no machine can make.</summary>
public sealed class MedicinalGarden : Feature
{
    SentGardenHelp? sentHelp;

    public SentGardenHelp SentHelp => sentHelp ??= new(this);

    /// <summary>The garden on the map; null if there is none, as in the maternity ward.</summary>
    public Plantation? Garden => HospitalAreasMapController.HospitalMap?.GetBuilding<Plantation>();

    public override IEnumerable<(string, Func<SuperObject>)> Buildings =>
        [(nameof(Plantation), static () => new Plantation()), (nameof(PlantationShed), static () => new PlantationShed())];

    public override IEnumerable<NeighbourActivity> NeighbourActivities => [new NeighbourGardenHelp()];

    public override IEnumerable<DailyTask.DailyTaskType> DailyTasks => Garden is { IsVisited: false, IsOpened: true }
        ? [DailyTask.DailyTaskType.UseShovels, DailyTask.DailyTaskType.HelpInMedicinalGardens, DailyTask.DailyTaskType.AskForHelp] : [];

    public override IEnumerable<Reminder> Reminders =>
        Garden?.OpenPatches.Where(static patch => patch.PatchState == EPatchState.producing).ToArray() is { Length: > 0 } growingPatches
        ? [new(ReminderPriority.GardenReady, growingPatches.Max(static patch => patch.GetTimeToEndProducing()), ReminderKind.Plantation)] : [];

    public override int GetNeededAmount(MedicineRef goods) => goods is { type: MedicineType.Special, id: 3 } ? Garden?.GetFieldOnlyToExcavateAmount() ?? 0 : 0;

    public override void EnterScene(SceneObject scene)
    {
        BaseGameState.OnLevelUp += OnLevelUp;
        ShopFront.SellsShovels = true;
    }

    public override void LeaveScene()
    {
        BaseGameState.OnLevelUp -= OnLevelUp;
        sentHelp?.StopChecks();
    }

    void OnLevelUp()
    {
        if (!VisitingController.Visiting) Garden?.enableOnLevelUp();
    }

    public override void AddPlayCommands(PlayVocabulary plays) => GardenPlayCommands.AddTo(plays, this);

    // The record ----------------------------------------------------------------------------------------------------------

    public override bool IsSeenByVisitors => true;

    public override void ReadAfterRooms(LoadContext context)
    {
        Garden?.LoadFromStringList(context.Save.Plantation, context.TimeAway, context.Save.ID, context.IsVisit);
        if (context.IsFullLoad) SentHelp.LoadFromStringList(context.Save.SentGardenHelp);
    }

    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters =>
    [
        (RecordPart.Garden, save =>
        {
            save.Plantation = Garden?.SaveToStringList() ?? save.Plantation;
            WriteDataChangedByVisits(save);
        }),
    ];

    public override void WriteDataChangedByVisits(Save save) => save.SentGardenHelp = SentHelp.SaveToStringList();

    public override void EmulateTime(TimePassedObject timeAway)
    {
        if (!VisitingController.Visiting) Garden?.EmulateTime(timeAway);
    }

    public override void WritePublicSave(PublicSaveModel publicSave) => publicSave.PlantationHelp = GardenHelp.HaveHelpRequests;
}
