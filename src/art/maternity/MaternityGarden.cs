using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static System.Numerics.Matrix4x4;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

public static class MaternityGarden
{
    internal static readonly Colour Rose = Hex(0xFFA9C1), RosePale = Hex(0xFFDCE6), Butter = Hex(0xFFE29A), Sky = Hex(0xA9CDF8), Lilac = Hex(0xCBB9F3), Peach = Hex(0xFFB8A3), Leafy = Hex(0xA2E0C4);

    /// <summary>
    /// One colour for each waiting room of the maternity ward and the labour room that belongs to it, in the order in which they are unlocked.
    /// </summary>
    internal static Colour[] RoomColours => [Sky, Rose, Butter, Lilac, Peach];

    /// <summary>Adds the bus stop, which looks like a huge pram with a hood and has a bench inside.</summary>
    public static void BusStop(ShapeBuilder m)
    {
        const float halfDepth = 0.62f, rimHeight = 0.66f;
        // The basket of the pram has the outline of a boat when seen from the side.
        m.Extrusion(0, rimHeight, 0.06f, [new(1.45f, 0), new(1.30f, -0.26f), new(0.85f, -0.44f), new(0, -0.48f), new(-0.85f, -0.44f), new(-1.30f, -0.26f), new(-1.45f, 0)], 1.55f * halfDepth, Rose, bevel: 0.04f);
        m.Box(0, rimHeight - 0.06f, 0.06f, 2.78f, 0.10f, 2 * halfDepth + 0.08f, White, bevel: 0.04f);
        m.Box(0, rimHeight - 0.02f, 0.06f, 2.50f, 0.08f, 2 * halfDepth - 0.16f, Cream, bevel: 0.03f);
        m.Box(-0.45f, rimHeight, halfDepth - 0.06f, 1.75f, 0.42f, 0.16f, RosePale, bevel: 0.07f);
        foreach (var x in (ReadOnlySpan<float>)[-0.86f, 0.86f])
            foreach (var z in (ReadOnlySpan<float>)[-halfDepth - 0.02f, halfDepth + 0.14f])
            {
                m.Hoop(x, 0.36f, z, 0.36f, 0.09f, White, sides: 20);
                for (var spoke = 0; spoke < 4; spoke++) m.RotatedZ(x, 0.36f, z, degrees: spoke * 45, bar => bar.Box(0, -0.30f, 0, 0.035f, 0.60f, 0.03f, Gold, bevel: 0));
                m.Disc(x, 0.36f, z, 0.09f, 0.12f, Gold, sides: 10);
            }
        m.RotatedZ(-1.36f, rimHeight - 0.04f, 0.06f, degrees: 34, handle =>
        {
            foreach (var side in CommonShapes.PlusMinusOne) handle.Box(0, 0, side * 0.42f, 0.05f, 0.78f, 0.05f, White, bevel: 0);
            handle.Box(0, 0.76f, 0, 0.10f, 0.10f, 1.0f, Gold, bevel: 0.04f);
        });

        // Add the hood, whose ribs fan out from a hinge on each side. The cloth consists of two layers, because each is only visible from one side.
        const int ribs = 6, steps = 8;
        Vector3 GetHoodPoint(int rib, int step)
        {
            var (sinTilt, cosTilt) = MathF.SinCos(rib * float.DegreesToRadians(112) / ribs);
            var (sin, cos) = MathF.SinCos(step * MathF.PI / steps - MathF.PI / 2);
            return new Vector3(0.34f + cosTilt * cos * 1.12f, rimHeight + sinTilt * cos * 1.12f, 0.06f + sin * (halfDepth + 0.10f));
        }
        for (var rib = 0; rib < ribs; rib++)
            for (var step = 0; step < steps; step++)
            {
                var a = GetHoodPoint(rib, step);
                var b = GetHoodPoint(rib, step + 1);
                var c = GetHoodPoint(rib + 1, step + 1);
                var d = GetHoodPoint(rib + 1, step);
                m.SlopedFace(a, b, c, d, rib % 2 == 0 ? Rose : RosePale);
                m.PlaceGroup(CreateRotationZ(MathF.PI), lining => lining.SlopedFace(TurnUpsideDown(a), TurnUpsideDown(b), TurnUpsideDown(c), TurnUpsideDown(d), Hex(0xFFEFF3)));
            }
        for (var step = 0; step < steps * 2; step++)
        {
            var at = Vector3.Lerp(GetHoodPoint(ribs, step / 2), GetHoodPoint(ribs, step / 2 + 1), step % 2 / 2f);
            m.Ball(at.X, at.Y, at.Z, 0.09f, 0.09f, White, sides: 7, rings: 4);
        }

        static Vector3 TurnUpsideDown(Vector3 at) => new(-at.X, -at.Y, at.Z);
    }

