using Wendmoor.Clinics;
using Wendmoor.TutorialSystem;
using Wendmoor.Wards;
using static Wendmoor.TutorialChain.Condition;
using static Wendmoor.TutorialChain.NotificationType;

namespace Wendmoor.TutorialChain;

// Listeners for doctors and their patients, for the ward and for the patient's card.
public sealed partial class NotificationListener
{
    const int RequiredDeliveries = 3;

    double lastTimer = double.NegativeInfinity;

    static PatientCardController? Card => UIController.getHospital?.FindPopup<PatientCardController>();
    static IEnumerable<HospitalBed> OccupiedBeds =>
        Map.hospitalBedController.Beds.Where(static bed => bed is { _BedStatus: HospitalBed.BedStatus.OccupiedBed, Info: not null });

    /// <summary>Returns the bed of the patient that a step is about. If several patients need a diagnosis, returns the bed of the last one.</summary>
    internal static HospitalBed? FindBed(TargetType target) =>
        OccupiedBeds.Where(bed => IsTarget(bed, target)) is var matching && target == TargetType.PatientDiagnosis
        ? matching.LastOrDefault() : matching.FirstOrDefault();

    internal static bool IsTarget(HospitalBed bed, TargetType target) => target switch
    {
        // A patient who needs a diagnosis and hasn't been sent to a machine yet.
        TargetType.PatientDiagnosis => bed is { Info: { RequiresDiagnosis: true, IsBeingDiagnosed: false }, Patient.queueID: < 0 },
        TargetType.PatientBacteria => bed.Info is { HasBacteria: true, IsVIP: false },
        TargetType.GuestInBed => bed.Info is { IsVIP: true },
        _ => bed.Info is not null,
    };

    static SceneObject? PatientToDiagnose => FindBed(TargetType.PatientDiagnosis)?.Patient!.Object;

    // Doctors -------------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Waits until the player has delivered an elixir to the doctor. Some steps ask for several elixirs, but never for more than the doctor can
    /// take.
    /// </summary>
    [Until(ElixirDelivered)]
    public void SubscribeElixirDeliveredNotification()
    {
        if (CurrentStepTag == StepTag.yellow_doc_elixir_deliver) GiveMissingElixirs(new(MedicineType.BaseElixir, 11));
        var remaining = Math.Min(CurrentStepTag is StepTag.elixir_deliver_again or StepTag.yellow_doc_elixir_deliver ? RequiredDeliveries : 1,
            Chain.FindObjectForStep() is DoctorRoom doctor ? doctor.QueueSize - doctor.cureAmount : 1);
        if (remaining <= 0) GoToNextStep();
        else Listen(Events.ElixirDelivered, _ =>
        {
            Ui.StopBlinking();
            if (CurrentStepTag == StepTag.elixir_deliver) Map.reception.EnableSpawning();
            GoToNextStep();
        }, _ => --remaining <= 0);
    }

    static void GiveMissingElixirs(MedicineRef elixir)
    {
        const float Interval = 0.75f;
        for (var i = 0; GameState.Get().GetCureCount(elixir) < RequiredDeliveries; i++)
            GameState.Get().Give(new Gift(elixir, 1) { Delay = i * Interval }, EconomySource.LevelUpGift);
    }

    [Until(DoctorRewardCollected)]
    public void SubscribeDoctorRewardCollectedNotification()
    {
        // If the player has already collected the reward, there is nothing to click on until the next patient has been cured.
        if (GameState.Get().PatientsCount.PatientsCuredCountDoctor > 0 && !Map.AllObjects.OfType<DoctorRoom>().Any(static room => room.Collectables.Count > 0))
        {
            GoToNextStep();
            return;
        }
        Listen(Events.DoctorRewardCollected, static () =>
        {
            Ui.InGameCloud.Hide(forceHide: false);
            GoToNextStep();
        });
    }

    [Until(PatientCured)]
    public void SubscribePatientCuredNotification()
    {
        if (CurrentStepTag == StepTag.doctor_speed_up && GameState.Get().PatientsCount.PatientsCuredCountDoctor > 0)
        {
            GoToNextStep();
            return;
        }
        Listen(Events.PatientCured, static () =>
        {
            GoToNextStep();
            Ui.StopBlinking();
        });
    }

