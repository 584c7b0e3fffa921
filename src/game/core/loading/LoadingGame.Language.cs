using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Core;

// Loading speaks English until the fonts for the player's language are in place.
public sealed partial class LoadingGame
{
    /// <summary>The language that the start asked for, kept for when it can be shown.</summary>
    public string? WantedLanguage { get; init; }

    void AplyDefaultLanguage()
    {
        if ((WantedLanguage ?? MachineLanguage()) is { } wanted && wanted != Languages.Default) Preferences.SetString(LanguageManager.UserLanguage, wanted);
        LanguageManager.ApplyLanguage(Languages.Default, updateTranslation: true);
    }

    // Only until the player has chosen one. A play speaks the same language on every machine.
    static string? MachineLanguage() =>
        Engine.Current.RepeatsExactly || Languages.CodeOf(Preferences.GetString(LanguageManager.UserLanguage)) is not null
            ? null : Languages.NameOfMachine(Device.Language);

    public void AplyUserLanguage()
    {
        if (Preferences.GetString(LanguageManager.UserLanguage) is { Length: > 0 } language)
            LanguageManager.ApplyLanguage(language, updateTranslation: true);
    }
}
