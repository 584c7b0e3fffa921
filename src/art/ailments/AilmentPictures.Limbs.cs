using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.CloseUps;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

// Ailments of the hands, the feet, the bones and the skin.
static partial class AilmentPictures
{
    static KeyValuePair<string, Action<ShapeBuilder>>[] limbAilments =>
    [
        new("penny_pinchers_grip", TightPurse), new("knitters_knuckles", BallOfWool), new("letter_writers_cramp", Pencil),
            new("snowball_fingers", FrozenFingers),
        new("tap_dancers_toe", DancingToe), new("sea_legs", Pedalo), new("parade_feet", MarchingBoot), new("last_bus_ankle", NightBus),
            new("hopscotch_heel", RabbitWithPlaster),
        new("rubber_bones", RubberBone), new("rattling_bones", RattledBone),
        new("gilded_freckles", FreckledPortrait), new("goosebump_carpet", Goose), new("cactus_huggers_rash", Cactus), new("static_skin", StaticCat),
            new("nettle_pickers_itch", Nettle),
        new("bee_dancers_bumps", Bee),
    ];

    static void TightPurse(ShapeBuilder m)
    {
        m.Disc(0.03f, 0.41f, 0.02f, 0.15f, 0.05f, Gold, sides: 18);
        m.Disc(0.03f, 0.41f, -0.005f, 0.115f, 0.03f, GoldLight, sides: 18);
        var purse = m.CreateSdf(Hex(0xC867B4));
        purse.Ellipsoid(new(0, 0.15f, 0), new(0.25f, 0.165f, 0.165f), blend: 0);
        purse.Capsule(new(-0.11f, 0.25f, 0), new(0.11f, 0.25f, 0), 0.08f, 0.08f, blend: 0.04f);
        m.Face(purse, 0, 0.19f, size: 1.3f, Expression.Cross);
        purse.AddTo(m);
        var clasp = m.CreateSdf(Gold);
        clasp.CapsuleChain(blend: 0.004f, (-0.215f, 0.245f, -0.03f, 0.024f), (-0.15f, 0.318f, -0.05f, 0.024f), (0, 0.335f, -0.07f, 0.024f),
            (0.15f, 0.318f, -0.05f, 0.024f), (0.215f, 0.245f, -0.03f, 0.024f));
        foreach (var side in Sides) clasp.Capsule(new(side * 0.028f, 0.335f, -0.07f), new(side * -0.022f, 0.385f, -0.07f), 0.022f, 0.034f, blend: 0.004f);
        clasp.AddTo(m);
    }

    static void BallOfWool(ShapeBuilder m)
    {
        foreach (var side in Sides)
        {
            Capsule(m, new(side * -0.29f, 0, 0.1f), new(side * 0.25f, 0.48f, 0.1f), 0.016f, 0.018f, Wood);
            m.Ball(side * 0.256f, 0.486f, 0.1f, 0.036f, 0.036f, Red);
        }
        var wool = m.CreateSdf(Hex(0x54C6B8));
        wool.Ellipsoid(new(0, 0.24f, 0), new(0.215f, 0.21f, 0.185f), blend: 0);
        for (var i = 0; i < 4; i++)
        {
            wool.Crease(depth: 0.011f, new(-0.185f + i * 0.055f, 0.31f + i * 0.018f), new(-0.07f + i * 0.055f, 0.365f + i * 0.018f),
                new(0.06f + i * 0.042f, 0.4f + i * 0.004f));
            wool.Crease(depth: 0.011f, new(-0.13f + i * 0.05f, 0.11f - i * 0.018f), new(0.01f + i * 0.04f, 0.09f - i * 0.012f),
                new(0.13f + i * 0.016f, 0.12f - i * 0.01f));
        }
        m.Face(wool, 0, 0.265f, size: 1.2f, Expression.Tired);
        wool.AddTo(m);
        for (var i = 0; i < 6; i++)
            m.PlaceGroup(Matrix4x4.CreateRotationZ(0.15f - i * 0.05f) * Matrix4x4.CreateTranslation(-0.245f + i * 0.098f, 0 - i % 2 * 0.008f, -0.16f),
                row => row.Box(0, -0.045f, 0, 0.102f, 0.085f, 0.03f, i % 2 == 0 ? Sun : Coral, bevel: 0.014f));
    }

