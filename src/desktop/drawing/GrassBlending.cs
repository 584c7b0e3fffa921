using System.Numerics;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// Makes tiles of grass look like one meadow. Similar colours blend into one another, and grass grows over the edges of paths, streets and sand.
/// </summary>
static class GrassBlending
{
    /// <summary>
    /// Neighbouring tiles of grass are blended if their red values differ by no more than this. The two colours of plots for sale differ by more.
    /// </summary>
    const int MaxColourDifference = 12;

    /// <summary>The height of the overgrowth, which is above the ground but below anything on it.</summary>
    const float OvergrowthHeight = 0.005f;

    /// <summary>How far the grass grows beyond the edge of a tile, at equal intervals along this edge.</summary>
    static readonly float[] grassLengths = [0.04f, 0.13f, 0.07f, 0.02f, 0.16f, 0.10f, 0.04f];

    /// <summary>Returns the colour for a corner of a tile of grass, which is the average of all similar tiles that meet there.</summary>
    public static Colour GetCornerColour(Ground ground, int x, int z, int directionX, int directionZ)
    {
        var ownColour = ground[x, z];
        int red = ownColour.R, green = ownColour.G, blue = ownColour.B, count = 1;
        foreach (var (i, j) in (ReadOnlySpan<(int, int)>)[(directionX, 0), (0, directionZ), (directionX, directionZ)])
        {
            var neighbourColour = ground[x + i, z + j];
            if (neighbourColour.A != ownColour.A || Math.Abs(neighbourColour.R - ownColour.R) > MaxColourDifference) continue;
            red = red + neighbourColour.R;
            green = green + neighbourColour.G;
            blue = blue + neighbourColour.B;
            count = count + 1;
        }
        return new Colour((byte)(red / count), (byte)(green / count), (byte)(blue / count), ownColour.A);
    }

    public static void AddOvergrowth(Ground ground, int x, int z, SceneryCell.BuildBuffers buffers)
    {
        foreach (var (toX, toZ) in (ReadOnlySpan<(int, int)>)[(1, 0), (0, 1), (-1, 0), (0, -1)])
        {
            if (Ground.GetMaterial(ground[x + toX, z + toZ]) is not (GroundMaterial.Slabs or GroundMaterial.Rough)) continue;
            var outward = new Vector3(toX, 0, toZ);
            var along = new Vector3(-toZ, 0, toX);
            var colour = ground[x, z];
            var first = buffers.Vertices.Count;
            var last = grassLengths.Length - 1;
            for (var i = 0; i <= last; i++)
            {
                var at = new Vector3(x, OvergrowthHeight, z) + outward * 0.5f + along * ((float)i / last - 0.5f);
                // Neighbouring tiles start at different indices of the array, so that their edges differ. The value at the corners is always the
                // same, so that the edges meet.
                var length = i == 0 || i == last ? grassLengths[0] : grassLengths[(i + Math.Abs(x * 3 + z * 7)) % last + 1];
                buffers.Vertices.Add(new Vertex(at, Vector3.UnitY, colour));
                buffers.Vertices.Add(new Vertex(at + outward * length, Vector3.UnitY, colour));
                if (i == 0) continue;
                var vertex = first + 2 * i;
                foreach (var index in (ReadOnlySpan<int>)[vertex - 2, vertex - 1, vertex + 1, vertex - 2, vertex + 1,
                    vertex]) buffers.VisibleIndices.Add((ushort)index);
            }
        }
    }
}
