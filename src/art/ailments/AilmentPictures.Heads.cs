using System.Numerics;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.CloseUps;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

// Ailments of the head, the eyes and the ears.
static partial class AilmentPictures
{
    static KeyValuePair<string, Action<ShapeBuilder>>[] headAilments =>
    [
        new("sleepless_head", WakefulPillow), new("drum_practice_head", Drum), new("new_year_head", Rocket), new("tangled_thoughts", TangledThoughts),
            new("lost_keys_fog", LostKey),
        new("bells_in_the_ears", Bell), new("selective_hearing", CakeWithEars), new("onion_eyes", Onion), new("night_owl_eyes", Owl),
            new("comet_watchers_blink", Comet),
        new("foghorn_eyes", Binoculars),
    ];

    static void WakefulPillow(ShapeBuilder m)
    {
        m.Moon(0.205f, 0.455f, 0.1f);
        var pillow = m.CreateSdf(Hex(0xF2ECFF));
        pillow.Ellipsoid(new(0, 0.21f, 0), new(0.25f, 0.17f, 0.11f), blend: 0);
        foreach (var side in Sides)
            foreach (var up in Sides)
                pillow.Capsule(new(side * 0.15f, 0.21f + up * 0.08f, 0), new(side * 0.265f, 0.21f + up * 0.165f, 0), 0.08f, 0.022f, blend: 0.03f);
        m.Face(pillow, 0, 0.235f, size: 1.35f, Expression.Scared, eyeDistance: 0.07f, mouthDistance: 0.095f);
        pillow.AddTo(m);
        var blanket = m.CreateSdf(Violet);
        blanket.RoundedBox(new(0, 0.03f, -0.05f), new(0.29f, 0.06f, 0.1f), cornerRadius: 0.045f);
        foreach (var x in (ReadOnlySpan<float>)[-0.18f, -0.06f, 0.06f, 0.18f]) blanket.AddDecal(m, Star, x, 0.03f, new(0.026f), Sun, lift: 0.005f);
        blanket.AddTo(m);
    }

    static void Drum(ShapeBuilder m)
    {
        var drum = m.CreateSdf(Red);
        drum.OvalLoft(blend: 0, pleats: 0, (0, 0.215f, 0.19f, 0), (0.15f, 0.22f, 0.195f, 0), (0.3f, 0.215f, 0.19f, 0));
        m.Face(drum, 0, 0.19f, size: 1.2f, Expression.Sour);
        drum.AddTo(m);
        foreach (var y in (ReadOnlySpan<float>)[0.01f, 0.3f])
        {
            var hoop = m.CreateSdf(Gold);
            hoop.OvalLoft(blend: 0, pleats: 0, (y - 0.026f, 0.228f, 0.203f, 0), (y, 0.23f, 0.205f, 0), (y + 0.026f, 0.228f, 0.203f, 0));
            hoop.AddTo(m);
        }
        m.PlaceGroup(Matrix4x4.CreateScale(1, 1, 0.9f) * Matrix4x4.CreateTranslation(0, 0.322f, 0),
            skin => skin.Lathe(0, 0, 0, [(0.205f, 0), (0.19f, 0.012f), (0, 0.016f)], Cream, sides: 16));
        foreach (var side in Sides)
        {
            Capsule(m, new(side * 0.06f, 0.385f, -0.06f), new(side * 0.25f, 0.52f, 0), 0.014f, 0.017f, WoodDark);
            m.Ball(side * 0.06f, 0.385f, -0.06f, 0.03f, 0.03f, Wood);
        }
    }

