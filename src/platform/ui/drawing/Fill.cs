using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>A vertical gradient; one colour converts to a flat one, and so does 0xRRGGBB.</summary>
public readonly record struct Fill(Colour Top, Colour Bottom)
{
    public static readonly Fill White = Colour.White;

    public static implicit operator Fill(Colour colour) => new(colour, colour);
    public static implicit operator Fill(int rgb) => Colour.Hex(rgb);

    public static Fill Of(int top, int bottom) => new(Colour.Hex(top), Colour.Hex(bottom));

    public Fill Faded(float share) => new(Top.Faded(share), Bottom.Faded(share));
}

/// <summary>How a rounded box looks. Corners run clockwise from the top left; softness blurs its edge, as for shadows.</summary>
/// <param name="Cover">Set for what lies this far below an opaque box of the same size: its hidden middle isn't drawn.</param>
public readonly record struct BoxStyle(Fill Fill, float Radius = 0, float Border = 0,
    Colour BorderColour = default, float Softness = 0, Vector4? Corners = null, float Cover = 0);
