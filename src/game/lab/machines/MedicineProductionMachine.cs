namespace Wendmoor.Lab;

/// <summary>
/// A machine that turns ingredients into medicines of one type. It works through a short queue, and finished medicines wait above the machine
/// until they are collected.
/// </summary>
public sealed partial class MedicineProductionMachine : RotatableObject, IProductables, IMedicineSource, IInfoSubject
{
    public const string ElixirMixer = "ElixirLab";

    readonly Queue<MedicineRef> productionQueue = new();
    readonly WorkTimer timer;

    float productionTime;

    /// <summary>Whether the player has chosen to finish the current medicine at once, which usually costs diamonds.</summary>
    bool speedUpUsed;

    public MedicineProductionMachine() => timer = new(() => productionTime);

    public MedicineProductionMachineInfo MachineInfo => (MedicineProductionMachineInfo)info.infos;
    public MedicineType productedMedicines => MachineInfo.productedMedicine;

    /// <summary>The medicine that is being made; null if there is none.</summary>
    public MedicineRef? actualMedicine { get; private set; }

    /// <summary>The seconds until the current medicine is finished.</summary>
    public float ActualMedicineProductionTime => (float)timer.SecondsLeft;

    /// <summary>The medicines that are waiting to be made, with the next one first.</summary>
    public IReadOnlyCollection<MedicineRef> WaitingMedicines => productionQueue;

    /// <summary>The medicine that is being made, followed by those that are waiting.</summary>
    IEnumerable<MedicineRef> QueuedMedicines => actualMedicine is { } current ? productionQueue.Prepend(current) : productionQueue;

    /// <summary>The total number of medicines that this machine has made.</summary>
    public int ProducedMedicines { get; private set; }

    /// <summary>Whether the machine stands on the map and isn't being moved.</summary>
    public bool ShouldWork => Anchored && ProperlySet;

    public int maxQueue => QueueCapacity.MaxSize;

    /// <summary>The places in the queue, including the one for the medicine that is being made.</summary>
    public QueueCapacity Slots => field ??= new(initialSize: Tag == ElixirMixer ? 3 : 2, freeSlots: 1);

    public int QueueSize => Slots.Size;

    public bool HasFreeSlotsForProduction() => productionQueue.Count + 1 < QueueSize;
    public bool IsProducing() => ShouldWork && actualMedicine is not null;

    protected override void OnConstructionStarted()
    {
        var events = NotificationCenter.Instance;
        switch (Tag)
        {
            case "SyrupLab": events.SyrupLabAdded.Invoke(new SyrupLabAddedEventArgs(this, Tag)); break;
            case ElixirMixer: events.ElixirMixerAdded.Invoke(new ElixirMixerAddedEventArgs(this, Tag)); break;
            case "PillLab": events.PillMakerAdded.Invoke(new BaseNotificationEventArgs()); break;
        }
    }

    /// <summary>Returns the seconds until the machine has nothing more to do.</summary>
    public double GetTimeToEndProduction() => timer.SecondsLeft + productionQueue.Sum(static medicine => medicine.Entry.ProductionTime);

    public double? GetSecondsUntilReady(MedicineRef medicine, int amount)
    {
        if (!IsProducing()) return null;
        var seconds = timer.SecondsLeft;
        if (medicine.Equals(actualMedicine)) amount--;
        foreach (var next in productionQueue.TakeWhile(_ => amount > 0))
        {
            seconds += next.Entry.ProductionTime;
            if (medicine.Equals(next)) amount--;
        }
        return amount <= 0 ? seconds : null;
    }

    public int GetMedicineCountInQueue(MedicineRef medicine) => QueuedMedicines.Count(medicine.Equals);

    // On the map ----------------------------------------------------------------------------------------------------------

    public override void Initialize(Rotations info, Vector2i position, Rotation rotation, State _state, bool shouldDisappear)
    {
        base.Initialize(info, position, rotation, _state, shouldDisappear);
        if (_state == State.working) AddToBuiltMachines(); else Object.Add(new FirstMedicineSign(this, productedMedicines));
    }

    protected override MasterableProperties SetupMasterableProperties() => MedicineProductionMasterableProperties.Create(Tag);

    public override int CalcTimeToMastershipUpgrade(int medicines) => actualMedicine is null || productionQueue.Count + 1 < medicines ? int.MaxValue
        : (int)MathF.Ceiling(ActualMedicineProductionTime + productionQueue.Take(medicines - 1).Sum(static medicine => medicine.Entry.ProductionTime));

