using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.CloseUps;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

// The ailments that doctors treat in their rooms, keyed by the tag of the room.
static partial class AilmentPictures
{
    static KeyValuePair<string, Action<ShapeBuilder>>[] doctorsRoomAilments =>
    [
        new("BlueDoc", HatTooSmall), new("YellowDoc", Grasshopper), new("GreenDoc", TravelSickCar), new("WhiteDoc", CaramelTooth),
            new("SunnyDoc", IslandWithRash),
        new("RedDoc", WetSock), new("PinkDoc", SleeplessSheep), new("SkyDoc", CatOnStepladder), new("PurpleDoc", Earworm),
    ];

    static void HatTooSmall(ShapeBuilder m)
    {
        var head = new SdfModel(m, new(-0.28f, -0.02f, -0.28f), new(0.28f, 0.46f, 0.06f), cellSize: 0.029f)
        {
            Colour = PersonColours.Skins[0],
            HollowShade = Speakers.skinShade
        };
        head.Ellipsoid(new(0, 0.2f, 0), new(0.215f, 0.2f, 0.19f), blend: 0);
        foreach (var side in Sides) head.Ellipsoid(new(side * 0.215f, 0.17f, 0), new(0.036f, 0.05f, 0.03f), blend: 0.012f);
        // The bump that the tight hat has caused.
        head.Ellipsoid(new(0.02f, 0.39f, -0.01f), new(0.105f, 0.056f, 0.1f), blend: 0.02f);
        head.Tint(new(0.02f, 0.41f, -0.06f), new(0.14f, 0.08f, 0.14f), Red, strength: 0.9f);
        m.Face(head, 0, 0.215f, size: 1.15f, Expression.Sour);
        head.AddTo(m);
        m.TopHat(0.03f, 0.43f, -0.01f, 0.112f, degrees: -12, Navy, Red);
        foreach (var side in Sides)
            for (var i = 0; i < 2; i++)
                m.RotatedZ(side * (0.15f + i * 0.055f), 0.43f - i * 0.045f, 0, degrees: side * -(28 + i * 24),
                    line => Capsule(line, new(0, 0.01f, 0), new(0, 0.06f, 0), 0.009f, 0.011f, Sun));
    }

    static void Grasshopper(ShapeBuilder m)
    {
        var green = Hex(0x8ED45A);
        foreach (var (z, colour) in new[] { (0.06f, Darken(green, 0.25f)), (-0.1f, Darken(green, 0.1f)) })
        {
            m.Rope(radius: 0.036f, colour, new(0.08f, 0.13f, z), new(0.16f, 0.29f, z), new(0.225f, 0.39f, z));
            Capsule(m, new(0.225f, 0.39f, z), new(0.29f, 0.03f, z), 0.02f, 0.015f, colour);
            m.Ellipsoid(0.31f, 0.015f, z, 0.052f, 0.024f, 0.03f, Red);
        }
        var hopper = m.CreateSdf(green);
        hopper.Capsule(new(-0.08f, 0.15f, 0), new(0.23f, 0.12f, 0.02f), 0.105f, 0.055f, blend: 0);
        hopper.Ellipsoid(new(-0.12f, 0.29f, -0.02f), new(0.165f, 0.15f, 0.14f), blend: 0.03f);
        m.Face(hopper, -0.12f, 0.32f, size: 1.08f, Expression.Gasps);
        hopper.AddTo(m);
        foreach (var side in Sides)
        {
            m.Rope(radius: 0.01f, Darken(green, 0.25f), new(-0.12f + side * 0.06f, 0.42f, -0.02f), new(-0.125f + side * 0.09f, 0.5f, -0.02f),
                new(-0.13f + side * 0.15f, 0.55f, -0.03f));
            m.Ball(-0.13f + side * 0.155f, 0.555f, -0.03f, 0.02f, 0.02f, Red);
            Capsule(m, new(-0.1f + side * 0.06f, 0.08f, -0.03f), new(-0.12f + side * 0.09f, -0.01f, -0.05f), 0.017f, 0.014f, Darken(green, 0.2f));
        }
    }

