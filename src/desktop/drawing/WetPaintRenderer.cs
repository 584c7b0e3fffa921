using System.Numerics;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// Paint that spreads over the floors. It is drawn on top of the cached picture, which doesn't get the new colours until the paint has dried.
/// </summary>
sealed class WetPaintRenderer : IDisposable
{
    /// <summary>The height of the paint, which is above the floor but below anything on it.</summary>
    const float Height = 0.008f;

    readonly Colour[] corners = new Colour[4];
    DynamicMesh? mesh;

    /// <summary>Collects the wet paint for this frame. Returns false if there is none to draw.</summary>
    public bool CollectTiles(Ground ground, double time)
    {
        if (ground.Spills.Count == 0)
        {
            Dispose();
            return false;
        }
        mesh ??= new DynamicMesh(maxVertices: 8192);
        mesh.Clear();
        for (var i = 0; i < ground.Spills.Count; i++) ground.Spills[i].ForEachWetTile(ground, time, corners, AddTile);
        return mesh.TriangleCount > 0;
    }

    void AddTile(int x, int z)
    {
        var to = mesh!.AddQuad();
        for (var corner = 0; corner < 4; corner++)
            to[corner] = new Vertex(new Vector3(x + (corner is 1 or 2 ? 0.5f : -0.5f), Height, z + (corner is 2 or 3 ? 0.5f : -0.5f)),
                Vector3.UnitY, corners[corner]);
    }

    public void Draw() => mesh?.Draw();

    public void Dispose()
    {
        mesh?.Dispose();
        mesh = null;
    }
}
