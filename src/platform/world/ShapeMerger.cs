using System.Numerics;
using Wendmoor.Platform.Modelling;

namespace Wendmoor.Platform.World;

/// <summary>Combines everything that a moving model draws into one shape. Pass this to the model's Draw method, then call <see cref="Build"/>.</summary>
public sealed class ShapeMerger : IMovingBatch
{
    readonly List<Vertex> vertices = [];
    readonly List<ushort> indices = [];

    public void Add(Shape shape, in Matrix4x4 transform, Colour first = default, Colour second = default, Colour tint = default)
    {
        var start = vertices.Count;
        var placed = new Vertex[shape.Vertices.Length];
        shape.CopyTo(placed, transform, first, second, tint);
        vertices.AddRange(placed);
        foreach (var index in shape.Indices) indices.Add(checked((ushort)(start + index)));
    }

    /// <summary>Does nothing, because shadows aren't part of the shape.</summary>
    public void AddBlobShadow(Vector3 at, float radius) { }

    public Shape Build() => new([.. vertices], [.. indices]);
}
