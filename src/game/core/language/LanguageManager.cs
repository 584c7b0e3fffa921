namespace Wendmoor.Core;

public sealed class LanguageManager
{
    /// <summary>The preference that stores the name of the player's language.</summary>
    public const string UserLanguageKey = "userLanguage";

    public delegate void OnLanguageChanged();

    static readonly PerRun<LanguageManager> Current = new(() => new());

    OnLanguageChanged? changed;

    public static event OnLanguageChanged OnLanguageChangedEvent { add => Current.Value.changed += value; remove => Current.Value.changed -= value; }

    /// <param name="language">The English name of the language, such as "German". If there are no texts for it, the current language is kept.</param>
    public static void ApplyLanguage(string language, bool updateTranslation)
    {
        if (Languages.GetCode(language) is { } code) Texts.SetLanguage(code);
        else Log.Warning($"There is no language \"{language}\"; the texts stay as they are.");
        if (updateTranslation) Listeners.Notify(Current.Value.changed, 0, static (listener, _) => listener());
    }
}
