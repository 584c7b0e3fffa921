namespace Wendmoor.Wards;

/// <summary>The wards with their beds, the ambulance, the emergency building, and the rooms in which patients are examined.</summary>
sealed class Ward : Feature
{
    sealed record DiagnosticRooms(DiagnosticRoomInfo[] diagnosticRooms);

    sealed record WardRooms(HospitalRoomInfo[] wardRooms);

    // The beds and the ambulance are created again for each hospital that is shown.
    public HospitalBedController Beds { get; internal set; } = null!;
    public HospitalAmbulance Ambulance { get; private set; } = null!;

    public HospitalDataHolder DiagnosticQueues { get => field ??= new(); private set; }

    /// <summary>Null until <see cref="EnterScene"/> has been called.</summary>
    public HospitalAISpawner? PatientSpawner { get; private set; }

    internal BedPatientHooks PatientHooks { get; private set; } = new();

    /// <summary>
    /// Whether the tutorial's lesson about patients in bed isn't over yet. Until then, a tap on a ward always selects its first bed, and the
    /// patient card can't switch to other beds.
    /// </summary>
    internal static bool IsBeforeFirstCure => !TutorialStatus.Runner.IsTutorialStepCompleted(StepTag.cure_bed_patient);

    public Action<HospitalBed>? ShowCard { get; set; }

    public override IEnumerable<ShopRoomInfo> DrawerItems =>
    [
        .. Content.Read<DiagnosticRooms>("economy/diagnostic-rooms.json").diagnosticRooms,
        .. Content.Read<WardRooms>("economy/ward-rooms.json").wardRooms,
    ];

    public override void EnterScene(SceneObject scene)
    {
        var services = scene.Get<HospitalReferenceHolder>()!;
        PatientSpawner = new HospitalAISpawner(services.PersonCreator);
        PatientHooks = services.BedPatientHooks;
        PatientHooks.GetPatients = () =>
            Beds.IsAlive() ? Beds.Beds.Where(static bed => bed.VipSystem is null).Select(static bed => bed.Info).OfType<HospitalCharacterInfo>() : [];
        PatientHooks.GetSavedPatients = HospitalRoom.GetSavedPatients;
        NotificationCenter.Instance.PatientCardOpened.Notification += HandleCardOpened;
        NotificationCenter.Instance.PatientCardClosed.Notification += HandleCardClosed;
        BaseGameState.CelebrationBlockers.Add(IsCelebrating);
        DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.DailyQuestUpdate += MarkPatientsUnseen;
        services.VipBeds.Add = vipSystem =>
        {
            // If the VIP system asks for a bed again, the new one replaces the old one.
            Beds.RemoveBedsFromController([.. Beds.Beds.Where(bed => bed.VipSystem == vipSystem)]);
            var bed = new HospitalBed(ward: null, localBedId: 0) { VipSystem = vipSystem, Model = vipSystem.Bed };
            Beds.AddBedsToController([bed]);
            return bed;
        };
    }

