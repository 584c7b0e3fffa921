using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>The scalloped edges and arched windows that distinguish the walls of the maternity ward from those of the hospital.</summary>
static class MaternityWallParts
{
    /// <summary>The rounded outline of a scallop, with its straight side at the bottom.</summary>
    static readonly Vector2[] scallop = [new(1, -0.2f), new(0.92f, 0.40f), new(0.56f, 0.84f), new(0, 1), new(-0.56f, 0.84f), new(-0.92f, 0.40f), new(-1, -0.2f)];

    /// <summary>Adds a row of scallops on top of a wall, two per tile.</summary>
    public static void Scallops(ShapeBuilder m, int length, float height)
    {
        var outline = CommonShapes.Scaled(scallop, 0.21f);
        for (var i = 0; i < length * 2; i++) m.Extrusion(i * 0.5f + 0.25f - length / 2f, height + 0.05f, 0, outline, 0.10f, Trim, bevel: 0);
    }

    /// <summary>Returns the outline of a door or window with a semicircular top, relative to its centre.</summary>
    public static Vector2[] Arch(float width, float height)
    {
        var half = width / 2;
        var top = height / 2 - width / 2;
        return [new(half, -height / 2), .. Enumerable.Range(0, 9).Select(i => new Vector2(MathF.Cos(i * MathF.PI / 8), MathF.Sin(i * MathF.PI / 8)) * half + new Vector2(0, top)), new(-half, -height / 2)];
    }

    public static void Window(ShapeBuilder m, float x, float front, Colour curtains)
    {
        m.Extrusion(x, 0.96f, front, Arch(0.98f, 0.94f), 0.07f, Trim, bevel: 0);
        m.Extrusion(x, 0.97f, front - 0.02f, Arch(0.80f, 0.78f), 0.07f, Lighten(Glass, 0.15f), bevel: 0);
        m.Plate(x, 0.58f, front - 0.075f, 0.05f, 0.78f, Trim);
        m.Plate(x, 0.92f, front - 0.075f, 0.78f, 0.05f, Trim);
        foreach (var side in CommonShapes.PlusMinusOne) m.RotatedZ(x + side * 0.42f, 0.56f, front - 0.08f, degrees: side * -7, curtain => curtain.Box(0, 0, 0, 0.17f, 0.66f, 0.05f, Lighten(curtains, 0.35f), bevel: 0));
        m.Box(x, 0.48f, front - 0.09f, 1.06f, 0.11f, 0.16f, Trim, bevel: 0.02f);
    }
}
