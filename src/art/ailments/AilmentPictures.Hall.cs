using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.Busts;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

// What people in the hall have, by the room that cures it.
static partial class AilmentPictures
{
    static KeyValuePair<string, Action<ShapeBuilder>>[] hall =>
    [
        new("BlueDoc", HatTooSmall), new("YellowDoc", Grasshopper), new("GreenDoc", BackSeat), new("WhiteDoc", CaramelTooth), new("SunnyDoc", HolidayBrochure),
        new("RedDoc", WetSock), new("PinkDoc", LastSheep), new("SkyDoc", Stepladder), new("PurpleDoc", Earworm),
    ];

    /// <summary>It fitted in the shop.</summary>
    static void HatTooSmall(ShapeBuilder m)
    {
        var head = new Clay(m, new(-0.28f, -0.02f, -0.28f), new(0.28f, 0.46f, 0.06f), 0.029f) { Colour = People.Skins[0], Shade = Speakers.skinShade };
        head.Egg(new(0, 0.200f, 0), new(0.215f, 0.200f, 0.190f), 0);
        foreach (var side in Sides) head.Egg(new(side * 0.215f, 0.170f, 0), new(0.036f, 0.050f, 0.030f), 0.012f);
        // It presses a bump out of him.
        head.Egg(new(0.020f, 0.390f, -0.01f), new(0.105f, 0.056f, 0.100f), 0.02f);
        head.Blush(new(0.020f, 0.410f, -0.06f), new(0.14f, 0.08f, 0.14f), Red, 0.9f);
        m.Face(head, 0, 0.215f, 1.15f, Mien.Sour);
        head.Make(m);
        m.Leaning(0.030f, 0.430f, -0.01f, -12, hat =>
        {
            hat.Lathe(0, 0, 0, [(0.05f, -0.004f), (0.108f, 0), (0.112f, 0.010f), (0.06f, 0.018f)], Navy, 14);
            hat.Lathe(0, 0.01f, 0, [(0.064f, 0), (0.074f, 0.118f), (0.066f, 0.128f), (0, 0.130f)], Navy, 14);
            hat.Lathe(0, 0.015f, 0, [(0.068f, 0), (0.070f, 0.030f)], Red, 14);
        });
        foreach (var side in Sides) for (var i = 0; i < 2; i++) m.Leaning(side * (0.150f + i * 0.055f), 0.430f - i * 0.045f, 0, side * -(28 + i * 24), line => Tube(line, new(0, 0.010f, 0), new(0, 0.060f, 0), 0.009f, 0.011f, Sun));
    }

    /// <summary>Hic.</summary>
    static void Grasshopper(ShapeBuilder m)
    {
        var green = Hex(0x8ED45A);
        foreach (var (z, colour) in (ReadOnlySpan<(float, Colour)>)[(0.06f, Deep(green, 0.25f)), (-0.10f, Deep(green, 0.1f))])
        {
            m.Rope(0.036f, colour, new(0.080f, 0.130f, z), new(0.160f, 0.290f, z), new(0.225f, 0.390f, z));
            Tube(m, new(0.225f, 0.390f, z), new(0.290f, 0.030f, z), 0.020f, 0.015f, colour);
            m.Egg(0.310f, 0.015f, z, 0.052f, 0.024f, 0.03f, Red);
        }
        var hopper = m.Lump(green);
        hopper.Limb(new(-0.080f, 0.150f, 0), new(0.230f, 0.120f, 0.02f), 0.105f, 0.055f, 0);
        hopper.Egg(new(-0.120f, 0.290f, -0.02f), new(0.165f, 0.150f, 0.140f), 0.03f);
        m.Face(hopper, -0.120f, 0.320f, 1.08f, Mien.Gasps);
        hopper.Make(m);
        foreach (var side in Sides)
        {
            m.Rope(0.010f, Deep(green, 0.25f), new(-0.120f + side * 0.06f, 0.42f, -0.02f), new(-0.125f + side * 0.09f, 0.50f, -0.02f), new(-0.130f + side * 0.15f, 0.55f, -0.03f));
            m.Ball(-0.130f + side * 0.155f, 0.555f, -0.03f, 0.020f, 0.020f, Red);
            Tube(m, new(-0.100f + side * 0.06f, 0.080f, -0.03f), new(-0.120f + side * 0.09f, -0.010f, -0.05f), 0.017f, 0.014f, Deep(green, 0.2f));
        }
    }

