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
        engine.Scenes.Register("LoadingScene", () => BuildLoadingScene(options));
        engine.Scenes.Register(MainScene.Name, MainScene.Build);
        engine.Scenes.Load("LoadingScene");
    }

    static IEnumerator<float> BuildLoadingScene(StartOptions options)
    {
        new SceneObject("LoadingGame", Engine.Current.Scenes.Lasting).Add(new LoadingGame { WantedLanguage = options.Language });
        yield return 1;
    }
}