    /// <summary>A sad pencil that is bent from writing a letter.</summary>
    static void Pencil(ShapeBuilder m)
    {
        var paper = m.CreateSdf(White);
        paper.RoundedBox(new(0.02f, 0, 0.06f), new(0.27f, 0.085f, 0.02f), cornerRadius: 0.012f, blend: 0, degrees: 4);
        for (var i = 0; i < 3; i++)
            paper.AddDecal(m, Speakers.squareOutline, -0.03f + i * 0.01f, 0.04f - i * 0.034f, new(0.18f - i * 0.03f, 0.006f), Hex(0x8FA6D8), lift: 0.004f, degrees: 4);
        paper.AddTo(m);
        var pencil = m.CreateSdf(Sun);
        Speakers.AddSmoothChain(pencil, (-0.13f, 0.1f, 0, 0.066f), (-0.15f, 0.26f, 0, 0.078f), (-0.06f, 0.385f, 0, 0.092f), (0.085f, 0.37f, 0, 0.086f),
            (0.15f, 0.25f, 0, 0.068f));
        m.Face(pencil, 0.005f, 0.4f, size: 0.86f, Expression.Sad, mouthDistance: 0.094f);
        m.Plaster(pencil, -0.165f, 0.25f, degrees: 30, size: 1.5f);
        pencil.AddTo(m);
        m.RotatedZ(-0.128f, 0.085f, 0, degrees: 178, tip =>
        {
            tip.Lathe(0, 0, 0, [(0.064f, 0), (0.02f, 0.09f)], Hex(0xF7D9AE), sides: 10);
            tip.Lathe(0, 0.088f, 0, [(0.021f, 0), (0, 0.034f)], Ink, sides: 10);
        });
        m.RotatedZ(0.16f, 0.235f, 0, degrees: 190, end =>
        {
            end.Lathe(0, 0, 0, [(0.072f, 0), (0.072f, 0.04f)], Steel, sides: 12);
            end.Lathe(0, 0.036f, 0, [(0.066f, 0), (0.066f, 0.05f), (0.05f, 0.07f), (0, 0.074f)], Pink, sides: 12);
        });
    }

    /// <summary>Returns a left hand with its palm towards the viewer.</summary>
    static SdfModel CreateHand(ShapeBuilder m, Colour colour)
    {
        var hand = m.CreateSdf(colour);
        hand.Ellipsoid(new(0, 0.17f, 0), new(0.185f, 0.165f, 0.1f), blend: 0);
        foreach (var tip in fingertips) hand.Capsule(new(tip.X * 0.72f, 0.26f, 0), tip, 0.052f, 0.044f, blend: 0.012f);
        hand.Capsule(new(-0.13f, 0.12f, -0.01f), thumb, 0.062f, 0.048f, blend: 0.02f);
        return hand;
    }

    static readonly Vector3[] fingertips = [new(-0.162f, 0.44f, 0), new(-0.05f, 0.49f, 0), new(0.058f, 0.48f, 0), new(0.175f, 0.42f, 0)];
    static readonly Vector3 thumb = new(-0.275f, 0.245f, -0.03f);

    static void Cuff(ShapeBuilder m, Colour colour) => m.Lathe(0, -0.08f, 0, [(0.12f, 0), (0.14f, 0.016f), (0.14f, 0.09f), (0.115f, 0.105f)], colour,
        sides: 14);

    static void FrozenFingers(ShapeBuilder m)
    {
        var hand = CreateHand(m, Hex(0x9FD4F5));
        m.Face(hand, 0, 0.205f, size: 1.15f, Expression.Scared);
        hand.AddTo(m);
        var snow = m.CreateSdf(White);
        foreach (var tip in fingertips) snow.Ellipsoid(tip + new Vector3(tip.X * 0.02f, 0.03f, -0.01f), new(0.056f, 0.038f, 0.054f), blend: 0);
        snow.Ellipsoid(thumb + new Vector3(-0.015f, 0.027f, 0), new(0.058f, 0.038f, 0.054f), blend: 0);
        snow.AddTo(m);
        Cuff(m, Red);
        foreach (var (x, y) in new[] { (0.285f, 0.25f), (0.255f, 0.08f), (-0.25f, 0.05f) }) m.Ball(x, y, 0, 0.024f, 0.024f, White);
    }

