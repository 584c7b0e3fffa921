using System.Globalization;
using Wendmoor.Art;

namespace Wendmoor.Characters;

/// <summary>
/// Somebody who is ill enough for a bed. Beds, cards and diagnostic rooms know no more of a patient than stands here, wherever the bed may be.
/// What the patient does at any time is one state.
/// </summary>
public abstract partial class BedPatientAI : PersonWithStates
{
    /// <summary>How far the examination is. Saved by name.</summary>
    public enum CharacterStatus { Diagnose = 0, InQueue = 1, Healed = 2, None = 3 }

    /// <summary>The player is done with the patient, whom nobody saves any more.</summary>
    public bool goHome { get; protected set; }

    /// <summary>Lies in bed, and is carried along with the room.</summary>
    public bool MoveWithRoom { get; protected set; }

    /// <summary>Who it is, and what they need.</summary>
    public HospitalCharacterInfo Info => (HospitalCharacterInfo)(sprites ?? Get<BaseCharacterInfo>()!);

    /// <summary>Leaves for good, when the medicines have had their time.</summary>
    public abstract void GoChange(bool isCured, float delay);

    protected void BeIll()
    {
        CharacterCreator.SetPijama(Object, Info.IsVIP);
        if (anim is null) return;
        anim.Mood = Mood.Ill;
        anim.Ailment = Info.requiredMedicines is [var need, ..] ? AilmentOf(need.Key.Disease?.DiseaseType) : Ailment.None;
    }

    static Ailment AilmentOf(DiseaseType? disease) => disease switch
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
        if (anim is not null) anim.Blanket = null;
        GameState.ForgetMedicinesNeeded(Info);
        Info.Forget();
        base.GeneralCharacterReset();
    }
}

/// <summary>A room that finds out what somebody has, as its patients know it.</summary>
public interface IDiagnosticRoom : ITreatmentRoom
{
    string Tag { get; }

    /// <summary>Seconds of the present examination that are over. They count from the moment in which the patient gets up.</summary>
    float DiagnoseTime { get; }

    /// <summary>The tile beside the machine.</summary>
    Vector2i GetMachineSpot();

    /// <summary>The patient has taken place in the machine, or left it.</summary>
    void SetHealing(bool isHealing);
}

// To a machine that finds out what the patient has.
public abstract partial class BedPatientAI
{
    /// <summary>The place in the queue of a machine, from 0; -1 for none.</summary>
    public int queueID { get; set; } = -1;

    /// <summary>Nobody gets up while their ward is carried around.</summary>
    public virtual bool CanGetUp => true;

    /// <summary>It is the patient's turn.</summary>
    public virtual void StateToDiagRoom(IDiagnosticRoom room) => AI.State = new GoToDiagRoom(this, room);

    /// <summary>The same when nobody has seen the way.</summary>
    public void BeExamined(IDiagnosticRoom room)
    {
        if (AI.State is not Healing) AI.State = new Healing(this, room);
    }

    /// <summary>The machine knows what it is.</summary>
    /// <param name="isPaid">The player has paid, and nobody had to wait.</param>
    public abstract void StopDiagnose(bool isPaid);

    /// <summary>The machine knew it long ago.</summary>
    public abstract void BeBackInBed();

    /// <summary>There will be no examination, and the patient stays in bed or goes back there.</summary>
    public abstract void CancelDiagnose();

    /// <summary>Is out of bed and comes back.</summary>
    protected abstract void KeepBed();

    /// <summary>On the way to the machine. Saved as "GTDR!Xray".</summary>
    protected sealed class GoToDiagRoom(BedPatientAI parent, IDiagnosticRoom room) : WalkingToRoomState<BedPatientAI>(parent)
    {
        public IDiagnosticRoom Room => room;

        protected override Vector2i Spot => room.GetMachineSpot();

        public override void OnEnter()
        {
            parent.Info.IsBeingDiagnosed = true;
            parent.KeepBed();
            parent.SetCloud(CloudsManager.CloudState.disabled);
            base.OnEnter();
        }

        protected override void Arrive() => parent.AI.State = new Healing(parent, room);

        public override void OnExit() => parent.Info.IsBeingDiagnosed = false;

        public override string SaveToString() => $"GTDR!{room.Tag}";
    }

    /// <summary>In the machine. Saved as "H!12.5!Xray", with the seconds that are over.</summary>
    protected sealed class Healing(BedPatientAI parent, IDiagnosticRoom room) : BaseState<BedPatientAI>(parent)
    {
        RotatableObject Room => (RotatableObject)room;

        public override void OnEnter()
        {
            parent.Info.IsBeingDiagnosed = true;
            parent.KeepBed();
            parent.StopMovement();
            parent.abortPath();
            parent.position = room.GetMachineSpot();
            parent.SetHealingAnimation(Room, -1);
            parent.SetCloud(CloudsManager.CloudState.notActive, CloudsManager.MessageType.diagnosis);
            parent.AddHappyEffect(Room);
            room.SetHealing(true);
        }

        public override void Notify(int id, object? parameters)
        {
            if (id != (int)StateNotifications.OfficeMoved) return;
            parent.position = room.GetMachineSpot();
            parent.SetHealingAnimation(Room, -1);
        }

        public override void OnExit()
        {
            parent.Info.IsBeingDiagnosed = false;
            parent.RemoveHappyEffect();
            if (!Room.IsAlive()) return;
            parent.TeleportTo(room.GetMachineSpot());
            room.SetHealing(false);
        }

        public override string SaveToString() => string.Create(CultureInfo.InvariantCulture, $"H!{room.DiagnoseTime:G7}!{room.Tag}");
    }
}
