namespace Wendmoor.TutorialSystem;

/// <summary>The tutorial's switch among the other settings.</summary>
sealed class TutorialSetting : IAdvancedInfoDataHolder
{
    bool isOn = TutorialController.IsWanted;

    public void ToggleSettings() => isOn = !isOn;
    public void OnDataChange() => TutorialController.Instance?.Toggle(isOn);
    public bool IsAdvancedOptionActive() => isOn = TutorialController.IsWanted;
    public string GetDescription() => Texts.Get("TUTORIAL/SETTING");
}
