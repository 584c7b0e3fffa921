using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Bubbles;

/// <summary>The inside of the glass house, with Ben, his speech bubble and his soap bubbles.</summary>
sealed class SoapStage : Element
{
    const float BenHeight = 540;

    readonly Ben ben;
    readonly Panel speech;
    readonly Label words;

    public SoapStage(SceneObject parent, Action<int> pressed) : base("Glass house", parent)
    {
        this.Fill();
        BlocksPointer = true;
        new Drawing("Street", this, GlassHouse.Paint).Fill();
        ben = new Ben(this).Pin(At.BottomLeft, 420, BenHeight, 4, -92);
        new PaintedScene("Soap", this, PaintCounter).Fill();
        Bubbles = new SoapField(this, pressed).Fill(396, 96, 266, 150);
        speech = new Panel("Speech", this, Theme.Bubble) { BlocksPointer = false }.Pin(At.TopLeft, 330, 96, 26, 20);
        new Drawing("Tail", speech, static (painter, size) =>
        {
            using (painter.Clip(new Rect(0, size.Y - 3, size.X, 30)))
            using (painter.Turn(new(170, size.Y - 3), 1, 45))
                painter.Box(Rect.Around(170, size.Y - 3, 26, 26), new BoxStyle(Theme.Bubble.Face.Bottom, 4, 3, Theme.Edge));
        }).Fill();
        words = new Label("Words", speech, Theme.Body(20)) { Wraps = true }.Fill(16, 6, 16, 8);
    }

    public SoapField Bubbles { get; }

    public bool IsBenBlowing { set => ben.IsBlowing = value; }

    public void Say(string key)
    {
        words.Says(key);
        speech.Animate(Pace.Appear, t => speech.Zoom = 0.9f + 0.1f * t, Ease.Pop, channel: nameof(speech.Zoom));
    }

    public void Begin()
    {
        Engine.Current.Ui.Curtain = this;
        ben.Live();
        Bubbles.Blow(null);
    }

    public void End()
    {
        ben.Rest();
        Bubbles.Stop();
    }

    static void PaintCounter(Painter painter, Vector2 size)
    {
        var top = size.Y - 116;
        painter.Icon(Icons.Bottle(Fill.Of(0xFF9CC0, 0xF0608F)), new(372, top - 34), 86);
        painter.Picture("Duck()", Rect.Around(936, top - 44, 104, 104));
        GlassHouse.Suds(painter, new(936, top + 10), 150, 2);
        GlassHouse.Suds(painter, new(380, top + 8), 110, 4);
    }
}
