namespace Wendmoor.Wards;

/// <summary>
/// The patients who have been sent to one kind of diagnostic room. The first is being examined or on the way to the machine; the others wait in
/// their beds. The queue survives when the room is moved, but must be empty if there is no room.
/// </summary>
public sealed class DiagnosticQueue(DiagnosticRoomInfo kind)
{
    readonly List<BedPatientAI> patients = [];

    /// <summary>The places in the queue, including that of the patient in the machine.</summary>
    public WorkQueue Places { get; } = new(first: 2);

    public DiagnosticRoomInfo Kind => kind;
    public DiagnosticRoom? Room { get; private set; }

    /// <summary>The room while it is under construction or waiting to be unwrapped.</summary>
    public RotatableObject? Site => Room is null ? AreaMapController.Map?.FindRotatableObject(kind.Tag) : null;

    public IReadOnlyList<BedPatientAI> Patients => patients;

    public bool IsFull => patients.Count >= Places.Size;

    /// <summary>Returns the offer to buy one more place.</summary>
    public DiamondOffer OfferPlace(Action bought, System.Numerics.Vector3? spentAt = null) => Places.Offer(kind.Tag, spentAt, () => Room is not null, () =>
    {
        Room?.ShowQueue();
        bought();
    });

    /// <summary>Adds a patient; returns false if there is no room, no free place, or the patient is already in the queue.</summary>
    public bool Add(BedPatientAI patient)
    {
        if (Room is null || IsFull || patients.Contains(patient)) return false;
        patients.Add(patient);
        Number();
        return true;
    }

    /// <summary>Puts a patient back who was in the queue when the hospital was saved.</summary>
    /// <param name="place">The patient's place in the queue. Patients may be restored in a different order.</param>
    public bool Restore(BedPatientAI patient, int place)
    {
        if (Room is null || patients.Count >= WorkQueue.Most) return false;
        patient.queueID = Math.Max(place, 0);
        var behind = patients.FindIndex(other => other.queueID > patient.queueID);
        patients.Insert(behind < 0 ? patients.Count : behind, patient);
        Places.SetSize(Math.Max(Places.Size, patients.Count));
        return true;
    }

    /// <summary>
    /// Puts a patient back into the queue after loading, and into the machine if they were there or on their way when the hospital was saved.
    /// </summary>
    /// <param name="done">The seconds of the examination that are over; null for a patient who was only waiting.</param>
    /// <returns>The room that continues with the patient; null for a patient in bed.</returns>
    public DiagnosticRoom? GoOn(BedPatientAI patient, int place, double? done)
    {
        if (!Restore(patient, place)) GiveBack();
        else if (done is { } seconds && Room!.TakeBack(patient, seconds)) return Room;
        return null;
    }

    public void Remove(BedPatientAI patient)
    {
        patient.queueID = -1;
        if (patients.Remove(patient)) Number();
    }

    void Number()
    {
        for (var place = 0; place < patients.Count; place++) patients[place].queueID = place;
    }

    public void Open(DiagnosticRoom room) => Room = room;

    /// <summary>
    /// Called when the room is removed. All patients in the queue go back to bed and can be sent again, and the player gets the energy back.
    /// </summary>
    internal void Close(DiagnosticRoom room)
    {
        if (Room != room) return;
        Room = null;
        foreach (var patient in patients.ToArray())
        {
            Remove(patient);
            patient.CancelDiagnose();
            GiveBack();
        }
        Places.SetSize(0);
    }

    /// <summary>Refunds the energy for an examination that doesn't take place.</summary>
    internal void GiveBack()
    {
        if (!VisitingController.Visiting) Game.Instance.gameState().AddPositiveEnergy(kind.GetPositiveEnergyCost(), EconomySource.Diagnose, kind.Tag);
    }
}

/// <summary>The queues of all diagnostic rooms in the hospital.</summary>
public sealed class HospitalDataHolder
{
    readonly Dictionary<string, DiagnosticQueue> queues = GameData.Current.Shop.DrawerItems.OfType<DiagnosticRoomInfo>()
        .ToDictionary(static kind => kind.Tag, static kind => new DiagnosticQueue(kind));

    public IEnumerable<DiagnosticQueue> Queues => queues.Values;

    public DiagnosticQueue Of(DiagnosticRoomInfo kind) => queues[kind.Tag];

    /// <summary>Returns the queue for the patient's illness that needs or needed a diagnosis; null if there is none.</summary>
    public DiagnosticQueue? Of(HospitalCharacterInfo who) => For(who.requiredMedicines);

    /// <inheritdoc cref="Of(HospitalCharacterInfo)"/>
    public DiagnosticQueue? For(KeyValuePair<MedicineDatabaseEntry, int>[] needs) =>
        Array.Find(needs, static need => need.Key.IsDiagnosisMedicine()).Key?.DiagnosedInTag is { } tag ? queues.GetValueOrDefault(tag) : null;

    /// <summary>The patients in bed who could be sent to this queue.</summary>
    public IEnumerable<HospitalBed> WaitingFor(DiagnosticQueue queue) =>
        AllFeatures.Of<Ward>().Beds.Beds.Where(bed =>
            bed is { Patient: { queueID: < 0, MoveWithRoom: true }, Info: { RequiresDiagnosis: true } who } && Of(who) == queue);

    public int GetDiagnosedPatients() => queues.Values.Sum(static queue => queue.Room?.DiagnosedPatients ?? 0);
}
