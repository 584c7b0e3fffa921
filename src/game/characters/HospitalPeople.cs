using Wendmoor.Platform.Plays;

namespace Wendmoor.Core
{
    public sealed partial class HospitalReferenceHolder
    {
        /// <summary>Makes patients and staff.</summary>
        public CharacterCreator PersonCreator { get; set; } = null!;
    }
}

namespace Wendmoor.Characters
{
    /// <summary>Brings the people into the hospital's scene: those made ahead, who makes somebody of them, and the first visitors.</summary>
    public static class HospitalPeople
    {
        public static void AddTo(SceneObject scene)
        {
            var people = new SceneObject("People", scene);
            var pools = people.Add<CharactersList>();
            var creator = people.Add(new CharacterCreator { Pools = pools });
            scene.Get<HospitalReferenceHolder>()!.PersonCreator = creator;
            people.Add(new Visitors(creator));
            scene.Get<HospitalReferenceHolder>()!.ClinicAI = people.Add(new ClinicAISpawner(creator));
            var plays = PlayVocabulary.Current;
            plays.AddPrint("people", static _ => BasePatientAI.patients.Select((person, i) => $"{i + 1} {person.GetType().Name} {person.position} {person.Doing}"));
            plays.AddTarget("person", static line => line.Whole("a person's number") is var number && BasePatientAI.patients.ElementAtOrDefault(number - 1) is { } person
                ? person.Object.Position + new System.Numerics.Vector3(0, 0.5f, 0)
                : throw new PlayFailure($"there is no person {number}"));
        }
    }

    /// <summary>Where people come from: <c>people</c> in content/map/places.json.</summary>
    public sealed record PeoplePlaces(Vector2i[] startingPoints, PeoplePlaces.Unlocked[] startingPointsByLevel, Vector2i firstPatient, Vector2i levelUpPatient,
        Vector2i patientKid, Vector2i tutorialKid, Vector2i[] SpawnPoints, Vector2i[] VIPspots)
    {
        /// <summary>The starting points in use from a hospital level on, by their places in the list.</summary>
        public sealed record Unlocked(int fromLevel, int[] points);

        static readonly PerRun<PeoplePlaces> read = new(() => SitePlaces.Of<PeoplePlaces>("people"));
        public static PeoplePlaces Read() => read.Value;

        public Vector2i RandomStart(int level)
        {
            var open = Array.FindLast(startingPointsByLevel, step => step.fromLevel <= level)?.points ?? startingPointsByLevel[0].points;
            return startingPoints[open[BaseGameState.RandomNumber(open.Length)]];
        }
    }
}