    static void TravelSickCar(ShapeBuilder m)
    {
        var car = m.CreateSdf(Hex(0xA9D65F));
        car.RoundedBox(new(0, 0.115f, 0), new(0.265f, 0.1f, 0.15f), cornerRadius: 0.07f);
        car.RoundedBox(new(0, 0.29f, 0.01f), new(0.205f, 0.125f, 0.13f), cornerRadius: 0.07f, blend: 0.03f);
        car.AddTo(m);
        var pane = m.CreateSdf(Hex(0xD8F3C0));
        pane.RoundedBox(new(0, 0.29f, -0.1f), new(0.172f, 0.092f, 0.034f), cornerRadius: 0.032f);
        m.Face(pane, 0, 0.288f, size: 1.15f, Expression.Dizzy, eyeDistance: 0.074f, mouthDistance: 0);
        pane.AddTo(m);
        var bumper = m.CreateSdf(Steel);
        bumper.Capsule(new(-0.245f, 0.04f, -0.14f), new(0.245f, 0.04f, -0.14f), 0.026f, 0.026f, blend: 0);
        bumper.AddTo(m);
        m.Mouth(car, 0, 0.12f, size: 1.2f, Expression.Queasy);
        foreach (var side in Sides)
        {
            m.Disc(side * 0.19f, 0.125f, -0.145f, 0.04f, 0.03f, GoldLight, sides: 14);
            m.Box(side * 0.175f, -0.06f, 0, 0.095f, 0.085f, 0.2f, Ink, bevel: 0.02f);
        }
        // The luggage on the roof of the car.
        m.Box(-0.06f, 0.415f, 0, 0.21f, 0.082f, 0.12f, Hex(0xB9794A), bevel: 0.016f);
        m.Box(-0.06f, 0.415f, -0.062f, 0.03f, 0.084f, 0.01f, Sun, bevel: 0);
        m.Ellipsoid(0.11f, 0.45f, 0, 0.062f, 0.05f, 0.05f, Coral);
    }

    static void CaramelTooth(ShapeBuilder m)
    {
        var caramel = m.CreateSdf(Hex(0xE59A45));
        caramel.Ellipsoid(new(0, 0, 0), new(0.285f, 0.05f, 0.18f), blend: 0);
        foreach (var (x, y) in new[] { (-0.165f, 0.155f), (-0.06f, 0.125f), (0.075f, 0.135f), (0.17f, 0.185f) })
            caramel.Capsule(new(x * 1.1f, 0.02f, -0.09f), new(x, y, -0.11f), 0.04f, 0.018f, blend: 0.02f);
        var tooth = m.CreateSdf(White);
        tooth.Ellipsoid(new(0, 0.27f, 0), new(0.2f, 0.15f, 0.14f), blend: 0);
        foreach (var side in Sides)
        {
            tooth.Ellipsoid(new(side * 0.1f, 0.37f, 0), new(0.11f, 0.085f, 0.11f), blend: 0.03f);
            tooth.Capsule(new(side * 0.105f, 0.21f, 0), new(side * 0.12f, 0.03f, 0), 0.088f, 0.046f, blend: 0.03f);
        }
        m.Face(tooth, 0, 0.305f, size: 1.2f, Expression.Sad);
        tooth.AddTo(m);
        caramel.AddTo(m);
    }

