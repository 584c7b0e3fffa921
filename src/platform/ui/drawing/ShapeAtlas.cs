using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>A shape's place in the atlas. Area is in the shape's own units, Spread the units of the full field range.</summary>
public sealed record FieldShape(Rect Area, Vector4 Source, float Spread);

/// <summary>One grey texture with the distance fields of all glyphs and icon layers, filled as shapes are first used.</summary>
public sealed class ShapeAtlas(int size = 2048)
{
    // The range is how many pixels outline and shadow may reach beyond the edge.
    const float GlyphPixels = 48, IconPixelsPerUnit = 0.64f;
    const int GlyphRange = 8, IconRange = 14;

    readonly Dictionary<Glyph, FieldShape> glyphs = [];
    readonly Dictionary<object, FieldShape> layers = [];
    int x, y, rowHeight;

    public int Size => size;
    public byte[] Pixels { get; } = new byte[size * size];

    /// <summary>Rows changed since the last upload; none when First is above Last.</summary>
    public (int First, int Last) Changed { get; private set; } = (0, size - 1);

    /// <summary>Grows when the atlas was full and began anew: whoever keeps quads paints them again.</summary>
    public int Generation { get; private set; }

    /// <summary>The field of a glyph; its unit is the em.</summary>
    public FieldShape Find(Glyph glyph)
    {
        if (!glyphs.TryGetValue(glyph, out var shape)) glyphs[glyph] = shape = Add(glyph.Font.Shape(glyph.Index), GlyphPixels, GlyphRange);
        return shape;
    }

    /// <summary>The field of an icon's layer; its unit is that of the icon's grid.</summary>
    public FieldShape Find(IconLayer layer)
    {
        if (!layers.TryGetValue(layer.Key, out var shape)) layers[layer.Key] = shape = Add(layer.Outline, IconPixelsPerUnit, IconRange);
        return shape;
    }

    public void MarkUploaded() => Changed = (size, -1);

    FieldShape Add(Outline outline, float pixelsPerUnit, int range)
    {
        var field = DistanceField.Of(outline, pixelsPerUnit, range);
        if (x + field.Width > size) (x, y, rowHeight) = (0, y + rowHeight, 0);
        if (y + field.Height > size)
        {
            // Only thousands of different characters get here. What is still in use comes back with the next painting.
            glyphs.Clear();
            layers.Clear();
            (x, y, rowHeight) = (0, 0, 0);
            Generation++;
        }
        for (var row = 0; row < field.Height; row++)
            field.Pixels.AsSpan(row * field.Width, field.Width).CopyTo(Pixels.AsSpan((y + row) * size + x));
        var source = new Vector4(x, y, x + field.Width, y + field.Height) / size;
        Changed = (Math.Min(Changed.First, y), Math.Max(Changed.Last, Math.Min(y + field.Height, size) - 1));
        x += field.Width;
        rowHeight = Math.Max(rowHeight, field.Height);
        return new FieldShape(field.Area, source, 2 * range / pixelsPerUnit);
    }
}
