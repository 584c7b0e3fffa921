using System.Numerics;
using Wendmoor.Platform.Modelling;

namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// Triangles that are put together anew each frame, in the same format and for the same shader as everything else.
/// Instancing is hardly faster. A mesh holds 65,536 vertices; when one is full the next begins.
/// </summary>
sealed class MovingMesh : IDisposable
{
    const int Most = 65536, MostIndices = Most * 4;

    sealed class Part : IDisposable
    {
        public readonly Vertex[] Vertices = new Vertex[Most];
        public readonly ushort[] Indices = new ushort[MostIndices];
        public readonly GpuMesh Mesh = GpuMesh.WithRoomFor(Most, MostIndices);
        public int VertexCount, IndexCount;

        public void Dispose() => Mesh.Dispose();
    }

    readonly List<Part> parts = [new()];
    int current;

    public int Triangles { get; private set; }

    public void Clear()
    {
        foreach (var part in parts) part.VertexCount = part.IndexCount = 0;
        current = Triangles = 0;
    }

    /// <summary>Room for a shape. The indices are taken over, the vertices are the caller's to fill.</summary>
    public Span<Vertex> Add(int vertices, ReadOnlySpan<ushort> indices)
    {
        var part = parts[current];
        if (part.VertexCount + vertices > Most || part.IndexCount + indices.Length > MostIndices)
        {
            if (++current == parts.Count) parts.Add(new Part());
            part = parts[current];
        }
        var first = part.VertexCount;
        var to = part.Indices.AsSpan(part.IndexCount, indices.Length);
        for (var i = 0; i < indices.Length; i++) to[i] = (ushort)(first + indices[i]);
        part.VertexCount += vertices;
        part.IndexCount += indices.Length;
        Triangles += indices.Length / 3;
        return part.Vertices.AsSpan(first, vertices);
    }

    public void Draw()
    {
        foreach (var part in parts)
            if (part.IndexCount > 0) part.Mesh.Update(part.Vertices.AsSpan(0, part.VertexCount), part.Indices.AsSpan(0, part.IndexCount));
        DrawAgain();
    }

    /// <summary>Draws what <see cref="Draw"/> has already sent to the graphics card.</summary>
    public void DrawAgain()
    {
        foreach (var part in parts)
            if (part.IndexCount > 0) part.Mesh.Draw(0, part.IndexCount);
    }

    public void Dispose()
    {
        foreach (var part in parts) part.Dispose();
    }
}
