namespace Wendmoor.Wards;

/// <summary>
/// The patients who have been sent to one type of diagnostic room. The first one is examined, while the others wait in their beds. The queue
/// continues to exist when the room is moved. If the hospital has no such room, the queue is empty.
/// </summary>
public sealed class DiagnosticQueue(DiagnosticRoomInfo kind)
{
    readonly List<BedPatientAI> patients = [];

    /// <summary>The places in the queue, including that of the patient who is being examined.</summary>
    public QueueCapacity Capacity { get; } = new(initialSize: 2);

    public DiagnosticRoomInfo Kind => kind;
    public DiagnosticRoom? Room { get; private set; }

    /// <summary>The room while it is under construction or waiting for the player to open it; null if it is finished or doesn't exist.</summary>
    public RotatableObject? UnfinishedRoom => Room is null ? AreaMapController.Map?.FindRotatableObject(kind.Tag) : null;

    public IReadOnlyList<BedPatientAI> Patients => patients;

    public bool IsFull => patients.Count >= Capacity.Size;

    public DiamondOffer CreateSlotOffer(Action onBought, System.Numerics.Vector3? spentAmountPosition = null) =>
        Capacity.CreateOffer(kind.Tag, spentAmountPosition, isOwnerUsable: () => Room is not null, onBought: () =>
    {
        Room?.UpdateQueuePopup();
        onBought();
    });

    /// <summary>Adds a patient. Returns false if there is no finished room, if the queue is full, or if the patient is already in it.</summary>
    public bool Add(BedPatientAI patient)
    {
        if (Room is null || IsFull || patients.Contains(patient)) return false;
        patients.Add(patient);
        UpdateQueueIDs();
        return true;
    }

    /// <summary>
    /// Puts back a patient who was in the queue when the hospital was saved. Returns false if there is no finished room or if there are too many
    /// patients.
    /// </summary>
    /// <param name="queuePosition">The patient's place in the queue when the hospital was saved. Patients can be restored in any order.</param>
    public bool Restore(BedPatientAI patient, int queuePosition)
    {
        if (Room is null || patients.Count >= QueueCapacity.MaxSize) return false;
        patient.queueID = Math.Max(queuePosition, 0);
        var nextIndex = patients.FindIndex(other => other.queueID > patient.queueID);
        patients.Insert(nextIndex < 0 ? patients.Count : nextIndex, patient);
        Capacity.SetSize(Math.Max(Capacity.Size, patients.Count));
        return true;
    }

    /// <summary>
    /// Restores a patient who was in the queue when the hospital was saved, and continues their examination if it had begun. If the patient can't
    /// be put back into the queue, the energy for the examination is refunded.
    /// </summary>
    /// <param name="elapsed">The number of seconds that the examination has already lasted; null if it hadn't begun.</param>
    /// <returns>The room that continues the examination; null if the patient stays in bed.</returns>
    public DiagnosticRoom? RestoreDiagnosis(BedPatientAI patient, int queuePosition, double? elapsed)
    {
        if (!Restore(patient, queuePosition)) RefundEnergy();
        else if (elapsed is { } seconds && Room!.RestoreExamination(patient, seconds)) return Room;
        return null;
    }

    public void Remove(BedPatientAI patient)
    {
        patient.queueID = -1;
        if (patients.Remove(patient)) UpdateQueueIDs();
    }

    void UpdateQueueIDs()
    {
        for (var queuePosition = 0; queuePosition < patients.Count; queuePosition++) patients[queuePosition].queueID = queuePosition;
    }

    public void AssignRoom(DiagnosticRoom room) => Room = room;

    /// <summary>
    /// Called when the room is removed. Patients who are away for the examination go back to bed. Everybody in the queue can be sent again, and
    /// the player gets the energy back.
    /// </summary>
    internal void RemoveRoom(DiagnosticRoom room)
    {
        if (Room != room) return;
        Room = null;
        foreach (var patient in patients.ToArray())
        {
            Remove(patient);
            patient.CancelDiagnose();
            RefundEnergy();
        }
        Capacity.SetSize(0);
    }

    internal void RefundEnergy()
    {
        if (!VisitingController.Visiting) Game.Instance.gameState().AddPositiveEnergy(kind.GetPositiveEnergyCost(), EconomySource.Diagnose, kind.Tag);
    }
}

/// <summary>The hospital's queues, one for each type of diagnostic room.</summary>
public sealed class HospitalDataHolder
{
    readonly Dictionary<string, DiagnosticQueue> queues = GameData.Current.ObjectInfos.DrawerItems.OfType<DiagnosticRoomInfo>()
        .ToDictionary(static kind => kind.Tag, static kind => new DiagnosticQueue(kind));

    public IEnumerable<DiagnosticQueue> Queues => queues.Values;

    public DiagnosticQueue GetQueue(DiagnosticRoomInfo kind) => queues[kind.Tag];

    /// <summary>
    /// Returns the queue for the examination that the patient needs or has already had. Null if none of the patient's illnesses requires one.
    /// </summary>
    public DiagnosticQueue? GetQueue(HospitalCharacterInfo info) => GetQueue(info.requiredMedicines);

    /// <inheritdoc cref="GetQueue(HospitalCharacterInfo)"/>
    public DiagnosticQueue? GetQueue(KeyValuePair<MedicineDatabaseEntry, int>[] needs) =>
        Array.Find(needs, static need => need.Key.IsDiagnosisMedicine()).Key?.DiagnosedInTag is { } tag ? queues.GetValueOrDefault(tag) : null;

    /// <summary>Returns the beds of the patients who could be sent to this queue.</summary>
    public IEnumerable<HospitalBed> GetBedsWaitingFor(DiagnosticQueue queue) =>
        AllFeatures.Get<Ward>().Beds.Beds.Where(bed =>
            bed is { Patient: { queueID: < 0, MoveWithRoom: true }, Info: { RequiresDiagnosis: true } info } && GetQueue(info) == queue);

    public int GetDiagnosedPatients() => queues.Values.Sum(static queue => queue.Room?.DiagnosedPatients ?? 0);
}
