using Wendmoor.DevTools.Pacing;
using Wendmoor.Platform.Plays;

namespace Wendmoor.TutorialSystem;

// Mishaps with the settings. Only the switch for the tutorial is changed back afterwards.
sealed partial class Mishaps
{
    const string TutorialSetting = "TutorialSetting";
    const string OpenSettings = "tap ui Settings then wait 1 then tap ui SettingsPopup/Notifications then wait 1";

    IEnumerable<int> ChangeRandomSetting()
    {
        const string TapInSettings = "tap ui Settings then wait 1 then tap ui SettingsPopup/";
        if (random.NextBool(0.2f)) return RunAnyOf($"{TapInSettings}Sound", $"{TapInSettings}Music");
        return RunLines(OpenSettings).Concat(ToggleRandomSwitch());

        IEnumerable<int> ToggleRandomSwitch()
        {
            var rows = Engine.Ui.FindAll("AdvancedSettingsPopup/Switch").Select(static row => row.Parent!.Name).Where(static row => row != TutorialSetting).ToList();
            if (rows.Count == 0) yield break;
            foreach (var pause in RunAnyOf($"tap ui {random.Pick(rows)}/Switch")) yield return pause;
        }
    }

    const string ToggleTutorial = $"{OpenSettings} then tap ui {TutorialSetting}/Switch then wait 1";

    /// <summary>Switches the tutorial on again if a mishap has switched it off.</summary>
    public IEnumerable<int> EnableTutorial()
    {
        const int ClosingFrames = 5 * 30;
        string? problem = null;
        for (var tries = 0; tries < 9 && !TutorialController.IsEnabled; tries++)
        {
            if (VisitingController.Visiting) foreach (var pause in RandomActions.TryRun(() => RunLines("home"))) yield return pause;
            foreach (var pause in RandomActions.TryRun(() => RandomInputPlayer.CloseEverything().Append(ClosingFrames)
                .Concat(RunLines($"{ToggleTutorial} then wait 1 then tap ui AlertPopupController/Confirm then wait 3")), reason => problem = reason)) yield return pause;
        }
        if (!TutorialController.IsEnabled) throw new PlayFailure($"the guide can't be switched on again: {problem}");
    }
}
