using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>An axis-aligned rectangle. X increases to the right, and y downwards.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public float Right => X + Width;
    public float Bottom => Y + Height;
    public Vector2 TopLeft => new(X, Y);
    public Vector2 Size => new(Width, Height);
    public Vector2 Centre => new(X + Width / 2, Y + Height / 2);

    public static Rect CentredAt(Vector2 centre, float width, float height) => new(centre.X - width / 2, centre.Y - height / 2, width, height);

    public static Rect CentredAt(float x, float y, float width, float height) => CentredAt(new Vector2(x, y), width, height);

    public Rect Inset(float by) => new(X + by, Y + by, Width - 2 * by, Height - 2 * by);
    public Rect Moved(float x, float y) => this with { X = X + x, Y = Y + y };

    public bool Contains(Vector2 point) => point.X >= X && point.X < Right && point.Y >= Y && point.Y < Bottom;

    public bool Overlaps(Rect other) => X < other.Right && other.X < Right && Y < other.Bottom && other.Y < Bottom;

    /// <summary>Transforms the rectangle and returns the bounding rectangle of the result.</summary>
    public Rect TransformedBy(in Matrix3x2 transform)
    {
        Vector2 a = Vector2.Transform(TopLeft, transform), b = Vector2.Transform(new Vector2(Right, Y), transform);
        Vector2 c = Vector2.Transform(new Vector2(Right, Bottom), transform), d = a + c - b;
        Vector2 min = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), max = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
        return new Rect(min.X, min.Y, max.X - min.X, max.Y - min.Y);
    }
}
