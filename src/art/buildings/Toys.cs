using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>The playground's toys by their types: 1 beanbag, 2 rocking horse, 3 and 4 bricks, 5 slide.</summary>
public static class Toys
{
    static readonly Look[] all =
    [
        new(1, 1, plan => plan.Put(Side.East, m =>
        {
            m.Ball(0, 0.16f, 0.04f, 0.44f, 0.22f, Violet, 12, 6);
            m.Ball(0, 0.34f, 0.22f, 0.34f, 0.24f, Violet, 10, 6);
            m.Ball(0.02f, 0.58f, 0.28f, 0.05f, 0.05f, Sun, 6, 4);
        })),
        new(1, 1, plan => plan.Put(Side.East, m =>
        {
            foreach (var side in Pieces.Sides) { m.Tilted(side * 0.17f, 0.02f, 0, 0, rocker => { rocker.Box(0, 0, 0, 0.07f, 0.07f, 0.62f, Red, 0.02f); rocker.Tilted(0, 0.01f, -0.30f, -62, end => end.Box(0, 0, 0, 0.07f, 0.22f, 0.07f, Red, 0.02f)); rocker.Tilted(0, 0.01f, 0.30f, 62, end => end.Box(0, 0, 0, 0.07f, 0.22f, 0.07f, Red, 0.02f)); }); foreach (var z in Pieces.Sides) m.Can(side * 0.13f, 0.05f, z * 0.20f, 0.045f, 0.22f, Wood, 5, 0); }
            m.Ball(0, 0.29f, 0, 0.17f, 0.12f, Wood, 8, 5);
            m.Ball(0, 0.29f, 0.16f, 0.16f, 0.12f, Wood, 8, 5);
            m.Tilted(0, 0.30f, -0.22f, -18, neck => { neck.Can(0, 0, 0, 0.08f, 0.30f, Wood, 7, 0); neck.Box(0, 0.02f, 0.08f, 0.05f, 0.34f, 0.07f, Coral, 0.01f); });
            m.Ball(0, 0.63f, -0.38f, 0.10f, 0.09f, Wood, 7, 5);
            m.Pipe(0, 0.52f, -0.28f, 0.025f, 0.40f, Sun, 6);
        })),
        new(1, 1, plan => plan.Put(Side.East, m => Bricks(m, tower: false))),
        new(1, 1, plan => plan.Put(Side.East, m => Bricks(m, tower: true))),
        new(1, 1, plan => plan.Put(Side.East, m =>
        {
            foreach (var side in Pieces.Sides) m.Box(side * 0.26f, 0, 0.86f, 0.07f, 1.28f, 0.07f, Blue, 0.02f);
            for (var i = 0; i < 4; i++) m.Box(0, 0.20f + i * 0.22f, 0.88f, 0.50f, 0.06f, 0.07f, White, 0.01f);
            m.Box(0, 0.92f, 0.66f, 0.60f, 0.08f, 0.46f, Blue, 0.02f);
            m.Tilted(0, 0.05f, -0.20f, 44, slide => { slide.Box(0, 0, 0, 0.50f, 1.16f, 0.07f, Sun, 0.02f); foreach (var side in Pieces.Sides) slide.Box(side * 0.27f, 0, -0.06f, 0.07f, 1.20f, 0.17f, Orange, 0.02f); });
            m.Box(0, 0.02f, -0.38f, 0.52f, 0.06f, 0.40f, Sun, 0.02f);
        })),
    ];

    public static Look Of(int type) => all[Math.Clamp(type, 1, all.Length) - 1];

    static void Bricks(ShapeBuilder m, bool tower)
    {
        Platform.Colour[] colours = [Coral, Blue, Sun, Mint, Violet];
        for (var i = 0; i < 6; i++)
        {
            var (x, y, z) = tower && i < 4 ? (0.16f, i * 0.20f, -0.26f) : (-0.32f + i * 17 % 5 * 0.16f, 0, -0.36f - i % 2 * 0.10f);
            m.Placed(x, y, z, i * 23, brick => brick.Box(0, 0, 0, 0.21f, 0.20f, 0.21f, colours[i % 5], 0.025f));
        }
        m.Ball(-0.30f, 0.13f, 0.30f, 0.13f, 0.13f, Red, 8, 6);
    }
}
