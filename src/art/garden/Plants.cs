using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>
/// The medicinal plants by their numbers: aloe vera, blue dish fungus, dandelion, guarana berries, honey melon, pigtail fungus.
/// Each grows on one patch, from a seedling to harvest.
/// </summary>
public static class Plants
{
    public const int Kinds = 6, Stages = 5;

    /// <summary>Earth of a patch: not cleared yet, ready for seeds, or worn out.</summary>
    public enum Ground { Wild, Ready, Weary }

    static readonly Lazy<StillShape>[] growing = [.. Enumerable.Range(0, Kinds * Stages).Select(i => new Lazy<StillShape>(() => StillShape.Of(m => Grow(m, i / Stages, i % Stages))))];
    static readonly Lazy<StillShape>[] withered = [.. Enumerable.Range(0, Kinds).Select(kind => new Lazy<StillShape>(() => StillShape.Of(m => Wither(m, kind))))];
    static readonly StillShape[] patches = [.. Enum.GetValues<Ground>().Select(ground => StillShape.Of(m => Patch(m, ground)))];

    public static StillShape Patch(Ground ground) => patches[(int)ground];

    /// <param name="share">0 has just been seeded, 1 is ripe.</param>
    public static StillShape Growing(int kind, float share) => growing[Known(kind) * Stages + Math.Clamp((int)(share * (Stages - 1)), 0, Stages - 1)].Value;

    public static StillShape Withered(int kind) => withered[Known(kind)].Value;

    static int Known(int kind) => Math.Clamp(kind, 0, Kinds - 1);

    internal static void Patch(ShapeBuilder m, Ground ground)
    {
        var soil = ground switch { Ground.Wild => Hex(0xA9B56E), Ground.Ready => Soil, _ => Hex(0xB9A58F) };
        m.Box(0, -0.02f, 0, 1.44f, 0.13f, 1.44f, ground == Ground.Wild ? LeafDark : Wood, 0.03f);
        m.Box(0, 0, 0, 1.28f, 0.15f, 1.28f, soil, 0.02f);
        if (ground != Ground.Wild)
        {
            for (var row = 0; row < 3; row++) m.Pipe(0, 0.14f, -0.38f + row * 0.38f, 0.075f, 1.16f, Deep(soil, 0.08f), 6);
            return;
        }
        for (var i = 0; i < 8; i++) m.Lathe(MathF.Sin(i * 2.4f) * 0.48f, 0.12f, MathF.Cos(i * 1.9f) * 0.48f, [(0.08f, 0), (0, 0.22f + i % 3 * 0.10f)], i % 2 == 0 ? LeafDark : Hex(0x93AE62), 4);
        m.Ball(0.30f, 0.18f, -0.26f, 0.16f, 0.11f, Stone, 6, 4);
    }

    /// <summary>For pictures: the ripe plant without its patch.</summary>
    internal static void Ripe(ShapeBuilder m, int kind) => One(m, kind, 1);

    static void Grow(ShapeBuilder m, int kind, int stage)
    {
        if (stage == 0)
        {
            for (var i = 0; i < 4; i++)
            {
                var (x, z) = (i % 2 * 0.56f - 0.28f, i / 2 * 0.56f - 0.28f);
                m.Ball(x, 0.18f, z, 0.08f, 0.05f, Deep(Soil), 6, 3);
                foreach (var side in Pieces.Sides) m.Ball(x + side * 0.04f, 0.25f, z, 0.045f, 0.03f, LeafLight, 5, 3);
            }
            return;
        }
        var size = 0.45f + 0.55f * stage / (Stages - 1);
        for (var i = 0; i < 4; i++)
        {
            var place = Matrix4x4.CreateScale(size * 0.62f) * Matrix4x4.CreateRotationY(i * 0.4f) * Matrix4x4.CreateTranslation(i % 2 * 0.60f - 0.30f, 0.15f, i / 2 * 0.60f - 0.30f);
            m.Placed(place, plant => One(plant, kind, stage / (Stages - 1f)));
        }
    }

