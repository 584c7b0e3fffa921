using System.Globalization;

namespace Wendmoor.Hospital;

/// <summary>Makes bed patients: new ones, who come by ambulance, and those of a save.</summary>
public sealed class HospitalAISpawner(CharacterCreator creator)
{
    int count;

    /// <summary>Somebody new who has just arrived and goes to a bed; null when no illness is known yet.</summary>
    public HospitalPatientAI? SpawnPersonGoToBedWithID(Vector2i position, HospitalRoom destRoom, int localBedId)
    {
        var person = creator.RandomHospitalCharacter(BaseGameState.RandomNumber(0, 3), BaseGameState.RandomNumber(0, 2), PersonType.Patient, vip: false);
        var patient = Make(person);
        person.Get<HospitalCharacterInfo>()!.Randomize();
        patient.Initialize(position, destRoom, localBedId);
        if (patient.Info.requiredMedicines.Length > 0) return patient;
        patient.IsoDestroy();
        return null;
    }

    /// <summary>A patient from a ward's save text; null for one that can't be read, whose bed is free then.</summary>
    public HospitalPatientAI? LoadPerson(HospitalRoom room, string line)
    {
        var parts = line.Split(HospitalPatientAI.Parts);
        if (HospitalPatientAI.Saved.Read(parts[0]) is not { } saved || !room.IsFree(saved.Spot))
        {
            Log.Warning($"\"{line}\" is no patient of this ward; the bed is free.");
            return null;
        }
        var person = parts is [_, { Length: > 0 } biography, ..] ? creator.DefinedHospitalCharacter(biography)
            : creator.RandomHospitalCharacter(BaseGameState.RandomNumber(0, 3), BaseGameState.RandomNumber(0, 2), PersonType.Patient, vip: false);
        var info = person.Get<HospitalCharacterInfo>()!;
        info.FromString(saved.Info);
        // Somebody whom nothing cures would lie there for ever.
        if (info.requiredMedicines.Length == 0) info.Randomize(fromSave: true);
        var patient = Make(person);
        patient.Initialize(room, saved);
        return patient;
    }

    HospitalPatientAI Make(SceneObject person)
    {
        person.Name = string.Create(CultureInfo.InvariantCulture, $"Patient{count++}");
        return person.Add(new HospitalPatientAI());
    }
}
