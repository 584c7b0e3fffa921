using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Desktop;

/// <summary>Determines in which part of the window the interface has changed, by comparing its quads with the previous ones.</summary>
sealed class ScreenChanges
{
    readonly List<(QuadKind Kind, int Count)> batches = [];
    readonly List<Quad> quads = [];
    readonly List<Vector4> areas = [];

    /// <returns>The left, top, right and bottom edge of the changed part, in pixels. If nothing has changed, left is greater than right.</returns>
    public Vector4 FindChangedArea(QuadBatches current, Vector4 window)
    {
        var changed = HasSameBatches(current) ? FindDifferences(current) : window;
        StoreQuads(current);
        return Vector4.Clamp(changed, new Vector4(window.X, window.Y, window.X, window.Y), new Vector4(window.Z, window.W, window.Z, window.W));
    }

    public static Vector4 Empty => new(float.MaxValue, float.MaxValue, float.MinValue, float.MinValue);

    public static Vector4 Union(Vector4 one, Vector4 other) =>
        new(MathF.Min(one.X, other.X), MathF.Min(one.Y, other.Y), MathF.Max(one.Z, other.Z), MathF.Max(one.W, other.W));

    bool HasSameBatches(QuadBatches current)
    {
        if (current.Count != batches.Count) return false;
        for (var i = 0; i < current.Count; i++)
            if (current.GetKind(i) != batches[i].Kind) return false;
        return true;
    }

    /// <summary>
    /// Returns a rectangle that contains all the changes. Each batch is compared from both ends, so that a single added or removed quad doesn't
    /// make all the quads after it count as changed.
    /// </summary>
    Vector4 FindDifferences(QuadBatches current)
    {
        var changed = Empty;
        for (int i = 0, from = 0; i < current.Count; from += batches[i++].Count)
        {
            var oldQuads = CollectionsMarshal.AsSpan(quads).Slice(from, batches[i].Count);
            var newQuads = current.GetQuads(i);
            var unchangedAtStart = MemoryMarshal.AsBytes(oldQuads).CommonPrefixLength(MemoryMarshal.AsBytes(newQuads)) / Unsafe.SizeOf<Quad>();
            var unchangedAtEnd = 0;
            while (unchangedAtEnd < Math.Min(oldQuads.Length, newQuads.Length) - unchangedAtStart
                && IsSame(oldQuads[^(unchangedAtEnd + 1)], newQuads[^(unchangedAtEnd + 1)])) unchangedAtEnd++;
            foreach (var area in CollectionsMarshal.AsSpan(areas).Slice(from + unchangedAtStart, oldQuads.Length - unchangedAtStart - unchangedAtEnd)) changed =
                Union(changed, area);
            foreach (var area in current.GetAreas(i)[unchangedAtStart..^unchangedAtEnd]) changed = Union(changed, area);
        }
        return changed;
    }

    static bool IsSame(in Quad one, in Quad other) =>
        MemoryMarshal.AsBytes(new ReadOnlySpan<Quad>(in one)).SequenceEqual(MemoryMarshal.AsBytes(new ReadOnlySpan<Quad>(in other)));

    void StoreQuads(QuadBatches current)
    {
        batches.Clear();
        quads.Clear();
        areas.Clear();
        for (var i = 0; i < current.Count; i++)
        {
            batches.Add((current.GetKind(i), current.GetQuads(i).Length));
            quads.AddRange(current.GetQuads(i));
            areas.AddRange(current.GetAreas(i));
        }
    }
}
