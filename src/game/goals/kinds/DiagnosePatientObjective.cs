namespace Wendmoor.Goals;

/// <summary>A goal to diagnose patients, either in a certain diagnostic room or in any.</summary>
sealed class DiagnosePatientObjective(ObjectivesSynchronizer list, DiagnosePatientType kind = DiagnosePatientType.AnyMachine) : Objective(list)
{
    static readonly Dictionary<DiseaseType, string> machineKeys = new()
    {
        [DiseaseType.Brain] = "MRI_SCANNER", [DiseaseType.Bone] = "X_RAY", [DiseaseType.Ear] = "ULTRASOUND_STATION",
        [DiseaseType.Lungs] = "LUNG_TESTING_STATION", [DiseaseType.Kidneys] = "LASER_SCANNER",
    };

    DiagnosePatientType kind = kind;
    DiseaseType diseaseType = DiseaseType.None;

    protected override void SubscribeToReports()
    {
        Subscribe(ObjectiveNotificationCenter.Instance.DiagnosePatientObjectiveUpdate, OnPatientDiagnosed);
        Subscribe(ObjectiveNotificationCenter.Instance.DiagnosePatientWithDiseaseObjectiveUpdate, OnPatientDiagnosed);
    }

    void OnPatientDiagnosed(ObjectiveEventArgs examined)
    {
        if (kind == DiagnosePatientType.AnyMachine) UpdateObjective(examined.amount);
    }

    void OnPatientDiagnosed(ObjectiveDiagnosePatientWithDiseaseEventArgs examined)
    {
        if (kind == DiagnosePatientType.SingleMachine && examined.diseaseType == diseaseType) UpdateObjective(examined.amount);
    }

    protected override int? PickParametersAndAmount()
    {
        var unlocked = GameData.Current.Medicines.GetUnlocked(Level)
            .Select(static medicine => medicine.Disease?.DiseaseType ?? DiseaseType.None).Where(machineKeys.ContainsKey).Distinct().ToList();
        if (unlocked.Count == 0) return null;
        if (kind == DiagnosePatientType.SingleMachine) diseaseType = unlocked[BaseGameState.RandomNumber(unlocked.Count)];
        return AlgorithmHolder.GetObjectiveProgressForDiagnosePatient(GoalList.ObjectivesCounter, kind);
    }

    string MachineName => machineKeys.TryGetValue(diseaseType, out var name) ? Texts.Get($"SHOP_TITELS/{name}") : "";

    public override string GetDescription() =>
        kind == DiagnosePatientType.SingleMachine ? Texts.Get("LEVEL_GOAL_SYSTEM/TO_DO_DIAGNOSE_IN_GIVEN", MachineName)
            : Texts.Get("LEVEL_GOAL_SYSTEM/TO_DO_DIAGNOSE_IN_ANY");

    public override string GetInfoDescription() => kind == DiagnosePatientType.SingleMachine
        ? Texts.Get("LEVEL_GOAL_SYSTEM/TO_DO_INFO_DIAGNOSE_IN_GIVEN", ProgressObjective, MachineName)
            : Texts.Get("LEVEL_GOAL_SYSTEM/TO_DO_INFO_DIAGNOSE_IN_ANY", ProgressObjective);

    protected override IEnumerable<object?> Parameters => [kind, diseaseType];

    protected override bool TryReadParameters(string[] parameters) =>
        SaveText.TryParse(parameters.FirstOrDefault(), out kind)
            && (kind == DiagnosePatientType.AnyMachine || SaveText.TryParse(parameters.ElementAtOrDefault(1), out diseaseType)
            && machineKeys.ContainsKey(diseaseType));
}
