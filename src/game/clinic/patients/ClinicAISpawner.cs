using System.Globalization;

namespace Wendmoor.Clinics;

/// <summary>Creates the clinic's patients and doctors.</summary>
public sealed class ClinicAISpawner(CharacterCreator creator) : Component
{
    const float SpawnInterval = 1;

    readonly Queue<ClinicPatientAI> toActivate = new();
    readonly Queue<int> pendingLevels = new();
    int patientCount;
    double lastActivationTime;

    // This can't wait for OnStarted, because the hospital may be loaded before OnStarted is called.
    protected override void OnCreated()
    {
        lastActivationTime = Engine.Current.Clock.Time;
        BaseGameState.OnLevelUp += SpawnPatientOnLevelUp;
    }

    protected override void OnDestroyed() => BaseGameState.OnLevelUp -= SpawnPatientOnLevelUp;

    // Patients appear one at a time, even if the rooms have requested several at once.
    protected override void OnFrame()
    {
        if (pendingLevels.Count > 0 && AreaMapController.Map is { Reconstructed: true } map) SpawnPatientFor(pendingLevels.Dequeue(), map);
        var now = Engine.Current.Clock.Time;
        if (now - lastActivationTime <= SpawnInterval) return;
        lastActivationTime = now;
        while (toActivate.TryDequeue(out var next))
            if (next.IsAlive() && !next.Object.Active)
            {
                next.Object.Active = true;
                return;
            }
    }

    /// <summary>Creates a new patient on the street, who will come to this doctor's room.</summary>
    public ClinicPatientAI SpawnPatient(DoctorRoom destinationRoom, bool male)
    {
        var start = PeoplePlaces.Read().GetRandomStartingPoint(Game.Instance.gameState().GetHospitalLevel());
        var person = creator.RandomPatient(male);
        SetObjectName(person);
        person.Get<ClinicCharacterInfo>()!.Initialize(GetDisease(destinationRoom));
        var patient = person.Add(new ClinicPatientAI { startingPoint = start });
        patient.Initialize(start, destinationRoom);
        person.Active = false;
        toActivate.Enqueue(patient);
        ClinicPatientAI.Patients.Add(patient);
        return patient;
    }

    /// <summary>
    /// Creates a patient with the position and activity in <paramref name="info"/>, which has the format of the first part of a saved patient.
    /// </summary>
    /// <param name="biography">The patient's saved identity. If it is empty, the patient gets a new one.</param>
    public ClinicPatientAI LoadPatient(DoctorRoom? destinationRoom, string info, string biography, bool isFirstEver, ClinicDiseaseDatabaseEntry? clinicDisease)
    {
        var person = biography.Length > 0
            ? creator.DefinedClinicCharacter(biography)
            : isFirstEver ? creator.FirstEverPatient() : creator.RandomPatient(male: true);
        SetObjectName(person);
        person.Get<ClinicCharacterInfo>()!.Initialize(clinicDisease ?? (destinationRoom is null ? null : GetDisease(destinationRoom)));
        var patient = person.Add(new ClinicPatientAI { isFirstEver = isFirstEver });
        patient.Initialize(destinationRoom, info);
        return patient;
    }

    /// <summary>Restores a patient from a whole saved line; returns null if it can't be read.</summary>
    public BasePatientAI? LoadPatient(DoctorRoom? destinationRoom, string line)
    {
        if (destinationRoom is not null && line.StartsWith('C')) return GiveDisease(ChildFactory?.LoadKid?.Invoke(destinationRoom, line), destinationRoom);
        var parts = line.Split(ClinicPatientAI.PartSeparator);
        if (parts is not [['A', ..] info, var biography, ..] || !Vector2i.TryParse(info[1..].Split(ClinicPatientAI.FieldSeparator)[0], out _))
        {
            Log.Warning($"\"{line}\" isn't a patient for the clinic; it is left out.");
            return null;
        }
        var disease = int.TryParse(parts.ElementAtOrDefault(2), CultureInfo.InvariantCulture, out var id)
            ? Diseases.FirstOrDefault(disease => disease.id == id) : null;
        return LoadPatient(destinationRoom, info, biography, parts.ElementAtOrDefault(3) == "True", disease);
    }

