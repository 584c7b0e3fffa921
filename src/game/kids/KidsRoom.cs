namespace Wendmoor.Kids;

/// <summary>The playground and its children. Some of them come to play, and others to see a doctor.</summary>
sealed class KidsRoom : Feature
{
    /// <summary>The playground of the hospital that is shown, or null if no hospital is shown.</summary>
    public Playground? House => HospitalAreasMapController.HospitalMap?.Building<Playground>();

    static ChildrenForDoctors? Doctors => ReferenceHolder.GetHospital()?.Children;

    public override IEnumerable<(string, Func<SuperObject>)> Buildings => [(nameof(Playground), static () => new Playground())];
    public override IEnumerable<(string, Action<BaseUIController>)> Screens => [("children", static hub => hub.Popup<ChildrenPopUpController>().Show())];

    public override void Enter(SceneObject scene)
    {
        if (Doctors is { } doctors) doctors.LoadKid = ChildPatientAI.Load;
    }

    public override void Clear()
    {
        if (Doctors is { } doctors) doctors.SpawnKid = null;
    }

    public override IEnumerable<DailyTask.DailyTaskType> DailyTasks => House is { } house && house.CanGetKids() ? [DailyTask.DailyTaskType.CureChildern] : [];

    public override IEnumerable<Reminder> Reminders => House?.Finished is { } finished ? [new(ReminderPlace.Playground, finished)] : [];

    public override bool IsSeenByVisitors => true;

    public override void ReadLast(Arrival arrival)
    {
        if (House is not { } house) return;
        house.LoadFromString(arrival.Save.PlayHouse, arrival.Away);
        // The level is saved separately, so it shows that the playground was open even if the rest of its save is damaged.
        if (arrival.Save.PlaygroundLevel > 0 && !house.CanGetKids())
        {
            house.ExternalHouseState = EExternalHouseState.enabled;
            house.SetLevel(1, false);
        }
    }

    public override IEnumerable<(RecordPart, Action<Save>)> Writes =>
    [
        (RecordPart.PlaygroundLevel, save =>
            save.PlaygroundLevel = House is { } house ? Checkers.CheckedAmount(house.actualLevel, -1, 1, "Playground level") : save.PlaygroundLevel),
        (RecordPart.Playground, save => save.PlayHouse = House?.SaveToString() ?? save.PlayHouse),
    ];
}
