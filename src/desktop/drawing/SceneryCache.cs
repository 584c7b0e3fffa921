using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

using Content = Wendmoor.Desktop.Drawing.ScreenGrid.Content;

namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// Caches an image of the static scenery, with its depth, in square blocks. Each frame copies the image to the screen after painting any blocks
/// that are missing or out of date. If there are none, one block per frame is painted again with smoother edges. During a zoom, the existing
/// image is stretched. It is painted again when the zoom ends, or when it would be stretched too much.
/// </summary>
sealed class SceneryCache : IDisposable
{
    public delegate void DrawScenery(in View view);

    const int BlockSize = 128, Samples = 4;

    /// <summary>At least this many pixels are painted beyond each edge of the screen, because leaves can sway into view from there.</summary>
    const int MaxSwayPixels = 8;

    /// <summary>The largest and the smallest <see cref="scale"/> during a zoom.</summary>
    const float MaxScale = 1.25f, MinScale = 0.8f;

    /// <summary>The state of a block. In a changed block, only the part within <see cref="changedArea"/> is out of date.</summary>
    enum State : byte { Missing, Changed, Unrefined, Refined }

    /// <summary>A rectangle in pixels of the view plane.</summary>
    readonly record struct PixelRect(int Left, int Bottom, int Right, int Top)
    {
        public static readonly PixelRect Empty = new(int.MaxValue, int.MaxValue, int.MinValue, int.MinValue);

        public static PixelRect GetBlock(int u, int v) => new(u * BlockSize, v * BlockSize, (u + 1) * BlockSize, (v + 1) * BlockSize);

        public int Width => Right - Left;
        public int Height => Top - Bottom;

        public PixelRect Union(PixelRect other) =>
            new(Math.Min(Left, other.Left), Math.Min(Bottom, other.Bottom), Math.Max(Right, other.Right), Math.Max(Top, other.Top));

        public PixelRect Intersect(PixelRect other) =>
            new(Math.Max(Left, other.Left), Math.Max(Bottom, other.Bottom), Math.Min(Right, other.Right), Math.Min(Top, other.Top));
    }

    /// <param name="UnrefinedArea">The area of the block in which edges haven't been smoothed yet.</param>
    readonly record struct Slot(int U, int V, State State, PixelRect UnrefinedArea);

    readonly int columns, rows;
    readonly Slot[,] slots;
    readonly RenderTarget cachedImage, blockTarget = new(BlockSize * Samples, BlockSize * Samples);
    readonly ShaderProgram plainShader = new(Shaders.WholeTargetVertex, Shaders.CachedPictureFragment),
        cloudedShader = new(Shaders.SquaresVertex, Shaders.CloudedFragment), stretchShader = new(Shaders.SquaresVertex, Shaders.StretchFragment),
        leavesShader = new(Shaders.SquaresVertex, Shaders.LeavesFragment), waterShader = new(Shaders.SquaresVertex, Shaders.WaterFragment),
        shrinkShader = new(Shaders.WholeTargetVertex, Shaders.ShrinkFragment);
    readonly ScreenGrid grid;
    readonly GpuMesh fullTargetSquare = GpuMesh.CreateFullTargetSquare();
    readonly DrawScenery drawScenery;

    /// <summary>The zoom and the angle for which the blocks were painted. They are the same as the screen's, except during a zoom.</summary>
    readonly IsoCamera paintedCamera = new();
    float lastHalfVisibleHeight;

    /// <summary>
    /// <c>scale</c> is the number of pixels of the cached image per pixel of the screen. <c>corner</c> is the position of the screen's lower left
    /// corner in the image.
    /// </summary>
    float scale = 1;
    Vector2 corner;

    /// <summary>A rectangle that contains all changes since the last frame, in pixels of the view plane.</summary>
    PixelRect changedArea = PixelRect.Empty;

    bool hasChanged = true;