    /// <summary>A tap-dancing foot with a sore big toe.</summary>
    static void DancingToe(ShapeBuilder m)
    {
        var foot = new SdfModel(m, new(-0.32f, -0.12f, -0.28f), new(0.32f, 0.56f, 0.1f), cellSize: 0.026f) { Colour = PersonColours.Skins[0], HollowShade = Speakers.skinShade };
        foot.Capsule(new(0.01f, 0.02f, 0), new(0, 0.23f, 0), 0.125f, 0.175f, blend: 0);
        foreach (var (x, y, size) in new[] { (-0.135f, 0.39f, 0.082f), (-0.015f, 0.43f, 0.052f), (0.07f, 0.415f, 0.046f), (0.14f, 0.375f, 0.041f),
            (0.195f, 0.32f, 0.036f) })
            foot.Ellipsoid(new(x, y, -0.01f), new(size, size * 1.08f, size), blend: 0.008f);
        foot.Tint(new(-0.135f, 0.39f, -0.08f), new(0.1f, 0.1f, 0.08f), Red, strength: 0.9f);
        m.Face(foot, 0, 0.215f, size: 1.2f, Expression.Laughs);
        foot.AddTo(m);
        m.TopHat(-0.145f, 0.455f, -0.01f, 0.102f, degrees: 12, Ink, Red);
        m.BowTie(0.035f, -0.15f, Red);
        Capsule(m, new(0.275f, -0.08f, -0.05f), new(0.225f, 0.23f, -0.05f), 0.013f, 0.013f, Ink);
        m.Ball(0.223f, 0.24f, -0.05f, 0.026f, 0.026f, White);
        foreach (var (x, lean) in new[] { (-0.17f, 30), (-0.235f, 55) })
            m.RotatedZ(x, 0, 0, lean, line => Capsule(line, new(0, -0.01f, 0), new(0, -0.07f, 0), 0.01f, 0.012f, Sun));
    }

    /// <summary>A seasick pedalo in the shape of a flamingo.</summary>
    static void Pedalo(ShapeBuilder m)
    {
        var flamingo = m.CreateSdf(Hex(0xFF9DBB));
        flamingo.Ellipsoid(new(0.06f, 0.095f, 0), new(0.225f, 0.105f, 0.15f), blend: 0);
        flamingo.Capsule(new(0.22f, 0.11f, 0), new(0.31f, 0.22f, 0), 0.07f, 0.018f, blend: 0.02f);
        flamingo.CapsuleChain(blend: 0.01f, (-0.11f, 0.11f, 0, 0.062f), (-0.195f, 0.21f, 0, 0.048f), (-0.12f, 0.29f, 0, 0.046f), (-0.08f, 0.34f, 0, 0.05f));
        flamingo.Ellipsoid(new(-0.075f, 0.4f, -0.02f), new(0.15f, 0.135f, 0.125f), blend: 0.01f);
        m.Face(flamingo, -0.075f, 0.425f, size: 0.98f, Expression.Queasy, mouthDistance: 0);
        flamingo.Tint(new(-0.075f, 0.33f, -0.1f), new(0.14f, 0.06f, 0.1f), Hex(0xA9DB7C), strength: 0.9f);
        flamingo.AddTo(m);
        var beak = m.CreateSdf(Cream, cellSize: 0.022f);
        beak.CapsuleChain(blend: 0.004f, (-0.075f, 0.35f, -0.13f, 0.04f), (-0.08f, 0.33f, -0.19f, 0.032f), (-0.085f, 0.29f, -0.2f, 0.016f));
        beak.LowerPart = (0.312f, Ink);
        beak.AddTo(m);
        foreach (var (y, z, colour, shift) in new[] { (0.035f, -0.06f, Hex(0x58B4F0), 0), (-0.03f, -0.12f, Hex(0x8AD2FA), 0.06f) })
        {
            var wave = m.CreateSdf(colour);
            for (var i = -3; i <= 3; i++) wave.Ellipsoid(new(i * 0.095f + shift, y, z), new(0.062f, 0.048f, 0.045f), blend: 0.02f);
            wave.RoundedBox(new(0, y - 0.035f, z), new(0.32f, 0.032f, 0.04f), cornerRadius: 0.02f, blend: 0.02f);
            wave.AddTo(m);
        }
    }

