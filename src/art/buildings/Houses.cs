using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>Parts of houses. Only two of a house's sides are ever seen, so both get the same care and the others none.</summary>
static class Houses
{
    /// <summary>Four walls with windows in the two sides that show.</summary>
    /// <param name="door">Where the door stands in the right side, from its middle; none when it isn't a number.</param>
    public static void Walls(ShapeBuilder m, float width, float height, float depth, Colour wall, Colour trim, float door = 0, bool boarded = false)
    {
        m.Box(0, 0, 0, width, height, depth, wall, 0.03f);
        m.Box(0, 0, 0, width + 0.08f, 0.16f, depth + 0.08f, Stone, 0.02f);
        m.Placed(0, 0, 0, 0, side => Front(side, width, depth / 2, height, trim, door, boarded));
        m.Placed(0, 0, 0, 90, side => Front(side, depth, width / 2, height, trim, float.NaN, boarded));
    }

    static void Front(ShapeBuilder m, float width, float out_, float height, Colour trim, float door, bool boarded)
    {
        var count = Math.Max(1, (int)(width / 1.35f));
        for (var i = 0; i < count; i++)
        {
            var x = (i + 0.5f) * width / count - width / 2;
            if (MathF.Abs(x - door) < 0.72f) continue;
            var high = MathF.Min(0.72f, height - 0.85f);
            m.Box(x, 0.55f, -out_, 0.74f, high, 0.08f, Trim, 0.02f);
            m.Box(x, 0.61f, -out_ - 0.035f, 0.60f, high - 0.13f, 0.03f, boarded ? Ink : Glass, 0);
            if (boarded) for (var plank = 0; plank < 2; plank++) m.Leaning(x, 0.62f + high * 0.28f * plank + 0.05f, -out_ - 0.07f, plank == 0 ? 9 : -7, p => p.Box(0, 0, 0, 0.80f, 0.13f, 0.03f, plank == 0 ? Wood : WoodDark, 0));
            else m.Box(x, 0.61f, -out_ - 0.05f, 0.05f, high - 0.13f, 0.02f, Trim, 0);
            m.Box(x, 0.49f, -out_ - 0.06f, 0.86f, 0.07f, 0.16f, trim, 0.02f);
        }
        if (float.IsNaN(door)) return;
        m.Box(door, 0, -out_, 0.96f, 1.18f, 0.10f, trim, 0.03f);
        m.Box(door, 0.02f, -out_ - 0.05f, 0.74f, 1.04f, 0.04f, boarded ? WoodDark : Pale(Glass, 0.1f), 0);
        m.Box(door, 0.02f, -out_ - 0.07f, 0.05f, 1.04f, 0.03f, trim, 0);
        m.Box(door, -0.02f, -out_ - 0.30f, 1.10f, 0.06f, 0.50f, Stone, 0.02f);
    }

    /// <summary>A roof that slopes to all four sides, in rows of shingles.</summary>
    public static void Hipped(ShapeBuilder m, float y, float width, float depth, float rise, Colour colour)
    {
        const int rows = 13;
        var narrow = MathF.Min(width, depth) - 0.5f;
        for (var i = 0; i < rows; i++)
        {
            var off = narrow * i / rows - 0.36f;
            m.Box(0, y + rise * i / rows, 0, width - off, rise / rows + 0.03f, depth - off, i % 2 == 0 ? colour : Deep(colour, 0.05f), 0);
        }
        m.Box(0, y + rise, 0, width - narrow + 0.20f, 0.10f, depth - narrow + 0.20f, Pale(colour, 0.3f), 0.04f);
    }

    /// <summary>A flat roof with a rim, and the boxes that stand on flat roofs.</summary>
    public static void Flat(ShapeBuilder m, float y, float width, float depth, Colour colour)
    {
        m.Box(0, y, 0, width + 0.16f, 0.18f, depth + 0.16f, colour, 0.04f);
        m.Box(0, y + 0.17f, 0, width - 0.14f, 0.02f, depth - 0.14f, Pale(colour, 0.55f), 0);
        if (MathF.Min(width, depth) < 2) return;
        m.Box(width * 0.28f, y + 0.18f, depth * 0.24f, 0.62f, 0.30f, 0.50f, Steel, 0.04f);
        m.Can(-width * 0.30f, y + 0.18f, depth * 0.28f, 0.16f, 0.34f, SteelDark, 8);
    }

    /// <summary>A striped awning over the front.</summary>
    public static void Awning(ShapeBuilder m, float x, float y, float out_, float width, Colour colour)
    {
        var stripes = Math.Max(3, (int)(width / 0.28f) | 1);
        m.Tilted(x, y, -out_, -24, cloth =>
        {
            for (var i = 0; i < stripes; i++) cloth.Box((i + 0.5f) * width / stripes - width / 2, 0, -0.30f, width / stripes, 0.05f, 0.62f, i % 2 == 0 ? colour : White, 0);
        });
    }

    /// <summary>A round sign on a pole or wall that faces the front.</summary>
    public static void Sign(ShapeBuilder m, float x, float y, float z, float radius, Colour colour, Vector2[] symbol, Colour? mark = null)
    {
        m.Disc(x, y, z, radius, 0.09f, White, 14);
        m.Disc(x, y, z - 0.03f, radius * 0.86f, 0.07f, colour, 14);
        m.Cookie(x, y, z - 0.08f, Pieces.Scaled(symbol, radius * 0.56f), 0.06f, mark ?? White, 0.01f);
    }

    public static readonly Vector2[] Cross = [new(0.32f, 0.95f), new(0.32f, 0.32f), new(0.95f, 0.32f), new(0.95f, -0.32f), new(0.32f, -0.32f), new(0.32f, -0.95f),
        new(-0.32f, -0.95f), new(-0.32f, -0.32f), new(-0.95f, -0.32f), new(-0.95f, 0.32f), new(-0.32f, 0.32f), new(-0.32f, 0.95f)];
}
