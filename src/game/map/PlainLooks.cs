using Wendmoor.Art;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>Looks for what has none of its own: blocks, construction sites and wrapped boxes of the right size.</summary>
static class PlainLooks
{
    static readonly PerRun<Dictionary<(string, int, int), StillShape>> shapes = new(() => []);

    static void Show(SceneObject made, string name, Footprints.Class ground, Rotation side, Action<ShapeBuilder, float, float> build)
    {
        var (x, y) = ((int)side & 1) == 0 ? (ground.tilesX, ground.tilesY) : (ground.tilesY, ground.tilesX);
        if (!shapes.Value.TryGetValue((name, x, y), out var shape))
            shapes.Value[(name, x, y)] = shape = StillShape.Of(m => m.Placed((x - 1) / 2f, 0, (y - 1) / 2f, 0, part => build(part, x, y)));
        made.Add(new StillModel(shape));
    }

    public static void Block(SceneObject made, Footprints.Class ground, Rotation side) => Show(made, "block", ground, side, static (m, x, y) =>
        m.Box(0, 0, 0, x - 0.3f, 0.4f + 0.2f * MathF.Min(x, y), y - 0.3f, Palette.Pale(Palette.Sea), 0.08f));

    public static void Site(SceneObject made, Footprints.Class ground, Rotation side) => Show(made, "site", ground, side, static (m, x, y) =>
    {
        m.Box(0, -0.02f, 0, x - 0.1f, 0.06f, y - 0.1f, Palette.Soil, 0.02f);
        for (var i = 0; i < x + y; i++) m.Box((i % x - (x - 1) / 2) * 0.8f, 0.02f + i * 0.05f % 0.2f, (i % y - (y - 1) / 2) * 0.7f, 0.9f, 0.08f, 0.14f, i % 2 == 0 ? Palette.Wood : Palette.WoodDark, 0.02f);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            m.Box(side * (x / 2 - 0.12f), 0, 0, 0.08f, 0.5f, 0.08f, Palette.Orange, 0.02f);
            m.Box(0, 0.36f, side * (y / 2 - 0.1f), x - 0.3f, 0.12f, 0.05f, side < 0 ? Palette.Orange : Palette.White, 0.02f);
            foreach (var end in (ReadOnlySpan<float>)[-1, 1]) m.Box(end * (x / 2 - 0.15f), 0, side * (y / 2 - 0.1f), 0.09f, 0.6f, 0.09f, Palette.White, 0.02f);
        }
    });

    public static void Wrapped(SceneObject made, Footprints.Class ground, Rotation side) => Show(made, "wrapped", ground, side, static (m, x, y) =>
    {
        var height = 0.5f + 0.22f * MathF.Min(x, y);
        m.Box(0, 0, 0, x - 0.3f, height, y - 0.3f, Palette.Violet, 0.08f);
        m.Box(0, 0, 0, x - 0.26f, height + 0.03f, 0.5f, Palette.Sun, 0.03f);
        m.Box(0, 0, 0, 0.5f, height + 0.03f, y - 0.26f, Palette.Sun, 0.03f);
        foreach (var end in (ReadOnlySpan<float>)[-1, 1]) m.Ball(end * 0.35f, height + 0.2f, 0, 0.34f, 0.2f, Palette.Sun, 10, 6);
    });
}