    /// <summary>
    /// Waits until the player opens the popup about the first patient who needs a new kind of doctor. The step also ends if the player starts to
    /// build this doctor's room.
    /// </summary>
    [Until(PatientZeroPopUpOpened)]
    public void SubscribePatientZeroOpenedNotification()
    {
        Listen(Events.PatientZeroOpen, static _ => GoToNextStep(),
            static args => ArrowOnMap is { Target: TargetType.PatientDisease } pointer && args.CharacterInfo.clinicDisease.id == pointer.PatientDiseaseID);
        Listen(Events.YellowDoctorOfficeAdded, static _ => GoToNextStep(), static _ => CurrentStepTag == StepTag.first_yellow_patient_popup_open,
            name: nameof(Events.YellowDoctorOfficeAdded));
        Listen(Events.GreenDoctorOfficeAdded, static _ => GoToNextStep(), static _ => CurrentStepTag == StepTag.first_green_patient_popup_open,
            name: nameof(Events.GreenDoctorOfficeAdded));
    }

    /// <summary>Waits until the player has closed the popup about a patient's illness or unwrapped the room that the tutorial step is about.</summary>
    [Until(PatientZeroPopUpClosed)]
    public void SubscribePatientZeroClosedNotification()
    {
        SubscribeDummyRemovedNotification();
        Listen(Events.PatientZeroClosed, () =>
        {
            Unsubscribe(nameof(SubscribeDummyRemovedNotification));
            GoToNextStep();
            Hub.DestroyAllHighlights();
        });
    }

    [WaitsFor(FollowBob)]
    public void SubscribeFollowBobNotification()
    {
        ConfirmAndShowStep();
        StartRoutine(WaitUntilPatientSpawn());

        static IEnumerator<float> WaitUntilPatientSpawn()
        {
            while (BasePatientAI.patients.Count == 0) yield return Routines.NextFrame;
            Camera?.FollowGameObject(BasePatientAI.patients[0].Object);
        }
    }

    [WaitsFor(FirstPatientArriving)] public void SubscribeFirstPatientArrivingNotification() => ConfirmAndShowStep();

    [WaitsFor(SpawnFirstPatient)]
    public void SubscribeSpawnFirstPatientNotification()
    {
        if (ReferenceHolder.GetHospital()?.ClinicAI.SpawnFirstEverClinicPatient() is not null) ClinicPatientAI.SendFirstPatientToReception();
        ConfirmAndShowStep();
    }

    [WaitsFor(FirstPatientNearSignOfHospital)] public void SubscribeFirstPatientNearSignOfHospitalNotification() => ConfirmAndShowStep();

    // The ambulance and its patients --------------------------------------------------------------------------------------

    [WaitsFor(FirstEmergencyPatientSpawned)]
    public void SubscribeFirstEmergencyPatientSpawnedNotification() => Listen(Events.FirstEmergencyPatientSpawned, static args =>
    {
        ConfirmAndShowStep();
        Camera?.FollowGameObject(args.patientGO);
    });

    void WaitForPatientInBed(Func<PatientReachedBedEventArgs, bool> filter, [System.Runtime.CompilerServices.CallerMemberName] string name = "") =>
        Listen(Events.PatientReachedBed, static _ =>
    {
        Camera?.StopFollowing();
        // The next steps are about this patient, so any open popups are closed.
        if (CurrentStepTag is StepTag.diagnose_spawn or StepTag.bacteria_spawn) Hub.ExitAllPopUps(ignoreUpdateRewardPopup: true);
        GoToNextStep();
    }, filter, name: name);

    [Until(DiagnosePatientInBed)]
    public void SubscribeDiagnosePatientReachedBedNotification()
    {
        if (PatientToDiagnose is not null) GoToNextStep(); else WaitForPatientInBed(static args => args.requiresDiagnosis);
    }

    [Until(FirstEmergencyPatientReachedBed)]
    public void SubscribeFirstEmergencyPatientReachedBedNotification()
    {
        if (OccupiedBeds.Any())
        {
            GoToNextStep();
            return;
        }
        WaitForPatientInBed(static _ => true);
        // The bed may be out of view, so the camera follows the patient.
        if (BasePatientAI.patients.OfType<HospitalPatientAI>().FirstOrDefault() is { } arrivingPatient) Camera?.FollowGameObject(arrivingPatient.Object);
        else Listen(Events.FirstEmergencyPatientSpawned, static args => Camera?.FollowGameObject(args.patientGO), name: nameof(Camera));
    }

