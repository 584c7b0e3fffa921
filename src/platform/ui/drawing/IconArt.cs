namespace Wendmoor.Platform.Ui;

/// <summary>One coloured shape of an icon. Growth enlarges the shape on every side by the given number of grid units, and rounds its corners.</summary>
public sealed class IconLayer(Outline outline, Fill fill, float growth = 0)
{
    /// <summary>Layers with equal keys have the same outline, so they share a distance field.</summary>
    internal object Key { get; init; } = outline;

    public Outline Outline => outline;
    public Fill Fill => fill;
    public float Growth => growth;

    internal Rect Bounds { get; } = outline.Bounds.Inset(-growth);
}

/// <summary>An icon made of coloured shapes on a grid of 100 by 100. It is sharp at any size and needs no picture file.</summary>
public sealed class IconArt(params IconLayer[] layers)
{
    public const float Grid = 100;

    public IReadOnlyList<IconLayer> Layers => layers;

    /// <summary>The layers that form the icon's outer edge. Only these have a rim and a shadow.</summary>
    public IReadOnlyList<IconLayer> Silhouette { get; } =
        [.. layers.Where((layer, index) => !layers.Take(index).Any(below => Covers(below.Bounds, layer.Bounds)))];

    static bool Covers(Rect below, Rect layer)
    {
        // The layer must be well inside the one below, because a shape rarely fills its bounding rectangle.
        var inner = below.Inset(2);
        return layer.X >= inner.X && layer.Y >= inner.Y && layer.Right <= inner.Right && layer.Bottom <= inner.Bottom;
    }

    public static IconLayer Path(string data, Fill fill, float growth = 0) => new(Outline.ParsePath(data), fill, growth) { Key = data };

    public static IconLayer Disc(float x, float y, float radius, Fill fill) => new(new Outline().Circle(x, y, radius), fill);

    public static IconLayer Ring(float x, float y, float radius, float width, Fill fill) =>
        new(new Outline().Circle(x, y, radius).Circle(x, y, radius - width, isHole: true), fill);

    public static IconLayer Rectangle(float x, float y, float width, float height, Fill fill, float growth = 0) =>
        Path(FormattableString.Invariant($"M {x} {y} H {x + width} V {y + height} H {x} Z"), fill, growth);

    public static IconArt Symbol(string data, float growth) => new(Path(data, Colour.White, growth));
}
