using System.Numerics;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Desktop.Drawing;

/// <summary>Finds where boxes in the world appear on the screen, in pixels from its lower left corner.</summary>
readonly struct ScreenProjection(IsoCamera camera)
{
    readonly Vector3 right = camera.Right / camera.UnitsPerPixel, up = camera.Up / camera.UnitsPerPixel;
    readonly Vector2 corner = new(camera.Corner.U, camera.Corner.V);

    public (Vector2 Low, Vector2 High) GetScreenBox(in Bounds box, in Matrix4x4 place)
    {
        var centre = Vector3.Transform(box.Centre, place);
        var half = box.Size / 2;
        var middle = new Vector2(Vector3.Dot(centre, right), Vector3.Dot(centre, up)) - corner;
        var reach = new Vector2(GetHalfLength(right, half, place), GetHalfLength(up, half, place));
        return (middle - reach, middle + reach);
    }

    static float GetHalfLength(Vector3 way, Vector3 half, in Matrix4x4 place) =>
        half.X * MathF.Abs(way.X * place.M11 + way.Y * place.M12 + way.Z * place.M13)
        + half.Y * MathF.Abs(way.X * place.M21 + way.Y * place.M22 + way.Z * place.M23)
        + half.Z * MathF.Abs(way.X * place.M31 + way.Y * place.M32 + way.Z * place.M33);
}