    public SceneryCache(int width, int height, DrawScenery drawScenery)
    {
        Width = width;
        Height = height;
        this.drawScenery = drawScenery;
        // Add one more block in each direction, because the screen seldom starts at the edge of a block.
        columns = GetBlockIndex(width * MaxScale + 2 * MaxSwayPixels) + 2;
        rows = GetBlockIndex(height * MaxScale + 2 * MaxSwayPixels) + 2;
        slots = new Slot[columns, rows];
        cachedImage = new RenderTarget(columns * BlockSize, rows * BlockSize);
        grid = new ScreenGrid((int)(width * MaxScale), (int)(height * MaxScale));
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>Whether all static scenery on the screen has been painted with smooth edges.</summary>
    public bool IsFinished { get; private set; }

    public Colour Background { get; set; }

    public void InvalidateAll()
    {
        Array.Clear(slots);
        IsFinished = false;
        hasChanged = true;
    }

    /// <summary>Marks the image as out of date wherever it shows this box.</summary>
    public void Invalidate(Bounds box)
    {
        var (u, v) = paintedCamera.WorldToPlane(box.Centre);
        var halfSize = box.Size / 2;
        var reachU = Vector3.Dot(halfSize, Vector3.Abs(paintedCamera.Right)) / paintedCamera.UnitsPerPixel + 2;
        var reachV = Vector3.Dot(halfSize, Vector3.Abs(paintedCamera.Up)) / paintedCamera.UnitsPerPixel + 2;
        foreach (ref var slot in MemoryMarshal.CreateSpan(ref slots[0, 0], slots.Length))
            if ((slot.U + 1) * BlockSize > u - reachU && slot.U * BlockSize < u + reachU && (slot.V + 1) * BlockSize > v - reachV
                && slot.V * BlockSize < v + reachV)
                slot = slot.State == State.Missing ? default : slot with { State = State.Changed };
        changedArea = changedArea.Union(new PixelRect(
            (int)MathF.Floor(u - reachU), (int)MathF.Floor(v - reachV), (int)MathF.Ceiling(u + reachU), (int)MathF.Ceiling(v + reachV)));
        IsFinished = false;
        hasChanged = true;
    }

    /// <summary>Draws the static scenery to the window, with the current clouds and wind.</summary>
    public void Draw(IsoCamera camera, StillScenery scenery, Vector4 weather)
    {
        Rlgl.EnableDepthTest();
        Rlgl.DisableColorBlend();
        UpdatePaintedCamera(camera);
        scale = camera.UnitsPerPixel / paintedCamera.UnitsPerPixel;
        var (left, bottom) = (camera.Corner.U * scale, camera.Corner.V * scale);
        corner = new Vector2(Wrap(left, columns * BlockSize), Wrap(bottom, rows * BlockSize));
        var firstU = GetBlockIndex(left - MaxSwayPixels);
        var firstV = GetBlockIndex(bottom - MaxSwayPixels);
        var lastU = GetBlockIndex(left + camera.Width * scale + MaxSwayPixels);
        var lastV = GetBlockIndex(bottom + camera.Height * scale + MaxSwayPixels);
        if (!PaintMissingBlocks(firstU, firstV, lastU, lastV)) IsFinished = scale == 1 && !RefineOneBlock(firstU, firstV, lastU, lastV);
        grid.Refresh(left, bottom, paintedCamera, scenery, hasChanged, weather);
        hasChanged = false;
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, camera.Width, camera.Height);
        Rlgl.DisableDepthTest();
        if (scale == 1)
        {
            // Copies the image to the whole screen first, although clouds, leaves and water are then painted over parts of it. This is faster
            // than copying the remaining parts one by one.
            plainShader.Use();
            plainShader.Set("colours", slot: 1, cachedImage.ColourTexture);
            PassScreenPositionTo(plainShader);
            fullTargetSquare.Draw();
            DrawSquares(first: Content.Clouded, last: Content.Clouded, cloudedShader);
        }
        else DrawSquares(first: Content.Still, last: Content.Clouded, stretchShader);
        DrawSquares(first: Content.Leaves, last: Content.Leaves, leavesShader);
        DrawSquares(first: Content.Water, last: Content.Water, waterShader);
        Rlgl.EnableColorBlend();

        void DrawSquares(Content first, Content last, ShaderProgram program)
        {
            if (!grid.HasSquares(first, last)) return;
            program.Use();
            program.Set("colours", slot: 1, cachedImage.ColourTexture);
            PassScreenPositionTo(program);
            program.Set("origin", new Vector2(left, bottom));
            var start = grid.Origin;
            var size = 2 * ScreenGrid.SquareLength / scale;
            program.Set("onScreen", new Vector4((start.X - left) / scale * 2 / camera.Width - 1,
                (start.Y - bottom) / scale * 2 / camera.Height - 1, size / camera.Width, size / camera.Height));
            program.Set("onPlane", new Vector4(start * paintedCamera.UnitsPerPixel, ScreenGrid.SquareLength * paintedCamera.UnitsPerPixel, ScreenGrid.SquareLength * paintedCamera.UnitsPerPixel));
            program.Set("pixelsPerUnit", 1 / paintedCamera.UnitsPerPixel);
            program.Set("weather", weather);
            grid.Draw(first, last);
        }
    }

    /// <summary>Passes the depths of the static scenery to a shader, so that the scenery can hide what the shader draws.</summary>
    public void PassDepthsTo(ShaderProgram program)
    {
        program.Set("sceneryDepths", slot: 2, cachedImage.DepthTexture);
        PassScreenPositionTo(program);
    }

    /// <summary>Passes the position of the screen in the cached image to the shader. The image wraps around at its edges.</summary>
    void PassScreenPositionTo(ShaderProgram program)
    {
        program.Set("corner", corner);
        program.Set("cacheSize", new Vector2(columns, rows) * BlockSize);
        program.Set("scale", scale);
    }

