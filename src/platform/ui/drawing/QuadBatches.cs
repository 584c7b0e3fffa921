using System.Numerics;
using System.Runtime.InteropServices;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// Combines the quads of a screen into a few draw calls without changing the result. A quad usually joins an earlier batch of its kind, unless it
/// overlaps something that is drawn in between. To check this quickly, the screen is divided into 64 by 64 cells, and exact areas are only
/// compared if the quad shares a cell with a batch.
/// </summary>
public sealed class QuadBatches
{
    const int GridSize = 64;

    sealed class Batch
    {
        public QuadKind Kind;
        public int OffscreenPass;
        public readonly List<Quad> Quads = [];
        public readonly ulong[] OccupiedCells = new ulong[GridSize];
        public readonly List<Vector4> Areas = [];
    }

    readonly List<Batch> batches = [];
    Vector2 cellSize = Vector2.One;

    /// <summary>The number of draw calls.</summary>
    public int Count { get; private set; }

    public ReadOnlySpan<Quad> GetQuads(int index) => CollectionsMarshal.AsSpan(batches[index].Quads);

    /// <summary>Returns the area that each quad of a batch may touch: left, top, right and bottom in pixels.</summary>
    public ReadOnlySpan<Vector4> GetAreas(int index) => CollectionsMarshal.AsSpan(batches[index].Areas);

    public QuadKind GetKind(int index) => batches[index].Kind;

    /// <summary>
    /// Whether this batch is drawn into an offscreen texture, which is drawn onto the screen by the next quad of kind
    /// <see cref="QuadKind.Offscreen"/>.
    /// </summary>
    public bool IsDrawnOffscreen(int index) => batches[index].OffscreenPass > 0;

    int offscreenPassCount;

    internal bool IsOffscreen { get; private set; }

    internal void BeginOffscreen()
    {
        IsOffscreen = true;
        offscreenPassCount++;
    }

    /// <returns>The used area of the offscreen texture, in whole pixels; null if nothing was drawn into it.</returns>
    internal Vector4? EndOffscreen()
    {
        IsOffscreen = false;
        var bounds = new Vector4(float.MaxValue, float.MaxValue, float.MinValue, float.MinValue);
        for (var i = 0; i < Count; i++)
            if (batches[i].OffscreenPass == offscreenPassCount)
                foreach (var area in GetAreas(i))
                {
                    bounds = new(MathF.Min(bounds.X, area.X), MathF.Min(bounds.Y, area.Y), MathF.Max(bounds.Z, area.Z), MathF.Max(bounds.W, area.W));
                }
        return bounds.X < bounds.Z ? new(MathF.Floor(bounds.X), MathF.Floor(bounds.Y), MathF.Ceiling(bounds.Z), MathF.Ceiling(bounds.W)) : null;
    }

    public int QuadCount { get; private set; }

    /// <summary>Fills the list with rectangles that together cover everything drawn. Each contains left, top, right and bottom in whole pixels.</summary>
    public void FindCoveredStrips(List<Vector4> strips)
    {
        strips.Clear();
        for (int row = 0, end; row < GridSize; row = end)
        {
            var occupied = GetOccupiedCells(row);
            for (end = row + 1; end < GridSize && GetOccupiedCells(end) == occupied;) end++;
            while (occupied != 0)
            {
                var left = BitOperations.TrailingZeroCount(occupied);
                var right = left + BitOperations.TrailingZeroCount(~(occupied >> left));
                strips.Add(new Vector4(RoundToPixel(left * cellSize.X), RoundToPixel(row * cellSize.Y), RoundToPixel(right * cellSize.X),
                    RoundToPixel(end * cellSize.Y)));
                occupied = right < GridSize ? occupied >> right << right : 0;
            }
        }
    }

    /// <summary>Returns the first pixel whose centre is at or beyond the position.</summary>
    static float RoundToPixel(float at) => MathF.Ceiling(at - 0.5f);

    ulong GetOccupiedCells(int row)
    {
        var occupied = 0UL;
        for (var i = 0; i < Count; i++) occupied |= batches[i].OccupiedCells[row];
        return occupied;
    }

    internal void Clear(int width, int height)
    {
        for (var i = 0; i < Count; i++)
        {
            batches[i].Quads.Clear();
            batches[i].Areas.Clear();
            Array.Clear(batches[i].OccupiedCells);
        }
        Count = 0;
        QuadCount = 0;
        offscreenPassCount = 0;
        cellSize = new Vector2(width, height) / GridSize;
    }

    internal void Add(in Quad quad)
    {
        var blur = quad.Kind == (float)QuadKind.Box ? quad.Softness : 0;
        var halfExtent = Vector2.Abs(quad.AxisX) * (quad.HalfSize.X + blur) + Vector2.Abs(quad.AxisY) * (quad.HalfSize.Y + blur) + Vector2.One;
        var from = Vector2.Max(quad.Centre - halfExtent, new Vector2(quad.Clip.X, quad.Clip.Y));
        var to = Vector2.Min(quad.Centre + halfExtent, new Vector2(quad.Clip.Z, quad.Clip.W));
        if (from.X >= to.X || from.Y >= to.Y) return;
        int left = GetCell(from.X / cellSize.X), right = GetCell(to.X / cellSize.X), top = GetCell(from.Y / cellSize.Y), bottom = GetCell(to.Y / cellSize.Y);
        var columns = (ulong.MaxValue << left) & (ulong.MaxValue >> (GridSize - 1 - right));

        var kind = (QuadKind)quad.Kind;
        var offscreenPass = IsOffscreen ? offscreenPassCount : 0;
        var target = -1;
        // A quad of kind Offscreen can't join an earlier batch, because the offscreen texture must be drawn onto the screen before it is used again.
        for (var i = Count - 1; i >= 0 && kind != QuadKind.Offscreen; i--)
        {
            if (batches[i].Kind == kind && batches[i].OffscreenPass == offscreenPass) target = i;
            if (SharesCell(batches[i], columns, top, bottom) && Overlaps(batches[i], from, to)) break;
        }
        if (target < 0)
        {
            if (Count == batches.Count) batches.Add(new Batch());
            target = Count++;
            batches[target].Kind = kind;
            batches[target].OffscreenPass = offscreenPass;
        }
        batches[target].Quads.Add(quad);
        batches[target].Areas.Add(new Vector4(from, to.X, to.Y));
        for (var row = top; row <= bottom; row++) batches[target].OccupiedCells[row] |= columns;
        QuadCount++;
    }

    static int GetCell(float at) => Math.Clamp((int)at, 0, GridSize - 1);

    // A quad usually overlaps something that was drawn just before it, so the latest areas are checked first.
    static bool Overlaps(Batch batch, Vector2 from, Vector2 to)
    {
        var areas = CollectionsMarshal.AsSpan(batch.Areas);
        for (var i = areas.Length - 1; i >= 0; i--)
            if (areas[i].X < to.X && areas[i].Y < to.Y && areas[i].Z > from.X && areas[i].W > from.Y) return true;
        return false;
    }

    static bool SharesCell(Batch batch, ulong columns, int top, int bottom)
    {
        for (var row = top; row <= bottom; row++)
            if ((batch.OccupiedCells[row] & columns) != 0) return true;
        return false;
    }
}
