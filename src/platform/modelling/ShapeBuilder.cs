using System.Numerics;

namespace Wendmoor.Platform.Modelling;

/// <summary>
/// Builds models from simple shapes. Triangles are wound automatically according to their normals, so the corners can be given in either
/// direction.
/// </summary>
public sealed partial class ShapeBuilder
{
    readonly List<Vertex> vertices = [];
    readonly List<ushort> indices = [];

    /// <summary>The transformation of everything that is added; see <see cref="PlaceGroup(Matrix4x4, Action{ShapeBuilder})"/>.</summary>
    public Matrix4x4 Transform { get; set; } = Matrix4x4.Identity;

    /// <summary>
    /// Multiplies the number of sides of lathe shapes and the number of rings of balls, so that a model can be built with more or less detail.
    /// </summary>
    public float DetailFactor { get; init; } = 1;

    ShaderMotion motion;

    /// <summary>Adds shapes that sway in the wind while the model stands on the map.</summary>
    public void AddSwaying(Action<ShapeBuilder> shape) => AddMoving(ShaderMotion.Leaves, shape);

    /// <summary>Adds the surface of water, which ripples while the model stands on the map.</summary>
    public void Water(Action<ShapeBuilder> shape) => AddMoving(ShaderMotion.Water, shape);

    void AddMoving(ShaderMotion kind, Action<ShapeBuilder> shape)
    {
        var previousMotion = motion;
        motion = kind;
        shape(this);
        motion = previousMotion;
    }

    public Shape Build() => new([.. vertices], [.. indices]);

    public static Shape Build(Action<ShapeBuilder> shape, float detailFactor = 1)
    {
        var builder = new ShapeBuilder { DetailFactor = detailFactor };
        shape(builder);
        return builder.Build();
    }

    /// <summary>Adds a group of shapes that is moved to (x, y, z) and turned about the vertical axis.</summary>
    public void PlaceGroup(float x, float y, float z, float degrees, Action<ShapeBuilder> shape) =>
        PlaceGroup(Matrix4x4.CreateRotationY(float.DegreesToRadians(degrees)) * Matrix4x4.CreateTranslation(x, y, z), shape);

    public void PlaceGroup(Matrix4x4 transform, Action<ShapeBuilder> shape)
    {
        var previousTransform = Transform;
        Transform = transform * previousTransform;
        shape(this);
        Transform = previousTransform;
    }

    /// <summary>
    /// Adds a box with softened edges (24 vertices, 44 triangles), or a plain one of 12 triangles if the bevel is 0. The lower rim stays sharp,
    /// because a bevel there would show as a dotted dark line along the floor.
    /// </summary>
    public void Box(float x, float y, float z, float width, float height, float depth, Colour colour, float bevel = 0.03f)
    {
        var halfSize = new Vector3(width, height, depth) / 2;
        var centre = new Vector3(x, y + halfSize.Y, z);
        var innerHalfSize = halfSize - new Vector3(MathF.Min(bevel, 0.49f * MathF.Min(width, MathF.Min(height, depth))));
        // Each corner has three vertices, one per face that meets there: index = corner * 3 + axis.
        var first = vertices.Count;
        for (var corner = 0; corner < 8; corner++)
        {
            var sign = new Vector3((corner & 1) * 2 - 1, (corner >> 1 & 1) * 2 - 1, (corner >> 2 & 1) * 2 - 1);
            var rim = sign.Y < 0 ? halfSize.Y : innerHalfSize.Y;
            Add(centre + sign * new Vector3(halfSize.X, rim, innerHalfSize.Z), sign * Vector3.UnitX, colour);
            Add(centre + sign * new Vector3(innerHalfSize.X, halfSize.Y, innerHalfSize.Z), sign * Vector3.UnitY, colour);
            Add(centre + sign * new Vector3(innerHalfSize.X, rim, halfSize.Z), sign * Vector3.UnitZ, colour);
        }

        int GetIndex(int corner, int axis) => first + corner * 3 + axis;
        for (var axis = 0; axis < 3; axis++)
        {
            var u = 1 << (axis + 1) % 3;
            var v = 1 << (axis + 2) % 3;
            var w = 1 << axis;
            AddQuad(GetIndex(0, axis), GetIndex(u, axis), GetIndex(u | v, axis), GetIndex(v, axis));
            AddQuad(GetIndex(w, axis), GetIndex(w | u, axis), GetIndex(w | u | v, axis), GetIndex(w | v, axis));
            if (bevel <= 0) continue;
            // Bevels the four edges that are parallel to this axis.
            var a = (axis + 1) % 3;
            var b = (axis + 2) % 3;
            foreach (var corner in (ReadOnlySpan<int>)[0, u, v, u | v])
                AddQuad(GetIndex(corner, a), GetIndex(corner | w, a), GetIndex(corner | w, b), GetIndex(corner, b));
        }
        if (bevel <= 0) return;
        for (var corner = 0; corner < 8; corner++) AddTriangle(GetIndex(corner, 0), GetIndex(corner, 1), GetIndex(corner, 2));
    }

