namespace Wendmoor.SimpleUI;

/// <summary>An option that the player can switch on and off in the settings.</summary>
public interface IAdvancedInfoDataHolder
{
    void ToggleSettings();

    /// <summary>Called when the player has switched the option on or off.</summary>
    void OnDataChange();

    bool IsAdvancedOptionActive();
    string GetDescription();
}

/// <summary>An option that a feature adds to the settings. The feature stores the value itself.</summary>
/// <param name="name">The name of the option's element on the settings page. Automated plays find the option by this name.</param>
public sealed class Setting(string name, string textKey, Func<bool> isOn, Action<bool> setValue) : IAdvancedInfoDataHolder
{
    public string Name => name;

    public void ToggleSettings() => setValue(!isOn());
    public void OnDataChange() { }
    public bool IsAdvancedOptionActive() => isOn();
    public string GetDescription() => Texts.Get(textKey);
}
