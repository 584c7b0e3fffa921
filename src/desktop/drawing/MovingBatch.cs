using System.Numerics;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Desktop.Drawing;

/// <summary>Gathers the shapes that the moving models of a frame are made of, transformed and coloured.</summary>
sealed class MovingBatch(Marks marks) : IMovingBatch, IDisposable
{
    public MovingMesh Mesh { get; } = new();

    /// <summary>Added to every place: how the object in the player's hand comes before everything else.</summary>
    public Vector3 Shift { get; set; }

    /// <summary>The direction to the viewer.</summary>
    public Vector3 Viewer { get; set; }

    /// <summary>Hears where something is drawn.</summary>
    public FinePicture? Covers { get; set; }

    public void Add(Shape shape, in Matrix4x4 place, Colour first = default, Colour second = default, Colour tint = default)
    {
        var shifted = place;
        shifted.Translation += Shift;
        var viewer = new Vector3(
            place.M11 * Viewer.X + place.M12 * Viewer.Y + place.M13 * Viewer.Z,
            place.M21 * Viewer.X + place.M22 * Viewer.Y + place.M23 * Viewer.Z,
            place.M31 * Viewer.X + place.M32 * Viewer.Y + place.M33 * Viewer.Z);
        Covers?.Cover(shape.Bounds, shifted);
        shape.CopyTo(Mesh.Add(shape, viewer), shifted, first, second, tint);
    }

    public void BlobShadow(Vector3 at, float radius) => marks.BlobShadow(at, radius);

    public void Dispose() => Mesh.Dispose();
}