    static void MarchingBoot(ShapeBuilder m)
    {
        var boot = m.CreateSdf(Hex(0xD99150));
        boot.Capsule(new(0.09f, 0.16f, 0), new(0.1f, 0.42f, 0), 0.13f, 0.12f, blend: 0);
        boot.Ellipsoid(new(-0.11f, 0.11f, 0), new(0.175f, 0.115f, 0.13f), blend: 0.04f);
        m.Face(boot, 0.065f, 0.34f, size: 0.95f, Expression.Tired);
        boot.AddTo(m);
        var sole = m.CreateSdf(Hex(0x7D5A44));
        sole.RoundedBox(new(-0.03f, 0, 0), new(0.26f, 0.03f, 0.135f), cornerRadius: 0.024f);
        sole.RoundedBox(new(0.14f, -0.04f, 0), new(0.085f, 0.03f, 0.115f), cornerRadius: 0.014f);
        sole.AddTo(m);
        var cuff = m.CreateSdf(Cream);
        cuff.Capsule(new(-0.01f, 0.49f, -0.02f), new(0.215f, 0.49f, -0.02f), 0.046f, 0.046f, blend: 0);
        cuff.AddTo(m);
        // A sore big toe that sticks out of a hole in the boot.
        var toe = new SdfModel(m, new(-0.36f, 0, -0.24f), new(-0.1f, 0.24f, 0.1f), cellSize: 0.02f, shadowDistance: 0.02f) { Colour = PersonColours.Skins[0], HollowShade = Speakers.skinShade };
        toe.Ellipsoid(new(-0.25f, 0.12f, -0.05f), new(0.09f, 0.086f, 0.085f), blend: 0);
        toe.Tint(new(-0.28f, 0.14f, -0.12f), new(0.07f, 0.07f, 0.06f), Red, strength: 0.8f);
        m.Plaster(toe, -0.25f, 0.11f, degrees: 20, size: 1.2f);
        toe.AddTo(m);
    }

    static void NightBus(ShapeBuilder m)
    {
        var bus = m.CreateSdf(Red);
        bus.RoundedBox(new(0, 0.24f, 0), new(0.235f, 0.235f, 0.13f), cornerRadius: 0.06f);
        m.Mouth(bus, 0, 0.13f, size: 1.5f, Expression.Smug);
        m.Plaster(bus, 0.12f, 0.185f, degrees: 30, size: 1.3f);
        bus.AddTo(m);
        var pane = m.CreateSdf(Hex(0xCFF0FF));
        pane.RoundedBox(new(0, 0.295f, -0.11f), new(0.2f, 0.092f, 0.034f), cornerRadius: 0.03f);
        m.Face(pane, 0, 0.29f, size: 1.25f, Expression.Smug, mouthDistance: 0, iris: Speakers.Sky);
        pane.AddTo(m);
        m.Box(0, 0.4f, -0.125f, 0.26f, 0.05f, 0.02f, Ink, bevel: 0.008f);
        m.WriteText("N 8", 0, 0.426f, -0.14f, 0.2f, 0.046f, Sun);
        foreach (var side in Sides)
        {
            m.Disc(side * 0.18f, 0.115f, -0.135f, 0.032f, 0.02f, GoldLight, sides: 12);
            m.Box(side * 0.15f, -0.055f, -0.02f, 0.095f, 0.085f, 0.18f, Ink, bevel: 0.02f);
            m.Ellipsoid(side * 0.275f, 0.32f, -0.08f, 0.026f, 0.05f, 0.02f, Ink);
        }
        var bumper = m.CreateSdf(Steel);
        bumper.Capsule(new(-0.225f, 0.035f, -0.13f), new(0.225f, 0.035f, -0.13f), 0.028f, 0.028f, blend: 0);
        bumper.AddTo(m);
    }

