using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Clinics;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>Adds the surroundings of the player's land, small objects along the paths, and the buildings that have always been there.</summary>
public abstract class SiteScenery(AreaMapController map, SiteLayout site) : Component
{
    static readonly PerRun<StillShape[]> trees = new(() =>
    [
        StillShape.Build(m => Art.OutdoorModels.RoundTree(m, 0.9f, Palette.LeafDark, Palette.Leaf, Palette.LeafLight)),
        StillShape.Build(m => Art.OutdoorModels.RoundTree(m, 1.15f, Palette.LeafDark, Palette.Leaf, Palette.LeafLight)),
        StillShape.Build(m => Art.OutdoorModels.Pine(m, 0.95f)),
        StillShape.Build(m => Art.OutdoorModels.RoundTree(m, 0.8f, Palette.Blossom, Palette.Blossom, Palette.BlossomLight)),
        StillShape.Build(m => Art.OutdoorModels.Pine(m, 1.2f)),
        StillShape.Build(m => Art.OutdoorModels.RoundTree(m, 1f, Palette.Leaf, Palette.LeafLight, Palette.LeafLight)),
        StillShape.Build(m => Art.OutdoorModels.Bush(m, Palette.Pink)),
        StillShape.Build(m => Art.OutdoorModels.Bush(m, Palette.Sun)),
    ]);

    /// <summary>Creates a tree or a bush of one of the eight kinds.</summary>
    public static SceneObject Tree(int kind, SceneObject? parent)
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
        foreach (var group in site.furniture.GroupBy(static thing => thing.name))
        {
            if (StreetFurniture.Find(group.Key) is not { } shape) Log.Warning($"\"{group.Key}\" on the site has no look");
            else foreach (var thing in group) Put(shape, thing.x, thing.y, thing.turn);
        }
        // The reception is left out here because the clinic creates it.
        foreach (var thing in site.fixedObjects)
            if (thing.@class != nameof(Reception)) Build(thing);
    }

    /// <summary>Whether a tile is free grass outside the land that the player owns or can buy.</summary>
    protected bool IsOpen(int x, int y) => site.GroundAt(x, y) == GroundKind.Grass && !site.hedge.Contains(x, y) && map.FloorAt(x, y) is null
        && !site.fixedObjects.Any(thing => thing.rect.Contains(x, y))
        && !map.GetAreas().Values.Any(area => area.ContainsPoint(x, y) || area.CheckAreaOfPoint(x, y) is not null);

    protected SceneObject Put(StillShape shape, float x, float y, int turn = 0)
    {
        var piece = new SceneObject("scenery", Object) { Position = new Vector3(x, 0, y) };
        piece.Add(new StillModel(shape, turn));
        return piece;
    }

    void Build(FixedObject thing)
    {
        var made = new SceneObject(thing.name, Object)
        {
            Position = new Vector3(thing.position.x + (thing.size.x - 1) / 2f, 0, thing.position.y + (thing.size.y - 1) / 2f),
        };
        if (!SiteModels.TryAddTo(made, thing.name, thing.size.x, thing.size.y)) Log.Warning($"\"{thing.name}\" on the site has no look");
        if (made.Find(SiteModels.CanopyName) is { } canopy) canopy.Add(new OcclusionFading(map) { FadesForRooms = true, FadesForPeople = false });
        // Flat objects, such as the garden, have a low collider. A tall one would cover the laboratory tables behind the garden and catch taps
        // that are meant for them.
        var height = thing.isFlat ? 0.3f : 1.6f;
        made.Add(new BoxCollider { Size = new Vector3(thing.size.x, height, thing.size.y), Centre = new Vector3(0, height / 2, 0) });
        if (thing.@class is { } kind)
        {
            if (AllFeatures.GetBuildingFactory(kind) is { } make) made.Add(make());
            else Log.Error($"\"{thing.name}\" on the site doesn't respond to taps, because no feature has a building {kind}");
        }
        made.Add(new SpecialObjectController { IsFlat = thing.isFlat });
    }
}
