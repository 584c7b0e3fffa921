using System.Numerics;

namespace Wendmoor.Platform.Modelling;

/// <summary>
/// A static model in all four orientations. Triangles that always face away from the viewer aren't drawn, and those that face away from the sun
/// don't cast shadows. Share one instance among all objects that look the same.
/// </summary>
public sealed class StillShape(Shape whole)
{
    /// <summary>How many degrees the camera can turn to either side.</summary>
    const float Swing = 15;

    public static readonly Vector3 ToSun = Vector3.Normalize(new Vector3(-0.86f, 1.25f, 0.03f));

    static readonly Vector3[] ToCamera = [.. new[] { 45 - Swing, 45, 45 + Swing }.Select(yaw =>
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(yaw));
        return new Vector3(-sin, 1, -cos);
    })];

    readonly Turned?[] turns = new Turned?[4];

    public sealed record Turned(Vertex[] Vertices, ushort[] Seen, ushort[] Casting, Bounds Bounds)
    {
        /// <summary>The bounding boxes of the parts that the shaders move, such as leaves. Most models have none.</summary>
        public (Stir Kind, Bounds Around)[] Stirring { get; } = [.. Vertices.Where(vertex => vertex.Stir != Stir.None)
            .GroupBy(vertex => vertex.Stir, (kind, some) => (kind, Bounds.Of(some.ToArray())))];
    }

    public Shape Whole => whole;

    public static StillShape Of(Action<ShapeBuilder> build) => new(ShapeBuilder.Build(build));

    /// <summary>Returns the shape after this number of quarter turns about the vertical axis. Without a turn, it faces −z.</summary>
    public Turned At(int turn) => turns[turn & 3] ??= Turn(turn & 3);

    Turned Turn(int turn)
    {
        var rotation = Matrix4x4.CreateRotationY(turn * MathF.PI / 2);
        var vertices = whole.Vertices.Select(v => new Vertex(
            Vector3.Transform(v.Position, rotation), Vector3.TransformNormal(v.Normal, rotation), v.Colour, v.Stir)).ToArray();
        var (seen, casting) = (new List<ushort>(), new List<ushort>());
        for (var i = 0; i < whole.Indices.Length; i += 3)
        {
            var corners = whole.Indices.AsSpan(i, 3);
            var a = vertices[corners[0]].Position;
            var outward = -Vector3.Cross(vertices[corners[1]].Position - a, vertices[corners[2]].Position - a);
            if (outward.LengthSquared() < 1e-14f) continue;
            if (ToCamera.Any(view => Vector3.Dot(outward, view) > 0)) seen.AddRange(corners);
            if (Vector3.Dot(outward, ToSun) > 0) casting.AddRange(corners);
        }
        return new Turned(vertices, [.. seen], [.. casting], Bounds.Of(vertices));
    }
}
