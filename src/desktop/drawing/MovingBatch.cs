using System.Numerics;
using System.Runtime.InteropServices;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// Gathers the shapes that the moving models of a frame are made of. Models only name them; <see cref="Fill"/> then transforms and
/// colours them, which needs nothing of the game and may run on another thread.
/// </summary>
/// <param name="covers">Hears between which pixels of the screen a shape lies, counted from the lower left corner.</param>
sealed class MovingBatch(Marks marks, Action<Vector2, Vector2> covers) : IMovingBatch, IDisposable
{
    readonly record struct Piece(Shape Shape, Matrix4x4 Place, Colour First, Colour Second, Colour Tint, Stir Opacity);

    readonly List<Piece> pieces = [];
    Footprints footprints;
    Vector3 viewer;

    public MovingMesh Mesh { get; } = new();

    /// <summary>Added to every place: how the object in the player's hand comes before everything else.</summary>
    public Vector3 Shift { get; set; }

    /// <summary>For shaders that draw see-through.</summary>
    public float Opacity { get; set; } = 1;

    /// <summary>Begins a new frame.</summary>
    public void Begin(IsoCamera camera)
    {
        Mesh.Clear();
        (footprints, viewer) = (new Footprints(camera), -camera.Into);
    }

    public void Add(Shape shape, in Matrix4x4 place, Colour first = default, Colour second = default, Colour tint = default)
    {
        ArgumentNullException.ThrowIfNull(shape);
        var shifted = place;
        shifted.Translation += Shift;
        pieces.Add(new Piece(shape, shifted, first, second, tint, (Stir)(Opacity * 127)));
    }

    public void BlobShadow(Vector3 at, float radius) => marks.BlobShadow(at, radius);

    /// <summary>Puts what has been added into the mesh.</summary>
    public void Fill()
    {
        foreach (ref readonly var piece in CollectionsMarshal.AsSpan(pieces))
        {
            var place = piece.Place;
            var (low, high) = footprints.Of(piece.Shape.Bounds, place);
            covers(low, high);
            var to = Mesh.Add(piece.Shape, new Vector3(
                place.M11 * viewer.X + place.M12 * viewer.Y + place.M13 * viewer.Z,
                place.M21 * viewer.X + place.M22 * viewer.Y + place.M23 * viewer.Z,
                place.M31 * viewer.X + place.M32 * viewer.Y + place.M33 * viewer.Z));
            piece.Shape.CopyTo(to, place, piece.First, piece.Second, piece.Tint);
            foreach (ref var vertex in to) vertex.Stir = piece.Opacity;
        }
        pieces.Clear();
    }

    public void Dispose() => Mesh.Dispose();
}
