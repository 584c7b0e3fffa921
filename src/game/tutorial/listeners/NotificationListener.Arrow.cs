using System.Numerics;
using Wendmoor.Clinics;
using Wendmoor.Kids;
using static Wendmoor.Map.RotatableObject;
using static Wendmoor.TutorialChain.Condition;

namespace Wendmoor.TutorialChain;

// The hand over what a step is about, for steps that wait until there is something to point at.
public sealed partial class NotificationListener
{
    const int Yellow = 1, Green = 2;

    /// <summary>Points at what the step is about, as soon as that is there; then the step is shown.</summary>
    [WaitsFor(SetTutorialArrow)]
    public void SubscribeTutorialArrowSetNotification()
    {
        Await(Events.TutorialArrowSet, static _ => { }, PointAndConfirm);
        Run(Look());
    }

    static IEnumerator<float> Look()
    {
        var tag = Tag;
        while (Tag == tag && !Chain.ConditionFulified)
        {
            var thing = tag switch
            {
                StepTag.diagnose_open_patient_card => ToBeExamined,
                StepTag.bacteria_george_2 => TakenBeds.FirstOrDefault(static bed => bed.Info is { HasBacteria: true, IsVIP: false })?.Patient?.Object,
                StepTag.patient_card_open => TakenBeds.FirstOrDefault()?.Patient?.Object,
                StepTag.vip_speedup_1 => VipSystem?.Object,
                _ => null,
            };
            if (thing is not null) Events.TutorialArrowSet.Invoke(new TutorialArrowSetEventArgs(thing, null));
            else if (tag is not (StepTag.diagnose_open_patient_card or StepTag.bacteria_george_2 or StepTag.patient_card_open or StepTag.vip_speedup_1))
                Events.TutorialArrowSet.Invoke(new TutorialArrowSetEventArgs(Chain.FindObjectForStep(), null));
            yield return Routines.Seconds(1);
        }
    }

    /// <summary>Whether there is something to point at; else it waits on.</summary>
    bool PointAndConfirm(TutorialArrowSetEventArgs args)
    {
        if (!Guides.ShowTutorials) return false;
        var newDoctor = Tag switch { StepTag.first_yellow_patient_popup_open => ("YellowDoc", Yellow), StepTag.first_green_patient_popup_open => ("GreenDoc", Green), _ => default((string, int)?) };
        if (newDoctor is var (room, disease))
        {
            // It came before anybody asked for it.
            if (Standing(room) is { state: not State.fresh })
            {
                Forget(nameof(SubscribeTutorialArrowSetNotification));
                Advance();
                return false;
            }
            if (ClinicPatientAI.Patients.Find(patient => (patient.sprites as ClinicCharacterInfo)?.clinicDisease.id == disease) is not { } first) return false;
            PointAt(first.Object, isPatient: true);
        }
        else if (Chain.GetCurrentStepData().NotificationType == NotificationType.KidsUIOpen || Tag == StepTag.kids_arrow) PointAt(Playground.Current?.Object, isKidsArea: true);
        else if (Chain.GetCurrentStepData().TargetMachineTag == "Reception")
        {
            Map.reception.SetClickable(true);
            PointAt(Map.reception.Object);
        }
        else if (args.gObj is { } somebody)
        {
            PointAt(somebody, isPatient: true);
            Glide(somebody.WorldPosition);
        }
        else if (PlaceOf(Tag) is { } place) PointAt(place);
        else Ui.ShowIndictator(args.rObj);
        Forget(nameof(SubscribeTutorialArrowSetNotification));
        ConfirmAndSet();
        return false;
    }

    /// <summary>What stands there is no thing of the player's.</summary>
    static Vector3? PlaceOf(StepTag tag) => tag switch
    {
        StepTag.garden_text => new(69.2f, 0, 45),
        StepTag.bubble_boy_arrow => new(21.5f, 0, 36.5f),
        StepTag.vip_sign_tap => new(14.5f, 0, 45),
        StepTag.vip_speedup_1 => new(14, -0.5f, 51.5f),
        StepTag.package_click => Chain.GetCurrentStepData().CameraTargetVectorPosition,
        _ => null,
    };
}
