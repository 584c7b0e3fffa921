using System.Numerics;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.CloseUps;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

static partial class AilmentPictures
{
    static KeyValuePair<string, Action<ShapeBuilder>>[] infectionsAndTiredness =>
    [
        new("marble_germ", MarbleGerm), new("burdock_germ", BurdockGerm), new("carousel_germ", CarouselGerm),
        new("grey_sunday_tiredness", RainCloud), new("closed_window_tiredness", StuckWindow), new("late_shift_tiredness", Lighthouse),
            new("long_winter_tiredness", BearInNightcap),
    ];

    static readonly Platform.Ui.Outline swirl = Platform.Ui.Outline.ParsePath("M -1 0.2 Q -0.6 -1 0.4 -0.9 Q 1.1 -0.7 1 0.1 Q 0.6 -0.5 0 -0.3 Q -0.5 -0.1 -0.4 0.6 Q -0.9 0.7 -1 0.2 Z");

    static void MarbleGerm(ShapeBuilder m)
    {
        var marble = m.CreateSdf(Hex(0x6FC0F2));
        marble.Ellipsoid(new(0, 0.24f, 0), new(0.23f, 0.23f, 0.21f), blend: 0);
        marble.AddDecal(m, swirl, -0.06f, 0.39f, new(0.14f, 0.06f), White, lift: 0.003f, degrees: 14);
        marble.AddDecal(m, swirl, 0.06f, 0.095f, new(-0.15f, -0.062f), Sun, lift: 0.003f, degrees: 10);
        marble.AddDecal(m, swirl, -0.03f, 0.06f, new(-0.11f, -0.04f), Coral, lift: 0.004f, degrees: 10);
        m.Face(marble, 0, 0.275f, size: 1.25f, Expression.Smug);
        marble.AddTo(m);
        foreach (var (x, y, length) in new[] { (0.3f, 0.33f, 0.06f), (0.31f, 0.24f, 0.08f), (0.3f, 0.15f, 0.06f) })
            Capsule(m, new(x, y, 0.02f), new(x + length, y, 0.02f), 0.012f, 0.01f, Lighten(Blue, 0.35f));
    }

