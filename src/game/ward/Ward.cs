namespace Wendmoor.Wards;

/// <summary>The wards with their beds, and the rooms in which patients are examined.</summary>
sealed class Ward : Feature
{
    sealed record DiagnosticRooms(DiagnosticRoomInfo[] diagnosticRooms);

    sealed record WardRooms(HospitalRoomInfo[] wardRooms);

    // The beds and the ambulance are created again for each hospital that is shown.
    public HospitalBedController Beds { get; internal set; } = null!;
    public HospitalAmbulance Ambulance { get; private set; } = null!;

    /// <summary>The queues for the diagnostic rooms.</summary>
    public HospitalDataHolder Diagnosis { get => field ??= new(); private set; }

    /// <summary>Creates the patients for the beds; null until the hospital's scene has been opened.</summary>
    public HospitalAISpawner? People { get; private set; }

    /// <summary>Lets other features help the patients in bed, for example by asking friends for medicines.</summary>
    internal Bedside Bedside { get; private set; } = new();

    /// <summary>
    /// Whether the first bed patient hasn't been cured yet. Until then, tapping a ward always selects its first bed, and the patient card doesn't
    /// lead to any others.
    /// </summary>
    internal static bool IsForFirstPatientAlone => !Guides.Engine.IsTutorialStepCompleted(StepTag.cure_bed_patient);

    /// <summary>Opens the card for a bed and its patient.</summary>
    public Action<HospitalBed>? ShowCard { get; set; }

    public override IEnumerable<ShopRoomInfo> ForSale =>
    [
        .. Content.Read<DiagnosticRooms>("economy/diagnostic-rooms.json").diagnosticRooms,
        .. Content.Read<WardRooms>("economy/ward-rooms.json").wardRooms,
    ];

    public override void Enter(SceneObject scene)
    {
        var services = scene.Get<HospitalReferenceHolder>()!;
        People = new HospitalAISpawner(services.PersonCreator);
        Bedside = services.Bedside;
        Bedside.Patients = () =>
            Beds.IsAlive() ? Beds.Beds.Where(static bed => bed.House is null).Select(static bed => bed.Info).OfType<HospitalCharacterInfo>() : [];
        Bedside.PatientsOf = HospitalRoom.PatientsOf;
        NotificationCenter.Instance.PatientCardOpened.Notification += CardOpened;
        NotificationCenter.Instance.PatientCardClosed.Notification += CardClosed;
        BaseGameState.HoldsCelebration.Add(IsSomebodyCheering);
        DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.DailyQuestUpdate += MarkPatientsUnseen;
        services.GuestBeds.Add = house =>
        {
            // Replaces the bed if the same guest house is loaded again.
            Beds.RemoveBedsFromController([.. Beds.Beds.Where(bed => bed.House == house)]);
            var bed = new HospitalBed(null, 0) { House = house, Bed = house.Bed };
            Beds.AddBedsToController([bed]);
            return bed;
        };
    }

    public override void Leave()
    {
        NotificationCenter.Instance.PatientCardOpened.Notification -= CardOpened;
        NotificationCenter.Instance.PatientCardClosed.Notification -= CardClosed;
        BaseGameState.HoldsCelebration.Remove(IsSomebodyCheering);
        DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.DailyQuestUpdate -= MarkPatientsUnseen;
    }

    public override IEnumerable<DailyTask.DailyTaskType> DailyTasks =>
    [
        DailyTask.DailyTaskType.TreatmentRoomPatients, DailyTask.DailyTaskType.DiscardPatients, DailyTask.DailyTaskType.TapOnAPatient,
        DailyTask.DailyTaskType.PatientLikesAndDislikes, DailyTask.DailyTaskType.PatientCardSwoosh, DailyTask.DailyTaskType.DiagnosePatients,
    ];

    /// <summary>
    /// Returns how much positive energy is needed for all examinations that could begin immediately. For goods other than positive energy,
    /// returns 0.
    /// </summary>
    public override int WantedOf(MedicineRef goods) => goods.type != MedicineType.Fake || !Beds.IsAlive() ? 0
        : Beds.Beds.Select(static bed => bed.Examination).OfType<DiagnosticQueue>().Distinct()
            .Where(static queue => queue is { Room: not null, Patients.Count: 0 })
            .Sum(static queue => queue.Kind.GetPositiveEnergyCost());

