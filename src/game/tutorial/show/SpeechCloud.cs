using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.TutorialSystem;

/// <summary>A small speaker with a speech bubble, shown while the game goes on. A click on the speaker's face hides the bubble or shows it again.</summary>
sealed class SpeechCloud : Element
{
    const float Face = 108, Overlap = 22;

    readonly Button avatar;
    readonly Picture portrait;
    readonly Panel bubble;
    readonly Label text;
    readonly ContinueHint hint;

    Speaker speaker;
    double speaksUntil;

    public SpeechCloud() : base("Tutorial cloud", Engine.Current.Ui.Toasts)
    {
        bubble = new Panel("Bubble", this, Theme.Bubble) { BlocksPointer = false };
        text = new Label("Text", bubble, Theme.Body(21)) { Wraps = true, Align = Align.Left };
        hint = new ContinueHint(bubble, isSmall: true);
        avatar = new Button("Speaker", this) { Look = null, Clicked = () => IsExpanded = !IsExpanded }.Pin(At.Left, Face, Face);
        new Panel("Ring", avatar, new PanelStyle(Fill.Of(0xD9EEFF, 0x9FD2FA), Face / 2)
        { Border = 5, BorderColour = Colour.White, Lip = 4, LipColour = Theme.Edge, ShadowBlur = 8, ShadowDrop = 5 })
        { BlocksPointer = false }.Fill();
        portrait = new Picture("Portrait", avatar) { Radius = Face / 2 }.Fill(5);
        Add(new Lips());
        Width = 480;
    }

    public float Width { get; set { field = value; Arrange(); } }

    public bool IsExpanded { get; set { field = value; bubble.Active = value; Arrange(); } } = true;

    /// <summary>Whether the player is asked to click anywhere to continue.</summary>
    public bool AsksToContinue { get; set { field = value; hint.Active = value; Arrange(); } }

    public void Say(Speaker who, string term, params object?[] args)
    {
        speaker = who;
        text.Says(term, args);
        speaksUntil = Engine.Current.Clock.RealTime + Math.Clamp(text.Text.Length / 24f, 1, 3);
        Arrange();
        Hop();
    }

    public void Hop() => this.Animate(Pace.PopupIn, t => Zoom = 0.8f + 0.2f * t, Ease.Pop, channel: nameof(Zoom));

    void Arrange()
    {
        const float Left = Overlap + 18, Right = 20, Edge = 14, Hint = 26;
        if (text is null) return;
        var room = Width - Left - Right;
        // Measure the text on a single line, so that a short sentence gets a short bubble.
        var one = text.Measure(float.PositiveInfinity);
        text.Wraps = true;
        var measured = new Vector2(MathF.Min(room, MathF.Max(one.X, AsksToContinue ? 190 : 0) + 4), 0);
        measured.X = MathF.Max(SpeakersPage.EvenWidth(text, measured.X), AsksToContinue ? 194 : 0);
        measured.Y = text.Measure(measured.X).Y;
        var size = new Vector2(measured.X + Left + Right, measured.Y + 2 * Edge + (AsksToContinue ? Hint : 0));
        bubble.Pin(At.Left, size.X, MathF.Max(62, size.Y), Face - Overlap);
        text.Fill(Left, Edge - 2, Right - 4, Edge + (AsksToContinue ? Hint : 0));
        hint.Pin(At.BottomRight, 240, 24, -16, -10);
        Size = new Vector2(IsExpanded ? Face - Overlap + size.X : Face, MathF.Max(Face, size.Y));
        bubble.SiblingIndex = 0;
    }

    sealed class Lips : Component
    {
        (Speaker, SpeakersFace) shown = (default, (SpeakersFace)(-1));

        protected override void OnFrame()
        {
            var (cloud, clock) = ((SpeechCloud)Object, Engine.Current.Clock);
            var now = clock.RealPhase;
            var face = now % 3.7f < 0.13f ? SpeakersFace.Blinks
                : clock.RealTime < cloud.speaksUntil && MathF.Sin(now * 21) + MathF.Sin(now * 12.7f) > -0.3f ? SpeakersFace.Speaks : SpeakersFace.Smiles;
            if (shown == (cloud.speaker, face)) return;
            shown = (cloud.speaker, face);
            cloud.portrait.Model = Speakers.Bust.Picture(cloud.speaker, face.ToString(), 0);
        }
    }
}
