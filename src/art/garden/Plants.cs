using System.Numerics;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>
/// The models of the medicinal plants and their patches. The plants are numbered in this order: aloe vera, blue dish fungus, dandelion, guarana
/// berries, honey melon, pigtail fungus.
/// </summary>
public static class Plants
{
    public const int KindCount = 6, GrowingStageCount = 4;

    public enum Soil { Uncleared, Ready, WornOut }

    static readonly Lazy<StillShape>[] growingPlants = [.. Enumerable.Range(0, KindCount * GrowingStageCount).Select(i => new Lazy<StillShape>(() => BuildPlants(i / GrowingStageCount, (GrowthStage)(i % GrowingStageCount))))];
    static readonly Lazy<StillShape>[] witheredPlants = [.. Enumerable.Range(0, KindCount).Select(kind => new Lazy<StillShape>(() => BuildPlants(kind, GrowthStage.Withered)))];
    static readonly StillShape[] patches = [.. Enum.GetValues<Soil>().Select(ground => StillShape.Build(m => AddPatch(m, ground)))];
    static readonly StillShape[] unclearedPatches = [.. Enumerable.Range(0, 4).Select(variant => StillShape.Build(m => Thicket(m, variant)))];

    /// <summary>Creates the models of all herbs in advance. This can be called on any thread.</summary>
    public static void PrepareModels()
    {
        foreach (var shape in growingPlants.Concat(witheredPlants)) _ = shape.Value.GetRotated(0);
        foreach (var herb in harvestedHerbs) _ = herb.Value;
    }

    public static StillShape GetPatch(Soil soil) => patches[(int)soil];

    /// <summary>Returns one of four overgrown patches, so that neighbouring patches can look different.</summary>
    public static StillShape GetUnclearedPatch(int variant) => unclearedPatches[variant & 3];

    /// <param name="progress">How far the plants have grown, from 0 (just sown) to 1 (ripe).</param>
    public static StillShape GetGrowingPlants(int kind, float progress) => growingPlants[ClampKind(kind) * GrowingStageCount + Math.Clamp((int)(progress * (GrowingStageCount - 1)), 0, GrowingStageCount - 1)].Value;

    public static StillShape GetWitheredPlants(int kind) => witheredPlants[ClampKind(kind)].Value;

    static StillShape BuildPlants(int kind, GrowthStage stage) => StillShape.Build(m => m.PlaceGroup(0, SoilHeight, 0, degrees: 0, patch => Herbs.PatchPlants(patch, kind, stage)));

    static int ClampKind(int kind) => Math.Clamp(kind, 0, KindCount - 1);

    const float SoilHeight = 0.17f;

    internal static void AddPatch(ShapeBuilder m, Soil ground)
    {
        if (ground == Soil.Uncleared) { Thicket(m, variant: 0); return; }
        var soil = ground == Soil.Ready ? Hex(0x94694A) : Hex(0xC4AE95);
        m.Box(0, -0.02f, 0, 1.46f, 0.15f, 1.46f, ground == Soil.Ready ? Wood : Mix(Wood, Stone, 0.45f), bevel: 0.04f);
        m.Box(0, 0, 0, 1.26f, SoilHeight, 1.26f, soil, bevel: 0.05f);
        if (ground == Soil.Ready)
        {
            for (var row = 0; row < 4; row++) m.Pipe(0, SoilHeight - 0.01f, -0.45f + row * 0.30f, 0.06f, 1.12f, Mix(soil, Wood, 0.13f), sides: 6);
            return;
        }
        foreach (var (x, z, degrees, length) in (ReadOnlySpan<(float, float, float, float)>)[(0.04f, 0.06f, 20, 0.96f), (0.28f, -0.20f, -50, 0.44f), (-0.32f, 0.26f, 70, 0.40f), (0.26f, 0.36f, 100, 0.34f)])
            m.PlaceGroup(x, 0, z, degrees, crack => crack.Box(0, SoilHeight - 0.01f, 0, length, 0.014f, 0.035f, Mix(soil, Ink, 0.38f), bevel: 0));
        m.PlaceGroup(-0.30f, SoilHeight, -0.30f, degrees: 55, plaster =>
        {
            foreach (var side in CommonShapes.PlusMinusOne) plaster.Cylinder(side * 0.25f, 0, 0, 0.115f, 0.035f, Hex(0xFFB285), sides: 10, chamfer: 0.01f);
            plaster.Box(0, 0, 0, 0.50f, 0.036f, 0.23f, Hex(0xFFB285), bevel: 0);
            plaster.Box(0, 0.02f, 0, 0.20f, 0.035f, 0.18f, White, bevel: 0.01f);
        });
    }

