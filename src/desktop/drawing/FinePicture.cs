using System.Numerics;
using Raylib_cs;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// What moves, drawn with four samples to a pixel, so that faces keep their eyes and edges are as smooth as those of the still world.
/// Only the cells of the screen in which something moves are emptied, and put over the frame.
/// </summary>
/// <remarks>
/// To empty all its depths each frame would cost as much as everything else here. So each frame takes a slice of them before that of the
/// last one, and only when the slices are used up are all emptied.
/// </remarks>
sealed class FinePicture : IDisposable
{
    const int Samples = 2, Cell = 16, Slices = 32;

    readonly int columns, rows;
    readonly bool[] covered;
    readonly ushort[] indices;
    readonly PictureTarget target;
    readonly GpuMesh mesh;
    readonly ShaderProgram empty = new(Shaders.CellsVertex, Shaders.EmptyFragment), cover = new(Shaders.CellsVertex, Shaders.CoverFragment);
    int slice;
    Vector3 right, up;
    Vector2 corner;

    public FinePicture(int width, int height)
    {
        (columns, rows) = ((width + Cell - 1) / Cell, (height + Cell - 1) / Cell);
        (covered, indices) = (new bool[columns * rows], new ushort[columns * rows * 6]);
        target = new PictureTarget(width * Samples, height * Samples);
        mesh = GpuMesh.WithRoomFor((columns + 1) * (rows + 1), indices.Length);
        var corners = new Vertex[(columns + 1) * (rows + 1)];
        for (var i = 0; i < corners.Length; i++) corners[i].Position = new Vector3(i % (columns + 1) * Cell, 0, i / (columns + 1) * Cell);
        mesh.Update(corners, [], []);
    }

    /// <summary>Forgets what moved in the last frame.</summary>
    public void Begin(IsoCamera camera)
    {
        Array.Clear(covered);
        (right, up) = (camera.Right / (camera.Pixel * Cell), camera.Up / (camera.Pixel * Cell));
        corner = new Vector2(camera.Corner.U, camera.Corner.V) / Cell;
    }

    /// <summary>Something moving is drawn within a box.</summary>
    public void Cover(in Bounds box, in Matrix4x4 place)
    {
        var (centre, half) = (Vector3.Transform(box.Centre, place), box.Size / 2);
        var (x, y) = (Vector3.Dot(centre, right) - corner.X, Vector3.Dot(centre, up) - corner.Y);
        var (reachX, reachY) = (Reach(right, half, place), Reach(up, half, place));
        var (left, last) = (Math.Max((int)MathF.Floor(x - reachX), 0), Math.Min((int)MathF.Floor(x + reachX), columns - 1));
        var top = Math.Min((int)MathF.Floor(y + reachY), rows - 1);
        for (var row = Math.Max((int)MathF.Floor(y - reachY), 0); row <= top; row++)
            for (var column = left; column <= last; column++) covered[row * columns + column] = true;
    }

    static float Reach(Vector3 way, Vector3 half, in Matrix4x4 place) =>
        half.X * MathF.Abs(way.X * place.M11 + way.Y * place.M12 + way.Z * place.M13)
        + half.Y * MathF.Abs(way.X * place.M21 + way.Y * place.M22 + way.Z * place.M23)
        + half.Z * MathF.Abs(way.X * place.M31 + way.Y * place.M32 + way.Z * place.M33);

    /// <param name="moving">Has its light already.</param>
    public void Draw(MovingMesh models, PictureTarget frame, IsoCamera camera, ShaderProgram moving)
    {
        var count = Gather();
        if (count > 0) Draw(models, frame, camera, moving, count);
        Rlgl.EnableColorBlend();
    }

    void Draw(MovingMesh models, PictureTarget frame, IsoCamera camera, ShaderProgram moving, int count)
    {
        var size = new Vector2(frame.Width, frame.Height);
        if (--slice < 0)
        {
            slice = Slices - 1;
            target.Begin(0, 0, target.Width, target.Height, Colour.Clear);
        }
        else
        {
            target.Continue();
            Rlgl.Viewport(0, 0, target.Width, target.Height);
            Rlgl.DisableDepthTest();
            empty.Use();
            empty.Set("size", size);
            mesh.Draw(0, count);
            Rlgl.EnableDepthTest();
        }
        var depths = new Vector2((float)slice / Slices, Slices);
        moving.Use();
        moving.Set("viewProjection",
            camera.Screen.Matrix * Matrix4x4.CreateScale(1, 1, 1f / Slices) * Matrix4x4.CreateTranslation(0, 0, (2 * slice + 1f) / Slices - 1));
        models.Draw();
        frame.Continue();
        Rlgl.Viewport(0, 0, frame.Width, frame.Height);
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.EnableColorBlend();
        cover.Use();
        cover.Set("colours", 1, target.Colours);
        cover.Set("depths", 2, target.Depths);
        cover.Set("size", size);
        cover.Set("slice", depths);
        mesh.Draw(0, count);
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }

    int Gather()
    {
        var count = 0;
        for (var row = 0; row < rows; row++)
            for (var column = 0; column < columns; column++)
            {
                if (!covered[row * columns + column]) continue;
                var first = column;
                while (column + 1 < columns && covered[row * columns + column + 1]) column++;
                var (low, high) = (row * (columns + 1), (row + 1) * (columns + 1));
                foreach (var at in (ReadOnlySpan<int>)[low + first, low + column + 1, high + column + 1, low + first, high + column + 1, high + first])
                    indices[count++] = (ushort)at;
            }
        mesh.Update([], indices.AsSpan(0, count), []);
        return count;
    }

    public void Dispose()
    {
        target.Dispose();
        mesh.Dispose();
        empty.Dispose();
        cover.Dispose();
    }
}
