using Wendmoor.Platform.Storage;

namespace Wendmoor.SimpleUI;

public sealed class LanguageSettingsPopUp : UIElement
{
    readonly Dictionary<string, (Button Button, Label Name, Label State, string Code, Element Check)> buttons = [];
    Label hint = null!;

    public override UIElementType uiElementType => UIElementType.languageSettings;

    protected override void Build()
    {
        var sheet = MakeFrame(860, Height, "SETTINGS_LANGUAGE");
        SettingsBackButton.Add(Frame, this);
        var grid = new Element("Languages", sheet) { Layout = Layout.Grid(columns: 4, 10) }.FillWidthAtTop(440, 20, 18);
        foreach (var (name, code, ownName) in Languages.All)
        {
            var button = new Button(name, grid, Theme.White) { Clicked = () => ButtonLanguage(name) }.Sized(192, 80);
            var label = new Label("Own name", button, normalStyle) { Text = Typeface.Heavy.CanShow(ownName) ? ownName : name };
            var state = new Label("State", button, Theme.SmallText).FillWidthAtTop(20, 42, 12);
            var check = new Panel("Chosen", button, new PanelStyle(Theme.Green.Face, Radius: 14) { Border = 2.5f, BorderColour = Colour.White })
            {
                BlocksPointer = false,
            }.Centre(Anchor.TopRight, 28, 28, -10, 8);
            new Icon("Check", check, Symbols.Check).Fill(5);
            buttons[name] = (button, label, state, code, check);
        }
        hint = new Label("Hint", sheet, Theme.SmallText).WithTextKey("SETTINGS_LANGUAGE_HINT").FillWidthAtBottom(24, -18, 24);
    }

    const float Height = 600, HintHeight = 34;

    static readonly TextStyle normalStyle = Theme.Bold(20), selectedStyle = Theme.Outlined(20, Theme.Blue.Outline);

    /// <summary>Returns the fraction of the game's texts that have been translated into a language, rounded to two decimal places.</summary>
    static float GetTranslatedFraction(string code) => MathF.Round(Texts.Book.GetTranslatedFraction(code), 2);

    static string GetStateText(string code)
    {
        var translatedFraction = GetTranslatedFraction(code);
        return translatedFraction >= 1 ? Texts.Get("SETTINGS_LANGUAGE_COMPLETE") : translatedFraction > 0 ? Texts.FormatPercent(translatedFraction) : Texts.Get("SETTINGS_LANGUAGE_NONE");
    }

    public override IEnumerator<float> Open(bool isFadeIn, bool preservesHovers, Action? whenDone = null) =>
        base.Open(isFadeIn: true, preservesHovers: false, () =>
    {
        SetSelectedLanguage();
        whenDone?.Invoke();
    });

    /// <param name="language">The English name of the language.</param>
    public void ButtonLanguage(string language)
    {
        LanguageManager.ApplyLanguage(language, updateTranslation: true);
        if (Languages.GetName(Texts.Language) is { } currentLanguage) Preferences.SetString(LanguageManager.UserLanguageKey, currentLanguage);
        Preferences.Flush();
        SetSelectedLanguage();
    }

    public void SetSelectedLanguage()
    {
        var currentLanguage = Languages.GetName(Texts.Language);
        // Show how much has been translated only if at least one language is incomplete.
        hint.Active = buttons.Values.Any(static language => GetTranslatedFraction(language.Code) < 1);
        Frame.Size = Frame.Size with { Y = hint.Active ? Height : Height - HintHeight };
        foreach (var (name, (button, label, state, code, check)) in buttons)
        {
            var isChosen = check.Active = name == currentLanguage;
            (button.Colours, label.Style, state.Style) = isChosen
                ? (Theme.Blue, selectedStyle, Theme.Bold(Theme.MinTextSize, Colour.White))
                : (Theme.White, normalStyle, Theme.SmallText);
            // Set this text each time, because the player may have chosen another language.
            state.Text = hint.Active ? GetStateText(code) : "";
            label.FillWidthAtTop(28, hint.Active ? 12 : 23, 12);
        }
    }
}

/// <summary>The button that leads from another page back to the main page of the settings.</summary>
static class SettingsBackButton
{
    public static Button Add(Element frame, UIElement page) => new Button("Back", frame, Theme.White)
    {
        IsRound = true, Icon = backIcon,
        Clicked = () =>
        {
            page.Exit(hidePopupWithShowMainUI: false);
            UIController.get.Popup<SettingsPopup>().Show();
        },
    }.Pin(Anchor.TopLeft, 44, 44, 14, 9);

    static readonly IconArt backIcon = new(new IconLayer(Symbols.Left.Layers[0].Outline, Theme.Blue.Face, growth: 5));
}
