using Wendmoor.Art;

namespace Wendmoor.Wards;

/// <summary>Sample beds and patients, so that developers can look at the ward's popups without playing.</summary>
static class SampleCards
{
    public static IEnumerable<(string, Action<BaseUIController>)> All =>
    [
        ("patient", static hub => Open(hub, bedIndex: 0)),
        ("patient-ready", static hub => Open(hub, bedIndex: 1)),
        ("patient-crowded", static hub => Open(hub, bedIndex: 5)),
        ("bed-waits", static hub => Open(hub, bedIndex: 2)),
        ("bed-follows", static hub => Open(hub, bedIndex: 4)),
        ("all-beds", static hub =>
        {
            AddSampleBeds();
            hub.Popup<MainPatientCardPopUpController>().Open();
        }),
        ("info-diagnosis", static hub =>
        {
            AddSampleBeds();
            var room = GameData.Current.ObjectInfos.Find("Xray")!;
            Routines.Run(hub.Popup<InfoPopUp>().Open(room, room.InfoType));
        }),
        ("examination-queue", static hub => hub.Popup<QueuePopUpController>().Open(AllFeatures.Get<Ward>().DiagnosticQueues.Queues.First(), static () => { })),
    ];

    static void Open(BaseUIController hub, int bedIndex)
    {
        AddSampleBeds();
        hub.PatientCard.Open(AllFeatures.Get<Ward>().Beds.Beds[bedIndex]);
    }

    static void AddSampleBeds()
    {
        var ward = AllFeatures.Get<Ward>();
        if (!ward.Beds.IsAlive()) ward.Beds = new SceneObject("Beds").Add(new HospitalBedController());
        if (ward.Beds.Beds.Count == 0) ward.Beds.AddBedsToController([.. Enumerable.Range(0, 8).Select(MakeBed)]);
    }

    static HospitalBed MakeBed(int number)
    {
        var bed = new HospitalBed(ward: null, number);
        if (number == 2)
        {
            bed._BedStatus = HospitalBed.BedStatus.WaitForPatientSpawn;
            bed.TimeToNextSpawn = 754;
        }
        if (number is 2 or 4) return bed;
        bed._BedStatus = HospitalBed.BedStatus.OccupiedBed;
        bed.Patient = MakePatient(number);
        return bed;
    }

    static HospitalPatientAI MakePatient(int number)
    {
        var person = new SceneObject("Patient") { Active = false };
        var info = person.Add(new HospitalCharacterInfo());
        var ai = person.Add(new HospitalPatientAI());
        person.Add(new Person { Mood = Mood.Ill, Ailment = (Ailment)(number % 7) });
        info.Name = number % 2 == 0 ? "NAME_MALE_0_1" : "NAME_FEMALE_0_1";
        info.Surname = "SURNAME_0_0";
        info.Age = 34 + number;
        info.Likes = number * 3;
        info.Dislikes = number * 2;
        info.Sex = number % 2;
        info.WriteBiography(new LookIndices(Race: number % 3, Gender: number % 2, PersonType.Patient, Head: number, Body: 0, Legs: 0));
        // No patient has two illnesses of the same part of the body.
        var medicines = GameData.Current.Medicines.GetUnlocked(level: 30).Where(medicine => medicine.Disease is not null)
            .DistinctBy(static medicine => medicine.Disease!.DiseaseType).ToArray();
        info.SetRequiredMedicines([.. Enumerable.Range(0, number == 5 ? 5 : 1 + number % 4)
            .Select(i => KeyValuePair.Create(medicines[(number * 2 + i * 3) % medicines.Length], 1 + i))]);
        if (number == 1)
            foreach (var (medicine, amount) in info.requiredMedicines) Game.Instance.gameState()
                .AddResource(medicine.reference, amount, canExceedLimit: true, EconomySource.DebugCheats);
        return ai;
    }
}
