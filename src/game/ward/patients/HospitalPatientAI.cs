using Wendmoor.Art;

namespace Wendmoor.Hospital;

/// <summary>
/// Somebody who is ill enough for a bed: comes by ambulance, shuffles to the ward in pyjamas and lies there until the player cures them or
/// sends them home. What the patient does at any time is one state.
/// </summary>
public sealed partial class HospitalPatientAI : BasePatientAI
{
    /// <summary>How far the examination is. Saved by name.</summary>
    public enum CharacterStatus { Diagnose = 0, InQueue = 1, Healed = 2, None = 3 }

    static readonly Vector2i AlongTheStreet = new(21, 21), OutOfSight = new(20, 20);

    const float Shuffle = 0.95f;

    /// <summary>What the patient does now.</summary>
    public StateManager Person { get; private set; } = new();

    public HospitalRoom destRoom { get; private set; } = null!;

    /// <summary>The number of the patient's bed in its room.</summary>
    public int spotID { get; private set; }

    /// <summary>The player is done with the patient, whom nobody saves any more.</summary>
    public bool goHome { get; private set; }

    /// <summary>Lies in bed, and is carried along with the room.</summary>
    public bool MoveWithRoom { get; private set; }

    /// <summary>Who it is, and what they need.</summary>
    public HospitalCharacterInfo Info => (HospitalCharacterInfo)(sprites ?? Get<BaseCharacterInfo>()!);

    public HospitalBed MyBed => destRoom.Beds[spotID];

    public override string Doing => Person.State?.GetType().Name ?? base.Doing;

    /// <summary>Climbs out of the ambulance and goes to a bed.</summary>
    /// <param name="spawned">Lies there already.</param>
    public void Initialize(Vector2i pos, HospitalRoom destRoom, int destBedID, bool spawned)
    {
        Settle(pos, destRoom, destBedID);
        Person.State = spawned ? new InBed(this) : new GoToChangeRoom(this);
    }

    void Settle(Vector2i pos, HospitalRoom room, int bed)
    {
        (destRoom, spotID) = (room, bed);
        Initialize(pos);
        speed = Shuffle;
        Info.Roommate = () => goHome ? null : destRoom.GetOtherPatient(Info);
        BeIll();
    }

    void BeIll()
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

    /// <summary>Leaves for good, when the medicines have had their time.</summary>
    internal void GoChange(bool isCured, float delay, HospitalBed bed)
    {
        goHome = true;
        Queue?.Remove(this);
        ResetPlagueStatus();
        if (MoveWithRoom) Person.State = new GettingUp(this, isCured, delay, bed);
        else
        {
            bed.Look(BedState.Rumpled);
            Person.State = new GoHome(this, isCured);
        }
    }

    public override void Notify(int id, object? parameters) => Person.State?.Notify(id, parameters);
    public override void ReachedDestination() => Notify((int)StateNotifications.FinishedMoving, null);

    protected override void OnFrame()
    {
        base.OnFrame();
        Person.Update();
    }

    protected override void GeneralCharacterReset()
    {
        goHome = true;
        Queue?.Remove(this);
        Person.State = null;
        if (anim is not null) anim.Blanket = null;
        GameState.ForgetMedicinesNeeded(Info);
        Info.Forget();
        base.GeneralCharacterReset();
    }
}
