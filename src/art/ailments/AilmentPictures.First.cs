using System.Numerics;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.CloseUps;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

// The ailments that patients in bed can have at the lowest hospital levels.
static partial class AilmentPictures
{
    static KeyValuePair<string, Action<ShapeBuilder>>[] firstBedAilments =>
    [
        new("frog_in_the_throat", FrogInTheThroat), new("lobster_skin", LobsterSkin), new("butterflies_in_the_belly", Butterflies),
            new("screen_squint", ScreenSquint),
        new("sneeze_parade", SneezeParade), new("stage_fright_heart", StageFright), new("whistlers_pout", Whistler), new("monday_head", MondayHead),
        new("clappers_palms", Applause), new("karaoke_throat", Karaoke),
    ];

    /// <summary>A frog that sits in an open mouth and rests both arms on the lower lip.</summary>
    static void FrogInTheThroat(ShapeBuilder m)
    {
        m.Ellipsoid(0, 0.25f, 0.06f, 0.275f, 0.225f, 0.03f, Hex(0x7E2A40), sides: 14);
        var lips = m.CreateSdf(Coral);
        lips.Torus(new(0, 0.25f, 0), 0.275f, 0.222f, 0.046f);
        lips.AddTo(m);
        var teeth = m.CreateSdf(White);
        foreach (var (x, y) in new[] { (-0.122f, 0.398f), (-0.041f, 0.416f), (0.041f, 0.416f), (0.122f, 0.398f) })
            teeth.RoundedBox(new(x, y, 0.01f), new(0.038f, 0.044f, 0.026f), cornerRadius: 0.018f, blend: 0.002f);
        teeth.AddTo(m);
        var frog = m.CreateSdf(Hex(0x7FD24F));
        frog.Ellipsoid(new(0, 0.165f, -0.06f), new(0.18f, 0.122f, 0.12f), blend: 0);
        foreach (var side in Sides)
        {
            frog.Ellipsoid(new(side * 0.094f, 0.268f, -0.07f), new(0.068f, 0.07f, 0.066f), blend: 0.03f);
            frog.Capsule(new(side * 0.17f, 0.11f, -0.08f), new(side * 0.16f, 0.026f, -0.11f), 0.03f, 0.026f, blend: 0.02f);
            for (var i = -1; i <= 1; i++)
                frog.Capsule(new(side * 0.16f, 0.026f, -0.115f), new(side * 0.16f + i * 0.032f, -0.006f, -0.12f), 0.018f, 0.018f, blend: 0.006f);
        }
        frog.Tint(new(0, 0.06f, -0.15f), new(0.16f, 0.1f, 0.12f), Hex(0xEFF7B0), strength: 1);
        m.Face(frog, 0, 0.275f, size: 1.0f, Expression.Smug, eyeDistance: 0.094f, mouthDistance: 0.11f, iris: Hex(0xC58A1E));
        frog.AddTo(m);
    }

    /// <summary>A lobster with sunglasses. It stands for sunburn.</summary>
    static void LobsterSkin(ShapeBuilder m)
    {
        var red = Hex(0xF4574A);
        var shell = m.CreateSdf(red);
        shell.Ellipsoid(new(0, 0.25f, 0), new(0.165f, 0.175f, 0.13f), blend: 0);
        for (var i = 0; i < 3; i++) shell.Ellipsoid(new(0, 0.08f - i * 0.048f, 0), new(0.13f - i * 0.022f, 0.046f, 0.09f), blend: 0.004f);
        foreach (var side in Sides)
        {
            shell.CapsuleChain(blend: 0.01f, (side * 0.13f, 0.2f, 0, 0.028f), (side * 0.215f, 0.17f, -0.01f, 0.026f), (side * 0.255f, 0.24f, -0.02f, 0.026f));
            shell.Ellipsoid(new(side * 0.27f, 0.32f, -0.02f), new(0.072f, 0.086f, 0.05f), blend: 0.012f);
            shell.Capsule(new(side * 0.23f, 0.35f, -0.02f), new(side * 0.222f, 0.436f, -0.02f), 0.034f, 0.014f, blend: 0.01f);
            shell.Capsule(new(side * 0.31f, 0.35f, -0.02f), new(side * 0.272f, 0.456f, -0.02f), 0.044f, 0.014f, blend: 0.01f);
            for (var i = 0; i < 2; i++)
                shell.Capsule(new(side * 0.11f, 0.11f - i * 0.05f, 0), new(side * (0.205f - i * 0.03f), 0.045f - i * 0.055f, -0.02f), 0.016f, 0.013f,
                    blend: 0.004f);
            m.Rope(radius: 0.009f, Darken(red, 0.2f), new(side * 0.05f, 0.41f, 0), new(side * 0.08f, 0.48f, 0), new(side * 0.15f, 0.53f, 0));
        }
        shell.Tint(new(0, 0.1f, -0.12f), new(0.14f, 0.12f, 0.1f), Hex(0xFFB08A), strength: 0.9f);
        shell.AddDecal(m, Speakers.smile, 0, 0.175f, new(0.055f, 0.03f), Hex(0x7D2430), lift: 0.004f);
        shell.AddTo(m);
        foreach (var side in Sides)
            m.PlaceGroup(Matrix4x4.CreateRotationY(side * -0.28f) * Matrix4x4.CreateTranslation(side * 0.074f, 0.285f, -0.128f), glass =>
        {
            glass.Ellipsoid(0, 0, 0, 0.074f, 0.06f, 0.016f, Hex(0x3A4258), sides: 12);
            glass.Ellipsoid(-0.024f, 0.02f, -0.015f, 0.026f, 0.011f, 0.004f, White, degrees: 30);
        });
        Capsule(m, new(-0.03f, 0.295f, -0.142f), new(0.03f, 0.295f, -0.142f), 0.011f, 0.011f, Hex(0x3A4258));
    }

