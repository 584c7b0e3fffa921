using System.Numerics;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// A net of squares over the screen, sorted by what stirs in them: most are copied from the still picture as they are, and only those
/// with leaves or water in them cost more.
/// </summary>
sealed class ScreenSquares : IDisposable
{
    /// <summary>Pixels of the still picture.</summary>
    const int Side = 32;

    enum Content : byte { Still, Leaves, Water }

    readonly int columns, rows;
    readonly Content[,] contents;
    readonly ushort[] indices;
    readonly int[] counts = new int[3];
    readonly GpuMesh mesh;
    (int U, int V, float Pixel) known;

    /// <param name="width">How much of the still picture the screen shows at most.</param>
    public ScreenSquares(int width, int height)
    {
        (columns, rows) = (width / Side + 2, height / Side + 2);
        contents = new Content[columns, rows];
        indices = new ushort[columns * rows * 6];
        mesh = GpuMesh.WithRoomFor((columns + 1) * (rows + 1), indices.Length);
        var corners = new Vertex[(columns + 1) * (rows + 1)];
        for (var i = 0; i < corners.Length; i++) corners[i].Position = new Vector3(i % (columns + 1), 0, i / (columns + 1));
        mesh.Update(corners, [], []);
    }

    /// <summary>The first corner on the view plane, in pixels of the still picture.</summary>
    public Vector2 Start => new Vector2(known.U, known.V) * Side;

    public static float Size => Side;

    /// <param name="left">The screen's lower left corner on the view plane, in pixels of the still picture.</param>
    /// <param name="painted">The view for which that picture was painted.</param>
    public void Follow(float left, float low, IsoCamera painted, StillWorld world, bool hasChanged)
    {
        var now = ((int)MathF.Floor(left / Side), (int)MathF.Floor(low / Side), painted.Pixel);
        if (now == known && !hasChanged) return;
        known = now;
        Array.Clear(contents);
        world.ForEachStirring(painted.Window(known.U * Side, known.V * Side, columns * Side, rows * Side), (kind, around) => Mark(kind, around, painted));
        Sort();
    }

    void Mark(Stir kind, in Bounds around, IsoCamera painted)
    {
        const int sway = 4;
        var ((u, v), half) = (painted.PlaneAt(around.Centre), around.Size / 2);
        var reach = new Vector2(Vector3.Dot(half, Vector3.Abs(painted.Right)), Vector3.Dot(half, Vector3.Abs(painted.Up))) / painted.Pixel + new Vector2(sway);
        var (from, to) = ((new Vector2(u, v) - reach) / Side - new Vector2(known.U, known.V), (new Vector2(u, v) + reach) / Side - new Vector2(known.U, known.V));
        var content = kind == Stir.Water ? Content.Water : Content.Leaves;
        for (var x = Math.Max(0, (int)from.X); x < columns && x <= to.X; x++)
            for (var y = Math.Max(0, (int)from.Y); y < rows && y <= to.Y; y++)
                if (contents[x, y] < content) contents[x, y] = content;
    }

    void Sort()
    {
        var count = 0;
        for (var content = Content.Still; content <= Content.Water; content++)
        {
            var first = count;
            for (var y = 0; y < rows; y++)
                for (var x = 0; x < columns; x++)
                {
                    if (contents[x, y] != content) continue;
                    var (low, high) = (y * (columns + 1) + x, (y + 1) * (columns + 1) + x);
                    foreach (var corner in (ReadOnlySpan<int>)[low, low + 1, high + 1, low, high + 1, high]) indices[count++] = (ushort)corner;
                }
            counts[(int)content] = count - first;
        }
        mesh.Update([], indices, []);
    }

    public void DrawStill() => mesh.Draw(0, counts[0]);
    public void DrawLeaves() => mesh.Draw(counts[0], counts[1]);
    public void DrawWater() => mesh.Draw(counts[0] + counts[1], counts[2]);

    public bool HasLeaves => counts[1] > 0;
    public bool HasWater => counts[2] > 0;

    public void Dispose() => mesh.Dispose();
}
