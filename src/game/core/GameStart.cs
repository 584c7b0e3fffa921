using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Core;

/// <summary>The program's one entry into the game: makes its scenes known and opens the first.</summary>
public static class GameStart
{
    public static void Begin(Engine engine, StartOptions options)
    {
        Log.Info($"The player's data lies in {options.DataFolder}.");
        engine.Scenes.Register("MainScene", BuildSampleSite);
        engine.Scenes.Load("MainScene");
    }

    static IEnumerator<float> BuildSampleSite()
    {
        _ = new SampleHospital(wings: 1, walkers: 12, people: 24);
        Engine.Current.World.Camera.Target = new Vector3(22, 0, 12);
        new SceneObject("Sample camera").Add<SampleCamera>();
        yield return 1;
    }
}
