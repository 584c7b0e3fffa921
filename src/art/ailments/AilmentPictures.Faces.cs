using System.Numerics;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.CloseUps;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

// Ailments of the nose, the lips and the throat.
static partial class AilmentPictures
{
    static KeyValuePair<string, Action<ShapeBuilder>>[] faceAilments =>
    [
        new("campfire_nose", Campfire), new("truffle_hunters_nose", HolidayPig), new("pepper_mill_nose", PepperMill),
            new("perfume_counter_nose", PerfumeBottle), new("snowmans_sniffle", Snowman),
        new("trumpet_lip", TrumpetingSeal), new("kiss_me_not_lips", KissedFrog), new("sour_grape_lips", SourGrapes),
        new("town_criers_throat", Rooster), new("ghost_story_voice", Ghost), new("fire_breathers_cough", Dragon), new("yodellers_rasp", YodellingMountain),
    ];

    static void Campfire(ShapeBuilder m)
    {
        m.Cloud(0.03f, 0.51f, 0.06f, 0.62f, Hex(0xC9CFDB));
        foreach (var side in Sides)
            Capsule(m, new(side * -0.215f, -0.02f, -0.02f * side), new(side * 0.2f, 0.075f, -0.02f * side - 0.05f), 0.042f, 0.042f,
                side < 0 ? Bark : Darken(Bark, 0.12f));
        var fire = m.CreateSdf(Hex(0xFF9A3D));
        fire.Ellipsoid(new(0, 0.19f, 0), new(0.18f, 0.14f, 0.14f), blend: 0);
        foreach (var (x, y, radius) in new[] { (-0.18f, 0.37f, 0.08f), (-0.01f, 0.47f, 0.12f), (0.17f, 0.39f, 0.08f) })
            fire.Capsule(new(x * 0.6f, 0.2f, 0), new(x, y, 0), radius, 0.01f, blend: 0.03f);
        fire.Tint(new(0, 0.17f, -0.15f), new(0.15f, 0.17f, 0.12f), Hex(0xFFF08A), strength: 1);
        m.Face(fire, 0, 0.225f, size: 1.1f, Expression.Laughs);
        fire.AddTo(m);
    }

    /// <summary>A truffle pig on holiday, in a straw hat.</summary>
    static void HolidayPig(ShapeBuilder m)
    {
        var pig = m.CreateSdf(Hex(0xFFB0BE));
        pig.Ellipsoid(new(0, 0.22f, 0), new(0.22f, 0.2f, 0.18f), blend: 0);
        foreach (var side in Sides) pig.Capsule(new(side * 0.15f, 0.34f, -0.02f), new(side * 0.25f, 0.35f, -0.06f), 0.058f, 0.02f, blend: 0.01f);
        m.Face(pig, 0, 0.265f, size: 1.15f, Expression.Laughs, eyeDistance: 0.092f, mouthDistance: 0);
        pig.AddTo(m);
        var snout = m.CreateSdf(Hex(0xFF8FA6));
        snout.Ellipsoid(new(0, 0.165f, -0.18f), new(0.092f, 0.07f, 0.045f), blend: 0);
        foreach (var side in Sides) snout.AddDecal(m, Speakers.circle, side * 0.034f, 0.168f, new(0.015f, 0.022f), Hex(0x9A3E55), lift: 0.004f);
        snout.AddTo(m);
        m.RotatedZ(0, 0.385f, -0.02f, degrees: -6, hat =>
        {
            hat.PlaceGroup(Matrix4x4.CreateScale(1, 1, 0.8f), brim =>
                brim.Lathe(0, 0, 0, [(0.1f, -0.004f), (0.245f, 0), (0.252f, 0.012f), (0.12f, 0.032f)], Hex(0xF6D37C), sides: 16));
            hat.Lathe(0, 0.018f, 0, [(0.142f, 0), (0.136f, 0.06f), (0.1f, 0.105f), (0, 0.118f)], Hex(0xF6D37C), sides: 14);
            hat.Lathe(0, 0.02f, 0, [(0.146f, 0), (0.143f, 0.036f)], Red, sides: 14);
        });
    }

