using Wendmoor.Clinics;
using Wendmoor.TutorialSystem;
using static Wendmoor.Map.RotatableObject;
using static Wendmoor.TutorialChain.Condition;

namespace Wendmoor.TutorialChain;

// The listener for steps about a particular patient, who is defined by the step's "pointer" in the script.
public sealed partial class NotificationListener
{
    static ArrowOnMapSettings? ArrowOnMap => Chain.GetCurrentStepData().ArrowOnMap;

    /// <summary>
    /// Waits until the patient whom the step is about has appeared, points at them, and then shows the step. The step is skipped if the player
    /// already has the doctor's room that this patient needs.
    /// </summary>
    [WaitsFor(SetTutorialArrow)]
    public void SubscribeTutorialArrowSetNotification()
    {
        Listen(Events.TutorialArrowSet, PointAndConfirm, static _ => TutorialStatus.ShowTutorials);
        StartRoutine(WaitForTarget());
    }

    IEnumerator<float> WaitForTarget()
    {
        var tag = CurrentStepTag;
        while (CurrentStepTag == tag && !Chain.ConditionFulified)
        {
            if (TutorialStatus.ShowTutorials && HasRequiredDoctorRoom)
            {
                Unsubscribe(nameof(SubscribeTutorialArrowSetNotification));
                GoToNextStep();
                yield break;
            }
            if (ArrowOnMap is null or { Target: TargetType.RotatableObject or TargetType.PositionOnMap })
                Events.TutorialArrowSet.Invoke(new TutorialArrowSetEventArgs(Chain.FindObjectForStep(), message: null));
            else if (FindPatient(ArrowOnMap) is { } patient) Events.TutorialArrowSet.Invoke(new TutorialArrowSetEventArgs(patient, message: null));
            yield return Routines.Seconds(1);
        }
    }

    static bool HasRequiredDoctorRoom => ArrowOnMap is { Target: TargetType.PatientDisease } && Chain.FindObjectForStep() is { state: not State.fresh };

    internal static SceneObject? FindPatient(ArrowOnMapSettings pointer) => pointer.Target switch
    {
        TargetType.PatientDisease =>
            ClinicPatientAI.Patients.Find(patient => (patient.sprites as ClinicCharacterInfo)?.clinicDisease.id == pointer.PatientDiseaseID)?.Object,
        _ => FindBed(pointer.Target)?.Patient?.Object,
    };

    static void PointAndConfirm(TutorialArrowSetEventArgs args)
    {
        if (args.gObj is { } patient)
        {
            PointAt(patient, isPatient: true);
            // The camera doesn't move to patients who want to see a doctor, because they may be somewhere else by the time it arrives.
            if (ArrowOnMap?.Target != TargetType.PatientDisease) MoveCamera(patient.WorldPosition);
        }
        else Ui.ShowIndictator(args.rObj);
        ConfirmAndShowStep();
    }
}
