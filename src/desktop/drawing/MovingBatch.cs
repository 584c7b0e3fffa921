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
            var vertices = Mesh.Add(piece.Shape, new Vector3(
                transform.M11 * directionToViewer.X + transform.M12 * directionToViewer.Y + transform.M13 * directionToViewer.Z,
                transform.M21 * directionToViewer.X + transform.M22 * directionToViewer.Y + transform.M23 * directionToViewer.Z,
                transform.M31 * directionToViewer.X + transform.M32 * directionToViewer.Y + transform.M33 * directionToViewer.Z));
            piece.Shape.CopyTo(vertices, transform, piece.FirstColour, piece.SecondColour, piece.Tint);
            if (piece.Opacity == 1) continue;
            foreach (ref var vertex in vertices) vertex.Colour = vertex.Colour.MultiplyOpacity(piece.Opacity);
        }
        pieces.Clear();
    }

    public void Dispose() => Mesh.Dispose();
}
