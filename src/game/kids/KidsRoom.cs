namespace Wendmoor.Kids;

/// <summary>The playground and its children. Some of them come to play, and others to see a doctor.</summary>
sealed class KidsRoom : Feature
{
    /// <summary>The playground on the current map; null if there is none.</summary>
    public Playground? CurrentPlayground => HospitalAreasMapController.HospitalMap?.GetBuilding<Playground>();

    static ChildPatientFactory? ChildFactory => ReferenceHolder.GetHospital()?.Children;

    public override IEnumerable<(string, Func<SuperObject>)> Buildings => [(nameof(Playground), static () => new Playground())];
    public override IEnumerable<(string, Action<BaseUIController>)> Screens => [("children", static hub => hub.Popup<ChildrenPopUpController>().Show())];

    public override void EnterScene(SceneObject scene)
    {
        if (ChildFactory is { } factory) factory.LoadKid = ChildPatientAI.Load;
    }

    public override void LeaveHospital()
    {
        if (ChildFactory is { } factory) factory.SpawnKid = null;
    }

    public override IEnumerable<DailyTask.DailyTaskType> DailyTasks =>
        CurrentPlayground is { } playground && playground.CanGetKids() ? [DailyTask.DailyTaskType.CureChildern] : [];

    public override IEnumerable<Reminder> Reminders =>
        CurrentPlayground?.FinishedNotification is { } finished ? [new(ReminderPriority.Playground, finished)] : [];

    public override bool IsSeenByVisitors => true;

    public override void ReadAfterRooms(LoadContext context)
    {
        if (CurrentPlayground is not { } playground) return;
        playground.LoadFromString(context.Save.PlayHouse, context.TimeAway);
        // The level is saved separately, so it shows that the playground was open even if the rest of its save is damaged.
        if (context.Save.PlaygroundLevel > 0 && !playground.CanGetKids())
        {
            playground.ExternalHouseState = EExternalHouseState.enabled;
            playground.SetLevel(1, showParticles: false);
        }
    }

    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters =>
    [
        (RecordPart.PlaygroundLevel, save =>
            save.PlaygroundLevel = CurrentPlayground is { } playground ? Checkers.CheckedAmount(playground.actualLevel, -1, 1, "Playground level") : save.PlaygroundLevel),
        (RecordPart.Playground, save => save.PlayHouse = CurrentPlayground?.SaveToString() ?? save.PlayHouse),
    ];
}
