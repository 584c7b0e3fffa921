using System.Numerics;
using System.Runtime.InteropServices;

namespace Wendmoor.Platform.Ui;

public enum QuadKind { Box, Shape, Picture }

/// <summary>
/// One drawn rectangle, exactly as the graphics card receives it. Everything that would otherwise break a batch (clip, grey,
/// transform, alpha) travels with the quad, so a whole screen is one draw call. An element keeps its quads in its own units;
/// the screen is put together from them in pixels.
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
    public float Grey, Turn;       // 0..1 greyed out; 0..1 part of a clockwise turn that is shown
    public Colour Top, Bottom, Border;
}
