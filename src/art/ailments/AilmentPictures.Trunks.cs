using System.Numerics;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.CloseUps;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

// Ailments of the heart, the lungs, the tummy and the kidneys.
static partial class AilmentPictures
{
    static KeyValuePair<string, Action<ShapeBuilder>>[] trunkAilments =>
    [
        new("fluttering_heart", FlutteringHeart), new("broken_lift_heart", HeartCarryingPiano), new("penalty_shootout_heart", FootballHeart),
            new("ballroom_heart", BallroomHeart),
        new("whistling_lungs", Accordion), new("balloon_blowers_lungs", Balloon), new("second_helping_tummy", Dumplings),
            new("picnic_tummy", Sandwich),
        new("roller_coaster_tummy", Pancakes), new("unripe_apple_tummy", UnripeApple), new("explorers_stomach", UnknownBerry),
            new("banquet_belly", Jelly),
        new("lazy_kidneys", LazyKidneys), new("pebble_kidneys", KidneyOnPebbles),
    ];

    static void FlutteringHeart(ShapeBuilder m)
    {
        foreach (var side in Sides)
        {
            var wing = m.CreateSdf(White);
            foreach (var (x, y, tipRadius) in new[] { (0.35f, 0.42f, 0.036f), (0.345f, 0.33f, 0.034f), (0.3f, 0.25f, 0.032f) })
                wing.Capsule(new(side * 0.12f, 0.27f, 0.05f), new(side * x, y, 0.05f), 0.062f, tipRadius, blend: 0.006f);
            wing.AddTo(m);
        }
        var heart = m.CreateSdf(Hex(0xFF6F91));
        heart.Heart(0, 0.24f, 0, size: 1.45f);
        m.Face(heart, 0, 0.285f, size: 1.15f, Expression.Laughs, eyeDistance: 0.07f);
        heart.AddTo(m);
        m.PlaceGroup(Matrix4x4.CreateRotationZ(0.12f) * Matrix4x4.CreateTranslation(0.02f, -0.01f, -0.13f), letter =>
        {
            letter.Box(0, -0.06f, 0, 0.215f, 0.125f, 0.02f, Cream, bevel: 0.008f);
            foreach (var side in Sides) Capsule(letter, new(side * 0.098f, 0.056f, -0.01f), new(0, -0.006f, -0.014f), 0.006f, 0.006f, WoodDark);
            letter.Extrusion(0, -0.008f, -0.014f, CommonShapes.Scaled(CommonShapes.Heart, 0.026f), 0.012f, Red, bevel: 0.004f);
        });
    }

    static void HeartCarryingPiano(ShapeBuilder m)
    {
        var heart = m.CreateSdf(Red);
        foreach (var side in Sides) heart.Capsule(new(side * 0.125f, 0.19f, 0), new(0, 0.03f, 0), 0.13f, 0.06f, blend: 0.02f);
        m.Face(heart, 0, 0.175f, size: 1.2f, Expression.Sour, eyeDistance: 0.082f);
        foreach (var side in Sides)
            heart.CapsuleChain(blend: 0.01f, (side * 0.215f, 0.15f, -0.02f, 0.036f), (side * 0.28f, 0.2f, -0.06f, 0.03f), (side * 0.255f, 0.3f, -0.1f, 0.034f));
        heart.AddTo(m);
        var piano = m.CreateSdf(Hex(0x6C4A3C));
        piano.RoundedBox(new(0, 0.415f, 0.01f), new(0.29f, 0.115f, 0.09f), cornerRadius: 0.018f);
        piano.RoundedBox(new(0, 0.36f, -0.08f), new(0.29f, 0.026f, 0.08f), cornerRadius: 0.012f, blend: 0.004f);
        piano.AddTo(m);
        m.Box(0, 0.38f, -0.115f, 0.5f, 0.014f, 0.075f, White, bevel: 0.004f);
        for (var i = 0; i < 9; i++) if (i % 3 != 2) m.Box(-0.22f + i * 0.055f, 0.392f, -0.1f, 0.022f, 0.014f, 0.045f, Ink, bevel: 0.003f);
        m.Box(0, 0.425f, -0.088f, 0.12f, 0.075f, 0.01f, Cream, bevel: 0.003f);
    }

