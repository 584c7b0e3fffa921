using System.Numerics;
using System.Runtime.InteropServices;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Art;

/// <summary>
/// A model made of shapes that blend smoothly into each other, such as a hand and its fingers. It is stored as a grid of distances to the
/// surface. It has no back, because only its front is ever visible.
/// </summary>
sealed class Clay
{
    static readonly Colour Backlight = Palette.Hex(0xFFF4E6);

    readonly Vector3 corner;
    readonly float grain, hollow, far;
    readonly int wide, high, deep;
    readonly float[] field;
    readonly List<(Vector3 Min, Vector3 Max, float Soft, Func<Vector3, float> Distance)> added = [];
    readonly List<(Vector3 At, Vector3 Reach, Colour Colour, float Much)> hues = [];

    /// <param name="grain">The size of a cell in the grid. If the builder's fineness is above 1, the cells are smaller.</param>
    /// <param name="hollow">Determines how far the shadows in hollows reach. See <see cref="Shade"/>.</param>
    public Clay(ShapeBuilder m, Vector3 min, Vector3 max, float grain, float hollow = 0.030f)
    {
        (corner, this.grain, this.hollow) = (min, grain / m.Fineness, hollow);
        far = hollow + this.grain;
        (wide, high, deep) = ((int)((max.X - min.X) / this.grain) + 2, (int)((max.Y - min.Y) / this.grain) + 2, (int)((max.Z - min.Z) / this.grain) + 2);
        field = new float[wide * high * deep];
        Array.Fill(field, far);
    }

    /// <summary>The colour of the whole body before parts of it are tinted.</summary>
    public Colour Colour { get; init; } = Palette.White;

    /// <summary>The smallest radius that a thin shape can have. If it were any thinner, there would be gaps in the model.</summary>
    public float Finest => grain * grain * 55;

    /// <summary>The colour of everything below a certain height, such as trousers below a belt.</summary>
    public (float Height, Colour Colour) Lower { get; set; } = (float.MinValue, default);

    /// <summary>The shadow in hollows. The colour of the surface is multiplied by it.</summary>
    public Colour Shade { get; init; } = Palette.Hex(0xB9BFD6);

    /// <param name="soft">The width of the smooth transition to the existing shapes. If it is negative, the new shape is cut out of them.</param>
    public void Add(Vector3 min, Vector3 max, float soft, Func<Vector3, float> distance) => added.Add((min, max, soft, distance));

    /// <summary>
    /// Writes all shapes that have been added so far to the grid. Its layers don't depend on each other, so they are calculated in parallel.
    /// </summary>
    void Knead()
    {
        if (added.Count == 0) return;
        Parallel.For(0, deep, k =>
        {
            foreach (var piece in CollectionsMarshal.AsSpan(added)) Add(piece.Min, piece.Max, piece.Soft, piece.Distance, k);
        });
        added.Clear();
    }

    /// <summary>Adds the part of a shape that is in the given layer.</summary>
    void Add(Vector3 min, Vector3 max, float soft, Func<Vector3, float> distance, int k)
    {
        var margin = MathF.Max(far, MathF.Abs(soft));
        var (from, to) = ((min - new Vector3(margin) - corner) / grain, (max + new Vector3(margin) - corner) / grain);
        if (k < (int)from.Z || k > (int)to.Z + 1) return;
        for (var j = Math.Max(0, (int)from.Y); j < Math.Min(high, (int)to.Y + 2); j++)
        {
            var row = field.AsSpan((k * high + j) * wide, wide)[..Math.Clamp((int)to.X + 2, 0, wide)];
            for (var i = Math.Max(0, (int)from.X); i < row.Length; i++)
            {
                var away = distance(corner + new Vector3(i, j, k) * grain);
                row[i] = soft < 0 ? -Flow(-row[i], away, -soft) : Flow(row[i], away, soft);
                // Skips cells that are far from the surface. Outside the shape, they don't change. Inside it, they all get the same value.
                var alike = Math.Min((int)((MathF.Abs(away) - MathF.Abs(soft) - (away > 0 ? far : grain * 4)) * 0.7f / grain), row.Length - i - 1);
                if (alike <= 0) continue;
                if (away < 0) row.Slice(i + 1, alike).Fill(soft < 0 ? far : -far);
                i += alike;
            }
        }
    }

