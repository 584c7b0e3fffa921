using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.MovingPart;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>
/// The machines in the doctors' rooms. Each consists of a static model and some moving parts. Patients sit or stand at the origin of the model
/// and face −z.
/// </summary>
static class TreatmentMachines
{
    /// <summary>A helmet that moves gently up and down, for patients with headaches.</summary>
    public static readonly (Action<ShapeBuilder> StaticPart, MovingPart[] MovingParts) Headache = (m =>
    {
        Seat(m, Blue);
        m.Box(0, 0, 0.62f, 0.50f, 0.30f, 0.30f, White, bevel: 0.05f);
        m.Cylinder(0, 0.30f, 0.62f, 0.07f, 1.45f, Steel, sides: 7, chamfer: 0);
        m.Box(0, 1.68f, 0.36f, 0.12f, 0.10f, 0.62f, Steel, bevel: 0.03f);
    },
    [
        new(m =>
        {
            m.Lathe(0, 0, 0, [(0.34f, 0), (0.36f, 0.05f), (0.30f, 0.22f), (0.14f, 0.33f), (0, 0.35f)], Blue, sides: 12);
            m.Lathe(0, -0.03f, 0, [(0.39f, 0), (0.39f, 0.07f), (0.33f, 0.07f)], White, sides: 12, smooth: false);
            foreach (var side in CommonShapes.PlusMinusOne) m.Ball(side * 0.35f, 0.10f, 0, 0.08f, 0.10f, Sun, sides: 6, rings: 4);
        }, MoveUpAndDown(0, 1.26f, 0.08f, height: -0.10f, speed: 5)),
    ]);

    /// <summary>Bellows that open and close slowly, for patients with hiccups.</summary>
    public static readonly (Action<ShapeBuilder> StaticPart, MovingPart[] MovingParts) Hiccups = (m =>
    {
        Seat(m, Sun);
        m.Box(0.62f, 0, 0.30f, 0.44f, 0.16f, 0.60f, White, bevel: 0.04f);
        m.Cylinder(0.62f, 0.16f, 0.30f, 0.17f, 0.16f, Steel, sides: 8);
        m.Pipe(0.30f, 0.62f, 0.42f, 0.045f, 0.40f, Orange, sides: 6);
    },
    [
        new(m =>
        {
            m.Lathe(0, 0, 0, [(0.12f, 0), (0.22f, 0.08f), (0.13f, 0.16f), (0.22f, 0.24f), (0.13f, 0.32f), (0.22f, 0.40f), (0.13f, 0.48f)], Orange, sides: 10, smooth: false);
            m.Cylinder(0, 0.46f, 0, 0.19f, 0.08f, White, sides: 10);
            m.Ball(0, 0.58f, 0, 0.07f, 0.07f, Red, sides: 6, rings: 4);
        }, t => System.Numerics.Matrix4x4.CreateScale(1, 1 - (1 - MathF.Cos(t * 2.6f)) * 0.20f, 1) * System.Numerics.Matrix4x4.CreateTranslation(0.62f, 0.30f, 0.30f)),
    ]);

    /// <summary>Two rings that turn around patients with travel sickness.</summary>
    public static readonly (Action<ShapeBuilder> StaticPart, MovingPart[] MovingParts) TravelSickness = (m =>
    {
        m.Cylinder(0, 0, 0, 0.80f, 0.07f, White, sides: 18);
        m.Cylinder(0, 0.07f, 0, 0.56f, 0.03f, Mint, sides: 16);
        m.Box(0.60f, 0, 0.52f, 0.26f, 0.55f, 0.22f, White, bevel: 0.04f);
        m.Disc(0.60f, 0.62f, 0.50f, 0.17f, 0.08f, Green);
        m.Disc(0.60f, 0.62f, 0.45f, 0.12f, 0.04f, Cream);
    },
    [new(m => m.Hoop(0, 0, 0, 0.84f, 0.085f, Green, sides: 20), SpinAboutY(0, 0.94f, 0, speed: 1.9f)), new(m => m.Hoop(0, 0, 0, 0.72f, 0.07f, Sun, sides: 18), SpinAboutY(0, 0.94f, 0, speed: -2.7f))]);

