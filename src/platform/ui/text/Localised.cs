namespace Wendmoor.Platform.Ui;

/// <summary>Keeps an element's text in the player's language, even if the language changes.</summary>
public sealed class Localised : Component
{
    internal Action Refresh = static () => { };

    protected internal override void OnEnabled()
    {
        Texts.Book.LanguageChanged += Refresh;
        Refresh();
    }

    protected internal override void OnDisabled() => Texts.Book.LanguageChanged -= Refresh;
}

public static class LocalisationExtensions
{
    /// <summary>Shows the text with this key in the player's language, and updates it when the player switches to another language.</summary>
    public static Label WithTextKey(this Label label, string key, params object?[] args) => Localise(label, () => label.Text = Texts.Get(key, args));

    /// <inheritdoc cref="WithTextKey(Label, string, object?[])"/>
    public static Button WithTextKey(this Button button, string key, params object?[] args) => Localise(button, () => button.Text = Texts.Get(key, args));

    /// <summary>Runs an action that updates an element's text. The action runs again when the element is shown and when the language changes.</summary>
    public static T Localise<T>(this T element, Action refresh) where T : Element
    {
        element.Get<Localised>()?.Destroy();
        refresh();
        element.Add(new Localised { Refresh = refresh });
        return element;
    }
}