    static ChildPatientFactory? ChildFactory => ReferenceHolder.GetHospital()?.Children;

    public static bool CanGetKids => ChildFactory?.SpawnKid is not null;

    public static BasePatientAI? SpawnKid(DoctorRoom destinationRoom) => GiveDisease(ChildFactory?.SpawnKid?.Invoke(destinationRoom), destinationRoom);

    static BasePatientAI? GiveDisease(BasePatientAI? kid, DoctorRoom room)
    {
        kid?.Get<ClinicCharacterInfo>()?.Initialize(GetDisease(room));
        return kid;
    }

    static IReadOnlyList<ClinicDiseaseDatabaseEntry> Diseases => GameData.Current.Medicines.ClinicDiseases;

    static ClinicDiseaseDatabaseEntry? GetDisease(DoctorRoom room) => Diseases.FirstOrDefault(disease => disease.id == room.Kind.CuredDisease);

    void SetObjectName(SceneObject person) => person.Name = string.Create(CultureInfo.InvariantCulture, $"Patient_{patientCount++}");

    public DoctorController SpawnDoctor(DoctorRoom destinationRoom)
    {
        var person = creator.CreateDoctor(destinationRoom.Tag);
        person.Name = $"Doctor {destinationRoom.Object.Name}";
        var doctor = person.Add(new DoctorController());
        doctor.Initialize(destinationRoom);
        return doctor;
    }

    /// <summary>Creates the very first patient of a new hospital, who comes from the street. Returns null if there are already patients.</summary>
    public ClinicPatientAI? SpawnFirstEverClinicPatient()
    {
        if (ClinicPatientAI.Patients.Count > 0) return null;
        var patient = LoadPatient(destinationRoom: null, $"A{PeoplePlaces.Read().firstPatient}", biography: "", isFirstEver: true, Diseases[0]);
        patient.Play(AnimHash.Headache_2);
        ClinicPatientAI.Patients.Add(patient);
        // Players don't level up to level 1, so it is reported here, when the first patient comes.
        TenjinController.ReportLevelUp(1);
        return patient;
    }

    /// <summary>
    /// Called after a level-up. If the new level unlocks a kind of doctor, creates a patient who needs one, but not before the hospital has been
    /// loaded.
    /// </summary>
    void SpawnPatientOnLevelUp()
    {
        if (AreaMapController.Map is not { VisitingMode: false } map) return;
        var level = Game.Instance.gameState().GetHospitalLevel();
        if (map.Reconstructed) SpawnPatientFor(level, map); else pendingLevels.Enqueue(level);
    }

    void SpawnPatientFor(int level, AreaMapController map)
    {
        if (Diseases.FirstOrDefault(disease => disease.id > 0
            && GameData.Current.ObjectInfos.Find(disease.Doctor)?.unlockLVL == level) is not { } newDisease) return;
        var patient = LoadPatient(destinationRoom: null, $"A{PeoplePlaces.Read().levelUpPatient}", biography: "", isFirstEver: false, newDisease);
        ClinicPatientAI.Patients.Add(patient);
        patient.GoToReception(map.FindRotatableObjectExist(newDisease.Doctor), stateFromSave: 0, queueSpot: -1);
    }

    // Patients who aren't saved by a room ---------------------------------------------------------------------------------

    public static List<string> SaveToStringList() =>
        [.. ClinicPatientAI.Patients.Where(static patient => patient.IsAlive() && (patient.room is null || patient is { isFirstEver: true, isGoHome: true }))
            .Select(static patient => patient.SaveToString())];

    public void LoadFromStringList(List<string>? saveList)
    {
        foreach (var patient in ClinicPatientAI.Patients.ToArray())
            if (patient.isFirstEver || patient.isGoHome || patient.room is null)
            {
                patient.IsoDestroy();
                ClinicPatientAI.Patients.Remove(patient);
            }
        foreach (var line in saveList ?? [])
            SafeParsing.ParseOrLog(line, () =>
            {
                if (LoadPatient(destinationRoom: null, line) is ClinicPatientAI patient
                    && !ClinicPatientAI.Patients.Contains(patient)) ClinicPatientAI.Patients.Add(patient);
            });
    }
}
