namespace Wendmoor.Wards;

/// <summary>
/// A patient in a normal ward. They usually arrive by ambulance in pyjamas and walk to their bed. They stay until the player cures them or sends
/// them home.
/// </summary>
public sealed partial class HospitalPatientAI : BedPatientAI
{
    const float WalkingSpeed = 0.95f;

    public HospitalRoom destRoom { get; private set; } = null!;

    /// <summary>The index of the patient's bed in the room.</summary>
    public int spotID { get; private set; }

    public HospitalBed MyBed => destRoom.Beds[spotID];

    /// <summary>Sends a new patient to a bed.</summary>
    /// <param name="spawned">Whether the patient is in bed at once, instead of walking there from the ambulance.</param>
    public void Initialize(Vector2i pos, HospitalRoom destRoom, int destBedID, bool spawned)
    {
        SetUp(pos, destRoom, destBedID);
        AI.State = spawned ? new InBed(this) : new GoToChangeRoom(this);
    }

    void SetUp(Vector2i pos, HospitalRoom room, int bed)
    {
        destRoom = room;
        spotID = bed;
        Initialize(pos);
        speed = WalkingSpeed;
        Info.GetRoommate = () => goHome ? null : destRoom.GetOtherPatient(Info);
        ShowIllness();
    }

    public override void GoChange(bool isCured, float delay)
    {
        goHome = true;
        Queue?.Remove(this);
        ResetPlagueStatus();
        if (MoveWithRoom) AI.State = new GettingUp(this, isCured, delay, MyBed);
        else
        {
            MyBed.SetModelState(Art.BedState.Rumpled);
            AI.State = new GoHome(this, isCured);
        }
    }

    protected override void GeneralCharacterReset()
    {
        Queue?.Remove(this);
        base.GeneralCharacterReset();
    }
}
