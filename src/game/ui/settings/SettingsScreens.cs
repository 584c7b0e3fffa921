namespace Wendmoor.SimpleUI;

/// <summary>Adds the popups for settings, for help and for rating the game to every main screen.</summary>
sealed class SettingsScreens : Feature
{
    const int RatingLevel = 9, RatingLevelAfterQuests = 10;

    public override Scenes Scenes => Scenes.All;

    public override void SetUpMainScreen(BaseUIController hub)
    {
        hub.ButtonSettings = () => hub.Popup<SettingsPopup>().Show();
        hub.ButtonHelp = () => hub.Popup<SupportPopup>().Show();
        NotificationCenter.Instance.LevelReachedAndClosed.Notification += AskForRatingAfterLevel;
        UIElement.onUIElementExit += AskForRatingAfterQuests;
    }

    public override void LeaveScene()
    {
        NotificationCenter.Instance.LevelReachedAndClosed.Notification -= AskForRatingAfterLevel;
        UIElement.onUIElementExit -= AskForRatingAfterQuests;
    }

    static void AskForRatingAfterLevel(LevelReachedAndClosedEventArgs reached)
    {
        if (reached.level == RatingLevel) RatePopUp.OpenIfNeeded(RatingLevel);
    }

    static void AskForRatingAfterQuests(UIElementType closed)
    {
        if (closed == UIElementType.dailyQuestAndReward) RatePopUp.OpenIfNeeded(RatingLevelAfterQuests);
    }

    public override IEnumerable<(string, Action<BaseUIController>)> Screens => [("rate", static hub => hub.Popup<RatePopUp>().Show())];
}
