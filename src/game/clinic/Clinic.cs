namespace Wendmoor.Clinics;

/// <summary>The clinic, in which doctors treat patients who come from the street.</summary>
sealed class Clinic : Feature
{
    public Reception Reception { get; private set; } = null!;

    public ClinicAISpawner PatientSpawner { get; private set; } = null!;

    sealed record DoctorRooms(DoctorRoomInfo[] doctorRooms);

    public override IEnumerable<ShopRoomInfo> DrawerItems => Content.Read<DoctorRooms>("economy/doctor-rooms.json").doctorRooms;

    public override void EnterScene(SceneObject scene)
    {
        var creator = scene.Get<HospitalReferenceHolder>()!.PersonCreator;
        PatientSpawner = creator.Object.Add(new ClinicAISpawner(creator));
    }

    public override void SetUpSite(HospitalAreasMapController map, Save? save)
    {
        Reception = new SceneObject("Reception", map.Object).Add<Reception>();
        Reception.Initialize(ReceptionLayout.Read().position);
        Reception.SetLevel(Math.Max(save?.ReceptionLevel ?? 0, 0), showParticles: false);
    }

    public override void LeaveHospital()
    {
        if (Reception.IsAlive()) Reception.IsoDestroy();
    }

    public override IEnumerable<DailyTask.DailyTaskType> DailyTasks => [DailyTask.DailyTaskType.CurePatientsForGivenDoctor];

    public override IEnumerable<Reminder> Reminders
    {
        get
        {
            DoctorRoom[] busyRooms = [.. (AreaMapController.Map?.AllObjects ?? []).OfType<DoctorRoom>()
                .Where(static room => room.state == RotatableObject.State.working && room.IsCuring())];
            if (busyRooms.Length == 0) yield break;
            var nextToFinish = busyRooms.MinBy(static room => room.GetTimeToEndCuringCurrentPatient())!;
            yield return new(ReminderPriority.PatientCured, nextToFinish.GetTimeToEndCuringCurrentPatient(), ReminderKind.SingleCurePatient,
                Texts.Get(nextToFinish.Kind.ShopTitle));
            yield return new(ReminderPriority.AllPatientsCured, busyRooms.Max(static room => room.GetTimeToEndCuring()), ReminderKind.DoctorRoom);
        }
    }

    public override bool IsSeenByVisitors => true;
    public override void ReadAfterRooms(LoadContext context) => PatientSpawner.LoadFromStringList(context.Save.OtherPatients);

    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters =>
    [
        (RecordPart.Reception, save =>
        {
            save.ReceptionLevel = Reception.LevelToSave;
            save.ReceptionIsBusy = false;
        }),
        (RecordPart.OtherPatients, static save => save.OtherPatients = ClinicAISpawner.SaveToStringList()),
    ];
}

public static class ClinicExtensions
{
    extension(HospitalAreasMapController map)
    {
        public Reception reception => AllFeatures.Get<Clinic>().Reception;
    }

    extension(HospitalReferenceHolder services)
    {
        public ClinicAISpawner ClinicAI => AllFeatures.Get<Clinic>().PatientSpawner;
    }
}
