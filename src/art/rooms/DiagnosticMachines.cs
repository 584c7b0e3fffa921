using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;
using static Wendmoor.Art.MovingPart;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>The large machines that are used to diagnose patients. The patient stands at the origin of the model and faces −z.</summary>
static class DiagnosticMachines
{
    // What each machine emits while it works, such as flashes or bubbles.
    public static readonly Vent
        Flashes = new(0, 1.2f, 0.2f, new()
        {
            Shape = ParticleShape.Star, ParticlesPerSecond = 1.1f, Lifetime = new(0.18f, 0.30f), Speed = 0.02f, Spread = 0.2f, SpawnRadius = 0.35f, Size = new(0.35f, 0.6f), Colours = [White, Lighten(Glass)], IsInFront = true,
        }, OnlyWhileWorking: true),
        BreathClouds = new(0, 1.15f, 0.25f, ParticleEffects.Steam with { ParticlesPerSecond = 1.6f, Direction = new(-0.6f, 0.5f, 0.3f), Size = new(0.14f, 0.22f), Colours = [White.MultiplyOpacity(0.8f), Lighten(Pink).MultiplyOpacity(0.7f)] }, OnlyWhileWorking: true),
        MagneticField = new(0, 0.94f, 0, ParticleEffects.Bubbles with { ParticlesPerSecond = 1.5f, Speed = 0.08f, SpawnRadius = 0.05f, Size = new(0.22f, 0.3f), EndSizeFactor = 3.2f, Colours = [Sea, Mint] }, OnlyWhileWorking: true),
        Echoes = new(0.10f, 1, 0.25f, ParticleEffects.Bubbles with { ParticlesPerSecond = 2.4f, Speed = 0.12f, SpawnRadius = 0.04f, Size = new(0.10f, 0.14f), EndSizeFactor = 3.6f, Colours = [Violet, Lighten(Violet)] }, OnlyWhileWorking: true),
        Sparks = new(0, 1.25f, 0.1f, ParticleEffects.Sparkles with { ParticlesPerSecond = 5, Lifetime = new(0.25f, 0.5f), Direction = new(0, -1, 0), Speed = new(0.6f, 1.1f), SpawnRadius = 0.08f, Colours = [Red, Sun, White], IsInFront = true }, OnlyWhileWorking: true);

    /// <summary>An X-ray frame with a yellow bar that moves up and down behind the patient.</summary>
    public static readonly (Action<ShapeBuilder> StaticPart, MovingPart[] MovingParts) XRay = (m =>
    {
        m.Box(0, 0, 0.15f, 1.50f, 0.10f, 1.20f, Steel, bevel: 0.04f);
        m.Box(0, 0.10f, -0.05f, 0.90f, 0.02f, 0.70f, Lighten(Blue), bevel: 0);
        foreach (var side in CommonShapes.PlusMinusOne) m.Box(side * 0.62f, 0.10f, 0.50f, 0.14f, 1.72f, 0.18f, White, bevel: 0.04f);
        m.Box(0, 1.78f, 0.50f, 1.44f, 0.16f, 0.26f, Blue, bevel: 0.05f);
        m.Box(0, 0.14f, 0.56f, 1.12f, 1.62f, 0.05f, Navy, bevel: 0);
        // An X-ray picture of a head, a spine and ribs.
        m.Ball(0, 1.42f, 0.52f, 0.16f, 0.17f, Lighten(Glass, 0.4f), sides: 7, rings: 4);
        m.Box(0, 0.62f, 0.52f, 0.06f, 0.66f, 0.03f, Lighten(Glass, 0.4f), bevel: 0);
        for (var i = 0; i < 3; i++) m.Box(0, 0.84f + i * 0.14f, 0.52f, 0.46f - i * 0.04f, 0.055f, 0.03f, Lighten(Glass, 0.4f), bevel: 0);
    },
    [new(m =>
    {
        m.Box(0, 0, 0, 1.16f, 0.12f, 0.16f, Sun, bevel: 0.03f);
        m.Box(0, 0.03f, -0.08f, 0.90f, 0.05f, 0.03f, White, bevel: 0);
    }, MoveUpAndDown(0, 0.35f, 0.42f, height: 1.20f, speed: 2))]);