    static void PepperMill(ShapeBuilder m)
    {
        var mill = m.CreateSdf(Hex(0xB9794A));
        mill.OvalLoft(blend: 0, pleats: 0, (-0.06f, 0.15f, 0.135f, 0), (0, 0.145f, 0.13f, 0), (0.1f, 0.15f, 0.14f, 0), (0.22f, 0.155f, 0.145f, 0),
            (0.33f, 0.095f, 0.088f, 0));
        m.Face(mill, 0, 0.19f, size: 1.05f, Expression.Sour, eyeDistance: 0.075f, mouthDistance: 0.125f);
        mill.AddTo(m);
        var nose = m.CreateSdf(Red);
        nose.Ellipsoid(new(0, 0.14f, -0.165f), new(0.046f, 0.04f, 0.04f), blend: 0);
        nose.AddTo(m);
        var top = m.CreateSdf(Hex(0xB9794A));
        top.Ellipsoid(new(0, 0.4f, 0), new(0.125f, 0.078f, 0.11f), blend: 0);
        top.AddTo(m);
        m.Lathe(0, 0.322f, 0, [(0.1f, 0), (0.104f, 0.012f), (0.1f, 0.024f)], Steel, sides: 12);
        m.Ball(0, 0.495f, 0, 0.036f, 0.034f, Gold);
        foreach (var (x, y, size) in new[] { (-0.225f, 0.11f, 0.022f), (-0.26f, 0.01f, 0.017f), (-0.2f, -0.04f, 0.019f), (0.225f, 0.09f, 0.02f),
            (0.265f, 0, 0.018f), (0.205f, -0.035f, 0.022f) })
            m.Ball(x, y, 0, size, size, Ink);
    }

    static void PerfumeBottle(ShapeBuilder m)
    {
        var flask = m.CreateSdf(Hex(0xF9A8D0));
        flask.RoundedBox(new(0, 0.18f, 0), new(0.2f, 0.185f, 0.11f), cornerRadius: 0.085f);
        flask.Tint(new(-0.11f, 0.3f, -0.11f), new(0.09f, 0.05f, 0.05f), White, strength: 0.9f);
        m.Face(flask, 0, 0.215f, size: 1.2f, Expression.Queasy);
        flask.AddTo(m);
        m.Lathe(0, 0.355f, 0, [(0.062f, 0), (0.068f, 0.01f), (0.068f, 0.044f), (0.046f, 0.054f), (0.046f, 0.1f), (0, 0.108f)], Gold, sides: 12);
        m.Rope(radius: 0.014f, Gold, new(0.03f, 0.43f, 0), new(0.14f, 0.46f, 0), new(0.205f, 0.42f, 0));
        m.Ellipsoid(0.245f, 0.385f, 0, 0.06f, 0.05f, 0.05f, Violet, degrees: -35);
        foreach (var (x, y, size) in new[] { (-0.11f, 0.44f, 0.026f), (-0.19f, 0.48f, 0.034f), (-0.19f, 0.395f, 0.03f), (-0.275f, 0.435f, 0.038f) })
            m.Ball(x, y, 0, size, size, Hex(0xFFE3F1));
    }

    static void Snowman(ShapeBuilder m)
    {
        var snow = m.CreateSdf(White);
        snow.Ellipsoid(new(0, 0.02f, 0), new(0.2f, 0.12f, 0.16f), blend: 0);
        snow.Ellipsoid(new(0, 0.27f, 0), new(0.178f, 0.17f, 0.16f), blend: 0.01f);
        m.Face(snow, 0, 0.3f, size: 1.1f, Expression.Smug, mouthDistance: 0.125f);
        snow.AddTo(m);
        m.PlaceGroup(Matrix4x4.CreateRotationX(-1.5f) * Matrix4x4.CreateRotationY(0.5f) * Matrix4x4.CreateTranslation(0, 0.25f, -0.14f),
            carrot => carrot.Lathe(0, 0, 0, [(0.034f, 0), (0.03f, 0.04f), (0, 0.16f)], Orange, sides: 10));
        m.Drop(-0.085f, 0.19f, -0.28f, 0.03f);
        m.Scarf(0.115f, 0.14f, Red, 0.135f);
        m.TopHat(0.03f, 0.415f, 0, 0.16f, degrees: -10, Ink, Blue);
    }

