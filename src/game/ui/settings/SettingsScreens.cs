namespace Wendmoor.SimpleUI;

/// <summary>Adds the popups for settings, for help and for rating the game to every main screen.</summary>
sealed class SettingsScreens : Feature
{
    const int LevelWithQuestion = 9, LevelWithQuests = 10;

    public override Scenes Scenes => Scenes.All;

    public override void SetUpMainScreen(BaseUIController hub)
    {
        hub.ButtonSettings = () => hub.Popup<SettingsPopup>().Show();
        hub.ButtonHelp = () => hub.Popup<SupportPopup>().Show();
        NotificationCenter.Instance.LevelReachedAndClosed.Notification += AskAfterLevel;
        UIElement.onUIElementExit += AskAfterQuests;
    }

    public override void LeaveScene()
    {
        NotificationCenter.Instance.LevelReachedAndClosed.Notification -= AskAfterLevel;
        UIElement.onUIElementExit -= AskAfterQuests;
    }

    static void AskAfterLevel(LevelReachedAndClosedEventArgs reached)
    {
        if (reached.level == LevelWithQuestion) RatePopUp.OpenIfNeeded(LevelWithQuestion);
    }

    static void AskAfterQuests(UIElementType closed)
    {
        if (closed == UIElementType.dailyQuestAndReward) RatePopUp.OpenIfNeeded(LevelWithQuests);
    }

    public override IEnumerable<(string, Action<BaseUIController>)> Screens => [("rate", static hub => hub.Popup<RatePopUp>().Show())];
}
