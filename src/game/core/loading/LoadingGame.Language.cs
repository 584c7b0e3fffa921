using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Core;

// The loading screen is in English until the fonts for the player's language are ready.
public sealed partial class LoadingGame
{
    /// <summary>
    /// The language that was requested when the program was started. It is stored as the player's language, even if its fonts aren't ready yet.
    /// </summary>
    public string? WantedLanguage { get; init; }

    void AplyDefaultLanguage()
    {
        if ((WantedLanguage ?? MachineLanguage()) is { } wanted && wanted != Languages.Default) Preferences.SetString(LanguageManager.UserLanguage, wanted);
        LanguageManager.ApplyLanguage(Languages.Default, updateTranslation: true);
    }

    // The device's language is only used if no language has been stored yet. Automated plays use the same language on every device.
    static string? MachineLanguage() =>
        Engine.Current.RepeatsExactly || Languages.CodeOf(Preferences.GetString(LanguageManager.UserLanguage)) is not null
            ? null : Languages.NameOfMachine(Device.Language);

    public void AplyUserLanguage()
    {
        if (Preferences.GetString(LanguageManager.UserLanguage) is { Length: > 0 } language)
            LanguageManager.ApplyLanguage(language, updateTranslation: true);
    }
}