    /// <summary>Adds a stork that is waiting for the bus with a parcel in its beak.</summary>
    public static void Stork(ShapeBuilder m)
    {
        m.Cylinder(0.05f, 0, 0, 0.028f, 0.52f, Orange, sides: 5, chamfer: 0);
        m.Box(0.05f, 0, -0.05f, 0.12f, 0.03f, 0.18f, Orange, bevel: 0);
        m.RotatedX(-0.05f, 0.50f, 0, degrees: 150, leg => leg.Cylinder(0, 0, 0, 0.026f, 0.24f, Orange, sides: 5, chamfer: 0));
        m.PlaceGroup(CreateScale(0.85f, 1, 1.35f) * CreateRotationX(-0.25f) * CreateTranslation(0, 0.70f, 0.04f), body => body.Ball(0, 0, 0, 0.21f, 0.21f, White, sides: 10, rings: 6));
        foreach (var side in CommonShapes.PlusMinusOne) m.PlaceGroup(CreateScale(0.35f, 0.8f, 1.4f) * CreateRotationX(-0.35f) * CreateTranslation(side * 0.165f, 0.68f, 0.14f), wing => wing.Ball(0, 0, 0, 0.17f, 0.16f, Hex(0x5C6480), sides: 8, rings: 5));
        m.RotatedX(0, 0.80f, -0.18f, degrees: -12, neck => neck.Cylinder(0, 0, 0, 0.065f, 0.36f, White, sides: 8, chamfer: 0));
        m.Ball(0, 1.22f, -0.27f, 0.125f, 0.12f, White, sides: 10, rings: 6);
        m.RotatedX(0, 1.21f, -0.36f, degrees: -104, beak => beak.Lathe(0, 0, 0, [(0.05f, 0), (0.035f, 0.2f), (0, 0.42f)], Orange, sides: 6));
        foreach (var side in CommonShapes.PlusMinusOne) m.Ball(side * 0.085f, 1.25f, -0.35f, 0.02f, 0.028f, Ink, sides: 5, rings: 3);
        m.Lathe(0, 1.29f, -0.26f, [(0.14f, 0), (0.15f, 0.08f), (0, 0.10f)], Hex(0x6FA8F0), sides: 10);
        m.Box(0, 1.29f, -0.40f, 0.17f, 0.02f, 0.10f, Hex(0x4F86D0), bevel: 0);
        m.Lathe(0, 0.72f, -0.72f, [(0, 0), (0.17f, 0.09f), (0.15f, 0.22f), (0.02f, 0.40f)], Butter, sides: 9);
    }