    static void One(ShapeBuilder m, int kind, float ripe)
    {
        var isRipe = ripe >= 1;
        switch (kind)
        {
            case 0:
                for (var i = 0; i < 7; i++)
                    m.Placed(0, 0, 0, i * 51, leaf => leaf.Tilted(0, 0, -0.05f, i % 2 == 0 ? -34 : -14, blade => blade.Lathe(0, 0, 0, [(0.09f, 0), (0.11f, 0.22f), (0, 0.80f)], i % 2 == 0 ? Hex(0x5FBF86) : Hex(0x86D8A4), 5)));
                if (isRipe) { m.Can(0, 0.4f, 0, 0.03f, 0.56f, Green, 5, 0); m.Lathe(0, 0.85f, 0, [(0.10f, 0), (0.08f, 0.16f), (0, 0.32f)], Orange, 6); }
                break;
            case 1:
                Mushroom(m, 0, 0, 0.92f, Blue, [(0.46f, 0), (0.48f, 0.10f), (0.34f, 0.12f), (0, 0.04f)]);
                Mushroom(m, 0.30f, -0.18f, 0.5f, Hex(0x8ED5F7), [(0.40f, 0), (0.42f, 0.10f), (0.30f, 0.12f), (0, 0.04f)]);
                if (isRipe) for (var i = 0; i < 5; i++) m.Ball(MathF.Sin(i * 1.26f) * 0.28f, 0.80f, MathF.Cos(i * 1.26f) * 0.28f, 0.055f, 0.05f, White, 5, 3);
                break;
            case 2:
                for (var i = 0; i < 6; i++) m.Placed(0, 0, 0, i * 60, leaf => leaf.Tilted(0, 0.02f, -0.04f, -66, blade => blade.Ball(0, 0.22f, 0, 0.09f, 0.24f, i % 2 == 0 ? Leaf : LeafDark, 5, 3)));
                m.Can(0, 0, 0, 0.035f, 0.70f, LeafLight, 5, 0);
                if (isRipe) { m.Ball(0, 0.78f, 0, 0.20f, 0.13f, Sun, 9, 4); m.Ball(0, 0.84f, 0, 0.12f, 0.11f, Orange, 7, 4); }
                else m.Ball(0, 0.72f, 0, 0.10f, 0.12f, Leaf, 6, 4);
                break;
            case 3:
                m.Can(0, 0, 0, 0.05f, 0.44f, Bark, 5, 0);
                m.Ball(0, 0.58f, 0, 0.36f, 0.30f, Leaf, 9, 6);
                m.Ball(-0.10f, 0.78f, -0.04f, 0.24f, 0.18f, LeafLight, 8, 5);
                if (isRipe)
                    for (var i = 0; i < 7; i++)
                    {
                        var (sin, cos) = MathF.SinCos(i * 0.9f + 2.1f);
                        m.Ball(sin * 0.34f, 0.46f + i % 3 * 0.14f, cos * 0.34f, 0.085f, 0.085f, Red, 6, 4);
                    }
                break;
            case 4:
                for (var i = 0; i < 5; i++) m.Placed(0, 0, 0, i * 72, leaf => leaf.Tilted(0, 0.04f, 0, -74, blade => blade.Ball(0, 0.34f, 0, 0.17f, 0.19f, i % 2 == 0 ? Leaf : LeafDark, 6, 3)));
                m.Ball(0, 0.14f + 0.16f * ripe, 0, 0.16f + 0.20f * ripe, 0.12f + 0.18f * ripe, isRipe ? Sun : LeafLight, 10, 7);
                if (isRipe) for (var i = 0; i < 6; i++) m.Placed(0, 0.30f, 0, i * 60, stripe => stripe.Tilted(0, 0, 0, -45, s => s.Box(0, 0.30f, 0, 0.05f, 0.055f, 0.14f, Cream, 0)));
                m.Can(0.04f, 0.26f + 0.30f * ripe, 0, 0.03f, 0.12f, Green, 5, 0);
                break;
            default:
                Mushroom(m, 0, 0, 1, Pink, [(0.34f, 0), (0.32f, 0.14f), (0.18f, 0.28f), (0, 0.32f)]);
                Mushroom(m, -0.28f, -0.16f, 0.55f, Hex(0xFFC0D2), [(0.34f, 0), (0.32f, 0.14f), (0.18f, 0.28f), (0, 0.32f)]);
                if (isRipe) // the curl that gives it its name
                    for (var i = 0; i < 9; i++) { var (sin, cos) = MathF.SinCos(i * 0.95f); m.Ball(sin * 0.08f, 0.98f + i * 0.035f, cos * 0.08f, 0.05f, 0.045f, Hex(0xF0789A), 5, 3); }
                break;
        }
    }

    static void Mushroom(ShapeBuilder m, float x, float z, float size, Colour cap, (float Radius, float Height)[] profile)
    {
        m.Lathe(x, 0, z, [(0.13f * size, 0), (0.10f * size, 0.3f * size), (0.11f * size, 0.68f * size)], Cream, 8);
        m.Lathe(x, 0.66f * size, z, [.. profile.Select(p => (p.Radius * size, p.Height * size))], cap, 11);
    }

    static void Wither(ShapeBuilder m, int kind)
    {
        for (var i = 0; i < 4; i++)
        {
            var (x, z) = (i % 2 * 0.60f - 0.30f, i / 2 * 0.60f - 0.30f);
            var dry = kind is 1 or 5 ? Hex(0xA7988E) : Hex(0xB59F6A);
            m.Leaning(x, 0.13f, z, i % 2 == 0 ? 38 : -44, stem => { stem.Can(0, 0, 0, 0.025f, 0.34f, dry, 4, 0); stem.Ball(0, 0.36f, 0, 0.10f, 0.06f, Deep(dry, 0.15f), 5, 3); });
            m.Ball(x + 0.08f, 0.17f, z - 0.08f, 0.12f, 0.04f, dry, 5, 3);
        }
    }
}
