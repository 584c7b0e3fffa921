using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Wards;

/// <summary>
/// A machine that finds out what somebody has, and the nurse who works at it. It calls one patient after another out of their beds and
/// sends them back when it knows.
/// </summary>
public sealed partial class DiagnosticRoom : RoomWithPeople, IDiagnosticRoom, IInfoSubject
{
    const float LookSeconds = 1;

    WorkClock? examination;
    NurseController? nurse;
    Works? machineObject;
    Vector2i machine;
    Vector3 machinePosPatient, nursePos;
    Glance glance = new(LookSeconds);

    /// <summary>Time in which nobody played, for the next frame: after loading the patients come back later than the room.</summary>
    TimePassedObject? timePassed;

    static Ward Ward => AllFeatures.Of<Ward>();

    public DiagnosticRoomInfo Kind => (DiagnosticRoomInfo)info.infos;
    public DiagnosticQueue Queue => Ward.Diagnosis.Of(Kind);

    /// <summary>Stands on the map and isn't carried around.</summary>
    public bool shouldWork => Anchored && !IsDummy;

    /// <summary>Is examined, or on the way here.</summary>
    public BedPatientAI? currentPatient { get; private set; }

    /// <summary>Somebody is in the machine.</summary>
    public bool isHealing { get; private set; }

    public int DiagnosedPatients { get; private set; }

    protected override void TellWhatIsBuilt()
    {
        if (Tag == "Xray") NotificationCenter.Instance.XRayAdded.Invoke(new XRayAddedEventArgs(this, Tag));
    }

    // The work ------------------------------------------------------------------------------------------------------------

    BalanceableInt? diagnosisTime;

    WorkClock Examination => examination ??= new(() => DiagnosisTimeMastered);

    /// <summary>Seconds for one patient, with mastery and events.</summary>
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
        // Whoever was sent home or cured has left the queue.
        if (currentPatient is { queueID: < 0 }) Release();
        // Nobody gets up while their ward is carried around.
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

    /// <summary>Knows what it is.</summary>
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

    /// <summary>Patients have come and gone unseen; one who isn't done yet is in the machine.</summary>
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

    /// <summary>Somebody who was on the way or in the machine when the hospital was saved goes on with that.</summary>
    /// <param name="done">Seconds of the examination.</param>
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

    // Nobody needs to hear a machine that is out of sight.
    void Sound()
    {
        if (map.Reconstructed && Engine.Current.World.Camera.Screen.Sees(Object.WorldPosition, 1)) SoundsController.Instance.PlaySound(Kind.Hum);
    }

    int IInfoSubject.WorkDone => DiagnosedPatients;
    void IInfoSubject.ShowPanel() => ShowDiagnosisHoover();
}