    /// <summary>Adds a shape turned on a lathe about the vertical axis. The profile runs from the bottom up.</summary>
    public void Lathe(float x, float y, float z, ReadOnlySpan<(float Radius, float Height)> profile, Colour colour,
        int sides = 10, bool smooth = true)
    {
        sides = ScaleDetail(sides);
        int AddRing((float Radius, float Height) at, Vector2 slope)
        {
            var start = vertices.Count;
            for (var side = 0; side < sides; side++)
            {
                var (sin, cos) = MathF.SinCos(side * MathF.Tau / sides);
                Add(new Vector3(x + at.Radius * cos, y + at.Height, z + at.Radius * sin),
                    new Vector3(slope.X * cos, slope.Y, slope.X * sin), colour);
            }
            return start;
        }

        static Vector2 GetSlope((float Radius, float Height) a, (float Radius, float Height) b) =>
            new(b.Height - a.Height, a.Radius - b.Radius);

        var previous = -1;
        for (var i = 0; i + 1 < profile.Length; i++)
        {
            var before = smooth ? GetSlope(profile[Math.Max(i - 1, 0)], profile[i + 1]) : GetSlope(profile[i], profile[i + 1]);
            var after = smooth ? GetSlope(profile[i], profile[Math.Min(i + 2, profile.Length - 1)]) : before;
            var lowerRing = smooth && previous >= 0 ? previous : AddRing(profile[i], before);
            var upperRing = AddRing(profile[i + 1], after);
            for (var side = 0; side < sides; side++)
            {
                var next = (side + 1) % sides;
                if (profile[i].Radius > 0) AddTriangle(lowerRing + side, lowerRing + next, upperRing + side);
                if (profile[i + 1].Radius > 0) AddTriangle(lowerRing + next, upperRing + next, upperRing + side);
            }
            previous = upperRing;
        }
    }

    /// <summary>Adds a level disc of radius 1 that is visible from above.</summary>
    public void LevelDisc(float x, float y, float z, Colour colour, int sides)
    {
        var first = vertices.Count;
        for (var side = 0; side < sides; side++)
        {
            var (sin, cos) = MathF.SinCos(side * MathF.Tau / sides);
            Add(new Vector3(x + cos, y, z + sin), Vector3.UnitY, colour);
            if (side > 1) AddTriangle(first, first + side - 1, first + side);
        }
    }

    /// <summary>Adds a cut gemstone. It is built like a lathe shape, but every facet is flat and has a single shade between two colours.</summary>
    public void Gem(float x, float y, float z, ReadOnlySpan<(float Radius, float Height)> profile, Colour dark, Colour light, int sides = 8)
    {
        Vector3 GetPoint((float Radius, float Height) at, int side)
        {
            var (sin, cos) = MathF.SinCos((side + 0.5f) * MathF.Tau / sides);
            return new Vector3(x + at.Radius * cos, y + at.Height, z + at.Radius * sin);
        }
        for (var i = 0; i + 1 < profile.Length; i++)
            for (var side = 0; side < sides; side++)
            {
                var a = GetPoint(profile[i], side);
                var b = GetPoint(profile[i], side + 1);
                var c = GetPoint(profile[i + 1], side + 1);
                var d = GetPoint(profile[i + 1], side);
                var normal = Vector3.Cross(c - a, d - b);
                var middle = (a + b + c + d) / 4 - new Vector3(x, y + (profile[0].Height + profile[^1].Height) / 2, z);
                if (Vector3.Dot(normal, middle) < 0) normal = -normal;
                var colour = Colour.Mix(dark, light, (side * 5 + i * 3) % 8 / 7f);
                var first = vertices.Count;
                foreach (var corner in (ReadOnlySpan<Vector3>)[a, b, c, d]) Add(corner, normal, colour);
                AddQuad(first, first + 1, first + 2, first + 3);
            }
    }

    /// <summary>Adds an upright cylinder. Only its top edge is chamfered, and the underside is left open.</summary>
    public void Cylinder(float x, float y, float z, float radius, float height, Colour colour, int sides = 8, float chamfer = 0.02f) =>
        Lathe(x, y, z, [(radius, 0), (radius, height - chamfer), (radius - chamfer, height), (0, height)], colour, sides, smooth: false);

