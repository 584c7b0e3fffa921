using System.Numerics;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// Divides the screen into squares. Most of them only show static scenery, which is copied from a cached picture. In the others, shaders animate
/// leaves, water or the shadows of clouds.
/// </summary>
sealed class ScreenSquares : IDisposable
{
    /// <summary>The side of a square, in pixels of the cached picture.</summary>
    const int Side = 32;

    public enum Content : byte { Still, Clouded, Leaves, Water }

    readonly int columns, rows;
    readonly Content[,] contents;
    readonly ushort[] indices;
    readonly int[] firsts = new int[5];
    readonly bool[,] clouds;

    /// <summary>The corners of all squares. Their y coordinate is 1 where clouds can cast shadows, and 0 inside buildings.</summary>
    readonly Vertex[] corners;
    readonly GpuMesh mesh;
    readonly Action<Stir, Bounds> mark;
    (int U, int V, float Pixel) known;
    IsoCamera view = null!;

    /// <param name="width">The width of the largest part of the cached picture that the screen can show, in pixels.</param>
    public ScreenSquares(int width, int height)
    {
        (columns, rows) = (width / Side + 2, height / Side + 2);
        (contents, clouds) = (new Content[columns, rows], new bool[columns + 1, rows + 1]);
        indices = new ushort[columns * rows * 6];
        mesh = GpuMesh.WithRoomFor((columns + 1) * (rows + 1), indices.Length);
        corners = new Vertex[(columns + 1) * (rows + 1)];
        for (var i = 0; i < corners.Length; i++) corners[i].Position = new Vector3(i % (columns + 1), 1, i / (columns + 1));
        mark = Mark;
    }

    /// <summary>The position of the grid's lower left corner on the view plane, in pixels of the cached picture.</summary>
    public Vector2 Start => new Vector2(known.U, known.V) * Side;

    public static float Size => Side;

    /// <param name="left">The x coordinate of the screen's left edge on the view plane, in pixels of the cached picture.</param>
    /// <param name="painted">The camera settings with which the cached picture was painted.</param>
    public void Follow(float left, float low, IsoCamera painted, StillWorld world, bool hasChanged, Vector4 weather)
    {
        Update(left, low, painted, world, hasChanged);
        LetCloudsPass(painted.Pixel, weather);
        Sort();
    }

    void Update(float left, float low, IsoCamera painted, StillWorld world, bool hasChanged)
    {
        var now = ((int)MathF.Floor(left / Side), (int)MathF.Floor(low / Side), painted.Pixel);
        if (now == known && !hasChanged) return;
        (known, view) = (now, painted);
        Array.Clear(contents);
        Shelter(world.Ground);
        world.ForEachStirring(painted.Window(known.U * Side, known.V * Side, columns * Side, rows * Side), mark);
    }

    /// <summary>Keeps the shadows of clouds out of halls and rooms, because they would look like dirt on the coloured floors.</summary>
    void Shelter(Ground ground)
    {
        var (right, up) = (view.Right * (Side * view.Pixel), view.Up * (Side * view.Pixel));
        for (var i = 0; i < corners.Length; i++)
        {
            ref var corner = ref corners[i].Position;
            var at = right * (known.U + corner.X) + up * (known.V + corner.Z);
            at -= view.Into * (at.Y / view.Into.Y);
            corner.Y = ground.IsIndoors((int)MathF.Round(at.X), (int)MathF.Round(at.Z)) ? 0 : 1;
        }
        mesh.Update(corners, []);
    }

    void Mark(Stir kind, Bounds around)
    {
        const int sway = 4;
        var ((u, v), half) = (view.PlaneAt(around.Centre), around.Size / 2);
        var reach = new Vector2(Vector3.Dot(half, Vector3.Abs(view.Right)), Vector3.Dot(half, Vector3.Abs(view.Up))) / view.Pixel + new Vector2(sway);
        var (from, to) =
            ((new Vector2(u, v) - reach) / Side - new Vector2(known.U, known.V), (new Vector2(u, v) + reach) / Side - new Vector2(known.U, known.V));
        var content = kind == Stir.Water ? Content.Water : Content.Leaves;
        for (var x = Math.Max(0, (int)from.X); x < columns && x <= to.X; x++)
            for (var y = Math.Max(0, (int)from.Y); y < rows && y <= to.Y; y++)
                if (contents[x, y] < content) contents[x, y] = content;
    }

    /// <summary>
    /// Marks the squares that are in the shadow of a cloud. Only the corners of each square are checked, because players wouldn't notice a shadow
    /// that reaches none of them.
    /// </summary>
    void LetCloudsPass(float pixel, Vector4 weather)
    {
        for (var x = 0; x <= columns; x++)
            for (var y = 0; y <= rows; y++)
                clouds[x, y] = corners[y * (columns + 1) + x].Position.Y > 0
                    && Weather.HasCloud(new Vector2(known.U + x, known.V + y) * (Side * pixel), weather);
        for (var x = 0; x < columns; x++)
            for (var y = 0; y < rows; y++)
                if (contents[x, y] <= Content.Clouded)
                    contents[x, y] = clouds[x, y] || clouds[x + 1, y] || clouds[x, y + 1] || clouds[x + 1, y + 1] ? Content.Clouded : Content.Still;
    }

    void Sort()
    {
        var count = 0;
        for (var content = Content.Still; content <= Content.Water; content++)
        {
            firsts[(int)content] = count;
            for (var y = 0; y < rows; y++)
                for (var x = 0; x < columns; x++)
                {
                    if (contents[x, y] != content) continue;
                    var first = x;
                    // Neighbouring squares in which nothing moves are combined into one.
                    if (content == Content.Still) while (x + 1 < columns && contents[x + 1, y] == content) x++;
                    var (low, high) = (y * (columns + 1), (y + 1) * (columns + 1));
                    foreach (var corner in (ReadOnlySpan<int>)[low + first, low + x + 1, high + x + 1, low + first, high + x + 1, high + first])
                        indices[count++] = (ushort)corner;
                }
        }
        firsts[^1] = count;
        mesh.Update([], indices.AsSpan(0, count));
    }

    public bool Has(Content first, Content last) => firsts[(int)last + 1] > firsts[(int)first];

    public void Draw(Content first, Content last) => mesh.Draw(firsts[(int)first], firsts[(int)last + 1] - firsts[(int)first]);

    public void Dispose() => mesh.Dispose();
}