    /// <summary>Marks the details of every patient as unseen, so that looking at them counts towards new daily tasks.</summary>
    void MarkPatientsUnseen()
    {
        foreach (var bed in Beds?.Beds ?? [])
            if (bed.Info is { } who) who.WasPatientInfoSeen = false;
    }

    /// <summary>The time at which the celebration for the last cured patient ends.</summary>
    internal double CheersUntil { get; set; } = double.NegativeInfinity;

    bool IsSomebodyCheering() => Engine.Current.Clock.Time < CheersUntil;

    static void CardOpened(PatientCardOpenedEventArgs card) => GameState.Get().PatientOnCard = card.info;
    static void CardClosed(PatientCardClosedEventArgs _) => GameState.Get().PatientOnCard = null;

    public override void Show(HospitalUIController hub) => ShowCard = hub.PatientCard.Open;

    public override IEnumerable<(string, Func<SuperObject>)> Buildings => [(nameof(Emergency), static () => new Emergency())];

    public override IEnumerable<(string, Action<BaseUIController>)> Screens => SampleCards.All;

    /// <summary>Whether a sign over the emergency building invites the player to open the overview of all beds.</summary>
    public bool ShowEmergencyIndicator { get; set; }

    public override void Read(Arrival arrival) => ShowEmergencyIndicator = arrival.Save.ShowEmergencyIndicator;

    public override void ReadLast(Arrival arrival)
    {
        // Old saves don't contain the total number of examinations, but only how many each machine has done.
        if (arrival.Save.AdvancedPatientCounter?.Split(';') is not { Length: > 5 })
            GameState.Get().PatientsCount.PatientsDiagnosedCount = Diagnosis.GetDiagnosedPatients();
        // In old saves, the time at which a patient was exposed to germs comes from the clock of the player's device, and may be later than the
        // time of the save.
        foreach (var bed in Beds?.Beds ?? [])
            if (bed.Info is { } who && arrival.Save.saveDateTime is > 0 and < int.MaxValue and var saved)
                who.BacteriaGlobalTime = Math.Min(who.BacteriaGlobalTime, (int)saved);
    }

    public override IEnumerable<(RecordPart, Action<Save>)> Writes =>
        [(RecordPart.EmergencyIndicator, save => save.ShowEmergencyIndicator = ShowEmergencyIndicator)];

    public override void Teach(Platform.Plays.PlayVocabulary plays)
    {
        plays.Add("supply", _ =>
        {
            foreach (var (medicine, amount) in Beds.Beds.SelectMany(static bed => bed.Info?.requiredMedicines ?? []))
                Game.Instance.gameState().AddResource(medicine.reference, amount, canExceedLimit: true, EconomySource.DebugCheats);
        });
        plays.Add("examine", _ =>
        {
            foreach (var bed in Beds.Beds.Where(static bed => bed.Examination is not null))
            {
                Game.Instance.gameState().AddPositiveEnergy(bed.MissingEnergy, EconomySource.DebugCheats);
                bed.SetPatientToDiagnose();
            }
        });
    }

    public override IEnumerable<Reminder> Reminders => WardReminders.Of(Beds.Beds);

    public override void Settle(HospitalAreasMapController map, Save? save)
    {
        Clear();
        Beds = new SceneObject("Beds", map.Object).Add(new HospitalBedController());
        Ambulance = new SceneObject("Ambulance", map.Object).Add(new HospitalAmbulance());
        GameState.Get().IsFirstBedTaken = () => Beds.GetBedStatusForID(0) == HospitalBed.BedStatus.OccupiedBed;
    }

    public override void Clear()
    {
        if (Beds.IsAlive()) Beds.Object.Destroy();
        if (Ambulance.IsAlive()) Ambulance.Object.Destroy();
        Diagnosis = new HospitalDataHolder();
    }
}

/// <summary>Properties that the ward adds to the hospital's map and its services.</summary>
public static class WardExtensions
{
    extension(HospitalAreasMapController map)
    {
        public HospitalBedController hospitalBedController => AllFeatures.Of<Ward>().Beds;
    }

    extension(HospitalReferenceHolder services)
    {
        public HospitalAmbulance Ambulance => AllFeatures.Of<Ward>().Ambulance;
        public HospitalAISpawner? HospitalSpawner => AllFeatures.Of<Ward>().People;
    }
}
