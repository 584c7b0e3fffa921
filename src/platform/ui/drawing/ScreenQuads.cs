using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>The quads of a whole screen in pixels, put together from those that the elements keep.</summary>
sealed class ScreenQuads(Painter painter)
{
    Quad[] quads = new Quad[1024];
    int count;

    public Painter Painter => painter;
    public Matrix3x2 ToPixels { get; private set; }
    public bool PicturesChanged { get; private set; }
    public ReadOnlySpan<Quad> Quads => quads.AsSpan(0, count);

    public void Begin(float scale, bool picturesChanged)
    {
        count = 0;
        ToPixels = Matrix3x2.CreateScale(scale);
        PicturesChanged = picturesChanged;
    }

    public Vector4 Intersect(in Vector4 clip, Rect pixels) => new(
        MathF.Max(clip.X, MathF.Round(pixels.X)), MathF.Max(clip.Y, MathF.Round(pixels.Y)),
        MathF.Min(clip.Z, MathF.Round(pixels.Right)), MathF.Min(clip.W, MathF.Round(pixels.Bottom)));

    public void Add(ReadOnlySpan<Quad> own, in Matrix3x2 place, float baseLine, float alpha, bool grey, in Vector4 clip)
    {
        while (count + own.Length > quads.Length) Array.Resize(ref quads, quads.Length * 2);
        var pixels = place * ToPixels;
        var upright = pixels.M12 == 0 && pixels.M11 > 0;
        // All letters of a label move together, so that its horizontal strokes stay sharp and its letters in line.
        var line = pixels.M32 + baseLine * pixels.M22;
        var nudge = new Vector2(0, MathF.Round(line) - line);
        foreach (ref readonly var from in own)
        {
            ref var quad = ref quads[count];
            quad = from;
            quad.AxisX = Vector2.TransformNormal(from.AxisX, pixels);
            quad.AxisY = Vector2.TransformNormal(from.AxisY, pixels);
            quad.Centre = Vector2.Transform(from.Centre, pixels);
            quad.Clip = from.Clip.X == float.MinValue ? clip
                : Intersect(clip, new Rect(from.Clip.X, from.Clip.Y, from.Clip.Z - from.Clip.X, from.Clip.W - from.Clip.Y).Under(pixels));
            if (IsOutside(quad)) continue;
            if (grey) quad.Grey = 1;
            if (alpha < 1) (quad.Top, quad.Bottom, quad.Border) = (from.Top.Faded(alpha), from.Bottom.Faded(alpha), from.Border.Faded(alpha));
            if (upright && quad.AxisX.Y == 0)
            {
                if (quad.Kind == (float)QuadKind.Shape) quad.Centre += nudge;
                else if (quad.Softness == 0) Snap(ref quad);
            }
            count++;
        }
    }

    static bool IsOutside(in Quad quad)
    {
        var reach = Vector2.Abs(quad.AxisX) * (quad.Half.X + quad.Softness) + Vector2.Abs(quad.AxisY) * (quad.Half.Y + quad.Softness);
        return quad.Centre.X + reach.X < quad.Clip.X || quad.Centre.X - reach.X > quad.Clip.Z
            || quad.Centre.Y + reach.Y < quad.Clip.Y || quad.Centre.Y - reach.Y > quad.Clip.W;
    }

    /// <summary>Moves the edges of an upright box onto whole pixels.</summary>
    static void Snap(ref Quad quad)
    {
        if (quad.AxisX.X <= 0) return;
        var half = quad.Half * new Vector2(quad.AxisX.X, quad.AxisY.Y);
        Vector2 min = Vector2.Round(quad.Centre - half), max = Vector2.Max(Vector2.Round(quad.Centre + half), min + Vector2.One);
        quad.Centre = (min + max) / 2;
        quad.Half = (max - min) / 2 / new Vector2(quad.AxisX.X, quad.AxisY.Y);
    }
}
