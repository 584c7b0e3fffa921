using static System.Numerics.Matrix4x4;
using static Wendmoor.Art.MovingPart;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>Decorations with a scientific theme, such as a telescope.</summary>
static class Science
{
    public static readonly BuildableModel
        FlaskShelf = Decorations.CreateLong(m =>
        {
            foreach (var side in CommonShapes.PlusMinusOne) m.Box(side * 0.86f, 0, 0.04f, 0.08f, 1.30f, 0.42f, WithVariableHue(Sea), bevel: 0.02f);
            m.Box(0, 0, 0.22f, 1.70f, 1.28f, 0.05f, Lighten(Sea), bevel: 0);
            for (var row = 0; row < 3; row++)
            {
                m.Box(0, 0.06f + row * 0.44f, 0.04f, 1.66f, 0.06f, 0.42f, WithVariableHue(Sea), bevel: 0.01f);
                for (var i = 0; i < 4; i++)
                {
                    var colour = ((i + row * 3) % 5) switch { 0 => Coral, 1 => Sun, 2 => Violet, 3 => Mint, _ => Blue };
                    if ((i + row) % 2 == 0) m.Flask(-0.58f + i * 0.39f, 0.12f + row * 0.44f, 0, 0.27f, colour); else m.Bottle(-0.58f + i * 0.39f, 0.12f + row * 0.44f, 0, 0.30f, colour, White);
                }
            }
        }),
        Telescope = Decorations.CreateSmall(m =>
        {
            for (var i = 0; i < 3; i++) m.PlaceGroup(0, 0, 0, degrees: i * 120, leg => leg.RotatedX(0, 0, -0.30f, degrees: 24, l => l.Cylinder(0, 0, 0, 0.035f, 0.74f, Wood, sides: 5, chamfer: 0)));
            m.Ball(0, 0.70f, 0, 0.09f, 0.08f, Gold, sides: 7, rings: 5);
            m.PlaceGroup(CreateRotationZ(0.95f) * CreateRotationY(0.4f) * CreateTranslation(0, 0.80f, 0), tube =>
            {
                tube.Cylinder(0, -0.42f, 0, 0.07f, 0.22f, Gold, sides: 9, chamfer: 0);
                tube.Cylinder(0, -0.22f, 0, 0.10f, 0.40f, WithVariableHue(Navy), sides: 10, chamfer: 0);
                tube.Cylinder(0, 0.16f, 0, 0.13f, 0.42f, WithVariableHue(Navy), sides: 10);
                tube.Cylinder(0, 0.54f, 0, 0.15f, 0.08f, Gold, sides: 10);
            });
        }),
        WeatherStation = Decorations.CreateSmall(m =>
        {
            for (var i = 0; i < 4; i++) m.PlaceGroup(0, 0, 0, degrees: i * 90 + 45, leg => leg.RotatedX(0, 0, -0.26f, degrees: 8, l => l.Box(0, 0, 0, 0.05f, 0.52f, 0.05f, White, bevel: 0)));
            m.Box(0, 0.50f, 0, 0.50f, 0.46f, 0.46f, White, bevel: 0.03f);
            for (var i = 0; i < 4; i++) m.Box(0, 0.55f + i * 0.09f, -0.24f, 0.42f, 0.045f, 0.04f, Stone, bevel: 0);
            m.PlaceGroup(0, 0.96f, 0, degrees: 45, roof => roof.Lathe(0, 0, 0, [(0.44f, 0), (0, 0.20f)], WithVariableHue(Sea), sides: 4, smooth: false));
            m.Cylinder(0, 1.05f, 0, 0.025f, 0.45f, SteelDark, sides: 5, chamfer: 0);
        }, new MovingPart(m =>
        {
            for (var i = 0; i < 3; i++) m.PlaceGroup(0, 0, 0, degrees: i * 120, cup =>
        {
            cup.Box(0, 0, -0.13f, 0.025f, 0.025f, 0.26f, SteelDark, bevel: 0);
            cup.Ball(0, 0.01f, -0.28f, 0.07f, 0.07f, i == 0 ? Red : White, sides: 6, rings: 4);
        });
        }, SpinAboutY(0, 1.50f, 0, speed: 3))),
        PlotterDesk = Decorations.CreateLong(m =>
        {
            foreach (var side in CommonShapes.PlusMinusOne) m.Box(side * 0.74f, 0, 0.05f, 0.10f, 0.62f, 0.52f, SteelDark, bevel: 0.02f);
            m.RotatedX(0, 0.60f, 0.0f, degrees: -18, top =>
            {
                top.Box(0, 0, 0, 1.76f, 0.08f, 0.78f, White, bevel: 0.02f);
                top.Box(0, 0.08f, 0, 1.50f, 0.01f, 0.62f, Lighten(Blue, 0.35f), bevel: 0);
                for (var i = 0; i < 9; i++) top.Box(-0.64f + i * 0.16f, 0.09f, MathF.Sin(i * 0.9f) * 0.16f, 0.12f, 0.01f, 0.05f, Navy, bevel: 0);
            });
        }, new MovingPart(m =>
        {
            m.Box(0, 0, 0, 0.09f, 0.07f, 0.72f, Steel, bevel: 0.02f);
            m.Box(0, 0.03f, -0.10f, 0.14f, 0.10f, 0.14f, Coral, bevel: 0.03f);
        }, t => CreateRotationX(-0.31f) * CreateTranslation(MathF.Sin(t * 0.9f) * 0.62f, 0.72f, 0))),
        PeriodicTable = Decorations.CreateLong(m =>
        {
            m.Box(0, 0, 0, 1.88f, 1.46f, 0.07f, Navy, bevel: 0.02f);
            m.BothSides(side =>
            {
                for (var row = 0; row < 5; row++)
                    for (var column = 0; column < 9; column++)
                    {
                        if (row == 0 && column is > 0 and < 8 || row == 1 && column is > 1 and < 6) continue;
                        var colour = column switch { 0 => Coral, 1 => Orange, < 6 => Sun, < 8 => Mint, _ => Violet };
                        side.Box(-0.76f + column * 0.19f, 1.16f - row * 0.20f, -0.02f, 0.16f, 0.165f, 0.05f, colour, bevel: 0);
                    }
                side.Box(0.20f, 0.08f, -0.02f, 1.0f, 0.14f, 0.05f, Lighten(Sea), bevel: 0);
            });
        }),
        Volcano = Decorations.CreateMedium(m =>
        {
            m.Box(0, 0, 0, 1.76f, 0.10f, 1.76f, Wood, bevel: 0.03f);
            m.Box(0, 0.10f, 0, 1.62f, 0.03f, 1.62f, LeafLight, bevel: 0);
            m.Lathe(0, 0.12f, 0, [(0.74f, 0), (0.50f, 0.42f), (0.26f, 0.92f), (0.20f, 0.92f), (0.12f, 0.80f)], Hex(0xA98374), sides: 11);
            m.Cylinder(0, 0.90f, 0, 0.20f, 0.04f, Orange, sides: 9, chamfer: 0);
            foreach (var (degrees, length) in new[] { (20f, 0.66f), (-50f, 0.50f), (95f, 0.56f) })
                m.PlaceGroup(0, 0, 0, degrees, flow => { for (var i = 0; i < 4; i++) flow.Ball(0, 0.92f - i * 0.20f * length * 1.6f, -0.24f - i * 0.13f * length * 1.5f, 0.10f + i % 2 * 0.02f, 0.10f, i % 2 == 0 ? Red : Orange, sides: 6, rings: 3); });
            foreach (var (x, z) in new[] { (-0.66f, -0.62f), (0.68f, -0.40f), (0.60f, 0.64f) })
            {
                m.Cylinder(x, 0.12f, z, 0.03f, 0.16f, Bark, sides: 4, chamfer: 0);
                m.Ball(x, 0.36f, z, 0.13f, 0.12f, LeafDark, sides: 6, rings: 4);
            }
        },
        [.. Enumerable.Range(0, 4).Select(i => new MovingPart(m => m.Ball(0, 0, 0, 0.07f, 0.07f, i % 2 == 0 ? Orange : Red, sides: 6, rings: 4), t =>
        {
            var progress = (t * 0.6f + i * 0.27f) % 1;
            var (sin, cos) = MathF.SinCos(i * 1.7f);
            return CreateTranslation(sin * progress * 0.45f, 1.0f + progress * (1 - progress) * 2.4f, cos * progress * 0.45f);
        }))]),
        GiantMicroscope = Decorations.CreateMedium(m => GlassMachines.Microscope(m, 0, 0, 0.08f, 1.15f));
}