    /// <summary>A dentist's chair with a lamp and a large model of a tooth.</summary>
    public static readonly (Action<ShapeBuilder> StaticPart, MovingPart[] MovingParts) Toothache = (m =>
    {
        Seat(m, Sea);
        m.Box(0, 0.22f, -0.42f, 0.44f, 0.09f, 0.34f, Lighten(Sea), bevel: 0.04f);
        m.Cylinder(0.60f, 0, 0.35f, 0.18f, 0.06f, Steel, sides: 8);
        m.Cylinder(0.60f, 0.06f, 0.35f, 0.04f, 0.62f, Steel, sides: 6, chamfer: 0);
        m.Cylinder(0.60f, 0.66f, 0.22f, 0.24f, 0.05f, White, sides: 10);
        m.Bottle(0.54f, 0.71f, 0.20f, 0.20f, Sea, White);
        m.Box(0.70f, 0.71f, 0.20f, 0.05f, 0.04f, 0.20f, SteelDark, bevel: 0);
        Tooth(m, -0.62f, 0, 0.40f);
        m.Cylinder(-0.18f, 0.3f, 0.62f, 0.05f, 1.30f, Steel, sides: 6, chamfer: 0);
    },
    [
        new(m =>
        {
            m.Box(0, 0, -0.22f, 0.07f, 0.07f, 0.50f, Steel, bevel: 0.02f);
            m.Lathe(0, -0.13f, -0.48f, [(0.22f, 0), (0.20f, 0.09f), (0.07f, 0.17f), (0, 0.18f)], White, sides: 10);
            m.Cylinder(0, -0.15f, -0.48f, 0.17f, 0.02f, Sun, sides: 10, chamfer: 0);
        }, t => System.Numerics.Matrix4x4.CreateRotationY(MathF.Sin(t * 1.6f) * 0.35f) * System.Numerics.Matrix4x4.CreateTranslation(-0.18f, 1.58f, 0.62f)),
    ]);

    /// <summary>A large fan that blows pollen away, for patients with allergies.</summary>
    public static readonly (Action<ShapeBuilder> StaticPart, MovingPart[] MovingParts) Allergy = (m =>
    {
        m.Cylinder(0, 0, -0.05f, 0.46f, 0.06f, White, sides: 14);
        m.Box(0, 0, 0.62f, 0.70f, 0.16f, 0.36f, Orange, bevel: 0.05f);
        m.Box(0, 0.16f, 0.62f, 0.16f, 0.45f, 0.16f, White, bevel: 0.04f);
        m.Hoop(0, 1.10f, 0.60f, 0.68f, 0.10f, Orange, sides: 18);
        m.Lathe(0.64f, 0, 0.05f, [(0.12f, 0), (0.17f, 0.24f), (0, 0.24f)], Coral, sides: 8, smooth: false);
        m.Cylinder(0.64f, 0.22f, 0.05f, 0.025f, 0.36f, Green, sides: 5, chamfer: 0);
        Flower(m, 0.64f, 0.62f, 0.02f, 0.15f, Sun);
    },
    [
        new(m =>
        {
            for (var i = 0; i < 5; i++) m.RotatedZ(0, 0, 0, degrees: i * 72, blade => blade.Box(0, 0.08f, 0, 0.24f, 0.46f, 0.03f, i % 2 == 0 ? Sun : Lighten(Sun), bevel: 0));
            m.Ball(0, 0, -0.04f, 0.12f, 0.12f, White, sides: 8, rings: 5);
        }, SpinAboutZ(0, 1.10f, 0.60f, speed: 9)),
    ]);

    /// <summary>A foot bath and a steaming kettle, for patients with colds.</summary>
    public static readonly (Action<ShapeBuilder> StaticPart, MovingPart[] MovingParts) Cold = (m =>
    {
        Seat(m, Red);
        m.Lathe(0, 0, -0.52f, [(0.26f, 0), (0.31f, 0.24f), (0.27f, 0.24f), (0.26f, 0.18f)], Wood, sides: 10, smooth: false);
        m.Cylinder(0, 0.02f, -0.52f, 0.27f, 0.16f, Water, sides: 10, chamfer: 0);
        m.Cylinder(-0.60f, 0, 0.30f, 0.27f, 0.26f, SteelDark, sides: 10);
        m.Lathe(-0.60f, 0.26f, 0.30f, [(0.22f, 0), (0.31f, 0.14f), (0.25f, 0.36f), (0.09f, 0.44f)], Red, sides: 12);
        m.RotatedZ(-0.44f, 0.42f, 0.12f, degrees: -40, spout => spout.Cylinder(0, 0, 0, 0.06f, 0.24f, Red, sides: 6, chamfer: 0));
        m.Hoop(-0.60f, 0.74f, 0.30f, 0.19f, 0.045f, Ink, sides: 10);
    },
    [
        new(m => m.Ball(0, 0, 0, 0.13f, 0.11f, White, sides: 7, rings: 4), t => Puff(t, phase: 0)),
        new(m => m.Ball(0, 0, 0, 0.10f, 0.09f, White, sides: 7, rings: 4), t => Puff(t, phase: 0.5f)),
    ]);

