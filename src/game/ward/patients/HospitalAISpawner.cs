using System.Globalization;

namespace Wendmoor.Wards;

/// <summary>Creates the nurses for the diagnostic rooms and the patients for the beds, except for VIPs.</summary>
public sealed class HospitalAISpawner(CharacterCreator creator)
{
    int spawnedCount;

    /// <summary>Creates a patient who has just arrived and walks to a bed. Returns null if the player's level is still too low for any illness.</summary>
    public HospitalPatientAI? SpawnPersonGoToBedWithID(Vector2i position, HospitalRoom destRoom, int localBedId) =>
        SpawnPatient(position, destRoom, localBedId, isAlreadyInBed: false);

    /// <summary>Creates a patient who is already in bed. Returns null if the player's level is still too low for any illness.</summary>
    public HospitalPatientAI? SpawnPersonToBed(HospitalRoom destRoom, int bedID) =>
        SpawnPatient(destRoom.ReacquireTakenSpot(bedID), destRoom, bedID, isAlreadyInBed: true);

    HospitalPatientAI? SpawnPatient(Vector2i position, HospitalRoom destRoom, int localBedId, bool isAlreadyInBed)
    {
        var person = !isAlreadyInBed && GameState.Get().IsTreatmentRoomInTutorialMode ? creator.DefinedHospitalCharacter(Biography.FirstEverBedPatient)
            : CreateRandomPerson();
        var patient = MakePatient(person);
        person.Get<HospitalCharacterInfo>()!.Randomize(GetGermRisk(destRoom), mustBeExamined: NextPatientMustBeExamined);
        if (person.Get<HospitalCharacterInfo>()!.requiredMedicines.Length == 0)
        {
            patient.Initialize(position);
            patient.IsoDestroy();
            return null;
        }
        patient.Initialize(position, destRoom, localBedId, isAlreadyInBed);
        return patient;
    }

    /// <summary>
    /// Returns the risk that a new patient carries germs. There is none if another patient in the room already has germs, if the player's level
    /// is too low, or if the tutorial hasn't introduced germs yet.
    /// </summary>
    static GermRisk GetGermRisk(HospitalRoom room) =>
        room.HasAnyPatientWithPlague() || !TutorialStatus.Progress.IsTutorialStepCompleted(StepTag.bacteria_emma_micro_5)
        || !TutorialStatus.SkippedTutorialConditionFulfilled(StepTag.bacteria_emma_micro_5, forceCheck: true) ? GermRisk.None
        : TutorialStatus.Progress.CurrentStepTag == StepTag.bacteria_spawn ? GermRisk.Certain : GermRisk.Usual;

    /// <summary>
    /// Whether the next patient must need an examination, because the tutorial's lesson about examinations can't begin without such a patient.
    /// </summary>
    static bool NextPatientMustBeExamined =>
        TutorialStatus.Progress.CurrentStepTag is StepTag.diagnose_xray_build or StepTag.diagnose_xray_unpack or StepTag.diagnose_spawn
        && !AllFeatures.Get<Ward>().PatientHooks.GetPatients().Any(static patient => patient.RequiresDiagnosis);

    /// <summary>Creates a patient from a line of a ward's saved text. Returns null if the line can't be read or the bed isn't free.</summary>
    public HospitalPatientAI? LoadPerson(HospitalRoom room, string line)
    {
        var parts = line.Split(HospitalPatientAI.PartSeparator);
        if (HospitalPatientAI.SavedPatient.Read(parts[0]) is not { } saved || !room.IsFree(saved.LocalBedId))
        {
            Log.Warning($"\"{line}\" isn't a patient of this ward; the bed is free.");
            return null;
        }
        var person = parts is [_, { Length: > 0 } biography, ..] ? creator.DefinedHospitalCharacter(biography) : CreateRandomPerson();
        var info = person.Get<HospitalCharacterInfo>()!;
        info.FromString(saved.Info);
        // A patient who needs no medicines could never be cured, so new needs are chosen.
        if (info.requiredMedicines.Length == 0) info.Randomize(fromSave: true);
        var patient = MakePatient(person);
        patient.Initialize(room, saved);
        return patient;
    }

    public NurseController SpawnNurse(DiagnosticRoom room)
    {
        var person = creator.CreateNurse(room.Tag);
        person.Name = $"Nurse {room.Tag}";
        var nurse = person.Add(new NurseController());
        nurse.Initialize(room);
        return nurse;
    }

    SceneObject CreateRandomPerson() =>
        creator.RandomHospitalCharacter(race: BaseGameState.RandomNumber(0, 3), gender: BaseGameState.RandomNumber(0, 2), PersonType.Patient, vip: false);

    HospitalPatientAI MakePatient(SceneObject person)
    {
        person.Name = string.Create(CultureInfo.InvariantCulture, $"Patient{spawnedCount++}");
        return person.Add(new HospitalPatientAI());
    }
}
