using System.Globalization;

namespace Wendmoor.Wards;

/// <summary>One state of a <see cref="RefactoredHospitalPatientAI"/>, with methods to change to any other.</summary>
public abstract class BasePatientState(RefactoredHospitalPatientAI patient) : IHospitalPatientState
{
    protected readonly RefactoredHospitalPatientAI patient = patient;

    public virtual void OnEnter() { }
    public virtual void OnUpdate() { }
    public virtual void OnExit() { }
    public virtual void Notify(int id, object? parameters) { }
    public virtual string SaveToString() => "";

    public void ToGoToChangeRoomState() => ChangeTo(patient.goToChangeRoom);
    public void ToInBedState() => ChangeTo(patient.inBed);
    public void ToGoToDiagRoomState() => ChangeTo(patient.goToDiagRoom);
    public void ToHealingState() => ChangeTo(patient.healing);
    public void ToReturnToBedState() => ChangeTo(patient.returnToBed);
    public void ToGoHomeState() => ChangeTo(patient.goHome);
    public void ToGoToRoomState() => ChangeTo(patient.goToRoom);

    void ChangeTo(IHospitalPatientState next)
    {
        if (next == this) Log.Info("Can't transition to same state");
        else patient.stateManager.State = next;
    }

    protected static bool HasReachedDestination(int id) => id == (int)StateNotifications.FinishedMoving;
}

/// <summary>A state in which the patient walks somewhere, and stands still while a room or a decoration is being moved.</summary>
public abstract class WalkingPatientState(RefactoredHospitalPatientAI patient) : BasePatientState(patient)
{
    protected abstract Vector2i Destination { get; }
    protected abstract void OnArrived();

    public override void OnEnter() => patient.WalkTo(Destination, PathType.GoHealingPath);

    public override void Notify(int id, object? parameters)
    {
        if (HasReachedDestination(id)) OnArrived();
        else if (id == (int)StateNotifications.OfficeUnAnchored) patient.StandStill();
        else if (id == (int)StateNotifications.OfficeAnchored && parameters is true) patient.WalkTo(Destination, PathType.GoHealingPath);
    }
}

/// <summary>
/// The state of a patient on the way to the changing room, either to put on pyjamas or to leave in their own clothes. Cured patients celebrate
/// briefly first. Saved as "GTCR".
/// </summary>
public class BaseGoToChangeRoom(RefactoredHospitalPatientAI patient, Vector2i changeRoomSpot) : BasePatientState(patient)
{
    const float JoySeconds = 1.75f;

    float timeLeft;
    bool isWalking;

    public override void OnEnter()
    {
        patient.ChangeToOriginal();
        timeLeft = patient.cured ? JoySeconds : 0;
        isWalking = false;
        if (patient.cured) patient.Cheer();
        OnUpdate();
    }

    public override void OnUpdate()
    {
        if (isWalking) return;
        if (timeLeft > 0) timeLeft -= Engine.Current.Clock.Delta;
        if (timeLeft > 0) return;
        isWalking = true;
        patient.WalkTo(changeRoomSpot, PathType.GoHomePath);
    }

    public override void Notify(int id, object? parameters)
    {
        if (!HasReachedDestination(id)) return;
        if (patient.goingHome)
        {
            ToGoHomeState();
            return;
        }
        patient.ChangeToPajama();
        ToGoToRoomState();
    }

    public override string SaveToString() => "GTCR";
}

/// <summary>The state of a patient on the way to the bed. Saved as "GTR".</summary>
public class BaseGoToRoom(RefactoredHospitalPatientAI patient) : WalkingPatientState(patient)
{
    protected override Vector2i Destination => patient.TileBesideBed;
    protected override void OnArrived() => ToInBedState();
    public override string SaveToString() => "GTR";
}

/// <summary>The state of a patient who is in bed. Saved as "IB".</summary>
public class BaseInBed(RefactoredHospitalPatientAI patient) : BasePatientState(patient)
{
    public override void OnEnter()
    {
        patient.ChangeToPajama();
        patient.LayInBed();
        if (!RefactoredHospitalPatientAI.Patients.Contains(patient.Info)) RefactoredHospitalPatientAI.Patients.Add(patient.Info);
    }

    public override void OnExit() => patient.GetOutOfBed();
    public override string SaveToString() => "IB";
}

/// <summary>The state of a patient on the way to the machine. Saved as "GTDR!Xray", for example.</summary>
public class BaseGoToDiagRoom(RefactoredHospitalPatientAI patient) : WalkingPatientState(patient)
{
    protected override Vector2i Destination => patient.currentRoom!.GetMachineSpot();

    public override void OnEnter()
    {
        patient.state = HospitalPatientAI.CharacterStatus.Diagnose;
        base.OnEnter();
    }

    protected override void OnArrived() => ToHealingState();
    public override string SaveToString() => $"GTDR!{patient.currentRoom?.Tag}";
}

/// <summary>The state of a patient who is being examined in the machine. Saved as "H!12.5!Xray", for example.</summary>
public class BaseHealing(RefactoredHospitalPatientAI patient) : BasePatientState(patient)
{
    public override void OnEnter()
    {
        patient.SetHealingAnimation(patient.currentRoom!, kids: -1);
        patient.currentRoom!.SetExamining(true);
    }

    public override void OnUpdate()
    {
        if (!patient.currentRoom!.shouldWork) return;
        patient.waitTime += Engine.Current.Clock.Delta;
        if (patient.waitTime >= patient.currentRoom.DiagnosisTimeMastered) patient.StopDiagnose();
    }

    public override void OnExit()
    {
        patient.waitTime = 0;
        patient.TeleportTo(patient.currentRoom!.GetMachineSpot());
        patient.currentRoom.SetExamining(false);
    }

    public override string SaveToString() => string.Create(CultureInfo.InvariantCulture, $"H!{patient.waitTime:G7}!{patient.currentRoom?.Tag}");
}

/// <summary>The state of a patient on the way back to bed. Saved as "RTB".</summary>
public class BaseReturnToBed(RefactoredHospitalPatientAI patient) : WalkingPatientState(patient)
{
    protected override Vector2i Destination => patient.TileBesideBed;

    protected override void OnArrived()
    {
        patient.state = HospitalPatientAI.CharacterStatus.Healed;
        ToInBedState();
    }

    public override string SaveToString() => "RTB";
}

/// <summary>The state of a patient who leaves the hospital and disappears. Saved as "GH".</summary>
public class BaseGoHome(RefactoredHospitalPatientAI patient, Vector2i exitSpot) : BasePatientState(patient)
{
    public override void OnEnter()
    {
        if (!patient.goingHome)
        {
            patient.IsoDestroy();
            return;
        }
        patient.goingHome = false;
        patient.WalkTo(exitSpot, PathType.Default);
    }

    public override void Notify(int id, object? parameters)
    {
        if (HasReachedDestination(id)) patient.IsoDestroy();
    }

    public override string SaveToString() => "GH";
}
