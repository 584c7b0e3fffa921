using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.SimpleUI;

/// <summary>
/// Asks the player to rate the game on its page in the store. Currently nobody is asked, because <see cref="ShouldShowRate"/> always returns
/// false.
/// </summary>
public sealed class RatePopUp : UIElement
{
    const string RatedKey = "Rated", LastRateLevelKey = "LastRateLevel";
    const int LastLevelWithoutNeverButton = 7;

    Element neverButton = null!;

    public override UIElementType uiElementType => UIElementType.rate;
    public override bool BlocksFadeClicks => true;

    /// <param name="levelRestriction">The level at which the player would be asked.</param>
    public static bool ShouldShowRate(int levelRestriction) => false;

    public static void OpenIfNeeded(int levelRestriction)
    {
        if (ShouldShowRate(levelRestriction)) BaseGameState.Display.Show(static hub => hub.Popup<RatePopUp>().Show());
    }

    protected override void Build()
    {
        var sheet = MakeFrame(660, 340, "RATE/TITLE");
        new SpokenText("Question", sheet).Fill(28, 16, 28, 96).Text.WithTextKey("RATE/TEXT");
        var buttons = new Element("Buttons", sheet) { Layout = Layout.Row(14, along: Align.Centre) }.FillWidthAtBottom(58, -20, 20);
        neverButton = new Button("Never", buttons, Theme.White) { Clicked = ButtonNever }.WithTextKey("RATE/NEVER").Sized(180, 56);
        new Button("Later", buttons, Theme.White) { Clicked = ButtonLater }.WithTextKey("RATE/LATER").Sized(180, 56);
        new Button("Rate", buttons, Theme.Green) { Clicked = ButtonRate }.WithTextKey("RATE/NOW").Sized(180, 56);
    }

    public override IEnumerator<float> Open(bool isFadeIn, bool preservesHovers, Action? whenDone = null)
    {
        UIController.Current?.ExitAllPopUps();
        return base.Open(isFadeIn, preservesHovers: false, () =>
        {
            var level = Game.Instance.gameState().GetHospitalLevel();
            neverButton.Active = level > LastLevelWithoutNeverButton;
            Preferences.SetInt(LastRateLevelKey, level);
            whenDone?.Invoke();
        });
    }

    public void ButtonRate()
    {
        Preferences.SetInt(RatedKey, 1);
        Links.Open(DevelopGameParameters.Current.StorePage);
        StartRoutine(CloseSoon());
    }

    public void ButtonLater() => ButtonExit();

    public void ButtonNever()
    {
        Preferences.SetInt(RatedKey, 1);
        ButtonExit();
    }

    public void ButtonExit() => Exit();

    IEnumerator<float> CloseSoon()
    {
        yield return Routines.Seconds(1);
        ButtonExit();
    }
}
