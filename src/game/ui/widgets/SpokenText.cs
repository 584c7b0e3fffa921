using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>
/// A text next to the portrait of a character who seems to be saying it. Questions and bad news sound friendlier this way:
/// <code>new SpokenText("Question", sheet).Fill(24, 16, 24, 92).Text.WithTextKey("EXIT/QUESTION");</code>
/// </summary>
public sealed class SpokenText : Element
{
    const float FaceSize = 112, Gap = 18;

    readonly Picture portrait;

    /// <param name="name">The name of the label with the text.</param>
    public SpokenText(string name, SceneObject parent) : base("Speech", parent)
    {
        var edge = Theme.PictureWell with
        {
            Radius = FaceSize / 2,
            Border = 4,
            BorderColour = Colour.White,
            LowerEdgeHeight = 3,
            LowerEdgeColour = Theme.EdgeColour
        };
        var ring = new Panel("Ring", this, edge with { ShadowBlur = 6, ShadowDrop = 3 }) { BlocksPointer = false }.Pin(Anchor.Left, FaceSize, FaceSize);
        portrait = new Picture("Face", ring) { Radius = FaceSize / 2 }.Fill(4);
        Text = new Label(name, this, Theme.SpeechText) { Wraps = true, Align = Align.Left }.Fill(FaceSize + Gap, 0, 0, 0);
        Expression = SpeakersFace.Smiles;
    }

    public Label Text { get; }

    public SpeakersFace Expression { set => portrait.Model = Speakers.Bust.GetPictureName(Speaker.Emma, $"{value}", 0); }
}