    public override void LeaveScene()
    {
        NotificationCenter.Instance.PatientCardOpened.Notification -= HandleCardOpened;
        NotificationCenter.Instance.PatientCardClosed.Notification -= HandleCardClosed;
        BaseGameState.CelebrationBlockers.Remove(IsCelebrating);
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
    public override int GetNeededAmount(MedicineRef goods) => goods.type != MedicineType.Fake || !Beds.IsAlive() ? 0
        : Beds.Beds.Select(static bed => bed.ExaminationQueue).OfType<DiagnosticQueue>().Distinct()
            .Where(static queue => queue is { Room: not null, Patients.Count: 0 })
            .Sum(static queue => queue.Kind.GetPositiveEnergyCost());

    /// <summary>Marks the details of every patient as unseen, so that looking at them counts towards new daily tasks.</summary>
    void MarkPatientsUnseen()
    {
        foreach (var bed in Beds?.Beds ?? [])
            if (bed.Info is { } patient) patient.WasPatientInfoSeen = false;
    }

    /// <summary>The time at which the celebration of the last cured patient ends. A new level isn't celebrated before then.</summary>
    internal double CelebrationEndTime { get; set; } = double.NegativeInfinity;

    bool IsCelebrating() => Engine.Current.Clock.Time < CelebrationEndTime;

    static void HandleCardOpened(PatientCardOpenedEventArgs card) => GameState.Get().PatientOnCard = card.info;
    static void HandleCardClosed(PatientCardClosedEventArgs _) => GameState.Get().PatientOnCard = null;

    public override void SetUpMainScreen(HospitalUIController hub) => ShowCard = hub.PatientCard.Open;

    public override IEnumerable<(string, Func<SuperObject>)> Buildings => [(nameof(Emergency), static () => new Emergency())];

    public override IEnumerable<(string, Action<BaseUIController>)> Screens => SampleCards.All;

    /// <summary>Whether a sign over the emergency building invites the player to open the overview of all beds.</summary>
    public bool ShowEmergencyIndicator { get; set; }

    public override void Read(LoadContext context) => ShowEmergencyIndicator = context.Save.ShowEmergencyIndicator;

    public override void ReadAfterRooms(LoadContext context)
    {
        // Old saves don't contain the total number of examinations, but only how many each machine has done.
        if (context.Save.AdvancedPatientCounter?.Split(';') is not { Length: > 5 })
            GameState.Get().PatientsCount.PatientsDiagnosedCount = DiagnosticQueues.GetDiagnosedPatients();
        // In old saves, the time at which a patient was exposed to germs is in the player's local time instead of UTC, and may be later than the
        // time of the save.
        foreach (var bed in Beds?.Beds ?? [])
            if (bed.Info is { } patient && context.Save.saveDateTime is > 0 and < int.MaxValue and var saved)
                patient.BacteriaGlobalTime = Math.Min(patient.BacteriaGlobalTime, (int)saved);
    }

    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters =>
        [(RecordPart.EmergencyIndicator, save => save.ShowEmergencyIndicator = ShowEmergencyIndicator)];

    public override void AddPlayCommands(Platform.Plays.PlayVocabulary plays)
    {
        plays.AddCommand("supply", _ =>
        {
            foreach (var (medicine, amount) in Beds.Beds.SelectMany(static bed => bed.Info?.requiredMedicines ?? []))
                Game.Instance.gameState().AddResource(medicine.reference, amount, canExceedLimit: true, EconomySource.DebugCheats);
        });
        plays.AddCommand("examine", _ =>
        {
            foreach (var bed in Beds.Beds.Where(static bed => bed.ExaminationQueue is not null))
            {
                Game.Instance.gameState().AddPositiveEnergy(bed.MissingEnergy, EconomySource.DebugCheats);
                bed.SetPatientToDiagnose();
            }
        });
    }

    public override IEnumerable<Reminder> Reminders => WardReminders.GetReminders(Beds.Beds);

    public override void SetUpSite(HospitalAreasMapController map, Save? save)
    {
        LeaveHospital();
        Beds = new SceneObject("Beds", map.Object).Add(new HospitalBedController());
        Ambulance = new SceneObject("Ambulance", map.Object).Add(new HospitalAmbulance());
        GameState.Get().IsFirstBedTaken = () => Beds.GetBedStatusForID(0) == HospitalBed.BedStatus.OccupiedBed;
    }

    public override void LeaveHospital()
    {
        if (Beds.IsAlive()) Beds.Object.Destroy();
        if (Ambulance.IsAlive()) Ambulance.Object.Destroy();
        DiagnosticQueues = new HospitalDataHolder();
    }
}

public static class WardExtensions
{
    extension(HospitalAreasMapController map)
    {
        public HospitalBedController hospitalBedController => AllFeatures.Get<Ward>().Beds;
    }

    extension(HospitalReferenceHolder services)
    {
        public HospitalAmbulance Ambulance => AllFeatures.Get<Ward>().Ambulance;
        public HospitalAISpawner? HospitalSpawner => AllFeatures.Get<Ward>().PatientSpawner;
    }
}
