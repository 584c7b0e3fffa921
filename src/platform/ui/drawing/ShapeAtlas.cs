using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// The distance field of one shape in the atlas. Area and Spread are in the shape's own units. Spread is the width of the band around the shape's
/// edge in which the values change.
/// </summary>
public sealed record FieldShape(Rect Area, Vector4 Source, float Spread);

/// <summary>
/// A greyscale texture with the distance fields of glyphs and icon layers, which are added when they are first used. It begins as a square, which
/// is enough for any alphabet, and can grow to twice that height, because each of the two Chinese translations has about 1,800 different
/// characters.
/// </summary>
public sealed class ShapeAtlas
{
    public const int Width = 2048;
    const int MaxHeight = 2 * Width, HeightStep = Width / 2;

    // The resolution of the distance fields, and how far they extend beyond the edge of a shape, in pixels of the atlas. Outlines and shadows
    // can't be wider than that.
    const float GlyphPixelsPerEm = 48, IconPixelsPerUnit = 0.64f;
    const int GlyphRange = 8, IconRange = 14;

    readonly Dictionary<Glyph, FieldShape> glyphs = [];
    readonly Dictionary<object, FieldShape> layers = [];
    int x, y, rowHeight;

    public int Height { get; private set; } = Width;
    public byte[] Pixels { get; private set; } = new byte[Width * Width];

    /// <summary>The rows of pixels that have changed since the last upload to the graphics card. There are none if First is greater than Last.</summary>
    public (int First, int Last) ChangedRows { get; private set; } = (0, Width - 1);

    /// <summary>
    /// Increases when the atlas has grown or has been cleared. Any quads that were kept must then be painted again, because the texture
    /// coordinates in them are no longer valid.
    /// </summary>
    public int Generation { get; private set; }

    /// <summary>Returns the distance field of a glyph, after adding it to the atlas if necessary. Its measurements are in ems.</summary>
    public FieldShape GetOrAdd(Glyph glyph)
    {
        if (!glyphs.TryGetValue(glyph, out var shape)) glyphs[glyph] = shape = Add(glyph.Font.GetOutline(glyph.Index), GlyphPixelsPerEm, GlyphRange);
        return shape;
    }

    /// <summary>
    /// Returns the distance field of an icon's layer, after adding it to the atlas if necessary. Its measurements are in units of the icon's
    /// grid.
    /// </summary>
    public FieldShape GetOrAdd(IconLayer layer)
    {
        if (!layers.TryGetValue(layer.Key, out var shape)) layers[layer.Key] = shape = Add(layer.Outline, IconPixelsPerUnit, IconRange);
        return shape;
    }

    public void MarkUploaded() => ChangedRows = (Height, -1);

    void Grow()
    {
        var pixels = new byte[Pixels.Length + Width * HeightStep];
        Pixels.CopyTo(pixels, 0);
        var heightScale = new Vector4(1, (float)Height / (Height + HeightStep), 1, (float)Height / (Height + HeightStep));
        Pixels = pixels;
        Height = Height + HeightStep;
        ChangedRows = (0, y - 1);
        foreach (var (glyph, shape) in glyphs) glyphs[glyph] = shape with { Source = shape.Source * heightScale };
        foreach (var (layer, shape) in layers) layers[layer] = shape with { Source = shape.Source * heightScale };
        Generation++;
    }

    FieldShape Add(Outline outline, float pixelsPerUnit, int range)
    {
        var field = DistanceField.Create(outline, pixelsPerUnit, range);
        if (x + field.Width > Width)
        {
            x = 0;
            y = y + rowHeight;
            rowHeight = 0;
        }
        if (y + field.Height > Height && Height < MaxHeight) Grow();
        if (y + field.Height > Height)
        {
            // The atlas is full, so it is cleared. Shapes that are still in use are added again when they are next painted.
            glyphs.Clear();
            layers.Clear();
            x = 0;
            y = 0;
            rowHeight = 0;
            Generation++;
        }
        for (var row = 0; row < field.Height; row++)
            field.Pixels.AsSpan(row * field.Width, field.Width).CopyTo(Pixels.AsSpan((y + row) * Width + x));
        var source = new Vector4(x, y, x + field.Width, y + field.Height) / new Vector4(Width, Height, Width, Height);
        ChangedRows = (Math.Min(ChangedRows.First, y), Math.Max(ChangedRows.Last, y + field.Height - 1));
        x += field.Width;
        rowHeight = Math.Max(rowHeight, field.Height);
        return new FieldShape(field.Area, source, 2 * range / pixelsPerUnit);
    }
}
