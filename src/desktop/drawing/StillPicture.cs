using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

using Content = Wendmoor.Desktop.Drawing.ScreenSquares.Content;

namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// Caches an image of the static scenery, with its depth, in square blocks. Each frame copies the image to the screen after painting any blocks
/// that are missing or out of date. If there are none, one block per frame is painted again with smoother edges. During a zoom, the existing
/// image is stretched. It is painted again when the zoom stops or has changed a lot.
/// </summary>
sealed class StillPicture : IDisposable
{
    public delegate void DrawStill(in View view);

    const int Block = 128, Samples = 4;

    /// <summary>Leaves that are up to this many pixels outside the screen can sway into view.</summary>
    const int Sway = 8;

    /// <summary>The largest and the smallest <see cref="scale"/> during a zoom.</summary>
    const float Finest = 1.25f, Coarsest = 0.8f;

    /// <summary>The state of a block. In a changed block, only the part within <see cref="changed"/> is out of date.</summary>
    enum State : byte { Missing, Changed, Plain, Fine }

    /// <summary>A rectangle in pixels of the view plane.</summary>
    readonly record struct Part(int Left, int Low, int Right, int High)
    {
        public static readonly Part Nothing = new(int.MaxValue, int.MaxValue, int.MinValue, int.MinValue);

        public static Part OfBlock(int u, int v) => new(u * Block, v * Block, (u + 1) * Block, (v + 1) * Block);

        public int Width => Right - Left;
        public int Height => High - Low;

        public Part Around(Part other) =>
            new(Math.Min(Left, other.Left), Math.Min(Low, other.Low), Math.Max(Right, other.Right), Math.Max(High, other.High));

        public Part Within(Part other) =>
            new(Math.Max(Left, other.Left), Math.Max(Low, other.Low), Math.Min(Right, other.Right), Math.Min(High, other.High));
    }

    /// <param name="Rough">The area of the block in which edges haven't been smoothed yet.</param>
    readonly record struct Slot(int U, int V, State State, Part Rough);

    readonly int columns, rows;
    readonly Slot[,] slots;
    readonly PictureTarget sheet, scratch = new(Block * Samples, Block * Samples);
    readonly ShaderProgram plain = new(Shaders.WholeTargetVertex, Shaders.StillFragment),
        clouded = new(Shaders.SquaresVertex, Shaders.CloudedFragment), stretch = new(Shaders.SquaresVertex, Shaders.StretchFragment),
        leaves = new(Shaders.SquaresVertex, Shaders.LeavesFragment), water = new(Shaders.SquaresVertex, Shaders.WaterFragment),
        shrink = new(Shaders.WholeTargetVertex, Shaders.ShrinkFragment);
    readonly ScreenSquares squares;
    readonly GpuMesh wholeTarget = GpuMesh.WholeTarget();
    readonly DrawStill draw;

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
    Part changed = Part.Nothing;

    bool hasChanged = true;

    /// <param name="draw">Draws the static scenery, as seen in the given view.</param>
    public StillPicture(int width, int height, DrawStill draw)
    {
        (Width, Height, this.draw) = (width, height, draw);
        // Adds one more block in each direction, because the screen seldom starts at the edge of a block.
        (columns, rows) = (BlockOf(width * Finest + 2 * Sway) + 2, BlockOf(height * Finest + 2 * Sway) + 2);
        slots = new Slot[columns, rows];
        sheet = new PictureTarget(columns * Block, rows * Block);
        squares = new ScreenSquares((int)(width * Finest), (int)(height * Finest));
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>Whether everything on the screen has been painted with smooth edges.</summary>
    public bool IsFinished { get; private set; }

    /// <summary>The colour of the background, which is visible where there is nothing else.</summary>
    public Colour Background { get; set; }

    public void ForgetAll()
    {
        Array.Clear(slots);
        IsFinished = false;
        hasChanged = true;
    }

    /// <summary>Marks the picture as out of date wherever any part of this box is visible.</summary>
    public void Forget(Bounds box)
    {
        var (u, v) = painted.PlaneAt(box.Centre);
        var half = box.Size / 2;
        var (reachU, reachV) =
            (Vector3.Dot(half, Vector3.Abs(painted.Right)) / painted.Pixel + 2, Vector3.Dot(half, Vector3.Abs(painted.Up)) / painted.Pixel + 2);
        foreach (ref var slot in MemoryMarshal.CreateSpan(ref slots[0, 0], slots.Length))
            if ((slot.U + 1) * Block > u - reachU && slot.U * Block < u + reachU && (slot.V + 1) * Block > v - reachV && slot.V * Block < v + reachV)
                slot = slot.State == State.Missing ? default : slot with { State = State.Changed };
        changed = changed.Around(new Part(
            (int)MathF.Floor(u - reachU), (int)MathF.Floor(v - reachV), (int)MathF.Ceiling(u + reachU), (int)MathF.Ceiling(v + reachV)));
        IsFinished = false;
        hasChanged = true;
    }

    /// <summary>Draws the static scenery to the window, with the current clouds and wind.</summary>
    public void Show(IsoCamera camera, StillWorld world, Vector4 weather)
    {
        Rlgl.EnableDepthTest();
        Rlgl.DisableColorBlend();
        Follow(camera);
        scale = camera.Pixel / painted.Pixel;
        var (left, low) = (camera.Corner.U * scale, camera.Corner.V * scale);
        corner = new Vector2(Wrap(left, columns * Block), Wrap(low, rows * Block));
        var (firstU, firstV) = (BlockOf(left - Sway), BlockOf(low - Sway));
        var (lastU, lastV) = (BlockOf(left + camera.Width * scale + Sway), BlockOf(low + camera.Height * scale + Sway));
        if (!PaintMissing(firstU, firstV, lastU, lastV)) IsFinished = scale == 1 && !RefineOne(firstU, firstV, lastU, lastV);
        squares.Follow(left, low, painted, world, hasChanged, weather);
        hasChanged = false;
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, camera.Width, camera.Height);
        Rlgl.DisableDepthTest();
        if (scale == 1)
        {
            // Copies the image to the whole screen first, although clouds, leaves and water are then painted over parts of it. This is faster
            // than copying the remaining parts one by one.
            plain.Use();
            plain.Set("colours", 1, sheet.Colours);
            PassCornerTo(plain);
            wholeTarget.Draw();
            Paint(Content.Clouded, Content.Clouded, clouded);
        }
        else Paint(Content.Still, Content.Clouded, stretch);
        Paint(Content.Leaves, Content.Leaves, leaves);
        Paint(Content.Water, Content.Water, water);
        Rlgl.EnableColorBlend();

        void Paint(Content first, Content last, ShaderProgram program)
        {
            if (!squares.Has(first, last)) return;
            program.Use();
            program.Set("colours", 1, sheet.Colours);
            PassCornerTo(program);
            program.Set("origin", new Vector2(left, low));
            var (start, size) = (squares.Start, 2 * ScreenSquares.Size / scale);
            program.Set("onScreen", new Vector4((start.X - left) / scale * 2 / camera.Width - 1,
                (start.Y - low) / scale * 2 / camera.Height - 1, size / camera.Width, size / camera.Height));
            program.Set("onPlane", new Vector4(start * painted.Pixel, ScreenSquares.Size * painted.Pixel, ScreenSquares.Size * painted.Pixel));
            program.Set("pixelsPerUnit", 1 / painted.Pixel);
            program.Set("weather", weather);
            squares.Draw(first, last);
        }
    }

