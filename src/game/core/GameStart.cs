using Wendmoor.Art;
using Wendmoor.DevTools.Shelf;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Core;

/// <summary>Starts the game: registers its scenes and opens the first one.</summary>
public static class GameStart
{
    public static void Begin(Engine engine, StartOptions options)
    {
        Log.TellsAll = DevelopGameParameters.Current.EnableDebugLog;
        Log.Info($"The player's data is in {options.DataFolder}.");
        StartOptions.Current = options with { TriedHospital = options.TriedHospital ?? DevelopSaveHolder.OfBuild };
        PlayerData.Open(options.DataFolder);
        CloudTables.WarmUp();
        GamePictures.Fill(engine.Pictures);
        engine.Ui.Tap = ClickSound.Answer;
        GameData.WarmUp();
        engine.Scenes.Register("LoadingScene", () => BuildLoadingScene(options));
        engine.Scenes.Register(MainScene.Name, MainScene.Build);
        SceneLoader.Register(engine, MainScene.Name);
        SaveSynchronizer.Instance.GivenRecord = options.Record;
        Guides.AreThere = options.Teaches;
        engine.Quitting += SaveSynchronizer.Instance.SaveForEnd;
        LoadingPlays.Teach(engine);
        TablePlays.Teach();
        engine.Scenes.Register(DevelopSaveController.SceneName, DevelopSaveController.Build);
        engine.Scenes.Load(options is { Develops: true, TriedHospital: null } ? DevelopSaveController.SceneName : "LoadingScene");
    }

    static IEnumerator<float> BuildLoadingScene(StartOptions options)
    {
        // Remove the loading screen if it is left over from an earlier start, which didn't get as far as the hospital.
        Engine.Current.Scenes.Lasting.Find("LoadingGame")?.Destroy();
        new SceneObject("LoadingGame", Engine.Current.Scenes.Lasting).Add(new LoadingGame { WantedLanguage = options.Language });
        // If the file with the town's addresses contains a mistake, the program ends here with a message that names it. Later, the mistake would look
        // like a lost connection.
        _ = BackendSettings.Current;
        yield return 1;
    }
}
