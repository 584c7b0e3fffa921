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
/// image is stretched. It is painted again when the zoom stops or has changed a lot.
/// </summary>
sealed class SceneryCache : IDisposable
{
    public delegate void DrawScenery(in View view);

    const int Block = 128, Samples = 4;

    /// <summary>Leaves that are up to this many pixels outside the screen can sway into view.</summary>
    const int Sway = 8;

    /// <summary>The largest and the smallest <see cref="scale"/> during a zoom.</summary>
    const float MaxScale = 1.25f, MinScale = 0.8f;

    /// <summary>The state of a block. In a changed block, only the part within <see cref="changed"/> is out of date.</summary>
    enum State : byte { Missing, Changed, Plain, Fine }

    /// <summary>A rectangle in pixels of the view plane.</summary>
    readonly record struct PixelRect(int Left, int Low, int Right, int High)
    {
        public static readonly PixelRect Empty = new(int.MaxValue, int.MaxValue, int.MinValue, int.MinValue);

        public static PixelRect OfBlock(int u, int v) => new(u * Block, v * Block, (u + 1) * Block, (v + 1) * Block);

        public int Width => Right - Left;
        public int Height => High - Low;

        public PixelRect Union(PixelRect other) =>
            new(Math.Min(Left, other.Left), Math.Min(Low, other.Low), Math.Max(Right, other.Right), Math.Max(High, other.High));

        public PixelRect Intersect(PixelRect other) =>
            new(Math.Max(Left, other.Left), Math.Max(Low, other.Low), Math.Min(Right, other.Right), Math.Min(High, other.High));
    }

    /// <param name="UnrefinedArea">The area of the block in which edges haven't been smoothed yet.</param>
    readonly record struct Slot(int U, int V, State State, PixelRect UnrefinedArea);

    readonly int columns, rows;
    readonly Slot[,] slots;
    readonly RenderTarget cache, scratch = new(Block * Samples, Block * Samples);
    readonly ShaderProgram plain = new(Shaders.WholeTargetVertex, Shaders.StillFragment),
        clouded = new(Shaders.SquaresVertex, Shaders.CloudedFragment), stretch = new(Shaders.SquaresVertex, Shaders.StretchFragment),
        leaves = new(Shaders.SquaresVertex, Shaders.LeavesFragment), water = new(Shaders.SquaresVertex, Shaders.WaterFragment),
        shrink = new(Shaders.WholeTargetVertex, Shaders.ShrinkFragment);
    readonly ScreenGrid grid;
    readonly GpuMesh fullTarget = GpuMesh.FullTarget();
    readonly DrawScenery draw;

    /// <summary>The zoom and the angle for which the blocks were painted. They are the same as the screen's, except during a zoom.</summary>
    readonly IsoCamera painted = new();
    float lastSize;

    /// <summary>
    /// <c>scale</c> is the number of pixels of the cached image per pixel of the screen. <c>corner</c> is the position of the screen's lower left
    /// corner in the image.
    /// </summary>
    float scale = 1;
    Vector2 corner;

    /// <summary>The smallest rectangle that contains all changes since the last frame, in pixels of the view plane.</summary>
    PixelRect changed = PixelRect.Empty;

    bool hasChanged = true;