    static void FootballHeart(ShapeBuilder m)
    {
        var ball = m.CreateSdf(White);
        ball.Heart(0, 0.25f, 0, size: 1.7f);
        var patch = new Platform.Ui.Outline().Star(0, 0, 1, 0.809f);
        foreach (var (x, y, size, degrees) in new[] { (-0.19f, 0.43f, 0.062f, 10), (0.19f, 0.43f, 0.062f, -10), (0, 0.06f, 0.06f, 36), (0, 0.4f, 0.046f, 0) })
            ball.AddDecal(m, patch, x, y, new(size), Ink, lift: 0.004f, degrees);
        m.Face(ball, 0, 0.29f, size: 1.2f, Expression.Scared);
        ball.AddTo(m);
    }

    static void BallroomHeart(ShapeBuilder m)
    {
        foreach (var side in Sides)
        {
            m.Rope(radius: 0.017f, Ink, new(side * 0.05f, 0.06f, 0), new(side * (side < 0 ? 0.11f : 0.075f), -0.01f, 0), new(side * 0.12f, -0.075f, 0));
            m.Ellipsoid(side * 0.145f, -0.085f, -0.02f, 0.05f, 0.026f, 0.035f, Ink);
            m.Rope(radius: 0.016f, Red, new(side * 0.2f, 0.26f, 0), new(side * 0.29f, 0.25f, -0.02f), new(side * 0.31f, 0.35f, -0.03f));
            m.Ball(side * 0.312f, 0.365f, -0.03f, 0.036f, 0.036f, White);
        }
        var heart = m.CreateSdf(Red);
        heart.Heart(0, 0.22f, 0, size: 1.5f);
        m.Face(heart, 0, 0.265f, size: 1.1f, Expression.Smug, eyeDistance: 0.072f);
        heart.AddTo(m);
        m.BowTie(0.07f, -0.125f, Gold);
        m.TopHat(0.03f, 0.415f, 0, 0.145f, degrees: -12, Ink, Violet);
    }

    static void Accordion(ShapeBuilder m)
    {
        var bellows = m.CreateSdf(Hex(0xFFA9BC));
        for (var i = -3; i <= 3; i++) bellows.RoundedBox(new(i * 0.052f, 0.22f + (3 - Math.Abs(i)) * 0.01f, 0), new(0.03f, 0.17f, 0.11f), cornerRadius: 0.024f, blend: 0.012f);
        m.Face(bellows, 0, 0.275f, size: 1.15f, Expression.Sings, eyeDistance: 0.072f);
        bellows.AddTo(m);
        foreach (var side in Sides)
        {
            var end = m.CreateSdf(Red);
            end.RoundedBox(new(side * 0.235f, 0.215f, 0), new(0.055f, 0.2f, 0.13f), cornerRadius: 0.026f, blend: 0, degrees: side * 6);
            end.AddTo(m);
            for (var i = 0; i < 5; i++)
                if (side < 0) m.Ball(side * 0.235f + i * 0.003f, 0.08f + i * 0.066f, -0.13f, 0.017f, 0.017f, Cream);
                else m.Box(side * 0.245f - i * 0.003f, 0.055f + i * 0.066f, -0.135f, 0.07f, 0.05f, 0.012f, White, bevel: 0.004f);
        }
        m.MusicNote(-0.05f, 0.47f, -0.03f, 0.11f, Violet);
        m.MusicNote(0.13f, 0.5f, -0.03f, 0.09f, Blue, degrees: 8);
    }

