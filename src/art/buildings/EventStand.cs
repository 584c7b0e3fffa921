using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>The stand for the town's weekly event. Its jar of sweets fills up as the town makes progress.</summary>
public static class EventStand
{
    /// <summary>
    /// The number of steps in which the jar fills up. There are only a few, because this part of the map has to be redrawn after each step.
    /// </summary>
    public const int FillSteps = 12;

    const float JarRadius = 0.85f, JarBottom = 0.20f, JarTop = 1.78f;

    /// <param name="fillStep">How full the jar is, from 0 to <see cref="FillSteps"/>.</param>
    public static StillShape Build(Colour colour, int fillStep) => StillShape.Build(m => Stand(m, colour, Math.Clamp(fillStep, 0, FillSteps) / (float)FillSteps));

    static void Stand(ShapeBuilder m, Colour colour, float filledFraction)
    {
        m.Lathe(0, 0, 0, [(1.02f, 0), (1.02f, 0.06f), (0.97f, 0.10f), (0, 0.10f)], Cream, sides: 22, smooth: false);
        m.Lathe(0, 0.10f, 0, [(0.90f, 0), (0.88f, 0.09f), (0, 0.09f)], Wood, sides: 20, smooth: false);
        var level = JarBottom + (JarTop - JarBottom) * filledFraction;
        // The jar is full up to this level. The rest of it is empty glass.
        m.Lathe(0, 0.16f, 0, [(JarRadius * 0.84f, 0), (JarRadius, 0.12f), (JarRadius, level - 0.16f)], Lighten(colour, 0.12f), sides: 20);
        if (filledFraction < 1) m.Lathe(0, level, 0, [(JarRadius, 0), (JarRadius, JarTop - level)], Hex(0xD8F2FC), sides: 20);
        m.Lathe(0, JarTop, 0, [(JarRadius, 0), (JarRadius - 0.06f, 0.11f), (0.60f, 0.21f), (0.54f, 0.40f)], filledFraction < 1 ? Hex(0xE6F8FF) : Lighten(colour, 0.3f), sides: 20);
        // A highlight makes the jar look like glass.
        m.PlaceGroup(0, 0, 0, degrees: 92, glint =>
        {
            glint.Box(0, 1.02f, -JarRadius + 0.005f, 0.11f, 0.62f, 0.03f, White, bevel: 0.01f);
            glint.Box(0, 0.84f, -JarRadius + 0.005f, 0.11f, 0.11f, 0.03f, White, bevel: 0.01f);
        });
        Sweets(m, colour, level);
        m.PlaceGroup(0, 0, 0, degrees: 45, Counter);
        m.PlaceGroup(0, 0, 0, degrees: -32, side => side.RotatedX(0, 0.1f, -1.02f, degrees: 8, ladder =>
        {
            foreach (var x in CommonShapes.PlusMinusOne) ladder.Box(x * 0.15f, 0, 0, 0.05f, 1.9f, 0.05f, WoodDark, bevel: 0);
            for (var i = 0; i < 8; i++) ladder.Box(0, 0.16f + i * 0.23f, 0, 0.30f, 0.045f, 0.05f, Wood, bevel: 0);
        }));
        Lid(m, colour);
    }

    /// <summary>Adds sweets that press against the glass on the visible side.</summary>
    static void Sweets(ShapeBuilder m, Colour colour, float level)
    {
        ReadOnlySpan<Colour> colours = [White, GoldLight, Lighten(colour, 0.55f), Sun];
        for (var row = 0; JarBottom + 0.16f + row * 0.21f < level; row++)
            for (var i = 0; i < 7; i++)
            {
                var degrees = 45 + (i - 3) * 24 + row % 2 * 12;
                var y = JarBottom + 0.12f + row * 0.21f;
                var paint = colours[(i * 3 + row * 5) % 4];
                if ((i + row) % 3 == 0) m.PlaceGroup(0, y, 0, degrees, glass => glass.Extrusion(0, 0, -JarRadius - 0.01f, CommonShapes.Scaled(CommonShapes.Heart, 0.125f), 0.07f, paint, bevel: 0.01f));
                else m.PlaceGroup(0, y, 0, degrees, glass => glass.Ball(0, 0, -JarRadius + 0.035f, 0.105f, 0.105f, paint, sides: 7, rings: 4));
            }
    }

