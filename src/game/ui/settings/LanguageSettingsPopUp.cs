using Wendmoor.Art;
using Wendmoor.Platform.Storage;

namespace Wendmoor.SimpleUI;

/// <summary>Lets the player choose a language, and says how much of the game speaks it.</summary>
public sealed class LanguageSettingsPopUp : UIElement
{
    // How each language calls itself, in the order of the list of languages.
    static readonly string[] ownNames =
    [
        "English", "Français", "Deutsch", "Italiano", "Español", "Русский", "Português", "繁體中文", "简体中文", "Türkçe", "日本語", "한국어",
        "Polski", "ไทย", "Bahasa Indonesia", "Nederlands", "Norsk", "Svenska", "Dansk",
    ];

    readonly Dictionary<string, (Label State, string Code, Element Check)> buttons = [];

    public override UIElementType uiElementType => UIElementType.languageSettings;

    protected override void Build()
    {
        var sheet = MakeFrame(860, 600, "SETTINGS_LANGUAGE");
        SettingsBack.Add(Frame, this);
        var grid = new Element("Languages", sheet) { Layout = Layout.Grid(4, 10) }.Fill(18, 20, 18, 56);
        foreach (var ((name, code), ownName) in Languages.All.Zip(ownNames))
        {
            var button = new Button(name, grid, Theme.White) { Clicked = () => ButtonLanguage(name) }.Sized(192, 80);
            new Label("Own name", button, Theme.Bold(18)) { Text = Typeface.Heavy.Shows(ownName) ? ownName : name }.Strip(0, 28, 12, 12);
            var state = new Label("State", button, Theme.Small).Strip(0, 20, 42, 12);
            var check = new Panel("Chosen", button, new PanelStyle(Theme.Green.Face, 14) { Border = 2.5f, BorderColour = Platform.Colour.White })
            {
                BlocksPointer = false,
            }.Centre(At.TopRight, 28, 28, -10, 8);
            new Icon("Check", check, Signs.Check).Fill(5);
            buttons[name] = (state, code, check);
        }
        new Label("Hint", sheet, Theme.Small).Says("SETTINGS_LANGUAGE_HINT").Strip(1, 24, -18, 24);
    }

    static string StateOf(string code)
    {
        var share = Texts.Book.ShareOf(code);
        return share >= 1 ? Texts.Get("SETTINGS_LANGUAGE_COMPLETE") : share > 0 ? Texts.Percent(share) : Texts.Get("SETTINGS_LANGUAGE_NONE");
    }

    public override IEnumerator<float> Open(bool isFadeIn, bool preservesHovers, Action? whenDone = null) => base.Open(true, false, () =>
    {
        SetSelectedLanguage();
        whenDone?.Invoke();
    });

    /// <param name="language">Its English name.</param>
    public void ButtonLanguage(string language)
    {
        LanguageManager.ApplyLanguage(language, updateTranslation: true);
        if (Languages.NameOf(Texts.Language) is { } chosen) Preferences.SetString(LanguageManager.UserLanguage, chosen);
        Preferences.Flush();
        SetSelectedLanguage();
    }

    public void SetSelectedLanguage()
    {
        var chosen = Languages.NameOf(Texts.Language);
        // The words under the names are in the chosen language too.
        foreach (var (name, (state, code, check)) in buttons) (state.Text, check.Active) = (StateOf(code), name == chosen);
    }
}

/// <summary>The button with which a page of the settings leads back to them.</summary>
static class SettingsBack
{
    public static Button Add(Element frame, UIElement page) => new Button("Back", frame, Theme.White)
    {
        IsRound = true, Icon = backSign,
        Clicked = () =>
        {
            page.Exit(false);
            UIController.get.Popup<SettingsPopup>().Show();
        },
    }.Pin(At.TopLeft, 44, 44, 14, 9);

    static readonly IconArt backSign = new(new IconLayer(Signs.Left.Layers[0].Outline, Theme.Blue.Face, 5));
}
