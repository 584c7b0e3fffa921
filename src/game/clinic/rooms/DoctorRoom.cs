using Wendmoor.Art;

namespace Wendmoor.Clinics;

/// <summary>
/// A doctor's room. It requests patients and treats them one at a time. Each cure uses one of the elixirs that the player has put into the room.
/// The reward for a cure floats over the room until the player collects it.
/// </summary>
public sealed partial class DoctorRoom : RoomWithPeople, IDoctorsRoom, IInfoSubject
{
    /// <summary>Patients who haven't been called in yet, the next one first.</summary>
    readonly LinkedList<BasePatientAI> patients = new();

    DoctorController? doctor;
    MachineAnimator? machineObject;
    WorkTimer? cureTimer;

    public DoctorRoomInfo Kind => (DoctorRoomInfo)info.infos;

    public int CuredDisease => Kind.CuredDisease;

    /// <summary>Whether the room is on the map and isn't being moved.</summary>
    public bool shouldWork => Anchored && !IsDummy;

    /// <summary>The maximum number of patients at a time, and also the maximum number of places for elixirs.</summary>
    public int maxQueue => QueueCapacity.MaxSize;

    /// <summary>The number of elixirs in the room, including the one for the current patient.</summary>
    public int cureAmount { get; private set => field = Math.Clamp(value, 0, maxQueue); }

    public QueueCapacity ElixirCapacity { get; } = new(initialSize: 3, freeSlots: 1);

    public int QueueSize => ElixirCapacity.Size;

    public int CuredPatients { get; private set; }

    public BasePatientAI? currentPatient { get; private set; }

    public IReadOnlyCollection<BasePatientAI> WaitingPatients => patients;

    /// <summary>How long the current cure has lasted, in seconds; -1 between cures.</summary>
    public float curationTime
    {
        get => cureTimer is { IsRunning: true } ? (float)cureTimer.SecondsDone : -1;
        private set
        {
            if (value < 0) cureTimer?.Stop();
            else (cureTimer ??= new(() => CureTimeMastered)).Start(value);
        }
    }

    /// <summary>Whether the current patient is in the machine.</summary>
    bool isPatientReady;

    static Reception Reception => HospitalAreasMapController.HospitalMap!.reception;
    /// <summary>Null outside the hospital's scene.</summary>
    static ClinicAISpawner? Spawner => ReferenceHolder.GetHospital()?.ClinicAI;

    protected override void OnConstructionStarted()
    {
        var events = NotificationCenter.Instance;
        switch (Tag)
        {
            case "YellowDoc": events.YellowDoctorOfficeAdded.Invoke(new YellowDoctorOfficeAddedEventArgs(this, Tag)); break;
            case "BlueDoc": events.BlueDoctorOfficeAdded.Invoke(new BlueDoctorOfficeAddedEventArgs(this, Tag)); break;
            case "GreenDoc": events.GreenDoctorOfficeAdded.Invoke(new GreenDoctorOfficeAddedEventArgs(this, Tag)); break;
        }
    }

    // Values that depend on events, boosters and mastery -------------------------------------------------------------------

    MasterableProperties mastery => masterableProperties!;
    protected override MasterableProperties SetupMasterableProperties() =>
        new DoctorRoomMasterableProperties(Tag, Kind.cureCoinsReward, Kind.cureXpReward, Kind.curePositiveEnergyReward);

    BalanceableInt? cureTime, coinReward, expReward, energyReward;
    BalanceableFloat? kidsChance;

    /// <summary>The usual chance, from 0 to 1, that a new patient is a child once the playground is open.</summary>
    public float MoreKids => (kidsChance ??= BalanceableFactory.CreateSpawnKidsChanceBalanceable()).GetBalancedValue();

    public int CureTimeMastered => Math.Max((cureTime ??= BalanceableFactory.CreateDoctorRoomsCureTime(Kind.cureTime, mastery)).GetBalancedValue() - 1, 0);
    public int CoinRewardMastered => (coinReward ??= BalanceableFactory.CreateGoldForDoctorRoomsBalanceable(Kind.cureCoinsReward, mastery)).GetBalancedValue();
    public int ExpRewardMastered => (expReward ??= BalanceableFactory.CreateXPForDoctorRoomsBalanceable(Kind.cureXpReward, mastery)).GetBalancedValue();

    /// <summary>The positive energy that a child leaves after being cured.</summary>
    public int PositiveEnergyRewardMastered =>
        (energyReward ??= BalanceableFactory.CreateDoctorRoomsPositiveEnergyFromKids(Kind.curePositiveEnergyReward, mastery)).GetBalancedValue();

    public bool IsCuring() => shouldWork && currentPatient is not null && curationTime < CureTimeMastered;
    public float GetTimeToEndCuringCurrentPatient() => CureTimeMastered - curationTime;

    public (float CureTime, float Elapsed, int ElixirCount) CureProgress => IsCuring() ? (CureTimeMastered, curationTime, cureAmount) : default;

    /// <summary>Returns how many seconds of treatment are left until all elixirs in the room have been used.</summary>
    public float GetTimeToEndCuring() => GetTimeToEndCuringCurrentPatient() + CureTimeMastered * (cureAmount - 1);

    public override int CalcTimeToMastershipUpgrade(int cures) => currentPatient is null || cureAmount < cures ? int.MaxValue
        : (int)MathF.Ceiling(GetTimeToEndCuringCurrentPatient() + CureTimeMastered * (cures - 1f));

