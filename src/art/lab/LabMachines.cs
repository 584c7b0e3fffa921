using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>Creates the models of the laboratory machines. Each takes up 3 x 3 tiles and stands on a low base.</summary>
static class LabMachines
{
    /// <summary>How fast machines move while they are idle, as a fraction of their speed at work.</summary>
    const float IdleSpeed = 0.14f;

    public static BuildableModel Create(Colour accent, float height, Action<ShapeBuilder> staticPart, params MovingPart[] parts) => Create(accent, height, [], staticPart, parts);

    public static BuildableModel Create(Colour accent, float height, Vent[] vents, Action<ShapeBuilder> staticPart, params MovingPart[] parts) => Create(accent, height, vents, [], staticPart, parts);

    public static BuildableModel Create(Colour accent, float height, Vent[] vents, JuiceGlass[] juiceGlasses, Action<ShapeBuilder> staticPart, params MovingPart[] parts) => new(tilesX: 3, tilesY: 3, plan => plan.Place(Side.East, m =>
    {
        m.Box(0, -0.02f, 0, 2.62f, 0.10f, 2.62f, Lighten(accent, 0.35f), bevel: 0.03f);
        m.Box(0, 0.06f, 0, 2.40f, 0.03f, 2.40f, Lighten(accent, 0.75f), bevel: 0);
        staticPart(m);
    }))
    {
        Machine = new(X: 1, Y: 1, parts) { FrontSide = Side.East, IdleSpeed = IdleSpeed, Vents = [.. vents, CreateWorkBubbles(accent, height)], JuiceGlasses = juiceGlasses },
    };

    static Vent CreateWorkBubbles(Colour accent, float height) =>
        new(0, height * 0.72f, 0, ParticleEffects.Bubbles with { Colours = [accent, Lighten(accent, 0.4f), White] }, OnlyWhileWorking: true);

    public static void SideTable(ShapeBuilder m, float x, float z, Colour accent, Colour liquid)
    {
        m.Box(x, 0.08f, z, 0.52f, 0.36f, 0.62f, White, bevel: 0.03f);
        m.Box(x, 0.44f, z, 0.58f, 0.05f, 0.68f, accent, bevel: 0.02f);
        m.Bottle(x - 0.10f, 0.49f, z + 0.16f, 0.34f, liquid, White);
        m.Bottle(x + 0.12f, 0.49f, z - 0.02f, 0.30f, Lighten(liquid), White);
        m.Bottle(x - 0.08f, 0.49f, z - 0.18f, 0.26f, liquid, White);
    }
}
