using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// A line of text that follows a curve. <see cref="HeightCurve"/> gives the height of the curve, in canvas units, at each position from 0 at the left end of
/// the text to 1 at the right end.
/// </summary>
public sealed class CurvedLabel(string name, SceneObject? parent = null, TextStyle? style = null) : Element(name, parent)
{
    public static readonly Curve Arch =
        new(new CurveKey(0, 0, SlopeIn: 64, SlopeOut: 64), new CurveKey(0.5f, 16), new CurveKey(1, 0, SlopeIn: -64, SlopeOut: -64));

    public string Text { get; set => SetAndRepaint(ref field, value ?? ""); } = "";
    public TextStyle Style { get; set => SetAndRepaint(ref field, value); } = style ?? Theme.PopupTitle;
    public Curve HeightCurve { get; set => SetAndRepaint(ref field, value); } = Arch;

    protected override void Paint(Painter painter)
    {
        var line = new TextBlock(Text, Style);
        if (line.Width == 0) return;
        var scale = MathF.Min(1, Extent.X / line.Width);
        var (left, top) = ((Extent.X - line.Width * scale) / 2, (Extent.Y - line.Height * scale) / 2);
        var x = 0f;
        foreach (var rune in Text.EnumerateRunes())
        {
            var letter = new TextBlock(rune.ToString(), Style);
            var letterCentre = (x + letter.Width / 2) / line.Width;
            var halfWidth = letter.Width / 2 / line.Width;
            var slope = (HeightCurve.Evaluate(letterCentre + halfWidth) - HeightCurve.Evaluate(letterCentre - halfWidth)) / MathF.Max(letter.Width, 1);
            using (painter.Move(left + x * scale, top - HeightCurve.Evaluate(letterCentre) * scale))
            using (painter.ScaleAndRotate(Vector2.Zero, scale))
            using (painter.ScaleAndRotate(new Vector2(letter.Width / 2, letter.Height * 0.8f), scale: 1, -float.RadiansToDegrees(MathF.Atan(slope))))
                painter.Text(letter, Vector2.Zero);
            x += letter.Width;
        }
    }
}