    [Until(BacteriaPatientInBed)]
    public void SubscribeBacteriaPatientReachedBedNotification()
    {
        if (OccupiedBeds.Any(static bed => bed.Info!.HasBacteria)) GoToNextStep(); else WaitForPatientInBed(static args => args.hasBacteria);
    }

    /// <summary>
    /// Lets the ambulance bring the ward's first patient. Unless a bed already has a patient, follows the ambulance with the camera and waits
    /// until it has arrived.
    /// </summary>
    [Until(AmbulanceReachedHospital)]
    public void SubscribeAmbulanceReachedHospitalNotification()
    {
        GameState.Get().AllowSpawningFirstPatient();
        if (Map.hospitalBedController.GetAnyBedWithPatient() is not null)
        {
            GoToNextStep();
            return;
        }
        Listen(Events.AmbulanceReachedHospital, () =>
        {
            Camera?.StopFollowing();
            var isDuplicate = lastTimer == Engine.Current.Clock.Time;
            lastTimer = Engine.Current.Clock.Time;
            if (!isDuplicate) GoToNextStep();
        });
        StartRoutine(FollowAmbulance());
    }

    /// <summary>Makes the camera follow the ambulance as soon as no popup, drawer or panel is open and the player isn't moving an object.</summary>
    static IEnumerator<float> FollowAmbulance()
    {
        while (ReferenceHolder.GetHospital()?.Ambulance is not { Object.Active: true }
            || Hub.isAnyPopupActive() || Hub.IsDrawerOpen || Hub.ActiveHover is not null || Map.DraggedObject is not null) yield return Routines.Seconds(0.5f);
        Camera?.FollowGameObject(ReferenceHolder.GetHospital()!.Ambulance.Object);
    }

    // The patient's card --------------------------------------------------------------------------------------------------

    [Until(PatientCardOpened)]
    public void SubscribePatientCardOpenedNotification()
    {
        if (Card is { IsVisible: true, CurrentCharacter: { } patient } && IsTarget(patient)) GoToNextStep();
        else Listen(Events.PatientCardOpened, static _ => GoToNextStep(), static args => IsTarget(args.info));

        static bool IsTarget(HospitalCharacterInfo patient) =>
            ArrowOnMap is not { } pointer || OccupiedBeds.Any(bed => bed.Info == patient && NotificationListener.IsTarget(bed, pointer.Target));
    }

    [Until(PatientCardClosed)]
    public void SubscribePatientCardClosedNotification()
    {
        Card?.SetCanExitCard(true);
        if (Card is not { IsVisible: true })
        {
            GoToNextStep();
            return;
        }
        Listen(Events.PatientCardClosed, static () =>
        {
            Ui.StopBlinking();
            GoToNextStep();
        });
    }

    [WaitsFor(PatientCardIsOpen)]
    public void SubscribePatientCardIsOpenNotification()
    {
        if (Card is { IsVisible: true }) ConfirmAndShowStep();
        else Listen(Events.PatientCardIsOpen, static _ => ConfirmAndShowStep(), static args =>
            args.hasBacteria
            || CurrentStepTag is not (StepTag.bacteria_george_2 or StepTag.bacteria_george_3 or StepTag.bacteria_george_4 or StepTag.bacteria_george_5));
    }

    [WaitsFor(PatientCardIsClosed)]
    public void SubscribePatientCardIsClosedNotification()
    {
        if (Card is { IsVisible: true }) Listen(Events.PatientCardIsClosed, ConfirmAndShowStep); else ConfirmAndShowStep();
    }

    /// <summary>
    /// Gives the player the medicines that are missing to cure a patient. This is repeated while the patient's card is open, so that the player
    /// doesn't have to buy any if a doctor uses some of them.
    /// </summary>
    public void BringMedicines(TargetType target)
    {
        StartRoutine(GiveMissingMedicines());

        IEnumerator<float> GiveMissingMedicines()
        {
            for (var isFirstCheck = true; ; isFirstCheck = false)
            {
                if (FindBed(target)?.Info is { } patient && (isFirstCheck || Card?.CurrentCharacter == patient))
                    foreach (var (medicine, amount) in patient.requiredMedicines)
                        GameState.Get().GiveMedicineWithAnimationUpToAmount(medicine.reference.type, medicine.reference.id, amount);
                yield return Routines.Seconds(0.5f);
            }
        }
    }

