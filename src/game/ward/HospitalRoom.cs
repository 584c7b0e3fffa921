using static Wendmoor.Wards.HospitalBed;

namespace Wendmoor.Wards;

/// <summary>A ward with its beds and patients. If the player moves the ward, the patients in bed move with it.</summary>
public sealed partial class HospitalRoom : RoomWithPeople
{
    const int FirstLevelWithPatients = 3, WardCountForOverviewHint = 3;

    readonly List<HospitalPatientAI> patientList = [];
    readonly List<HospitalBed> beds = [];
    Vector2i[] freeBedSpots = [];

    public HospitalRoomInfo Kind => (HospitalRoomInfo)info.infos;

    /// <summary>The beds in the order of their numbers; empty until the player has opened the finished ward.</summary>
    public IReadOnlyList<HospitalBed> Beds => beds;

    /// <summary>Everybody who has a bed here, including those who are still on their way to it.</summary>
    public IReadOnlyList<HospitalPatientAI> Patients => patientList;

    static Ward Ward => AllFeatures.Get<Ward>();

    public override int GetPriceInCoins(float diamondToCoinConversionRate) => AlgorithmHolder.GetCostInGoldForHospitalRoom(isAddToMap: true);

    // On the map ----------------------------------------------------------------------------------------------------------

    public override void AddToMap()
    {
        base.AddToMap();
        if (state != State.working) return;
        SetSpots();
        foreach (var patient in patientList.ToArray()) patient.Notify(StateNotifications.OfficeMoved, !IsDummy);
    }

    internal override IEnumerable<SceneObject> Occupants => patientList.Where(static patient => patient.MoveWithRoom).Select(static patient => patient.Object);

    void SetSpots()
    {
        freeBedSpots =
            [.. actualData.spotsData.Where(static spot => spot.id == (int)SpotTypes.HospitalBed).Select(static spot => new Vector2i(spot.x, spot.y))];
        while (beds.Count < freeBedSpots.Length) beds.Add(new HospitalBed(this, beds.Count));
        var bedModels = GetObj()?.GetAllInChildren<Art.Bed>(includeInactive: true).ToArray() ?? [];
        foreach (var bed in beds)
        {
            bed.Model = bedModels.ElementAtOrDefault(bed.LocalBedId);
            bed.SetModelState(bed.Patient is not { } patient ? Art.BedState.Made : patient.MoveWithRoom ? Art.BedState.Covered : Art.BedState.Opened);
        }
        Ward.Beds.AddBedsToController(beds);
    }

    public override void IsoDestroy()
    {
        foreach (var patient in patientList.ToArray()) patient.IsoDestroy();
        patientList.Clear();
        if (Ward.Beds.IsAlive()) Ward.Beds.RemoveBedsFromController(beds);
        base.IsoDestroy();
    }

    // Patients ------------------------------------------------------------------------------------------------------------

    public bool IsFree(int bed) => (uint)bed < (uint)beds.Count && !patientList.Exists(patient => patient.spotID == bed);

    /// <summary>Returns the tile on which patients stand beside their bed.</summary>
    public Vector2i ReacquireTakenSpot(int id) => position + freeBedSpots[Math.Min(id, freeBedSpots.Length - 1)];

    public bool CanSpawnpatientInRoom() => state == State.working && Anchored && !IsDummy && Ward.PatientSpawner is not null && !map.VisitingMode
        && Game.Instance.gameState().GetHospitalLevel() >= FirstLevelWithPatients;

    /// <summary>Sends the ambulance for a patient. If the ambulance isn't free, nobody comes, and this is called again later.</summary>
    public void SpawnPerson(int bedId)
    {
        if (IsFree(bedId)) Ward.Ambulance.TrySendForPatient(() => SpawnPersonImmediate(bedId));
    }

    /// <summary>Called when the ambulance has arrived at the door with the patient.</summary>
    void SpawnPersonImmediate(int localBedId)
    {
        if (!this.IsAlive() || !IsFree(localBedId)) return;
        var places = PeoplePlaces.Read().SpawnPoints;
        if (Ward.PatientSpawner?.SpawnPersonGoToBedWithID(places[BaseGameState.RandomNumber(places.Length)], this, localBedId) is not { } patient) return;
        patientList.Add(patient);
        if (TutorialStatus.Progress.CurrentStepTag is StepTag.bed_patient_arrived or StepTag.diagnose_open_patient_card)
            NotificationCenter.Instance.FirstEmergencyPatientSpawned.Invoke(new FirstEmergencyPatientSpawnedEventArgs(patient.Object));
    }

    /// <summary>Creates a new patient who is already in bed. Returns null if the bed isn't free or no illness has been unlocked yet.</summary>
    public HospitalPatientAI? SpawnPersonInBedOnID(int id)
    {
        if (!IsFree(id) || Ward.PatientSpawner?.SpawnPersonToBed(this, id) is not { } patient) return null;
        patientList.Add(patient);
        return patient;
    }

    /// <summary>Called when a patient lies down.</summary>
    internal void CoverBed(HospitalPatientAI patient)
    {
        var bed = beds[patient.spotID];
        bed.Patient = patient;
        bed._BedStatus = BedStatus.OccupiedBed;
        bed.TimeToNextSpawn = 0;
        bed.SetModelState(Art.BedState.Covered);
        Ward.Beds.UpdateAllBedsIndicators(medicineCollected: false);
    }

    /// <summary>Keeps the bed for a patient who is away for an examination.</summary>
    internal void ReserveBed(HospitalPatientAI patient)
    {
        var bed = beds[patient.spotID];
        bed.Patient = patient;
        bed._BedStatus = BedStatus.OccupiedBed;
        bed.TimeToNextSpawn = 0;
        bed.SetModelState(Art.BedState.Opened);
    }

    /// <summary>Called when a patient has been cured or sent home.</summary>
    internal void RemovePatient(BedPatientAI patient) => patientList.RemoveAll(other => other == patient);

    public HospitalCharacterInfo? GetOtherPatient(HospitalCharacterInfo info) => patientList.Find(patient => patient.Info != info)?.Info;

    public bool HasAnyPatientWithPlague() => patientList.Exists(static patient => patient.Info.HasBacteria);

    // If there are three wards when one of them is unwrapped, a sign draws attention to the overview of all beds.
    public override void OnClickWaitForUser()
    {
        var wasWrapped = state == State.waitingForUser;
        base.OnClickWaitForUser();
        if (wasWrapped && state == State.working && map.GetRotatableObjectCounter(Tag) == WardCountForOverviewHint) Emergency.SetIndicatorVisible();
    }

    // Taps ----------------------------------------------------------------------------------------------------------------

    public override void OnClickWorking()
    {
        if (UIController.Current is { IsDrawerOpen: true }) return;
        Ward.Beds.GetClosestBed(this, Engine.Current.World.ScreenToGround(Engine.Current.Input.PointerPosition))?.HandleTap();
    }
}
