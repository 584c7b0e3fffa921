using System.Numerics;

namespace Wendmoor.SimpleUI;

/// <summary>
/// A picture that stays sharp at large sizes because it is assembled from several square pictures. The squares are numbered, for example from
/// "SpecialDay(payday 0)" to "SpecialDay(payday 3)".
/// </summary>
public sealed class LargePicture : Picture
{
    /// <summary>The amount by which neighbouring squares overlap. Without it, thin gaps could be visible between them.</summary>
    const float Overlap = 1.5f;

    readonly string[] squares;
    readonly int columns;
    readonly float squareSize;

    public LargePicture(string name, SceneObject parent, float width, int columns = 2, int rows = 2) : base(name, parent)
    {
        this.columns = columns;
        squareSize = width / columns;
        squares = new string[columns * rows];
        Size = new Vector2(width, squareSize * rows);
        Model = "";
    }

    /// <summary>The name of the whole picture, such as "SpecialDay(payday)", without the numbers of the squares.</summary>
    public new string Model
    {
        set
        {
            for (var i = 0; i < squares.Length; i++) squares[i] = value.EndsWith(')') ? $"{value[..^1]} {i})" : "";
            base.Model = squares[0];
        }
    }

    protected override void Paint(Painter painter)
    {
        if (!Engine.Current.Ui.Pictures.RequestAll(squares)) return;
        for (var i = 0; i < squares.Length; i++)
            painter.Picture(squares[i], new Rect(i % columns * squareSize, i / columns * squareSize, squareSize, squareSize).Inset(-Overlap / 2), tint: Tint);
    }

    /// <summary>Makes the corners of an element look round by covering them with white. Use this if a picture with square corners fills the element.</summary>
    public static void RoundCorners(Element element, float radius = 13)
    {
        // Everything except the corners is outside the element, and is clipped.
        const float RimWidth = 9;
        new PaintedElement("Corners", element, (painter, size) =>
        {
            var area = new Rect(0, 0, size.X, size.Y);
            using (painter.Clip(area))
                painter.Box(area.Inset(-RimWidth), new BoxStyle(Colour.White.MultiplyOpacity(0), radius + RimWidth, Border: RimWidth, Colour.White));
        }).Fill();
    }
}
