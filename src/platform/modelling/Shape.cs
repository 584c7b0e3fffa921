using System.Numerics;
using System.Runtime.InteropServices;

namespace Wendmoor.Platform.Modelling;

/// <summary>Movements that the shaders add to parts of static models, such as leaves in the wind. The shaders rely on these values.</summary>
public enum ShaderMotion : sbyte
{
    None = 0,

    /// <summary>Sways in the wind.</summary>
    Leaves = 64,

    /// <summary>Ripples and glints. Meant for level surfaces.</summary>
    Water = 127,
}

/// <summary>A vertex, in the 20-byte format that is used for everything in the world.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex
{
    public Vector3 Position;
    public sbyte NormalX, NormalY, NormalZ;
    public ShaderMotion ShaderMotion;
    public Colour Colour;

    public Vertex(Vector3 position, Vector3 normal, Colour colour, ShaderMotion shaderMotion = ShaderMotion.None)
    {
        ShaderMotion = shaderMotion;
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

/// <summary>An axis-aligned box around something.</summary>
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
/// A finished mesh. The alpha byte of a vertex colour isn't its opacity, but says how the colour can change. With 0 or 128, it is multiplied by
/// the first or second colour given when the shape is drawn. With 254, its hue can differ between variants of the shape. With 255, neither
/// happens.
/// </summary>
public sealed record Shape(Vertex[] Vertices, ushort[] Indices)
{
    public static readonly Shape Empty = new([], []);

    /// <summary>A garish chequered block that takes the place of a missing shape, so that somebody notices.</summary>
    public static readonly Shape Placeholder = ShapeBuilder.Build(m =>
    {
        for (var i = 0; i < 8; i++)
        {
            var (x, y, z) = (i & 1, i >> 1 & 1, i >> 2);
            m.Box(x * 0.4f - 0.2f, y * 0.4f, z * 0.4f - 0.2f, 0.4f, 0.4f, 0.4f, Colour.Hex((x + y + z & 1) == 0 ? 0xFF4FD8 : 0x414A5C), bevel: 0);
        }
    });

    public int TriangleCount => Indices.Length / 3;
    public Bounds Bounds { get; init; } = Bounds.Of(Vertices);

    /// <summary>For each triangle, a vector of any length that points out of the shape.</summary>
    public ReadOnlySpan<Vector3> FaceNormals => faceNormals ??= [.. Indices.Chunk(3).Select(corners =>
    {
        var a = Vertices[corners[0]].Position;
        return -Vector3.Cross(Vertices[corners[1]].Position - a, Vertices[corners[2]].Position - a);
    })];

    Vector3[]? faceNormals;

    /// <summary>
    /// Returns a variant in which the hue of all colours with alpha 254 is shifted by a fraction of the colour wheel. Reuse the variant, because
    /// creating one copies all vertices.
    /// </summary>
    public Shape WithHueShift(float turn) => turn == 0 ? this : new Shape(
        [.. Vertices.Select(vertex => vertex.Colour.A == 254 ? vertex with { Colour = vertex.Colour.WithHueShift(turn) } : vertex)], Indices);

    /// <summary>
    /// Copies the vertices with their final positions and colours. The light on them is only exact if the matrix scales equally in all
    /// directions.
    /// </summary>
    /// <param name="first">The colour for vertices with alpha 0.</param>
    /// <param name="second">The colour for vertices with alpha 128.</param>
    /// <param name="tint">Painted over everything, with the strength given by its alpha.</param>
    public void CopyTo(Span<Vertex> to, in Matrix4x4 transform, Colour first = default, Colour second = default, Colour tint = default)
    {
        var right = new Vector3(transform.M11, transform.M12, transform.M13);
        var up = new Vector3(transform.M21, transform.M22, transform.M23);
        var ahead = new Vector3(transform.M31, transform.M32, transform.M33);
        var at = transform.Translation;
        // This restores the length of all normals if the matrix scales equally in all directions.
        var normalScale = 1 / MathF.Max(right.Length(), 1e-6f);
        var normalRight = right * normalScale;
        var normalUp = up * normalScale;
        var normalAhead = ahead * normalScale;
        to = to[..Vertices.Length];
        // Neighbouring vertices mostly share a colour, so the last result is kept.
        var lastColour = default(Colour);
        var finalColour = default(Colour);
        for (var i = 0; i < to.Length; i++)
        {
            ref readonly var vertex = ref Vertices[i];
            ref var placed = ref to[i];
            placed.Position = at + right * vertex.Position.X + up * vertex.Position.Y + ahead * vertex.Position.Z;
            var normal = normalRight * vertex.NormalX + normalUp * vertex.NormalY + normalAhead * vertex.NormalZ;
            placed.NormalX = (sbyte)normal.X;
            placed.NormalY = (sbyte)normal.Y;
            placed.NormalZ = (sbyte)normal.Z;
            if (i == 0 || vertex.Colour != lastColour)
            {
                lastColour = vertex.Colour;
                finalColour = lastColour.A switch { 0 => Colour.Multiply(lastColour, first), 128 => Colour.Multiply(lastColour, second), _ => lastColour };
                if (tint.A > 0) finalColour = Colour.Mix(finalColour, tint with { A = 255 }, tint.A / 255f);
            }
            placed.Colour = finalColour;
        }
    }
}
