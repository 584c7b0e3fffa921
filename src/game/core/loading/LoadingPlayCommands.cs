using System.Text.Json;
using Wendmoor.Platform.Plays;

namespace Wendmoor.Core;

/// <summary>Tells automated plays when the player can act, and adds commands, for example for reading the save record or changing the language.</summary>
static class LoadingPlayCommands
{
    static readonly JsonSerializerOptions RecordJsonOptions = new() { IncludeFields = true, WriteIndented = true };

    public static void AddTo(Engine engine)
    {
        var plays = PlayVocabulary.Current;
        plays.CanPlayerAct = () => CanTapHospital(engine) || engine.Ui.Find("Alert/Button") is not null || engine.Ui.Find("Shelf/Own") is not null
            || engine.Ui.Find("Start/Play") is not null || engine.Ui.Find("Intro/Next") is not null || engine.Ui.Find("Microscope/Lens") is not null
            || UIController.Current is { } hub && hub.ActivePopUps.Exists(static popup => popup.AwaitsAnswer)
            || UIController.Current?.Get<BackButtonController>() is { } key && key.Overlays.Exists(static overlay => overlay.IsActive);
        plays.FindObstacle = () => UIController.Current?.TopPopUp?.Object.Name ?? engine.Ui.FindElementAt(engine.Ui.CanvasSize / 2)?.Name;
        plays.AddPrintCommand("record", line =>
        {
            var name = line.ReadWord("a field of the record");
            var field = typeof(Save).GetField(name) ?? throw new PlayFailure($"the record has no field \"{name}\"");
            return [JsonSerializer.Serialize(field.GetValue(CreateRecord()))];
        });
        plays.AddCommand("language", static line =>
        {
            var name = line.ReadWord("a language");
            if (Languages.GetCode(name) is null)
                throw new PlayFailure($"\"{name}\" isn't one of {string.Join(", ", Languages.All.Select(language => language.Name))}");
            LanguageManager.ApplyLanguage(name, updateTranslation: true);
        });
        plays.AddCommand("experience", static line => BaseGameState.Current!.AddExperience(line.ReadInt("an amount of experience"), EconomySource.DebugCheats));
        plays.AddCommand("give", static line =>
        {
            var medicine = MedicineRef.Parse(line.ReadWord("a medicine, such as \"Syrop(2)\"")) ?? throw new PlayFailure("there is no such medicine");
            BaseGameState.Current!.AddResource(medicine, line.ReadInt("how many"), canExceedLimit: true, EconomySource.DebugCheats);
        });
        plays.AddCommand("save", line => File.WriteAllText(plays.PrepareFile(line.ReadWord("a file")), JsonSerializer.Serialize(CreateRecord(), RecordJsonOptions)));
    }

    static bool CanTapHospital(Engine engine) => AreaMapController.Map is not null && engine.Scenes.IsLoaded
        && engine.Scenes.PersistentRoot.Find("LoadingGame") is null && engine.Scenes.PersistentRoot.Find("SceneLoader") is null
        && engine.Ui.FindElementAt(engine.Ui.CanvasSize / 2)?.IsWithin(engine.Ui.WorldLayer) != false;

    static Save CreateRecord() => SaveSynchronizer.Instance.UpdateRecord() ?? throw new PlayFailure("no hospital is loaded");
}
