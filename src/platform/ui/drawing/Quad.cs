using System.Numerics;
using System.Runtime.InteropServices;

namespace Wendmoor.Platform.Ui;

/// <summary>Each kind is filled by a shader of its own: the fewer questions one asks for each pixel, the better for machines without a graphics card.</summary>
public enum QuadKind
{
    /// <summary>A rectangle in one colour or gradient, on whole pixels.</summary>
    Plain,
    /// <summary>Rounded corners, a border or a soft edge.</summary>
    Box,
    /// <summary>A glyph or an icon's layer, from the distance fields.</summary>
    Shape,
    /// <summary>From the sheet of pictures.</summary>
    Picture,
    /// <summary>All that was drawn apart just before it, in the same place.</summary>
    Apart,
}

/// <summary>
/// One drawn rectangle, exactly as the graphics card receives it. Everything that would otherwise break a batch (clip, grey,
/// transform, alpha) travels with the quad. An element keeps its quads in its own units; the screen is put together from them
/// in pixels.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
public struct Quad
{
    public Vector2 AxisX, AxisY;   // one unit to the right and one down, in pixels
    public Vector2 Centre, Half;   // centre in pixels, half size in units
    public float Kind;             // QuadKind
    public float Edge;             // box: border width; shape: growth of the outline; picture: corner radius
    public float Softness;         // 0 is a sharp edge, else the half width of the blur, in units
    public float Spread;           // shape: units covered by the full range of the distance field
    public Vector4 Source;         // box: corner radii (top left, top right, bottom right, bottom left); else texture area
    public Vector4 Clip;           // left, top, right, bottom in pixels
    public float Grey;             // 0..1 greyed out
    public float Turn;             // 0..1 part of a clockwise turn that is shown
    public float Reach;            // half the height over which the gradient runs, in units
    public float Cover;            // box: lies this far below an opaque one of the same size, which hides its middle; 0: is seen whole
    public Colour Top, Bottom, Border;
}
