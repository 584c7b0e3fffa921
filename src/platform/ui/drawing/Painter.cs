using System.Numerics;
using System.Runtime.InteropServices;

namespace Wendmoor.Platform.Ui;

/// <summary>Turns boxes, text, icons and pictures into quads, in drawing order and in the units of the element that paints.</summary>
public sealed class Painter(ShapeAtlas atlas, PictureAtlas pictures)
{
    const float CapitalHeight = 0.714f;

    /// <summary>
    /// How much space is left around a shape for its smoothed edge, in canvas units. This is enough even on small screens, where a pixel is larger than
    /// a unit.
    /// </summary>
    const float SmoothEdge = 1.5f;

    static readonly Vector4 NoClip = new(float.MinValue, float.MinValue, float.MaxValue, float.MaxValue);

    readonly record struct State(Matrix3x2 Transform, Vector4 Clip, float Alpha, float Grey);

    readonly List<Quad> quads = [];
    readonly Stack<State> savedStates = [];
    State state;

    internal ReadOnlySpan<Quad> Quads => CollectionsMarshal.AsSpan(quads);

    /// <summary>The vertical position of the first text's baseline. On the screen, it is aligned to a whole pixel.</summary>
    internal float FirstBaseline { get; private set; }

    internal void Reset()
    {
        quads.Clear();
        savedStates.Clear();
        FirstBaseline = 0;
        state = new State(Matrix3x2.Identity, NoClip, Alpha: 1, Grey: 0);
    }

    /// <summary>Restores the painter's previous settings at the end of a using block.</summary>
    public readonly struct Scope(Painter painter) : IDisposable { public void Dispose() => painter.state = painter.savedStates.Pop(); }

    Scope PushState(State next) { savedStates.Push(state); state = next; return new Scope(this); }

    public Scope Move(float x, float y) => PushState(state with { Transform = Matrix3x2.CreateTranslation(x, y) * state.Transform });

    public Scope ScaleAndRotate(Vector2 pivot, float scale, float degrees = 0) => PushState(state with
    {
        Transform = Matrix3x2.CreateScale(scale, pivot) * Matrix3x2.CreateRotation(float.DegreesToRadians(degrees), pivot) * state.Transform,
    });

    public Scope Fade(float alpha) => PushState(state with { Alpha = state.Alpha * alpha });
    public Scope Grey(bool grey = true) => PushState(state with { Grey = grey ? 1 : state.Grey });

    /// <summary>Limits drawing to a rectangle. Don't use this while drawing is rotated, because the area would be too large.</summary>
    public Scope Clip(Rect area)
    {
        var a = area.TransformedBy(state.Transform);
        var c = state.Clip;
        return PushState(state with { Clip = new Vector4(MathF.Max(a.X, c.X), MathF.Max(a.Y, c.Y), MathF.Min(a.Right, c.Z), MathF.Min(a.Bottom, c.W)) });
    }

    public void Box(Rect area, BoxStyle style)
    {
        if (area.Width <= 0 || area.Height <= 0) return;
        var quad = CreateQuad(area.Centre, area.Size / 2);
        quad.Kind = (float)QuadKind.Box;
        quad.Source = style.Corners ?? new Vector4(style.Radius);
        quad.Edge = style.Border;
        quad.Softness = style.Softness;
        quad.OffsetFromCover = style.OffsetFromCover;
        SetColours(ref quad, style.Fill, style.BorderColour);
        quads.Add(quad);
    }

    /// <summary>Draws the shadow of an opaque box.</summary>
    public void Shadow(Rect area, float radius, float blur, float drop) =>
        Box(area.Moved(0, drop), new BoxStyle(Theme.ShadowColour, radius, Softness: blur, OffsetFromCover: drop));

    /// <summary>Draws rays of light around a point.</summary>
    /// <param name="innerRadius">The distance between the point and the near end of each ray.</param>
    /// <param name="style">The style of the rays. Its gradient runs from the far end of each ray to the near end.</param>
    /// <param name="alternateFill">The fill of every second ray; null if all rays look the same.</param>
    /// <param name="startAngle">The direction of the first ray, in degrees clockwise from the top.</param>
    public void Rays(Vector2 at, int count, float width, float innerRadius, float outerRadius, BoxStyle style, Fill? alternateFill = null, float startAngle = 0)
    {
        for (var i = 0; i < count; i++)
            using (ScaleAndRotate(at, scale: 1, i * 360f / count + startAngle))
                Box(new Rect(at.X - width / 2, at.Y - outerRadius, width, outerRadius - innerRadius), i % 2 == 0 ? style
                    : style with { Fill = alternateFill ?? style.Fill });
    }

    /// <param name="name">The name of a picture. Nothing is shown until the window has rendered it.</param>
    /// <param name="sweep">The fraction of the picture that is shown, beginning at the top and continuing clockwise like the hand of a clock.</param>
    public void Picture(string name, Rect area, float radius = 0, Colour? tint = null, float sweep = 1)
    {
        if (pictures.FindOrRequest(name) is not { } source) return;
        var quad = CreateQuad(area.Centre, area.Size / 2);
        quad.Kind = (float)QuadKind.Picture;
        quad.Source = source;
        quad.Edge = radius;
        quad.Sweep = sweep;
        SetColours(ref quad, tint ?? Colour.White, default);
        quads.Add(quad);
    }