    /// <param name="draw">Draws the static scenery, as seen in the given view.</param>
    public SceneryCache(int width, int height, DrawScenery draw)
    {
        Width = width;
        Height = height;
        this.draw = draw;
        // Adds one more block in each direction, because the screen seldom starts at the edge of a block.
        columns = BlockOf(width * MaxScale + 2 * Sway) + 2;
        rows = BlockOf(height * MaxScale + 2 * Sway) + 2;
        slots = new Slot[columns, rows];
        cache = new RenderTarget(columns * Block, rows * Block);
        grid = new ScreenGrid((int)(width * MaxScale), (int)(height * MaxScale));
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>Whether everything on the screen has been painted with smooth edges.</summary>
    public bool IsFinished { get; private set; }

    /// <summary>The colour of the background, which is visible where there is nothing else.</summary>
    public Colour Background { get; set; }

    public void InvalidateAll()
    {
        Array.Clear(slots);
        IsFinished = false;
        hasChanged = true;
    }

    /// <summary>Marks the picture as out of date wherever any part of this box is visible.</summary>
    public void Invalidate(Bounds box)
    {
        var (u, v) = painted.WorldToPlane(box.Centre);
        var half = box.Size / 2;
        var reachU = Vector3.Dot(half, Vector3.Abs(painted.Right)) / painted.UnitsPerPixel + 2;
        var reachV = Vector3.Dot(half, Vector3.Abs(painted.Up)) / painted.UnitsPerPixel + 2;
        foreach (ref var slot in MemoryMarshal.CreateSpan(ref slots[0, 0], slots.Length))
            if ((slot.U + 1) * Block > u - reachU && slot.U * Block < u + reachU && (slot.V + 1) * Block > v - reachV && slot.V * Block < v + reachV)
                slot = slot.State == State.Missing ? default : slot with { State = State.Changed };
        changed = changed.Union(new PixelRect(
            (int)MathF.Floor(u - reachU), (int)MathF.Floor(v - reachV), (int)MathF.Ceiling(u + reachU), (int)MathF.Ceiling(v + reachV)));
        IsFinished = false;
        hasChanged = true;
    }

    /// <summary>Draws the static scenery to the window, with the current clouds and wind.</summary>
    public void Draw(IsoCamera camera, StillScenery scenery, Vector4 weather)
    {
        Rlgl.EnableDepthTest();
        Rlgl.DisableColorBlend();
        FollowCamera(camera);
        scale = camera.UnitsPerPixel / painted.UnitsPerPixel;
        var (left, low) = (camera.Corner.U * scale, camera.Corner.V * scale);
        corner = new Vector2(Wrap(left, columns * Block), Wrap(low, rows * Block));
        var firstU = BlockOf(left - Sway);
        var firstV = BlockOf(low - Sway);
        var lastU = BlockOf(left + camera.Width * scale + Sway);
        var lastV = BlockOf(low + camera.Height * scale + Sway);
        if (!PaintMissing(firstU, firstV, lastU, lastV)) IsFinished = scale == 1 && !RefineOne(firstU, firstV, lastU, lastV);
        grid.Refresh(left, low, painted, scenery, hasChanged, weather);
        hasChanged = false;
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, camera.Width, camera.Height);
        Rlgl.DisableDepthTest();
        if (scale == 1)
        {
            // Copies the image to the whole screen first, although clouds, leaves and water are then painted over parts of it. This is faster
            // than copying the remaining parts one by one.
            plain.Use();
            plain.Set("colours", 1, cache.Colours);
            PassCornerTo(plain);
            fullTarget.Draw();
            Paint(Content.Clouded, Content.Clouded, clouded);
        }
        else Paint(Content.Still, Content.Clouded, stretch);
        Paint(Content.Leaves, Content.Leaves, leaves);
        Paint(Content.Water, Content.Water, water);
        Rlgl.EnableColorBlend();

        void Paint(Content first, Content last, ShaderProgram program)
        {
            if (!grid.Has(first, last)) return;
            program.Use();
            program.Set("colours", 1, cache.Colours);
            PassCornerTo(program);
            program.Set("origin", new Vector2(left, low));
            var start = grid.Origin;
            var size = 2 * ScreenGrid.Size / scale;
            program.Set("onScreen", new Vector4((start.X - left) / scale * 2 / camera.Width - 1,
                (start.Y - low) / scale * 2 / camera.Height - 1, size / camera.Width, size / camera.Height));
            program.Set("onPlane", new Vector4(start * painted.UnitsPerPixel, ScreenGrid.Size * painted.UnitsPerPixel, ScreenGrid.Size * painted.UnitsPerPixel));
            program.Set("pixelsPerUnit", 1 / painted.UnitsPerPixel);
            program.Set("weather", weather);
            grid.Draw(first, last);
        }
    }

    /// <summary>Passes the depths of the static scenery to a shader, so that the scenery can hide what the shader draws.</summary>
    public void PassDepthsTo(ShaderProgram program)
    {
        program.Set("standing", 2, cache.Depths);
        PassCornerTo(program);
    }

    /// <summary>Passes the position of the screen in the cached image to the shader. The image wraps around at its edges.</summary>
    void PassCornerTo(ShaderProgram program)
    {
        program.Set("corner", corner);
        program.Set("sheetSize", new Vector2(columns, rows) * Block);
        program.Set("scale", scale);
    }

