using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Clinics;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>Adds the surroundings of the player's land, small objects such as benches, and buildings with a fixed place, such as the pharmacy.</summary>
public abstract class SiteScenery(AreaMapController map, SiteLayout site) : Component
{
    static readonly PerRun<StillShape[]> trees = new(() =>
    [
        StillShape.Build(m => Art.OutdoorModels.RoundTree(m, size: 0.9f, Palette.LeafDark, Palette.Leaf, Palette.LeafLight)),
        StillShape.Build(m => Art.OutdoorModels.RoundTree(m, size: 1.15f, Palette.LeafDark, Palette.Leaf, Palette.LeafLight)),
        StillShape.Build(m => Art.OutdoorModels.Pine(m, size: 0.95f)),
        StillShape.Build(m => Art.OutdoorModels.RoundTree(m, size: 0.8f, Palette.Blossom, Palette.Blossom, Palette.BlossomLight)),
        StillShape.Build(m => Art.OutdoorModels.Pine(m, size: 1.2f)),
        StillShape.Build(m => Art.OutdoorModels.RoundTree(m, size: 1f, Palette.Leaf, Palette.LeafLight, Palette.LeafLight)),
        StillShape.Build(m => Art.OutdoorModels.Bush(m, Palette.Pink)),
        StillShape.Build(m => Art.OutdoorModels.Bush(m, Palette.Sun)),
    ]);

    /// <summary>Creates a tree or a bush of one of the eight kinds.</summary>
    public static SceneObject CreateTree(int kind, SceneObject? parent)
    {
        var tree = new SceneObject("tree", parent);
        tree.Add(new StillModel(trees.Value[kind & 7]));
        return tree;
    }

    protected AreaMapController Map => map;
    protected SiteLayout Site => site;

    /// <summary>Adds whatever surrounds the player's land, such as woods, fences and lamps.</summary>
    protected abstract void AddSurroundings();

    protected override void OnEnabled()
    {
        AddSurroundings();
        foreach (var group in site.furniture.GroupBy(static siteObject => siteObject.name))
        {
            if (SmallScenery.Find(group.Key) is not { } shape) Log.Warning($"\"{group.Key}\" on the site has no look");
            else foreach (var siteObject in group) AddModel(shape, siteObject.x, siteObject.y, siteObject.turn);
        }
        // The reception is left out here because the clinic creates it.
        foreach (var siteObject in site.fixedObjects)
            if (siteObject.@class != nameof(Reception)) AddFixedObject(siteObject);
    }

    /// <summary>Whether a tile is free grass outside the land that the player owns or can buy.</summary>
    protected bool IsFreeGrass(int x, int y) => site.GetGroundKind(x, y) == GroundKind.Grass && !site.hedge.Contains(x, y) && map.GetFloor(x, y) is null
        && !site.fixedObjects.Any(fixedObject => fixedObject.rect.Contains(x, y))
        && !map.GetAreas().Values.Any(area => area.ContainsPoint(x, y) || area.CheckAreaOfPoint(x, y) is not null);

    protected SceneObject AddModel(StillShape shape, float x, float y, int quarterTurns = 0)
    {
        var piece = new SceneObject("scenery", Object) { Position = new Vector3(x, 0, y) };
        piece.Add(new StillModel(shape, quarterTurns));
        return piece;
    }

    void AddFixedObject(FixedObject fixedObject)
    {
        var created = new SceneObject(fixedObject.name, Object)
        {
            Position = new Vector3(fixedObject.position.x + (fixedObject.size.x - 1) / 2f, 0, fixedObject.position.y + (fixedObject.size.y - 1) / 2f),
        };
        if (!SiteModels.TryAddTo(created, fixedObject.name, fixedObject.size.x, fixedObject.size.y)) Log.Warning($"\"{fixedObject.name}\" on the site has no look");
        if (created.Find(SiteModels.SeparateRoofName) is { } canopy) canopy.Add(new OcclusionFading(map) { FadesForRooms = true, FadesForPeople = false });
        // Flat objects, such as the garden, have a low collider. A tall one would cover the laboratory tables behind the garden and catch taps
        // that are meant for them.
        var height = fixedObject.isFlat ? 0.3f : 1.6f;
        created.Add(new BoxCollider { Size = new Vector3(fixedObject.size.x, height, fixedObject.size.y), Centre = new Vector3(0, height / 2, 0) });
        if (fixedObject.@class is { } kind)
        {
            if (AllFeatures.GetBuildingFactory(kind) is { } create) created.Add(create());
            else Log.Error($"\"{fixedObject.name}\" on the site doesn't respond to taps, because no feature has a building {kind}");
        }
        created.Add(new SpecialObjectController { IsFlat = fixedObject.isFlat });
    }
}
