using Wendmoor.Hospital.Connectors;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Core;

/// <summary>The program's one entry into the game: makes its scenes known and opens the first.</summary>
public static class GameStart
{
    public static void Begin(Engine engine, StartOptions options)
    {
        Log.Info($"The player's data lies in {options.DataFolder}.");
        PlayerData.Open(options.DataFolder);
        CloudTables.WarmUp();
        engine.Scenes.Register(MainScene.Name, MainScene.Build);
        engine.Scenes.Load(MainScene.Name);
    }
}
