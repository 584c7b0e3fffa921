using System.Numerics;
using Raylib_cs;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// An offscreen image of all opaque moving models, such as people and cars. Several samples are blended into each pixel, so that edges are smooth
/// and small details such as eyes stay visible. Only the parts of the image that contain models are copied to the window.
/// </summary>
/// <remarks>
/// Clearing the image for each frame would take too long. Instead, the depth range is divided into slices, and each frame uses the next slice
/// towards the viewer. Samples that are left from earlier frames can therefore be recognised by their depth. The image is only cleared when all
/// slices have been used.
/// </remarks>
sealed class MovingLayer : IDisposable
{
    const int DepthSliceCount = 32;

    /// <summary>The largest window, in pixels, for which four samples are stored per pixel. To save memory, larger windows only have one.</summary>
    const int MaxPixelsForSmoothing = 2560 * 1440;

    readonly int columns, rows, samplesPerSide, width, height;

    /// <summary>
    /// The width and height, in pixels, of the cells into which the screen is divided. Large windows have larger cells, so that the corners of
    /// all cells fit into one mesh.
    /// </summary>
    readonly int cellSize;

    readonly bool[] markedCells;
    readonly ushort[] indices;
    readonly RenderTarget target;
    readonly GpuMesh mesh;
    readonly ShaderProgram sampleBlendingShader = new(Shaders.CellsVertex, Shaders.SampleBlendingFragment);
    int depthSlice, indexCount;

    public MovingLayer(int width, int height)
    {
        this.width = width;
        this.height = height;
        samplesPerSide = width * height <= MaxPixelsForSmoothing ? 2 : 1;
        cellSize = samplesPerSide == 2 ? 16 : 32;
        (columns, rows) = ((width + cellSize - 1) / cellSize, (height + cellSize - 1) / cellSize);
        markedCells = new bool[columns * rows];
        indices = new ushort[columns * rows * 6];
        // Add a spare row and column, because the shader also reads the samples next to a pixel if there is only one sample per pixel.
        target = new RenderTarget((width + 1) * samplesPerSide, (height + 1) * samplesPerSide);
        mesh = GpuMesh.CreateWithCapacity((columns + 1) * (rows + 1), indices.Length);
        var corners = new Vertex[(columns + 1) * (rows + 1)];
        for (var i = 0; i < corners.Length; i++) corners[i].Position = new Vector3(i % (columns + 1) * cellSize, 0, i / (columns + 1) * cellSize);
        mesh.Update(corners, []);
    }

    public void BeginFrame() => Array.Clear(markedCells);

    /// <summary>
    /// Marks the part of the screen in which a moving model is drawn. The two corners are given in pixels from the lower left corner of the
    /// screen.
    /// </summary>
    public void MarkMovingArea(Vector2 lowerLeft, Vector2 upperRight)
    {
        var left = Math.Max((int)MathF.Floor(lowerLeft.X / cellSize), 0);
        var last = Math.Min((int)MathF.Floor(upperRight.X / cellSize), columns - 1);
        var top = Math.Min((int)MathF.Floor(upperRight.Y / cellSize), rows - 1);
        for (var row = Math.Max((int)MathF.Floor(lowerLeft.Y / cellSize), 0); row <= top; row++)
            for (var column = left; column <= last; column++) markedCells[row * columns + column] = true;
    }

    /// <summary>Draws the models into the offscreen image. Afterwards, drawing continues in the window.</summary>
    /// <param name="shader">The shader for the models. Its light must already have been set.</param>
    public void Draw(DynamicMesh models, IsoCamera camera, ShaderProgram shader)
    {
        indexCount = UpdateMesh();
        if (indexCount == 0) return;
        if (--depthSlice < 0)
        {
            depthSlice = DepthSliceCount - 1;
            target.BeginDrawing(0, 0, target.Width, target.Height, Colour.Clear);
        }
        else target.ResumeDrawing();
        Rlgl.Viewport(0, 0, width * samplesPerSide, height * samplesPerSide);
        Rlgl.DisableColorBlend();
        Rlgl.EnableDepthTest();
        shader.Use();
        // All depths are squeezed into this frame's slice of the depth range.
        shader.Set("viewProjection",
            camera.View.Matrix * Matrix4x4.CreateScale(1, 1, 1f / DepthSliceCount) * Matrix4x4.CreateTranslation(0, 0,
            (2 * depthSlice + 1f) / DepthSliceCount - 1));
        models.Draw();
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, width, height);
        Rlgl.DisableDepthTest();
        Rlgl.EnableColorBlend();
    }

    /// <summary>Draws the offscreen image over the window, except where static scenery hides the models.</summary>
    public void DrawToWindow(SceneryCache scenery)
    {
        if (indexCount == 0) return;
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        sampleBlendingShader.Use();
        sampleBlendingShader.Set("colours", slot: 1, target.ColourTexture);
        sampleBlendingShader.Set("size", new Vector2(width, height));
        scenery.PassDepthsTo(sampleBlendingShader);
        PassDepthsTo(sampleBlendingShader);
        mesh.Draw(firstIndex: 0, indexCount);
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }

    /// <summary>Gives a shader the depths of the models in this image, so that they can hide what the shader draws.</summary>
    public void PassDepthsTo(ShaderProgram program)
    {
        program.Set("movingModelDepths", slot: 3, target.DepthTexture);
        // If no moving model is in view, the image only contains depths from earlier frames. They must not hide anything, so the shader is given
        // the next slice, which is in front of them.
        program.Set("depthSliceStartAndCount", new Vector2((float)(indexCount > 0 ? depthSlice : depthSlice - 1) / DepthSliceCount, DepthSliceCount));
        program.Set("samplesPerSide", samplesPerSide);
    }

    int UpdateMesh()
    {
        var count = 0;
        for (var row = 0; row < rows; row++)
            for (var column = 0; column < columns; column++)
            {
                if (!markedCells[row * columns + column]) continue;
                var first = column;
                while (column + 1 < columns && markedCells[row * columns + column + 1]) column++;
                var (bottomRow, topRow) = (row * (columns + 1), (row + 1) * (columns + 1));
                foreach (var vertexIndex in (ReadOnlySpan<int>)[bottomRow + first, bottomRow + column + 1, topRow + column + 1, bottomRow + first,
                    topRow + column + 1,
                    topRow + first])
                    indices[count++] = (ushort)vertexIndex;
            }
        mesh.Update([], indices.AsSpan(0, count));
        return count;
    }

    public void Dispose()
    {
        target.Dispose();
        mesh.Dispose();
        sampleBlendingShader.Dispose();
    }
}