    static void Rocket(ShapeBuilder m)
    {
        m.Lathe(0, -0.11f, 0, [(0.014f, 0), (0.014f, 0.18f)], WoodDark, sides: 6);
        foreach (var (x, y, size, colour) in new[] { (-0.235f, 0.42f, 0.07f, Sun), (0.245f, 0.33f, 0.06f, Pink), (-0.23f, 0.13f, 0.05f, Sea),
            (0.225f, 0.09f, 0.07f, Sun) })
            m.Extrusion(x, y, 0.03f, CommonShapes.Scaled(CommonShapes.Star, size), 0.03f, colour, bevel: 0.01f);
        var tube = m.CreateSdf(Hex(0x5B8DEF));
        tube.OvalLoft(blend: 0, pleats: 0, (0.03f, 0.148f, 0.135f, 0), (0.18f, 0.152f, 0.138f, 0), (0.34f, 0.148f, 0.135f, 0));
        m.Face(tube, 0, 0.235f, size: 1.05f, Expression.Tired);
        tube.AddTo(m);
        var tip = m.CreateSdf(Red);
        tip.OvalLoft(blend: 0, pleats: 0, (0.335f, 0.182f, 0.165f, 0), (0.43f, 0.1f, 0.092f, 0), (0.53f, 0.022f, 0.02f, 0));
        tip.AddTo(m);
        var band = m.CreateSdf(Gold);
        band.OvalLoft(blend: 0, pleats: 0, (0.02f, 0.158f, 0.145f, 0), (0.045f, 0.16f, 0.147f, 0), (0.07f, 0.158f, 0.145f, 0));
        band.AddTo(m);
    }

    static void TangledThoughts(ShapeBuilder m)
    {
        var brain = m.CreateSdf(Pink);
        brain.Ellipsoid(new(0, 0.23f, 0), new(0.185f, 0.16f, 0.15f), blend: 0);
        foreach (var side in Sides)
            for (var i = 0; i < 5; i++)
            {
                var (sin, cos) = MathF.SinCos(0.25f + i * 0.52f);
                brain.Ellipsoid(new(side * sin * 0.195f, 0.235f + cos * 0.165f, -0.01f), new(0.066f, 0.062f, 0.085f), blend: 0.006f);
            }
        m.Face(brain, 0, 0.255f, size: 1.15f, Expression.Dizzy, mouthDistance: 0.092f);
        brain.AddTo(m);
        var thread = m.CreateSdf(Violet);
        Speakers.AddSmoothChain(thread,
            (-0.3f, -0.07f, -0.05f, 0.022f), (-0.12f, -0.04f, -0.14f, 0.022f), (0.06f, 0.06f, -0.17f, 0.022f), (0.22f, 0.13f, -0.1f, 0.022f),
            (0.29f, 0.25f, 0, 0.022f), (0.19f, 0.38f, -0.08f, 0.022f), (0.02f, 0.4f, -0.13f, 0.022f), (-0.07f, 0.49f, -0.05f, 0.022f),
            (0.03f, 0.56f, 0, 0.022f), (0.11f, 0.48f, -0.04f, 0.022f), (0.02f, 0.395f, -0.15f, 0.022f), (-0.17f, 0.39f, -0.1f, 0.022f),
            (-0.285f, 0.26f, 0, 0.022f), (-0.23f, 0.11f, -0.1f, 0.022f), (-0.06f, 0.055f, -0.17f, 0.022f), (0.13f, -0.02f, -0.14f, 0.022f),
            (0.3f, -0.07f, -0.05f, 0.022f));
        thread.AddTo(m);
    }

    static void LostKey(ShapeBuilder m)
    {
        var key = m.CreateSdf(Gold);
        key.Ellipsoid(new(0, 0.34f, 0), new(0.185f, 0.175f, 0.075f), blend: 0);
        key.Capsule(new(0, 0.2f, 0), new(0, -0.08f, 0), 0.042f, 0.042f, blend: 0.02f);
        foreach (var (y, length) in new[] { (-0.06f, 0.135f), (0.02f, 0.11f) })
            key.RoundedBox(new(length / 2 + 0.02f, y, 0), new(length / 2, 0.026f, 0.03f), cornerRadius: 0.012f, blend: 0.004f);
        m.Face(key, 0, 0.37f, size: 1.15f, Expression.Gasps, eyeDistance: 0.07f);
        key.AddTo(m);
        m.Cloud(-0.09f, 0.13f, -0.1f, 0.78f, Hex(0xE3EAF5));
        m.Cloud(0.215f, 0.48f, 0.04f, 0.55f, Hex(0xE3EAF5));
    }

