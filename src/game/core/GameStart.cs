using Wendmoor.Art;
using Wendmoor.DevTools.Shelf;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Core;

public static class GameStart
{
    public static void StartGame(Engine engine, StartOptions options)
    {
        Log.IsVerbose = DevelopGameParameters.Current.EnableDebugLog;
        Log.Info($"The player's data is in {options.DataFolder}.");
        StartOptions.Current = options with { TestHospital = options.TestHospital ?? DevelopSaveHolder.BuildDefault };
        PlayerData.Open(options.DataFolder);
        CloudTables.WarmUp();
        GamePictures.Register(engine.Pictures);
        engine.Ui.TapHandler = ClickSound.PlayAndRun;
        GameData.StartReading();
        engine.Scenes.Register("LoadingScene", () => BuildLoadingScene(options));
        engine.Scenes.Register(MainScene.Name, MainScene.Build);
        SceneLoader.Register(engine, MainScene.Name);
        SaveSynchronizer.Instance.ImportedRecord = options.Record;
        TutorialStatus.IsTutorialAvailable = options.HasTutorial;
        engine.Quitting += SaveSynchronizer.Instance.SaveBeforeExit;
        LoadingPlayCommands.AddTo(engine);
        TablePlayCommands.AddCommands();
        engine.Scenes.Register(DevelopSaveController.SceneName, DevelopSaveController.Build);
        engine.Scenes.Load(options is { IsForDevelopment: true, TestHospital: null } ? DevelopSaveController.SceneName : "LoadingScene");
    }

    static IEnumerator<float> BuildLoadingScene(StartOptions options)
    {
        // Remove the loading screen if it is left over from an earlier start that didn't get as far as the hospital.
        Engine.Current.Scenes.PersistentRoot.Find("LoadingGame")?.Destroy();
        new SceneObject("LoadingGame", Engine.Current.Scenes.PersistentRoot).Add(new LoadingGame { RequestedLanguage = options.Language });
        // If the file with the addresses of the back end contains a mistake, the program ends here with a message that names it. Later, the
        // mistake would look like a lost connection.
        _ = BackendSettings.Current;
        yield return 1;
    }
}