    static void TrumpetingSeal(ShapeBuilder m)
    {
        var seal = m.CreateSdf(Hex(0x7F93B4));
        seal.Ellipsoid(new(-0.04f, 0.29f, 0), new(0.175f, 0.165f, 0.15f), blend: 0);
        seal.Ellipsoid(new(-0.04f, 0.09f, 0.02f), new(0.185f, 0.14f, 0.14f), blend: 0.06f);
        foreach (var side in Sides)
            seal.Capsule(new(-0.04f + side * 0.14f, 0.06f, -0.03f), new(-0.04f + side * 0.25f, -0.01f, -0.08f), 0.052f, 0.026f, blend: 0.02f);
        seal.Tint(new(-0.04f, 0.08f, -0.12f), new(0.13f, 0.13f, 0.1f), Hex(0xDDE6F4), strength: 1);
        m.Face(seal, -0.04f, 0.33f, size: 1, Expression.Laughs, mouthDistance: 0);
        seal.AddTo(m);
        var horn = m.CreateSdf(Gold);
        horn.Capsule(new(-0.03f, 0.235f, -0.19f), new(0.19f, 0.27f, -0.2f), 0.019f, 0.022f, blend: 0);
        horn.Capsule(new(0.17f, 0.268f, -0.2f), new(0.275f, 0.29f, -0.2f), 0.024f, 0.088f, blend: 0.02f);
        horn.Torus(new(0.085f, 0.215f, -0.195f), 0.055f, 0.034f, 0.013f, blend: 0.004f);
        horn.AddTo(m);
        m.Ellipsoid(0.325f, 0.3f, -0.23f, 0.034f, 0.074f, 0.05f, Darken(Gold, 0.35f), degrees: -12);
        m.MusicNote(0.185f, 0.43f, -0.05f, 0.12f, Violet);
    }

    static readonly Platform.Ui.Outline kissMark = Platform.Ui.Outline.ParsePath("M -1 0 Q -0.5 -0.95 0 -0.55 Q 0.5 -0.95 1 0 Q 0.5 -0.10 0 -0.10 Q -0.5 -0.10 -1 0 Z M -0.92 0.18 Q 0 0.05 0.92 0.18 Q 0.5 0.95 0 0.95 Q -0.5 0.95 -0.92 0.18 Z");