    static void RabbitWithPlaster(ShapeBuilder m)
    {
        var rabbit = m.CreateSdf(Hex(0xE2CDBC));
        rabbit.Ellipsoid(new(0, 0.255f, 0), new(0.175f, 0.15f, 0.14f), blend: 0);
        rabbit.Ellipsoid(new(0, 0.06f, 0.02f), new(0.16f, 0.11f, 0.13f), blend: 0.04f);
        foreach (var side in Sides)
            rabbit.CapsuleChain(blend: 0.01f, (side * 0.07f, 0.36f, 0.01f, 0.044f), (side * 0.095f, 0.46f, 0.01f, 0.052f),
                (side * (side < 0 ? 0.1f : 0.19f), side < 0 ? 0.56f : 0.52f, 0.01f, 0.03f));
        m.Face(rabbit, 0, 0.29f, size: 1.15f, Expression.Cross);
        rabbit.AddTo(m);
        foreach (var side in Sides)
        {
            var foot = m.CreateSdf(White);
            foot.Ellipsoid(new(side * 0.175f, 0.05f, -0.12f), new(0.105f, 0.135f, 0.055f), blend: 0);
            foot.AddDecal(m, Speakers.circle, side * 0.175f, 0.01f, new(0.054f, 0.054f), Hex(0xFF8FA6), lift: 0.004f);
            for (var i = -1; i <= 1; i++)
                foot.AddDecal(m, Speakers.circle, side * 0.175f + i * 0.05f, 0.112f - i * i * 0.014f, new(0.02f, 0.025f), Hex(0xFF8FA6), lift: 0.004f);
            if (side > 0) m.Plaster(foot, side * 0.175f, 0.01f, degrees: 32, size: 2);
            foot.AddTo(m);
        }
    }

    static void RubberBone(ShapeBuilder m)
    {
        var bone = m.CreateSdf(Hex(0xFFF8E8));
        Speakers.AddSmoothChain(bone, (-0.19f, 0.42f, 0, 0.07f), (-0.205f, 0.26f, 0, 0.074f), (-0.12f, 0.135f, 0, 0.1f), (0, 0.1f, 0, 0.12f),
            (0.12f, 0.135f, 0, 0.1f), (0.205f, 0.26f, 0, 0.074f), (0.19f, 0.42f, 0, 0.07f));
        foreach (var side in Sides)
        {
            bone.Ellipsoid(new(side * 0.25f, 0.465f, 0), new(0.074f, 0.07f, 0.07f), blend: 0.02f);
            bone.Ellipsoid(new(side * 0.135f, 0.475f, 0), new(0.07f, 0.07f, 0.07f), blend: 0.02f);
        }
        m.Face(bone, 0, 0.135f, size: 1, Expression.Laughs);
        bone.AddTo(m);
        foreach (var side in Sides) m.Rope(radius: 0.01f, Sun, new(side * 0.315f, 0.23f, 0), new(side * 0.34f, 0.29f, 0), new(side * 0.33f, 0.35f, 0));
    }

    /// <summary>A bone that is dizzy from riding over cobbles.</summary>
    static void RattledBone(ShapeBuilder m)
    {
        foreach (var (x, y, width, colour) in new[] { (-0.2f, -0.03f, 0.105f, Hex(0x9AA5BC)), (0.01f, -0.045f, 0.115f, Hex(0xB8C1D3)),
            (0.215f, -0.03f, 0.1f, Hex(0x9AA5BC)) })
            m.Ellipsoid(x, y, 0, width, 0.058f, 0.1f, colour, degrees: 0, sides: 12);
        var bone = m.CreateSdf(Hex(0xFFF8E8));
        bone.Capsule(new(0.02f, 0.13f, 0), new(-0.02f, 0.43f, 0), 0.112f, 0.122f, blend: 0);
        foreach (var side in Sides)
        {
            bone.Ellipsoid(new(0.025f + side * 0.09f, 0.085f, 0), new(0.092f, 0.08f, 0.08f), blend: 0.02f);
            bone.Ellipsoid(new(-0.025f + side * 0.09f, 0.505f, 0), new(0.092f, 0.08f, 0.08f), blend: 0.02f);
        }
        m.Face(bone, -0.005f, 0.335f, size: 1.05f, Expression.Dizzy, eyeDistance: 0.062f);
        bone.AddTo(m);
        foreach (var side in Sides)
            foreach (var (distance, halfHeight) in new[] { (0.185f, 0.085f), (0.25f, 0.055f) })
                m.Rope(radius: 0.011f, Sun, new(side * distance, 0.3f - halfHeight, 0), new(side * (distance + 0.028f), 0.3f, 0), new(side * distance, 0.3f + halfHeight, 0));
    }

