using System.Numerics;

namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// The clouds and the wind at a given moment. Both are waves, whose progress is stored as angles, so that they still move smoothly after days of
/// play.
/// </summary>
static class Weather
{
    public static Vector4 GetAt(double time) => new(ToAngle(time * 0.16), ToAngle(time * 0.11), ToAngle(time * 0.45), ToAngle(time * 1.7));

    /// <summary>Whether a cloud darkens this point of the view plane, which is given in world units. The shaders must use the same formula.</summary>
    public static bool HasCloud(Vector2 point, Vector4 weather) =>
        MathF.Sin(0.29f * point.X + 0.17f * point.Y - weather.X) + MathF.Sin(0.13f * point.X - 0.39f * point.Y - weather.Y)
            + 0.6f * MathF.Sin(0.55f * point.X + 0.43f * point.Y - 2 * weather.X) > 0.9f;

    static float ToAngle(double phase) => (float)(phase % Math.Tau);
}