    /// <summary>Starts a new picture if the old one no longer fits the view.</summary>
    void FollowCamera(IsoCamera camera)
    {
        var isZoomUnchanged = camera.Size == lastSize;
        lastSize = camera.Size;
        if ((painted.Yaw, painted.Pitch, painted.Height) == (camera.Yaw, camera.Pitch, camera.Height)
            && (painted.Size == camera.Size || !isZoomUnchanged && camera.Size / painted.Size is >= MinScale and <= MaxScale)) return;
        painted.Resize(camera.Width, camera.Height);
        painted.Size = camera.Size;
        painted.Yaw = camera.Yaw;
        painted.Pitch = camera.Pitch;
        InvalidateAll();
    }

    State StateOf(int u, int v)
    {
        ref readonly var slot = ref slots[Wrap(u, columns), Wrap(v, rows)];
        return slot.U != u || slot.V != v ? State.Missing : slot.State;
    }

    bool PaintMissing(int firstU, int firstV, int lastU, int lastV)
    {
        var any = false;
        for (var v = firstV; v <= lastV; v++)
            for (var u = firstU; u <= lastU; u++)
            {
                var state = StateOf(u, v);
                if (state > State.Changed) continue;
                // Extends the area to a rectangle of blocks in the same state, so that they can be painted together. It must not cross the edge
                // of the cached image.
                var wide = 1;
                var high = 1;
                while (u + wide <= lastU && Wrap(u + wide, columns) > 0 && StateOf(u + wide, v) == state) wide++;
                while (v + high <= lastV && Wrap(v + high, rows) > 0 && IsRow(state, u, wide, v + high)) high++;
                for (var i = 0; i < wide; i++)
                    for (var j = 0; j < high; j++)
                    {
                        ref var slot = ref slots[Wrap(u + i, columns), Wrap(v + j, rows)];
                        var block = PixelRect.OfBlock(u + i, v + j);
                        slot = new Slot(u + i, v + j, State.Plain, state == State.Changed ? slot.UnrefinedArea.Union(changed.Intersect(block)) : block);
                    }

                var part = PixelRect.OfBlock(u, v).Union(PixelRect.OfBlock(u + wide - 1, v + high - 1));
                if (state == State.Changed) part = part.Intersect(changed);
                Begin(part);
                draw(GetView(part));
                any = true;
            }
        if (any) IsFinished = false;
        if (changed == PixelRect.Empty) return any;
        changed = PixelRect.Empty;
        // Forgets changed blocks outside the view. They are painted completely when they come into view.
        foreach (ref var slot in MemoryMarshal.CreateSpan(ref slots[0, 0], slots.Length))
            if (slot.State == State.Changed) slot = default;
        return any;
    }

    bool IsRow(State state, int u, int wide, int v)
    {
        for (var i = 0; i < wide; i++)
            if (StateOf(u + i, v) != state) return false;
        return true;
    }

    bool RefineOne(int firstU, int firstV, int lastU, int lastV)
    {
        for (var v = firstV; v <= lastV; v++)
            for (var u = firstU; u <= lastU; u++)
            {
                ref var slot = ref slots[Wrap(u, columns), Wrap(v, rows)];
                if (slot.State == State.Fine) continue;
                var part = slot.UnrefinedArea;
                slot = slot with { State = State.Fine, UnrefinedArea = PixelRect.Empty };
                scratch.Begin(0, 0, part.Width * Samples, part.Height * Samples, Background);
                draw(GetView(part));
                Begin(part);
                shrink.Use();
                shrink.Set("part", new Vector2(part.Width, part.Height) / Block);
                shrink.Set("colours", 1, scratch.Colours);
                shrink.Set("depths", 2, scratch.Depths);
                fullTarget.Draw();
                return true;
            }
        return false;
    }

    /// <summary>Clears a part of the cached image, which must not cross the image's edge, and directs drawing to it.</summary>
    void Begin(PixelRect part) =>
        cache.Begin(Wrap(part.Left, columns * Block), Wrap(part.Low, rows * Block), part.Width, part.Height, Background);

    View GetView(PixelRect part) => painted.GetView(part.Left, part.Low, part.Width, part.Height);

    static int BlockOf(float pixel) => (int)MathF.Floor(pixel / Block);
    static float Wrap(float value, int count) => value - MathF.Floor(value / count) * count;
    static int Wrap(int value, int count) => (value % count + count) % count;

    public void Dispose()
    {
        cache.Dispose();
        scratch.Dispose();
        grid.Dispose();
        plain.Dispose();
        clouded.Dispose();
        stretch.Dispose();
        leaves.Dispose();
        water.Dispose();
        shrink.Dispose();
        fullTarget.Dispose();
    }
}
