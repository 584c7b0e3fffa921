using System.Numerics;
using System.Runtime.InteropServices;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Art;

/// <summary>
/// A model made of shapes that blend smoothly into each other, such as a hand and its fingers. It is stored as a signed distance field (SDF),
/// which is a grid of distances to the surface. It has no back, because only its front is ever visible.
/// </summary>
sealed class SdfModel
{
    static readonly Colour Backlight = Palette.Hex(0xFFF4E6);

    readonly Vector3 minCorner;
    readonly float cellSize, shadowDistance, maxDistance;
    readonly int width, height, depth;
    readonly float[] distances;
    readonly List<(Vector3 Min, Vector3 Max, float Blend, Func<Vector3, float> Distance)> pendingShapes = [];
    readonly List<(Vector3 At, Vector3 Reach, Colour Colour, float Strength)> tints = [];

    /// <param name="cellSize">The size of a grid cell before it is divided by the builder's detail factor.</param>
    /// <param name="shadowDistance">Determines how far the shadows in hollows reach. See <see cref="HollowShade"/>.</param>
    public SdfModel(ShapeBuilder m, Vector3 min, Vector3 max, float cellSize, float shadowDistance = 0.030f)
    {
        minCorner = min;
        this.cellSize = cellSize / m.DetailFactor;
        this.shadowDistance = shadowDistance;
        maxDistance = shadowDistance + this.cellSize;
        width = (int)((max.X - min.X) / this.cellSize) + 2;
        height = (int)((max.Y - min.Y) / this.cellSize) + 2;
        depth = (int)((max.Z - min.Z) / this.cellSize) + 2;
        distances = new float[width * height * depth];
        Array.Fill(distances, maxDistance);
    }

    public Colour Colour { get; init; } = Palette.White;

    /// <summary>The smallest radius of a capsule. A thinner one could have gaps.</summary>
    public float MinRadius => cellSize * cellSize * 55;

    /// <summary>The colour of everything below a certain height, such as trousers below a belt.</summary>
    public (float Height, Colour Colour) LowerPart { get; set; } = (float.MinValue, default);

    /// <summary>The shadow in hollows. The colour of the surface is multiplied by it.</summary>
    public Colour HollowShade { get; init; } = Palette.Hex(0xB9BFD6);

    /// <param name="blend">The width of the smooth transition to the existing shapes. If it is negative, the new shape is cut out of them.</param>
    public void Add(Vector3 min, Vector3 max, float blend, Func<Vector3, float> distance) => pendingShapes.Add((min, max, blend, distance));

    /// <summary>Writes the pending shapes to the grid. Its layers don't depend on each other, so they are calculated in parallel.</summary>
    void ApplyPendingShapes()
    {
        if (pendingShapes.Count == 0) return;
        Parallel.For(0, depth, k =>
        {
            foreach (var piece in CollectionsMarshal.AsSpan(pendingShapes)) AddToLayer(k, piece.Min, piece.Max, piece.Blend, piece.Distance);
        });
        pendingShapes.Clear();
    }

    void AddToLayer(int k, Vector3 min, Vector3 max, float blend, Func<Vector3, float> distance)
    {
        var margin = MathF.Max(maxDistance, MathF.Abs(blend));
        var from = (min - new Vector3(margin) - minCorner) / cellSize;
        var to = (max + new Vector3(margin) - minCorner) / cellSize;
        if (k < (int)from.Z || k > (int)to.Z + 1) return;
        for (var j = Math.Max(0, (int)from.Y); j < Math.Min(height, (int)to.Y + 2); j++)
        {
            var row = distances.AsSpan((k * height + j) * width, width)[..Math.Clamp((int)to.X + 2, 0, width)];
            for (var i = Math.Max(0, (int)from.X); i < row.Length; i++)
            {
                var value = distance(minCorner + new Vector3(i, j, k) * cellSize);
                row[i] = blend < 0 ? -SmoothMin(-row[i], value, -blend) : SmoothMin(row[i], value, blend);
                // Skips cells that are far from the surface. Outside the shape, they don't change. Inside it, they all get the same value.
                var skipCount = Math.Min((int)((MathF.Abs(value) - MathF.Abs(blend) - (value > 0 ? maxDistance : cellSize * 4)) * 0.7f / cellSize), row.Length - i - 1);
                if (skipCount <= 0) continue;
                if (value < 0) row.Slice(i + 1, skipCount).Fill(blend < 0 ? maxDistance : -maxDistance);
                i += skipCount;
            }
        }
    }

