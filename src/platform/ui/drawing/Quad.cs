using System.Numerics;
using System.Runtime.InteropServices;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// The kinds of quads. Each has its own shader, because shaders that make fewer decisions for each pixel are faster on machines without a
/// graphics card.
/// </summary>
public enum QuadKind
{
    /// <summary>A rectangle in one colour or gradient, on whole pixels.</summary>
    Plain,
    /// <summary>A rectangle with rounded corners, a border or a soft edge.</summary>
    Box,
    /// <summary>A glyph or a layer of an icon, from the distance fields.</summary>
    Shape,
    /// <summary>A picture from the picture sheet.</summary>
    Picture,
    /// <summary>A separate sheet on which the preceding quads were drawn. It is added to the screen in the same place.</summary>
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
    public float Softness;         // 0 for a sharp edge, otherwise half the width of the blur, in units
    public float Spread;           // shape: units covered by the full range of the distance field
    public Vector4 Source;         // box: corner radii (top left, top right, bottom right, bottom left); else texture area
    public Vector4 Clip;           // left, top, right, bottom in pixels
    public float Grey;             // 0..1 greyed out
    public float Turn;             // 0..1 fraction that is shown, as a clockwise sweep
    public float Reach;            // half the height over which the gradient runs, in units
    public float Cover;            // box: its distance below an opaque one of the same size, which hides its middle; 0 if it is fully visible
    public Colour Top, Bottom, Border;
}
