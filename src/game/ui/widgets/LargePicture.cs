using System.Numerics;

namespace Wendmoor.SimpleUI;

/// <summary>A picture that stays sharp when it fills half a screen: squares, for models that come in them, as "SpecialDay(payday 0)" to 3.</summary>
public sealed class LargePicture : Element
{
    /// <summary>The squares lie a little over each other, or their seams would show where a unit isn't a whole pixel.</summary>
    const float Overlap = 1.5f;

    readonly Picture[] squares;

    /// <param name="width">Of the whole.</param>
    public LargePicture(string name, SceneObject parent, float width, int across = 2, int down = 2) : base(name, parent)
    {
        var square = width / across;
        (Size, squares) = (new Vector2(width, square * down), new Picture[across * down]);
        for (var i = 0; i < squares.Length; i++)
            squares[i] = new Picture($"Square {i + 1}", this)
                .Pin(At.TopLeft, square + Overlap, square + Overlap, i % across * square - Overlap / 2, i / across * square - Overlap / 2);
    }

    /// <summary>The model's name, as "SpecialDay(payday)".</summary>
    public string Model { set { for (var i = 0; i < squares.Length; i++) squares[i].Model = value.EndsWith(')') ? $"{value[..^1]} {i})" : ""; } }

    /// <summary>Rounds the corners of a stage that such pictures fill: a white rim lies over them.</summary>
    public static void Round(Element stage, float radius = 13)
    {
        // So wide that its outer curve leaves nothing of a corner uncovered.
        const float Out = 9, In = 5;
        new Drawing("Rim", stage, (painter, size) => painter.Box(new Rect(-Out, -Out, size.X + 2 * Out, size.Y + 2 * Out),
            new BoxStyle(Colour.White.Faded(0), radius + Out + In, Out + In, Colour.White))).Fill();
    }
}
