using System.Text.Json;
using Wendmoor.Platform.Plays;

namespace Wendmoor.Core;

/// <summary>Commands for automated plays that read or export the save record, or change the language, the experience or the stock.</summary>
static class LoadingPlays
{
    static readonly JsonSerializerOptions RecordFields = new() { IncludeFields = true, WriteIndented = true };

    public static void Teach(Engine engine)
    {
        var plays = PlayVocabulary.Current;
        plays.CanAct = () => HospitalTakesTaps(engine) || engine.Ui.Find("Alert/Button") is not null || engine.Ui.Find("Shelf/Own") is not null
            || engine.Ui.Find("Start/Play") is not null || engine.Ui.Find("Intro/Next") is not null || engine.Ui.Find("Microscope/Lens") is not null
            || UIController.Current is { } hub && hub.ActivePopUps.Exists(static popup => popup.AwaitsAnswer)
            || UIController.Current?.Get<BackButtonController>() is { } key && key.Overlays.Exists(static overlay => overlay.IsActive);
        plays.InTheWay = () => UIController.Current?.TopPopUp?.Object.Name ?? engine.Ui.At(engine.Ui.CanvasSize / 2)?.Name;
        plays.AddPrint("record", line =>
        {
            var name = line.Word("a field of the record");
            var field = typeof(Save).GetField(name) ?? throw new PlayFailure($"the record has no field \"{name}\"");
            return [JsonSerializer.Serialize(field.GetValue(Written()))];
        });
        plays.Add("language", static line =>
        {
            var name = line.Word("a language");
            if (Languages.CodeOf(name) is null)
                throw new PlayFailure($"\"{name}\" isn't one of {string.Join(", ", Languages.All.Select(language => language.Name))}");
            LanguageManager.ApplyLanguage(name, true);
        });
        plays.Add("experience", static line => BaseGameState.Running!.AddExperience(line.Whole("an amount of experience"), EconomySource.DebugCheats));
        plays.Add("give", static line =>
        {
            var medicine = MedicineRef.Parse(line.Word("a medicine, such as \"Syrop(2)\"")) ?? throw new PlayFailure("there is no such medicine");
            BaseGameState.Running!.AddResource(medicine, line.Whole("how many"), canExceedLimit: true, EconomySource.DebugCheats);
        });
        plays.Add("save", line => File.WriteAllText(plays.ToWrite(line.Word("a file")), JsonSerializer.Serialize(Written(), RecordFields)));
    }

    static bool HospitalTakesTaps(Engine engine) => AreaMapController.Map is not null && engine.Scenes.IsLoaded
        && engine.Scenes.Lasting.Find("LoadingGame") is null && engine.Scenes.Lasting.Find("SceneLoader") is null
        && engine.Ui.At(engine.Ui.CanvasSize / 2)?.IsWithin(engine.Ui.World) != false;

    static Save Written() => SaveSynchronizer.Instance.WriteRecord() ?? throw new PlayFailure("no hospital is loaded");
}
