using System.Numerics;
using System.Runtime.InteropServices;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// The static scenery in one cell of the map, merged into a few meshes. The sides of cells run diagonally across the map, so that cells look like
/// upright rectangles on the screen.
/// </summary>
sealed class StillCell(int deep) : IDisposable
{
    /// <summary>A mesh of one cell. The triangles that the player sees come first, followed by those that cast shadows.</summary>
    readonly record struct Part(GpuMesh Mesh, int SeenIndices);

    /// <summary>Lists that all cells share while they are being rebuilt, so that a change on the map doesn't allocate new ones.</summary>
    public sealed class Workshop
    {
        public readonly List<Vertex> Vertices = [];
        public readonly List<ushort> Seen = [], Casting = [];
    }

    const int Most = 65536;

    readonly List<Part> things = [];
    GpuMesh? floor;

    /// <summary>A number that is larger for cells that are farther from the viewer.</summary>
    public int Deep => deep;

    public List<(int X, int Z)> Tiles { get; } = [];
    public List<StillPlace> Places { get; } = [];
    public List<(Stir Kind, Bounds Around)> Stirring { get; } = [];
    public bool ThingsChanged { get; set; }
    public bool FloorChanged { get; set; }
    public Bounds Bounds { get; private set; }
    public TiltedBox ThingsBox { get; private set; }
    public TiltedBox FloorBox { get; private set; }
    public bool HasThings => things.Count > 0;
    public bool HasFloor => floor is not null;

    public void BuildThings(Workshop workshop)
    {
        ThingsChanged = false;
        ForgetThings();
        Stirring.Clear();
        if (Places.Count == 0) return;
        var (all, bounds) = (TiltedBox.Builder.Empty, (Bounds?)null);
        foreach (var place in Places)
        {
            var shape = place.Shape.At(place.Turn);
            if (workshop.Vertices.Count + shape.Vertices.Length > Most) Finish(workshop);
            var first = workshop.Vertices.Count;
            foreach (ref readonly var vertex in shape.Vertices.AsSpan())
            {
                var placed = vertex;
                placed.Position += place.Position;
                if (place.Hue != 0 && vertex.Colour.A == 254) placed.Colour = vertex.Colour.HueTurned(place.Hue);
                workshop.Vertices.Add(placed);
                all.Include(placed.Position);
            }
            if (!place.IsOnlyShadow) foreach (var (kind, around) in shape.Stirring) Stirring.Add((kind, around.Moved(place.Position)));
            if (!place.IsOnlyShadow) foreach (var index in shape.Seen) workshop.Seen.Add((ushort)(first + index));
            foreach (var index in shape.Casting) workshop.Casting.Add((ushort)(first + index));
            var reach = shape.Bounds.Moved(place.Position);
            bounds = bounds is { } known ? new Bounds(Vector3.Min(known.Min, reach.Min), Vector3.Max(known.Max, reach.Max)) : reach;
        }
        Finish(workshop);
        (Bounds, ThingsBox) = (bounds ?? default, all.Box);
    }

    void Finish(Workshop workshop)
    {
        var seen = workshop.Seen.Count;
        workshop.Seen.AddRange(workshop.Casting);
        if (workshop.Seen.Count > 0)
            things.Add(new Part(new GpuMesh(CollectionsMarshal.AsSpan(workshop.Vertices), CollectionsMarshal.AsSpan(workshop.Seen)), seen));
        workshop.Vertices.Clear();
        workshop.Seen.Clear();
        workshop.Casting.Clear();
    }

    public void BuildFloor(Workshop workshop, Ground ground)
    {
        FloorChanged = false;
        floor?.Dispose();
        floor = null;
        if (Tiles.Count == 0) return;
        var all = TiltedBox.Builder.Empty;
        foreach (var (x, z) in Tiles)
        {
            var (first, colour) = (workshop.Vertices.Count, ground[x, z]);
            var isLawn = Ground.GrainOf(colour) == Grain.Lawn;
            for (var corner = 0; corner < 4; corner++)
            {
                var (right, far) = (corner is 1 or 2, corner is 2 or 3);
                var at = new Vector3(x + (right ? 0.5f : -0.5f), 0, z + (far ? 0.5f : -0.5f));
                workshop.Vertices.Add(new Vertex(at, Vector3.UnitY, isLawn ? Lawns.Corner(ground, x, z, right ? 1 : -1, far ? 1 : -1) : colour));
                all.Include(at);
            }
            foreach (var index in (ReadOnlySpan<int>)[0, 1, 2, 0, 2, 3]) workshop.Seen.Add((ushort)(first + index));
            if (isLawn) Lawns.GrowOver(ground, x, z, workshop);
        }
        floor = new GpuMesh(CollectionsMarshal.AsSpan(workshop.Vertices), CollectionsMarshal.AsSpan(workshop.Seen));
        FloorBox = all.Box;
        workshop.Vertices.Clear();
        workshop.Seen.Clear();
    }

    public void DrawThings()
    {
        foreach (var part in things) part.Mesh.Draw(0, part.SeenIndices);
    }

    public void DrawFloor() => floor?.Draw();

    public void DrawCasters()
    {
        foreach (var part in things) part.Mesh.Draw(part.SeenIndices, part.Mesh.IndexCount - part.SeenIndices);
    }

    void ForgetThings()
    {
        foreach (var part in things) part.Mesh.Dispose();
        things.Clear();
    }

    public void Dispose()
    {
        ForgetThings();
        floor?.Dispose();
    }
}
