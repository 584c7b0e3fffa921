using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.TutorialSystem;

/// <summary>Shows a speaker's face and a speech bubble while the game goes on. A click on the face hides the bubble or shows it again.</summary>
sealed class SpeakerCloud : Element
{
    const float AvatarSize = 108, Overlap = 22;

    readonly Button avatar;
    readonly Picture portrait;
    readonly Panel bubble;
    readonly Label text;
    readonly ContinueHint hint;

    Speaker speaker;
    double speaksUntil;

    public SpeakerCloud() : base("Tutorial cloud", Engine.Current.Ui.Toasts)
    {
        bubble = new Panel("Bubble", this, Theme.Bubble) { BlocksPointer = false };
        text = new Label("Text", bubble, Theme.Body(21)) { Wraps = true, Align = Align.Left };
        hint = new ContinueHint(bubble, isSmall: true);
        avatar = new Button("Speaker", this) { Colours = null, Clicked = () => IsExpanded = !IsExpanded }.Pin(Anchor.Left, AvatarSize, AvatarSize);
        new Panel("Ring", avatar, new PanelStyle(Fill.Gradient(0xD9EEFF, 0x9FD2FA), Radius: AvatarSize / 2)
        { Border = 5, BorderColour = Colour.White, LowerEdgeHeight = 4, LowerEdgeColour = Theme.EdgeColour, ShadowBlur = 8, ShadowDrop = 5 })
        { BlocksPointer = false }.Fill();
        portrait = new Picture("Portrait", avatar) { Radius = AvatarSize / 2 }.Fill(5);
        Add(new FaceAnimation());
        Width = 480;
    }

    public float Width { get; set { field = value; UpdateLayout(); } }

    public bool IsExpanded { get; set { field = value; bubble.Active = value; UpdateLayout(); } } = true;

    /// <summary>The text that asks the player to click.</summary>
    public Element Hint => hint;

    public bool AsksToContinue { get; set { field = value; hint.Active = value; UpdateLayout(); } }

    public void Say(Speaker newSpeaker, string textKey, params object?[] args)
    {
        speaker = newSpeaker;
        text.WithTextKey(textKey, args);
        speaksUntil = Engine.Current.Clock.RealTime + Math.Clamp(text.Text.Length / 24f, 1, 3);
        UpdateLayout();
        Bounce();
    }

    public void Bounce() => this.Animate(Durations.PopupIn, t => Zoom = 0.8f + 0.2f * t, Ease.OutBack, channel: nameof(Zoom));

    void UpdateLayout()
    {
        const float Left = Overlap + 18, Right = 20, VerticalMargin = 14, HintHeight = 26;
        if (text is null) return;
        var maxTextWidth = Width - Left - Right;
        // Measure the text on a single line, so that a short sentence gets a short bubble.
        var singleLineSize = text.Measure(float.PositiveInfinity);
        text.Wraps = true;
        var textSize = new Vector2(MathF.Min(maxTextWidth, MathF.Max(singleLineSize.X, AsksToContinue ? 190 : 0) + 4), 0);
        textSize.X = MathF.Max(SpeakerPage.GetBalancedWidth(text, textSize.X), AsksToContinue ? 194 : 0);
        textSize.Y = text.Measure(textSize.X).Y;
        var size = new Vector2(textSize.X + Left + Right, textSize.Y + 2 * VerticalMargin + (AsksToContinue ? HintHeight : 0));
        bubble.Pin(Anchor.Left, size.X, MathF.Max(62, size.Y), AvatarSize - Overlap);
        text.Fill(Left, VerticalMargin - 2, Right - 4, VerticalMargin + (AsksToContinue ? HintHeight : 0));
        hint.Pin(Anchor.BottomRight, 240, 24, -16, -10);
        Size = new Vector2(IsExpanded ? AvatarSize - Overlap + size.X : AvatarSize, MathF.Max(AvatarSize, size.Y));
        bubble.SiblingIndex = 0;
    }

    sealed class FaceAnimation : Component
    {
        (Speaker, SpeakersFace) shown = (default, (SpeakersFace)(-1));

        protected override void OnFrame()
        {
            var cloud = (SpeakerCloud)Object;
            var clock = Engine.Current.Clock;
            var now = clock.RealPhase;
            var face = now % 3.7f < 0.13f ? SpeakersFace.Blinks
                : clock.RealTime < cloud.speaksUntil && MathF.Sin(now * 21) + MathF.Sin(now * 12.7f) > -0.3f ? SpeakersFace.Speaks : SpeakersFace.Smiles;
            if (shown == (cloud.speaker, face)) return;
            shown = (cloud.speaker, face);
            cloud.portrait.Model = Speakers.Bust.GetPictureName(cloud.speaker, face.ToString(), 0);
        }
    }
}
