namespace Wendmoor.Goals;

/// <summary>
/// A goal to cure patients in beds, either any or only certain ones, such as women, VIPs or patients with a certain type of disease. Goals for a
/// type of disease also count some of the patients who are cured by doctors.
/// </summary>
sealed class CurePatientHospitalRoomObjective(ObjectivesSynchronizer list, HospitalPatientType kind = HospitalPatientType.AnyPatient) : Objective(list)
{
    const int MaxIllnessesWithRepeats = 3, CommonInterval = 3, RareInterval = 5;

    // The names of the organs in text keys, indexed by disease type. The remaining disease types don't belong to an organ.
    static readonly string[] organKeys = ["HEAD", "BRAIN", "NOSE", "LIPS", "THROAT", "SKIN", "HANDS", "HEART", "TUMMY", "BONES", "FEET", "EARS",
        "EYES", "LUNGS", "KIDNEYS"];

    HospitalPatientType kind = kind;

    public HospitalPatientType Kind => kind;

    DiseaseType diseaseType;
    BloodType bloodType;
    int sex;

    protected override void SubscribeToReports()
    {
        Subscribe(ObjectiveNotificationCenter.Instance.HospitalPatientWithInfoObjectiveUpdate, OnPatientCured);
        Subscribe(ObjectiveNotificationCenter.Instance.HospitalPatientWithDiseaseObjectiveUpdate, OnPatientCured);
    }

    void OnPatientCured(ObjectiveHospitalPatientWithInfoEventArgs cured)
    {
        if (kind switch
        {
            HospitalPatientType.AnyPatient => true,
            HospitalPatientType.RandomGender => cured.sex == sex,
            HospitalPatientType.VIP => cured.isVip,
            HospitalPatientType.RandomBloodType => cured.bloodType == bloodType,
            _ => false,
        }) UpdateObjective(cured.amount);
    }

    void OnPatientCured(ObjectiveHospitalPatientWithDiseaseEventArgs cured)
    {
        if (kind switch
        {
            HospitalPatientType.RandomDisease => cured.diseaseType == diseaseType,
            HospitalPatientType.Bacteria => cured.diseaseType == DiseaseType.Bacteria,
            HospitalPatientType.Plant => cured.needPlantToCure,
            _ => false,
        }) UpdateObjective(cured.amount);
    }

    /// <summary>The medicines that patients in bed may need at the player's level.</summary>
    static IEnumerable<MedicineDatabaseEntry> PossibleMedicines =>
        GameData.Current.Medicines.GetUnlocked(Level).Where(static medicine => medicine.Disease is not null);

    protected override int? PickParametersAndAmount() =>
        TryPickPatients() ? AlgorithmHolder.GetObjectiveProgressForCurePatientInHospitalRoom(GoalList.ObjectivesCounter, kind) : null;

    bool TryPickPatients()
    {
        switch (kind)
        {
            case HospitalPatientType.RandomDisease:
                var illnesses = PossibleMedicines.Select(static medicine => medicine.Disease!.DiseaseType)
                    .Where(static type => type != DiseaseType.Head && (int)type < organKeys.Length).Distinct().Select(static type => type.ToString());
                return GoalList.PickAvoidingRepeats(ObjectiveGeneratorDataType.CurePatientHospitalRoomWithDisease, [.. illnesses],
                    MaxIllnessesWithRepeats) is { } illness
                    && SaveText.TryParse(illness, out diseaseType);
            case HospitalPatientType.RandomGender:
                sex = BaseGameState.RandomNumber(0, 100) > 50 ? (int)GenderTypes.Woman : (int)GenderTypes.Man;
                return GoalList.CanAppearNow(ObjectiveGeneratorDataType.CurePatientHospitalRoomWithGender, CommonInterval);
            case HospitalPatientType.RandomBloodType:
                bloodType = PickBloodType();
                return GoalList.CanAppearNow(ObjectiveGeneratorDataType.CurePatientHospitalRoomWithBloodType, CommonInterval);
            case HospitalPatientType.Bacteria:
                return PossibleMedicines.Any(static medicine => medicine.Disease!.DiseaseType == DiseaseType.Bacteria)
                    && GoalList.CanAppearNow(ObjectiveGeneratorDataType.CurePatientHospitalRoomWithBacteria, CommonInterval);
            case HospitalPatientType.Plant:
                return PossibleMedicines.Any(static medicine => medicine.reference.type == MedicineType.BasePlant);
            case HospitalPatientType.VIP:
                return Level >= ExternalRoomInfo.Of(ExternalRoomType.VIPRoom).UnlockLvl
                && GoalList.CanAppearNow(ObjectiveGeneratorDataType.CureVIP, RareInterval);
            default: return true;
        }
    }

