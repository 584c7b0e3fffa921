using Wendmoor.Platform.Plays;

namespace Wendmoor.Life;

/// <summary>Adds animals to the site. In the hospital's scene, it also adds cars and background sounds.</summary>
sealed class AmbientLife : Feature
{
    SceneObject? life;
    CarsManager? cars;

    public override Scenes Scenes => Scenes.All;

    public override void EnterScene(SceneObject scene)
    {
        life = new SceneObject("Life", scene);
        var random = new RandomGenerator(Engine.Current.VisualRandom.Below(int.MaxValue));
        if (scene.Get<MaternityReferenceHolder>() is not null)
        {
            life.Add(new AnimalController(SitePlaces.Read<AnimalPlaces>("animals", SitePlaces.MaternityFile), random));
            return;
        }
        var roads = Roads.Read();
        cars = life.Add(new CarsManager(roads.car, random));
        life.Add(new AmbientSounds());
        life.Add(new AnimalController(SitePlaces.Read<AnimalPlaces>("animals"), random));
    }

    public override void LeaveHospital() => cars?.CloseSpeechBubble();

    public override IEnumerable<DailyTask.DailyTaskType> DailyTasks => [DailyTask.DailyTaskType.TapTheDear, DailyTask.DailyTaskType.BlueBirdHunting];

    public override void AddPlayCommands(PlayVocabulary plays) =>
        plays.AddTarget("life", line =>
            line.ReadWord("car, Deer, BlueBird, Bird or Butterfiles") is var name && life?.Children.FirstOrDefault(child => child.Name == name) is { } found
            ? found.Position + new System.Numerics.Vector3(0, 0.3f, 0)
            : throw new PlayFailure($"there is no {name} on the map"));

    internal static bool IsMapLoaded => AreaMapController.Map is { Reconstructed: true };
}