    /// <summary>Starts a new image if the old one no longer fits the view.</summary>
    void UpdatePaintedCamera(IsoCamera camera)
    {
        var isZoomUnchanged = camera.HalfVisibleHeight == lastHalfVisibleHeight;
        lastHalfVisibleHeight = camera.HalfVisibleHeight;
        if ((paintedCamera.Yaw, paintedCamera.Pitch, paintedCamera.Height) == (camera.Yaw, camera.Pitch, camera.Height)
            && (paintedCamera.HalfVisibleHeight == camera.HalfVisibleHeight || !isZoomUnchanged
            && camera.HalfVisibleHeight / paintedCamera.HalfVisibleHeight is >= MinScale and <= MaxScale)) return;
        paintedCamera.Resize(camera.Width, camera.Height);
        paintedCamera.HalfVisibleHeight = camera.HalfVisibleHeight;
        paintedCamera.Yaw = camera.Yaw;
        paintedCamera.Pitch = camera.Pitch;
        InvalidateAll();
    }

    State GetState(int u, int v)
    {
        ref readonly var slot = ref slots[Wrap(u, columns), Wrap(v, rows)];
        return slot.U != u || slot.V != v ? State.Missing : slot.State;
    }

    bool PaintMissingBlocks(int firstU, int firstV, int lastU, int lastV)
    {
        var hasPainted = false;
        for (var v = firstV; v <= lastV; v++)
            for (var u = firstU; u <= lastU; u++)
            {
                var state = GetState(u, v);
                if (state > State.Changed) continue;
                // Combine neighbouring blocks in the same state into a rectangle, so that they can be painted together. It must not cross the
                // edge of the cached image.
                var width = 1;
                var height = 1;
                while (u + width <= lastU && Wrap(u + width, columns) > 0 && GetState(u + width, v) == state) width++;
                while (v + height <= lastV && Wrap(v + height, rows) > 0 && IsWholeRowInState(state, u, width, v + height)) height++;
                for (var i = 0; i < width; i++)
                    for (var j = 0; j < height; j++)
                    {
                        ref var slot = ref slots[Wrap(u + i, columns), Wrap(v + j, rows)];
                        var block = PixelRect.GetBlock(u + i, v + j);
                        slot = new Slot(u + i, v + j, State.Unrefined, state == State.Changed ? slot.UnrefinedArea.Union(changedArea.Intersect(block)) : block);
                    }

                var part = PixelRect.GetBlock(u, v).Union(PixelRect.GetBlock(u + width - 1, v + height - 1));
                if (state == State.Changed) part = part.Intersect(changedArea);
                BeginDrawing(part);
                drawScenery(GetView(part));
                hasPainted = true;
            }
        if (hasPainted) IsFinished = false;
        if (changedArea == PixelRect.Empty) return hasPainted;
        changedArea = PixelRect.Empty;
        // Forgets changed blocks outside the view. They are painted completely when they come into view.
        foreach (ref var slot in MemoryMarshal.CreateSpan(ref slots[0, 0], slots.Length))
            if (slot.State == State.Changed) slot = default;
        return hasPainted;
    }

    bool IsWholeRowInState(State state, int u, int width, int v)
    {
        for (var i = 0; i < width; i++)
            if (GetState(u + i, v) != state) return false;
        return true;
    }

    bool RefineOneBlock(int firstU, int firstV, int lastU, int lastV)
    {
        for (var v = firstV; v <= lastV; v++)
            for (var u = firstU; u <= lastU; u++)
            {
                ref var slot = ref slots[Wrap(u, columns), Wrap(v, rows)];
                if (slot.State == State.Refined) continue;
                var part = slot.UnrefinedArea;
                slot = slot with { State = State.Refined, UnrefinedArea = PixelRect.Empty };
                blockTarget.BeginDrawing(0, 0, part.Width * Samples, part.Height * Samples, Background);
                drawScenery(GetView(part));
                BeginDrawing(part);
                shrinkShader.Use();
                shrinkShader.Set("part", new Vector2(part.Width, part.Height) / BlockSize);
                shrinkShader.Set("colours", slot: 1, blockTarget.ColourTexture);
                shrinkShader.Set("depths", slot: 2, blockTarget.DepthTexture);
                fullTargetSquare.Draw();
                return true;
            }
        return false;
    }

    /// <summary>Clears a part of the cached image, which must not cross the image's edge, and directs drawing to it.</summary>
    void BeginDrawing(PixelRect part) =>
        cachedImage.BeginDrawing(Wrap(part.Left, columns * BlockSize), Wrap(part.Bottom, rows * BlockSize), part.Width, part.Height, Background);

    View GetView(PixelRect part) => paintedCamera.GetView(part.Left, part.Bottom, part.Width, part.Height);

    static int GetBlockIndex(float pixel) => (int)MathF.Floor(pixel / BlockSize);
    static float Wrap(float value, int count) => value - MathF.Floor(value / count) * count;
    static int Wrap(int value, int count) => (value % count + count) % count;

    public void Dispose()
    {
        cachedImage.Dispose();
        blockTarget.Dispose();
        grid.Dispose();
        plainShader.Dispose();
        cloudedShader.Dispose();
        stretchShader.Dispose();
        leavesShader.Dispose();
        waterShader.Dispose();
        shrinkShader.Dispose();
        fullTargetSquare.Dispose();
    }
}