    /// <summary>A bench with a large model of a pair of lungs that fill and empty.</summary>
    public static readonly (Action<ShapeBuilder> StaticPart, MovingPart[] MovingParts) Lungs = (m =>
    {
        m.Cylinder(0, 0, -0.10f, 0.46f, 0.06f, White, sides: 14);
        m.Box(0, 0, 0.62f, 1.50f, 0.62f, 0.52f, White, bevel: 0.05f);
        m.Box(0, 0.08f, 0.35f, 1.30f, 0.42f, 0.05f, Coral, bevel: 0.02f);
        m.Disc(-0.40f, 0.30f, 0.31f, 0.15f, 0.05f, Cream);
        m.Box(-0.40f, 0.30f, 0.28f, 0.02f, 0.11f, 0.02f, Red, bevel: 0);
        m.Disc(0.40f, 0.30f, 0.31f, 0.15f, 0.05f, Cream);
        m.Box(0.40f, 0.30f, 0.28f, 0.02f, 0.11f, 0.02f, Red, bevel: 0);
        m.Cylinder(0, 0.62f, 0.66f, 0.07f, 0.95f, Steel, sides: 7, chamfer: 0);
        m.Ball(0, 1.60f, 0.66f, 0.11f, 0.11f, Red, sides: 7, rings: 5);
    },
    [Lung(side: -1), Lung(side: 1)]);

    static MovingPart Lung(float side) => new(m => m.Ball(side * 0.26f, 0.34f, 0, 0.25f, 0.36f, Pink, sides: 9, rings: 6),
        t => System.Numerics.Matrix4x4.CreateScale(0.86f + 0.14f * MathF.Sin(t * 2.4f)) * System.Numerics.Matrix4x4.CreateTranslation(0, 0.68f, 0.62f));

    /// <summary>A large scanner ring with lamps that circle on its front.</summary>
    public static readonly (Action<ShapeBuilder> StaticPart, MovingPart[] MovingParts) ScannerRing = (m =>
    {
        m.Box(0, 0, 0.50f, 1.50f, 0.22f, 0.70f, Steel, bevel: 0.05f);
        m.TippedForward(0, 0.94f, 0.52f, ring => ring.Lathe(0, -0.28f, 0,
            [(0.54f, 0), (0.80f, 0), (0.88f, 0.08f), (0.88f, 0.48f), (0.80f, 0.56f), (0.54f, 0.56f), (0.54f, 0)], White, sides: 20, smooth: false));
        m.Cylinder(0, 0, -0.28f, 0.46f, 0.06f, Lighten(Sea), sides: 14);
        m.Box(0.92f, 0, -0.10f, 0.24f, 0.66f, 0.24f, White, bevel: 0.04f);
        m.Box(0.92f, 0.66f, -0.12f, 0.30f, 0.20f, 0.08f, Ink, bevel: 0.02f);
    },
    [
        new(m =>
        {
            m.Hoop(0, 0, 0, 0.74f, 0.10f, Sea, sides: 20);
            for (var i = 0; i < 4; i++) m.RotatedZ(0, 0, -0.06f, degrees: i * 90 + 20, lamp => lamp.Box(0, 0.64f, 0, 0.14f, 0.07f, 0.05f, Sun, bevel: 0));
        }, SpinAboutZ(0, 0.94f, 0.20f, speed: 2.6f)),
    ]);