    static void Counter(ShapeBuilder m)
    {
        m.Box(0, 0.18f, -0.78f, 1.02f, 0.62f, 0.24f, WoodDark, bevel: 0.03f);
        m.Box(0, 0.34f, -0.89f, 0.84f, 0.40f, 0.06f, Hex(0x7B5A48), bevel: 0);
        m.Box(0, 0.24f, -0.97f, 1.14f, 0.09f, 0.36f, Wood, bevel: 0.03f);
        foreach (var (x, paint) in (ReadOnlySpan<(float, Colour)>)[(-0.36f, Coral), (-0.12f, Mint)]) m.Flask(x, 0.32f, -1.0f, 0.20f, paint);
        m.Box(0.28f, 0.33f, -1.0f, 0.22f, 0.17f, 0.18f, Sun, bevel: 0.02f);
        m.Box(0.28f, 0.33f, -1.0f, 0.06f, 0.18f, 0.19f, Red, bevel: 0);
        m.RotatedX(0, 0.84f, -0.84f, degrees: -38, cloth => { for (var i = 0; i < 7; i++) cloth.Box(-0.54f + i * 0.18f, 0, -0.12f, 0.18f, 0.05f, 0.30f, i % 2 == 0 ? Red : White, bevel: 0); });
    }

    /// <summary>Adds a cloth that is tied over the jar, with a flag on top.</summary>
    static void Lid(ShapeBuilder m, Colour colour)
    {
        const int wedges = 14;
        static Vector3 GetPoint(float corner, float radius, float y)
        {
            var (sin, cos) = MathF.SinCos(corner * MathF.Tau / wedges);
            return new(sin * radius, y, cos * radius);
        }
        ReadOnlySpan<(float Radius, float Height)> rings = [(0.80f, 1.99f), (0.60f, 2.14f), (0.60f, 2.28f), (0.32f, 2.36f), (0, 2.38f)];
        for (var ring = 0; ring + 1 < rings.Length; ring++)
            for (var i = 0; i < wedges; i++)
            {
                // The cloth is chequered in white, the stand's colour and a mixture of the two.
                var tone = (i % 2, ring % 2) switch { (0, 0) => colour, (1, 1) => White, _ => Lighten(colour, 0.55f) };
                var (lower, upper) = (rings[ring], rings[ring + 1]);
                m.SlopedFace(GetPoint(i, lower.Radius - (ring == 0 && i % 2 == 0 ? 0.07f : 0), lower.Height), GetPoint(i + 1, lower.Radius - (ring == 0 && i % 2 == 1 ? 0.07f : 0), lower.Height), GetPoint(i + 1, upper.Radius, upper.Height), GetPoint(i, upper.Radius, upper.Height), tone);
            }
        m.Lathe(0, 2.10f, 0, [(0.61f, 0), (0.67f, 0.035f), (0.61f, 0.09f)], Sun, sides: 18);
        m.PlaceGroup(0, 2.14f, 0.06f, degrees: 45, bow =>
        {
            foreach (var side in CommonShapes.PlusMinusOne)
            {
                bow.RotatedZ(0, 0, -0.74f, degrees: side * -70, loop => loop.Ball(0, 0.15f, 0, 0.08f, 0.15f, Sun, sides: 8, rings: 5));
                bow.RotatedZ(0, 0, -0.76f, degrees: side * -152, end => end.Box(0, 0.02f, 0, 0.08f, 0.26f, 0.04f, Gold, bevel: 0.01f));
            }
            bow.Ball(0, 0, -0.76f, 0.07f, 0.07f, Gold, sides: 7, rings: 4);
        });
        m.Cylinder(0, 2.36f, 0, 0.028f, 0.62f, Trim, sides: 5, chamfer: 0);
        m.AddSwaying(flag => flag.PlaceGroup(0, 2.72f, 0, degrees: 45, f => f.Extrusion(0.26f, 0.10f, 0, [new(-0.25f, -0.14f), new(0.25f, -0.14f), new(0.14f, 0), new(0.25f, 0.14f), new(-0.25f, 0.14f)], 0.03f, colour, bevel: 0)));
    }
}