    static float SmoothMin(float a, float b, float blend)
    {
        var overlap = MathF.Max(0, blend - MathF.Abs(a - b));
        return MathF.Min(a, b) - (blend > 0 ? overlap * overlap / (4 * blend) : 0);
    }

    public void Capsule(Vector3 from, Vector3 to, float fromRadius, float toRadius, float blend)
    {
        if (toRadius < MinRadius && fromRadius > MinRadius) to = Vector3.Lerp(from, to, (fromRadius - MinRadius) / (fromRadius - toRadius));
        fromRadius = MathF.Max(fromRadius, MinRadius);
        toRadius = MathF.Max(toRadius, MinRadius);
        var axis = to - from;
        var reach = new Vector3(MathF.Max(fromRadius, toRadius));
        var lengthSquared = axis.LengthSquared();
        Add(Vector3.Min(from, to) - reach, Vector3.Max(from, to) + reach, blend, at =>
        {
            var progress = Math.Clamp(Vector3.Dot(at - from, axis) / lengthSquared, 0, 1);
            return Vector3.Distance(at, from + axis * progress) - float.Lerp(fromRadius, toRadius, progress);
        });
    }

    /// <summary>Adds a tube with round ends that runs through several joints. Each joint has its own radius.</summary>
    public void CapsuleChain(float blend, params ReadOnlySpan<(float X, float Y, float Z, float Radius)> joints)
    {
        for (var i = 1; i < joints.Length; i++)
        {
            var a = joints[i - 1];
            var b = joints[i];
            Capsule(new(a.X, a.Y, a.Z), new(b.X, b.Y, b.Z), a.Radius, b.Radius, blend);
        }
    }

    public void Ellipsoid(Vector3 middle, Vector3 radii, float blend) => Add(middle - radii, middle + radii, blend, at =>
    {
        var offset = at - middle;
        var relativeDistance = (offset / radii).Length();
        var gradient = (offset / (radii * radii)).Length();
        return gradient < 1e-5f ? -MathF.Min(radii.X, radii.Z) : relativeDistance * (relativeDistance - 1) / gradient;
    });

    /// <summary>Adds an upright shape whose cross-sections are oval, such as a torso. The rows describe them from bottom to top.</summary>
    /// <param name="pleats">The number of folds around the shape. They are deepest at the sides and at the bottom.</param>
    public void OvalLoft(float blend, int pleats, params (float Y, float HalfWidth, float HalfDepth, float Z)[] rows)
    {
        var widest = rows.Max(static row => MathF.Max(row.HalfWidth, row.HalfDepth)) * 1.1f;
        // Each layer holds half the shape's width (X), half its depth (Y), the z coordinate of its centre (Z), and how steep its side is (W).
        var layers = new Vector4[height];
        for (var j = 0; j < height; j++)
        {
            var y = minCorner.Y + j * cellSize;
            var i = 0;
            while (i < rows.Length - 2 && y > rows[i + 1].Y) i++;
            var at = CatmullRom(rows, i, Math.Clamp((y - rows[i].Y) / (rows[i + 1].Y - rows[i].Y), 0, 1));
            layers[j] = new(at.Y, at.Z, at.W, 1);
            if (j > 0) layers[j].W = cellSize / new Vector2(cellSize, at.Y - layers[j - 1].X).Length();
        }
        Add(new(-widest, rows[0].Y, -widest * 1.2f), new(widest, rows[^1].Y, widest), blend, at =>
        {
            var layer = layers[(int)((at.Y - minCorner.Y) / cellSize + 0.5f)];
            var radii = new Vector2(layer.X, layer.Y);
            var offset = new Vector2(at.X, at.Z - layer.Z);
            // Most points are so far from the surface that an approximate distance is enough.
            var relativeX = MathF.Abs(offset.X) / radii.X;
            var relativeZ = MathF.Abs(offset.Y) / radii.Y;
            if (relativeX + relativeZ < 0.7f) return MathF.Max(-maxDistance, MathF.Max(rows[0].Y - at.Y, at.Y - rows[^1].Y));
            if ((relativeX - 1) * radii.X > maxDistance * 1.3f || (relativeZ - 1) * radii.Y > maxDistance * 1.3f) return maxDistance;
            if (pleats > 0)
            {
                var relativeDepth = Math.Clamp((rows[^1].Y - at.Y) / (rows[^1].Y - rows[0].Y), 0, 1);
                radii *= 1 + 0.085f * relativeDepth * relativeX * MathF.Sin(MathF.Atan2(offset.X / radii.X, -offset.Y / radii.Y) * pleats);
            }
            var relativeDistance = (offset / radii).Length();
            var gradient = (offset / (radii * radii)).Length();
            var sideDistance = gradient < 1e-5f ? -radii.Y : layer.W * relativeDistance * (relativeDistance - 1) / gradient;
            return MathF.Max(sideDistance, MathF.Max(rows[0].Y - at.Y, at.Y - rows[^1].Y));
        });
    }

