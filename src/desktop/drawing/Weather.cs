using System.Numerics;

namespace Wendmoor.Desktop.Drawing;

/// <summary>Clouds and wind at a moment: how far their waves have come. Angles, so that nothing jumps after days of play.</summary>
static class Weather
{
    public static Vector4 At(double time) => new(Angle(time * 0.16), Angle(time * 0.11), Angle(time * 0.45), Angle(time * 1.7));

    static float Angle(double passed) => (float)(passed % Math.Tau);
}