    /// <summary>Adds the tree that represents the vitamin maker in the maternity ward's garden.</summary>
    public static void VitaminTree(ShapeBuilder m)
    {
        m.Cylinder(0, -0.02f, 0, 0.95f, 0.08f, RosePale, sides: 22);
        m.Lathe(0, 0, 0, [(0.62f, 0), (0.66f, 0.30f), (0.56f, 0.30f), (0.50f, 0.22f)], White, sides: 16, smooth: false);
        m.PlaceGroup(0, 0.2f, 0, degrees: 0, tree => OutdoorModels.RoundTree(tree, 1.05f, Hex(0x9ADDA4), Hex(0xB2E8AE), Hex(0xCDF3BE)));
        for (var i = 0; i < 14; i++)
        {
            var radians = i * 2.4f;
            var height = 1.05f + i % 5 * 0.17f;
            var (sin, cos) = MathF.SinCos(radians);
            m.Ball(0.56f * cos, height, 0.56f * sin - 0.1f, 0.11f, 0.11f, RoomColours[i % 5], sides: 8, rings: 5);
        }
    }

    public static StillShape GetNurseSeat(int index) => StillShape.Build(m => MaternityFurniture.RoundChair(m, RoomColours[index % RoomColours.Length]));

    static readonly PerRun<StillShape[]> plants = new(static () =>
    [
        StillShape.Build(static m => OutdoorModels.RoundTree(m, 0.95f, Blossom, Blossom, BlossomLight)),
        StillShape.Build(static m => OutdoorModels.RoundTree(m, 0.85f, Hex(0x9ADDA4), Hex(0xB2E8AE), Hex(0xCDF3BE))),
        StillShape.Build(static m => OutdoorModels.RoundTree(m, 1.1f, Blossom, Blossom, BlossomLight)),
        StillShape.Build(static m => OutdoorModels.RoundTree(m, 1.0f, Hex(0x9ADDA4), Hex(0xB2E8AE), Hex(0xCDF3BE))),
        .. RoomColours.Take(4).Select(static colour => StillShape.Build(m => OutdoorModels.Bush(m, colour))),
    ]);

    /// <summary>Returns one of eight plants: the first four are trees, and the others are bushes.</summary>
    public static StillShape GetPlant(int kind) => plants.Value[kind & 7];