    static void Thicket(ShapeBuilder patch, int variant) => patch.AddSwaying(m =>
    {
        m.Lathe(0, -0.01f, 0, [(0.84f, 0), (0.74f, 0.05f), (0, 0.07f)], Hex(0x8FCB68), sides: 9);
        var (tallBushColour, lowBushColour) = variant % 2 == 0 ? (LeafDark, Leaf) : (Leaf, LeafDark);
        m.Ball(0.28f, 0.18f, 0.26f, 0.42f, 0.30f, tallBushColour, sides: 8, rings: 5);
        if (variant != 1) m.Ball(-0.34f, 0.13f, 0.24f, 0.30f, 0.22f, lowBushColour, sides: 8, rings: 5);
        if (variant != 2) m.Ball(0.34f, 0.12f, -0.30f, 0.30f, 0.21f, Mix(Leaf, LeafDark, 0.5f), sides: 8, rings: 5);
        for (var i = 0; i < 5; i++) m.Lathe(-0.42f + i * 0.17f, 0.03f, -0.34f + i % 2 * 0.14f, [(0.05f, 0), (0, 0.26f + (i + variant) % 3 * 0.10f)], i % 2 == 0 ? LeafLight : Leaf, sides: 4);
        for (var i = 0; i < 3; i++) m.Ball(0.10f + i * 0.16f, 0.44f - i * 0.05f, 0.06f - i * 0.14f, 0.055f, 0.05f, variant % 2 == 0 ? Pink : i == 1 ? Sun : White, sides: 5, rings: 3);
        if (variant == 1)
        {
            m.Lathe(-0.34f, 0.02f, 0.20f, [(0.26f, 0), (0.19f, 0.10f), (0.18f, 0.26f)], Bark, sides: 9);
            m.Lathe(-0.34f, 0.27f, 0.20f, [(0.18f, 0), (0.14f, 0.015f), (0, 0.015f)], Wood, sides: 9, smooth: false);
        }
        if (variant == 2)
        {
            m.Ball(0.34f, 0.12f, -0.26f, 0.24f, 0.20f, Stone, sides: 8, rings: 5);
            m.Ball(0.16f, 0.08f, -0.40f, 0.15f, 0.12f, Steel, sides: 7, rings: 4);
            m.PlaceGroup(0.30f, 0.30f, -0.30f, degrees: 45, snail =>
            {
                snail.Ball(0.02f, 0.07f, 0, 0.085f, 0.085f, Coral, sides: 8, rings: 5);
                snail.Ball(-0.02f, 0.025f, 0, 0.15f, 0.035f, Cream, sides: 7, rings: 3);
                snail.Cylinder(-0.13f, 0.03f, 0, 0.012f, 0.10f, Cream, sides: 4, chamfer: 0);
            });
        }
        if (variant == 3)
        {
            m.Cylinder(-0.20f, 0, -0.28f, 0.035f, 0.44f, LeafDark, sides: 5, chamfer: 0);
            m.Ball(-0.20f, 0.48f, -0.28f, 0.10f, 0.09f, Leaf, sides: 7, rings: 4);
            m.Lathe(-0.20f, 0.52f, -0.28f, [(0.08f, 0), (0.12f, 0.09f), (0, 0.06f)], Violet, sides: 8);
        }
    });

    /// <summary>A sign on worn-out soil. It shows that friends have been asked for help.</summary>
    public static readonly StillShape HelpSign = StillShape.Build(m => m.PlaceGroup(Matrix4x4.CreateScale(0.62f) * Matrix4x4.CreateRotationY(MathF.PI / 4) * Matrix4x4.CreateTranslation(0.12f, SoilHeight, 0.12f), GardenTools.HelpSign));

    /// <summary>A small peg on worn-out soil. It shows that the player can ask friends for help.</summary>
    public static readonly StillShape HelpPeg = StillShape.Build(m => m.PlaceGroup(Matrix4x4.CreateScale(0.8f) * Matrix4x4.CreateRotationY(MathF.PI / 4) * Matrix4x4.CreateTranslation(0.44f, SoilHeight, -0.44f), GardenTools.HelpPeg));

    static readonly Lazy<Shape>[] harvestedHerbs = [.. Enumerable.Range(0, KindCount).Select(kind => new Lazy<Shape>(() => ShapeBuilder.Build(m => m.PlaceGroup(Matrix4x4.CreateScale(0.8f), herb => RipePlant(herb, kind)))))];

    /// <summary>Returns a single ripe herb, which is shown flying into the basket.</summary>
    public static Shape GetHarvestedHerb(int kind) => harvestedHerbs[ClampKind(kind)].Value;

    internal static void RipePatch(ShapeBuilder m, int kind)
    {
        AddPatch(m, Soil.Ready);
        m.PlaceGroup(0, SoilHeight, 0, degrees: 0, patch => Herbs.PatchPlants(patch, kind, GrowthStage.Ripe));
    }

    internal static void RipePlant(ShapeBuilder m, int kind) => Herbs.SinglePlant(m, kind, GrowthStage.Ripe, index: 0);
}
