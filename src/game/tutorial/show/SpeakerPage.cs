using System.Numerics;
using Wendmoor.Art;
using Wendmoor.TutorialChain;

namespace Wendmoor.TutorialSystem;

/// <summary>A page that shows a large character with a speech bubble.</summary>
static class SpeakerPage
{
    const float Width = 1120, FigureWidth = 430, BubbleWidth = 620;

    /// <summary>How fast the speaker seems to talk, in characters per second. This is used to calculate how long the lips move.</summary>
    const float CharactersPerSecond = 22;

    public static TapOverlay Open(TutorialCharacter character, string textKey, Action onTapped, params object?[] args)
    {
        var (speaker, isIll) = GetSpeaker(character);
        var sheet = AddDarkOverlay(onTapped);
        var stage = new Element("Stage", sheet) { AnchorMin = new(0.5f, 0), AnchorMax = new(0.5f, 1), Pivot = Anchor.Middle, Size = new(Width, 0) };

        var text = Texts.Get(textKey, args);
        var figure = new TalkingFigure("Speaker", stage, speaker, isIll) { SpeakingSeconds = Math.Clamp(text.Length / CharactersPerSecond, 1.2f, 3.5f) }
            .Pin(Anchor.BottomLeft, FigureWidth, 600, 10, 6);
        figure.Animate(seconds: 0.45f, t => figure.VisualOffset = new Vector2(0, 620 * (1 - t)), Ease.OutBack, channel: nameof(figure.VisualOffset));

        // Like the speaker, the bubble is positioned from the bottom of the screen. Otherwise, it would be far above the speaker's head in a tall window.
        var bubble = AddBubble(stage, tailPosition: new(0, 0.62f)).Pin(Anchor.BottomLeft, BubbleWidth, 250, Width - BubbleWidth - 20, -400);
        bubble.Pivot = Anchor.Left;
        var label = new Label("Text", bubble, Theme.Body(30)) { Wraps = true, Align = Align.Left }.WithTextKey(textKey, args).Fill(38, 40, 38, 34);
        AddNamePlate(bubble, speaker, size: 22).Pin(Anchor.TopLeft, 210, 46, 30, -24);
        var width = GetBalancedWidth(label, BubbleWidth - 76);
        bubble.Size = new Vector2(width + 76, MathF.Max(170, label.Measure(width).Y + 82));
        bubble.Alpha = 0;
        bubble.Zoom = 0.5f;
        bubble.Animate(Durations.PopupIn, t => (bubble.Zoom, bubble.Alpha) = (0.5f + 0.5f * t, Math.Clamp(t * 2, 0, 1)), Ease.OutBack, delay: 0.22f,
            channel: nameof(bubble.Zoom));
        sheet.Hint = new ContinueHint(bubble) { Active = false }.Pin(Anchor.Bottom, 420, 40, y: 62);
        return sheet;
    }

    public static Button[] AddAnswers(TapOverlay page, Action onYes, Action onNo)
    {
        const float ButtonWidth = 200, ButtonHeight = 62, Gap = 20;
        var row = new Element("Answers", page.Children[0].Children.First(static part => part.Name == "Bubble")) { Layout = Layout.Row(Gap, along: Align.Centre) }
            .Pin(Anchor.Bottom, 2 * ButtonWidth + Gap, ButtonHeight, y: ButtonHeight + 18);
        return [Make("Yes", Theme.Green, onYes), Make("No", Theme.Blue, onNo)];

        Button Make(string name, ButtonColours colours, Action onClicked) =>
            new Button(name, row, colours) { TextSize = Theme.MainButtonTextSize, Clicked = onClicked }.WithTextKey(name.ToUpperInvariant())
            .Sized(ButtonWidth, ButtonHeight);
    }

    /// <summary>Returns a width at which the lines of a text are similar in length, but no more numerous than at the maximum width.</summary>
    internal static float GetBalancedWidth(Label text, float maxWidth)
    {
        const float Step = 8;
        var height = text.Measure(maxWidth).Y;
        var width = maxWidth;
        while (width - Step > maxWidth / 2 && text.Measure(width - Step).Y <= height) width -= Step;
        return width;
    }

    /// <summary>Covers the game with a dark overlay that takes all clicks. The game continues in the meantime.</summary>
    internal static TapOverlay AddDarkOverlay(Action onTapped)
    {
        var sheet = new TapOverlay("Tutorial page", Engine.Current.Ui.Toasts, onTapped, Theme.Darkness with { Face = Theme.Fade.MultiplyOpacity(0.75f) });
        sheet.Animate(Durations.FadeOut, t => sheet.Alpha = t, channel: nameof(sheet.Alpha));
        return sheet;
    }

    /// <summary>Returns a white bubble whose tail points at the speaker.</summary>
    /// <param name="tailPosition">The position of the tail on the edge of the bubble, as a fraction of the bubble's size.</param>
    internal static Panel AddBubble(SceneObject parent, Vector2 tailPosition)
    {
        var bubble = new Panel("Bubble", parent, Theme.Bubble) { BlocksPointer = false };
        new PaintedElement("Tail", bubble, (painter, size) =>
        {
            const float Length = 30;
            var root = new Vector2(tailPosition.X * size.X + (tailPosition.X == 0 ? 2 : -2), tailPosition.Y * size.Y);
            using (painter.Clip(tailPosition.X == 0 ? new Rect(-Length, 0, Length + 3, size.Y) : new Rect(size.X - 3, 0, Length + 3, size.Y)))
            using (painter.ScaleAndRotate(root, scale: 1, 45)) painter.Box(Rect.CentredAt(root, 34, 34),
                new BoxStyle(Theme.Bubble.Face.Bottom, Radius: 5, Border: 3, Theme.EdgeColour));
        }).Fill();
        return bubble;
    }

    internal static Panel AddNamePlate(Element bubble, Speaker speaker, float size)
    {
        var colours = speaker switch
        {
            Speaker.Emma => Theme.Red,
            Speaker.Wise => Theme.Blue,
            Speaker.Kid or Speaker.BubbleBoy => Theme.Violet,
            _ => Theme.Orange
        };
        var plate = new Panel("Name plate", bubble, new PanelStyle(colours.Face, Radius: 24) { Border = 3, BorderColour = Colour.White, LowerEdgeHeight = 3, LowerEdgeColour = colours.LowerEdge })
        { BlocksPointer = false };
        new Label("Name", plate, Theme.Outlined(size, colours.Outline)).WithTextKey($"SPEAKERS/{speaker}".ToUpperInvariant()).Fill(14, 2, 14, 2);
        return plate;
    }

    internal static (Speaker Speaker, bool IsIll) GetSpeaker(TutorialCharacter character) => character switch
    {
        TutorialCharacter.Wise1 or TutorialCharacter.Wise2 => (Speaker.Wise, false),
        TutorialCharacter.BobWrite1 or TutorialCharacter.BobWrite2 => (Speaker.Bob, false),
        TutorialCharacter.BobBacteria => (Speaker.Bob, true),
        TutorialCharacter.Driver => (Speaker.Driver, false),
        TutorialCharacter.Kid => (Speaker.Kid, false),
        TutorialCharacter.VIP_LeoHealthy => (Speaker.Leo, false),
        TutorialCharacter.VIP_LeoSick => (Speaker.Leo, true),
        TutorialCharacter.BubbleBoy => (Speaker.BubbleBoy, false),
        _ => (Speaker.Emma, false),
    };
}
