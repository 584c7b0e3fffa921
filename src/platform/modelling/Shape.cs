using System.Numerics;
using System.Runtime.InteropServices;

namespace Wendmoor.Platform.Modelling;

/// <summary>The one vertex layout of the world: 20 bytes.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex
{
    public Vector3 Position;
    public sbyte NormalX, NormalY, NormalZ, Unused;
    public Colour Colour;

    public Vertex(Vector3 position, Vector3 normal, Colour colour)
    {
        Position = position;
        Colour = colour;
        Normal = normal;
    }

    public Vector3 Normal
    {
        readonly get => new(NormalX / 127f, NormalY / 127f, NormalZ / 127f);
        set => (NormalX, NormalY, NormalZ) =
            ((sbyte)MathF.Round(value.X * 127), (sbyte)MathF.Round(value.Y * 127), (sbyte)MathF.Round(value.Z * 127));
    }
}

/// <summary>An upright box around something.</summary>
public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    public Vector3 Centre => (Min + Max) / 2;
    public Vector3 Size => Max - Min;
    public Bounds Moved(Vector3 by) => new(Min + by, Max + by);

    public static Bounds Of(ReadOnlySpan<Vertex> vertices)
    {
        if (vertices.IsEmpty) return default;
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (ref readonly var vertex in vertices)
        {
            min = Vector3.Min(min, vertex.Position);
            max = Vector3.Max(max, vertex.Position);
        }
        return new Bounds(min, max);
    }
}

/// <summary>
/// A finished shape: indexed triangles, wound for the left-handed world. The alpha byte of a colour is a mark: 0 and 128
/// take the first and second colour of whoever wears the shape, 254 is turned in hue by variants, 255 stays.
/// </summary>
public sealed record Shape(Vertex[] Vertices, ushort[] Indices)
{
    public static readonly Shape Empty = new([], []);

    /// <summary>A loud parcel: whoever has no shape to show shows this one, so that the gap is seen.</summary>
    public static readonly Shape StandIn = ShapeBuilder.Build(m =>
    {
        m.Box(0, 0, 0, 0.7f, 0.7f, 0.7f, Colour.Hex(0xFF4FD8));
        m.Box(0, 0, 0, 0.74f, 0.72f, 0.16f, Colour.Hex(0xFFE94F), 0);
        m.Box(0, 0, 0, 0.16f, 0.73f, 0.74f, Colour.Hex(0xFFE94F), 0);
    });

    public int Triangles => Indices.Length / 3;
    public Bounds Bounds { get; } = Bounds.Of(Vertices);
}
