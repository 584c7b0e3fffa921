using System.Numerics;
using System.Runtime.InteropServices;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// Collects the shapes of moving models, with their positions. <see cref="FillMesh"/> then transforms and colours the shapes. It can run on
/// another thread, because it only uses what has been collected.
/// </summary>
/// <param name="reportCoveredArea">Called with the lower left and upper right corners of each shape's area on the screen, in pixels.</param>
sealed class MovingBatch(GroundMarkRenderer marks, Action<Vector2, Vector2> reportCoveredArea) : IMovingBatch, IDisposable
{
    readonly record struct Piece(Shape Shape, Matrix4x4 Transform, Colour FirstColour, Colour SecondColour, Colour Tint, float Opacity);

    readonly List<Piece> pieces = [];
    ScreenProjection projection;
    Vector3 directionToViewer;

    public DynamicMesh Mesh { get; } = new();

    /// <summary>An offset for the positions of the shapes that are added next. It can bring them in front of nearby objects.</summary>
    public Vector3 VisualOffset { get; set; }

    /// <summary>The opacity of the shapes that are added next.</summary>
    public float Opacity { get; set; } = 1;

    public void BeginFrame(IsoCamera camera)
    {
        Mesh.Clear();
        projection = new ScreenProjection(camera);
        directionToViewer = -camera.ViewDirection;
    }

    public void Add(Shape shape, in Matrix4x4 transform, Colour first = default, Colour second = default, Colour tint = default)
    {
        // Check the shape now, because an exception thrown later wouldn't show which model the shape belongs to.
        _ = shape.FaceNormals;
        var shifted = transform;
        shifted.Translation += VisualOffset;
        pieces.Add(new Piece(shape, shifted, first, second, tint, Opacity));
    }

    public void AddBlobShadow(Vector3 at, float radius) => marks.AddBlobShadow(at, radius);

    public void FillMesh()
    {
        foreach (ref readonly var piece in CollectionsMarshal.AsSpan(pieces))
        {
            var transform = piece.Transform;
            var (lowerLeft, upperRight) = projection.GetScreenBox(piece.Shape.Bounds, transform);
            reportCoveredArea(lowerLeft, upperRight);
            var vertices = Mesh.Add(piece.Shape, ToShapeCoordinates(directionToViewer, transform));
            piece.Shape.CopyTo(vertices, transform, piece.FirstColour, piece.SecondColour, piece.Tint);
            if (piece.Opacity == 1) continue;
            foreach (ref var vertex in vertices) vertex.Colour = vertex.Colour.MultiplyOpacity(piece.Opacity);
        }
        pieces.Clear();
    }

    /// <summary>Converts a direction in the world to a shape's own coordinates. Its length doesn't matter.</summary>
    internal static Vector3 ToShapeCoordinates(Vector3 direction, in Matrix4x4 transform)
    {
        var x = new Vector3(transform.M11, transform.M12, transform.M13);
        var y = new Vector3(transform.M21, transform.M22, transform.M23);
        var z = new Vector3(transform.M31, transform.M32, transform.M33);
        // This is the product with the inverse matrix, except for the length. It is faster, and also works for shapes that are completely flat.
        var yz = Vector3.Cross(y, z);
        var converted = new Vector3(Vector3.Dot(yz, direction), Vector3.Dot(Vector3.Cross(z, x), direction), Vector3.Dot(Vector3.Cross(x, y), direction));
        return Vector3.Dot(x, yz) < 0 ? -converted : converted;
    }

    public void Dispose() => Mesh.Dispose();
}
