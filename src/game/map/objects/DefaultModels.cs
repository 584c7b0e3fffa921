using Wendmoor.Art;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>Creates the models of construction sites and wrapped objects, and plain blocks for types without a model of their own.</summary>
static class DefaultModels
{
    static readonly PerRun<Dictionary<(string, int, int), StillShape>> shapes = new(() => []);

    static void AddModel(SceneObject target, string name, Footprints.Class footprint, Rotation side, Action<ShapeBuilder, float, float> build)
    {
        var (x, y) = ((int)side & 1) == 0 ? (footprint.tilesX, footprint.tilesY) : (footprint.tilesY, footprint.tilesX);
        target.Add(new StillModel(GetShape(name, x, y, build)));
    }

    static StillShape GetShape(string name, int x, int y, Action<ShapeBuilder, float, float> build)
    {
        if (!shapes.Value.TryGetValue((name, x, y), out var shape))
            shapes.Value[(name, x, y)] = shape = StillShape.Build(m => m.PlaceGroup((x - 1) / 2f, 0, (y - 1) / 2f, degrees: 0, part => build(part, x, y)));
        return shape;
    }

    /// <summary>Returns a type's own model for its construction site or its wrapped box; null if the type uses the standard models.</summary>
    public static StillShape? GetOwnModel(string tag, int x, int y, bool isWrapped) => BuildableModels.Find(tag)?.Delivery is not { } delivery ? null
        : isWrapped ? GetShape($"{tag} wrapped", x, y, (m, x, y) => ConstructionModels.WrappedBox(m, (int)x, (int)y, delivery))
        : GetShape($"{tag} site", x, y, (m, x, y) => ConstructionModels.BuildingSite(m, (int)x, (int)y, delivery));

    public static void AddBlock(SceneObject target, Footprints.Class footprint, Rotation side) => AddModel(target, "block", footprint, side, static (m, x, y) =>
        m.Box(0, 0, 0, x - 0.3f, 0.4f + 0.2f * MathF.Min(x, y), y - 0.3f, Palette.Lighten(Palette.Sea), bevel: 0.08f));

    public static void AddConstructionSite(SceneObject target, Footprints.Class footprint, Rotation side) =>
        AddModel(target, "site", footprint, side, static (m, x, y) => ConstructionModels.BuildingSite(m, (int)x, (int)y));

    public static void AddWrappedBox(SceneObject target, Footprints.Class footprint, Rotation side) =>
        AddModel(target, "wrapped", footprint, side, static (m, x, y) => ConstructionModels.WrappedBox(m, (int)x, (int)y));
}