    static void IslandWithRash(ShapeBuilder m)
    {
        m.Ellipsoid(0, 0.02f, 0, 0.31f, 0.07f, 0.2f, Hex(0x5FC3F2), sides: 16);
        m.Ellipsoid(0, 0.04f, -0.01f, 0.26f, 0.062f, 0.18f, Hex(0xC9F0FF), sides: 16);
        m.Rope(radius: 0.03f, Hex(0xC58A55), new(0.07f, 0.24f, 0.04f), new(0.09f, 0.36f, 0.04f), new(0.04f, 0.47f, 0.04f));
        var palm = m.CreateSdf(LeafDark);
        foreach (var (x, y) in new[] { (-0.17f, 0.4f), (-0.15f, 0.54f), (0.06f, 0.6f), (0.23f, 0.53f), (0.24f, 0.39f) })
            palm.CapsuleChain(blend: 0.004f, (0.04f, 0.48f, 0, 0.03f), ((x + 0.04f) / 2, (y + 0.48f) / 2 + 0.05f, 0, 0.042f), (x, y, -0.01f, 0.014f));
        palm.AddTo(m);
        foreach (var x in (ReadOnlySpan<float>)[0.01f, 0.075f]) m.Ball(x, 0.455f, -0.03f, 0.03f, 0.03f, Bark);
        var island = m.CreateSdf(Hex(0xFFE09A));
        island.Ellipsoid(new(0, 0.14f, -0.02f), new(0.22f, 0.135f, 0.15f), blend: 0);
        m.Spots(island, Red, (-0.165f, 0.165f, 0.022f), (-0.13f, 0.085f, 0.026f), (0.17f, 0.145f, 0.024f), (0.12f, 0.08f, 0.02f),
            (0.1f, 0.24f, 0.019f), (-0.08f, 0.25f, 0.022f), (0.005f, 0.255f, 0.016f));
        m.Face(island, 0, 0.18f, size: 0.95f, Expression.Queasy, mouthDistance: 0.09f);
        island.AddTo(m);
    }

    static void WetSock(ShapeBuilder m)
    {
        m.Rope(radius: 0.01f, WoodDark, new(-0.32f, 0.5f, 0.02f), new(-0.02f, 0.48f, 0.02f), new(0.32f, 0.505f, 0.02f));
        var sock = m.CreateSdf(Hex(0x6FB6EE));
        sock.Capsule(new(-0.06f, 0.43f, 0), new(-0.06f, 0.19f, 0), 0.125f, 0.125f, blend: 0);
        sock.Capsule(new(-0.04f, 0.16f, 0), new(0.165f, 0.12f, -0.02f), 0.125f, 0.108f, blend: 0.03f);
        foreach (var (x, y, halfWidth, degrees) in new[] { (0.13f, 0.13f, 0.017f, 12), (0.19f, 0.115f, 0.017f, 12) })
            sock.AddDecal(m, Speakers.squareOutline, x, y, new(halfWidth, 0.1f), Red, lift: 0.004f, degrees);
        m.Face(sock, -0.055f, 0.345f, size: 0.98f, Expression.Sad, eyeDistance: 0.068f);
        sock.AddTo(m);
        var cuff = m.CreateSdf(Red);
        cuff.OvalLoft(blend: 0, pleats: 0, (0.42f, 0.136f, 0.12f, 0), (0.46f, 0.14f, 0.124f, 0), (0.51f, 0.136f, 0.12f, 0));
        m.PlaceGroup(-0.06f, 0, 0, degrees: 0, cuff.AddTo);
        m.Box(-0.06f, 0.47f, -0.135f, 0.034f, 0.1f, 0.03f, Wood, bevel: 0.01f);
        foreach (var (x, y, size) in new[] { (-0.12f, -0.01f, 0.036f), (0.02f, -0.055f, 0.046f), (0.17f, -0.03f, 0.036f) }) m.Drop(x, y, 0, size);
    }

