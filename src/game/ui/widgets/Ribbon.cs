using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>A title on a band of cloth. The forked ends of the band stick out on both sides, so that nobody mistakes it for a button.</summary>
sealed class Ribbon : Element
{
    const float TailDropFraction = 0.2f, FoldFraction = 0.34f, StripeMargin = 5;

    // The forked ends are drawn on top of the band, so each shape leaves out the part that the band should hide.
    static readonly IconArt leftTail = new(IconArt.Path("M 0 0 H 66.5 V 79.5 H 100 V 100 H 0 L 30 50 Z", Fill.White)),
        rightTail = new(IconArt.Path("M 100 0 H 33.5 V 79.5 H 0 V 100 H 100 L 70 50 Z", Fill.White)),
        leftFold = new(IconArt.Path("M 0 0 H 100 V 60 Z", Fill.White)), rightFold = new(IconArt.Path("M 100 0 H 0 V 60 Z", Fill.White));

    readonly float textSize;

    public Ribbon(SceneObject parent, float textSize) : base("Ribbon", parent)
    {
        this.textSize = textSize;
        Title = new Label("Title", this).Fill(14, 0, 14, 2);
    }

    public Label Title { get; }

    public ButtonColours Colours
    {
        get;
        set
        {
            field = value;
            Title.Style = Theme.Outlined(textSize, value.Outline);
            Repaint();
        }
    } = Theme.Blue;

    protected override void Paint(Painter painter)
    {
        var width = Extent.X;
        var height = Extent.Y;
        var drop = height * TailDropFraction;
        var fold = height * FoldFraction;
        painter.Shadow(new Rect(0, 0, width, height), radius: 2, blur: 8, drop: 5);
        painter.Box(new Rect(0, 0, width, height), new BoxStyle(Colours.Face));
        foreach (var y in (ReadOnlySpan<float>)[StripeMargin, height - StripeMargin - 2]) painter.Box(new Rect(0, y, width, 2),
            new BoxStyle(Colour.White.MultiplyOpacity(0.55f)));
        foreach (var (tail, shade, edge, side) in new[] { (leftTail, leftFold, 0f, 1), (rightTail, rightFold, width, -1) })
        {
            painter.Icon(tail, new(edge + side * (fold - height / 2), height / 2 + drop), height, recolour: Colours.LowerEdge);
            painter.Icon(shade, new(edge + side * fold / 2, height + fold / 2), fold, recolour: Colour.Mix(Colours.LowerEdge, Theme.TextColour, 0.6f));
        }
    }
}