    /// <summary>Passes the depths of the static scenery to a shader, so that the scenery can hide what the shader draws.</summary>
    public void PassDepthsTo(ShaderProgram program)
    {
        program.Set("standing", 2, sheet.Depths);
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
    void Follow(IsoCamera camera)
    {
        var rests = camera.Size == lastSize;
        lastSize = camera.Size;
        if ((painted.Yaw, painted.Pitch, painted.Height) == (camera.Yaw, camera.Pitch, camera.Height)
            && (painted.Size == camera.Size || !rests && camera.Size / painted.Size is >= Coarsest and <= Finest)) return;
        painted.Resize(camera.Width, camera.Height);
        (painted.Size, painted.Yaw, painted.Pitch) = (camera.Size, camera.Yaw, camera.Pitch);
        ForgetAll();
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
                // of the sheet.
                var (wide, high) = (1, 1);
                while (u + wide <= lastU && Wrap(u + wide, columns) > 0 && StateOf(u + wide, v) == state) wide++;
                while (v + high <= lastV && Wrap(v + high, rows) > 0 && IsRow(state, u, wide, v + high)) high++;
                for (var i = 0; i < wide; i++)
                    for (var j = 0; j < high; j++)
                    {
                        ref var slot = ref slots[Wrap(u + i, columns), Wrap(v + j, rows)];
                        var block = Part.OfBlock(u + i, v + j);
                        slot = new Slot(u + i, v + j, State.Plain, state == State.Changed ? slot.Rough.Around(changed.Within(block)) : block);
                    }

                var part = Part.OfBlock(u, v).Around(Part.OfBlock(u + wide - 1, v + high - 1));
                if (state == State.Changed) part = part.Within(changed);
                Begin(part);
                draw(Through(part));
                any = true;
            }
        if (any) IsFinished = false;
        if (changed == Part.Nothing) return any;
        changed = Part.Nothing;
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
                var part = slot.Rough;
                slot = slot with { State = State.Fine, Rough = Part.Nothing };
                scratch.Begin(0, 0, part.Width * Samples, part.Height * Samples, Background);
                draw(Through(part));
                Begin(part);
                shrink.Use();
                shrink.Set("part", new Vector2(part.Width, part.Height) / Block);
                shrink.Set("colours", 1, scratch.Colours);
                shrink.Set("depths", 2, scratch.Depths);
                wholeTarget.Draw();
                return true;
            }
        return false;
    }

    /// <summary>Clears a part of the sheet, which must not cross the sheet's edge, and directs drawing to it.</summary>
    void Begin(Part part) =>
        sheet.Begin(Wrap(part.Left, columns * Block), Wrap(part.Low, rows * Block), part.Width, part.Height, Background);

    View Through(Part part) => painted.Window(part.Left, part.Low, part.Width, part.Height);

    static int BlockOf(float pixel) => (int)MathF.Floor(pixel / Block);
    static float Wrap(float value, int count) => value - MathF.Floor(value / count) * count;
    static int Wrap(int value, int count) => (value % count + count) % count;

    public void Dispose()
    {
        sheet.Dispose();
        scratch.Dispose();
        squares.Dispose();
        plain.Dispose();
        clouded.Dispose();
        stretch.Dispose();
        leaves.Dispose();
        water.Dispose();
        shrink.Dispose();
        wholeTarget.Dispose();
    }
}
