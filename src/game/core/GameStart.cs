using System.Numerics;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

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
        var world = Engine.Current.World;
        world.Ground.Lay(24, 24, (x, z) => (x + z) % 2 == 0 ? Colour.Hex(0xF0E2C6) : Colour.Hex(0xE8D8B9));
        world.Camera.Target = new Vector3(12, 0, 12);
        var chest = new StillShape(ShapeBuilder.Build(kit => kit.Box(0, 0, 0, 0.9f, 0.8f, 0.9f, Colour.Hex(0x6CB8F2))));
        for (var i = 0; i < 12; i++)
            new SceneObject("Chest") { Position = new Vector3(2 + i * 7 % 20, 0, 3 + i * 5 % 17) }.Add(new StillModel(chest, i));
        new SceneObject("Sample camera").Add<SampleCamera>();
        yield return 1;
    }
}