    /// <summary>Are we there yet?</summary>
    static void BackSeat(ShapeBuilder m)
    {
        var car = m.Lump(Hex(0xA9D65F));
        car.Slab(new(0, 0.115f, 0), new(0.265f, 0.100f, 0.150f), 0.070f);
        car.Slab(new(0, 0.290f, 0.01f), new(0.205f, 0.125f, 0.130f), 0.070f, 0.03f);
        car.Make(m);
        var pane = m.Lump(Hex(0xD8F3C0));
        pane.Slab(new(0, 0.290f, -0.100f), new(0.172f, 0.092f, 0.034f), 0.032f);
        m.Face(pane, 0, 0.288f, 1.15f, Mien.Dizzy, apart: 0.074f, below: 0);
        pane.Make(m);
        var bumper = m.Lump(Steel);
        bumper.Limb(new(-0.245f, 0.040f, -0.140f), new(0.245f, 0.040f, -0.140f), 0.026f, 0.026f, 0);
        bumper.Make(m);
        m.Mouth(car, 0, 0.120f, 1.2f, Mien.Queasy);
        foreach (var side in Sides)
        {
            m.Disc(side * 0.190f, 0.125f, -0.145f, 0.040f, 0.03f, GoldLight, 14);
            m.Box(side * 0.175f, -0.060f, 0, 0.095f, 0.085f, 0.200f, Ink, 0.02f);
        }
        // All that didn't fit inside.
        m.Box(-0.060f, 0.415f, 0, 0.210f, 0.082f, 0.120f, Hex(0xB9794A), 0.016f);
        m.Box(-0.060f, 0.415f, -0.062f, 0.030f, 0.084f, 0.010f, Sun, 0);
        m.Egg(0.110f, 0.450f, 0, 0.062f, 0.050f, 0.05f, Coral);
    }

