using System.Runtime.InteropServices;

namespace Wendmoor.Platform;

/// <summary>A colour whose alpha isn't premultiplied. Its four bytes are in the order that the graphics card expects.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct Colour(byte R, byte G, byte B, byte A = 255)
{
    public static readonly Colour White = new(255, 255, 255), Clear = new(0, 0, 0, 0);

    /// <summary>Creates a colour from 0xRRGGBB.</summary>
    public static Colour Hex(int rgb) => new((byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb);

    /// <summary>Returns this colour with an alpha byte that tells the shaders which texture the ground has.</summary>
    public Colour WithMaterial(World.GroundMaterial material) => this with { A = (byte)material };

    public Colour MultiplyOpacity(float factor) => this with { A = (byte)(A * Math.Clamp(factor, 0, 1) + 0.5f) };

    public static Colour Mix(Colour a, Colour b, float t)
    {
        t = Math.Clamp(t, 0, 1);
        byte Channel(byte x, byte y) => (byte)(x + (y - x) * t + 0.5f);
        return new Colour(Channel(a.R, b.R), Channel(a.G, b.G), Channel(a.B, b.B), Channel(a.A, b.A));
    }

    public static Colour Multiply(Colour a, Colour b) => new((byte)(a.R * b.R / 255), (byte)(a.G * b.G / 255), (byte)(a.B * b.B / 255));

    /// <summary>
    /// Returns the colour with its hue shifted by a fraction of the colour wheel. The saturation is reduced if the new hue would otherwise look
    /// more intense.
    /// </summary>
    public Colour WithHueShift(float turn)
    {
        if (turn == 0) return this;
        float r = R / 255f, g = G / 255f, b = B / 255f;
        float max = MathF.Max(r, MathF.Max(g, b)), range = max - MathF.Min(r, MathF.Min(g, b));
        if (range == 0) return this;
        var hue = max == r ? (g - b) / range : max == g ? 2 + (b - r) / range : 4 + (r - g) / range;
        hue = (hue / 6 + turn) % 1;
        if (hue < 0) hue += 1;
        range *= MathF.Min(1, GetSaturationFactor(hue) / GetSaturationFactor(hue - turn));
        byte Channel(float shift)
        {
            var k = (shift + hue * 6) % 6;
            return (byte)((max - range * Math.Clamp(MathF.Min(k, 4 - k), 0, 1)) * 255 + 0.5f);
        }
        return new Colour(Channel(5), Channel(3), Channel(1), A);

        // At the same saturation, green and magenta look more intense than yellow.
        static float GetSaturationFactor(float hue) => 1 - 0.42f * MathF.Max(MathF.Cos(MathF.Tau * (hue - 0.36f)), MathF.Cos(MathF.Tau * (hue - 0.86f)));
    }
}
