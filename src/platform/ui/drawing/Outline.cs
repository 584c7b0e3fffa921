using System.Globalization;
using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>A flat shape, such as a glyph or one layer of an icon. It consists of closed contours made of straight segments.</summary>
public sealed class Outline
{
    const int CurveSegments = 6;
    public List<List<Vector2>> Contours { get; } = [];
    Vector2 pen;

    public Rect Bounds
    {
        get
        {
            var points = Contours.SelectMany(static contour => contour).ToList();
            if (points.Count == 0) return default;
            float left = points.Min(static point => point.X), top = points.Min(static point => point.Y);
            return new Rect(left, top, points.Max(static point => point.X) - left, points.Max(static point => point.Y) - top);
        }
    }

    public Outline MoveTo(Vector2 p) { Contours.Add([p]); pen = p; return this; }
    public Outline LineTo(Vector2 p) { Contours[^1].Add(p); pen = p; return this; }

    public Outline QuadTo(Vector2 c, Vector2 p)
    {
        var from = pen;
        for (int i = 1; i <= CurveSegments; i++)
        {
            float t = i / (float)CurveSegments, u = 1 - t;
            LineTo(u * u * from + 2 * u * t * c + t * t * p);
        }
        return this;
    }

    public Outline CubicTo(Vector2 c1, Vector2 c2, Vector2 p)
    {
        var from = pen;
        for (int i = 1; i <= 2 * CurveSegments; i++)
        {
            float t = i / (2f * CurveSegments), u = 1 - t;
            LineTo(u * u * u * from + 3 * u * u * t * c1 + 3 * u * t * t * c2 + t * t * t * p);
        }
        return this;
    }

    public Outline Circle(float x, float y, float radius, bool isHole = false)
    {
        const int corners = 40;
        for (int i = 0; i < corners; i++)
        {
            float a = (isHole ? -i : i) * MathF.Tau / corners;
            var p = new Vector2(x + radius * MathF.Cos(a), y + radius * MathF.Sin(a));
            if (i == 0) MoveTo(p); else LineTo(p);
        }
        return this;
    }

    public Outline Star(float x, float y, float outer, float inner, int points = 5)
    {
        for (int i = 0; i < 2 * points; i++)
        {
            float a = i * MathF.PI / points - MathF.PI / 2, r = i % 2 == 0 ? outer : inner;
            var p = new Vector2(x + r * MathF.Cos(a), y + r * MathF.Sin(a));
            if (i == 0) MoveTo(p); else LineTo(p);
        }
        return this;
    }

    /// <summary>Reads path data with the absolute commands M, L, H, V, Q, C and Z.</summary>
    public static Outline ParsePath(string data)
    {
        var outline = new Outline();
        var parts = data.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
        int i = 0;
        float ReadNumber() => float.Parse(parts[i++], CultureInfo.InvariantCulture);
        Vector2 ReadPoint() => new(ReadNumber(), ReadNumber());
        while (i < parts.Length)
        {
            switch (parts[i++])
            {
                case "M": outline.MoveTo(ReadPoint()); break;
                case "L": do outline.LineTo(ReadPoint()); while (i < parts.Length && !char.IsLetter(parts[i][0])); break;
                case "H": outline.LineTo(new Vector2(ReadNumber(), outline.pen.Y)); break;
                case "V": outline.LineTo(new Vector2(outline.pen.X, ReadNumber())); break;
                case "Q": outline.QuadTo(ReadPoint(), ReadPoint()); break;
                case "C": outline.CubicTo(ReadPoint(), ReadPoint(), ReadPoint()); break;
                case "Z": break;
                default: throw new FormatException($"Unknown path command before part {i} of \"{data}\".");
            }
        }
        return outline;
    }
}
