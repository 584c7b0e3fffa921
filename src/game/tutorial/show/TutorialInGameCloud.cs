using Wendmoor.Hospital;

namespace Wendmoor.TutorialSystem;

/// <summary>Somebody who talks beside the game, and never lies over what is to be touched.</summary>
public sealed class TutorialInGameCloud : TutorialUIModule
{
    Panel? cloud;
    Label? text;
    Routine? showing;

    public bool IsShown => cloud is { IsDestroyed: false, Active: true };

    public override void ShowTutorialUI(TutorialStep step, int stage)
    {
        showing?.Stop();
        if (SettingsFor<InGameCloudSettings>(step, stage) is { } settings) showing = Run(Speak(settings));
        else Hide(false);
    }

    IEnumerator<float> Speak(InGameCloudSettings settings)
    {
        yield return Routines.Seconds(settings.Delay);
        while (TutorialUIController.Instance is { } guide && guide.ShouldWait()) yield return Routines.Seconds(0.5f);
        if (settings.ForceClosePopups) UIController.get.ExitAllPopUps(true);
        if (settings.ForceCloseHovers) UIController.get.CloseActiveHover();
        SetCharacter(settings.TutorialCharacter);
        SetCloudTextTerm("TUTORIAL/" + (settings.OverridenLocKeyString.Length > 0 ? settings.OverridenLocKeyString
            : settings.OverridenLocKey == OverridenLocKey.None ? settings.Step.StepTag.ToString() : settings.OverridenLocKey.ToString()).ToUpperInvariant());
        Show(settings.InGameTapToContinueShown);
    }

    public void SetCharacter(TutorialCharacter character) { }

    public void SetCloudTextTerm(string term)
    {
        if (!cloud.IsAlive())
        {
            cloud = new Panel("Tutorial cloud", Engine.Current.Ui.Toasts, Theme.Tile) { BlocksPointer = false }.Pin(At.BottomLeft, 420, 96, 150, -150);
            text = new Label("Text", cloud, Theme.Body(18)) { Wraps = true }.Fill(14, 8, 14, 8);
        }
        text!.Text = Texts.Get(term);
    }

    public void Show(bool showTapToContinue)
    {
        if (cloud.IsAlive()) cloud.Active = true;
    }

    public void Hide(bool forceHide)
    {
        showing?.Stop();
        if (cloud.IsAlive()) cloud.Active = false;
    }

    public override void HideTutorialUI(TutorialStep step) => Hide(false);
    public override void Hide() => Hide(true);
}
