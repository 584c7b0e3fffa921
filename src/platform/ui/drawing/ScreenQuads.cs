using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>The quads of a whole screen in pixels, assembled from those that the elements keep.</summary>
sealed class ScreenQuads(Painter painter)
{
    /// <summary>If the middle of a box has at least this many pixels, it is faster to draw it separately.</summary>
    const float MinSplitPixels = 2000;

    /// <summary>How far a rounded corner reaches into the box, as a fraction of its radius.</summary>
    const float CornerReach = 0.3f;

    readonly QuadBatches batches = new();

    public Painter Painter => painter;
    public Matrix3x2 ToPixels { get; set; }
    public int Pictures { get; private set; }
    public QuadBatches Batches => batches;

    public void Begin(float scale, int width, int height, int pictures)
    {
        batches.Clear(width, height);
        ToPixels = Matrix3x2.CreateScale(scale);
        Pictures = pictures;
    }

    /// <summary>Draws everything that follows into an offscreen texture, until <see cref="EndOffscreen"/> draws that texture onto the screen.</summary>
    public void BeginOffscreen() => batches.BeginOffscreen();

    public bool IsOffscreen => batches.IsOffscreen;

    public void EndOffscreen(float alpha)
    {
        if (batches.EndOffscreen() is not { } area) return;
        var ink = Colour.White.Faded(alpha);
        batches.Add(new Quad
        {
            Kind = (float)QuadKind.Offscreen, AxisX = Vector2.UnitX, AxisY = Vector2.UnitY, Centre = new Vector2(area.X + area.Z, area.Y + area.W) / 2,
            Half = new Vector2(area.Z - area.X, area.W - area.Y) / 2, Reach = 1, Clip = area, Sweep = 1, Top = ink, Bottom = ink,
        });
    }

    public Vector4 Intersect(in Vector4 clip, Rect pixels) => Intersect(clip, new Vector4(
        MathF.Round(pixels.X), MathF.Round(pixels.Y), MathF.Round(pixels.Right), MathF.Round(pixels.Bottom)));

    static Vector4 Intersect(in Vector4 a, in Vector4 b) =>
        new(MathF.Max(a.X, b.X), MathF.Max(a.Y, b.Y), MathF.Min(a.Z, b.Z), MathF.Min(a.W, b.W));

    public void Add(ReadOnlySpan<Quad> own, in Matrix3x2 place, float baseLine, float alpha, bool grey, in Vector4 clip)
    {
        var pixels = place * ToPixels;
        // All letters of a label are shifted by the same fraction of a pixel, so that horizontal strokes are sharp and the letters stay aligned.
        var line = pixels.M32 + baseLine * pixels.M22;
        var nudge = new Vector2(0, MathF.Round(line) - line);
        foreach (ref readonly var from in own)
        {
            var quad = from;
            quad.AxisX = Vector2.TransformNormal(from.AxisX, pixels);
            quad.AxisY = Vector2.TransformNormal(from.AxisY, pixels);
            quad.Centre = Vector2.Transform(from.Centre, pixels);
            quad.Clip = from.Clip.X == float.MinValue ? clip
                : Intersect(clip, new Rect(from.Clip.X, from.Clip.Y, from.Clip.Z - from.Clip.X, from.Clip.W - from.Clip.Y).TransformedBy(pixels));
            if (grey) quad.Grey = 1;
            if (alpha < 1)
            {
                // The box in front has become translucent, so the part of this one that it covers must be drawn as well.
                quad.Cover = 0;
                quad.Top = from.Top.Faded(alpha);
                quad.Bottom = from.Bottom.Faded(alpha);
                quad.Border = from.Border.Faded(alpha);
            }
            var isUpright = quad.AxisX is { X: > 0, Y: 0 } && quad.AxisY.Y > 0;
            if (isUpright && quad.Kind == (float)QuadKind.Box) AddBox(ref quad);
            else
            {
                if (isUpright && quad.Kind == (float)QuadKind.Shape) quad.Centre += nudge;
                batches.Add(quad);
            }
        }
    }

    /// <summary>
    /// Splits a box so that it is drawn faster. The middle has most of the pixels. It doesn't need the slower shader for rounded corners, or
    /// isn't drawn at all if another box hides it.
    /// </summary>
    void AddBox(ref Quad quad)
    {
        if (quad.Softness == 0) Snap(ref quad);
        var scale = quad.AxisX.X;
        var half = quad.Half * scale;
        var radius = MathF.Max(MathF.Max(quad.Source.X, quad.Source.Y), MathF.Max(quad.Source.Z, quad.Source.W)) * scale;
        var border = quad.Edge * scale;
        if (quad.Cover == 0 && (quad.Softness > 0 || radius == 0 && border == 0))
        {
            if (quad.Softness == 0) quad.Kind = (float)QuadKind.Plain;
            batches.Add(quad);
            return;
        }
        var inset = border + CornerReach * MathF.Max(0, radius - border) + 1;
        var reach = half - new Vector2(inset);
        var centre = quad.Centre;
        if (quad.Cover != 0) centre.Y -= quad.Cover * scale;
        if (reach.X <= 0 || reach.Y <= 0 || reach.X * reach.Y * 4 < MinSplitPixels) { batches.Add(quad); return; }
        var middle = new Vector4(MathF.Ceiling(centre.X - reach.X), MathF.Ceiling(centre.Y - reach.Y), MathF.Floor(centre.X + reach.X),
            MathF.Floor(centre.Y + reach.Y));
        var whole = quad.Clip;
        AddPart(quad, whole with { W = MathF.Min(whole.W, middle.Y) });
        AddPart(quad, whole with { Y = MathF.Max(whole.Y, middle.W) });
        var beside = whole with { Y = MathF.Max(whole.Y, middle.Y), W = MathF.Min(whole.W, middle.W) };
        AddPart(quad, beside with { Z = MathF.Min(whole.Z, middle.X) });
        AddPart(quad, beside with { X = MathF.Max(whole.X, middle.Z) });
        if (quad.Cover != 0) return;
        quad.Kind = (float)QuadKind.Plain;
        AddPart(quad, Intersect(whole, middle));
    }

    void AddPart(Quad quad, in Vector4 clip)
    {
        quad.Clip = clip;
        batches.Add(quad);
    }

    /// <summary>Aligns the edges of an upright box to whole pixels.</summary>
    static void Snap(ref Quad quad)
    {
        var half = quad.Half * new Vector2(quad.AxisX.X, quad.AxisY.Y);
        Vector2 min = Vector2.Round(quad.Centre - half), max = Vector2.Max(Vector2.Round(quad.Centre + half), min + Vector2.One);
        quad.Centre = (min + max) / 2;
        quad.Half = (max - min) / 2 / new Vector2(quad.AxisX.X, quad.AxisY.Y);
        quad.Reach = quad.Half.Y;
    }
}
