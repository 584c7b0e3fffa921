using Wendmoor.Platform.Plays;

namespace Wendmoor.Garden;

/// <summary>A garden behind the patio for herbs that no machine can make.</summary>
public sealed class MedicinalGarden : Feature
{
    SentGardenHelp? sent;

    public SentGardenHelp Sent => sent ??= new(this);

    /// <summary>The garden of the hospital on the screen. Null in the maternity ward, and as long as no hospital has been loaded.</summary>
    public Plantation? Garden => HospitalAreasMapController.HospitalMap?.Building<Plantation>();

    public override IEnumerable<(string, Func<SuperObject>)> Buildings =>
        [(nameof(Plantation), static () => new Plantation()), (nameof(PlantationShed), static () => new PlantationShed())];

    public override IEnumerable<Habit> Habits => [new GardenNeighbours()];

    public override IEnumerable<DailyTask.DailyTaskType> DailyTasks => Garden is { IsVisited: false, IsOpened: true }
        ? [DailyTask.DailyTaskType.UseShovels, DailyTask.DailyTaskType.HelpInMedicinalGardens, DailyTask.DailyTaskType.AskForHelp] : [];

    public override IEnumerable<Reminder> Reminders =>
        Garden?.Open.Where(static patch => patch.PatchState == EPatchState.producing).ToArray() is { Length: > 0 } growing
        ? [new(ReminderPlace.GardenReady, growing.Max(static patch => patch.GetTimeToEndProducing()), ReminderKind.Plantation)] : [];

    public override int WantedOf(MedicineRef goods) => goods is { type: MedicineType.Special, id: 3 } ? Garden?.GetFieldOnlyToExcavateAmount() ?? 0 : 0;

    public override void Enter(SceneObject scene)
    {
        BaseGameState.OnLevelUp += Grow;
        ShopFront.SellsShovels = true;
    }

    public override void Leave()
    {
        BaseGameState.OnLevelUp -= Grow;
        sent?.End();
    }

    void Grow()
    {
        if (!VisitingController.Visiting) Garden?.enableOnLevelUp();
    }

    public override void Teach(PlayVocabulary plays) => GardenPlays.Teach(plays, this);

    // The record ----------------------------------------------------------------------------------------------------------

    public override bool IsSeenByVisitors => true;

    public override void ReadLast(Arrival arrival)
    {
        Garden?.LoadFromStringList(arrival.Save.Plantation, arrival.Away, arrival.Save.ID, arrival.IsVisit);
        if (arrival.IsMoveIn) Sent.LoadFromStringList(arrival.Save.SentGardenHelp);
    }

    public override IEnumerable<(RecordPart, Action<Save>)> Writes =>
    [
        (RecordPart.Garden, save =>
        {
            save.Plantation = Garden?.SaveToStringList() ?? save.Plantation;
            WriteOnVisit(save);
        }),
    ];

    public override void WriteOnVisit(Save save) => save.SentGardenHelp = Sent.SaveToStringList();

    public override void EmulateTime(TimePassedObject away)
    {
        if (!VisitingController.Visiting) Garden?.EmulateTime(away);
    }

    public override void WriteCard(PublicSaveModel card) => card.PlantationHelp = GardenHelp.HaveHelpRequests;
}
