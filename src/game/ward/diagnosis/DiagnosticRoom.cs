using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Wards;

/// <summary>
/// A machine that diagnoses patients, and the nurse who operates it. It calls the patients from their beds one after another, and sends them back
/// when it has a result.
/// </summary>
public sealed partial class DiagnosticRoom : RoomWithPeople, IDiagnosticRoom, IInfoSubject
{
    const float CheckInterval = 1;

    WorkClock? examination;
    NurseController? nurse;
    Works? machineObject;
    Vector2i machine;
    Vector3 machinePosPatient, nursePos;
    Glance glance = new(CheckInterval);

    /// <summary>The time that has passed while nobody played. It is handled in the next frame, because patients are loaded after the room.</summary>
    TimePassedObject? timePassed;

    static Ward Ward => AllFeatures.Of<Ward>();

    public DiagnosticRoomInfo Kind => (DiagnosticRoomInfo)info.infos;
    public DiagnosticQueue Queue => Ward.Diagnosis.Of(Kind);

    /// <summary>Whether the room stands on the map and isn't being moved.</summary>
    public bool shouldWork => Anchored && !IsDummy;

    /// <summary>The patient who is being examined or on the way here.</summary>
    public BedPatientAI? currentPatient { get; private set; }

    /// <summary>Whether there is a patient in the machine.</summary>
    public bool isHealing { get; private set; }

    public int DiagnosedPatients { get; private set; }

    protected override void TellWhatIsBuilt()
    {
        if (Tag == "Xray") NotificationCenter.Instance.XRayAdded.Invoke(new XRayAddedEventArgs(this, Tag));
    }

    // The work ------------------------------------------------------------------------------------------------------------

    BalanceableInt? diagnosisTime;

    WorkClock Examination => examination ??= new(() => DiagnosisTimeMastered);

    /// <summary>The seconds that one examination takes, including mastery and events.</summary>
    public int DiagnosisTimeMastered => (diagnosisTime ??= BalanceableFactory.CreateDiagnosisTime(Kind.CureTime, masterableProperties)).GetBalancedValue();

    public float DiagnoseTime => (float)Examination.Done;

    protected override MasterableProperties SetupMasterableProperties() => new DiagnosticRoomMasterableProperties(Tag);

    public override int CalcTimeToMastershipUpgrade(int work) => currentPatient is null || Queue.Patients.Count < work ? int.MaxValue
        : (int)Math.Ceiling(Examination.Left + DiagnosisTimeMastered * (work - 1d));

    public override void IsoUpdate()
    {
        base.IsoUpdate();
        if (state != State.working) return;
        if (timePassed is { } away)
        {
            timePassed = null;
            CatchUp(away);
        }
        if (shouldWork && Queue.Room == this) Work();
        if (!glance.IsDue()) return;
        CheckToShowIndicator();
    }

    void Work()
    {
        // The patient is no longer in the queue if they have been cured or sent home.
        if (currentPatient is { queueID: < 0 }) Release();
        // Patients don't get up while their ward is being moved.
        if (currentPatient is null && Queue.Patients is [{ CanGetUp: true }, ..]) CallNextPatient()?.StateToDiagRoom(this);
        Examination.Run(Engine.Current.Clock.Delta);
        if (Examination.IsFinished) Finish(isPaid: false);
    }

    BedPatientAI? CallNextPatient()
    {
        if (Queue.Patients is not [var next, ..]) return null;
        Examination.Start();
        currentPatient = next;
        ShowQueue();
        return next;
    }

    void Release()
    {
        currentPatient = null;
        Examination.Stop();
        ShowQueue();
    }

    /// <summary>Completes the examination, so that the patient's illness is known.</summary>
    void Finish(bool isPaid)
    {
        if (currentPatient is not { } patient) return;
        var illness = patient.Info.DisaseDiagnoseType;
        Queue.Remove(patient);
        patient.StopDiagnose(isPaid);
        Release();
        Count(new Diagnosed(illness, isPaid));
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.DiagnoseCompleted, ofItself: true);
    }

    void Count(Diagnosed deed)
    {
        if (map.VisitingMode) return;
        DiagnosedPatients++;
        masterableProperties!.AddMasteryProgress(1);
        GameState.Get().PatientsCount.AddPatientsDiagnosed(1);
        Deeds.Tell(deed);
    }

    public override void EmulateTime(TimePassedObject timePassed)
    {
        base.EmulateTime(timePassed);
        if (state == State.working && timePassed.GetTimePassed() > 0) this.timePassed = timePassed;
    }

    /// <summary>
    /// Completes the examinations for which there was enough time while nobody played. The patient of an unfinished examination is then in the
    /// machine.
    /// </summary>
    void CatchUp(TimePassedObject away)
    {
        if (currentPatient is { queueID: < 0 }) Release();
        if (currentPatient is null && CallNextPatient() is null) return;
        Examination.CatchUp(away, left =>
        {
            var patient = currentPatient!;
            var illness = patient.Info.DisaseDiagnoseType;
            Queue.Remove(patient);
            patient.BeBackInBed();
            Release();
            Count(new Diagnosed(illness));
            if (left > 0) CallNextPatient();
        });
        currentPatient?.BeExamined(this);
    }

    /// <summary>Continues with a patient who was in the machine or on the way there when the hospital was saved.</summary>
    /// <param name="done">The number of seconds that the examination has already lasted.</param>
    internal bool TakeBack(BedPatientAI patient, double done)
    {
        if (currentPatient is not null || patient.queueID < 0) return false;
        currentPatient = patient;
        Examination.Start(Math.Max(done, 0));
        return true;
    }

    public void SetHealing(bool isHealing)
    {
        this.isHealing = isHealing;
        ShowWork();
        if (isHealing) Sound();
        ShowQueue();
    }

    void ShowWork()
    {
        machineObject?.Play(isHealing ? AnimHash.MachineWork : AnimHash.MachineClick);
        nurse?.SetNurseRotation(isWaiting: !isHealing);
    }

    // A machine that is out of sight makes no sound.
    void Sound()
    {
        if (map.Reconstructed && Engine.Current.World.Camera.Screen.Sees(Object.WorldPosition, 1)) SoundsController.Instance.PlaySound(Kind.Hum);
    }

    int IInfoSubject.WorkDone => DiagnosedPatients;
    void IInfoSubject.ShowPanel() => ShowDiagnosisHoover();
}
