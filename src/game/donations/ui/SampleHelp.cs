namespace Wendmoor.Donations;

/// <summary>Shows the screens for help with patients in the developers' gallery, with made-up patients and friends.</summary>
static class SampleHelp
{
    public static IEnumerable<(string, Action<BaseUIController>)> All =>
    [
        ("give-medicines", static hub =>
        {
            var provider = AllFeatures.Get<TreatmentHelpFeature>().Provider;
            provider.SetSamplePatients([.. Enumerable.Range(0, 4).Select(CreatePatient)]);
            hub.Popup<TreatmentDonateUI>().Open(patient: null);
        }),
        ("tell-friends", static hub => hub.Popup<TreatmentSendPushesUI>().Open(CreateFriends(count: 9), static _ => { })),
        ("who-has-helped", static hub => hub.Popup<TreatmentHelpSummaryUI>().Open([.. CreateFriends(count: 3).Select(static (friend, i) =>
        {
            var helper = new TreatmentProviderInfo(friend.GetSaveID()!);
            helper.SetSave(friend.GetSave()!);
            foreach (var medicine in SampleMedicines.Skip(i * 2).Take(1 + i)) helper.AddProvidedMedicines(medicine, 1 + i);
            return helper;
        })])),
    ];

    static MedicineRef[] SampleMedicines =>
        [.. GameData.Current.Medicines.GetUnlocked(14).Where(static medicine => medicine.Disease is not null).Select(static medicine => medicine.reference)];

    static readonly string[] names =
        ["puddle-lane", "haus-siebenschlaefer", "otters-rest", "villa-morgenrot", "casa-limone", "willow-bend", "sonnenhang", "pebble-bay", "thistledown"];

    static List<IFollower> CreateFriends(int count) => [.. names.Take(count).Select(static (id, i) =>
    {
        var friend = new BaseUserModel(id);
        friend.SetSave(new PublicSaveModel
            { SaveID = id, Name = string.Join(' ', id.Split('-').Select(static word => char.ToUpperInvariant(word[0]) + word[1..])), Level = 9 + i });
        return friend;
    })];

    static (HospitalCharacterInfo, IReadOnlyList<RequestedMedicineInfo>) CreatePatient(int patientIndex)
    {
        var info = new SceneObject("Patient") { Active = false }.Add(new HospitalCharacterInfo());
        info.Name = patientIndex % 2 == 0 ? "NAME_FEMALE_0_1" : "NAME_MALE_0_1";
        info.Surname = "SURNAME_0_0";
        info.WriteBiography(new LookIndices(Race: patientIndex % 3, Gender: (patientIndex + 1) % 2, PersonType.Patient, Head: patientIndex + 2, Body: 0,
            Legs: 0));
        info.SetIDForHelp();
        var medicines = SampleMedicines;
        foreach (var medicine in medicines.Take(3)) Game.Instance.gameState().AddResource(medicine, 3, canExceedLimit: true, EconomySource.DebugCheats);
        return (info, [.. Enumerable.Range(0, 1 + (patientIndex + 2) % 4)
            .Select(i => new RequestedMedicineInfo(info.ID, medicines[(patientIndex + i) % medicines.Length], requestedAmount: 2 + i,
                donatedAmount: i == 1 || patientIndex == 1 ? 2 + i : i))]);
    }
}
