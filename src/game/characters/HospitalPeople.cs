using Wendmoor.Platform.Plays;

namespace Wendmoor.Characters;

/// <summary>Sets up the components for people in a hospital's scene, and adds commands about people to automated plays.</summary>
public static class HospitalPeople
{
    public static void AddTo(SceneObject scene)
    {
        var people = new SceneObject("People", scene);
        var pools = people.Add<CharactersList>();
        var creator = people.Add(new CharacterCreator { Pools = pools });
        scene.Get<Base_ReferenceHolder>()!.PersonCreator = creator;
        people.Add(new VisitorSpawner(creator));
        people.Add(new PersonTapHandler());
        people.Add(new CloudsManager());
        var plays = PlayVocabulary.Current;
        plays.AddPrintCommand("people", static _ =>
            BasePatientAI.patients.Select((person, i) => $"{i + 1} {person.GetType().Name} {person.position} {person.CurrentActivity}"));
        plays.AddTarget("person", static line =>
            line.ReadInt("a person's number") is var number && BasePatientAI.patients.ElementAtOrDefault(number - 1) is { } person
            ? person.Object.Position + new System.Numerics.Vector3(0, 0.5f, 0)
            : throw new PlayFailure($"there is no person {number}"));
    }
}
