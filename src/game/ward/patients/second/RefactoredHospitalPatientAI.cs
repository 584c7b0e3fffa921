using static Wendmoor.Characters.BedPatientAI;

namespace Wendmoor.Wards;

/// <summary>An alternative to <see cref="HospitalPatientAI"/>. Only tests use it at present.</summary>
public abstract class RefactoredHospitalPatientAI : BasePatientAI
{
    static readonly PerRun<List<HospitalCharacterInfo>> registered = new(static () => []);

    /// <summary>The patients of this kind who have reached their beds.</summary>
    public static List<HospitalCharacterInfo> Patients => registered.Value;

    /// <summary>The number of seconds that the examination has lasted so far.</summary>
    public float waitTime { get; set; }

    public CharacterStatus state { get; set; } = CharacterStatus.None;
    public RefactoredStateManager stateManager { get; private set; } = new();
    public DiagnosticRoom? currentRoom { get; private set; }

    /// <summary>Whether the patient goes home from the changing room, instead of to a bed.</summary>
    public bool goingHome { get; set; }
    public bool cured { get; set; }

    // Each subclass must set all of these states.
    public IHospitalPatientState goToChangeRoom { get; protected init; } = null!;
    public IHospitalPatientState goToRoom { get; protected init; } = null!;
    public IHospitalPatientState inBed { get; protected init; } = null!;
    public IHospitalPatientState goToDiagRoom { get; protected init; } = null!;
    public IHospitalPatientState healing { get; protected init; } = null!;
    public IHospitalPatientState returnToBed { get; protected init; } = null!;
    public IHospitalPatientState goHome { get; protected init; } = null!;

    public HospitalCharacterInfo Info => Get<HospitalCharacterInfo>()!;

    public override string CurrentActivity => stateManager.State?.GetType().Name ?? base.CurrentActivity;

    public override void Initialize(Vector2i pos)
    {
        base.Initialize(pos);
        stateManager = new();
    }

    /// <param name="spawned">Whether the patient starts in bed.</param>
    public void Initialize(Vector2i pos, bool spawned)
    {
        Initialize(pos);
        if (spawned) ToBed(); else stateManager.State = goToChangeRoom;
    }

    public abstract Vector2i TileBesideBed { get; }

    public abstract void LayInBed();
    public abstract void GetOutOfBed();

    public void ChangeToPajama() => CharacterCreator.SetPijama(Object, Info.IsVIP);
    public void ChangeToOriginal() => CharacterCreator.SetHospitalCloth(Object);

    public void GoChange(bool goingHome)
    {
        this.goingHome = goingHome;
        stateManager.State?.ToGoToChangeRoomState();
    }

    public void ToBed()
    {
        ChangeToPajama();
        stateManager.State = inBed;
    }

    public void StateToDiagRoom(DiagnosticRoom room)
    {
        currentRoom = room;
        stateManager.State?.ToGoToDiagRoomState();
    }

    /// <summary>Called when the patient's examination has ended.</summary>
    public void StopDiagnose()
    {
        Info.RequiresDiagnosis = false;
        stateManager.State?.ToReturnToBedState();
    }

    public override void Notify(int id, object? parameters) => stateManager.State?.Notify(id, parameters);
    public override void ReachedDestination() => Notify((int)StateNotifications.FinishedMoving, parameters: null);

    protected override void OnFrame()
    {
        base.OnFrame();
        stateManager.Update();
    }

    protected override void GeneralCharacterReset()
    {
        Patients.Remove(Info);
        base.GeneralCharacterReset();
    }
}

/// <summary>A patient in a ward. The game uses <see cref="HospitalPatientAI"/> instead.</summary>
public sealed class OrdinaryPatientAI : RefactoredHospitalPatientAI
{
    public OrdinaryPatientAI()
    {
        var entrance = PeoplePlaces.Read().emergencyEntrance;
        goToChangeRoom = new BaseGoToChangeRoom(this, entrance);
        goToRoom = new BaseGoToRoom(this);
        inBed = new BaseInBed(this);
        goToDiagRoom = new BaseGoToDiagRoom(this);
        healing = new BaseHealing(this);
        returnToBed = new BaseReturnToBed(this);
        goHome = new BaseGoHome(this, entrance);
    }

    public HospitalRoom destRoom { get; private set; } = null!;
    public int spotID { get; private set; }

    public override Vector2i TileBesideBed => destRoom.ReacquireTakenSpot(spotID);

    public void Initialize(Vector2i pos, HospitalRoom destRoom, int spotID, bool spawned)
    {
        this.destRoom = destRoom;
        this.spotID = spotID;
        Initialize(pos, spawned);
    }

    public override void LayInBed() => LayInBed(destRoom, destRoom.Beds[spotID].Model?.Object);

    public override void GetOutOfBed()
    {
        Object.Active = true;
        TeleportTo(TileBesideBed);
    }

    // Example: "(36,32)!0!None!False!needs!IB^identity" contains the tile, the bed, the stage of the examination, an unused flag, the needs, the
    // state and the identity.
    public override string SaveToString() =>
        SaveText.Join('!', position, spotID, state, false, Info.SaveToString(), stateManager.State?.SaveToString() ?? "") + '^' + Info.personalBIO;
}