    /// <summary>Adds a ball or an ellipsoid that is centred on (x, y, z).</summary>
    public void Ball(float x, float y, float z, float radius, float halfHeight, Colour colour, int sides = 8, int rings = 5)
    {
        rings = ScaleDetail(rings);
        Span<(float, float)> profile = stackalloc (float, float)[rings + 1];
        for (var i = 0; i <= rings; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI * i / rings - MathF.PI / 2);
            profile[i] = (i == 0 || i == rings ? 0 : radius * cos, halfHeight * sin);
        }
        Lathe(x, y, z, profile, colour, sides);
    }

    /// <summary>Adds an upright shape with the given outline, such as a star or a heart. Its front faces −z and its back +z.</summary>
    public void Extrusion(float x, float y, float z, ReadOnlySpan<Vector2> outline, float thickness, Colour colour, float bevel = 0.05f)
    {
        var first = vertices.Count;
        var count = outline.Length;
        foreach (var facing in (ReadOnlySpan<float>)[-1, 1])
        {
            Add(new Vector3(x, y, z + facing * thickness * 0.62f), new Vector3(0, 0, facing), colour);
            foreach (var point in outline)
            {
                var outward = new Vector3(Vector2.Normalize(point), 0);
                Add(new Vector3(x, y, z) + new Vector3(point * (1 - bevel), facing * thickness / 2), outward * 0.35f + new Vector3(0, 0, facing), colour);
                Add(new Vector3(x, y, z) + new Vector3(point, facing * (thickness / 2 - bevel * 0.5f)), outward, colour);
            }
        }
        var back = first + 1 + count * 2;
        for (var i = 0; i < count; i++)
        {
            var a = 1 + i * 2;
            var b = 1 + (i + 1) % count * 2;
            foreach (var side in (ReadOnlySpan<int>)[first, back])
            {
                AddTriangle(side, side + a, side + b);
                AddQuad(side + a, side + b, side + b + 1, side + a + 1);
            }
            AddQuad(first + a + 1, first + b + 1, back + b + 1, back + a + 1);
        }
    }

    /// <summary>Adds a level rectangle that is visible from above.</summary>
    public void LevelRectangle(float x, float y, float z, float width, float depth, Colour colour)
    {
        var first = vertices.Count;
        Add(new Vector3(x, y, z), Vector3.UnitY, colour);
        Add(new Vector3(x + width, y, z), Vector3.UnitY, colour);
        Add(new Vector3(x + width, y, z + depth), Vector3.UnitY, colour);
        Add(new Vector3(x, y, z + depth), Vector3.UnitY, colour);
        AddQuad(first, first + 1, first + 2, first + 3);
    }

    /// <summary>Adds a flat face with four corners that is visible from above, such as a piece of a roof.</summary>
    public void SlopedFace(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Colour colour)
    {
        var first = vertices.Count;
        var normal = Vector3.Cross(c - a, d - b);
        if (normal.Y < 0) normal = -normal;
        foreach (var corner in (ReadOnlySpan<Vector3>)[a, b, c, d]) Add(corner, normal, colour);
        AddQuad(first, first + 1, first + 2, first + 3);
    }

    public void Add(Shape shape, in Matrix4x4 transform)
    {
        var first = vertices.Count;
        var previousMotion = motion;
        foreach (var vertex in shape.Vertices)
        {
            motion = vertex.ShaderMotion == ShaderMotion.None ? previousMotion : vertex.ShaderMotion;
            Add(Vector3.Transform(vertex.Position, transform), Vector3.TransformNormal(vertex.Normal, transform), vertex.Colour);
        }
        motion = previousMotion;
        for (var i = 0; i < shape.Indices.Length; i += 3) AddTriangle(first + shape.Indices[i], first + shape.Indices[i + 1], first + shape.Indices[i + 2]);
    }

    int ScaleDetail(int count) => (int)MathF.Round(count * DetailFactor);

    void Add(Vector3 position, Vector3 normal, Colour colour)
    {
        normal = Vector3.TransformNormal(normal, Transform);
        vertices.Add(new Vertex(Vector3.Transform(position, Transform),
            normal.LengthSquared() > 1e-12f ? Vector3.Normalize(normal) : Vector3.UnitY, colour, motion));
    }

    void AddQuad(int a, int b, int c, int d)
    {
        AddTriangle(a, b, c);
        AddTriangle(a, c, d);
    }

    void AddTriangle(int a, int b, int c)
    {
        var va = vertices[a];
        var vb = vertices[b];
        var vc = vertices[c];
        var face = Vector3.Cross(vb.Position - va.Position, vc.Position - va.Position);
        // In a left-handed world, the cross product of a triangle seen from its front points away from the viewer.
        var isReversed = Vector3.Dot(face, va.Normal + vb.Normal + vc.Normal) > 0;
        indices.Add(checked((ushort)a));
        indices.Add(checked((ushort)(isReversed ? c : b)));
        indices.Add(checked((ushort)(isReversed ? b : c)));
    }
}