    /// <summary>
    /// Waits until the player has cured a patient in bed. If the player has done so before, the tutorial continues immediately, because there may
    /// be no patient left to cure.
    /// </summary>
    [Until(PatientCuredInPatientCard)]
    public void SubscribePatientCuredInPatientCardNotification()
    {
        if (GameState.Get().PatientsCount.PatientsCuredCountBed > 0)
        {
            GoToNextStep();
            return;
        }
        Listen(Events.PatientCuredInPatientCard, () =>
        {
            Ui.StopBlinking();
            Hub.CloseActiveHover();
            Ui.StopShowCoroutines();
            Ui.HideIndicator();
            // The lesson is over, so the speech bubble disappears and the player has time to see the patient leave.
            Ui.InGameCloud.Hide(forceHide: true);
            Ui.tutorialArrowOnMap.Hide();
            RunAfterSeconds(5, GoToNextStep);
        });
    }

    [Until(TapAnywhere)]
    public void SubscribeTapAnywhereNotification()
    {
        OpenCardForStep();
        if (CurrentStepTag is StepTag.bacteria_george_3 or StepTag.bacteria_george_4 or StepTag.bacteria_george_5 && Card is { } patientCard)
        {
            patientCard.ShowBacteriaTutorialMask();
            if (CurrentStepTag == StepTag.bacteria_george_3) patientCard.ShowBacteriaTutorialArrow();
            else
            {
                patientCard.ShowBacteriaTutorialInfo();
                patientCard.HideBacteriaTutorialArrow();
            }
        }
        Ui.HideTapToContinue();
        Ui.SetTapToContinue(true);
        Listen(Events.TapAnywhere, static () =>
        {
            if (CurrentStepTag == StepTag.patient_card_text_2) Card?.Exit();
            if (CurrentStepTag == StepTag.bacteria_george_5 && Card is { } card)
            {
                card.SetCanExitCard(true);
                card.HideBacteriaTutorialMask();
                card.HideBacteriaTutorialInfo();
            }
            Ui.InGameCloud.Hide(forceHide: false);
            Ui.StopBlinking();
            Ui.HideTapToContinue();
            GoToNextStep();
        });
        RunAfterSeconds(2, static () =>
        {
            if (!Chain.currentTutorialStep.InGameTapToContinueShown) Ui.ShowTapToContinue();
        });
    }

    /// <summary>If the step explains a patient's card, opens the card again in case the player has closed it.</summary>
    static void OpenCardForStep()
    {
        if (Card is { IsVisible: true } || UIController.getHospital is not { } hub) return;
        var bed = CurrentStepTag switch
        {
            StepTag.patient_card_text_1 or StepTag.patient_card_text_2 => OccupiedBeds.FirstOrDefault(),
            StepTag.diagnose_text => FindBed(TargetType.PatientDiagnosis),
            StepTag.bacteria_george_3 or StepTag.bacteria_george_4 or StepTag.bacteria_george_5 => FindBed(TargetType.PatientBacteria),
            _ => null,
        };
        if (bed is not null) hub.PatientCard.Open(bed);
    }

    // For use outside the tutorial ----------------------------------------------------------------------------------------

    /// <summary>Runs an action when the event TapAnywhere is next raised.</summary>
    public static TapAnywhereActionWrapper<T> SubscribeNonTutorialActionToTapAnywhere<T>(Action<T> action, T args)
    {
        var wrapper = new TapAnywhereActionWrapper<T>(action, args, Events);
        Events.TapAnywhere.Notification += wrapper.DoAction;
        Ui.HideTapToContinue();
        return wrapper;
    }

    public static void UnsubscribeNonTutorialActionToTapAnywhere<T>(TapAnywhereActionWrapper<T> wrapper)
    {
        Events.TapAnywhere.Notification -= wrapper.DoAction;
        Ui.HideTapToContinue();
    }

    public sealed class TapAnywhereActionWrapper<T>(Action<T> action, T args, NotificationCenter instanceNC)
    {
        public void DoAction(TapAnywhereEventArgs eventArgs)
        {
            action(args);
            instanceNC.TapAnywhere.Notification -= DoAction;
        }
    }
}
