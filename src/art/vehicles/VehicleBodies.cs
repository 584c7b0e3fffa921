using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>The coachwork of vehicles, facing −z; the first colour is the paint.</summary>
static class VehicleBodies
{
    public sealed record Body(Shape Shape, (Vector3 At, float Radius)[] Wheels, Vector3? Rotor = null);

    static readonly Colour Paint = BodyParts.First, Window = Mix(Glass, Blue, 0.25f);

    /// <summary>As wide as its radius of 1 allows; scaled to each vehicle.</summary>
    public static readonly Shape Wheel = ShapeBuilder.Build(m =>
    {
        m.Pipe(0, 0, 0, 1, 0.62f, Ink, 12);
        m.Pipe(0, 0, 0, 0.52f, 0.70f, Stone, 8);
        for (var i = 0; i < 3; i++) m.Placed(Matrix4x4.CreateRotationX(i * MathF.Tau / 3), spoke => spoke.Box(0, 0.16f, 0, 0.74f, 0.24f, 0.12f, SteelDark, 0));
    });

    public static readonly Shape Blades = ShapeBuilder.Build(m =>
    {
        for (var i = 0; i < 4; i++) m.Placed(0, 0, 0, i * 90, blade => blade.Box(0, 0, -1.10f, 0.16f, 0.03f, 1.90f, i % 2 == 0 ? Ink : SteelDark, 0));
        m.Can(0, -0.05f, 0, 0.14f, 0.14f, Steel, 9);
    });

    public static readonly Shape TailBlades = ShapeBuilder.Build(m => { m.Box(0, -0.32f, 0, 0.03f, 0.64f, 0.08f, SteelDark, 0); m.Box(0, -0.04f, 0, 0.03f, 0.08f, 0.64f, SteelDark, 0); });

    static readonly Body[] all =
    [
        new(ShapeBuilder.Build(Mini), Four(0.52f, -0.62f, 0.60f, 0.20f)),
        new(ShapeBuilder.Build(Sedan), Four(0.54f, -0.82f, 0.78f, 0.21f)),
        new(ShapeBuilder.Build(Courier), Four(0.56f, -0.86f, 0.82f, 0.22f)),
        new(ShapeBuilder.Build(Ambulance), Four(0.56f, -0.80f, 0.75f, 0.22f)),
        new(ShapeBuilder.Build(m => Helicopter(m, Violet, Gold)), [], new Vector3(0, 1.78f, 0.1f)),
        new(ShapeBuilder.Build(CargoHelicopter), [], new Vector3(0, 1.78f, 0.1f)),
    ];

    public static Body Of(VehicleKind kind) => all[(int)kind];

    /// <summary>A helicopter with its rotor, as it stands.</summary>
    internal static Shape Picture(VehicleKind kind) => ShapeBuilder.Build(m =>
    {
        m.Add(Of(kind).Shape, Matrix4x4.Identity);
        if (Of(kind).Rotor is { } rotor) m.Add(Blades, Matrix4x4.CreateRotationY(0.5f) * Matrix4x4.CreateTranslation(rotor));
    });

    static (Vector3, float)[] Four(float half, float front, float back, float radius) =>
        [(new(-half, radius, front), radius), (new(half, radius, front), radius), (new(-half, radius, back), radius), (new(half, radius, back), radius)];

    static void Lamps(ShapeBuilder m, float half, float y, float front, float back)
    {
        foreach (var side in Pieces.Sides)
        {
            m.Ball(side * half, y, front, 0.11f, 0.10f, Hex(0xFFF3C4), 8, 5);
            m.Box(side * half, y - 0.05f, back, 0.17f, 0.10f, 0.05f, Red, 0.01f);
        }
    }

    static void Mini(ShapeBuilder m)
    {
        m.Box(0, 0.18f, 0, 1.14f, 0.42f, 1.96f, Paint, 0.12f);
        m.Box(0, 0.52f, 0.12f, 1.00f, 0.44f, 1.22f, Window, 0.12f);
        m.Box(0, 0.90f, 0.14f, 0.98f, 0.11f, 1.12f, White with { A = 255 }, 0.05f);
        foreach (var z in (ReadOnlySpan<float>)[-0.44f, 0.16f, 0.70f]) m.Box(0, 0.54f, z, 1.03f, 0.40f, 0.07f, Paint, 0.01f);
        m.Box(0, 0.18f, -0.99f, 0.92f, 0.12f, 0.08f, Steel, 0.03f);
        m.Box(0, 0.18f, 0.99f, 0.92f, 0.12f, 0.08f, Steel, 0.03f);
        Lamps(m, 0.38f, 0.44f, -0.97f, 0.98f);
    }

    static void Sedan(ShapeBuilder m)
    {
        m.Box(0, 0.18f, 0, 1.18f, 0.38f, 2.52f, Paint, 0.12f);
        m.Box(0, 0.50f, 0.14f, 1.02f, 0.38f, 1.26f, Window, 0.13f);
        m.Box(0, 0.84f, 0.16f, 0.96f, 0.09f, 1.02f, Paint, 0.04f);
        m.Box(0, 0.52f, 0.12f, 1.05f, 0.33f, 0.08f, Paint, 0.01f);
        m.Box(0, 0.30f, 0, 1.21f, 0.06f, 2.30f, Steel, 0.01f);
        m.Box(0, 0.18f, -1.27f, 0.96f, 0.13f, 0.07f, Steel, 0.03f);
        Lamps(m, 0.40f, 0.42f, -1.25f, 1.26f);
    }

