using System.Numerics;

namespace Wendmoor.Platform.Modelling;

/// <summary>
/// A static model in all four orientations. Triangles that always face away from the viewer aren't drawn, and those that face away from the sun
/// don't cast shadows. Share one instance among all objects that look the same.
/// </summary>
public sealed class StillShape(Shape shape)
{
    /// <summary>How far the camera can turn to either side of its usual direction, in degrees.</summary>
    const float MaxCameraTurnDegrees = 15;

    public static readonly Vector3 DirectionToSun = Vector3.Normalize(new Vector3(-0.86f, 1.25f, 0.03f));

    static readonly Vector3[] DirectionsToCamera = [.. new[] { 45 - MaxCameraTurnDegrees, 45, 45 + MaxCameraTurnDegrees }.Select(yaw =>
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(yaw));
        return new Vector3(-sin, 1, -cos);
    })];

    readonly RotatedShape?[] rotatedShapes = new RotatedShape?[4];

    public sealed record RotatedShape(Vertex[] Vertices, ushort[] VisibleIndices, ushort[] ShadowIndices, Bounds Bounds)
    {
        /// <summary>One bounding box for each kind of motion, around all parts that the shaders move in this way.</summary>
        public (ShaderMotion Kind, Bounds Bounds)[] AnimatedAreas { get; } = [.. Vertices.Where(vertex => vertex.ShaderMotion != ShaderMotion.None)
            .GroupBy(vertex => vertex.ShaderMotion, (kind, vertices) => (kind, Bounds.Of(vertices.ToArray())))];
    }

    public Shape UnculledShape => shape;

    public static StillShape Build(Action<ShapeBuilder> build) => new(ShapeBuilder.Build(build));

    /// <summary>Returns the shape after this number of quarter turns about the vertical axis. Without a turn, it faces −z.</summary>
    public RotatedShape GetRotated(int quarterTurns) => rotatedShapes[quarterTurns & 3] ??= CreateRotated(quarterTurns & 3);

    RotatedShape CreateRotated(int quarterTurns)
    {
        var rotation = Matrix4x4.CreateRotationY(quarterTurns * MathF.PI / 2);
        var vertices = shape.Vertices.Select(v => new Vertex(
            Vector3.Transform(v.Position, rotation), Vector3.TransformNormal(v.Normal, rotation), v.Colour, v.ShaderMotion)).ToArray();
        var visible = new List<ushort>();
        var shadowCasting = new List<ushort>();
        for (var i = 0; i < shape.Indices.Length; i += 3)
        {
            var corners = shape.Indices.AsSpan(i, 3);
            var a = vertices[corners[0]].Position;
            var outward = -Vector3.Cross(vertices[corners[1]].Position - a, vertices[corners[2]].Position - a);
            if (outward.LengthSquared() < 1e-14f) continue;
            if (DirectionsToCamera.Any(view => Vector3.Dot(outward, view) > 0)) visible.AddRange(corners);
            if (Vector3.Dot(outward, DirectionToSun) > 0) shadowCasting.AddRange(corners);
        }
        return new RotatedShape(vertices, [.. visible], [.. shadowCasting], Bounds.Of(vertices));
    }
}