    static void Bell(ShapeBuilder m)
    {
        foreach (var side in Sides)
        {
            var ear = m.CreateSdf(PersonColours.Skins[0]);
            ear.Ellipsoid(new(side * 0.205f, 0.27f, 0.02f), new(0.08f, 0.098f, 0.04f), blend: 0);
            ear.Tint(new(side * 0.215f, 0.27f, -0.02f), new(0.05f, 0.065f, 0.05f), Red, strength: 0.8f);
            ear.AddTo(m);
        }
        m.Ball(0, 0.015f, 0, 0.06f, 0.06f, Darken(Gold, 0.35f));
        var bell = m.CreateSdf(Gold);
        bell.OvalLoft(blend: 0, pleats: 0, (0.03f, 0.235f, 0.2f, 0), (0.09f, 0.195f, 0.17f, 0), (0.24f, 0.165f, 0.15f, 0), (0.38f, 0.12f, 0.11f, 0),
            (0.43f, 0.05f, 0.045f, 0));
        bell.Torus(new(0, 0.455f, 0), 0.034f, 0.034f, 0.016f, blend: 0.01f);
        m.Face(bell, 0, 0.265f, size: 1.1f, Expression.Dizzy, eyeDistance: 0.07f);
        bell.AddTo(m);
    }

    /// <summary>Adds the picture for selective hearing: a cake with ears.</summary>
    static void CakeWithEars(ShapeBuilder m)
    {
        foreach (var side in Sides)
        {
            var ear = m.CreateSdf(PersonColours.Skins[0]);
            ear.Ellipsoid(new(side * 0.26f, 0.23f, 0), new(0.078f, 0.11f, 0.045f), blend: 0);
            ear.Tint(new(side * 0.27f, 0.23f, -0.04f), new(0.05f, 0.07f, 0.05f), Red, strength: 0.7f);
            ear.AddTo(m);
        }
        var sponge = m.CreateSdf(Hex(0xF3C27E));
        sponge.OvalLoft(blend: 0, pleats: 0, (0.01f, 0.215f, 0.185f, 0), (0.15f, 0.22f, 0.19f, 0), (0.3f, 0.215f, 0.185f, 0));
        m.Face(sponge, 0, 0.185f, size: 1.15f, Expression.Laughs);
        sponge.AddTo(m);
        var icing = m.CreateSdf(Hex(0xFF9CC0));
        icing.Ellipsoid(new(0, 0.315f, 0), new(0.228f, 0.062f, 0.2f), blend: 0);
        for (var i = -2; i <= 2; i++)
            icing.Capsule(new(i * 0.088f, 0.31f, -0.175f + i * i * 0.028f), new(i * 0.088f, 0.272f - (i & 1) * 0.028f, -0.18f + i * i * 0.028f), 0.036f,
                0.028f, blend: 0.012f);
        icing.AddTo(m);
        m.Ball(0, 0.41f, -0.02f, 0.052f, 0.05f, Red, sides: 10, rings: 7);
        m.Rope(radius: 0.008f, LeafDark, new(0, 0.45f, -0.02f), new(0.02f, 0.49f, -0.02f), new(0.07f, 0.52f, -0.02f));
        m.Lathe(0, -0.035f, 0, [(0.1f, 0), (0.275f, 0.03f), (0.28f, 0.042f), (0.2f, 0.045f)], White, sides: 16);
    }

    static void Onion(ShapeBuilder m)
    {
        foreach (var (x, y) in new[] { (-0.075f, 0.54f), (0.01f, 0.58f), (0.09f, 0.53f) })
            Capsule(m, new(x * 0.2f, 0.4f, 0), new(x, y, 0), 0.026f, 0.012f, Leaf);
        var onion = m.CreateSdf(Hex(0xC98BD6));
        onion.Ellipsoid(new(0, 0.2f, 0), new(0.225f, 0.19f, 0.19f), blend: 0);
        onion.Capsule(new(0, 0.33f, 0), new(0, 0.43f, 0), 0.075f, 0.024f, blend: 0.05f);
        onion.Tint(new(0, 0.36f, -0.05f), new(0.16f, 0.1f, 0.16f), White, strength: 0.6f);
        m.Face(onion, 0, 0.235f, size: 1.25f, Expression.Sad);
        onion.AddTo(m);
        foreach (var side in Sides) m.Drop(side * 0.16f, 0.105f, -0.17f, 0.052f);
        m.Rope(radius: 0.007f, WoodDark, new(-0.05f, 0, 0), new(-0.07f, -0.03f, 0));
        m.Rope(radius: 0.007f, WoodDark, new(0.04f, 0, 0), new(0.07f, -0.03f, 0));
    }