    /// <summary>A grumpy frog that wears a crown but hasn't turned into a prince.</summary>
    static void KissedFrog(ShapeBuilder m)
    {
        var frog = m.CreateSdf(Hex(0x45B8A0));
        frog.Ellipsoid(new(0, 0.17f, 0), new(0.23f, 0.165f, 0.17f), blend: 0);
        foreach (var side in Sides) frog.Ellipsoid(new(side * 0.125f, 0.305f, -0.02f), new(0.082f, 0.082f, 0.08f), blend: 0.03f);
        frog.Tint(new(0, 0.05f, -0.15f), new(0.2f, 0.1f, 0.12f), Hex(0xDFF5C8), strength: 1);
        m.Face(frog, 0, 0.312f, size: 1.15f, Expression.Cross, eyeDistance: 0.109f, mouthDistance: 0.15f, iris: Hex(0xC58A1E));
        frog.AddDecal(m, kissMark, 0.15f, 0.185f, new(0.058f, 0.044f), Hex(0xF03E62), lift: 0.006f, degrees: 20);
        frog.AddTo(m);
        m.Lathe(0, 0.33f, 0, [(0.075f, 0), (0.082f, 0.045f)], Gold, sides: 12);
        for (var i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 7);
            Capsule(m, new(sin * 0.076f, 0.37f, cos * 0.076f), new(sin * 0.09f, 0.44f, cos * 0.09f), 0.022f, 0.009f, Gold);
            m.Ball(sin * 0.091f, 0.45f, cos * 0.091f, 0.015f, 0.015f, i % 2 == 0 ? Red : Blue);
        }
    }

    static void SourGrapes(ShapeBuilder m)
    {
        m.Rope(radius: 0.016f, Bark, new(0, 0.42f, 0), new(0.01f, 0.49f, 0), new(0.06f, 0.54f, 0));
        foreach (var side in Sides) m.Ellipsoid(side * 0.1f, 0.455f, 0.01f, 0.095f, 0.052f, 0.02f, side < 0 ? Leaf : LeafDark, degrees: side * 24);
        var grapes = m.CreateSdf(Hex(0x8C63C9));
        foreach (var (y, count) in new[] { (0.39f, 4), (0.29f, 5), (0.19f, 4), (0.09f, 3), (0, 2) })
            for (var i = 0; i < count; i++) grapes.Ellipsoid(new((i - (count - 1) / 2f) * 0.105f, y, 0), new(0.066f, 0.066f, 0.066f), blend: 0.002f);
        grapes.Ellipsoid(new(0, 0.24f, -0.04f), new(0.165f, 0.14f, 0.085f), blend: 0.012f);
        m.Face(grapes, 0, 0.275f, size: 1.2f, Expression.Sour);
        grapes.AddTo(m);
    }

    static void Rooster(ShapeBuilder m)
    {
        var comb = m.CreateSdf(Red);
        foreach (var (x, y) in new[] { (-0.07f, 0.49f), (0, 0.525f), (0.07f, 0.49f) })
            comb.Capsule(new(x * 0.6f, 0.4f, 0), new(x, y, 0), 0.038f, 0.032f, blend: 0.01f);
        comb.AddTo(m);
        foreach (var (x, y, colour) in new[] { (0.3f, 0.26f, Sea), (0.29f, 0.16f, Blue), (0.255f, 0.07f, Violet) })
            Capsule(m, new(0.1f, 0.06f, 0.08f), new(x, y, 0.08f), 0.04f, 0.03f, colour);
        var rooster = m.CreateSdf(Cream);
        rooster.Ellipsoid(new(0, 0.29f, 0), new(0.165f, 0.155f, 0.145f), blend: 0);
        rooster.Ellipsoid(new(0, 0.07f, 0), new(0.195f, 0.125f, 0.16f), blend: 0.06f);
        m.Face(rooster, 0, 0.335f, size: 1, Expression.Laughs, mouthDistance: 0);
        rooster.AddTo(m);
        var beak = m.CreateSdf(Orange, cellSize: 0.02f);
        beak.Capsule(new(0, 0.28f, -0.13f), new(0, 0.29f, -0.235f), 0.044f, 0.01f, blend: 0);
        beak.Capsule(new(0, 0.24f, -0.13f), new(0, 0.195f, -0.205f), 0.036f, 0.01f, blend: 0);
        beak.AddTo(m);
        foreach (var side in Sides) m.Ellipsoid(side * 0.026f, 0.17f, -0.15f, 0.026f, 0.042f, 0.022f, Red);
        m.Scarf(0.125f, 0.13f, Blue, 0.15f);
        foreach (var side in Sides) Capsule(m, new(side * 0.07f, -0.04f, 0), new(side * 0.08f, -0.095f, -0.02f), 0.014f, 0.014f, Orange);
    }

    static void Ghost(ShapeBuilder m)
    {
        var ghost = m.CreateSdf(Hex(0xF4F1FF));
        ghost.Ellipsoid(new(0, 0.33f, 0), new(0.185f, 0.185f, 0.155f), blend: 0);
        ghost.OvalLoft(blend: 0.03f, pleats: 7, (-0.03f, 0.215f, 0.165f, 0), (0.15f, 0.195f, 0.155f, 0), (0.33f, 0.18f, 0.15f, 0));
        foreach (var side in Sides)
            ghost.CapsuleChain(blend: 0.02f, (side * 0.15f, 0.22f, -0.02f, 0.055f), (side * 0.24f, 0.28f, -0.05f, 0.042f), (side * 0.275f, 0.36f, -0.06f, 0.034f));
        m.Face(ghost, 0, 0.365f, size: 1.15f, Expression.Sings);
        ghost.AddTo(m);
        m.Scarf(0.185f, 0.165f, Violet, 0.155f);
    }

    static void Dragon(ShapeBuilder m)
    {
        var scales = m.CreateSdf(Hex(0x9B7BE0));
        scales.Ellipsoid(new(0, 0.27f, 0), new(0.2f, 0.17f, 0.165f), blend: 0);
        scales.Ellipsoid(new(0, 0.175f, -0.1f), new(0.15f, 0.088f, 0.115f), blend: 0.04f);
        foreach (var side in Sides)
        {
            scales.Ellipsoid(new(side * 0.062f, 0.235f, -0.185f), new(0.034f, 0.028f, 0.03f), blend: 0.02f);
            scales.Capsule(new(side * 0.17f, 0.28f, 0.02f), new(side * 0.285f, 0.33f, 0.03f), 0.06f, 0.012f, blend: 0.02f);
        }
        m.Face(scales, 0, 0.325f, size: 1.05f, Expression.Sad, eyeDistance: 0.086f, mouthDistance: 0);
        foreach (var side in Sides) scales.AddDecal(m, Speakers.circle, side * 0.062f, 0.238f, new(0.013f, 0.01f), Hex(0x4A2F7C), lift: 0.004f);
        scales.AddTo(m);
        foreach (var side in Sides) Capsule(m, new(side * 0.085f, 0.4f, 0), new(side * 0.13f, 0.51f, 0.02f), 0.034f, 0.008f, Cream);
        m.Ellipsoid(0, 0.135f, -0.19f, 0.074f, 0.04f, 0.03f, Hex(0x6B1A30));
        var flame = m.CreateSdf(Hex(0xFF9A3D));
        flame.Capsule(new(0, 0.115f, -0.22f), new(0, 0, -0.23f), 0.04f, 0.086f, blend: 0);
        foreach (var (x, y) in new[] { (-0.09f, -0.09f), (0, -0.115f), (0.09f, -0.09f) })
            flame.Capsule(new(x * 0.5f, 0, -0.23f), new(x, y, -0.23f), 0.05f, 0.01f, blend: 0.01f);
        flame.Tint(new(0, 0.02f, -0.32f), new(0.07f, 0.09f, 0.08f), Hex(0xFFF08A), strength: 1);
        flame.AddTo(m);
        m.Cloud(0.235f, 0.48f, 0.02f, 0.42f, Hex(0xC9CFDB));
    }

    static void YodellingMountain(ShapeBuilder m)
    {
        var rock = m.CreateSdf(Hex(0x8AA0C8));
        rock.OvalLoft(blend: 0, pleats: 0, (0, 0.275f, 0.18f, 0), (0.14f, 0.215f, 0.165f, 0), (0.3f, 0.13f, 0.115f, 0), (0.43f, 0.035f, 0.035f, 0));
        foreach (var side in Sides) rock.Capsule(new(side * 0.2f, 0.02f, 0.02f), new(side * 0.235f, 0.15f, 0.03f), 0.08f, 0.03f, blend: 0.02f);
        m.Face(rock, 0, 0.195f, size: 1.1f, Expression.Sings, eyeDistance: 0.07f);
        rock.AddTo(m);
        var snow = m.CreateSdf(White);
        snow.OvalLoft(blend: 0, pleats: 0, (0.29f, 0.148f, 0.132f, 0), (0.36f, 0.094f, 0.086f, 0), (0.44f, 0.034f, 0.034f, 0));
        for (var i = -1; i <= 1; i++)
            snow.Capsule(new(i * 0.085f, 0.31f, -0.085f), new(i * 0.095f, 0.27f - (i == 0 ? 0.015f : 0), -0.105f), 0.036f, 0.022f, blend: 0.01f);
        snow.AddTo(m);
        m.RotatedZ(0.01f, 0.425f, 0, degrees: -8, hat =>
        {
            hat.Lathe(0, 0, 0, [(0.06f, -0.004f), (0.12f, 0), (0.124f, 0.01f), (0.07f, 0.022f)], Hex(0x3F8E5C), sides: 14);
            hat.Lathe(0, 0.012f, 0, [(0.078f, 0), (0.066f, 0.07f), (0.03f, 0.095f), (0, 0.096f)], Hex(0x3F8E5C), sides: 14);
            hat.Lathe(0, 0.016f, 0, [(0.081f, 0), (0.078f, 0.022f)], Red, sides: 14);
            hat.Ellipsoid(0.09f, 0.09f, 0, 0.02f, 0.074f, 0.012f, White, degrees: -22);
        });
        m.Lathe(0, -0.03f, 0, [(0.2f, 0), (0.31f, 0.02f), (0.29f, 0.045f), (0.2f, 0.06f)], Leaf, sides: 16);
    }
}