    /// <summary>A balloon that is out of breath, between two smaller balloons.</summary>
    static void Balloon(ShapeBuilder m)
    {
        m.Rope(radius: 0.008f, SteelDark, new(0, 0, 0), new(0.03f, -0.05f, 0), new(-0.02f, -0.1f, 0), new(0.02f, -0.16f, 0));
        foreach (var (x, y, colour) in new[] { (-0.225f, 0.42f, Sun), (0.235f, 0.41f, Blue) })
        {
            m.Ellipsoid(x, y, 0.08f, 0.1f, 0.12f, 0.09f, colour, degrees: x * -60, sides: 12);
            m.Rope(radius: 0.006f, SteelDark, new(x, y - 0.11f, 0.08f), new(x * 0.6f, 0.1f, 0.08f), new(0.01f, -0.06f, 0.04f));
        }
        var balloon = m.CreateSdf(Red);
        balloon.Ellipsoid(new(0, 0.27f, 0), new(0.205f, 0.225f, 0.19f), blend: 0);
        balloon.Capsule(new(0, 0.05f, 0), new(0, 0.012f, 0), 0.014f, 0.034f, blend: 0.02f);
        foreach (var side in Sides) balloon.Ellipsoid(new(side * 0.105f, 0.19f, -0.1f), new(0.08f, 0.066f, 0.08f), blend: 0.03f);
        balloon.Tint(new(-0.09f, 0.42f, -0.12f), new(0.07f, 0.05f, 0.07f), White, strength: 0.9f);
        m.Face(balloon, 0, 0.305f, size: 1.15f, Expression.Gasps, mouthDistance: 0.11f);
        balloon.AddTo(m);
    }

    static void Dumplings(ShapeBuilder m)
    {
        m.PlaceGroup(Matrix4x4.CreateScale(1, 1, 0.8f) * Matrix4x4.CreateTranslation(0, -0.02f, 0), plate =>
        {
            plate.Lathe(0, 0, 0, [(0.14f, 0), (0.31f, 0.048f), (0.314f, 0.06f), (0.2f, 0.05f)], White, sides: 18);
            plate.Lathe(0, 0.05f, 0, [(0.285f, 0), (0.292f, 0.01f)], Blue, sides: 18);
        });
        var soup = m.CreateSdf(Hex(0xE8573F));
        soup.Ellipsoid(new(0, 0.055f, 0), new(0.245f, 0.034f, 0.18f), blend: 0);
        soup.AddTo(m);
        var dumplings = m.CreateSdf(Hex(0xFBE7B8));
        foreach (var x in (ReadOnlySpan<float>)[-0.175f, 0.175f]) dumplings.Ellipsoid(new(x, 0.115f, 0), new(0.1f, 0.09f, 0.1f), blend: 0);
        dumplings.Ellipsoid(new(0, 0.245f, -0.02f), new(0.195f, 0.17f, 0.165f), blend: 0.004f);
        m.Face(dumplings, 0, 0.275f, size: 1.25f, Expression.Queasy);
        dumplings.AddTo(m);
        var sauce = m.CreateSdf(Hex(0xE8573F));
        sauce.Ellipsoid(new(0, 0.4f, -0.01f), new(0.12f, 0.03f, 0.1f), blend: 0);
        foreach (var (x, y) in new[] { (-0.085f, 0.35f), (0.095f, 0.335f) })
            sauce.Capsule(new(x, 0.395f, -0.07f), new(x * 1.2f, y, -0.1f), 0.024f, 0.018f, blend: 0.01f);
        sauce.AddTo(m);
        m.Lathe(0, 0.42f, 0, [(0.01f, 0), (0.012f, 0.08f)], Leaf, sides: 6);
        foreach (var side in Sides) m.Ellipsoid(side * 0.04f, 0.49f, 0, 0.042f, 0.024f, 0.02f, Leaf, degrees: side * 28);
    }