    static void Owl(ShapeBuilder m)
    {
        var owl = m.CreateSdf(Hex(0xA77A5B));
        owl.Ellipsoid(new(0, 0.25f, 0), new(0.21f, 0.225f, 0.17f), blend: 0);
        foreach (var side in Sides)
        {
            owl.Capsule(new(side * 0.13f, 0.4f, 0), new(side * 0.195f, 0.51f, 0), 0.058f, 0.012f, blend: 0.02f);
            owl.Capsule(new(side * 0.195f, 0.27f, -0.02f), new(side * 0.215f, 0.11f, -0.05f), 0.046f, 0.032f, blend: 0.01f);
        }
        owl.Tint(new(0, 0.3f, -0.16f), new(0.2f, 0.11f, 0.12f), Hex(0xF7DDB6), strength: 1);
        m.Face(owl, 0, 0.31f, size: 1.55f, Expression.Scared, eyeDistance: 0.056f, mouthDistance: 0);
        owl.AddTo(m);
        m.PlaceGroup(Matrix4x4.CreateRotationX(0.5f) * Matrix4x4.CreateTranslation(0, 0.245f, -0.175f),
            beak => beak.Lathe(0, -0.045f, 0, [(0, 0), (0.026f, 0.045f), (0, 0.06f)], Orange, sides: 6));
        foreach (var side in Sides)
            m.PlaceGroup(Matrix4x4.CreateRotationY(side * 0.35f) * Matrix4x4.CreateTranslation(side * 0.105f, 0.01f, -0.18f), page =>
        {
            page.Box(0, 0, 0, 0.22f, 0.155f, 0.014f, Red, bevel: 0.005f);
            page.Box(0, 0.012f, 0.014f, 0.205f, 0.15f, 0.012f, White, bevel: 0.003f);
        });
    }

    static void Comet(ShapeBuilder m)
    {
        foreach (var (x, y, colour, z) in new[] { (0.33f, 0.56f, Blue, 0.06f), (0.23f, 0.6f, Lighten(Blue, 0.5f), 0.05f),
            (0.37f, 0.44f, Lighten(Blue, 0.5f), 0.05f) })
            Capsule(m, new(x * 0.1f - 0.03f, 0.21f, z), new(x, y, z), 0.135f, 0.012f, colour);
        var star = m.CreateSdf(Sun);
        for (var i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5 + 0.2f);
            star.Capsule(new(-0.05f, 0.19f, 0), new(-0.05f + sin * 0.225f, 0.19f + cos * 0.225f, 0), 0.13f, 0.03f, blend: 0.03f);
        }
        m.Face(star, -0.05f, 0.215f, size: 1.1f, Expression.Asleep);
        star.AddTo(m);
    }

    static void Binoculars(ShapeBuilder m)
    {
        var glasses = m.CreateSdf(Hex(0x4F74B8));
        foreach (var side in Sides)
        {
            glasses.Ellipsoid(new(side * 0.145f, 0.29f, 0), new(0.14f, 0.14f, 0.08f), blend: 0.01f);
            glasses.RoundedBox(new(side * 0.12f, 0.43f, 0.02f), new(0.062f, 0.05f, 0.05f), cornerRadius: 0.02f, blend: 0.02f);
        }
        glasses.RoundedBox(new(0, 0.36f, -0.01f), new(0.05f, 0.05f, 0.06f), cornerRadius: 0.02f, blend: 0.01f);
        glasses.AddTo(m);
        foreach (var side in Sides)
        {
            var rim = m.CreateSdf(Gold);
            rim.Torus(new(side * 0.145f, 0.29f, -0.07f), 0.118f, 0.118f, 0.022f);
            rim.AddTo(m);
            var lens = m.CreateSdf(Hex(0xD6F1FF));
            lens.Ellipsoid(new(side * 0.145f, 0.29f, -0.06f), new(0.112f, 0.112f, 0.035f), blend: 0);
            m.Eye(lens, side * 0.145f, 0.29f, size: 1.45f, Expression.Sad, side, Speakers.Sky);
            lens.AddTo(m);
        }
        m.Cloud(0, 0.09f, -0.06f, 1.2f, Hex(0xE6ECF7));
    }
}
