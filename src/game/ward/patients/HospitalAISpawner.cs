using System.Globalization;

namespace Wendmoor.Wards;

/// <summary>Makes bed patients: new ones, who come by ambulance, and those of a save.</summary>
public sealed class HospitalAISpawner(CharacterCreator creator)
{
    int count;

    /// <summary>Somebody new who has just arrived and goes to a bed; null when no illness is known yet.</summary>
    public HospitalPatientAI? SpawnPersonGoToBedWithID(Vector2i position, HospitalRoom destRoom, int localBedId) =>
        Spawn(position, destRoom, localBedId, spawned: false);

    /// <summary>The same for somebody who lies there already.</summary>
    public HospitalPatientAI? SpawnPersonToBed(HospitalRoom destRoom, int bedID) => Spawn(destRoom.ReacquireTakenSpot(bedID), destRoom, bedID, spawned: true);

    HospitalPatientAI? Spawn(Vector2i position, HospitalRoom destRoom, int localBedId, bool spawned)
    {
        var person = !spawned && GameState.Get().IsTreatmentRoomInTutorialMode ? creator.DefinedHospitalCharacter(Biography.FirstEverBedPatient) : Anybody();
        var patient = Make(person);
        person.Get<HospitalCharacterInfo>()!.Randomize(GermsFor(destRoom), mustBeExamined: IsForLesson);
        if (person.Get<HospitalCharacterInfo>()!.requiredMedicines.Length == 0)
        {
            patient.Initialize(position);
            patient.IsoDestroy();
            return null;
        }
        patient.Initialize(position, destRoom, localBedId, spawned);
        return patient;
    }

    /// <summary>One in a room is enough, and the first comes when the player has heard of germs, or could have.</summary>
    static GermRisk GermsFor(HospitalRoom room) => room.HasAnyPatientWithPlague() || !Guides.Chain.IsTutorialStepCompleted(StepTag.bacteria_emma_micro_5)
        || !Guides.SkippedTutorialConditionFulfilled(StepTag.bacteria_emma_micro_5, forceCheck: true) ? GermRisk.None
        : Guides.Chain.CurrentStepTag == StepTag.bacteria_spawn ? GermRisk.Certain : GermRisk.Usual;

    /// <summary>Whoever builds the first machine that examines people, or has just unwrapped it, has somebody for it.</summary>
    static bool IsForLesson => Guides.Chain.CurrentStepTag is StepTag.diagnose_xray_build or StepTag.diagnose_xray_unpack or StepTag.diagnose_spawn
        && !AllFeatures.Of<Ward>().Bedside.Patients().Any(static patient => patient.RequiresDiagnosis);

    /// <summary>A patient from a ward's save text; null for one that can't be read, whose bed is free then.</summary>
    public HospitalPatientAI? LoadPerson(HospitalRoom room, string line)
    {
        var parts = line.Split(HospitalPatientAI.Parts);
        if (HospitalPatientAI.Saved.Read(parts[0]) is not { } saved || !room.IsFree(saved.Spot))
        {
            Log.Warning($"\"{line}\" is no patient of this ward; the bed is free.");
            return null;
        }
        var person = parts is [_, { Length: > 0 } biography, ..] ? creator.DefinedHospitalCharacter(biography) : Anybody();
        var info = person.Get<HospitalCharacterInfo>()!;
        info.FromString(saved.Info);
        // Somebody whom nothing cures would lie there for ever.
        if (info.requiredMedicines.Length == 0) info.Randomize(fromSave: true);
        var patient = Make(person);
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

    SceneObject Anybody() =>
        creator.RandomHospitalCharacter(BaseGameState.RandomNumber(0, 3), BaseGameState.RandomNumber(0, 2), PersonType.Patient, vip: false);

    HospitalPatientAI Make(SceneObject person)
    {
        person.Name = string.Create(CultureInfo.InvariantCulture, $"Patient{count++}");
        return person.Add(new HospitalPatientAI());
    }
}
