using System.Numerics;
using System.Runtime.InteropServices;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// Combines the quads of a screen into a few draw calls without changing the result. A quad joins an earlier batch of its kind unless it overlaps
/// something that is drawn in between. To check this quickly, the screen is divided into 64 by 64 fields, and exact areas are only compared if
/// two quads share a field.
/// </summary>
public sealed class QuadBatches
{
    const int Fields = 64;

    sealed class Batch
    {
        public QuadKind Kind;
        public int Apart;
        public readonly List<Quad> Quads = [];
        public readonly ulong[] Taken = new ulong[Fields];
        public readonly List<Vector4> Areas = [];
    }

    readonly List<Batch> batches = [];
    Vector2 field = Vector2.One;

    /// <summary>The number of draw calls.</summary>
    public int Count { get; private set; }

    public ReadOnlySpan<Quad> Quads(int index) => CollectionsMarshal.AsSpan(batches[index].Quads);

    /// <summary>Returns the area that each quad of a batch may touch: left, top, right and bottom in pixels.</summary>
    public ReadOnlySpan<Vector4> Areas(int index) => CollectionsMarshal.AsSpan(batches[index].Areas);

    public QuadKind Kind(int index) => batches[index].Kind;

    /// <summary>
    /// Whether this batch is drawn into an offscreen texture, which is drawn onto the screen by the next quad of kind
    /// <see cref="QuadKind.Apart"/>.
    /// </summary>
    public bool IsDrawnApart(int index) => batches[index].Apart > 0;

    int sheets;

    internal bool IsApart { get; private set; }

    internal void BeginApart() => (IsApart, sheets) = (true, sheets + 1);

    /// <returns>The used area of the offscreen texture, in whole pixels; null if nothing was drawn into it.</returns>
    internal Vector4? EndApart()
    {
        IsApart = false;
        var around = new Vector4(float.MaxValue, float.MaxValue, float.MinValue, float.MinValue);
        for (var i = 0; i < Count; i++)
            if (batches[i].Apart == sheets)
                foreach (var area in Areas(i))
                {
                    around = new(MathF.Min(around.X, area.X), MathF.Min(around.Y, area.Y), MathF.Max(around.Z, area.Z), MathF.Max(around.W, area.W));
                }
        return around.X < around.Z ? new(MathF.Floor(around.X), MathF.Floor(around.Y), MathF.Ceiling(around.Z), MathF.Ceiling(around.W)) : null;
    }

    /// <summary>The number of quads in all batches.</summary>
    public int Total { get; private set; }

    /// <summary>Fills the list with rectangles that together cover everything drawn. Each contains left, top, right and bottom in whole pixels.</summary>
    public void FindTaken(List<Vector4> strips)
    {
        strips.Clear();
        for (int row = 0, end; row < Fields; row = end)
        {
            var taken = TakenIn(row);
            for (end = row + 1; end < Fields && TakenIn(end) == taken;) end++;
            while (taken != 0)
            {
                var left = BitOperations.TrailingZeroCount(taken);
                var right = left + BitOperations.TrailingZeroCount(~(taken >> left));
                strips.Add(new Vector4(Pixel(left * field.X), Pixel(row * field.Y), Pixel(right * field.X), Pixel(end * field.Y)));
                taken = right < Fields ? taken >> right << right : 0;
            }
        }
    }

    /// <summary>Returns the first pixel whose centre is at or beyond the position.</summary>
    static float Pixel(float at) => MathF.Ceiling(at - 0.5f);

    ulong TakenIn(int row)
    {
        var taken = 0UL;
        for (var i = 0; i < Count; i++) taken |= batches[i].Taken[row];
        return taken;
    }

    internal void Clear(int width, int height)
    {
        for (var i = 0; i < Count; i++)
        {
            batches[i].Quads.Clear();
            batches[i].Areas.Clear();
            Array.Clear(batches[i].Taken);
        }
        (Count, Total, sheets) = (0, 0, 0);
        field = new Vector2(width, height) / Fields;
    }

    internal void Add(in Quad quad)
    {
        var soft = quad.Kind == (float)QuadKind.Box ? quad.Softness : 0;
        var reach = Vector2.Abs(quad.AxisX) * (quad.Half.X + soft) + Vector2.Abs(quad.AxisY) * (quad.Half.Y + soft) + Vector2.One;
        var from = Vector2.Max(quad.Centre - reach, new Vector2(quad.Clip.X, quad.Clip.Y));
        var to = Vector2.Min(quad.Centre + reach, new Vector2(quad.Clip.Z, quad.Clip.W));
        if (from.X >= to.X || from.Y >= to.Y) return;
        int left = Field(from.X / field.X), right = Field(to.X / field.X), top = Field(from.Y / field.Y), bottom = Field(to.Y / field.Y);
        var columns = (ulong.MaxValue << left) & (ulong.MaxValue >> (Fields - 1 - right));

        var (kind, apart) = ((QuadKind)quad.Kind, IsApart ? sheets : 0);
        var home = -1;
        // A quad of kind Apart can't join an earlier batch, because the offscreen texture must be drawn onto the screen before it is used again.
        for (var i = Count - 1; i >= 0 && kind != QuadKind.Apart; i--)
        {
            if (batches[i].Kind == kind && batches[i].Apart == apart) home = i;
            if (SharesField(batches[i], columns, top, bottom) && Meets(batches[i], from, to)) break;
        }
        if (home < 0)
        {
            if (Count == batches.Count) batches.Add(new Batch());
            home = Count++;
            (batches[home].Kind, batches[home].Apart) = (kind, apart);
        }
        batches[home].Quads.Add(quad);
        batches[home].Areas.Add(new Vector4(from, to.X, to.Y));
        for (var row = top; row <= bottom; row++) batches[home].Taken[row] |= columns;
        Total++;
    }

    static int Field(float at) => Math.Clamp((int)at, 0, Fields - 1);

    // A quad usually overlaps something that was drawn just before it, so the latest areas are checked first.
    static bool Meets(Batch batch, Vector2 from, Vector2 to)
    {
        var areas = CollectionsMarshal.AsSpan(batch.Areas);
        for (var i = areas.Length - 1; i >= 0; i--)
            if (areas[i].X < to.X && areas[i].Y < to.Y && areas[i].Z > from.X && areas[i].W > from.Y) return true;
        return false;
    }

    static bool SharesField(Batch batch, ulong columns, int top, int bottom)
    {
        for (var row = top; row <= bottom; row++)
            if ((batch.Taken[row] & columns) != 0) return true;
        return false;
    }
}