    /// <summary>Returns a point between a joint and the next one, on a smooth curve through all joints.</summary>
    public static Vector4 CatmullRom(ReadOnlySpan<(float X, float Y, float Z, float W)> joints, int joint, float t)
    {
        static Vector4 GetJoint(ReadOnlySpan<(float X, float Y, float Z, float W)> all, int i)
        {
            var (x, y, z, w) = all[Math.Clamp(i, 0, all.Length - 1)];
            return new(x, y, z, w);
        }
        var a = GetJoint(joints, joint - 1);
        var b = GetJoint(joints, joint);
        var c = GetJoint(joints, joint + 1);
        var d = GetJoint(joints, joint + 2);
        return 0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);
    }

    /// <summary>Cuts a furrow into the front of the model, along the given points.</summary>
    public void Crease(float depth, params ReadOnlySpan<Vector2> points)
    {
        for (var i = 1; i < points.Length; i++)
            Capsule(new(points[i - 1], GetFrontZ(points[i - 1].X, points[i - 1].Y)), new(points[i], GetFrontZ(points[i].X, points[i].Y)), depth, depth * 0.4f, -depth * 2);
    }

    /// <summary>Tints part of the surface. The tint is strongest in the middle.</summary>
    public void Tint(Vector3 middle, Vector3 reach, Colour colour, float strength) => tints.Add((middle, reach, colour, strength));

    public void Tint(float x, float y, float reach, Colour colour, float strength) => Tint(new(x, y, GetFrontZ(x, y)), new(reach), colour, strength);

    /// <summary>Returns the approximate distance from a point to the surface. The distance is negative inside the model.</summary>
    float GetDistance(Vector3 point)
    {
        var gridPosition = Vector3.Clamp((point - minCorner) / cellSize, Vector3.Zero, new(width - 1.001f, height - 1.001f, depth - 1.001f));
        var i = (int)gridPosition.X;
        var j = (int)gridPosition.Y;
        var k = (int)gridPosition.Z;
        var u = gridPosition.X - i;
        var v = gridPosition.Y - j;
        var w = gridPosition.Z - k;
        var first = (k * height + j) * width + i;
        float LerpRow(int from) => float.Lerp(distances[from], distances[from + 1], u);
        float LerpLayer(int from) => float.Lerp(LerpRow(from), LerpRow(from + width), v);
        return float.Lerp(LerpLayer(first), LerpLayer(first + width * height), w);
    }

    Vector3 GetNormal(Vector3 at)
    {
        var (x, y, z) = (Vector3.UnitX * cellSize, Vector3.UnitY * cellSize, Vector3.UnitZ * cellSize);
        var slope = new Vector3(GetDistance(at + x) - GetDistance(at - x), GetDistance(at + y) - GetDistance(at - y), GetDistance(at + z) - GetDistance(at - z));
        return slope.LengthSquared() > 1e-12f ? Vector3.Normalize(slope) : -Vector3.UnitZ;
    }

    /// <summary>Returns the z coordinate at which a ray from the front meets the model or, if it misses, comes nearest to it.</summary>
    public float GetFrontZ(float x, float y)
    {
        ApplyPendingShapes();
        Raycast(new(x, y, 0), Vector3.UnitZ, out var at);
        return at.Z;
    }

    /// <summary>Returns whether a ray through a point meets the surface.</summary>
    /// <param name="at">The point where the ray meets the surface or, if it misses, where it comes nearest.</param>
    bool Raycast(Vector3 point, Vector3 direction, out Vector3 at)
    {
        var nearest = float.MaxValue;
        var end = minCorner.Z + (depth - 1) * cellSize;
        at = point;
        for (var next = point + direction * ((minCorner.Z - point.Z) / direction.Z); next.Z < end;)
        {
            var distance = GetDistance(next);
            if (distance < cellSize * 0.02f)
            {
                at = next;
                return true;
            }
            if (distance < nearest)
            {
                at = next;
                nearest = distance;
            }
            next += direction * MathF.Max(distance * 0.8f, cellSize * 0.05f);
        }
        return false;
    }

    Colour ApplyTints(Vector3 at, Colour baseColour)
    {
        foreach (var (middle, reach, colour, strength) in tints)
        {
            var distanceSquared = ((at - middle) / reach).LengthSquared();
            if (distanceSquared < 1) baseColour = Palette.Mix(baseColour, colour, strength * (1 - distanceSquared) * (1 - distanceSquared));
        }
        return baseColour;
    }

    Colour ApplyLight(Vector3 at, Vector3 outward, Colour baseColour)
    {
        var openness = Math.Clamp(GetDistance(at + outward * shadowDistance) / shadowDistance, 0, 1);
        // A light from behind catches the edges that the sun doesn't reach.
        var edge = Math.Clamp(1 + outward.Z, 0, 1) * Math.Clamp(outward.X * 1.4f, 0, 1);
        return Palette.Mix(Palette.Mix(Colour.Multiply(baseColour, HollowShade), baseColour, openness), Backlight, edge * edge * 0.55f * openness);
    }

    /// <summary>Adds a flat shape, such as a pocket, a collar or an eye, that follows the surface of the model.</summary>
    /// <param name="degrees">The rotation of the shape, anticlockwise.</param>
    /// <param name="yaw">The direction from which the shape is projected onto the model, in degrees to the side; 0 is the front. A shape that is as
    /// wide as the model should be projected from the viewer's direction, or one of its ends may be missing.</param>
    public void AddDecal(ShapeBuilder m, Outline outline, float x, float y, Vector2 scale, Colour colour, float lift, float degrees = 0, float yaw = 0)
    {
        // Limits the detail. A finer outline wouldn't be visible, and the shape doesn't need to bend more finely than the surface beneath it.
        const float HalfPixel = 0.0009f;
        var maxPieceSize = MathF.Min(cellSize * 1.65f, 0.020f);
        var middle = new Vector3(x, y, GetFrontZ(x, y));
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(yaw));
        Vector3 direction = new(sin, 0, cos), right = new(cos, 0, -sin);
        var flat = new ShapeBuilder();
        var vertices = new List<Vertex>();
        var indices = new List<ushort>();
        flat.PlaceGroup(Matrix4x4.CreateRotationZ(float.DegreesToRadians(degrees)),
            piece => piece.FlatShape(outline, Vector3.Zero, scale, colour, MathF.Max(0.01f, HalfPixel / MathF.Abs(scale.X)), sliceWidth: maxPieceSize / MathF.Abs(scale.X)));
        // The flat shape consists of strips with four corners each, of which the first two are at the top.
        foreach (var strip in flat.Build().Vertices.Chunk(4))
        {
            var rows = 1 + (int)(MathF.Max(Vector3.Distance(strip[0].Position, strip[3].Position), Vector3.Distance(strip[1].Position, strip[2].Position)) / maxPieceSize);
            for (var row = 0; row <= rows; row++)
            {
                AddBentVertex(Vector3.Lerp(strip[0].Position, strip[3].Position, row / (float)rows));
                AddBentVertex(Vector3.Lerp(strip[1].Position, strip[2].Position, row / (float)rows));
                if (row == 0) continue;
                var last = vertices.Count - 1;
                foreach (var back in (ReadOnlySpan<int>)[3, 2, 0, 3, 0, 1]) indices.Add((ushort)(last - back));
            }
        }
        m.Add(new Shape([.. vertices], [.. indices]), Matrix4x4.Identity);

        void AddBentVertex(Vector3 flat)
        {
            var up = middle + Vector3.UnitY * flat.Y;
            // A shape that is wider than the model ends at the model's edge.
            if (!Raycast(up + right * flat.X, direction, out var at))
                for (var (within, beyond, i) = (0f, flat.X, 0); i < 9; i++)
                    if (Raycast(up + right * ((within + beyond) / 2), direction, out var there))
                    {
                        within = (within + beyond) / 2;
                        at = there;
                    }
                    else beyond = (within + beyond) / 2;
            var outward = GetNormal(at);
            vertices.Add(new Vertex(at + outward * lift, outward, ApplyLight(at, outward, colour)));
        }
    }

    /// <summary>Adds the finished surface to a builder. It has at most one vertex in each cell of the grid.</summary>
    public void AddTo(ShapeBuilder m)
    {
        ApplyPendingShapes();
        // The layers don't depend on each other, so they are searched in parallel.
        var layers = new List<(int Cell, Vector3 At)>[depth - 1];
        Parallel.For(0, layers.Length, k => layers[k] = FindSurfaceCells(k));
        (int Cell, Vector3 At)[] surfaceCells = [.. layers.SelectMany(static layer => layer)];
        var points = new Vertex[surfaceCells.Length];
        Parallel.For(0, surfaceCells.Length, i =>
        {
            var at = surfaceCells[i].At;
            var outward = GetNormal(surfaceCells[i].At);
            at -= outward * GetDistance(at);
            points[i] = new Vertex(at, outward, outward.Z > 0.8f ? Colour : ApplyLight(at, outward, ApplyTints(at, at.Y < LowerPart.Height ? LowerPart.Colour : Colour)));
        });

        var cells = new int[distances.Length];
        var vertices = new List<Vertex>();
        var indices = new List<ushort>();
        var vertexNumbers = new int[surfaceCells.Length + 1];
        for (var i = 0; i < surfaceCells.Length; i++) cells[surfaceCells[i].Cell] = i + 1;
        ReadOnlySpan<int> steps = [1, width, width * height];
        foreach (var (at, _) in surfaceCells)
            for (var axis = 0; axis < 3; axis++)
            {
                if (distances[at] < 0 == distances[at + steps[axis]] < 0) continue;
                var u = steps[(axis + 1) % 3];
                var v = steps[(axis + 2) % 3];
                if (at < u + v) continue;
                var a = cells[at];
                var b = cells[at - u];
                var c = cells[at - u - v];
                var d = cells[at - v];
                if (b == 0 || c == 0 || d == 0 || FacesAway(a) && FacesAway(b) && FacesAway(c) && FacesAway(d)) continue;
                foreach (var point in (ReadOnlySpan<int>)[a, b, c, a, c, d]) indices.Add(GetVertexIndex(point));
            }
        m.Add(new Shape([.. vertices], [.. indices]), Matrix4x4.Identity);

        bool FacesAway(int cell) => points[cell - 1].NormalZ > 50;
        ushort GetVertexIndex(int cell)
        {
            if (vertexNumbers[cell] == 0)
            {
                vertices.Add(points[cell - 1]);
                vertexNumbers[cell] = vertices.Count;
            }
            return checked((ushort)(vertexNumbers[cell] - 1));
        }
    }

    /// <summary>Returns the cells of a layer that the surface passes through, each with an approximate point on the surface.</summary>
    List<(int Cell, Vector3 At)> FindSurfaceCells(int k)
    {
        var found = new List<(int, Vector3)>();
        Span<float> corners = stackalloc float[8];
        for (var j = 0; j < height - 1; j++)
            for (var i = 0; i < width - 1; i++)
            {
                var first = (k * height + j) * width + i;
                var insideCorners = 0;
                if (MathF.Abs(distances[first]) > cellSize * 2) continue;
                for (var c = 0; c < 8; c++)
                {
                    corners[c] = distances[first + (c & 1) + (c >> 1 & 1) * width + (c >> 2) * width * height];
                    if (corners[c] < 0) insideCorners++;
                }
                if (insideCorners is 0 or 8) continue;
                var sum = Vector3.Zero;
                var crossings = 0;
                for (var c = 0; c < 8; c++)
                    for (var axis = 1; axis < 8; axis <<= 1)
                        if ((c & axis) == 0 && corners[c] < 0 != corners[c | axis] < 0)
                        {
                            var t = corners[c] / (corners[c] - corners[c | axis]);
                            sum += new Vector3(c & 1, c >> 1 & 1, c >> 2) + t * new Vector3(axis & 1, axis >> 1 & 1, axis >> 2);
                            crossings++;
                        }
                found.Add((first, minCorner + (new Vector3(i, j, k) + sum / crossings) * cellSize));
            }
        return found;
    }
}
