using System.Numerics;
using System.Runtime.InteropServices;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// The kinds of quads. Each has its own shader, because shaders that make fewer decisions for each pixel are faster on machines without a
/// graphics card.
/// </summary>
public enum QuadKind
{
    /// <summary>A rectangle in one colour or gradient, with its edges on whole pixels.</summary>
    Plain,
    /// <summary>Any other rectangle, for example one with rounded corners, a border or a soft edge.</summary>
    Box,
    /// <summary>A glyph or a layer of an icon, which is drawn from its distance field.</summary>
    Shape,
    /// <summary>A picture from the <see cref="PictureAtlas"/>.</summary>
    Picture,
    /// <summary>An offscreen texture that contains earlier quads, so that they fade together. It is drawn onto the screen at the same position.</summary>
    Offscreen,
}

/// <summary>
/// A rectangle as it is sent to the graphics card. Each quad stores its own clipping, greyness, transformation and opacity, so that different
/// quads can share a draw call. An element keeps its quads in its own units. They are converted to pixels when the screen is assembled.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
public struct Quad
{
    public Vector2 AxisX, AxisY;   // the vectors for one unit to the right and one unit down, in pixels
    public Vector2 Centre, HalfSize;   // centre in pixels, half size in units
    public float Kind;             // a QuadKind
    public float Edge;             // box: border width; shape: how far the outline is expanded; picture: corner radius
    public float Softness;         // 0 for a sharp edge, otherwise half the width of the blur, in units
    public float Spread;           // shape: units covered by the full range of the distance field
    public Vector4 Source;         // box: corner radii (top left, top right, bottom right, bottom left); shape and picture: texture area
    public Vector4 Clip;           // left, top, right, bottom in pixels
    public float Grey;             // from 0 for full colour to 1 for grey
    public float Sweep;             // the fraction that is shown, from 0 to 1, beginning at the top and continuing clockwise
    public float GradientHalfHeight;            // in units
    public float OffsetFromCover;            // how far a shadow or thick edge is shifted down from the opaque box in front of it; otherwise 0
    public Colour Top, Bottom, Border;
}