    static float Flow(float a, float b, float soft)
    {
        var near = MathF.Max(0, soft - MathF.Abs(a - b));
        return MathF.Min(a, b) - (soft > 0 ? near * near / (4 * soft) : 0);
    }

    public void Limb(Vector3 from, Vector3 to, float thick, float thin, float soft)
    {
        if (thin < Finest && thick > Finest) to = Vector3.Lerp(from, to, (thick - Finest) / (thick - thin));
        (thick, thin) = (MathF.Max(thick, Finest), MathF.Max(thin, Finest));
        var (way, size) = (to - from, new Vector3(MathF.Max(thick, thin)));
        var length = way.LengthSquared();
        Add(Vector3.Min(from, to) - size, Vector3.Max(from, to) + size, soft, at =>
        {
            var along = Math.Clamp(Vector3.Dot(at - from, way) / length, 0, 1);
            return Vector3.Distance(at, from + way * along) - float.Lerp(thick, thin, along);
        });
    }

    /// <summary>Adds a limb through several joints, each with its own thickness.</summary>
    public void Chain(float soft, params ReadOnlySpan<(float X, float Y, float Z, float Thick)> joints)
    {
        for (var i = 1; i < joints.Length; i++)
        {
            var (a, b) = (joints[i - 1], joints[i]);
            Limb(new(a.X, a.Y, a.Z), new(b.X, b.Y, b.Z), a.Thick, b.Thick, soft);
        }
    }

    public void Egg(Vector3 middle, Vector3 half, float soft) => Add(middle - half, middle + half, soft, at =>
    {
        var away = at - middle;
        var (to, slope) = ((away / half).Length(), (away / (half * half)).Length());
        return slope < 1e-5f ? -MathF.Min(half.X, half.Z) : to * (to - 1) / slope;
    });

    /// <summary>Adds a trunk or another upright shape whose cross-sections are oval. The rows describe them from bottom to top.</summary>
    /// <param name="pleats">The number of folds around the shape. They are deepest at the sides and at the bottom.</param>
    public void Trunk(float soft, int pleats, params (float Y, float Wide, float Deep, float Z)[] rows)
    {
        var widest = rows.Max(static row => MathF.Max(row.Wide, row.Deep)) * 1.1f;
        // For each height: half the shape's width (X), half its depth (Y), the position of its centre (Z), and how steep its side is (W).
        var layers = new Vector4[high];
        for (var j = 0; j < high; j++)
        {
            var (y, i) = (corner.Y + j * grain, 0);
            while (i < rows.Length - 2 && y > rows[i + 1].Y) i++;
            var at = Along(rows, i, Math.Clamp((y - rows[i].Y) / (rows[i + 1].Y - rows[i].Y), 0, 1));
            layers[j] = new(at.Y, at.Z, at.W, 1);
            if (j > 0) layers[j].W = grain / new Vector2(grain, at.Y - layers[j - 1].X).Length();
        }
        Add(new(-widest, rows[0].Y, -widest * 1.2f), new(widest, rows[^1].Y, widest), soft, at =>
        {
            var layer = layers[(int)((at.Y - corner.Y) / grain + 0.5f)];
            var (half, away) = (new Vector2(layer.X, layer.Y), new Vector2(at.X, at.Z - layer.Z));
            // Most points are so far from the surface that an approximate distance is enough.
            var (besideX, besideZ) = (MathF.Abs(away.X) / half.X, MathF.Abs(away.Y) / half.Y);
            if (besideX + besideZ < 0.7f) return MathF.Max(-far, MathF.Max(rows[0].Y - at.Y, at.Y - rows[^1].Y));
            if ((besideX - 1) * half.X > far * 1.3f || (besideZ - 1) * half.Y > far * 1.3f) return far;
            if (pleats > 0)
            {
                var drop = Math.Clamp((rows[^1].Y - at.Y) / (rows[^1].Y - rows[0].Y), 0, 1);
                half *= 1 + 0.085f * drop * besideX * MathF.Sin(MathF.Atan2(away.X / half.X, -away.Y / half.Y) * pleats);
            }
            var (to, slope) = ((away / half).Length(), (away / (half * half)).Length());
            var aside = slope < 1e-5f ? -half.Y : layer.W * to * (to - 1) / slope;
            return MathF.Max(aside, MathF.Max(rows[0].Y - at.Y, at.Y - rows[^1].Y));
        });
    }