    public static void Daisies(ShapeBuilder m, int seed) => m.AddSwaying(flowers =>
    {
        for (var i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f + seed);
            flowers.Lathe(cos * 0.11f * i, 0, sin * 0.11f * i, [(0.02f, 0), (0.075f, 0.10f), (0, 0.13f)], i % 3 == 2 ? Sun : i % 2 == 0 ? White : RoomColours[seed % 5], sides: 6);
        }
    });

    public static void WashingLine(ShapeBuilder m)
    {
        const float halfLength = 1.9f, height = 1.42f;
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            m.Cylinder(side * halfLength, 0, 0, 0.05f, height + 0.1f, White, sides: 7, chamfer: 0);
            m.Box(side * halfLength, height, 0, 0.07f, 0.07f, 0.50f, White, bevel: 0.02f);
            m.Ball(side * halfLength, height + 0.14f, 0, 0.08f, 0.08f, Gold, sides: 7, rings: 4);
        }
        m.Box(0, height + 0.02f, -0.16f, 2 * halfLength, 0.022f, 0.022f, Cream, bevel: 0);
        for (var i = 0; i < 6; i++)
        {
            var x = -1.55f + i * 0.62f;
            var colour = RoomColours[i % 5];
            m.AddSwaying(cloth =>
            {
                if (i % 3 == 2)
                {
                    foreach (var sock in CommonShapes.PlusMinusOne)
                    {
                        cloth.Box(x + sock * 0.11f, height - 0.24f, -0.16f, 0.11f, 0.26f, 0.05f, colour, bevel: 0.02f);
                        cloth.Box(x + sock * 0.11f - 0.04f, height - 0.28f, -0.16f, 0.18f, 0.10f, 0.06f, colour, bevel: 0.03f);
                        cloth.Box(x + sock * 0.11f, height - 0.04f, -0.16f, 0.12f, 0.05f, 0.055f, White, bevel: 0);
                    }
                    return;
                }
                cloth.Box(x, height - 0.32f, -0.16f, 0.30f, 0.33f, 0.05f, colour, bevel: 0.02f);
                foreach (var side in CommonShapes.PlusMinusOne)
                {
                    cloth.RotatedZ(x + side * 0.13f, height - 0.05f, -0.16f, degrees: side * 128, arm => arm.Box(0, 0, 0, 0.10f, 0.20f, 0.045f, colour, bevel: 0.02f));
                    cloth.Box(x + side * 0.085f, height - 0.46f, -0.16f, 0.115f, 0.18f, 0.05f, colour, bevel: 0.02f);
                }
                cloth.Extrusion(x, height - 0.14f, -0.195f, CommonShapes.Scaled(i % 2 == 0 ? CommonShapes.Heart : CommonShapes.Star, 0.075f), 0.02f, White, bevel: 0);
            });
        }
    }

    /// <summary>Adds one tile of a low fence that runs along the x axis.</summary>
    public static void Fence(ShapeBuilder m)
    {
        m.Box(0, 0.16f, 0.03f, 1, 0.06f, 0.04f, White, bevel: 0);
        for (var i = 0; i < 4; i++)
        {
            m.Box(-0.375f + i * 0.25f, 0, 0, 0.15f, 0.34f, 0.05f, White, bevel: 0);
            m.Disc(-0.375f + i * 0.25f, 0.34f, 0, 0.075f, 0.05f, White, sides: 8);
        }
    }

    /// <summary>Adds an arch of roses for an entrance that is two tiles wide.</summary>
    public static void Gate(ShapeBuilder m)
    {
        const int pieces = 20;
        for (var i = 0; i <= pieces; i++)
        {
            var (x, y) = i < 4 ? (-1.25f, i * 0.34f) : i > pieces - 4 ? (1.25f, (pieces - i) * 0.34f) : (-MathF.Cos((i - 4) * MathF.PI / (pieces - 8)) * 1.25f, 1.30f + MathF.Sin((i - 4) * MathF.PI / (pieces - 8)) * 0.9f);
            var variation = i * 7 % 11;
            m.AddSwaying(rose =>
            {
                rose.Ball(x, y + 0.10f, i % 2 * 0.12f - 0.06f, 0.30f, 0.25f, i % 3 == 0 ? LeafLight : Hex(0x93D88A), sides: 8, rings: 5);
                if (variation > 2) rose.Ball(x + (variation % 3 - 1) * 0.12f, y + 0.14f + variation % 2 * 0.10f, -0.24f, 0.12f, 0.11f, variation % 4 == 0 ? White : variation % 2 == 0 ? Hex(0xFF8FAC) : RosePale, sides: 7, rings: 4);
                if (variation > 6) rose.Ball(x * 1.2f, y + 0.26f, 0.06f, 0.11f, 0.10f, Hex(0xFF8FAC), sides: 7, rings: 4);
            });
        }
    }

    public static void Pram(ShapeBuilder m, Colour colour) => m.PlaceGroup(CreateScale(0.46f), pram =>
    {
        pram.Extrusion(0, 1.0f, 0, [new(1.0f, 0), new(0.86f, -0.34f), new(0.5f, -0.5f), new(-0.5f, -0.5f), new(-0.86f, -0.34f), new(-1.0f, 0)], 1.0f, colour, bevel: 0.05f);
        pram.Box(0, 0.96f, 0, 1.94f, 0.12f, 1.06f, White, bevel: 0.05f);
        pram.PlaceGroup(CreateScale(1, 1, 0.86f) * CreateTranslation(0.36f, 1.02f, 0), hood => hood.Ball(0, 0, 0, 0.66f, 0.72f, Lighten(colour, 0.35f), sides: 12, rings: 8));
        foreach (var x in (ReadOnlySpan<float>)[-0.6f, 0.6f]) foreach (var z in CommonShapes.PlusMinusOne)
        {
            pram.Hoop(x, 0.30f, z * 0.5f, 0.30f, 0.10f, White, sides: 14);
            pram.Disc(x, 0.30f, z * 0.5f, 0.11f, 0.1f, Gold, sides: 8);
        }
        pram.RotatedZ(-0.95f, 1.0f, 0, degrees: 40, handle =>
        {
            foreach (var side in CommonShapes.PlusMinusOne) handle.Box(0, 0, side * 0.36f, 0.07f, 0.7f, 0.07f, White, bevel: 0);
            handle.Box(0, 0.68f, 0, 0.11f, 0.11f, 0.86f, Gold, bevel: 0.04f);
        });
    });

    public static void BusSign(ShapeBuilder m)
    {
        m.Cylinder(0, 0, 0, 0.16f, 0.08f, White, sides: 10);
        m.Cylinder(0, 0.05f, 0, 0.045f, 1.55f, White, sides: 7, chamfer: 0);
        m.Disc(0, 1.72f, 0, 0.36f, 0.09f, White, sides: 18);
        m.Disc(0, 1.72f, -0.03f, 0.30f, 0.07f, Hex(0x6FA8F0), sides: 18);
        m.Box(0, 1.60f, -0.08f, 0.36f, 0.21f, 0.03f, White, bevel: 0.02f);
        m.Box(0, 1.69f, -0.10f, 0.28f, 0.08f, 0.02f, Hex(0x6FA8F0), bevel: 0);
        foreach (var side in CommonShapes.PlusMinusOne) m.Disc(side * 0.10f, 1.59f, -0.09f, 0.045f, 0.03f, White, sides: 8);
    }

    // Carousel -------------------------------------------------------------------------------------------------------------

    const float HorseDistance = 1.46f, RoofHeight = 2.42f, RoofRadius = 1.70f;

    public static readonly BuildableModel Carousel = new(tilesX: 5, tilesY: 5, plan => plan.Place(Side.East, m =>
    {
        m.Cylinder(0, -0.02f, 0, 2.10f, 0.14f, Rose, sides: 30);
        m.Cylinder(0, 0.10f, 0, 1.98f, 0.06f, Cream, sides: 30);
        for (var i = 0; i < 18; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 18);
            m.Ball(2.08f * cos, 0.06f, 2.08f * sin, 0.06f, 0.06f, i % 2 == 0 ? GoldLight : White, sides: 6, rings: 4);
        }
    }))
    {
        Machine = new(X: 2, Y: 2, [new MovingPart(CarouselFrame, static t => CreateRotationY(t * CarouselSpeed)), .. Enumerable.Range(0, 5).Select(static i => new MovingPart(
            m => Horse(m, RoomColours[i]), t => CreateTranslation(0, 0.30f + (1 + MathF.Sin(t * 2.1f + i * 2.5f)) * 0.11f, 0) * CreateRotationY(MathF.PI / 2) * CreateTranslation(0, 0, -HorseDistance) * CreateRotationY(t * CarouselSpeed + i * MathF.Tau / 5)))])
        { FrontSide = Side.East, IsAlwaysRunning = true },
    };

    const float CarouselSpeed = 0.45f;

    static void CarouselFrame(ShapeBuilder m)
    {
        const int wedges = 15;
        for (var i = 0; i < 10; i++) m.PlaceGroup(0, 0.15f, 0, degrees: i * 36, mirror => mirror.Box(0, 0, -0.40f, 0.27f, RoofHeight - 0.2f, 0.05f, i % 2 == 0 ? White : RosePale, bevel: 0));
        for (var i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
            m.Cylinder(-HorseDistance * sin, 0.15f, -HorseDistance * cos, 0.03f, RoofHeight - 0.15f, Gold, sides: 6, chamfer: 0);
        }
        Vector3 GetRimPoint(float wedge, float radius, float y)
        {
            var (sin, cos) = MathF.SinCos(wedge * MathF.Tau / wedges);
            return new Vector3(radius * sin, y, radius * cos);
        }
        for (var i = 0; i < wedges; i++)
        {
            var colour = i % 3 == 0 ? Rose : i % 3 == 1 ? White : Butter;
            m.SlopedFace(GetRimPoint(i, 0.95f, RoofHeight + 0.42f), GetRimPoint(i + 1, 0.95f, RoofHeight + 0.42f), GetRimPoint(i + 1, RoofRadius, RoofHeight), GetRimPoint(i, RoofRadius, RoofHeight), colour);
            m.SlopedFace(GetRimPoint(i, 0.02f, RoofHeight + 1.05f), GetRimPoint(i + 1, 0.02f, RoofHeight + 1.05f), GetRimPoint(i + 1, 0.95f, RoofHeight + 0.42f), GetRimPoint(i, 0.95f, RoofHeight + 0.42f), colour);
            for (var bow = 0; bow < 2; bow++) m.PlaceGroup(0, 0, 0, degrees: (i + 0.25f + bow * 0.5f) * 360f / wedges, edge => edge.Disc(0, RoofHeight - 0.14f, -RoofRadius, 0.19f, 0.05f, bow == 0 ? RosePale : White, sides: 10));
        }
        m.Ball(0, RoofHeight + 1.12f, 0, 0.13f, 0.13f, Gold, sides: 8, rings: 5);
        m.Extrusion(0, RoofHeight + 1.40f, 0, CommonShapes.Scaled(CommonShapes.Star, 0.24f), 0.10f, Gold, bevel: 0.02f);
    }

    /// <summary>Adds a horse that gallops towards −z.</summary>
    public static void Horse(ShapeBuilder m, Colour harness)
    {
        m.PlaceGroup(CreateScale(0.78f, 0.92f, 1.25f), body => body.Ball(0, 0.42f, 0.02f, 0.24f, 0.21f, White, sides: 10, rings: 6));
        m.RotatedX(0, 0.46f, -0.20f, degrees: -32, neck =>
        {
            neck.Ball(0, 0.17f, 0, 0.115f, 0.25f, White, sides: 8, rings: 5);
            for (var i = 0; i < 4; i++) neck.Ball(0, 0.08f + i * 0.11f, 0.11f, 0.07f, 0.09f, harness, sides: 6, rings: 4);
        });
        m.RotatedX(0, 0.84f, -0.42f, degrees: -62, head =>
        {
            head.Ball(0, 0.06f, 0, 0.105f, 0.18f, White, sides: 8, rings: 5);
            head.Ball(0, 0.19f, 0, 0.08f, 0.07f, RosePale, sides: 7, rings: 4);
        });
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            m.Lathe(side * 0.06f, 0.92f, -0.34f, [(0.04f, 0), (0, 0.13f)], White, sides: 5);
            m.Ball(side * 0.10f, 0.83f, -0.47f, 0.024f, 0.032f, Ink, sides: 5, rings: 3);
        }
        foreach (var (x, z, tilt) in (ReadOnlySpan<(float, float, float)>)[(-0.11f, -0.20f, 48), (0.11f, -0.18f, 20), (-0.11f, 0.24f, -40), (0.11f, 0.24f, -16)])
            m.RotatedX(x, 0.36f, z, tilt, leg =>
            {
                leg.Cylinder(0, -0.36f, 0, 0.05f, 0.34f, White, sides: 6, chamfer: 0);
                leg.Cylinder(0, -0.40f, 0, 0.062f, 0.08f, Gold, sides: 6, chamfer: 0);
            });
        m.Box(0, 0.56f, 0.04f, 0.36f, 0.09f, 0.28f, harness, bevel: 0.04f);
        m.Lathe(0, 0.40f, 0.04f, [(0.205f, 0), (0.215f, 0.03f), (0.205f, 0.06f)], harness, sides: 10);
        m.RotatedX(0, 0.50f, 0.32f, degrees: 52, tail => tail.Ball(0, 0.14f, 0, 0.08f, 0.21f, harness, sides: 7, rings: 5));
    }

    // The nurses' house ----------------------------------------------------------------------------------------------------

    /// <summary>Adds the nurses' house, whose roof looks like a knitted hat.</summary>
    public static void NursesHouse(ShapeBuilder m)
    {
        const float eaves = 1.45f;
        m.Cylinder(0, 0, 0, 1.86f, 0.14f, Stone, sides: 26);
        m.Cylinder(0, 0.05f, 0, 1.72f, eaves, Hex(0xDDF4E9), sides: 26, chamfer: 0);
        Colour[] knitted = [Hex(0xFF9DB4), White, Hex(0xFFC3D2), White, Hex(0xFF9DB4), Hex(0xFFC3D2)];
        // The turned-up brim of the hat, with its ribs.
        for (var i = 0; i < 36; i++) m.PlaceGroup(0, 0, 0, degrees: i * 10, rib => rib.Ball(0, eaves + 0.12f, -1.80f, 0.185f, 0.30f, i % 2 == 0 ? White : Hex(0xF6EDF1), sides: 6, rings: 5));
        const int rows = 6;
        for (var row = 0; row < rows; row++)
        {
            (float, float) GetHatPoint(float exactRow) => (1.80f * MathF.Cos(exactRow / rows * 1.45f), eaves + 0.26f + 1.55f * MathF.Sin(exactRow / rows * 1.45f));
            m.Lathe(0, 0, 0, [GetHatPoint(row), GetHatPoint(row + 0.5f) is var (r, y) ? (r + 0.05f, y + 0.03f) : default, GetHatPoint(row + 1)], knitted[row], sides: 26);
        }
        for (var i = 0; i < 26; i++)
        {
            var turn = i * 2.4f;
            var tilt = MathF.Acos(1 - 1.7f * (i + 0.5f) / 26);
            m.Ball(MathF.Sin(tilt) * MathF.Sin(turn) * 0.36f, eaves + 2.08f + MathF.Cos(tilt) * 0.36f, MathF.Sin(tilt) * MathF.Cos(turn) * 0.36f, 0.20f, 0.20f, i % 3 == 0 ? Hex(0xF4F0F5) : White, sides: 6, rings: 4);
        }
        // Door and windows.
        m.Extrusion(0, 0.66f, -1.72f, MaternityWallParts.Arch(0.98f, 1.26f), 0.12f, White, bevel: 0);
        m.Extrusion(0, 0.62f, -1.76f, MaternityWallParts.Arch(0.78f, 1.12f), 0.12f, Hex(0x7CC9E8), bevel: 0);
        m.Extrusion(0, 0.86f, -1.84f, CommonShapes.Scaled(CommonShapes.Heart, 0.15f), 0.05f, White, bevel: 0);
        m.Ball(0.26f, 0.55f, -1.85f, 0.05f, 0.05f, Gold, sides: 6, rings: 4);
        m.Box(0, -0.01f, -2.02f, 1.05f, 0.09f, 0.45f, Stone, bevel: 0.03f);
        foreach (var turn in (ReadOnlySpan<float>)[-48, 48])
            m.PlaceGroup(0, 0, 0, turn, side =>
            {
                side.Disc(0, 0.82f, -1.72f, 0.40f, 0.12f, White, sides: 18);
                side.Disc(0, 0.82f, -1.76f, 0.31f, 0.12f, Lighten(Glass, 0.1f), sides: 18);
                side.Plate(0, 0.52f, -1.84f, 0.05f, 0.60f, White);
                side.Plate(0, 0.79f, -1.84f, 0.60f, 0.05f, White);
                side.Box(0, 0.28f, -1.84f, 0.80f, 0.16f, 0.24f, Wood, bevel: 0.03f);
                for (var i = 0; i < 4; i++) side.Ball(-0.27f + i * 0.18f, 0.48f, -1.88f, 0.10f, 0.09f, i % 2 == 0 ? Rose : Butter, sides: 6, rings: 4);
            });
    }
}
