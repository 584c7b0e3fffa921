namespace Wendmoor.Progress;

/// <summary>Feeds the level goals. Counts nothing while another player's hospital is shown.</summary>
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

    public sealed class Notifier<T>() : ProgressNotifier<T>(countsWhileVisiting: false) where T : BaseNotificationEventArgs
    {
        public event Action? GoalsUpdate;

        public void InvokeUpdate() => Listeners.Tell(GoalsUpdate);
    }
}