    static void FreckledPortrait(ShapeBuilder m)
    {
        m.Box(0, 0.01f, 0.03f, 0.44f, 0.46f, 0.03f, Hex(0x8FD0E8), bevel: 0.01f);
        var frame = m.CreateSdf(Gold);
        foreach (var side in Sides)
        {
            frame.RoundedBox(new(side * 0.22f, 0.24f, 0), new(0.04f, 0.26f, 0.045f), cornerRadius: 0.03f, blend: 0.01f);
            frame.RoundedBox(new(0, 0.24f + side * 0.225f, 0), new(0.25f, 0.04f, 0.045f), cornerRadius: 0.03f, blend: 0.01f);
            foreach (var up in Sides) frame.Ellipsoid(new(side * 0.225f, 0.24f + up * 0.23f, -0.01f), new(0.062f, 0.062f, 0.055f), blend: 0.02f);
        }
        frame.AddTo(m);
        var skin = PersonColours.Skins[0];
        var sitter = new SdfModel(m, new(-0.22f, 0.01f, -0.24f), new(0.22f, 0.46f, 0.08f), cellSize: 0.026f) { Colour = skin, HollowShade = Speakers.skinShade };
        sitter.Ellipsoid(new(0, 0.23f, -0.02f), new(0.158f, 0.155f, 0.14f), blend: 0);
        m.Face(sitter, 0, 0.255f, size: 1, Expression.Smiles);
        foreach (var side in Sides)
            foreach (var (x, y) in new[] { (0.075f, 0.18f), (0.105f, 0.2f), (0.11f, 0.165f), (0.045f, 0.195f), (0.06f, 0.33f), (0.025f, 0.35f) })
                sitter.AddDecal(m, Speakers.circle, side * x, y, new(0.0105f), Hex(0xE9A400), lift: 0.005f);
        sitter.AddTo(m);
        var hair = Speakers.CreateHair(m, Hex(0xB5623A), bottom: 0.1f);
        foreach (var side in Sides)
            hair.CapsuleChain(blend: 0.01f, (0.03f, 0.39f, -0.05f, 0.042f), (side * 0.1f, 0.36f, -0.05f, 0.044f), (side * 0.15f, 0.27f, -0.02f, 0.03f));
        hair.AddTo(m);
    }

    static void Goose(ShapeBuilder m)
    {
        var goose = m.CreateSdf(White);
        goose.Ellipsoid(new(0, 0.385f, 0), new(0.15f, 0.14f, 0.13f), blend: 0);
        goose.Capsule(new(0, 0.3f, 0.01f), new(0, 0.13f, 0.02f), 0.08f, 0.12f, blend: 0.03f);
        foreach (var side in Sides) goose.Tint(side * 0.11f, 0.35f, reach: 0.09f, Blue, strength: 0.9f);
        m.Face(goose, 0, 0.415f, size: 1, Expression.Scared, mouthDistance: 0);
        for (var i = 0; i < 8; i++) goose.AddDecal(m, Speakers.circle, (i % 4 - 1.5f) * 0.045f, 0.255f - i / 4 * 0.03f, new(0.008f), Hex(0xB9CDE6), lift: 0.004f);
        goose.AddTo(m);
        var beak = m.CreateSdf(Orange, cellSize: 0.02f);
        beak.Ellipsoid(new(0, 0.34f, -0.15f), new(0.062f, 0.026f, 0.06f), blend: 0);
        beak.Ellipsoid(new(0, 0.31f, -0.135f), new(0.048f, 0.018f, 0.045f), blend: 0.003f);
        beak.AddTo(m);
        // The carpet that the goose has wrapped around itself.
        var carpet = m.CreateSdf(Coral);
        carpet.OvalLoft(blend: 0, pleats: 5, (-0.06f, 0.235f, 0.18f, 0), (0.07f, 0.215f, 0.17f, 0), (0.19f, 0.16f, 0.14f, 0));
        foreach (var y in (ReadOnlySpan<float>)[0.11f, 0.01f]) carpet.AddDecal(m, Speakers.squareOutline, 0, y, new(0.26f, 0.018f), Cream, lift: 0.005f, yaw: 8);
        carpet.AddTo(m);
        for (var i = -4; i <= 4; i++) m.Box(i * 0.052f, -0.105f, -0.15f + i * i * 0.008f, 0.03f, 0.05f, 0.02f, Cream, bevel: 0.006f);
        foreach (var side in Sides)
            m.Rope(radius: 0.009f, Blue, new(side * 0.235f, 0.3f, 0), new(side * 0.26f, 0.34f, 0), new(side * 0.235f, 0.38f, 0), new(side * 0.26f, 0.42f, 0));
    }

