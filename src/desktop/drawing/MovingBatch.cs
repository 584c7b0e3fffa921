using System.Numerics;
using System.Runtime.InteropServices;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// Collects the shapes of moving models, with their positions. <see cref="FillMesh"/> then transforms and colours the shapes. It can run on another
/// thread, because it doesn't use any data of the game.
/// </summary>
/// <param name="onDrawn">Called with two opposite corners of the rectangle that a shape covers on the screen, in pixels from the lower left.</param>
sealed class MovingBatch(GroundMarkRenderer marks, Action<Vector2, Vector2> onDrawn) : IMovingBatch, IDisposable
{
    readonly record struct Piece(Shape Shape, Matrix4x4 Place, Colour First, Colour Second, Colour Tint, float Opacity);

    readonly List<Piece> pieces = [];
    ScreenProjection boxes;
    Vector3 viewer;

    public DynamicMesh Mesh { get; } = new();

    /// <summary>
    /// An offset that is added to the position of every shape. While the player is placing an object, this brings it in front of nearby objects.
    /// </summary>
    public Vector3 Shift { get; set; }

    /// <summary>The opacity of the shapes that are added next.</summary>
    public float Opacity { get; set; } = 1;

    public void Begin(IsoCamera camera)
    {
        Mesh.Clear();
        boxes = new ScreenProjection(camera);
        viewer = -camera.ViewDirection;
    }

    public void Add(Shape shape, in Matrix4x4 place, Colour first = default, Colour second = default, Colour tint = default)
    {
        // Checks the shape now, because an exception thrown later wouldn't show which model the shape belongs to.
        _ = shape.FaceNormals;
        var shifted = place;
        shifted.Translation += Shift;
        pieces.Add(new Piece(shape, shifted, first, second, tint, Opacity));
    }

    public void BlobShadow(Vector3 at, float radius) => marks.BlobShadow(at, radius);

    /// <summary>Copies everything that has been added into the mesh.</summary>
    public void FillMesh()
    {
        foreach (ref readonly var piece in CollectionsMarshal.AsSpan(pieces))
        {
            var place = piece.Place;
            var (low, high) = boxes.GetScreenBox(piece.Shape.Bounds, place);
            onDrawn(low, high);
            var to = Mesh.Add(piece.Shape, new Vector3(
                place.M11 * viewer.X + place.M12 * viewer.Y + place.M13 * viewer.Z,
                place.M21 * viewer.X + place.M22 * viewer.Y + place.M23 * viewer.Z,
                place.M31 * viewer.X + place.M32 * viewer.Y + place.M33 * viewer.Z));
            piece.Shape.CopyTo(to, place, piece.First, piece.Second, piece.Tint);
            if (piece.Opacity == 1) continue;
            foreach (ref var vertex in to) vertex.Colour = vertex.Colour.Faded(piece.Opacity);
        }
        pieces.Clear();
    }

    public void Dispose() => Mesh.Dispose();
}