    static void CaramelTooth(ShapeBuilder m)
    {
        var caramel = m.Lump(Hex(0xE59A45));
        caramel.Egg(new(0, 0.000f, 0), new(0.285f, 0.050f, 0.180f), 0);
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(-0.165f, 0.155f), (-0.060f, 0.125f), (0.075f, 0.135f), (0.170f, 0.185f)]) caramel.Limb(new(x * 1.1f, 0.020f, -0.09f), new(x, y, -0.11f), 0.040f, 0.018f, 0.02f);
        var tooth = m.Lump(White);
        tooth.Egg(new(0, 0.270f, 0), new(0.200f, 0.150f, 0.140f), 0);
        foreach (var side in Sides)
        {
            tooth.Egg(new(side * 0.100f, 0.370f, 0), new(0.110f, 0.085f, 0.110f), 0.03f);
            tooth.Limb(new(side * 0.105f, 0.210f, 0), new(side * 0.120f, 0.030f, 0), 0.088f, 0.046f, 0.03f);
        }
        m.Face(tooth, 0, 0.305f, 1.2f, Mien.Sad);
        tooth.Make(m);
        caramel.Make(m);
    }

    /// <summary>The beach is all there, and so is the rash.</summary>
    static void HolidayBrochure(ShapeBuilder m)
    {
        m.Egg(0, 0.020f, 0, 0.310f, 0.070f, 0.20f, Hex(0x5FC3F2), sides: 16);
        m.Egg(0, 0.040f, -0.01f, 0.260f, 0.062f, 0.18f, Hex(0xC9F0FF), sides: 16);
        m.Rope(0.030f, Hex(0xC58A55), new(0.070f, 0.240f, 0.04f), new(0.090f, 0.360f, 0.04f), new(0.040f, 0.470f, 0.04f));
        var palm = m.Lump(LeafDark);
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(-0.170f, 0.400f), (-0.150f, 0.540f), (0.060f, 0.600f), (0.230f, 0.530f), (0.240f, 0.390f)]) palm.Chain(0.004f, (0.040f, 0.480f, 0, 0.030f), ((x + 0.04f) / 2, (y + 0.480f) / 2 + 0.050f, 0, 0.042f), (x, y, -0.01f, 0.014f));
        palm.Make(m);
        foreach (var x in (ReadOnlySpan<float>)[0.010f, 0.075f]) m.Ball(x, 0.455f, -0.03f, 0.030f, 0.030f, Bark);
        var island = m.Lump(Hex(0xFFE09A));
        island.Egg(new(0, 0.140f, -0.02f), new(0.220f, 0.135f, 0.150f), 0);
        foreach (var (x, y, size) in (ReadOnlySpan<(float, float, float)>)[(-0.165f, 0.165f, 0.022f), (-0.130f, 0.085f, 0.026f), (0.170f, 0.145f, 0.024f), (0.120f, 0.080f, 0.020f), (0.100f, 0.240f, 0.019f), (-0.080f, 0.250f, 0.022f), (0.005f, 0.255f, 0.016f)]) island.Lay(m, Speakers.round, x, y, new(size), Red, 0.004f);
        m.Face(island, 0, 0.180f, 0.95f, Mien.Queasy, below: 0.090f);
        island.Make(m);
    }

    static void WetSock(ShapeBuilder m)
    {
        m.Rope(0.010f, WoodDark, new(-0.32f, 0.500f, 0.02f), new(-0.02f, 0.480f, 0.02f), new(0.32f, 0.505f, 0.02f));
        var sock = m.Lump(Hex(0x6FB6EE));
        sock.Limb(new(-0.060f, 0.430f, 0), new(-0.060f, 0.190f, 0), 0.125f, 0.125f, 0);
        sock.Limb(new(-0.040f, 0.160f, 0), new(0.165f, 0.120f, -0.02f), 0.125f, 0.108f, 0.03f);
        foreach (var (x, y, wide, turned) in (ReadOnlySpan<(float, float, float, float)>)[(0.130f, 0.130f, 0.017f, 12), (0.190f, 0.115f, 0.017f, 12)]) sock.Lay(m, Speakers.square, x, y, new(wide, 0.140f), Red, 0.004f, turned);
        m.Face(sock, -0.055f, 0.345f, 0.98f, Mien.Sad, apart: 0.068f);
        sock.Make(m);
        var cuff = m.Lump(Red);
        cuff.Trunk(0, 0, (0.420f, 0.136f, 0.120f, 0), (0.460f, 0.140f, 0.124f, 0), (0.510f, 0.136f, 0.120f, 0));
        m.Placed(-0.060f, 0, 0, 0, cuff.Make);
        m.Box(-0.060f, 0.470f, -0.135f, 0.034f, 0.100f, 0.03f, Wood, 0.01f);
        foreach (var (x, y, size) in (ReadOnlySpan<(float, float, float)>)[(-0.120f, -0.010f, 0.036f), (0.020f, -0.055f, 0.046f), (0.170f, -0.030f, 0.036f)]) m.Drop(x, y, 0, size);
    }

    /// <summary>Nobody is left to be counted but her, and she is wide awake.</summary>
    static void LastSheep(ShapeBuilder m)
    {
        var wool = m.Lump(Hex(0xFFFBF2));
        for (var i = 0; i < 11; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 11);
            wool.Egg(new(sin * 0.190f, 0.220f + cos * 0.170f, 0.03f), new(0.092f, 0.088f, 0.085f), 0.01f);
        }
        wool.Make(m);
        var face = m.Lump(Hex(0xA594BC));
        face.Egg(new(0, 0.200f, -0.05f), new(0.150f, 0.165f, 0.130f), 0);
        foreach (var side in Sides) face.Limb(new(side * 0.120f, 0.250f, -0.03f), new(side * 0.245f, 0.215f, -0.05f), 0.044f, 0.032f, 0.01f);
        m.Face(face, 0, 0.235f, 1.2f, Mien.Scared, apart: 0.062f);
        face.Make(m);
        var tuft = m.Lump(Hex(0xFFFBF2));
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(-0.080f, 0.355f), (0, 0.375f), (0.080f, 0.355f)]) tuft.Egg(new(x, y, -0.090f), new(0.066f, 0.056f, 0.060f), 0.01f);
        tuft.Make(m);
        m.Moon(0.225f, 0.470f, 0.085f);
    }

    /// <summary>Three steps up, and holding on with all he has.</summary>
    static void Stepladder(ShapeBuilder m)
    {
        foreach (var side in Sides)
        {
            Tube(m, new(side * 0.215f, -0.100f, 0), new(side * 0.135f, 0.250f, 0), 0.026f, 0.026f, Blue);
            Tube(m, new(side * 0.245f, -0.070f, 0.14f), new(side * 0.130f, 0.250f, 0.04f), 0.020f, 0.020f, Deep(Blue, 0.2f));
        }
        foreach (var y in (ReadOnlySpan<float>)[-0.030f, 0.070f, 0.165f]) m.Box(0, y, -0.01f, 0.390f - y * 0.46f, 0.026f, 0.060f, Pale(Blue, 0.5f), 0.008f);
        m.Box(0, 0.240f, -0.01f, 0.320f, 0.036f, 0.130f, Hex(0x4F8FD8), 0.012f);
        var cat = m.Lump(Hex(0xFFB06A));
        cat.Egg(new(0, 0.400f, 0), new(0.175f, 0.145f, 0.140f), 0);
        foreach (var side in Sides)
        {
            cat.Limb(new(side * 0.110f, 0.490f, 0), new(side * 0.155f, 0.590f, 0), 0.056f, 0.014f, 0.02f);
            cat.Limb(new(side * 0.110f, 0.300f, -0.06f), new(side * 0.125f, 0.240f, -0.09f), 0.040f, 0.036f, 0.02f);
        }
        cat.Blush(new(0, 0.345f, -0.15f), new(0.08f, 0.05f, 0.06f), White, 1);
        m.Face(cat, 0, 0.420f, 1.15f, Mien.Dizzy);
        cat.Make(m);
    }

    /// <summary>Only one song, and he knows it well.</summary>
    static void Earworm(ShapeBuilder m)
    {
        var worm = m.Lump(Hex(0xA5DE62));
        foreach (var (x, y, size) in (ReadOnlySpan<(float, float, float)>)[(0.295f, 0.070f, 0.060f), (0.215f, 0.060f, 0.078f), (0.110f, 0.075f, 0.092f), (-0.010f, 0.100f, 0.105f)]) worm.Egg(new(x, y, 0), new(size, size, size), 0.004f);
        worm.Egg(new(-0.070f, 0.285f, -0.02f), new(0.178f, 0.165f, 0.150f), 0.01f);
        m.Face(worm, -0.070f, 0.315f, 1.1f, Mien.Sings);
        worm.Make(m);
        m.Rope(0.022f, Ink, new(-0.255f, 0.310f, 0), new(-0.210f, 0.430f, 0), new(-0.070f, 0.480f, 0), new(0.070f, 0.430f, 0), new(0.115f, 0.310f, 0));
        foreach (var side in Sides)
        {
            m.Egg(-0.070f + side * 0.185f, 0.290f, -0.02f, 0.050f, 0.080f, 0.070f, Red, 0, 11);
            m.Egg(-0.070f + side * 0.212f, 0.290f, -0.02f, 0.038f, 0.058f, 0.052f, Ink, 0, 11);
        }
        m.Note(0.215f, 0.300f, -0.02f, 0.140f, Violet);
        m.Note(0.225f, 0.500f, -0.02f, 0.100f, Red, 10);
    }
}
