namespace Wendmoor.SimpleUI;

// Methods that change an element of a screen or play its click sound. If the element is missing, they write an error to the log. No current
// screen needs them, but new ones may.
public sealed partial class UIController
{
    const string FontWithOutline = "FONTS/FONT_STROKE";

    public static readonly Colour darkGrayColor = new(0x28, 0x2A, 0x2A), redColor = new(0xFF, 0, 0), magentaColor = new(0xEC, 0x56, 0xC2);
    public const float pinkOutlineThickness = 0.15f;

    public static void SetGameObjectActiveSecure(SceneObject? objectToSet, bool setActive) =>
        ChangeIfAlive(objectToSet, nameof(objectToSet), target => target.Active = setActive);

    public static void SetImageGrayscale(Element? image, bool setGrayscale) => ChangeIfAlive(image, nameof(image), target => target.IsGrey = setGrayscale);

    public static void SetTMProUGUITextSecure(Label? text, string? toSet)
    {
        if (toSet is null) Log.Error("toSet is null");
        else ChangeIfAlive(text, nameof(text), label => label.Text = toSet);
    }

    public static void SetTMProUGUITextFaceColor(Label? text, Colour faceColor) => Restyle(text, style => style with { Fill = faceColor });
    public static void SetTMProUGUITextOutlineColor(Label? text, Colour outlineColor) => Restyle(text, style => style with { Outline = outlineColor });
    public static void SetTMProUGUITextUnderlayColor(Label? text, Colour underlayColor) => Restyle(text, style => style with { Shadow = underlayColor });

    /// <param name="thickness">The thickness as a fraction of the text's size.</param>
    public static void SetTMProUGUITextOutlineThickness(Label? text, float thickness) =>
        Restyle(text, style => style with { OutlineWidth = thickness * style.Size });

    public static void SetTMProUGUITextOutlineActive(Label? text, bool setActive) =>
        Restyle(text, style => style with { OutlineWidth = !setActive ? 0 : style.OutlineWidth > 0 ? style.OutlineWidth : style.Size * 0.085f });

    public static void SetTMProUGUITextUnderlayActive(Label? text, bool setActive) =>
        Restyle(text, style => style with { Shadow = !setActive ? default : style.Shadow.A > 0 ? style.Shadow : style.Outline });

    /// <summary>Switches the outline of the letters on ("FONTS/FONT_STROKE") or off ("FONTS/FONT_NO_STROKE").</summary>
    public static void SetLocalizeSecondaryTerm(Label? localize, string secondaryTerm)
    {
        if (localize.IsAlive()) SetTMProUGUITextOutlineActive(localize, secondaryTerm == FontWithOutline);
        else Log.Error("localize is null");
    }

    public static void SetTMProUGUITextGrayscaleFace(Label? text, bool setGrayscale, Colour defaultFace) =>
        SetTMProUGUITextFaceColor(text, setGrayscale ? ToGrey(defaultFace) : defaultFace);
    public static void SetTMProUGUITextGrayscaleOutline(Label? text, bool setGrayscale, Colour defaultOutline) =>
        SetTMProUGUITextOutlineColor(text, setGrayscale ? ToGrey(defaultOutline) : defaultOutline);
    public static void SetTMProUGUITextGrayscaleUnderlay(Label? text, bool setGrayscale, Colour defaultUnderlay) =>
        SetTMProUGUITextUnderlayColor(text, setGrayscale ? ToGrey(defaultUnderlay) : defaultUnderlay);

    public static void SetImageSpriteSecure(Icon? image, IconArt? spriteToSet)
    {
        if (spriteToSet is null) Log.Warning("spriteToset is null");
        ChangeIfAlive(image, nameof(image), icon => icon.Art = spriteToSet);
    }

    /// <summary>Replaces everything that the button does when it is clicked.</summary>
    public static void SetButtonOnClickActionSecure(Button? button, Action onClick) => ChangeIfAlive(button, nameof(button), existing =>
    {
        existing.Listeners.Clear();
        existing.Clicked = onClick;
    });

    public static void SetButtonClickSoundInactiveSecure(Button? objectClicked, bool isInactive) =>
        ChangeIfAlive(objectClicked, nameof(objectClicked), button => button.SoundsDisabled = isInactive);

    public static void PlayClickSoundSecure(Element? objectClicked) =>
        ChangeIfAlive(objectClicked, nameof(objectClicked),
        static target => { if (ClickSound.IsInactive(target)) ClickSound.PlayInactive(); else ClickSound.Play(); });

    static Colour ToGrey(Colour colour)
    {
        var light = (byte)(colour.R * 0.299f + colour.G * 0.587f + colour.B * 0.114f + 0.5f);
        return new Colour(light, light, light);
    }

    static void Restyle(Label? text, Func<TextStyle, TextStyle> change) => ChangeIfAlive(text, nameof(text), label => label.Style = change(label.Style));

    static void ChangeIfAlive<T>(T? target, string name, Action<T> change) where T : SceneObject
    {
        if (target.IsAlive()) change(target);
        else Log.Error($"{name} is null");
    }
}