    static void Courier(ShapeBuilder m)
    {
        m.Box(0, 0.20f, 0.36f, 1.26f, 1.16f, 1.70f, Orange, 0.10f);
        m.Box(0, 0.20f, -0.86f, 1.20f, 0.48f, 0.80f, Orange, 0.10f);
        m.Box(0, 0.62f, -0.72f, 1.14f, 0.56f, 0.58f, Window, 0.12f);
        m.Box(0, 0.44f, 0.02f, 1.30f, 0.12f, 2.40f, White, 0.03f);
        foreach (var side in Pieces.Sides) m.Placed(side * 0.64f, 0, 0.42f, side * -90, panel => { panel.Disc(0, 0.94f, 0, 0.29f, 0.05f, White, 14); panel.Box(0, 0.80f, -0.03f, 0.28f, 0.24f, 0.04f, Wood, 0.01f); panel.Box(0, 0.80f, -0.05f, 0.06f, 0.24f, 0.03f, Red, 0); });
        m.Box(0, 0.22f, -1.28f, 1.0f, 0.12f, 0.06f, Steel, 0.02f);
        Lamps(m, 0.40f, 0.46f, -1.26f, 1.22f);
    }

    static void Ambulance(ShapeBuilder m)
    {
        m.Box(0, 0.18f, 0.30f, 1.24f, 1.12f, 1.72f, White, 0.10f);
        m.Box(0, 0.18f, -0.88f, 1.18f, 0.46f, 0.78f, White, 0.10f);
        m.Box(0, 0.60f, -0.72f, 1.12f, 0.52f, 0.58f, Window, 0.12f);
        m.Box(0, 0.42f, 0.02f, 1.28f, 0.16f, 2.36f, Coral, 0.03f);
        m.Box(0, 1.30f, -0.20f, 0.62f, 0.12f, 0.20f, Blue, 0.04f);
        m.Box(0, 0.20f, -1.28f, 1.0f, 0.12f, 0.06f, Steel, 0.02f);
        Lamps(m, 0.40f, 0.46f, -1.26f, 1.17f);
        foreach (var side in Pieces.Sides) m.Placed(side * 0.62f, 0, 0.45f, 90, panel => Furniture.Cross(panel, 0, 0.88f, 0, 0.18f, Red));
        Furniture.Cross(m, 0, 0.90f, 1.17f, 0.16f, Red);
    }

    static void Helicopter(ShapeBuilder m, Colour paint, Colour trim)
    {
        foreach (var side in Pieces.Sides)
        {
            m.Placed(Matrix4x4.CreateRotationY(MathF.PI / 2) * Matrix4x4.CreateTranslation(side * 0.58f, 0.08f, -0.1f), skid => skid.Pipe(0, 0, 0, 0.055f, 1.90f, SteelDark, 7));
            foreach (var z in (ReadOnlySpan<float>)[-0.55f, 0.45f]) m.Leaning(side * 0.56f, 0.08f, z, side * 16, strut => strut.Can(0, 0, 0, 0.04f, 0.46f, Steel, 5, 0));
        }
        m.Ball(0, 0.98f, -0.20f, 0.72f, 0.62f, paint, 14, 9);
        m.Ball(0, 1.02f, 0.40f, 0.58f, 0.50f, paint, 12, 8);
        m.Ball(0, 1.10f, -0.52f, 0.55f, 0.46f, Window, 12, 8);
        m.Tilted(0, 1.08f, 0.80f, 84, tail => tail.Lathe(0, 0, 0, [(0.26f, 0), (0.11f, 1.20f)], paint, 9));
        m.Box(0, 1.14f, 2.00f, 0.09f, 0.56f, 0.36f, trim, 0.03f);
        m.Box(0, 1.22f, 1.72f, 0.74f, 0.06f, 0.22f, trim, 0.02f);
        m.Can(0, 1.50f, 0.1f, 0.10f, 0.24f, Steel, 8, 0);
        m.Lathe(0, 0.78f, -0.05f, [(0.73f, 0), (0.75f, 0.07f), (0.73f, 0.14f)], trim, 16);
        foreach (var side in Pieces.Sides) m.Placed(0, 0, 0.12f, side * 90, badge => badge.Cookie(0, 1.04f, -0.66f, Pieces.Scaled(Pieces.Star, 0.22f), 0.10f, trim, 0.02f));
    }

    static void CargoHelicopter(ShapeBuilder m)
    {
        Helicopter(m, Green, White);
        m.Box(0, 0.12f, 0.05f, 0.62f, 0.34f, 0.72f, Wood, 0.04f);
        Furniture.Cross(m, 0, 0.29f, -0.33f, 0.11f, Red);
    }
}