    /// <summary>Picks common blood types more often than rare ones.</summary>
    static BloodType PickBloodType() => BaseGameState.RandomNumber(0, 100) switch
    {
        <= 41 => BloodType.Op,
        <= 73 => BloodType.Ap,
        <= 88 => BloodType.Bp,
        <= 93 => BloodType.ABp,
        <= 96 => BloodType.Om,
        <= 98 => BloodType.Am,
        _ => BloodType.Bm,
    };

    // Texts ---------------------------------------------------------------------------------------------------------------

    /// <summary>The last part of the goal's text keys, and the words to insert into its texts, such as an organ or a blood type.</summary>
    (string Key, string InsertedText) TextParts => kind switch
    {
        HospitalPatientType.RandomDisease => ("CURE_ORGAN", (int)diseaseType < organKeys.Length ? Texts.Get($"SICKNESS/{organKeys[(int)diseaseType]}") : ""),
        HospitalPatientType.RandomGender => ("CURE_SEX", Texts.Get(sex == (int)GenderTypes.Woman ? "LEVEL_GOAL_SYSTEM/WOMEN" : "LEVEL_GOAL_SYSTEM/MEN")),
        HospitalPatientType.Bacteria => ("CURE_BACTERIA", ""),
        HospitalPatientType.Plant => ("CURE_PLANT", ""),
        HospitalPatientType.VIP => ("CURE_VIP", ""),
        _ => ("CURE_BLOODTYPE", BaseCharacterInfo.GetBloodTypeString(bloodType)),
    };

    public override string GetDescription() => kind == HospitalPatientType.AnyPatient ? Texts.Get("LEVEL_GOAL_SYSTEM/LEVEL_BONUS_GOAL_2")
        : Texts.Get($"LEVEL_GOAL_SYSTEM/TO_DO_{TextParts.Key}", TextParts.InsertedText);

    public override string GetInfoDescription() =>
        kind == HospitalPatientType.AnyPatient ? Texts.Get("LEVEL_GOAL_SYSTEM/LEVEL_BONUS_GOAL_2")
            : Texts.Get($"LEVEL_GOAL_SYSTEM/TO_DO_INFO_{TextParts.Key}", ProgressObjective, TextParts.InsertedText);

    public override string GetObjectiveNameForAnalitics() => base.GetObjectiveNameForAnalitics() + diseaseType;

    protected override IEnumerable<object?> Parameters => kind switch
    {
        HospitalPatientType.RandomDisease => [kind, diseaseType],
        HospitalPatientType.RandomGender => [kind, Checkers.CheckedAmount(sex, 0, 1, "Objective gender: ")],
        HospitalPatientType.RandomBloodType => [kind, bloodType],
        _ => [kind],
    };

    protected override bool TryReadParameters(string[] parameters) => SaveText.TryParse(parameters.FirstOrDefault(), out kind) && kind switch
    {
        HospitalPatientType.RandomDisease => SaveText.TryParse(parameters.ElementAtOrDefault(1), out diseaseType),
        HospitalPatientType.RandomGender => SaveText.TryParse(parameters.ElementAtOrDefault(1), out sex) && sex is 0 or 1,
        HospitalPatientType.RandomBloodType => SaveText.TryParse(parameters.ElementAtOrDefault(1), out bloodType),
        _ => true,
    };
}
