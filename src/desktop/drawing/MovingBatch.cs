using System.Numerics;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Desktop.Drawing;

/// <summary>Gathers the shapes that the moving models of a frame are made of, transformed and coloured.</summary>
sealed class MovingBatch(Marks marks) : IMovingBatch, IDisposable
{
    public MovingMesh Mesh { get; } = new();

    /// <summary>Added to every place: how the object in the player's hand comes before everything else.</summary>
    public Vector3 Shift { get; set; }

    public void Add(Shape shape, in Matrix4x4 place, Colour first = default, Colour second = default, Colour tint = default)
    {
        if (shape.Vertices.Length == 0) return;
        var (right, up, ahead, at) = (new Vector3(place.M11, place.M12, place.M13), new Vector3(place.M21, place.M22, place.M23),
            new Vector3(place.M31, place.M32, place.M33), place.Translation + Shift);
        // The scale is the same in all directions, so one factor brings the normals back to their length.
        var shrink = 1 / MathF.Max(right.Length(), 1e-6f);
        var (normalRight, normalUp, normalAhead) = (right * shrink, up * shrink, ahead * shrink);
        var to = Mesh.Add(shape.Vertices.Length, shape.Indices);
        var from = shape.Vertices.AsSpan();
        for (var i = 0; i < from.Length; i++)
        {
            ref readonly var vertex = ref from[i];
            ref var made = ref to[i];
            made.Position = at + right * vertex.Position.X + up * vertex.Position.Y + ahead * vertex.Position.Z;
            var normal = normalRight * vertex.NormalX + normalUp * vertex.NormalY + normalAhead * vertex.NormalZ;
            (made.NormalX, made.NormalY, made.NormalZ) = ((sbyte)normal.X, (sbyte)normal.Y, (sbyte)normal.Z);
            var colour = vertex.Colour.A switch
            {
                0 => Colour.Multiply(vertex.Colour, first),
                128 => Colour.Multiply(vertex.Colour, second),
                _ => vertex.Colour,
            };
            made.Colour = tint.A == 0 ? colour : Colour.Mix(colour, tint with { A = 255 }, tint.A / 255f);
        }
    }

    public void BlobShadow(Vector3 at, float radius) => marks.BlobShadow(at, radius);

    public void Dispose() => Mesh.Dispose();
}
