using System.Globalization;
using Wendmoor.Art;

namespace Wendmoor.Characters;

/// <summary>
/// A patient who is ill enough to need a bed. Beds, patient cards and diagnostic rooms use this class to treat VIPs and ordinary patients alike.
/// </summary>
public abstract partial class BedPatientAI : PersonWithStates
{
    /// <summary>The progress of the examination. Saved by name.</summary>
    public enum CharacterStatus { Diagnose = 0, InQueue = 1, Healed = 2, None = 3 }

    /// <summary>Whether the patient is leaving for good, cured or not.</summary>
    public bool goHome { get; protected set; }

    /// <summary>Whether the patient is lying in bed and is moved along with the room.</summary>
    public bool MoveWithRoom { get; protected set; }

    public HospitalCharacterInfo Info => (HospitalCharacterInfo)(sprites ?? Get<BaseCharacterInfo>()!);

    /// <summary>Makes the patient leave for good, cured or not. A patient who is lying in bed gets up after the delay, which is given in seconds.</summary>
    public abstract void GoChange(bool isCured, float delay);

    protected void ShowIllness()
    {
        CharacterCreator.SetPijama(Object, Info.IsVIP);
        if (anim is null) return;
        anim.Mood = Mood.Ill;
        anim.Ailment = Info.requiredMedicines is [var need, ..] ? GetAilment(need.Key.Disease?.DiseaseType) : Ailment.None;
    }

    static Ailment GetAilment(DiseaseType? disease) => disease switch
    {
        DiseaseType.Head or DiseaseType.Brain => Ailment.Headache,
        DiseaseType.Nose or DiseaseType.Lungs => Ailment.Cold,
        DiseaseType.Lips or DiseaseType.Throat => Ailment.Toothache,
        DiseaseType.Skin => Ailment.Rash,
        DiseaseType.Ear => Ailment.Earworm,
        DiseaseType.Eye => Ailment.Sleepless,
        DiseaseType.Tummy => Ailment.Dizziness,
        _ => Ailment.None,
    };

    protected override void GeneralCharacterReset()
    {
        goHome = true;
        AI.State = null;
        if (anim is not null) anim.BlanketColour = null;
        GameState.ForgetMedicinesNeeded(Info);
        Info.ClearDetails();
        base.GeneralCharacterReset();
    }
}

/// <summary>A room in which a machine examines patients.</summary>
public interface IDiagnosticRoom : ITreatmentRoom
{
    string Tag { get; }

    /// <summary>How long the current examination has lasted, in seconds. This includes the patient's walk to the machine.</summary>
    float ExaminationSecondsDone { get; }

    /// <summary>Returns the tile beside the machine.</summary>
    Vector2i GetMachineSpot();

    /// <summary>Called when the patient has taken their place in the machine or has left it.</summary>
    void SetExamining(bool isHealing);
}

// This part of the class is for examinations by a diagnostic machine.
public abstract partial class BedPatientAI
{
    /// <summary>The patient's position in the queue for a machine, from 0; -1 if they aren't in a queue.</summary>
    public int queueID { get; set; } = -1;

    /// <summary>Whether the patient can get up. False while the player is moving the patient's room.</summary>
    public virtual bool CanGetUp => true;

    /// <summary>Sends the patient to the machine. Called when it is their turn.</summary>
    public virtual void StateToDiagRoom(IDiagnosticRoom room) => AI.State = new GoToDiagRoom(this, room);

    /// <summary>Puts the patient into the machine at once, without a walk. Used to catch up after the player was away.</summary>
    public void TeleportToMachine(IDiagnosticRoom room)
    {
        if (AI.State is not Healing) AI.State = new Healing(this, room);
    }

    /// <summary>Called when the examination has ended with a result.</summary>
    /// <param name="isPaid">Whether the player has paid to skip the wait.</param>
    public abstract void StopDiagnose(bool isPaid);

    /// <summary>Puts the patient back into bed at once, without a walk. Used if the examination ended while the player was away.</summary>
    public abstract void TeleportToBed();

    /// <summary>Called if the examination is cancelled. The patient stays in bed or returns to it.</summary>
    public abstract void CancelDiagnose();

    /// <summary>Keeps the patient's bed free until they return from the examination.</summary>
    protected abstract void ReserveBed();

    /// <summary>The state of a patient on the way to the machine. Saved as "GTDR!Xray", for example.</summary>
    protected sealed class GoToDiagRoom(BedPatientAI parent, IDiagnosticRoom room) : WalkingToRoomState<BedPatientAI>(parent)
    {
        public IDiagnosticRoom Room => room;

        protected override Vector2i DestinationTile => room.GetMachineSpot();

        public override void OnEnter()
        {
            parent.Info.IsBeingDiagnosed = true;
            parent.ReserveBed();
            parent.SetSpeechBubble(CloudsManager.CloudState.disabled);
            base.OnEnter();
        }

        protected override void OnArrived() => parent.AI.State = new Healing(parent, room);

        public override void OnExit() => parent.Info.IsBeingDiagnosed = false;

        public override string SaveToString() => $"GTDR!{room.Tag}";
    }

    /// <summary>
    /// The state of a patient who is being examined in a diagnostic room. Saved as "H!12.5!Xray", for example, with the elapsed time in seconds.
    /// </summary>
    protected sealed class Healing(BedPatientAI parent, IDiagnosticRoom room) : BaseState<BedPatientAI>(parent)
    {
        RotatableObject Room => (RotatableObject)room;

        public override void OnEnter()
        {
            parent.Info.IsBeingDiagnosed = true;
            parent.ReserveBed();
            parent.StopMovement();
            parent.abortPath();
            parent.position = room.GetMachineSpot();
            parent.SetHealingAnimation(Room, kids: -1);
            parent.SetSpeechBubble(CloudsManager.CloudState.notActive, CloudsManager.MessageType.diagnosis);
            parent.AddHappyEffect(Room);
            room.SetExamining(isHealing: true);
        }

        public override void Notify(int id, object? parameters)
        {
            if (id != (int)StateNotifications.OfficeMoved) return;
            parent.position = room.GetMachineSpot();
            parent.SetHealingAnimation(Room, kids: -1);
        }

        public override void OnExit()
        {
            parent.Info.IsBeingDiagnosed = false;
            parent.RemoveHappyEffect();
            if (!Room.IsAlive()) return;
            parent.TeleportTo(room.GetMachineSpot());
            room.SetExamining(isHealing: false);
        }

        public override string SaveToString() => string.Create(CultureInfo.InvariantCulture, $"H!{room.ExaminationSecondsDone:G7}!{room.Tag}");
    }
}
