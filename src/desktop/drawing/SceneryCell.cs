using System.Numerics;
using System.Runtime.InteropServices;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// The static scenery and the floor in one cell of the map, merged into a few meshes. The sides of cells run diagonally across the map, so that
/// cells look like upright rectangles on the screen.
/// </summary>
sealed class SceneryCell(int depth) : IDisposable
{
    /// <summary>A mesh of one cell. The triangles that the player sees come first, followed by those that cast shadows.</summary>
    readonly record struct Part(GpuMesh Mesh, int VisibleIndexCount);

    /// <summary>Lists that all cells share while they are being rebuilt, so that a change on the map doesn't allocate new ones.</summary>
    public sealed class BuildBuffers
    {
        public readonly List<Vertex> Vertices = [];
        public readonly List<ushort> VisibleIndices = [], ShadowIndices = [];
    }

    const int MaxVertices = 65536;

    readonly List<Part> objects = [];
    GpuMesh? floor;

    /// <summary>A number that is larger for cells that are farther from the viewer.</summary>
    public int Depth => depth;

    public List<(int X, int Z)> Tiles { get; } = [];
    public List<StillInstance> Instances { get; } = [];
    public List<(ShaderMotion Kind, Bounds Bounds)> AnimatedAreas { get; } = [];
    public bool HaveObjectsChanged { get; set; }
    public bool HasFloorChanged { get; set; }
    public Bounds ObjectBounds { get; private set; }
    public TiltedBox ObjectsBox { get; private set; }
    public TiltedBox FloorBox { get; private set; }
    public bool HasObjects => objects.Count > 0;
    public bool HasFloor => floor is not null;

    public void BuildObjects(BuildBuffers buffers)
    {
        HaveObjectsChanged = false;
        DisposeObjects();
        AnimatedAreas.Clear();
        if (Instances.Count == 0) return;
        var boxBuilder = TiltedBox.Builder.Empty;
        var bounds = (Bounds?)null;
        foreach (var instance in Instances)
        {
            var shape = instance.Shape.GetRotated(instance.QuarterTurns);
            if (buffers.Vertices.Count + shape.Vertices.Length > MaxVertices) FinishMesh(buffers);
            var first = buffers.Vertices.Count;
            foreach (ref readonly var vertex in shape.Vertices.AsSpan())
            {
                var placed = vertex;
                placed.Position += instance.Position;
                if (instance.HueShift != 0 && vertex.Colour.A == 254) placed.Colour = vertex.Colour.WithHueShift(instance.HueShift);
                buffers.Vertices.Add(placed);
                boxBuilder.Include(placed.Position);
            }
            if (!instance.IsOnlyShadow)
            {
                foreach (var (kind, around) in shape.AnimatedAreas) AnimatedAreas.Add((kind, around.Moved(instance.Position)));
                foreach (var index in shape.VisibleIndices) buffers.VisibleIndices.Add((ushort)(first + index));
            }
            foreach (var index in shape.ShadowIndices) buffers.ShadowIndices.Add((ushort)(first + index));
            var instanceBounds = shape.Bounds.Moved(instance.Position);
            bounds = bounds is { } previous ? new Bounds(Vector3.Min(previous.Min, instanceBounds.Min), Vector3.Max(previous.Max, instanceBounds.Max))
                : instanceBounds;
        }
        FinishMesh(buffers);
        ObjectBounds = bounds ?? default;
        ObjectsBox = boxBuilder.Box;
    }

    void FinishMesh(BuildBuffers buffers)
    {
        var visibleCount = buffers.VisibleIndices.Count;
        buffers.VisibleIndices.AddRange(buffers.ShadowIndices);
        if (buffers.VisibleIndices.Count > 0)
            objects.Add(new Part(new GpuMesh(CollectionsMarshal.AsSpan(buffers.Vertices), CollectionsMarshal.AsSpan(buffers.VisibleIndices)), visibleCount));
        buffers.Vertices.Clear();
        buffers.VisibleIndices.Clear();
        buffers.ShadowIndices.Clear();
    }

    public void BuildFloor(BuildBuffers buffers, Ground ground)
    {
        HasFloorChanged = false;
        floor?.Dispose();
        floor = null;
        if (Tiles.Count == 0) return;
        var boxBuilder = TiltedBox.Builder.Empty;
        foreach (var (x, z) in Tiles)
        {
            var first = buffers.Vertices.Count;
            var colour = ground[x, z];
            var isLawn = Ground.GetMaterial(colour) == GroundMaterial.Lawn;
            for (var corner = 0; corner < 4; corner++)
            {
                var (isRightSide, isFarSide) = (corner is 1 or 2, corner is 2 or 3);
                var at = new Vector3(x + (isRightSide ? 0.5f : -0.5f), 0, z + (isFarSide ? 0.5f : -0.5f));
                var cornerColour = isLawn ? GrassBlending.GetCornerColour(ground, x, z, isRightSide ? 1 : -1, isFarSide ? 1 : -1) : colour;
                buffers.Vertices.Add(new Vertex(at, Vector3.UnitY, cornerColour));
                boxBuilder.Include(at);
            }
            foreach (var index in (ReadOnlySpan<int>)[0, 1, 2, 0, 2, 3]) buffers.VisibleIndices.Add((ushort)(first + index));
            if (isLawn) GrassBlending.AddOvergrowth(ground, x, z, buffers);
        }
        floor = new GpuMesh(CollectionsMarshal.AsSpan(buffers.Vertices), CollectionsMarshal.AsSpan(buffers.VisibleIndices));
        FloorBox = boxBuilder.Box;
        buffers.Vertices.Clear();
        buffers.VisibleIndices.Clear();
    }

    public void DrawObjects()
    {
        foreach (var part in objects) part.Mesh.Draw(firstIndex: 0, part.VisibleIndexCount);
    }

    public void DrawFloor() => floor?.Draw();

    public void DrawShadowCasters()
    {
        foreach (var part in objects) part.Mesh.Draw(part.VisibleIndexCount, part.Mesh.IndexCount - part.VisibleIndexCount);
    }

    void DisposeObjects()
    {
        foreach (var part in objects) part.Mesh.Dispose();
        objects.Clear();
    }

    public void Dispose()
    {
        DisposeObjects();
        floor?.Dispose();
    }
}