    static void SleeplessSheep(ShapeBuilder m)
    {
        var wool = m.CreateSdf(Hex(0xFFFBF2));
        for (var i = 0; i < 11; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 11);
            wool.Ellipsoid(new(sin * 0.19f, 0.22f + cos * 0.17f, 0.03f), new(0.092f, 0.088f, 0.085f), blend: 0.01f);
        }
        wool.AddTo(m);
        var face = m.CreateSdf(Hex(0xA594BC));
        face.Ellipsoid(new(0, 0.2f, -0.05f), new(0.15f, 0.165f, 0.13f), blend: 0);
        foreach (var side in Sides) face.Capsule(new(side * 0.12f, 0.25f, -0.03f), new(side * 0.245f, 0.215f, -0.05f), 0.044f, 0.032f, blend: 0.01f);
        m.Face(face, 0, 0.235f, size: 1.2f, Expression.Scared, eyeDistance: 0.062f);
        face.AddTo(m);
        var tuft = m.CreateSdf(Hex(0xFFFBF2));
        foreach (var (x, y) in new[] { (-0.08f, 0.355f), (0, 0.375f), (0.08f, 0.355f) })
            tuft.Ellipsoid(new(x, y, -0.09f), new(0.066f, 0.056f, 0.06f), blend: 0.01f);
        tuft.AddTo(m);
        m.Moon(0.225f, 0.47f, 0.085f);
    }

    static void CatOnStepladder(ShapeBuilder m)
    {
        foreach (var side in Sides)
        {
            Capsule(m, new(side * 0.215f, -0.1f, 0), new(side * 0.135f, 0.25f, 0), 0.026f, 0.026f, Blue);
            Capsule(m, new(side * 0.245f, -0.07f, 0.14f), new(side * 0.13f, 0.25f, 0.04f), 0.02f, 0.02f, Darken(Blue, 0.2f));
        }
        foreach (var y in (ReadOnlySpan<float>)[-0.03f, 0.07f, 0.165f])
            m.Box(0, y, -0.01f, 0.39f - y * 0.46f, 0.026f, 0.06f, Lighten(Blue, 0.5f), bevel: 0.008f);
        m.Box(0, 0.24f, -0.01f, 0.32f, 0.036f, 0.13f, Hex(0x4F8FD8), bevel: 0.012f);
        var cat = m.CreateSdf(Hex(0xFFB06A));
        cat.Ellipsoid(new(0, 0.4f, 0), new(0.175f, 0.145f, 0.14f), blend: 0);
        foreach (var side in Sides)
        {
            cat.Capsule(new(side * 0.11f, 0.49f, 0), new(side * 0.155f, 0.59f, 0), 0.056f, 0.014f, blend: 0.02f);
            cat.Capsule(new(side * 0.11f, 0.3f, -0.06f), new(side * 0.125f, 0.24f, -0.09f), 0.04f, 0.036f, blend: 0.02f);
        }
        cat.Tint(new(0, 0.345f, -0.15f), new(0.08f, 0.05f, 0.06f), White, strength: 1);
        m.Face(cat, 0, 0.42f, size: 1.15f, Expression.Dizzy);
        cat.AddTo(m);
    }

    static void Earworm(ShapeBuilder m)
    {
        var worm = m.CreateSdf(Hex(0xA5DE62));
        foreach (var (x, y, size) in new[] { (0.295f, 0.07f, 0.06f), (0.215f, 0.06f, 0.078f), (0.11f, 0.075f, 0.092f), (-0.01f, 0.1f, 0.105f) })
            worm.Ellipsoid(new(x, y, 0), new(size, size, size), blend: 0.004f);
        worm.Ellipsoid(new(-0.07f, 0.285f, -0.02f), new(0.178f, 0.165f, 0.15f), blend: 0.01f);
        m.Face(worm, -0.07f, 0.315f, size: 1.1f, Expression.Sings);
        worm.AddTo(m);
        m.Rope(radius: 0.022f, Ink, new(-0.255f, 0.31f, 0), new(-0.21f, 0.43f, 0), new(-0.07f, 0.48f, 0), new(0.07f, 0.43f, 0), new(0.115f, 0.31f, 0));
        foreach (var side in Sides)
        {
            m.Ellipsoid(-0.07f + side * 0.185f, 0.29f, -0.02f, 0.05f, 0.08f, 0.07f, Red, degrees: 0, sides: 11);
            m.Ellipsoid(-0.07f + side * 0.212f, 0.29f, -0.02f, 0.038f, 0.058f, 0.052f, Ink, degrees: 0, sides: 11);
        }
        m.MusicNote(0.215f, 0.3f, -0.02f, 0.14f, Violet);
        m.MusicNote(0.225f, 0.5f, -0.02f, 0.1f, Red, degrees: 10);
    }
}