    // The work ------------------------------------------------------------------------------------------------------------

    public override void IsoUpdate()
    {
        base.IsoUpdate();
        if (state != State.working) return;
        if (shouldWork) UpdateWork();
        UpdateSleepingSign();
    }

    void UpdateWork()
    {
        cureTimer?.Advance(Engine.Current.Clock.Delta);
        var isOpen = Reception.canSpawnPatients;
        var hasChanged = false;
        if (currentPatient is null && cureAmount > 0 && patients.Count > 0 && isOpen)
        {
            MoveNextPatientToRoom();
            hasChanged = true;
        }
        if (currentPatient is not null && curationTime >= CureTimeMastered)
        {
            FinishCure();
            hasChanged = true;
        }
        if (isOpen && patients.Count + (currentPatient is null ? 0 : 1) < maxQueue)
        {
            SpawnNextPatient();
            hasChanged = true;
        }
        if (hasChanged) hover?.Refresh();
    }

    void MoveNextPatientToRoom()
    {
        curationTime = 0;
        doctor?.SetSpeechBubble(CloudsManager.CloudState.notActive, CloudsManager.MessageType.doctor);
        if (patients.First is not { Value: var next }) return;
        patients.RemoveFirst();
        currentPatient = next;
        next.Notify(StateNotifications.OfficeReadyToWalkIn);
        patients.First?.Value.Notify(StateNotifications.FirstInQueue);
    }

    void FinishCure()
    {
        var cured = currentPatient!;
        NotificationCenter.Instance.PatientCured.Invoke(new PatientCuredEventArgs(cured, ""));
        cured.Notify(StateNotifications.GoHome);
        if (hover is not null)
        {
            if (cured.isKid)
            {
                if (Engine.Current.VisualRandom.NextBool(0.5f)) SoundsController.Instance.PlayChildCured(); else SoundsController.Instance.PlayChildCured2();
            }
            else if (cured.sprites?.Sex == (int)GenderTypes.Woman) SoundsController.Instance.PlayFemaleAdultCured();
            else SoundsController.Instance.PlayMaleAdultCured();
        }
        if (cureAmount > 0) CreateCollectableDoc(cured);
        cureAmount--;
        CountCure(cured);
        currentPatient = null;
        curationTime = -1;
        isPatientReady = false;
        doctor?.SetSpeechBubble(CloudsManager.CloudState.disabled);
        StopHealingAnimation();
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.DoctorPatientHealed, isAutomatic: true);
    }

    void CountCure(BasePatientAI cured)
    {
        if (map.VisitingMode) return;
        CuredPatients++;
        mastery.AddMasteryProgress(1);
        GameState.Get().PatientsCount.AddPatientsCuredDoctor(1);
        if (cured.isKid) GameState.Get().PatientsCount.AddPatientsCuredKids(1);
        ProgressEvents.Report(new PatientCuredByDoctor(Tag, cured.isKid, Kind.disease));
    }

    void SpawnNextPatient()
    {
        if ((TrySpawnKid() ?? Spawner?.SpawnPatient(this, male: BaseGameState.RandomNumber(2) == 0)) is not { } patient) return;
        patients.AddLast(patient);
        // If others are already waiting and a seat is left, the patient goes straight there without checking in at the reception.
        var seat = patients.Count - 1;
        if (seat >= 1 && seat < Seats.Count) patient.Notify(StateNotifications.GoToDoctorWaitingSpot, seat);
    }

    /// <summary>
    /// Creates a child as the next patient, or returns null if an adult should come. This is usually decided by chance, but some children may be
    /// guaranteed after the playground has been opened.
    /// </summary>
    BasePatientAI? TrySpawnKid()
    {
        if (!ClinicAISpawner.CanGetKids) return null;
        var player = GameState.Get();
        var isGuaranteed = !map.VisitingMode && GameState.Get().KidsToSpawn > 0;
        if (!isGuaranteed && BaseGameState.RandomFloat(0, 1) >= MoreKids || ClinicAISpawner.SpawnKid(this) is not { } kid) return null;
        if (isGuaranteed) player.KidsToSpawn--;
        return kid;
    }

    public void DissmisPatientIfPossibleOrForceSpawnInNextSpawn()
    {
        if (patients.Count == 0) return;
        if (QueueSize == maxQueue)
        {
            if (!map.VisitingMode) GameState.Get().KidsToSpawn++;
            return;
        }
        var last = patients.First;
        for (var i = 0; i < QueueSize; i++) last = last?.Next;
        if (last is not { Value: ClinicPatientAI dismissed } || ClinicAISpawner.SpawnKid(this) is not { } kid) return;
        last.Value = kid;
        dismissed.GoHome(withHurray: false);
    }

    /// <summary>Adds a patient to the queue. Used for patients who came before the hospital had this doctor.</summary>
    public void AddPatientToQueue(BasePatientAI patient) => patients.AddLast(patient);

    public void PatientReady(BasePatientAI patient)
    {
        isPatientReady = true;
        StartHealingAnimation();
    }

    public void StartHealingAnimation() => machineObject?.Play("Base Layer.Machine_Work");
    public void StopHealingAnimation() => machineObject?.Play("Base Layer.Machine_Click");

    int IInfoSubject.CompletedWorkCount => CuredPatients;
    void IInfoSubject.ShowPanel() => ShowDoctorHoover();
}
