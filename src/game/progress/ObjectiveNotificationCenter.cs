namespace Wendmoor.Progress;

/// <summary>Notifies the level goals of what players do. Nothing counts during a visit to another player's hospital.</summary>
public sealed class ObjectiveNotificationCenter
{
    static readonly PerRun<ObjectiveNotificationCenter> current = new(() => new());

    public static ObjectiveNotificationCenter Instance => current.Value;

    public readonly Notifier<ObjectiveEventArgs> DefaultObjectiveUpdate = new();
    public readonly Notifier<ObjectiveRotatableEventArgs> RotatableBuildObjectiveUpdate = new();
    public readonly Notifier<ObjectiveRotatableEventArgs> RenovateSpecialObjectiveUpdate = new();
    public readonly Notifier<ObjectiveExpandAreaEventArgs> ExpandAreaObjectiveUpdate = new();
    public readonly Notifier<ObjectiveDoctorPatientEventArgs> DoctorPatientObjectiveUpdate = new();
    public readonly Notifier<ObjectiveHospitalPatientWithDiseaseEventArgs> HospitalPatientWithDiseaseObjectiveUpdate = new();
    public readonly Notifier<ObjectiveHospitalPatientWithInfoEventArgs> HospitalPatientWithInfoObjectiveUpdate = new();
    public readonly Notifier<ObjectiveEventArgs> DiagnosePatientObjectiveUpdate = new();
    public readonly Notifier<ObjectiveDiagnosePatientWithDiseaseEventArgs> DiagnosePatientWithDiseaseObjectiveUpdate = new();
    public readonly Notifier<ObjectiveEventArgs> LevelUpObjectiveUpdate = new();
    public readonly Notifier<ObjectiveTreatmentHelpRequestEventArgs> TreatmentHelpRequestObjectiveUpdate = new();

    internal void Handle(ProgressEvent progressEvent)
    {
        switch (progressEvent)
        {
            case PatientCuredInBed { Patient: var patient }:
                HospitalPatientWithInfoObjectiveUpdate.Invoke(new(amount: 1, patient.BloodType, patient.Sex, patient.IsVIP));
                ReportDiseases(patient);
                break;
            case PatientCuredByDoctor cured:
                DoctorPatientObjectiveUpdate.Invoke(new(amount: 1, cured.Room, cured.IsChild));
                if (cured.Disease is { } disease) HospitalPatientWithDiseaseObjectiveUpdate.Invoke(new(amount: 1, disease, needPlantToCure: false));
                break;
            case PatientDiagnosed { Disease: var illness }:
                DiagnosePatientObjectiveUpdate.Invoke(new(amount: 1));
                DiagnosePatientWithDiseaseObjectiveUpdate.Invoke(new(amount: 1, illness));
                break;
            case ObjectBuilt { IsRenovation: true } built: RenovateSpecialObjectiveUpdate.Invoke(new(amount: 1, built.Tag, built.Stage)); break;
            case ObjectBuilt built: RotatableBuildObjectiveUpdate.Invoke(new(amount: 1, built.Tag, built.Stage)); break;
            case AreaExpanded { Area: var area }: ExpandAreaObjectiveUpdate.Invoke(new(amount: 1, area)); break;
            case LevelReached: LevelUpObjectiveUpdate.Invoke(new(amount: 1)); break;
        }
    }

    // Reports a cured patient's diseases, once for each type of disease. Only one of them can count as cured with a plant.
    void ReportDiseases(HospitalCharacterInfo patient)
    {
        var hasPlant = false;
        foreach (var medicine in patient.requiredMedicines.Select(static need => need.Key).DistinctBy(static medicine => medicine.Disease?.DiseaseType))
        {
            if (medicine.Disease is not { } disease) continue;
            var isFirstPlant = !hasPlant && medicine.reference.type == MedicineType.BasePlant;
            hasPlant |= isFirstPlant;
            HospitalPatientWithDiseaseObjectiveUpdate.Invoke(new(amount: 1, disease.DiseaseType, isFirstPlant));
        }
    }

    public sealed class Notifier<T>() : ProgressNotifier<T>(countsWhileVisiting: false) where T : BaseNotificationEventArgs
    {
        public event Action? GoalsUpdate;

        public void InvokeUpdate() => Listeners.Notify(GoalsUpdate);
    }
}