    /// <summary>Returns a point between a joint and the next one, on a smooth curve through all joints.</summary>
    public static Vector4 Along(ReadOnlySpan<(float X, float Y, float Z, float W)> joints, int joint, float t)
    {
        static Vector4 At(ReadOnlySpan<(float X, float Y, float Z, float W)> all, int i)
        {
            var (x, y, z, w) = all[Math.Clamp(i, 0, all.Length - 1)];
            return new(x, y, z, w);
        }
        var (a, b, c, d) = (At(joints, joint - 1), At(joints, joint), At(joints, joint + 1), At(joints, joint + 2));
        return 0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);
    }

    /// <summary>Cuts a furrow into the front of the body, along the given points.</summary>
    public void Crease(float deep, params ReadOnlySpan<Vector2> way)
    {
        for (var i = 1; i < way.Length; i++)
            Limb(new(way[i - 1], Front(way[i - 1].X, way[i - 1].Y)), new(way[i], Front(way[i].X, way[i].Y)), deep, deep * 0.4f, -deep * 2);
    }

    /// <summary>Tints part of the surface. The tint is strongest in the middle.</summary>
    public void Blush(Vector3 at, Vector3 reach, Colour colour, float much) => hues.Add((at, reach, colour, much));

    public void Blush(float x, float y, float reach, Colour colour, float much) => Blush(new(x, y, Front(x, y)), new(reach), colour, much);

    /// <summary>Returns the distance from a point to the surface. It is below 0 inside the body.</summary>
    float At(Vector3 point)
    {
        var at = Vector3.Clamp((point - corner) / grain, Vector3.Zero, new(wide - 1.001f, high - 1.001f, deep - 1.001f));
        var (i, j, k) = ((int)at.X, (int)at.Y, (int)at.Z);
        var (u, v, w) = (at.X - i, at.Y - j, at.Z - k);
        var first = (k * high + j) * wide + i;
        float Row(int from) => float.Lerp(field[from], field[from + 1], u);
        float Sheet(int from) => float.Lerp(Row(from), Row(from + wide), v);
        return float.Lerp(Sheet(first), Sheet(first + wide * high), w);
    }

    Vector3 Outward(Vector3 at)
    {
        var (x, y, z) = (Vector3.UnitX * grain, Vector3.UnitY * grain, Vector3.UnitZ * grain);
        var slope = new Vector3(At(at + x) - At(at - x), At(at + y) - At(at - y), At(at + z) - At(at - z));
        return slope.LengthSquared() > 1e-12f ? Vector3.Normalize(slope) : -Vector3.UnitZ;
    }

    /// <summary>Returns the z coordinate at which a ray from the front meets the body or, if it misses, comes nearest to it.</summary>
    public float Front(float x, float y)
    {
        Knead();
        Meets(new(x, y, 0), Vector3.UnitZ, out var at);
        return at.Z;
    }

    /// <summary>Returns whether a ray through a point meets the surface.</summary>
    /// <param name="at">The point where the ray meets the surface or, if it misses, where it comes nearest.</param>
    bool Meets(Vector3 through, Vector3 into, out Vector3 at)
    {
        var (nearest, end) = (float.MaxValue, corner.Z + (deep - 1) * grain);
        at = through;
        for (var next = through + into * ((corner.Z - through.Z) / into.Z); next.Z < end;)
        {
            var here = At(next);
            if (here < grain * 0.02f)
            {
                at = next;
                return true;
            }
            if (here < nearest) (at, nearest) = (next, here);
            next += into * MathF.Max(here * 0.8f, grain * 0.05f);
        }
        return false;
    }

    Colour Blushed(Vector3 at, Colour own)
    {
        foreach (var (middle, reach, colour, much) in hues)
        {
            var away = ((at - middle) / reach).LengthSquared();
            if (away < 1) own = Palette.Mix(own, colour, much * (1 - away) * (1 - away));
        }
        return own;
    }

    Colour Lit(Vector3 at, Vector3 outward, Colour own)
    {
        var open = Math.Clamp(At(at + outward * hollow) / hollow, 0, 1);
        // A light from behind catches the edges that the sun doesn't reach.
        var edge = Math.Clamp(1 + outward.Z, 0, 1) * Math.Clamp(outward.X * 1.4f, 0, 1);
        return Palette.Mix(Palette.Mix(Colour.Multiply(own, Shade), own, open), Backlight, edge * edge * 0.55f * open);
    }

    /// <summary>Places a flat shape on the surface, such as a pocket, a collar or an eye, and bends it along the folds.</summary>
    /// <param name="turned">The rotation of the shape in degrees, anticlockwise.</param>
    /// <param name="yaw">The direction from which the shape is placed, in degrees. If the shape reaches both edges of the body, this must be the
    /// viewer's direction.</param>
    public void Lay(ShapeBuilder m, Outline outline, float x, float y, Vector2 scale, Colour colour, float lift, float turned = 0, float yaw = 0)
    {
        // Limits the detail. A finer outline wouldn't be visible, and the shape doesn't need to bend more finely than the surface beneath it.
        const float HalfPixel = 0.0009f;
        var fold = MathF.Min(grain * 1.65f, 0.020f);
        var (middle, (sin, cos)) = (new Vector3(x, y, Front(x, y)), MathF.SinCos(float.DegreesToRadians(yaw)));
        Vector3 into = new(sin, 0, cos), right = new(cos, 0, -sin);
        var (flat, vertices, indices) = (new ShapeBuilder(), new List<Vertex>(), new List<ushort>());
        flat.Placed(Matrix4x4.CreateRotationZ(float.DegreesToRadians(turned)),
            piece => piece.Flat(outline, Vector3.Zero, scale, colour, MathF.Max(0.01f, HalfPixel / MathF.Abs(scale.X)), pleats: fold / MathF.Abs(scale.X)));
        // The flat shape consists of strips with four corners each, beginning at the upper left.
        foreach (var strip in flat.Build().Vertices.Chunk(4))
        {
            var rows = 1 + (int)(MathF.Max(Vector3.Distance(strip[0].Position, strip[3].Position), Vector3.Distance(strip[1].Position, strip[2].Position)) / fold);
            for (var row = 0; row <= rows; row++)
            {
                Bend(Vector3.Lerp(strip[0].Position, strip[3].Position, row / (float)rows));
                Bend(Vector3.Lerp(strip[1].Position, strip[2].Position, row / (float)rows));
                if (row == 0) continue;
                var last = vertices.Count - 1;
                foreach (var back in (ReadOnlySpan<int>)[3, 2, 0, 3, 0, 1]) indices.Add((ushort)(last - back));
            }
        }
        m.Add(new Shape([.. vertices], [.. indices]), Matrix4x4.Identity);

        void Bend(Vector3 flat)
        {
            var up = middle + Vector3.UnitY * flat.Y;
            // A shape that is wider than the body ends at the body's edge.
            if (!Meets(up + right * flat.X, into, out var at))
                for (var (within, beyond, i) = (0f, flat.X, 0); i < 9; i++)
                    if (Meets(up + right * ((within + beyond) / 2), into, out var there)) (within, at) = ((within + beyond) / 2, there);
                    else beyond = (within + beyond) / 2;
            var outward = Outward(at);
            vertices.Add(new Vertex(at + outward * lift, outward, Lit(at, outward, colour)));
        }
    }

    /// <summary>Adds the finished surface to the model. It has at most one vertex in each cell of the grid.</summary>
    public void Make(ShapeBuilder m)
    {
        Knead();
        // Both the layers and the vertices are calculated in parallel, because they don't depend on each other.
        var layers = new List<(int Cell, Vector3 At)>[deep - 1];
        Parallel.For(0, layers.Length, k => layers[k] = Crossed(k));
        (int Cell, Vector3 At)[] all = [.. layers.SelectMany(static layer => layer)];
        var points = new Vertex[all.Length];
        Parallel.For(0, all.Length, i =>
        {
            var (at, outward) = (all[i].At, Outward(all[i].At));
            at -= outward * At(at);
            points[i] = new Vertex(at, outward, outward.Z > 0.8f ? Colour : Lit(at, outward, Blushed(at, at.Y < Lower.Height ? Lower.Colour : Colour)));
        });

        var (cells, vertices, indices, named) = (new int[field.Length], new List<Vertex>(), new List<ushort>(), new int[all.Length + 1]);
        for (var i = 0; i < all.Length; i++) cells[all[i].Cell] = i + 1;
        ReadOnlySpan<int> steps = [1, wide, wide * high];
        foreach (var (at, _) in all)
            for (var axis = 0; axis < 3; axis++)
            {
                if (field[at] < 0 == field[at + steps[axis]] < 0) continue;
                var (u, v) = (steps[(axis + 1) % 3], steps[(axis + 2) % 3]);
                if (at < u + v) continue;
                var (a, b, c, d) = (cells[at], cells[at - u], cells[at - u - v], cells[at - v]);
                if (b == 0 || c == 0 || d == 0 || IsAway(a) && IsAway(b) && IsAway(c) && IsAway(d)) continue;
                foreach (var point in (ReadOnlySpan<int>)[a, b, c, a, c, d]) indices.Add(Name(point));
            }
        m.Add(new Shape([.. vertices], [.. indices]), Matrix4x4.Identity);

        bool IsAway(int cell) => points[cell - 1].NormalZ > 50;
        ushort Name(int cell)
        {
            if (named[cell] == 0)
            {
                vertices.Add(points[cell - 1]);
                named[cell] = vertices.Count;
            }
            return checked((ushort)(named[cell] - 1));
        }
    }

    /// <summary>Returns the cells of a layer that the surface passes through, each with an approximate point on the surface.</summary>
    List<(int Cell, Vector3 At)> Crossed(int k)
    {
        var found = new List<(int, Vector3)>();
        Span<float> corners = stackalloc float[8];
        for (var j = 0; j < high - 1; j++)
            for (var i = 0; i < wide - 1; i++)
            {
                var (first, inside) = ((k * high + j) * wide + i, 0);
                if (MathF.Abs(field[first]) > grain * 2) continue;
                for (var c = 0; c < 8; c++)
                {
                    corners[c] = field[first + (c & 1) + (c >> 1 & 1) * wide + (c >> 2) * wide * high];
                    if (corners[c] < 0) inside++;
                }
                if (inside is 0 or 8) continue;
                var (sum, crossings) = (Vector3.Zero, 0);
                for (var c = 0; c < 8; c++)
                    for (var axis = 1; axis < 8; axis <<= 1)
                        if ((c & axis) == 0 && corners[c] < 0 != corners[c | axis] < 0)
                        {
                            var t = corners[c] / (corners[c] - corners[c | axis]);
                            sum += new Vector3(c & 1, c >> 1 & 1, c >> 2) + t * new Vector3(axis & 1, axis >> 1 & 1, axis >> 2);
                            crossings++;
                        }
                found.Add((first, corner + (new Vector3(i, j, k) + sum / crossings) * grain));
            }
        return found;
    }
}
