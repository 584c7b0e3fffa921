namespace Wendmoor.SimpleUI;

/// <summary>The settings, and where players find help: on every main screen.</summary>
sealed class SettingsScreens : Feature
{
    public override Scenes Scenes => Scenes.All;

    public override void Show(BaseUIController hub)
    {
        hub.ButtonSettings = () => hub.Popup<SettingsPopup>().Show();
        hub.ButtonHelp = () => hub.Popup<SupportPopup>().Show();
    }
}