    /// <summary>A belly with the wings of a butterfly.</summary>
    static void Butterflies(ShapeBuilder m)
    {
        foreach (var side in Sides)
        {
            m.Ellipsoid(side * 0.265f, 0.375f, 0.05f, 0.165f, 0.122f, 0.02f, Violet, degrees: side * 36, sides: 14);
            m.Ellipsoid(side * 0.24f, 0.13f, 0.06f, 0.125f, 0.095f, 0.02f, Pink, degrees: side * -30, sides: 14);
            m.Ellipsoid(side * 0.305f, 0.405f, 0.03f, 0.08f, 0.058f, 0.012f, Sun, degrees: side * 36, sides: 10);
            m.Ellipsoid(side * 0.275f, 0.115f, 0.04f, 0.056f, 0.044f, 0.012f, White, degrees: side * -30, sides: 10);
        }
        var belly = m.CreateSdf(PersonColours.Skins[0]);
        belly.Ellipsoid(new(0, 0.225f, -0.02f), new(0.19f, 0.195f, 0.17f), blend: 0);
        m.Face(belly, 0, 0.275f, size: 1, Expression.Gasps, mouthDistance: 0.115f, iris: Speakers.Sky);
        belly.AddTo(m);
        var shirt = m.CreateSdf(Sea);
        shirt.OvalLoft(blend: 0, pleats: 0, (0.35f, 0.168f, 0.155f, -0.02f), (0.4f, 0.15f, 0.135f, -0.02f), (0.45f, 0.085f, 0.08f, -0.02f));
        shirt.AddTo(m);
        var shorts = m.CreateSdf(Navy);
        shorts.OvalLoft(blend: 0, pleats: 0, (0, 0.11f, 0.1f, -0.02f), (0.06f, 0.16f, 0.145f, -0.02f), (0.11f, 0.186f, 0.168f, -0.02f));
        shorts.AddTo(m);
    }

    /// <summary>A tired screen that is playing a video.</summary>
    static void ScreenSquint(ShapeBuilder m)
    {
        var frame = m.CreateSdf(Hex(0x4A5573));
        frame.RoundedBox(new(0, 0.2f, 0), new(0.262f, 0.21f, 0.04f), cornerRadius: 0.04f);
        frame.AddTo(m);
        var screen = m.CreateSdf(Hex(0x8ADCFF));
        screen.RoundedBox(new(0, 0.2f, -0.018f), new(0.23f, 0.178f, 0.034f), cornerRadius: 0.03f);
        foreach (var side in Sides) screen.Tint(side * 0.11f, 0.235f, reach: 0.115f, Red, strength: 0.9f);
        m.Face(screen, 0, 0.235f, size: 1.4f, Expression.Tired, mouthDistance: 0, iris: Speakers.Sky);
        screen.AddDecal(m, Speakers.squareOutline, 0, 0.085f, new(0.17f, 0.011f), White, lift: 0.006f);
        screen.AddDecal(m, Speakers.squareOutline, -0.05f, 0.085f, new(0.12f, 0.011f), Red, lift: 0.009f);
        screen.AddDecal(m, Speakers.circle, 0.07f, 0.085f, new(0.024f), Red, lift: 0.011f);
        screen.AddTo(m);
    }

