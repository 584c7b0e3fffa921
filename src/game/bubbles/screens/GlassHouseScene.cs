using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Bubbles;

/// <summary>The inside of the glass house, with the bubble boy, his speech bubble and his soap bubbles.</summary>
sealed class GlassHouseScene : Element
{
    const float BenHeight = 540;

    readonly BubbleBoyPortrait ben;
    readonly Panel speechBubble;
    readonly Label speechText;

    public GlassHouseScene(SceneObject parent, Action<int> onBubblePressed) : base("Glass house", parent)
    {
        this.Fill();
        BlocksPointer = true;
        new PaintedElement("Street", this, GlassHousePainter.Paint).Fill();
        ben = new BubbleBoyPortrait(this).Pin(Anchor.BottomLeft, 420, BenHeight, 4, -92);
        new PaintedScene("Soap", this, PaintCounter).Fill();
        Bubbles = new BubbleField(this, onBubblePressed).Fill(396, 96, 266, 150);
        speechBubble = new Panel("Speech", this, Theme.Bubble) { BlocksPointer = false }.Pin(Anchor.TopLeft, 330, 96, 26, 20);
        new PaintedElement("Tail", speechBubble, static (painter, size) =>
        {
            using (painter.Clip(new Rect(0, size.Y - 3, size.X, 30)))
            using (painter.ScaleAndRotate(new(170, size.Y - 3), scale: 1, 45))
                painter.Box(Rect.CentredAt(170, size.Y - 3, 26, 26), new BoxStyle(Theme.Bubble.Face.Bottom, Radius: 4, Border: 3, Theme.EdgeColour));
        }).Fill();
        speechText = new Label("Words", speechBubble, Theme.Body(20)) { Wraps = true }.Fill(16, 6, 16, 8);
    }

    public BubbleField Bubbles { get; }

    public bool IsBenBlowing { set => ben.IsBlowing = value; }

    public void Say(string key)
    {
        speechText.WithTextKey(key);
        speechBubble.Animate(Durations.Appear, t => speechBubble.Zoom = 0.9f + 0.1f * t, Ease.OutBack, channel: nameof(speechBubble.Zoom));
    }

    public void StartAnimations()
    {
        Engine.Current.Ui.OpaqueBackground = this;
        ben.StartAnimation();
        Bubbles.BlowBubbles(prizes: null);
    }

    public void StopAnimations()
    {
        ben.StopAnimation();
        Bubbles.StopAnimation();
    }

    static void PaintCounter(Painter painter, Vector2 size)
    {
        var top = size.Y - 116;
        painter.Icon(Icons.Bottle(Fill.Gradient(0xFF9CC0, 0xF0608F)), new(372, top - 34), 86);
        painter.Picture("Duck()", Rect.CentredAt(936, top - 44, 104, 104));
        GlassHousePainter.PaintFoam(painter, new(936, top + 10), width: 150, seed: 2);
        GlassHousePainter.PaintFoam(painter, new(380, top + 8), width: 110, seed: 4);
    }
}