    /// <param name="outline">The width of the rim around the whole icon.</param>
    public void Icon(IconArt icon, Vector2 centre, float size, float outline = 0, Colour outlineColour = default, Colour shadow = default,
        Fill? recolour = null, float sweep = 1)
    {
        var origin = centre - new Vector2(size / 2);
        var scale = size / IconArt.Grid;
        if (shadow.A > 0)
            foreach (var layer in icon.Silhouette) AddLayer(layer, new Vector2(0, size * 0.05f), shadow, outline, size * 0.05f);
        if (outline > 0)
            foreach (var layer in icon.Silhouette) AddLayer(layer, default, outlineColour, outline, softness: 0);
        foreach (var layer in icon.Layers) AddLayer(layer, default, recolour ?? layer.Fill, growth: 0, softness: 0);

        void AddLayer(IconLayer layer, Vector2 offset, Fill fill, float growth, float softness)
        {
            var shape = atlas.GetOrAdd(layer);
            AddShape(shape, origin + offset, scale, fill, growth + layer.Growth * scale, softness, sweep);
        }
    }

    /// <summary>
    /// Draws all the shadows of the text first, then the outlines and finally the letters, so that no letter is covered by its neighbour's
    /// outline.
    /// </summary>
    public void Text(TextBlock text, Vector2 at)
    {
        if (text.Glyphs.Count == 0) return;
        if (FirstBaseline == 0) FirstBaseline = Vector2.Transform(at + text.Glyphs[0].Origin, state.Transform).Y;
        foreach (var glyph in text.Glyphs)
            if (glyph.Style.Shadow.A > 0) AddGlyph(glyph, glyph.Style.Shadow, glyph.Style.ShadowOffset, glyph.Style.OutlineWidth, glyph.Style.ShadowSoftness);
        foreach (var glyph in text.Glyphs)
            if (glyph.Style.OutlineWidth > 0) AddGlyph(glyph, glyph.Style.Outline, default, glyph.Style.OutlineWidth, softness: 0);
        foreach (var glyph in text.Glyphs) AddGlyph(glyph, glyph.Style.Fill, default, growth: 0, softness: 0);

        void AddGlyph(in PlacedGlyph glyph, Fill fill, Vector2 offset, float growth, float softness)
        {
            var shape = atlas.GetOrAdd(glyph.Glyph);
            if (shape.Area.Width == 0) return;
            // The gradient runs from the top of the capital letters to the baseline, so that it is the same for all letters of a line.
            float top = 1 + (shape.Area.Y + shape.Spread / 2) / CapitalHeight, bottom = 1 + (shape.Area.Bottom - shape.Spread / 2) / CapitalHeight;
            var letterFill = fill.Top == fill.Bottom ? fill : new Fill(Colour.Mix(fill.Top, fill.Bottom, top), Colour.Mix(fill.Top, fill.Bottom, bottom));
            AddShape(shape, at + glyph.Origin + offset, glyph.Style.Size, letterFill, growth, softness, sweep: 1);
        }
    }

    void AddShape(FieldShape shape, Vector2 origin, float scale, Fill fill, float growth, float softness, float sweep)
    {
        float spread = shape.Spread * scale, halfSpread = spread / 2;
        growth = MathF.Min(growth, spread * 0.48f - softness);   // A larger growth would go beyond the distance field and fill the whole quad.
        // The distance field has a margin for the widest possible outline. The part of the margin that this outline doesn't need isn't drawn.
        var unusedMargin = MathF.Max(0, halfSpread - growth - softness - SmoothEdge);
        var size = shape.Area.Size * scale;
        var quad = CreateQuad(origin + shape.Area.Centre * scale, size / 2 - new Vector2(unusedMargin));
        var textureInset = new Vector2(unusedMargin) / size * new Vector2(shape.Source.Z - shape.Source.X, shape.Source.W - shape.Source.Y);
        quad.Kind = (float)QuadKind.Shape;
        quad.Source = shape.Source + new Vector4(textureInset.X, textureInset.Y, -textureInset.X, -textureInset.Y);
        quad.Spread = spread;
        quad.Softness = softness;
        quad.Edge = growth;
        quad.GradientHalfHeight = size.Y / 2 - halfSpread;
        quad.Sweep = sweep;
        SetColours(ref quad, fill, default);
        quads.Add(quad);
    }

    Quad CreateQuad(Vector2 centre, Vector2 halfSize) => new()
    {
        AxisX = new Vector2(state.Transform.M11, state.Transform.M12),
        AxisY = new Vector2(state.Transform.M21, state.Transform.M22),
        Centre = Vector2.Transform(centre, state.Transform),
        HalfSize = halfSize,
        GradientHalfHeight = halfSize.Y,
        Clip = state.Clip,
        Grey = state.Grey,
        Sweep = 1,
    };

    void SetColours(ref Quad quad, Fill fill, Colour border)
    {
        quad.Top = fill.Top.MultiplyOpacity(state.Alpha);
        quad.Bottom = fill.Bottom.MultiplyOpacity(state.Alpha);
        quad.Border = border.MultiplyOpacity(state.Alpha);
    }
}