    /// <summary>A moon, and stars that circle overhead, for patients who can't sleep.</summary>
    public static readonly (Action<ShapeBuilder> StaticPart, MovingPart[] MovingParts) Sleeplessness = (m =>
    {
        foreach (var (x, z, size) in (ReadOnlySpan<(float, float, float)>)[(0, 0, 0.52f), (-0.50f, 0.15f, 0.32f), (0.50f, 0.10f, 0.34f), (0.15f, 0.45f, 0.36f)])
            m.Ball(x, 0.02f, z, size, 0.11f, White, sides: 9, rings: 4);
        m.Hoop(0, 0.98f, 0.52f, 0.74f, 0.14f, Pink, sides: 20);
        m.Box(0, 0, 0.52f, 0.34f, 0.30f, 0.24f, Pink, bevel: 0.05f);
        m.Ball(-0.30f, 1.42f, 0.44f, 0.18f, 0.18f, GoldLight, sides: 8, rings: 5);
    },
    [
        new(m =>
        {
            m.Cylinder(0, 0.04f, 0, 0.05f, 0.06f, White, sides: 6, chamfer: 0);
            for (var i = 0; i < 3; i++)
                m.PlaceGroup(0, 0, 0, degrees: i * 120, arm =>
                {
                    arm.Box(0, 0.04f, -0.22f, 0.03f, 0.03f, 0.44f, White, bevel: 0);
                    arm.Extrusion(0, -0.08f, -0.42f, CommonShapes.Scaled(CommonShapes.Star, 0.13f), 0.06f, Sun, bevel: 0.02f);
                });
        }, SpinAboutY(0, 1.55f, 0.05f, speed: 1.4f)),
    ]);

    /// <summary>A seat with balloons above it, for patients who are afraid of heights.</summary>
    public static readonly (Action<ShapeBuilder> StaticPart, MovingPart[] MovingParts) FearOfHeights = (m =>
    {
        Seat(m, Hex(0x8ED5F7));
        m.Cylinder(0, 0, 0, 0.66f, 0.05f, White, sides: 14);
        foreach (var side in CommonShapes.PlusMinusOne) m.Cylinder(side * 0.34f, 0.3f, 0.30f, 0.02f, 1.15f, Cream, sides: 4, chamfer: 0);
        m.Box(0.72f, 0, 0.42f, 0.10f, 1.20f, 0.06f, Wood, bevel: 0.01f);
        for (var i = 0; i < 5; i++) m.Box(0.72f, 0.12f + i * 0.22f, 0.38f, i % 2 == 0 ? 0.16f : 0.10f, 0.03f, 0.03f, Red, bevel: 0);
    },
    [
        Balloon(Red, -0.30f, 1.62f, 0.30f, speed: 1.9f), Balloon(Sun, 0.28f, 1.56f, 0.24f, speed: 2.3f), Balloon(Blue, 0.00f, 1.86f, 0.38f, speed: 2.1f),
    ]);

    /// <summary>A gramophone, for patients who can't get a tune out of their heads.</summary>
    public static readonly (Action<ShapeBuilder> StaticPart, MovingPart[] MovingParts) Earworm = (m =>
    {
        Seat(m, Violet);
        m.Box(0.62f, 0, 0.34f, 0.50f, 0.46f, 0.50f, Wood, bevel: 0.04f);
        m.Box(0.62f, 0.30f, 0.08f, 0.36f, 0.05f, 0.03f, Sun, bevel: 0);
        m.PlaceGroup(System.Numerics.Matrix4x4.CreateRotationX(-0.95f) * System.Numerics.Matrix4x4.CreateTranslation(0.66f, 0.70f, 0.56f), horn =>
            horn.Lathe(0, 0, 0, [(0.05f, 0), (0.08f, 0.28f), (0.20f, 0.50f), (0.40f, 0.62f), (0.20f, 0.52f), (0, 0.34f)], Sun, sides: 12));
        m.Cylinder(0.74f, 0.46f, 0.52f, 0.05f, 0.30f, Sun, sides: 6, chamfer: 0);
    },
    [
        new(m =>
        {
            m.Cylinder(0, 0, 0, 0.21f, 0.03f, Ink, sides: 12, chamfer: 0);
            m.Cylinder(0, 0.03f, 0, 0.08f, 0.01f, Red, sides: 8, chamfer: 0);
            m.Box(0.14f, 0.03f, 0, 0.08f, 0.01f, 0.02f, Steel, bevel: 0);
        }, SpinAboutY(0.60f, 0.47f, 0.26f, speed: 4)),
        new(Note, t => System.Numerics.Matrix4x4.CreateTranslation(0.28f + MathF.Sin(t * 2) * 0.10f, 1.42f + MathF.Sin(t * 3.1f) * 0.10f, 0.12f)),
    ]);

