using Wendmoor.Art;
using Wendmoor.Platform.Modelling;

namespace Wendmoor.Map;

/// <summary>Simple looks for what stands on the site from the start, centred on its ground.</summary>
static class SiteBuildings
{
    public static StillShape? Of(FixedObject thing) => thing.name switch
    {
        "playground" or "vipWard" => null,
        "lake" => Lake(thing.size.x, thing.size.y),
        "vipHelipad" or "epidemicPad" => Pad(thing.size.x),
        "garden" => StillShape.Of(m => m.Box(0, -0.02f, 0, thing.size.x, 0.08f, thing.size.y, Palette.Soil, 0.03f)),
        "reception" => StillShape.Of(m =>
        {
            m.Box(0, 0, 0, 2.6f, 0.62f, 0.8f, Palette.Wood, 0.05f);
            m.Box(0, 0.6f, 0, 2.8f, 0.08f, 1, Palette.White, 0.03f);
        }),
        _ => House(thing),
    };

    static StillShape Lake(float width, float depth) => StillShape.Of(m =>
    {
        foreach (var (x, z, radius) in ((float, float, float)[])[(-0.2f, -0.05f, 3.6f), (0.12f, 0.05f, 3.9f), (-0.04f, -0.15f, 2.7f), (0.3f, -0.1f, 2.1f)])
        {
            m.Can(x * width, 0, z * depth, radius + 0.25f, 0.03f, Palette.Paving, 24, 0);
            m.Can(x * width, 0.01f, z * depth, radius, 0.04f, Palette.Water, 24, 0);
        }
    });

    static StillShape Pad(float size) => StillShape.Of(m =>
    {
        m.Box(0, 0, 0, size - 0.2f, 0.06f, size - 0.2f, Palette.Stone, 0.03f);
        m.Can(0, 0.05f, 0, size * 0.38f, 0.02f, Palette.White, 24, 0);
        m.Can(0, 0.06f, 0, size * 0.34f, 0.02f, Palette.Stone, 24, 0);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1]) m.Box(side * size * 0.13f, 0.08f, 0, 0.3f, 0.02f, size * 0.38f, Palette.White, 0);
        m.Box(0, 0.08f, 0, size * 0.26f, 0.02f, 0.3f, Palette.White, 0);
    });

    static StillShape House(FixedObject thing)
    {
        var colour = thing.name switch
        {
            "pharmacy" => Palette.Mint, "maternityWard" => Palette.Pink, "emergency" => Palette.Coral, "epidemicCentre" => Palette.Violet,
            "busShelterSouth" or "busShelterNorth" => Palette.Blue, "eventStand" => Palette.Sun, _ => Palette.Wood,
        };
        var (width, depth) = (thing.size.x - 0.2f, thing.size.y - 0.2f);
        var height = MathF.Min(0.5f + 0.35f * MathF.Min(thing.size.x, thing.size.y), 2);
        return StillShape.Of(m =>
        {
            m.Box(0, 0, 0, width, height, depth, Palette.Mix(colour, Palette.White, 0.55f), 0.05f);
            m.Box(0, height - 0.02f, 0, width + 0.15f, 0.16f, depth + 0.15f, colour, 0.05f);
        });
    }
}