    /// <summary>A queasy sandwich that is no longer fresh.</summary>
    static void Sandwich(ShapeBuilder m)
    {
        var under = m.CreateSdf(Hex(0xE9B36F));
        under.RoundedBox(new(0, 0.03f, 0), new(0.25f, 0.042f, 0.15f), cornerRadius: 0.034f);
        under.AddTo(m);
        var salad = m.CreateSdf(Leaf);
        for (var i = -4; i <= 4; i++) salad.Ellipsoid(new(i * 0.062f, 0.095f - (i & 1) * 0.018f, -0.1f), new(0.044f, 0.028f, 0.07f), blend: 0.01f);
        salad.AddTo(m);
        m.Box(0, 0.105f, -0.01f, 0.5f, 0.032f, 0.3f, Sun, bevel: 0.008f);
        m.Box(0, 0.137f, 0, 0.47f, 0.03f, 0.29f, Red, bevel: 0.012f);
        var bread = m.CreateSdf(Hex(0xEBBE7E));
        bread.Ellipsoid(new(0, 0.27f, 0), new(0.265f, 0.135f, 0.17f), blend: 0);
        bread.RoundedBox(new(0, 0.205f, 0), new(0.258f, 0.046f, 0.165f), cornerRadius: 0.04f, blend: 0.03f);
        bread.Tint(new(-0.17f, 0.36f, -0.1f), new(0.1f, 0.07f, 0.1f), Hex(0x8FC46A), strength: 0.9f);
        bread.Tint(new(0.21f, 0.21f, -0.12f), new(0.08f, 0.07f, 0.1f), Hex(0x8FC46A), strength: 0.9f);
        m.Face(bread, 0, 0.3f, size: 1.25f, Expression.Queasy);
        bread.AddTo(m);
        m.Lathe(0.13f, 0.37f, 0, [(0.006f, 0), (0.006f, 0.16f)], WoodDark, sides: 6);
        m.Extrusion(0.185f, 0.49f, 0, [new(-0.055f, 0.04f), new(0.06f, 0), new(-0.055f, -0.04f)], 0.012f, Red, bevel: 0.02f);
    }

    /// <summary>A dizzy stack of pancakes in a roller-coaster car.</summary>
    static void Pancakes(ShapeBuilder m)
    {
        var stack = m.CreateSdf(Hex(0xCFD98A));
        for (var i = 0; i < 4; i++) stack.Ellipsoid(new(i % 2 * 0.012f - 0.006f, 0.19f + i * 0.074f, 0.02f), new(0.205f, 0.05f, 0.16f), blend: 0.004f);
        stack.Ellipsoid(new(0, 0.3f, -0.04f), new(0.165f, 0.13f, 0.11f), blend: 0.016f);
        m.Face(stack, 0, 0.325f, size: 1.2f, Expression.Dizzy);
        stack.AddTo(m);
        m.Ellipsoid(0, 0.455f, 0.02f, 0.15f, 0.02f, 0.12f, Hex(0xC9742E));
        m.Box(0.01f, 0.462f, 0, 0.085f, 0.04f, 0.07f, GoldLight, bevel: 0.012f);
        var car = m.CreateSdf(Red);
        car.RoundedBox(new(0, 0.07f, -0.02f), new(0.255f, 0.088f, 0.16f), cornerRadius: 0.05f);
        car.AddDecal(m, Star, 0, 0.075f, new(0.05f), Sun, lift: 0.005f);
        foreach (var side in Sides) car.AddDecal(m, Speakers.circle, side * 0.165f, 0.07f, new(0.026f), Cream, lift: 0.005f);
        car.AddTo(m);
        foreach (var side in Sides) m.Disc(side * 0.15f, -0.035f, -0.1f, 0.052f, 0.05f, Ink, sides: 12);
        Capsule(m, new(-0.33f, -0.125f, 0), new(0.33f, -0.075f, 0), 0.022f, 0.022f, Blue);
    }

