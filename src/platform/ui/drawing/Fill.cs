using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>A vertical gradient between two colours. A single colour, or a 0xRRGGBB value, can be used as a plain fill.</summary>
public readonly record struct Fill(Colour Top, Colour Bottom)
{
    public static readonly Fill White = Colour.White;

    public static implicit operator Fill(Colour colour) => new(colour, colour);
    public static implicit operator Fill(int rgb) => Colour.Hex(rgb);

    public static Fill Gradient(int top, int bottom) => new(Colour.Hex(top), Colour.Hex(bottom));

    public Fill MultiplyOpacity(float factor) => new(Top.MultiplyOpacity(factor), Bottom.MultiplyOpacity(factor));
}

/// <summary>
/// The style of a box. If Corners is set, it replaces Radius with one radius for each corner, clockwise from the top left. Softness blurs the
/// edge, for example for shadows.
/// </summary>
/// <param name="OffsetFromCover">How far a shadow or thick edge is shifted down from the opaque box in front of it; 0 for all other boxes. This
/// is used to skip pixels that can't be seen.</param>
public readonly record struct BoxStyle(Fill Fill, float Radius = 0, float Border = 0,
    Colour BorderColour = default, float Softness = 0, Vector4? Corners = null, float OffsetFromCover = 0);