    static void Cactus(ShapeBuilder m)
    {
        var cactus = m.CreateSdf(Hex(0x63C06A));
        cactus.Capsule(new(0, 0.1f, 0), new(0, 0.36f, 0), 0.14f, 0.14f, blend: 0);
        foreach (var side in Sides)
            cactus.CapsuleChain(blend: 0.02f, (side * 0.11f, 0.19f, 0, 0.056f), (side * 0.235f, 0.2f, -0.04f, 0.052f), (side * 0.27f, 0.32f, -0.07f, 0.05f));
        foreach (var (x, y) in new[] { (-0.07f, 0.45f), (0.08f, 0.44f), (-0.095f, 0.11f), (0.1f, 0.12f), (0, 0.13f), (-0.265f, 0.29f),
            (0.265f, 0.29f), (-0.205f, 0.2f), (0.205f, 0.2f) })
            foreach (var lean in (ReadOnlySpan<float>)[-35, 35]) cactus.AddDecal(m, Speakers.squareOutline, x, y, new(0.004f, 0.018f), Cream, lift: 0.005f, lean);
        m.Face(cactus, 0, 0.34f, size: 1.1f, Expression.Smiles);
        cactus.AddTo(m);
        for (var i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
            m.Ball(0.07f + sin * 0.036f, 0.505f + cos * 0.034f, -0.03f, 0.028f, 0.028f, Pink);
        }
        m.Ball(0.07f, 0.505f, -0.055f, 0.02f, 0.02f, Sun);
        m.Lathe(0, -0.08f, 0, [(0, 0), (0.12f, 0), (0.155f, 0.13f), (0.172f, 0.132f), (0.175f, 0.17f), (0.1f, 0.172f)], Hex(0xE98A5B), sides: 14);
        m.Extrusion(0, -0.005f, -0.15f, CommonShapes.Scaled(CommonShapes.Heart, 0.045f), 0.02f, Red, bevel: 0.006f);
    }

    /// <summary>A cat whose fur stands on end because of static electricity.</summary>
    static void StaticCat(ShapeBuilder m)
    {
        var fur = m.CreateSdf(Hex(0xB5A6D9));
        fur.Ellipsoid(new(0, 0.22f, 0), new(0.2f, 0.175f, 0.15f), blend: 0);
        foreach (var side in Sides)
        {
            for (var i = 0; i < 5; i++)
            {
                var (sin, cos) = MathF.SinCos(1.15f + i * 0.36f);
                fur.Capsule(new(side * sin * 0.15f, 0.22f + cos * 0.135f, 0.02f), new(side * sin * 0.315f, 0.235f + cos * 0.285f, 0.02f), 0.056f, 0.006f,
                    blend: 0.01f);
            }
            fur.Capsule(new(side * 0.12f, 0.33f, 0), new(side * 0.19f, 0.5f, 0), 0.078f, 0.014f, blend: 0.02f);
            fur.Tint(new(side * 0.155f, 0.42f, -0.06f), new(0.036f, 0.07f, 0.05f), Pink, strength: 1);
            fur.Capsule(new(side * 0.02f, 0.38f, 0), new(side * 0.045f, 0.5f, 0), 0.04f, 0.006f, blend: 0.01f);
        }
        fur.Tint(new(0, 0.145f, -0.15f), new(0.1f, 0.07f, 0.06f), White, strength: 1);
        m.Face(fur, 0, 0.25f, size: 1.35f, Expression.Scared, mouthDistance: 0.11f);
        fur.AddDecal(m, Speakers.triangleOutline, 0, 0.16f, new(0.019f, 0.013f), Hex(0xFF6F8C), lift: 0.007f);
        fur.AddTo(m);
        foreach (var side in Sides)
            m.Extrusion(side * 0.32f, 0.43f, -0.04f, [new(0.02f, 0.1f), new(-0.06f, -0.014f), new(-0.01f, -0.01f), new(-0.026f, -0.104f),
                new(0.06f, 0.024f), new(0.01f, 0.02f)], 0.03f, Sun, bevel: 0.02f);
    }

