using System.Numerics;

namespace Wendmoor.Clinics;

/// <summary>
/// An adult who has come to see a doctor. What the patient is doing is represented by a single state, which reacts to
/// <see cref="StateNotifications"/>.
/// </summary>
public sealed partial class ClinicPatientAI : DoctorsPatientAI
{
    static readonly PerRun<List<ClinicPatientAI>> patientList = new(() => []);

    /// <summary>
    /// All patients of this type except those who were loaded together with a doctor's room. Patients are removed from this list when they are
    /// destroyed.
    /// </summary>
    public static List<ClinicPatientAI> Patients => patientList.Value;

    /// <summary>The room of the patient's doctor. It can be null, for example because the hospital has no such doctor yet.</summary>
    public DoctorRoom? room { get; private set; }

    protected internal override IDoctorsRoom? DoctorsRoom => room;

    /// <summary>The patient's place in the queue at the reception; -1 if they aren't in it.</summary>
    public int queueReceptionSpotID { get; private set; } = -1;

    /// <summary>Whether this is the hospital's very first patient, who appears in the tutorial.</summary>
    public bool isFirstEver { get; init; }

    /// <summary>The tile on the street where the patient appeared. It is only set for new patients of a doctor's room, and isn't saved.</summary>
    public Vector2i startingPoint { get; init; }

    bool hasReservedDesk;

    /// <summary>Whether the patient has checked in and is waiting for the hospital to get the right doctor.</summary>
    public bool IsWaitingForNewDoctor => AI.State is WaitingInReceptionState or WanderingAroundReceptionState;

    static Reception Reception => HospitalAreasMapController.HospitalMap!.reception;
    static double Now => Engine.Current.Clock.Time;

    ClinicCharacterInfo Info => (ClinicCharacterInfo)sprites!;

    /// <summary>Sets up a patient who comes from the street to a doctor's room.</summary>
    public void Initialize(Vector2i pos, DoctorRoom room)
    {
        this.room = room;
        Initialize(pos);
        GoToReception(isDoctorBuilt: true, stateFromSave: 0, queueSpot: -1);
    }

    public void GoToReception(bool isDoctorBuilt, int stateFromSave, int queueSpot)
    {
        if (isGoHome) return;
        AI.State?.Notify((int)StateNotifications.AbortState, null);
        AI.State = new GoToReceptionState(this, isDoctorBuilt, (ReceptionState)stateFromSave, queueSpot);
    }

    public static void SendFirstPatientToReception()
    {
        if (Patients.FirstOrDefault() is { } first && first.IsAlive()) first.GoToReception(isDoctorBuilt: false, stateFromSave: 0, queueSpot: -1);
        else Log.Error("First patient does not exist");
    }

    /// <summary>Called when the hospital has a new doctor. Sends the patient to the new room if they need this doctor and don't have a room yet.</summary>
    public void HandleNewDoctor(DoctorRoom newRoom)
    {
        if (!this.IsAlive() || isGoHome || room is not null || Info.CuredIn != newRoom.Kind) return;
        room = newRoom;
        newRoom.AddPatientToQueue(this);
        AI.State = new GoingToDoctorRoomState(this, 0, newRoom.ReacquireTakenSpot(0));
    }

    /// <param name="withHurray">Whether the patient has been cured and cheers; false if they are sent away without a cure.</param>
    public void GoHome(bool withHurray)
    {
        isGoHome = true;
        AI.State?.Notify((int)StateNotifications.AbortState, null);
        AI.State = isFirstEver ? new GreatNameForHospitalState(this) : new GoingHomeState(this, withHurray);
    }

    protected override void HandleNotification(int id, object? parameters)
    {
        if (id == (int)StateNotifications.GoToDoctorWaitingSpot && waitingSpotID < 0 && room is not null && parameters is int seat)
        {
            waitingSpotID = seat;
            room.GetWaitingSpotByID(seat, out var tile);
            if (AI.State is not GoingToDoctorRoomState) AI.State = new GoingToDoctorRoomState(this, seat, tile);
            return;
        }
        if (id == (int)StateNotifications.GoHome) GoHome(withHurray: true);
        else AI.State?.Notify(id, parameters);
    }

    protected override void GeneralCharacterReset()
    {
        Info.HideClinicSicknessCloud();
        base.GeneralCharacterReset();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Patients.Remove(this);
    }

    public static void ResetAllClinicPatients()
    {
        foreach (var patient in Patients.ToArray()) patient.IsoDestroy();
        Patients.Clear();
    }

    // Places that the patient has reserved --------------------------------------------------------------------------------

    void FreeQueuePlace()
    {
        if (queueReceptionSpotID >= 0) Reception.ReturnTakenSpotInQueue(queueReceptionSpotID);
        queueReceptionSpotID = -1;
    }

    void FreeDesk()
    {
        if (hasReservedDesk) Reception.FreeReceptionSpot();
        hasReservedDesk = false;
    }

    // Helpers for all states ----------------------------------------------------------------------------------------------

    void AllowSpeechBubble(CloudsManager.MessageType message) => SetSpeechBubble(CloudsManager.CloudState.notActive, message);

    void PlayIdleAnimation(float randomFraction)
    {
        if (randomFraction >= 0.90f) SoundsController.Instance.PlayCough();
        Play(randomFraction switch
        {
            >= 0.90f => AnimHash.Stand_Sneeze,
            >= 0.75f => AnimHash.Stand_Streatch,
            >= 0.60f => AnimHash.Stand_Scratch,
            >= 0.45f => AnimHash.Stand_Phone,
            >= 0.30f => AnimHash.Stand_Read,
            _ => AnimHash.Stand_Idle,
        });
    }

    void MoveModelBy(Vector2 direction) => TeleportTo(new Vector3(Object.Position.X + direction.X, 0, Object.Position.Z + direction.Y));
}