    static void Seat(ShapeBuilder m, Colour colour)
    {
        m.Cylinder(0, 0, 0.02f, 0.30f, 0.06f, Steel, sides: 10);
        m.Cylinder(0, 0.06f, 0.02f, 0.09f, 0.18f, SteelDark, sides: 7, chamfer: 0);
        m.Box(0, 0.22f, 0, 0.64f, 0.13f, 0.58f, colour, bevel: 0.05f);
        m.RotatedX(0, 0.28f, 0.27f, degrees: 12, back => back.Box(0, 0, 0, 0.60f, 0.72f, 0.13f, colour, bevel: 0.05f));
        foreach (var side in CommonShapes.PlusMinusOne) m.Box(side * 0.33f, 0.34f, 0.02f, 0.09f, 0.14f, 0.44f, Lighten(colour, 0.5f), bevel: 0.03f);
    }

    static void Tooth(ShapeBuilder m, float x, float y, float z)
    {
        m.Ball(x, y + 0.52f, z, 0.23f, 0.20f, White, sides: 9, rings: 6);
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            m.Ball(x + side * 0.10f, y + 0.64f, z, 0.13f, 0.12f, White, sides: 7, rings: 4);
            m.Lathe(x + side * 0.10f, y, z, [(0.04f, 0), (0.11f, 0.24f), (0.13f, 0.46f)], White, sides: 6);
            m.Ball(x + side * 0.07f, y + 0.54f, z - 0.205f, 0.025f, 0.04f, Ink, sides: 4, rings: 2);
        }
    }

    internal static void Flower(ShapeBuilder m, float x, float y, float z, float size, Colour petals)
    {
        for (var i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
            m.Ball(x + sin * size * 0.62f, y + cos * size * 0.62f, z, size * 0.44f, size * 0.44f, petals, sides: 5, rings: 3);
        }
        m.Ball(x, y, z - size * 0.25f, size * 0.38f, size * 0.38f, petals == Sun ? Orange : Sun, sides: 5, rings: 3);
    }

    internal static void Note(ShapeBuilder m)
    {
        m.Ball(-0.08f, 0, 0, 0.075f, 0.055f, Violet, sides: 6, rings: 4);
        m.Ball(0.12f, 0.03f, 0, 0.075f, 0.055f, Violet, sides: 6, rings: 4);
        m.Box(-0.02f, 0, 0, 0.03f, 0.28f, 0.04f, Violet, bevel: 0);
        m.Box(0.18f, 0.03f, 0, 0.03f, 0.28f, 0.04f, Violet, bevel: 0);
        m.Box(0.08f, 0.26f, 0, 0.23f, 0.06f, 0.045f, Violet, bevel: 0);
    }

    static MovingPart Balloon(Colour colour, float x, float y, float z, float speed) =>
        new(m =>
        {
            m.Ball(0, 0, 0, 0.20f, 0.25f, colour, sides: 9, rings: 6);
            m.Lathe(0, -0.30f, 0, [(0.05f, 0), (0, 0.07f)], colour, sides: 5);
        }, MoveUpAndDown(x, y, z, height: 0.12f, speed));

    static System.Numerics.Matrix4x4 Puff(float time, float phase)
    {
        var progress = (time * 0.7f + phase) % 1;
        return System.Numerics.Matrix4x4.CreateScale(0.5f + progress * 0.8f) * System.Numerics.Matrix4x4.CreateTranslation(-0.32f - progress * 0.10f, 0.66f + progress * 0.75f, 0.12f);
    }
}
