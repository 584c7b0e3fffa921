using System.Numerics;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Desktop.Drawing;

/// <summary>Finds where boxes in the world appear on the screen, in pixels from its lower left corner.</summary>
readonly struct ScreenProjection(IsoCamera camera)
{
    readonly Vector3 right = camera.Right / camera.UnitsPerPixel, up = camera.Up / camera.UnitsPerPixel;
    readonly Vector2 corner = new(camera.Corner.U, camera.Corner.V);

    public (Vector2 LowerLeft, Vector2 UpperRight) GetScreenBox(in Bounds box, in Matrix4x4 transform)
    {
        var centre = Vector3.Transform(box.Centre, transform);
        var halfSize = box.Size / 2;
        var middle = new Vector2(Vector3.Dot(centre, right), Vector3.Dot(centre, up)) - corner;
        var reach = new Vector2(GetHalfLength(right, halfSize, transform), GetHalfLength(up, halfSize, transform));
        return (middle - reach, middle + reach);
    }

    static float GetHalfLength(Vector3 direction, Vector3 halfSize, in Matrix4x4 transform) =>
        halfSize.X * MathF.Abs(direction.X * transform.M11 + direction.Y * transform.M12 + direction.Z * transform.M13)
        + halfSize.Y * MathF.Abs(direction.X * transform.M21 + direction.Y * transform.M22 + direction.Z * transform.M23)
        + halfSize.Z * MathF.Abs(direction.X * transform.M31 + direction.Y * transform.M32 + direction.Z * transform.M33);
}
