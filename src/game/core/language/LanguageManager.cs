namespace Wendmoor.Core;

/// <summary>Switches the game's language and tells those whose texts don't follow by themselves.</summary>
public sealed class LanguageManager
{
    /// <summary>Preference: the player's language by its name.</summary>
    public const string UserLanguage = "userLanguage";

    public delegate void OnLanguageChanged();

    static readonly PerRun<LanguageManager> Current = new(() => new());

    OnLanguageChanged? changed;

    public static event OnLanguageChanged OnLanguageChangedEvent { add => Current.Value.changed += value; remove => Current.Value.changed -= value; }

    /// <param name="language">Its English name, as "German"; one that has no texts leaves the present language.</param>
    public static void ApplyLanguage(string language, bool updateTranslation)
    {
        if (Languages.CodeOf(language) is { } code) Texts.Choose(code);
        else Log.Warning($"There is no language \"{language}\"; the texts stay as they are.");
        if (updateTranslation) Listeners.Tell(Current.Value.changed, 0, static (listener, _) => listener());
    }
}