    static void Nettle(ShapeBuilder m)
    {
        m.Rope(radius: 0.022f, LeafDark, new(0, 0.1f, 0.02f), new(0.01f, 0, 0.02f), new(-0.01f, -0.1f, 0.02f));
        var leaf = m.CreateSdf(Hex(0x74CF62));
        leaf.Capsule(new(0, 0.22f, 0), new(0, 0.47f, 0), 0.17f, 0.03f, blend: 0);
        for (var i = 0; i < 6; i++)
            foreach (var side in Sides)
                leaf.Capsule(new(side * 0.08f, 0.1f + i * 0.062f, 0), new(side * (0.235f - i * i * 0.0065f), 0.125f + i * 0.07f, 0), 0.046f, 0.01f,
                    blend: 0.01f);
        m.Face(leaf, 0, 0.25f, size: 1.2f, Expression.Cross);
        leaf.AddTo(m);
        foreach (var side in Sides)
        {
            m.Rope(radius: 0.016f, LeafDark, new(side * 0.16f, 0.1f, 0), new(side * 0.225f, 0.045f, -0.03f), new(side * 0.265f, 0.12f, -0.08f));
            var glove = m.CreateSdf(Red);
            glove.Ellipsoid(new(side * 0.275f, 0.175f, -0.1f), new(0.078f, 0.074f, 0.07f), blend: 0);
            glove.Ellipsoid(new(side * 0.215f, 0.17f, -0.13f), new(0.03f, 0.042f, 0.036f), blend: 0.01f);
            glove.AddTo(m);
        }
    }

    static void Bee(ShapeBuilder m)
    {
        foreach (var side in Sides)
        {
            m.Ellipsoid(side * 0.205f, 0.4f, 0.05f, 0.13f, 0.08f, 0.02f, Hex(0xDDF3FF), degrees: side * 32, sides: 12);
            m.Rope(radius: 0.011f, Ink, new(side * 0.06f, 0.41f, 0), new(side * 0.085f, 0.49f, 0), new(side * 0.14f, 0.52f, -0.02f));
            m.Ball(side * 0.145f, 0.522f, -0.02f, 0.024f, 0.024f, Ink);
        }
        var bee = m.CreateSdf(Sun);
        bee.Ellipsoid(new(0, 0.22f, 0), new(0.19f, 0.21f, 0.17f), blend: 0);
        foreach (var y in (ReadOnlySpan<float>)[0.105f, 0.035f]) bee.AddDecal(m, Speakers.squareOutline, 0, y, new(0.22f, 0.02f), Ink, lift: 0.004f, yaw: 8);
        m.Face(bee, 0, 0.3f, size: 1.15f, Expression.Laughs);
        bee.AddTo(m);
        foreach (var side in Sides)
        {
            m.Rope(radius: 0.013f, Ink, new(side * 0.175f, 0.18f, 0), new(side * 0.25f, 0.15f + side * 0.05f, -0.02f),
                new(side * 0.28f, 0.18f + side * 0.09f, -0.03f));
            m.Rope(radius: 0.013f, Ink, new(side * 0.06f, 0.03f, 0), new(side * 0.09f, -0.02f, 0), new(side * 0.075f, -0.065f, 0));
            m.Ellipsoid(side * 0.1f, -0.07f, -0.02f, 0.042f, 0.024f, 0.03f, Red);
        }
        m.BowTie(0.152f, -0.175f, Red);
    }
}