    static void UnripeApple(ShapeBuilder m)
    {
        var apple = m.CreateSdf(Hex(0x9EDB4C));
        foreach (var side in Sides) apple.Capsule(new(side * 0.085f, 0.27f, 0), new(side * 0.055f, 0.13f, 0), 0.152f, 0.115f, blend: 0.03f);
        apple.Capsule(new(0, 0.47f, 0), new(0, 0.395f, 0), 0.05f, 0.02f, blend: -0.03f);
        apple.Tint(new(-0.13f, 0.36f, -0.09f), new(0.08f, 0.06f, 0.07f), White, strength: 0.75f);
        m.Face(apple, 0, 0.26f, size: 1.3f, Expression.Sour);
        apple.AddTo(m);
        m.Rope(radius: 0.014f, Bark, new(0, 0.395f, 0), new(0.01f, 0.455f, 0), new(0.04f, 0.51f, 0));
        m.Ellipsoid(0.11f, 0.475f, 0, 0.085f, 0.04f, 0.02f, LeafDark, degrees: -18);
        // A sad worm that looks out of the apple.
        m.Rope(radius: 0.028f, Pink, new(0.2f, 0.09f, -0.08f), new(0.255f, 0.1f, -0.12f), new(0.265f, 0.165f, -0.13f));
        var worm = m.CreateSdf(Pink, cellSize: 0.02f);
        worm.Ellipsoid(new(0.262f, 0.19f, -0.14f), new(0.048f, 0.046f, 0.044f), blend: 0);
        m.Face(worm, 0.262f, 0.198f, size: 0.34f, Expression.Sad, mouthDistance: 0.08f);
        worm.AddTo(m);
    }

    static void UnknownBerry(ShapeBuilder m)
    {
        var berry = m.CreateSdf(Hex(0x5567C9));
        berry.Ellipsoid(new(0, 0.19f, 0), new(0.225f, 0.205f, 0.19f), blend: 0);
        m.Spots(berry, Hex(0xFF8FC7), (-0.155f, 0.11f, 0.026f), (0.165f, 0.13f, 0.022f), (-0.1f, 0.04f, 0.02f), (0.09f, 0.045f, 0.028f),
            (0.195f, 0.235f, 0.018f), (-0.2f, 0.215f, 0.018f));
        m.Face(berry, 0, 0.225f, size: 1.2f, Expression.Queasy);
        berry.AddTo(m);
        var helmet = m.CreateSdf(Hex(0xE9D3A2));
        helmet.Ellipsoid(new(0, 0.37f, 0.01f), new(0.18f, 0.125f, 0.165f), blend: 0);
        helmet.Ellipsoid(new(0, 0.33f, -0.01f), new(0.27f, 0.032f, 0.215f), blend: 0.02f);
        Speakers.AddBelt(m, helmet, 0.385f, 0.014f, Hex(0xA9743E));
        helmet.AddTo(m);
        m.Ball(0, 0.5f, 0.01f, 0.022f, 0.02f, Hex(0xA9743E));
        foreach (var side in Sides) m.Ellipsoid(side * 0.19f, 0.015f, -0.02f, 0.095f, 0.04f, 0.03f, Leaf, degrees: side * -22);
    }

    /// <summary>A jelly with a tired face, for an ailment caused by a long banquet.</summary>
    static void Jelly(ShapeBuilder m)
    {
        m.Lathe(0, -0.06f, 0, [(0.14f, 0), (0.29f, 0.03f), (0.295f, 0.042f), (0.2f, 0.045f)], Gold, sides: 18);
        var jelly = m.CreateSdf(Hex(0xFF6D83));
        jelly.OvalLoft(blend: 0, pleats: 0, (-0.02f, 0.235f, 0.19f, 0), (0.13f, 0.225f, 0.185f, 0), (0.25f, 0.17f, 0.145f, 0));
        for (var i = 0; i < 9; i++)
        {
            var (sin, cos) = MathF.SinCos(-1.6f + i * 0.4f);
            jelly.Capsule(new(sin * 0.215f, 0, -cos * 0.175f), new(sin * 0.155f, 0.23f, -cos * 0.135f), 0.044f, 0.036f, blend: 0.01f);
        }
        m.Face(jelly, 0, 0.165f, size: 1.2f, Expression.Tired);
        jelly.AddTo(m);
        var cream = m.CreateSdf(Cream);
        foreach (var (y, radius) in new[] { (0.285f, 0.15f), (0.345f, 0.11f), (0.395f, 0.068f) })
            cream.Ellipsoid(new(0, y, 0), new(radius, 0.044f, radius * 0.9f), blend: 0.006f);
        cream.Capsule(new(0, 0.4f, 0), new(0.012f, 0.46f, 0), 0.04f, 0.012f, blend: 0.01f);
        cream.AddTo(m);
        foreach (var (x, y) in new[] { (-0.135f, 0.315f), (0, 0.33f), (0.135f, 0.315f) })
            m.Ball(x, y, -0.11f + MathF.Abs(x) * 0.5f, 0.036f, 0.036f, Red);
    }