    /// <summary>A nose that wears a parade hat, with a row of four drops below it.</summary>
    static void SneezeParade(ShapeBuilder m)
    {
        var nose = m.CreateSdf(PersonColours.Skins[0]);
        nose.Capsule(new(0, 0.33f, 0.02f), new(0, 0.2f, -0.03f), 0.12f, 0.14f, blend: 0);
        nose.Ellipsoid(new(0, 0.135f, -0.06f), new(0.15f, 0.115f, 0.125f), blend: 0.03f);
        foreach (var side in Sides) nose.Ellipsoid(new(side * 0.145f, 0.1f, -0.01f), new(0.085f, 0.074f, 0.08f), blend: 0.02f);
        nose.Tint(new(0, 0.13f, -0.17f), new(0.15f, 0.12f, 0.1f), Red, strength: 0.85f);
        m.Face(nose, 0, 0.285f, size: 0.95f, Expression.Sour, eyeDistance: 0.06f, mouthDistance: 0);
        foreach (var side in Sides) nose.AddDecal(m, Speakers.circle, side * 0.075f, 0.052f, new(0.03f, 0.02f), Hex(0x8E4A42), lift: 0.004f);
        nose.AddTo(m);
        var hat = m.CreateSdf(Red);
        hat.OvalLoft(blend: 0, pleats: 0, (0.385f, 0.128f, 0.115f, 0.02f), (0.46f, 0.128f, 0.115f, 0.02f), (0.56f, 0.145f, 0.13f, 0.02f));
        hat.AddDecal(m, Star, 0, 0.48f, new(0.046f), Gold, lift: 0.006f);
        hat.AddTo(m);
        var band = m.CreateSdf(Gold);
        band.OvalLoft(blend: 0, pleats: 0, (0.378f, 0.138f, 0.125f, 0.02f), (0.4f, 0.14f, 0.127f, 0.02f), (0.425f, 0.138f, 0.125f, 0.02f));
        band.AddTo(m);
        m.Ellipsoid(0, 0.615f, 0, 0.034f, 0.07f, 0.034f, White, degrees: 0, sides: 8);
        for (var i = 0; i < 4; i++) m.Drop(-0.195f + i * 0.13f, -0.04f - (i is 1 or 2 ? 0.03f : 0), -0.06f, 0.05f);
    }

    static readonly Platform.Ui.Outline Star = new Platform.Ui.Outline().Star(0, 0, 1, 0.48f);

    /// <summary>A scared heart between the curtains of a stage.</summary>
    static void StageFright(ShapeBuilder m)
    {
        var heart = m.CreateSdf(Red);
        heart.Heart(0, 0.21f, 0, size: 1.42f);
        m.Face(heart, 0, 0.255f, size: 1.15f, Expression.Scared, eyeDistance: 0.068f);
        heart.AddTo(m);
        foreach (var side in Sides)
        {
            for (var i = 0; i < 5; i++)
                Capsule(m, new(side * (0.3f - i * 0.044f), 0.45f, -0.1f), new(side * (0.315f - i * 0.034f), -0.01f, -0.1f), 0.03f, 0.032f,
                    i % 2 == 0 ? Hex(0x7F83EE) : Hex(0x666BD4));
            m.Ellipsoid(side * 0.245f, 0.14f, -0.125f, 0.085f, 0.017f, 0.03f, Gold, degrees: side * -8);
        }
        var rail = m.CreateSdf(Gold);
        rail.Capsule(new(-0.32f, 0.47f, -0.1f), new(0.32f, 0.47f, -0.1f), 0.044f, 0.044f, blend: 0);
        rail.AddTo(m);
    }

    /// <summary>A whistling bird with large lips.</summary>
    static void Whistler(ShapeBuilder m)
    {
        var bird = m.CreateSdf(Sun);
        bird.Ellipsoid(new(0, 0.2f, 0), new(0.205f, 0.2f, 0.18f), blend: 0);
        foreach (var side in Sides)
            bird.CapsuleChain(blend: 0.02f, (side * 0.17f, 0.21f, 0, 0.05f), (side * 0.235f, 0.16f, -0.02f, 0.04f), (side * 0.27f, 0.19f, -0.02f, 0.02f));
        foreach (var (x, y) in new[] { (-0.05f, 0.46f), (0, 0.49f), (0.05f, 0.46f) })
            bird.Capsule(new(0, 0.38f, 0), new(x, y, 0), 0.024f, 0.016f, blend: 0.01f);
        m.Face(bird, 0, 0.27f, size: 1.05f, Expression.Laughs, mouthDistance: 0);
        bird.AddTo(m);
        var lips = m.CreateSdf(Hex(0xEE4A5E), cellSize: 0.022f);
        foreach (var side in Sides) lips.Capsule(new(side * 0.012f, 0.188f, -0.215f), new(side * 0.048f, 0.176f, -0.19f), 0.032f, 0.02f, blend: 0.01f);
        lips.Capsule(new(-0.03f, 0.122f, -0.2f), new(0.03f, 0.122f, -0.2f), 0.03f, 0.03f, blend: 0.006f);
        lips.Torus(new(0, 0.155f, -0.225f), 0.03f, 0.026f, 0.02f, blend: 0.012f);
        lips.AddDecal(m, Speakers.circle, 0, 0.155f, new(0.018f, 0.016f), Hex(0x6B1A30), lift: 0.008f);
        lips.AddTo(m);
        foreach (var side in Sides) Capsule(m, new(side * 0.07f, 0.02f, 0), new(side * 0.08f, -0.035f, -0.03f), 0.014f, 0.014f, Orange);
        m.MusicNote(0.235f, 0.33f, -0.05f, 0.13f, Violet);
        m.MusicNote(-0.285f, 0.32f, -0.05f, 0.11f, Blue, degrees: 10);
    }

