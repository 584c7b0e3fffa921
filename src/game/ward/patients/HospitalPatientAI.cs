namespace Wendmoor.Wards;

/// <summary>
/// Somebody who is ill enough for a bed: comes by ambulance, shuffles to the ward in pyjamas and lies there until the player cures them or
/// sends them home.
/// </summary>
public sealed partial class HospitalPatientAI : BedPatientAI
{
    const float Shuffle = 0.95f;

    public HospitalRoom destRoom { get; private set; } = null!;

    /// <summary>The number of the patient's bed in its room.</summary>
    public int spotID { get; private set; }

    public HospitalBed MyBed => destRoom.Beds[spotID];

    /// <summary>Climbs out of the ambulance and goes to a bed.</summary>
    /// <param name="spawned">Lies there already.</param>
    public void Initialize(Vector2i pos, HospitalRoom destRoom, int destBedID, bool spawned)
    {
        Settle(pos, destRoom, destBedID);
        AI.State = spawned ? new InBed(this) : new GoToChangeRoom(this);
    }

    void Settle(Vector2i pos, HospitalRoom room, int bed)
    {
        (destRoom, spotID) = (room, bed);
        Initialize(pos);
        speed = Shuffle;
        Info.Roommate = () => goHome ? null : destRoom.GetOtherPatient(Info);
        BeIll();
    }

    /// <summary>Leaves for good, when the medicines have had their time.</summary>
    public override void GoChange(bool isCured, float delay)
    {
        goHome = true;
        Queue?.Remove(this);
        ResetPlagueStatus();
        if (MoveWithRoom) AI.State = new GettingUp(this, isCured, delay, MyBed);
        else
        {
            MyBed.Look(Art.BedState.Rumpled);
            AI.State = new GoHome(this, isCured);
        }
    }

    protected override void GeneralCharacterReset()
    {
        Queue?.Remove(this);
        base.GeneralCharacterReset();
    }
}