    /// <summary>Two kidneys that are asleep in bed.</summary>
    static void LazyKidneys(ShapeBuilder m)
    {
        m.Ellipsoid(0, 0.26f, 0.1f, 0.25f, 0.19f, 0.03f, White, sides: 14);
        foreach (var side in Sides)
        {
            var kidney = m.CreateSdf(side < 0 ? Hex(0xE0707C) : Hex(0xC95A70));
            Speakers.AddSmoothChain(kidney, (side * 0.17f, 0.1f, 0, 0.095f), (side * 0.2f, 0.21f, 0, 0.1f), (side * 0.115f, 0.33f, 0, 0.115f));
            m.Face(kidney, side * 0.122f, 0.325f, size: 0.86f, Expression.Asleep, eyeDistance: 0.066f, mouthDistance: 0.09f);
            kidney.AddTo(m);
        }
        var cap = m.CreateSdf(Blue);
        cap.CapsuleChain(blend: 0.01f, (-0.125f, 0.42f, 0, 0.09f), (-0.17f, 0.5f, 0, 0.062f), (-0.27f, 0.5f, 0, 0.03f), (-0.315f, 0.43f, 0, 0.018f));
        cap.AddTo(m);
        m.Ball(-0.318f, 0.41f, -0.01f, 0.032f, 0.032f, White);
        var quilt = m.CreateSdf(Sun);
        quilt.RoundedBox(new(0, 0.07f, -0.05f), new(0.3f, 0.105f, 0.12f), cornerRadius: 0.075f);
        foreach (var (x, y) in new[] { (-0.2f, 0.09f), (-0.07f, 0.04f), (0.07f, 0.09f), (0.2f, 0.04f) })
            quilt.AddDecal(m, Speakers.circle, x, y, new(0.026f), Coral, lift: 0.004f);
        quilt.AddTo(m);
        var hem = m.CreateSdf(White);
        hem.Capsule(new(-0.26f, 0.165f, -0.09f), new(0.26f, 0.165f, -0.09f), 0.034f, 0.034f, blend: 0);
        hem.AddTo(m);
    }

    static void KidneyOnPebbles(ShapeBuilder m)
    {
        foreach (var (x, y, width, colour) in new[] { (0, -0.03f, 0.255f, Hex(0x9AA5BC)), (0.02f, 0.07f, 0.195f, Hex(0xD9CDB8)),
            (-0.01f, 0.155f, 0.145f, Hex(0xB2BDD2)) })
            m.Ellipsoid(x, y, 0, width, 0.058f, width * 0.7f, colour, degrees: x * 100, sides: 14);
        var kidney = m.CreateSdf(Hex(0xDB6674));
        Speakers.AddSmoothChain(kidney, (-0.11f, 0.28f, 0, 0.085f), (-0.075f, 0.36f, 0, 0.11f), (0.06f, 0.375f, 0, 0.12f), (0.13f, 0.275f, 0, 0.09f));
        m.Face(kidney, 0, 0.385f, size: 1.05f, Expression.Scared);
        kidney.AddTo(m);
    }
}
