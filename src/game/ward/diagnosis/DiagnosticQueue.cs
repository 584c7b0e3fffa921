namespace Wendmoor.Wards;

/// <summary>
/// Who has been sent to one kind of diagnostic room: the first is examined or on the way there, the others wait in their beds. It stays when
/// the room is moved; without a room nobody can be in it.
/// </summary>
public sealed class DiagnosticQueue(DiagnosticRoomInfo kind)
{
    readonly List<BedPatientAI> patients = [];

    /// <summary>Also for whoever is in the machine.</summary>
    public WorkQueue Places { get; } = new(first: 2);

    public DiagnosticRoomInfo Kind => kind;
    public DiagnosticRoom? Room { get; private set; }

    /// <summary>The room while it is being built, or waits to be unwrapped.</summary>
    public RotatableObject? Site => Room is null ? AreaMapController.Map?.FindRotatableObject(kind.Tag) : null;

    public IReadOnlyList<BedPatientAI> Patients => patients;

    public bool IsFull => patients.Count >= Places.Size;

    /// <summary>Sells one more place.</summary>
    public DiamondOffer OfferPlace(Action bought, System.Numerics.Vector3? spentAt = null) => Places.Offer(kind.Tag, spentAt, () => Room is not null, () =>
    {
        Room?.ShowQueue();
        bought();
    });

    /// <summary>Sends somebody; false when there is no place or no room.</summary>
    public bool Add(BedPatientAI patient)
    {
        if (Room is null || IsFull || patients.Contains(patient)) return false;
        patients.Add(patient);
        Number();
        return true;
    }

    /// <summary>The same for somebody who was in there when the hospital was saved.</summary>
    /// <param name="place">Others may come back later than those behind them.</param>
    public bool Restore(BedPatientAI patient, int place)
    {
        if (Room is null || patients.Count >= WorkQueue.Most) return false;
        patient.queueID = Math.Max(place, 0);
        var behind = patients.FindIndex(other => other.queueID > patient.queueID);
        patients.Insert(behind < 0 ? patients.Count : behind, patient);
        Places.Become(Math.Max(Places.Size, patients.Count));
        return true;
    }

    /// <summary>Puts somebody back who was in there when the hospital was saved, and into the machine who was there or on the way.</summary>
    /// <param name="done">Seconds of the examination; none for who only waited.</param>
    /// <returns>The room that goes on with the patient; none for whoever lies in bed.</returns>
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

    /// <summary>The room has gone: everybody is back in bed and can be sent again, for what it has cost.</summary>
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
        Places.Become(0);
    }

    /// <summary>Returns the energy of an examination that doesn't happen.</summary>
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

    /// <summary>Where somebody's hidden illness is found; null for whoever has none.</summary>
    public DiagnosticQueue? Of(HospitalCharacterInfo who) => For(who.requiredMedicines);

    /// <inheritdoc cref="Of(HospitalCharacterInfo)"/>
    public DiagnosticQueue? For(KeyValuePair<MedicineDatabaseEntry, int>[] needs) =>
        Array.Find(needs, static need => need.Key.IsDiagnosisMedicine()).Key?.DiagnosedInTag is { } tag ? queues.GetValueOrDefault(tag) : null;

    /// <summary>Patients in bed who could be sent there.</summary>
    public IEnumerable<HospitalBed> WaitingFor(DiagnosticQueue queue) =>
        AllFeatures.Of<Ward>().Beds.Beds.Where(bed =>
            bed is { Patient: { queueID: < 0, MoveWithRoom: true }, Info: { RequiresDiagnosis: true } who } && Of(who) == queue);

    public int GetDiagnosedPatients() => queues.Values.Sum(static queue => queue.Room?.DiagnosedPatients ?? 0);
}
