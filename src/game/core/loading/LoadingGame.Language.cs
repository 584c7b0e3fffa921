using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Core;

// The game always starts in English. One of the loading steps then switches to the player's language.
public sealed partial class LoadingGame
{
    /// <summary>The name of the language that was requested when the program was started; null if none was requested.</summary>
    public string? RequestedLanguage { get; init; }

    void AplyDefaultLanguage()
    {
        if ((RequestedLanguage ?? GetDeviceLanguage()) is { } language
            && language != Languages.Default) Preferences.SetString(LanguageManager.UserLanguageKey, language);
        LanguageManager.ApplyLanguage(Languages.Default, updateTranslation: true);
    }

    // Returns the device's language if the game has been translated into it and no language has been stored yet. Automated plays don't use it, so
    // that they run in the same way everywhere.
    static string? GetDeviceLanguage() =>
        Engine.Current.IsDeterministic || Languages.GetCode(Preferences.GetString(LanguageManager.UserLanguageKey)) is not null
            ? null : Languages.GetNameOfDeviceLanguage(Device.Language);

    public void AplyUserLanguage()
    {
        if (Preferences.GetString(LanguageManager.UserLanguageKey) is { Length: > 0 } language)
            LanguageManager.ApplyLanguage(language, updateTranslation: true);
    }
}