    void AddToBuiltMachines()
    {
        if (!BaseGameState.BuiltProductionMachines.Contains(this)) BaseGameState.BuiltProductionMachines.Add(this);
    }

    protected override void OnDestroyed() => BaseGameState.BuiltProductionMachines.Remove(this);

    public override void IsoDestroy()
    {
        CloseQueuePopup();
        foreach (var medicine in QueuedMedicines) MedicineBadgeHintsController.Get().RemoveMedInProduction(medicine);
        base.IsoDestroy();
    }

    // Work ----------------------------------------------------------------------------------------------------------------

    /// <summary>Adds the medicine to the queue if there is room for it. If ingredients are missing, the player can buy them first.</summary>
    public void AddMedicineToQueue(MedicineRef medicine)
    {
        if (map.VisitingMode) return;
        if (!HasFreeSlotsForProduction())
        {
            BaseHover.ShowLimitMessage(Toast.MachineQueueIsFull);
            return;
        }
        if (!BoosterManager.Instance.NeedsNoIngredients && !GameState.Get().GetPrerequisitesForMedicine(medicine, this))
        {
            Log.Info("not enough prerequisite");
            return;
        }
        if (!BoosterManager.Instance.NeedsNoIngredients) AnimateIngredients(medicine);
        Enqueue(medicine);
        SoundsController.Instance.PlayCureInSlot();
        if (MedicineProductionHover.tutorialMode && medicine is { type: MedicineType.Syrop, id: 1 })
            NotificationCenter.Instance.BlueSyrupProductionStarted.Invoke(new BlueSyrupProductionStartedEventArgs());
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.MedicineQueued);
        if (ShouldWork && actualMedicine is null)
        {
            StartNextMedicine();
            PlaySoundAfterDelay();
        }
        BounceMachineObject();
        hover?.Refresh();
    }

    void Enqueue(MedicineRef medicine)
    {
        productionQueue.Enqueue(medicine);
        MedicineBadgeHintsController.Get().AddSingleMedInProduction(medicine, amount: 1);
    }

    public override void IsoUpdate()
    {
        base.IsoUpdate();
        if (!ShouldWork || actualMedicine is null && productionQueue.Count == 0) return;
        timer.Advance(Engine.Current.Clock.Delta);
        if (actualMedicine is not null && !timer.IsFinished) return;
        var (hasFinished, hasStarted) = AdvanceQueue();
        if (!hasFinished && !hasStarted) return;
        if (hasFinished && !map.VisitingMode) SoundsController.Instance.PlayMedicineReady();
        BounceMachineObject();
        if (hasStarted) hover?.ShowMoveUp(); else hover?.Refresh();
    }

    /// <summary>Finishes the current medicine and starts the next one.</summary>
    (bool HasFinished, bool HasStarted) AdvanceQueue()
    {
        var finished = StopMakingMedicine();
        var hasStarted = StartNextMedicine();
        var isBought = speedUpUsed;
        speedUpUsed = false;
        if (finished is not null) HandleFinishedMedicine(finished, isBought);
        return (finished is not null, hasStarted);
    }

    bool StartNextMedicine()
    {
        var hasStarted = actualMedicine is null && productionQueue.TryDequeue(out var next) && StartMedicine(next);
        UpdateMovingParts();
        return hasStarted;
    }

    bool StartMedicine(MedicineRef medicine, float? secondsLeft = null)
    {
        actualMedicine = medicine;
        productionTime = Math.Max(medicine.Entry.ProductionTime, secondsLeft ?? 0);
        timer.StartWithSecondsLeft(secondsLeft ?? productionTime);
        return true;
    }

    /// <returns>The medicine that has just been finished; null if none was being made.</returns>
    MedicineRef? StopMakingMedicine()
    {
        if (actualMedicine is not { } finished) return null;
        timer.Stop();
        actualMedicine = null;
        ProducedMedicines++;
        CreateCollectable(finished, amount: 1, isPositiveEnergy: false);
        // This must happen before the next medicine starts, because a higher level of mastery may shorten its production time.
        if (!map.VisitingMode)
        {
            masterableProperties!.AddMasteryProgress(1);
            GameState.Get().CuresCount.AddProducedMedicines(1);
        }
        return finished;
    }

    void HandleFinishedMedicine(MedicineRef finished, bool isBought)
    {
        var isLesson = MedicineProductionHover.tutorialMode;
        MedicineBadgeHintsController.Get().RemoveMedInProduction(finished);
        if (isBought && !isLesson) CollectNewestMedicine();
        if (isLesson && finished.type == MedicineType.Syrop)
            NotificationCenter.Instance.BlueSyrupExtractionCompleted.Invoke(new BlueSyrupExtractionCompletedArgs(isBought));
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.MedicineReady, isAutomatic: true);
    }

    /// <summary>
    /// Collects the medicine that the player has just paid to finish, even if others have been waiting for longer or the storage is full.
    /// </summary>
    void CollectNewestMedicine()
    {
        if (collectables is not [.., var newest]) return;
        collectables.RemoveAt(collectables.Count - 1);
        collectables.Insert(0, newest);
        CollectCollectable(overflowStorage: true);
    }

    public override void EmulateTime(TimePassedObject timePassed)
    {
        base.EmulateTime(timePassed);
        if (actualMedicine is null || timePassed.GetTimePassed() < 1) return;
        timer.CatchUp(timePassed, _ => AdvanceQueue());
        hover?.Refresh();
    }

    // Saving --------------------------------------------------------------------------------------------------------------

    // Example: "3/12.50/2/Syrop(2)/Syrop(0)/41" means that the queue has 3 places, that the current medicine needs another 12.5 seconds, that
    // there are 2 medicines in the queue (Syrop(2), which is the current one, and Syrop(0)), and that the machine has finished 41 medicines so
    // far. The progress of its mastery follows after a semicolon.
    public override string SaveToString()
    {
        var medicines = QueuedMedicines.ToList();
        return base.SaveToString() + ";" + SaveText.Join('/',
        [
            Slots.GetCheckedSize(Tag + " queueSize"),
            WorkTimer.ToText(Checkers.CheckedAmount(ActualMedicineProductionTime, -1, float.MaxValue, Tag + "actualMedicineProductiontime")),
            medicines.Count,
            .. medicines.Select(medicine => Checkers.CheckedMedicine(medicine, Tag)),
            ProducedMedicines,
        ]) + ";" + masterableProperties!.SaveToStringMastership();
    }

    public override void LoadFromString(string str, TimePassedObject timePassed, int actionsDone)
    {
        base.LoadFromString(str, timePassed, actionsDone);
        if (str.Split(';') is not [_, var machineData, ..]) return;
        var fields = machineData.Split('/');
        var (places, medicines) = ParseQueue(fields);
        Slots.SetSize(places);
        if (SaveText.TryParse(fields[^1], out int produced) && fields.Length > 3) ProducedMedicines = Math.Max(produced, 0);
        // The mastery must be read before the first medicine starts, because it affects the production time.
        masterableProperties!.LoadFromString(str, ProducedMedicines);
        foreach (var medicine in medicines)
            if (medicine is not null) Enqueue(medicine);
        var secondsLeft = WorkTimer.TryParse(fields.ElementAtOrDefault(1), out var time) ? (float)Math.Clamp(time, 0, MaxProductionTime) : 0;
        if (medicines is [not null, ..]) StartMedicine(productionQueue.Dequeue(), secondsLeft);
        StartNextMedicine();
    }

    const float MaxProductionTime = 24 * 3600;

    /// <summary>Reads the number of places and the medicines in them. Invalid medicines become null.</summary>
    (int Places, MedicineRef?[] Medicines) ParseQueue(string[] fields) =>
        (Slots.ParseSize(fields[0]),
        [.. fields.Skip(3).TakeWhile(static text => !SaveText.TryParse(text, out int _)).Take(maxQueue).Select(MedicineRef.Parse)
            // Medicines of type Fake can't be produced, and the game couldn't be saved with one in the queue.
            .Select(static medicine => medicine is { type: MedicineType.Fake } ? null : medicine)]);

    (int Places, MedicineRef?[] Medicines) QueueContents =>
        hasUnreadContents && LastSubclassPart.Split(';') is [_, var machineData, ..] ? ParseQueue(machineData.Split('/')) : (QueueSize, [.. QueuedMedicines]);

    /// <summary>The diamonds that the player has paid for places in the queue. They are refunded if the machine has to be put into storage.</summary>
    protected override int RefundedDiamonds => Slots.GetTotalPrice(QueueContents.Places);

    protected override IEnumerable<(MedicineRef Medicine, int Amount)> RefundedMedicines =>
        QueueContents.Medicines.OfType<MedicineRef>().Select(static medicine => (medicine, 1)).Concat(base.RefundedMedicines);
}