    /// <summary>A tired alarm clock.</summary>
    static void MondayHead(ShapeBuilder m)
    {
        var body = Hex(0x6F86D6);
        foreach (var side in Sides)
        {
            Capsule(m, new(side * 0.13f, 0.06f, 0), new(side * 0.185f, -0.015f, 0), 0.03f, 0.022f, Darken(body, 0.3f));
            m.RotatedZ(side * 0.135f, 0.405f, 0, degrees: side * -34, bell =>
                bell.Lathe(0, 0, 0, [(0.1f, 0), (0.098f, 0.028f), (0.07f, 0.068f), (0, 0.088f)], Gold, sides: 12));
        }
        Capsule(m, new(0, 0.42f, 0), new(0, 0.49f, 0), 0.014f, 0.03f, Steel);
        var dial = m.CreateSdf(Cream);
        dial.Ellipsoid(new(0, 0.22f, 0.01f), new(0.195f, 0.195f, 0.06f), blend: 0);
        for (var i = 0; i < 12; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 12);
            dial.AddDecal(m, Speakers.circle, sin * 0.165f, 0.22f + cos * 0.165f, new(i % 3 == 0 ? 0.01f : 0.006f), body, lift: 0.006f);
        }
        m.Face(dial, 0, 0.255f, size: 1.22f, Expression.Tired, eyeDistance: 0.068f);
        dial.AddTo(m);
        var clock = m.CreateSdf(body);
        clock.Torus(new(0, 0.22f, 0), 0.205f, 0.205f, 0.036f);
        clock.AddTo(m);
    }

    /// <summary>Two clapping hands. The one in front is red from clapping.</summary>
    static void Applause(ShapeBuilder m)
    {
        m.PlaceGroup(Matrix4x4.CreateScale(-0.94f, 0.94f, 0.5f) * Matrix4x4.CreateRotationZ(-0.5f) * Matrix4x4.CreateTranslation(0.11f, 0.04f, 0.14f),
            other =>
        {
            CreateHand(other, Darken(PersonColours.Skins[0], 0.12f)).AddTo(other);
            Cuff(other, Violet);
        });
        m.PlaceGroup(Matrix4x4.CreateRotationZ(0.1f) * Matrix4x4.CreateTranslation(-0.06f, 0, 0), one =>
        {
            var hand = CreateHand(one, PersonColours.Skins[0]);
            hand.Tint(new(0, 0.17f, -0.09f), new(0.24f, 0.21f, 0.15f), Red, strength: 1);
            one.Face(hand, 0, 0.205f, size: 1.15f, Expression.Sour);
            hand.AddTo(one);
            Cuff(one, Blue);
        });
        for (var i = -1; i <= 1; i++)
        {
            var (sin, cos) = MathF.SinCos(-0.62f + i * 0.3f);
            Capsule(m, new(0.02f + sin * 0.56f, cos * 0.56f, 0), new(0.02f + sin * 0.65f, cos * 0.65f, 0), 0.015f, 0.019f, Sun);
        }
    }

    /// <summary>A singing microphone with a scarf.</summary>
    static void Karaoke(ShapeBuilder m)
    {
        m.Lathe(0, -0.08f, 0, [(0, 0), (0.06f, 0), (0.085f, 0.2f)], Navy, sides: 12);
        m.Scarf(0.13f, 0.12f, Red);
        var head = m.CreateSdf(Hex(0xC3CFDD));
        head.Ellipsoid(new(0, 0.32f, 0), new(0.195f, 0.19f, 0.18f), blend: 0);
        m.Face(head, 0, 0.355f, size: 1.08f, Expression.Sings);
        Speakers.AddBelt(m, head, 0.44f, 0.012f, Gold);
        head.AddTo(m);
        m.MusicNote(0.225f, 0.4f, -0.05f, 0.14f, Violet);
        m.MusicNote(-0.29f, 0.3f, -0.05f, 0.12f, Sun, degrees: 12);
    }
}