    static void BurdockGerm(ShapeBuilder m)
    {
        var burr = m.CreateSdf(Hex(0x9CCB52));
        burr.Ellipsoid(new(0, 0.22f, 0), new(0.185f, 0.18f, 0.165f), blend: 0);
        for (var i = 0; i < 14; i++)
        {
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / 14);
            var (x, y) = (sin * 0.275f, 0.22f + cos * 0.265f);
            burr.CapsuleChain(blend: 0.012f, (sin * 0.15f, 0.22f + cos * 0.145f, 0, 0.034f), (x, y, 0, 0.016f), (x + cos * 0.034f, y - sin * 0.034f, 0, 0.013f));
        }
        m.Face(burr, 0, 0.25f, size: 1.2f, Expression.Laughs);
        burr.AddTo(m);
        var flower = m.CreateSdf(Hex(0xB46AD8));
        for (var i = -2; i <= 2; i++) flower.Capsule(new(0, 0.42f, -0.02f), new(i * 0.056f, 0.545f - i * i * 0.012f, -0.02f), 0.046f, 0.018f, blend: 0.006f);
        flower.AddTo(m);
    }

    static void CarouselGerm(ShapeBuilder m)
    {
        m.Lathe(0, -0.06f, 0, [(0.2f, 0), (0.285f, 0.01f), (0.285f, 0.05f), (0, 0.056f)], Gold, sides: 18);
        foreach (var side in Sides) Capsule(m, new(side * 0.225f, 0, 0), new(side * 0.225f, 0.4f, 0), 0.016f, 0.016f, White);
        var germ = m.CreateSdf(Hex(0xF58AB4));
        germ.Ellipsoid(new(0, 0.19f, 0), new(0.185f, 0.175f, 0.16f), blend: 0);
        foreach (var (x, y) in new[] { (-0.19f, 0.06f), (0.19f, 0.06f), (-0.2f, 0.23f), (0.2f, 0.23f) })
            germ.Capsule(new(x * 0.7f, y, -0.03f), new(x * 1.12f, y, -0.05f), 0.036f, 0.032f, blend: 0.02f);
        m.Face(germ, 0, 0.215f, size: 1.15f, Expression.Dizzy);
        germ.AddTo(m);
        var roof = m.CreateSdf(Red);
        roof.OvalLoft(blend: 0, pleats: 0, (0.385f, 0.29f, 0.23f, 0), (0.46f, 0.165f, 0.135f, 0), (0.56f, 0.02f, 0.018f, 0));
        for (var i = -2; i <= 2; i += 2)
            roof.AddDecal(m, Speakers.triangleOutline, i * 0.072f, 0.45f, new(0.034f + Math.Abs(i) * 0.003f, -0.072f), Cream, lift: 0.005f, degrees: i * 13);
        roof.AddTo(m);
        for (var i = -3; i <= 3; i++) m.Ball(i * 0.082f, 0.378f, -0.2f + i * i * 0.018f, 0.034f, 0.034f, i % 2 == 0 ? Red : Cream);
        m.Ball(0, 0.58f, 0, 0.03f, 0.03f, Gold);
    }

    static void RainCloud(ShapeBuilder m)
    {
        foreach (var (x, y) in new[] { (-0.17f, 0.01f), (-0.055f, -0.045f), (0.07f, 0), (0.185f, -0.04f) }) m.Drop(x, y, 0, 0.046f);
        var cloud = m.CreateSdf(Hex(0xAEB9CE));
        foreach (var (x, y, size) in new[] { (-0.205f, 0.19f, 0.11f), (-0.1f, 0.29f, 0.135f), (0.06f, 0.32f, 0.155f), (0.205f, 0.215f, 0.12f),
            (0, 0.19f, 0.14f) })
            cloud.Ellipsoid(new(x, y, 0), new(size, size, size * 0.9f), blend: 0.03f);
        m.Face(cloud, 0, 0.26f, size: 1.35f, Expression.Tired);
        cloud.AddTo(m);
    }

    static void StuckWindow(ShapeBuilder m)
    {
        m.Box(0, 0.03f, 0.03f, 0.4f, 0.44f, 0.03f, Hex(0xA8DDF7), bevel: 0);
        var frame = m.CreateSdf(White);
        foreach (var side in Sides)
        {
            frame.RoundedBox(new(side * 0.205f, 0.25f, 0), new(0.034f, 0.255f, 0.045f), cornerRadius: 0.018f, blend: 0.006f);
            frame.RoundedBox(new(0, 0.25f + side * 0.225f, 0), new(0.235f, 0.034f, 0.045f), cornerRadius: 0.018f, blend: 0.006f);
        }
        frame.AddTo(m);
        var pane = m.CreateSdf(Hex(0xC9ECFC));
        pane.RoundedBox(new(0, 0.25f, 0), new(0.18f, 0.2f, 0.036f), cornerRadius: 0.02f);
        m.Face(pane, 0, 0.285f, size: 1.25f, Expression.Tired, eyeDistance: 0.072f);
        pane.AddTo(m);
        foreach (var side in Sides)
        {
            var curtain = m.CreateSdf(Coral);
            for (var i = 0; i < 2; i++)
                curtain.Capsule(new(side * (0.19f - i * 0.052f), 0.44f, -0.055f), new(side * (0.225f - i * 0.02f), 0.08f, -0.055f), 0.034f, 0.03f,
                    blend: 0.008f);
            curtain.AddTo(m);
        }
        m.Box(0, -0.045f, -0.03f, 0.56f, 0.05f, 0.15f, Wood, bevel: 0.014f);
        // A drooping flower on the windowsill.
        m.Lathe(0.15f, 0, -0.09f, [(0, 0), (0.04f, 0), (0.056f, 0.07f), (0.03f, 0.072f)], Hex(0xE98A5B), sides: 10);
        m.Rope(radius: 0.01f, LeafDark, new(0.15f, 0.06f, -0.09f), new(0.145f, 0.15f, -0.1f), new(0.095f, 0.165f, -0.12f), new(0.065f, 0.115f, -0.13f));
        m.Ball(0.062f, 0.095f, -0.135f, 0.03f, 0.03f, Sun);
    }

    static void Lighthouse(ShapeBuilder m)
    {
        foreach (var side in Sides)
            m.PlaceGroup(Matrix4x4.CreateRotationZ(side * (MathF.PI / 2 + 0.1f)) * Matrix4x4.CreateTranslation(0, 0.47f, 0.05f),
                beam => beam.Lathe(0, 0, 0, [(0.072f, -0.29f), (0.04f, -0.06f)], GoldLight, sides: 10));
        var tower = m.CreateSdf(White);
        tower.OvalLoft(blend: 0, pleats: 0, (-0.06f, 0.19f, 0.165f, 0), (0.13f, 0.155f, 0.138f, 0), (0.4f, 0.12f, 0.108f, 0));
        foreach (var (y, halfHeight) in new[] { (0, 0.04f), (0.37f, 0.026f) }) tower.AddDecal(m, Speakers.squareOutline, 0, y, new(0.24f, halfHeight), Red, lift: 0.004f, yaw: 8);
        m.Face(tower, 0, 0.235f, size: 1, Expression.Tired, eyeDistance: 0.062f);
        tower.AddTo(m);
        m.Lathe(0, 0.395f, 0, [(0.145f, 0), (0.152f, 0.01f), (0.145f, 0.026f), (0, 0.028f)], Navy, sides: 16);
        m.Lathe(0, 0.42f, 0, [(0.086f, 0), (0.086f, 0.095f)], GoldLight, sides: 12);
        m.Lathe(0, 0.51f, 0, [(0.115f, 0), (0.09f, 0.04f), (0.02f, 0.085f), (0, 0.088f)], Red, sides: 14);
        m.Cloud(0, -0.08f, -0.04f, 1.0f, Hex(0x7CC8F5));
    }

    static void BearInNightcap(ShapeBuilder m)
    {
        var bear = m.CreateSdf(Hex(0xB07F58));
        bear.Ellipsoid(new(0, 0.215f, 0), new(0.215f, 0.19f, 0.175f), blend: 0);
        foreach (var side in Sides) bear.Ellipsoid(new(side * 0.165f, 0.355f, 0.01f), new(0.068f, 0.066f, 0.045f), blend: 0.01f);
        bear.Ellipsoid(new(0, 0.155f, -0.14f), new(0.092f, 0.07f, 0.06f), blend: 0.02f);
        bear.Tint(new(0, 0.15f, -0.2f), new(0.11f, 0.085f, 0.08f), Hex(0xF5DDBB), strength: 1);
        m.Face(bear, 0, 0.265f, size: 1.15f, Expression.Tired, eyeDistance: 0.088f, mouthDistance: 0.12f);
        bear.AddDecal(m, Speakers.circle, 0, 0.182f, new(0.028f, 0.02f), Speakers.Pupil, lift: 0.006f);
        bear.AddTo(m);
        var cap = m.CreateSdf(Blue);
        cap.CapsuleChain(blend: 0.01f, (-0.02f, 0.39f, -0.01f, 0.105f), (0.08f, 0.485f, -0.01f, 0.07f), (0.195f, 0.48f, -0.02f, 0.036f),
            (0.25f, 0.4f, -0.03f, 0.02f));
        foreach (var (x, y) in new[] { (-0.05f, 0.43f), (0.06f, 0.47f) }) cap.AddDecal(m, Star, x, y, new(0.026f), White, lift: 0.004f);
        cap.AddTo(m);
        m.Ball(0.255f, 0.375f, -0.04f, 0.038f, 0.038f, White);
        var brim = m.CreateSdf(White);
        brim.CapsuleChain(blend: 0, (-0.14f, 0.345f, -0.06f, 0.03f), (-0.02f, 0.385f, -0.125f, 0.032f), (0.105f, 0.365f, -0.09f, 0.03f));
        brim.AddTo(m);
        m.Cloud(0, 0, -0.05f, 1.15f, White);
    }
}
