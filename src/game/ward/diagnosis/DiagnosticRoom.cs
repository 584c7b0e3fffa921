using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Wards;

/// <summary>
/// A room with a machine that diagnoses patients, and a nurse who operates the machine. The room calls the patients from their beds one after
/// another, and sends them back when there is a result.
/// </summary>
public sealed partial class DiagnosticRoom : RoomWithPeople, IDiagnosticRoom, IInfoSubject
{
    const float CheckInterval = 1;

    WorkTimer? examinationTimer;
    NurseController? nurse;
    MachineAnimator? machineObject;
    Vector2i machineOffset;
    Vector3 machinePosPatient, nursePos;
    CheckTimer checkTimer = new(CheckInterval);

    /// <summary>The time that has passed while nobody played. It is handled in the next frame, because the patients may not have been loaded yet.</summary>
    TimePassedObject? timePassed;

    static Ward Ward => AllFeatures.Get<Ward>();

    public DiagnosticRoomInfo Kind => (DiagnosticRoomInfo)info.infos;
    public DiagnosticQueue Queue => Ward.DiagnosticQueues.GetQueue(Kind);

    /// <summary>Whether the room stands on the map and isn't being moved.</summary>
    public bool shouldWork => Anchored && !IsDummy;

    /// <summary>The patient who is being examined or on the way here.</summary>
    public BedPatientAI? currentPatient { get; private set; }

    /// <summary>Whether there is a patient in the machine.</summary>
    public bool isHealing { get; private set; }

    public int DiagnosedPatients { get; private set; }

    protected override void OnConstructionStarted()
    {
        if (Tag == "Xray") NotificationCenter.Instance.XRayAdded.Invoke(new XRayAddedEventArgs(this, Tag));
    }

    // The work ------------------------------------------------------------------------------------------------------------

    BalanceableInt? diagnosisTime;

    WorkTimer ExaminationTimer => examinationTimer ??= new(() => DiagnosisTimeMastered);

    /// <summary>The number of seconds that one examination takes, with the effects of mastery and events.</summary>
    public int DiagnosisTimeMastered => (diagnosisTime ??= BalanceableFactory.CreateDiagnosisTime(Kind.CureTime, masterableProperties)).GetBalancedValue();

    public float ExaminationSecondsDone => (float)ExaminationTimer.SecondsDone;

    protected override MasterableProperties SetupMasterableProperties() => new DiagnosticRoomMasterableProperties(Tag);

    public override int CalcTimeToMastershipUpgrade(int examinations) => currentPatient is null || Queue.Patients.Count < examinations ? int.MaxValue
        : (int)Math.Ceiling(ExaminationTimer.SecondsLeft + DiagnosisTimeMastered * (examinations - 1d));

    public override void IsoUpdate()
    {
        base.IsoUpdate();
        if (state != State.working) return;
        if (timePassed is { } timeAway)
        {
            timePassed = null;
            CatchUp(timeAway);
        }
        if (shouldWork && Queue.Room == this) UpdateWork();
        if (!checkTimer.IsDue()) return;
        CheckToShowIndicator();
    }

    void UpdateWork()
    {
        // The patient is no longer in the queue if they have been cured or sent home.
        if (currentPatient is { queueID: < 0 }) ReleasePatient();
        ExaminationTimer.Advance(Engine.Current.Clock.Delta);
        if (ExaminationTimer.IsFinished) FinishExamination(isPaid: false);
        // Call the next patient in the same step, so that the panel never offers to finish nobody's examination for free. Patients don't get up while
        // their ward is being moved.
        if (currentPatient is null && Queue.Patients is [{ CanGetUp: true }, ..]) CallNextPatient()?.StateToDiagRoom(this);
    }

    BedPatientAI? CallNextPatient()
    {
        if (Queue.Patients is not [var next, ..]) return null;
        ExaminationTimer.Start();
        currentPatient = next;
        UpdateQueuePopup();
        return next;
    }

    void ReleasePatient()
    {
        currentPatient = null;
        ExaminationTimer.Stop();
        UpdateQueuePopup();
    }

    void FinishExamination(bool isPaid)
    {
        if (currentPatient is not { } patient) return;
        Queue.Remove(patient);
        CountExamination(new PatientDiagnosed(patient.Info.DisaseDiagnoseType, isPaid));
        patient.StopDiagnose(isPaid);
        ReleasePatient();
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.DiagnoseCompleted, isAutomatic: true);
    }

    void CountExamination(PatientDiagnosed progressEvent)
    {
        if (map.VisitingMode) return;
        DiagnosedPatients++;
        masterableProperties!.AddMasteryProgress(1);
        GameState.Get().PatientsCount.AddPatientsDiagnosed(1);
        ProgressEvents.Report(progressEvent);
    }

    public override void EmulateTime(TimePassedObject timePassed)
    {
        base.EmulateTime(timePassed);
        if (state == State.working && timePassed.GetTimePassed() > 0) this.timePassed = timePassed;
    }

    /// <summary>
    /// Completes the examinations for which there was enough time while the hospital wasn't running. A patient whose examination has begun but
    /// isn't finished is put into the machine.
    /// </summary>
    void CatchUp(TimePassedObject timeAway)
    {
        if (currentPatient is { queueID: < 0 }) ReleasePatient();
        if (currentPatient is null && CallNextPatient() is null) return;
        ExaminationTimer.CatchUp(timeAway, secondsLeft =>
        {
            var patient = currentPatient!;
            var illness = patient.Info.DisaseDiagnoseType;
            Queue.Remove(patient);
            patient.TeleportToBed();
            ReleasePatient();
            CountExamination(new PatientDiagnosed(illness));
            if (secondsLeft > 0) CallNextPatient();
        });
        currentPatient?.TeleportToMachine(this);
    }

    /// <summary>
    /// Continues with a patient who was in the machine or on the way there when the hospital was saved. Returns false if the room already has a
    /// patient, or if this one isn't in the queue.
    /// </summary>
    /// <param name="elapsed">The number of seconds that the examination has already lasted.</param>
    internal bool RestoreExamination(BedPatientAI patient, double elapsed)
    {
        if (currentPatient is not null || patient.queueID < 0) return false;
        currentPatient = patient;
        ExaminationTimer.Start(Math.Max(elapsed, 0));
        return true;
    }

    public void SetExamining(bool isHealing)
    {
        this.isHealing = isHealing;
        UpdateAnimations();
        if (isHealing) PlayMachineSound();
    }

    void UpdateAnimations()
    {
        machineObject?.Play(isHealing ? AnimHash.MachineWork : AnimHash.MachineClick);
        nurse?.SetNurseRotation(isWaiting: !isHealing);
    }

    // A machine that is out of sight makes no sound.
    void PlayMachineSound()
    {
        if (map.Reconstructed
            && Engine.Current.World.Camera.View.Intersects(Object.WorldPosition, radius: 1)) SoundsController.Instance.PlaySound(Kind.SoundName);
    }

    int IInfoSubject.CompletedWorkCount => DiagnosedPatients;
    void IInfoSubject.ShowPanel() => ShowDiagnosisHoover();
}
