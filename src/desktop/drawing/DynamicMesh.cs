using System.Numerics;
using Wendmoor.Platform.Modelling;

namespace Wendmoor.Desktop.Drawing;

/// <summary>Triangles that are replaced in every frame. They are stored in meshes of a limited size. When one is full, the next one is started.</summary>
/// <param name="maxVertices">The number of vertices that a mesh can hold. Memory for all of them is always reserved, so choose a small number if
/// possible.</param>
sealed class DynamicMesh(int maxVertices = 65536) : IDisposable
{
    readonly int maxIndices = maxVertices * 4;

    sealed class Part(int vertexCapacity, int indexCapacity) : IDisposable
    {
        public readonly Vertex[] Vertices = new Vertex[vertexCapacity];
        public readonly ushort[] Indices = new ushort[indexCapacity];
        public int VertexCount, IndexCount;
        GpuMesh? mesh;

        /// <summary>
        /// Sends the triangles to the graphics card. The mesh is only created here, because the triangles may have been collected on a thread
        /// that can't use OpenGL.
        /// </summary>
        public void SendToGraphicsCard()
        {
            mesh ??= GpuMesh.CreateWithCapacity(Vertices.Length, Indices.Length);
            mesh.Update(Vertices.AsSpan(0, VertexCount), Indices.AsSpan(0, IndexCount));
        }

        public void Draw() => mesh?.Draw(firstIndex: 0, IndexCount);

        public void Dispose() => mesh?.Dispose();
    }

    readonly List<Part> parts = [new(maxVertices, maxVertices * 4)];
    int currentPartIndex;

    public int TriangleCount { get; private set; }

    public void Clear()
    {
        foreach (var part in parts) part.VertexCount = part.IndexCount = 0;
        currentPartIndex = TriangleCount = 0;
    }

    /// <summary>Adds triangles. Their indices are copied, and the caller has to write their vertices to the returned space.</summary>
    public Span<Vertex> Add(int vertexCount, ReadOnlySpan<ushort> indices)
    {
        var part = ReserveSpace(vertexCount, indices.Length);
        var first = part.VertexCount;
        var to = part.Indices.AsSpan(part.IndexCount, indices.Length);
        for (var i = 0; i < indices.Length; i++) to[i] = (ushort)(first + indices[i]);
        part.VertexCount += vertexCount;
        part.IndexCount += indices.Length;
        return part.Vertices.AsSpan(first, vertexCount);
    }

    /// <summary>Adds a shape with four corners. The caller has to write the corners to the returned space, in order around the edge.</summary>
    public Span<Vertex> AddQuad() => Add(4, [0, 1, 2, 0, 2, 3]);

    /// <summary>
    /// Adds a closed shape, without the triangles that face away from the viewer. The caller has to write its vertices to the returned space.
    /// </summary>
    /// <param name="directionToViewer">The direction to the viewer in the shape's own coordinates.</param>
    public Span<Vertex> Add(Shape shape, Vector3 directionToViewer)
    {
        var outward = shape.FaceNormals;
        var vertexCount = shape.Vertices.Length;
        var indices = shape.Indices;
        var part = ReserveSpace(vertexCount, indices.Length);
        var first = part.VertexCount;
        var at = part.IndexCount;
        var all = part.Indices;
        for (int triangle = 0, i = 0; triangle < outward.Length; triangle++, i += 3)
        {
            if (Vector3.Dot(outward[triangle], directionToViewer) <= 0) continue;
            all[at] = (ushort)(first + indices[i]);
            all[at + 1] = (ushort)(first + indices[i + 1]);
            all[at + 2] = (ushort)(first + indices[i + 2]);
            at += 3;
        }
        part.VertexCount += vertexCount;
        part.IndexCount = at;
        return part.Vertices.AsSpan(first, vertexCount);
    }

    Part ReserveSpace(int vertexCount, int indexCount)
    {
        TriangleCount += indexCount / 3;
        var part = parts[currentPartIndex];
        if (part.VertexCount + vertexCount <= maxVertices && part.IndexCount + indexCount <= maxIndices) return part;
        if (++currentPartIndex == parts.Count) parts.Add(new Part(maxVertices, maxIndices));
        return parts[currentPartIndex];
    }

    public void Draw()
    {
        foreach (var part in parts)
            if (part.VertexCount > 0) part.SendToGraphicsCard();
        DrawAgain();
    }

    /// <summary>Draws the same triangles as the last call to <see cref="Draw"/>, without sending them to the graphics card again.</summary>
    public void DrawAgain()
    {
        foreach (var part in parts) part.Draw();
    }

    public void Dispose()
    {
        foreach (var part in parts) part.Dispose();
    }
}
