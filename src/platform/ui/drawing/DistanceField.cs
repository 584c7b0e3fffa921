using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// A small greyscale picture that stores how far each pixel is from the edge of a shape: 128 is on the edge, and higher values are inside. The
/// shape can be drawn from it at any size, with sharp edges, outlines and soft shadows.
/// </summary>
public sealed record DistanceField(byte[] Pixels, int Width, int Height, Rect Area)
{
    /// <param name="scale">Pixels per unit of the outline.</param>
    /// <param name="range">The distance from the edge, in pixels, beyond which the values no longer change.</param>
    public static DistanceField Create(Outline outline, float scale, int range)
    {
        var edges = GetVisibleEdges(outline);
        if (edges.Count == 0) return new DistanceField([], 0, 0, default);

        var min = new Vector2(float.MaxValue);
        var max = new Vector2(float.MinValue);
        foreach (var (a, b) in edges)
        {
            min = Vector2.Min(min, Vector2.Min(a, b));
            max = Vector2.Max(max, Vector2.Max(a, b));
        }
        min = min * scale - new Vector2(range + 1);
        int width = (int)MathF.Ceiling(max.X * scale - min.X) + range + 1;
        int height = (int)MathF.Ceiling(max.Y * scale - min.Y) + range + 1;

        var squaredDistances = new float[width * height];
        Array.Fill(squaredDistances, range * range);
        var crossings = new List<(float X, int Turn)>[height];
        for (int y = 0; y < height; y++) crossings[y] = [];

        foreach (var (from, to) in edges)
        {
            Vector2 a = from * scale - min, b = to * scale - min;
            UpdateSquaredDistances(squaredDistances, width, height, a, b, range);
            MarkCrossings(crossings, a, b);
        }

        var pixels = new byte[width * height];
        for (int y = 0; y < height; y++)
        {
            var row = crossings[y];
            row.Sort((p, q) => p.X.CompareTo(q.X));
            int next = 0, winding = 0;
            for (int x = 0; x < width; x++)
            {
                while (next < row.Count && row[next].X <= x + 0.5f) winding += row[next++].Turn;
                float distance = MathF.Sqrt(squaredDistances[y * width + x]) / range;
                pixels[y * width + x] = (byte)Math.Clamp(128 + (winding != 0 ? 127 : -127) * distance, 0, 255);
            }
        }
        return new DistanceField(pixels, width, height, new Rect(min.X / scale, min.Y / scale, width / scale, height / scale));
    }

    /// <summary>Returns all edges except those inside the shape, where contours overlap, because they would appear as cracks.</summary>
    static List<(Vector2 A, Vector2 B)> GetVisibleEdges(Outline outline)
    {
        var all = new List<(Vector2 A, Vector2 B)>();
        foreach (var contour in outline.Contours)
            for (int i = 0; i < contour.Count; i++)
                if (contour[i] != contour[(i + 1) % contour.Count]) all.Add((contour[i], contour[(i + 1) % contour.Count]));
        if (outline.Contours.Count < 2) return all;

        return all.FindAll(edge =>
        {
            var along = edge.B - edge.A;
            var sideOffset = new Vector2(-along.Y, along.X) * 0.001f;
            var middle = (edge.A + edge.B) / 2;
            return GetWindingNumber(all, middle + sideOffset) == 0 || GetWindingNumber(all, middle - sideOffset) == 0;
        });
    }

    static int GetWindingNumber(List<(Vector2 A, Vector2 B)> edges, Vector2 p)
    {
        int winding = 0;
        foreach (var (a, b) in edges)
        {
            if (a.Y <= p.Y == b.Y <= p.Y) continue;
            if (a.X + (p.Y - a.Y) / (b.Y - a.Y) * (b.X - a.X) <= p.X) winding += b.Y > a.Y ? 1 : -1;
        }
        return winding;
    }

    static void UpdateSquaredDistances(float[] squaredDistances, int width, int height, Vector2 a, Vector2 b, int range)
    {
        int left = Math.Max(0, (int)(MathF.Min(a.X, b.X) - range)), right = Math.Min(width - 1, (int)(MathF.Max(a.X, b.X) + range));
        int top = Math.Max(0, (int)(MathF.Min(a.Y, b.Y) - range)), bottom = Math.Min(height - 1, (int)(MathF.Max(a.Y, b.Y) + range));
        var along = b - a;
        float perLength = 1 / along.LengthSquared();
        for (int y = top; y <= bottom; y++)
            for (int x = left; x <= right; x++)
            {
                var p = new Vector2(x + 0.5f, y + 0.5f) - a;
                float distance = (p - along * Math.Clamp(Vector2.Dot(p, along) * perLength, 0, 1)).LengthSquared();
                ref float smallestSquaredDistance = ref squaredDistances[y * width + x];
                if (distance < smallestSquaredDistance) smallestSquaredDistance = distance;
            }
    }

    static void MarkCrossings(List<(float X, int Turn)>[] rows, Vector2 a, Vector2 b)
    {
        if (a.Y == b.Y) return;
        int turn = b.Y > a.Y ? 1 : -1;
        var (upperEnd, lowerEnd) = turn > 0 ? (a, b) : (b, a);
        for (int y = (int)MathF.Ceiling(upperEnd.Y - 0.5f); y + 0.5f < lowerEnd.Y; y++)
            rows[y].Add((upperEnd.X + (y + 0.5f - upperEnd.Y) / (lowerEnd.Y - upperEnd.Y) * (lowerEnd.X - upperEnd.X), turn));
    }
}
