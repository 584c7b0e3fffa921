namespace Wendmoor.Clinics;

/// <summary>Patients from the street, the reception that sends them on, and the doctors who cure them.</summary>
sealed class Clinic : Feature
{
    public Reception Reception { get; private set; } = null!;

    /// <summary>The component that creates the clinic's patients and doctors.</summary>
    public ClinicAISpawner People { get; private set; } = null!;

    sealed record DoctorRooms(DoctorRoomInfo[] doctorRooms);

    public override IEnumerable<ShopRoomInfo> ForSale => Content.Read<DoctorRooms>("economy/doctor-rooms.json").doctorRooms;

    public override void Enter(SceneObject scene)
    {
        var creator = scene.Get<HospitalReferenceHolder>()!.PersonCreator;
        People = creator.Object.Add(new ClinicAISpawner(creator));
    }

    public override void Settle(HospitalAreasMapController map, Save? save)
    {
        Reception = new SceneObject("Reception", map.Object).Add<Reception>();
        Reception.Initialize(ReceptionPlaces.Read().position);
        Reception.SetLevel(Math.Max(save?.ReceptionLevel ?? 0, 0), false);
    }

    public override void Clear()
    {
        if (Reception.IsAlive()) Reception.IsoDestroy();
    }

    public override IEnumerable<DailyTask.DailyTaskType> DailyTasks => [DailyTask.DailyTaskType.CurePatientsForGivenDoctor];

    public override IEnumerable<Reminder> Reminders
    {
        get
        {
            DoctorRoom[] busy = [.. (AreaMapController.Map?.Placed ?? []).OfType<DoctorRoom>()
                .Where(static room => room.state == RotatableObject.State.working && room.IsCuring())];
            if (busy.Length == 0) yield break;
            var first = busy.MinBy(static room => room.GetTimeToEndCuringCurrentPatient())!;
            yield return new(ReminderPlace.PatientCured, first.GetTimeToEndCuringCurrentPatient(), ReminderKind.SingleCurePatient,
                Texts.Get(first.Kind.ShopTitle));
            yield return new(ReminderPlace.AllPatientsCured, busy.Max(static room => room.GetTimeToEndCuring()), ReminderKind.DoctorRoom);
        }
    }

    public override bool IsSeenByVisitors => true;
    public override void ReadLast(Arrival arrival) => People.LoadFromStringList(arrival.Save.OtherPatients);

    public override IEnumerable<(RecordPart, Action<Save>)> Writes =>
    [
        (RecordPart.Reception, save => (save.ReceptionLevel, save.ReceptionIsBusy) = (Reception.LevelToSave, false)),
        (RecordPart.OtherPatients, static save => save.OtherPatients = ClinicAISpawner.SaveToStringList()),
    ];
}

/// <summary>Properties that the clinic adds to the hospital's map and its services.</summary>
public static class ClinicExtensions
{
    extension(HospitalAreasMapController map)
    {
        public Reception reception => AllFeatures.Of<Clinic>().Reception;
    }

    extension(HospitalReferenceHolder services)
    {
        public ClinicAISpawner ClinicAI => AllFeatures.Of<Clinic>().People;
    }
}
