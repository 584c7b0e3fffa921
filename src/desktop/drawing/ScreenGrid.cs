using System.Numerics;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// Divides the screen into squares. In some of them, shaders animate leaves, water or the shadows of clouds. The others only show static scenery,
/// which is copied from a cached picture.
/// </summary>
sealed class ScreenGrid : IDisposable
{
    /// <summary>The side of a square, in pixels of the cached picture.</summary>
    const int SquareSize = 32;

    public enum Content : byte { Still, Clouded, Leaves, Water }

    readonly int columns, rows;
    readonly Content[,] contents;
    readonly ushort[] indices;
    readonly int[] firstIndices = new int[5];
    readonly bool[,] clouds;

    /// <summary>The corners of all squares. Their y coordinate is 1 where clouds can cast shadows, and 0 inside buildings.</summary>
    readonly Vertex[] corners;
    readonly GpuMesh mesh;
    readonly Action<ShaderMotion, Bounds> markAnimatedArea;
    (int U, int V, float UnitsPerPixel) lastPosition;
    IsoCamera paintedCamera = null!;

    /// <param name="width">The maximum width of the screen, in pixels of the cached picture.</param>
    public ScreenGrid(int width, int height)
    {
        (columns, rows) = (width / SquareSize + 2, height / SquareSize + 2);
        contents = new Content[columns, rows];
        clouds = new bool[columns + 1, rows + 1];
        indices = new ushort[columns * rows * 6];
        mesh = GpuMesh.CreateWithCapacity((columns + 1) * (rows + 1), indices.Length);
        corners = new Vertex[(columns + 1) * (rows + 1)];
        for (var i = 0; i < corners.Length; i++) corners[i].Position = new Vector3(i % (columns + 1), 1, i / (columns + 1));
        markAnimatedArea = MarkAnimatedArea;
    }

    /// <summary>The position of the grid's lower left corner on the view plane, in pixels of the cached picture.</summary>
    public Vector2 Origin => new Vector2(lastPosition.U, lastPosition.V) * SquareSize;

    public static float SquareLength => SquareSize;

    /// <param name="left">The x coordinate of the screen's left edge on the view plane, in pixels of the cached picture.</param>
    /// <param name="newPaintedCamera">The camera settings with which the cached picture was painted.</param>
    public void Refresh(float left, float bottom, IsoCamera newPaintedCamera, StillScenery scenery, bool hasChanged, Vector4 weather)
    {
        UpdateContents(left, bottom, newPaintedCamera, scenery, hasChanged);
        MarkClouds(newPaintedCamera.UnitsPerPixel, weather);
        BuildIndices();
    }

    void UpdateContents(float left, float bottom, IsoCamera newPaintedCamera, StillScenery scenery, bool hasChanged)
    {
        var position = ((int)MathF.Floor(left / SquareSize), (int)MathF.Floor(bottom / SquareSize), newPaintedCamera.UnitsPerPixel);
        if (position == lastPosition && !hasChanged) return;
        lastPosition = position;
        paintedCamera = newPaintedCamera;
        Array.Clear(contents);
        MarkIndoorCorners(scenery.Ground);
        scenery.ForEachAnimatedArea(newPaintedCamera.GetView(lastPosition.U * SquareSize, lastPosition.V * SquareSize, columns * SquareSize, rows * SquareSize),
            markAnimatedArea);
    }

    /// <summary>Keeps the shadows of clouds out of halls and rooms, because they would look like dirt on the coloured floors.</summary>
    void MarkIndoorCorners(Ground ground)
    {
        var right = paintedCamera.Right * (SquareSize * paintedCamera.UnitsPerPixel);
        var up = paintedCamera.Up * (SquareSize * paintedCamera.UnitsPerPixel);
        for (var i = 0; i < corners.Length; i++)
        {
            ref var corner = ref corners[i].Position;
            var at = right * (lastPosition.U + corner.X) + up * (lastPosition.V + corner.Z);
            at -= paintedCamera.ViewDirection * (at.Y / paintedCamera.ViewDirection.Y);
            corner.Y = ground.IsIndoors((int)MathF.Round(at.X), (int)MathF.Round(at.Z)) ? 0 : 1;
        }
        mesh.Update(corners, []);
    }

    void MarkAnimatedArea(ShaderMotion kind, Bounds around)
    {
        const int maxSwayPixels = 4;
        var ((u, v), halfSize) = (paintedCamera.WorldToPlane(around.Centre), around.Size / 2);
        var reach = new Vector2(Vector3.Dot(halfSize, Vector3.Abs(paintedCamera.Right)),
            Vector3.Dot(halfSize, Vector3.Abs(paintedCamera.Up))) / paintedCamera.UnitsPerPixel + new Vector2(maxSwayPixels);
        var from = (new Vector2(u, v) - reach) / SquareSize - new Vector2(lastPosition.U, lastPosition.V);
        var to = (new Vector2(u, v) + reach) / SquareSize - new Vector2(lastPosition.U, lastPosition.V);
        var content = kind == ShaderMotion.Water ? Content.Water : Content.Leaves;
        for (var x = Math.Max(0, (int)from.X); x < columns && x <= to.X; x++)
            for (var y = Math.Max(0, (int)from.Y); y < rows && y <= to.Y; y++)
                if (contents[x, y] < content) contents[x, y] = content;
    }

    /// <summary>
    /// Marks the squares that are in the shadow of a cloud. Only the corners of each square are checked, because players wouldn't notice a shadow
    /// that reaches none of them.
    /// </summary>
    void MarkClouds(float unitsPerPixel, Vector4 weather)
    {
        for (var x = 0; x <= columns; x++)
            for (var y = 0; y <= rows; y++)
                clouds[x, y] = corners[y * (columns + 1) + x].Position.Y > 0
                    && Weather.HasCloud(new Vector2(lastPosition.U + x, lastPosition.V + y) * (SquareSize * unitsPerPixel), weather);
        for (var x = 0; x < columns; x++)
            for (var y = 0; y < rows; y++)
                if (contents[x, y] <= Content.Clouded)
                    contents[x, y] = clouds[x, y] || clouds[x + 1, y] || clouds[x, y + 1] || clouds[x + 1, y + 1] ? Content.Clouded : Content.Still;
    }

    void BuildIndices()
    {
        var count = 0;
        for (var content = Content.Still; content <= Content.Water; content++)
        {
            firstIndices[(int)content] = count;
            for (var y = 0; y < rows; y++)
                for (var x = 0; x < columns; x++)
                {
                    if (contents[x, y] != content) continue;
                    var first = x;
                    // Neighbouring squares in which nothing moves are combined into one rectangle.
                    if (content == Content.Still) while (x + 1 < columns && contents[x + 1, y] == content) x++;
                    var (bottomRow, topRow) = (y * (columns + 1), (y + 1) * (columns + 1));
                    foreach (var corner in (ReadOnlySpan<int>)[bottomRow + first, bottomRow + x + 1, topRow + x + 1, bottomRow + first, topRow + x + 1,
                        topRow + first])
                        indices[count++] = (ushort)corner;
                }
        }
        firstIndices[^1] = count;
        mesh.Update([], indices.AsSpan(0, count));
    }

    public bool HasSquares(Content first, Content last) => firstIndices[(int)last + 1] > firstIndices[(int)first];

    public void Draw(Content first, Content last) => mesh.Draw(firstIndices[(int)first], firstIndices[(int)last + 1] - firstIndices[(int)first]);

    public void Dispose() => mesh.Dispose();
}
