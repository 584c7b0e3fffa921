using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>The quads of a whole screen, in pixels. They are assembled from the quads that each element keeps in its own coordinates.</summary>
sealed class ScreenQuads(Painter painter)
{
    /// <summary>If the middle of a box has at least this many pixels, it is faster to draw it separately.</summary>
    const float MinSplitPixels = 2000;

    /// <summary>How far a rounded corner reaches into the box, as a fraction of its radius.</summary>
    const float CornerReach = 0.3f;

    readonly QuadBatches batches = new();

    public Painter Painter => painter;
    public Matrix3x2 ToPixels { get; set; }
    public int PictureGeneration { get; private set; }
    public QuadBatches Batches => batches;

    public void BeginScreen(float scale, int width, int height, int pictureGeneration)
    {
        batches.Clear(width, height);
        ToPixels = Matrix3x2.CreateScale(scale);
        PictureGeneration = pictureGeneration;
    }

    /// <summary>Draws everything that follows into an offscreen texture, until <see cref="EndOffscreen"/> draws that texture onto the screen.</summary>
    public void BeginOffscreen() => batches.BeginOffscreen();

    public bool IsOffscreen => batches.IsOffscreen;

    public void EndOffscreen(float alpha)
    {
        if (batches.EndOffscreen() is not { } area) return;
        var colour = Colour.White.MultiplyOpacity(alpha);
        batches.Add(new Quad
        {
            Kind = (float)QuadKind.Offscreen, AxisX = Vector2.UnitX, AxisY = Vector2.UnitY, Centre = new Vector2(area.X + area.Z, area.Y + area.W) / 2,
            HalfSize = new Vector2(area.Z - area.X, area.W - area.Y) / 2, GradientHalfHeight = 1, Clip = area, Sweep = 1, Top = colour, Bottom = colour,
        });
    }

    public Vector4 Intersect(in Vector4 clip, Rect pixels) => Intersect(clip, new Vector4(
        MathF.Round(pixels.X), MathF.Round(pixels.Y), MathF.Round(pixels.Right), MathF.Round(pixels.Bottom)));

    static Vector4 Intersect(in Vector4 a, in Vector4 b) =>
        new(MathF.Max(a.X, b.X), MathF.Max(a.Y, b.Y), MathF.Min(a.Z, b.Z), MathF.Min(a.W, b.W));

    public void Add(ReadOnlySpan<Quad> elementQuads, in Matrix3x2 transform, float baseline, float alpha, bool grey, in Vector4 clip)
    {
        var pixels = transform * ToPixels;
        // All letters of an element are shifted by the same fraction of a pixel, so that horizontal strokes are sharp and the letters stay aligned.
        var baselinePosition = pixels.M32 + baseline * pixels.M22;
        var baselineShift = new Vector2(0, MathF.Round(baselinePosition) - baselinePosition);
        foreach (ref readonly var source in elementQuads)
        {
            var quad = source;
            quad.AxisX = Vector2.TransformNormal(source.AxisX, pixels);
            quad.AxisY = Vector2.TransformNormal(source.AxisY, pixels);
            quad.Centre = Vector2.Transform(source.Centre, pixels);
            quad.Clip = source.Clip.X == float.MinValue ? clip
                : Intersect(clip, new Rect(source.Clip.X, source.Clip.Y, source.Clip.Z - source.Clip.X, source.Clip.W - source.Clip.Y).TransformedBy(pixels));
            if (grey) quad.Grey = 1;
            if (alpha < 1)
            {
                // The box in front of this quad has become translucent as well, so the part of the quad that it covers must now be drawn.
                quad.OffsetFromCover = 0;
                quad.Top = source.Top.MultiplyOpacity(alpha);
                quad.Bottom = source.Bottom.MultiplyOpacity(alpha);
                quad.Border = source.Border.MultiplyOpacity(alpha);
            }
            var isUpright = quad.AxisX is { X: > 0, Y: 0 } && quad.AxisY.Y > 0;
            if (isUpright && quad.Kind == (float)QuadKind.Box) AddBox(ref quad);
            else
            {
                if (isUpright && quad.Kind == (float)QuadKind.Shape) quad.Centre += baselineShift;
                batches.Add(quad);
            }
        }
    }

    /// <summary>
    /// Splits a box if that makes drawing faster. The middle doesn't need the slower shader for rounded corners, and isn't drawn at all if
    /// another box hides it.
    /// </summary>
    void AddBox(ref Quad quad)
    {
        if (quad.Softness == 0) SnapToPixels(ref quad);
        var scale = quad.AxisX.X;
        var halfSize = quad.HalfSize * scale;
        var radius = MathF.Max(MathF.Max(quad.Source.X, quad.Source.Y), MathF.Max(quad.Source.Z, quad.Source.W)) * scale;
        var border = quad.Edge * scale;
        if (quad.OffsetFromCover == 0 && (quad.Softness > 0 || radius == 0 && border == 0))
        {
            if (quad.Softness == 0) quad.Kind = (float)QuadKind.Plain;
            batches.Add(quad);
            return;
        }
        var inset = border + CornerReach * MathF.Max(0, radius - border) + 1;
        var innerHalfSize = halfSize - new Vector2(inset);
        var centre = quad.Centre;
        if (quad.OffsetFromCover != 0) centre.Y -= quad.OffsetFromCover * scale;
        if (innerHalfSize.X <= 0 || innerHalfSize.Y <= 0 || innerHalfSize.X * innerHalfSize.Y * 4 < MinSplitPixels) { batches.Add(quad); return; }
        var middle = new Vector4(MathF.Ceiling(centre.X - innerHalfSize.X), MathF.Ceiling(centre.Y - innerHalfSize.Y), MathF.Floor(centre.X + innerHalfSize.X),
            MathF.Floor(centre.Y + innerHalfSize.Y));
        var originalClip = quad.Clip;
        AddPart(quad, originalClip with { W = MathF.Min(originalClip.W, middle.Y) });
        AddPart(quad, originalClip with { Y = MathF.Max(originalClip.Y, middle.W) });
        var middleRowClip = originalClip with { Y = MathF.Max(originalClip.Y, middle.Y), W = MathF.Min(originalClip.W, middle.W) };
        AddPart(quad, middleRowClip with { Z = MathF.Min(originalClip.Z, middle.X) });
        AddPart(quad, middleRowClip with { X = MathF.Max(originalClip.X, middle.Z) });
        if (quad.OffsetFromCover != 0) return;
        quad.Kind = (float)QuadKind.Plain;
        AddPart(quad, Intersect(originalClip, middle));
    }

    void AddPart(Quad quad, in Vector4 clip)
    {
        quad.Clip = clip;
        batches.Add(quad);
    }

    /// <summary>Aligns the edges of an upright box to whole pixels.</summary>
    static void SnapToPixels(ref Quad quad)
    {
        var halfSize = quad.HalfSize * new Vector2(quad.AxisX.X, quad.AxisY.Y);
        Vector2 min = Vector2.Round(quad.Centre - halfSize), max = Vector2.Max(Vector2.Round(quad.Centre + halfSize), min + Vector2.One);
        quad.Centre = (min + max) / 2;
        quad.HalfSize = (max - min) / 2 / new Vector2(quad.AxisX.X, quad.AxisY.Y);
        quad.GradientHalfHeight = quad.HalfSize.Y;
    }
}
