using Raylib_cs;
using Wendmoor.Platform.Modelling;

namespace Wendmoor.Desktop.Drawing;

/// <summary>Indexed triangles on the graphics card. raylib only draws 16-bit indices, so there are at most 65,536 vertices.</summary>
sealed unsafe class GpuMesh : IDisposable
{
    const int GlFloat = 0x1406, GlByte = 0x1400, GlUnsignedByte = 0x1401;

    readonly uint vertexArray, vertexBuffer, indexBuffer;

    public GpuMesh(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<ushort> indices)
    {
        fixed (Vertex* vertexData = vertices)
        fixed (ushort* indexData = indices)
            (vertexArray, vertexBuffer, indexBuffer) = Load(vertexData, vertices.Length, indexData, indices.Length, isDynamic: false);
        IndexCount = indices.Length;
    }

    public GpuMesh(Shape shape) : this(shape.Vertices, shape.Indices) { }

    GpuMesh(int vertexCount, int indexCount)
    {
        (vertexArray, vertexBuffer, indexBuffer) = Load(vertices: null, vertexCount, indices: null, indexCount, isDynamic: true);
        IndexCount = indexCount;
    }

    /// <summary>Creates a square from (0, 0) to (1, 1), for shaders that fill a whole target.</summary>
    public static GpuMesh CreateFullTargetSquare() => new(ShapeBuilder.Build(m => m.LevelRectangle(0, 0, 0, 1, 1, Colour.White)));

    public static GpuMesh CreateWithCapacity(int vertexCount, int indexCount) => new(vertexCount, indexCount);

    public int IndexCount { get; }

    static (uint, uint, uint) Load(void* vertices, int vertexCount, void* indices, int indexCount, bool isDynamic)
    {
        var vertexArray = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(vertexArray);
        var vertexBuffer = Rlgl.LoadVertexBuffer(vertices, vertexCount * sizeof(Vertex), isDynamic);
        SetAttribute(location: 0, parts: 3, GlFloat, normalized: false, offset: 0);
        SetAttribute(location: 1, parts: 4, GlByte, normalized: true, offset: 12);
        SetAttribute(location: 2, parts: 4, GlUnsignedByte, normalized: true, offset: 16);
        var indexBuffer = Rlgl.LoadVertexBufferElement(indices, indexCount * sizeof(ushort), isDynamic);
        Rlgl.DisableVertexArray();
        return (vertexArray, vertexBuffer, indexBuffer);
    }

    static void SetAttribute(uint location, int parts, int type, bool normalized, int offset)
    {
        Rlgl.SetVertexAttribute(location, parts, type, normalized, sizeof(Vertex), offset);
        Rlgl.EnableVertexAttribute(location);
    }

    public void Update(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<ushort> indices)
    {
        Rlgl.EnableVertexArray(vertexArray);
        fixed (Vertex* data = vertices) Rlgl.UpdateVertexBuffer(vertexBuffer, data, vertices.Length * sizeof(Vertex), 0);
        fixed (ushort* data = indices) Rlgl.UpdateVertexBufferElements(indexBuffer, data, indices.Length * sizeof(ushort), 0);
    }

    public void Draw() => Draw(firstIndex: 0, IndexCount);

    public void Draw(int firstIndex, int count)
    {
        if (count == 0) return;
        Rlgl.EnableVertexArray(vertexArray);
        Rlgl.DrawVertexArrayElements(firstIndex, count, null);
    }

    public void Dispose()
    {
        Rlgl.UnloadVertexArray(vertexArray);
        Rlgl.UnloadVertexBuffer(vertexBuffer);
        Rlgl.UnloadVertexBuffer(indexBuffer);
    }
}