    /// <summary>An ultrasound machine with a screen. Its arm, which holds the probe, moves up and down.</summary>
    public static readonly (Action<ShapeBuilder> StaticPart, MovingPart[] MovingParts) Ultrasound = (m =>
    {
        m.Cylinder(0, 0, -0.10f, 0.48f, 0.06f, Lighten(Violet), sides: 14);
        m.Box(-0.50f, 0, 0.55f, 0.62f, 0.70f, 0.50f, White, bevel: 0.05f);
        m.Box(-0.50f, 0.10f, 0.29f, 0.50f, 0.18f, 0.04f, Violet, bevel: 0.02f);
        m.Box(-0.50f, 0.36f, 0.29f, 0.50f, 0.18f, 0.04f, Violet, bevel: 0.02f);
        m.RotatedX(-0.50f, 0.74f, 0.56f, degrees: 12, screen =>
        {
            screen.Box(0, 0, 0, 0.86f, 0.66f, 0.10f, White, bevel: 0.04f);
            screen.Box(0, 0.07f, -0.05f, 0.72f, 0.50f, 0.03f, Navy, bevel: 0);
            for (var i = 0; i < 6; i++) screen.Box(-0.27f + i * 0.11f, 0.32f - (i % 3 + 1) * 0.05f, -0.07f, 0.05f, (i % 3 + 1) * 0.10f, 0.02f, i % 2 == 0 ? Mint : Sun, bevel: 0);
        });
        m.Cylinder(0.56f, 0, 0.55f, 0.20f, 0.10f, Steel, sides: 9);
        m.Cylinder(0.56f, 0.10f, 0.55f, 0.06f, 1.30f, Steel, sides: 6, chamfer: 0);
    },
    [
        new(m =>
        {
            m.Box(-0.20f, 0, -0.12f, 0.46f, 0.08f, 0.08f, Steel, bevel: 0.02f);
            m.Box(-0.42f, -0.20f, -0.12f, 0.11f, 0.26f, 0.11f, Violet, bevel: 0.03f);
            m.Ball(-0.42f, -0.22f, -0.12f, 0.08f, 0.06f, White, sides: 6, rings: 4);
        }, MoveUpAndDown(0.56f, 1.05f, 0.50f, height: 0.32f, speed: 2.4f)),
    ]);

    /// <summary>A laser that swings from side to side.</summary>
    public static readonly (Action<ShapeBuilder> StaticPart, MovingPart[] MovingParts) Laser = (m =>
    {
        m.Cylinder(0, 0, -0.10f, 0.48f, 0.06f, Lighten(Green), sides: 14);
        m.Hoop(0, 0.07f, -0.10f, 0.01f, 0.01f, Green, sides: 4);
        m.Box(0, 0, 0.66f, 1.10f, 0.80f, 0.46f, White, bevel: 0.06f);
        m.Box(0, 0.14f, 0.42f, 0.90f, 0.52f, 0.05f, Green, bevel: 0.02f);
        for (var i = 0; i < 3; i++) m.Ball(-0.26f + i * 0.26f, 0.40f, 0.39f, 0.07f, 0.07f, i == 1 ? Sun : Coral, sides: 6, rings: 4);
        m.Cylinder(0, 0.80f, 0.66f, 0.14f, 0.10f, SteelDark, sides: 9);
        m.Cylinder(0, 0.90f, 0.66f, 0.06f, 0.76f, Steel, sides: 6, chamfer: 0);
        m.Ball(0, 1.70f, 0.66f, 0.12f, 0.12f, Green, sides: 8, rings: 5);
    },
    [
        new(m =>
        {
            m.Box(0, -0.05f, -0.22f, 0.10f, 0.10f, 0.44f, White, bevel: 0.03f);
            m.RotatedX(0, -0.02f, -0.44f, degrees: -25, head =>
            {
                head.Lathe(0, -0.30f, 0, [(0.04f, 0), (0.12f, 0.12f), (0.15f, 0.30f), (0, 0.36f)], Green, sides: 9);
                head.Cylinder(0, -0.34f, 0, 0.05f, 0.06f, Red, sides: 6, chamfer: 0);
            });
        }, t => System.Numerics.Matrix4x4.CreateRotationY(MathF.Sin(t * 2.2f) * 0.7f) * System.Numerics.Matrix4x4.CreateTranslation(0, 1.70f, 0.66f)),
    ]);
}
