using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Clinics;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>Puts up what frames the hospital: woods, the hedge, street lamps, and the buildings that were always there.</summary>
public sealed class SiteScenery(AreaMapController map, SiteLayout site) : Component
{
    static readonly PerRun<StillShape[]> trees = new(() =>
    [
        StillShape.Of(m => Garden.RoundTree(m, 0.9f, Palette.LeafDark, Palette.Leaf, Palette.LeafLight)),
        StillShape.Of(m => Garden.RoundTree(m, 1.15f, Palette.LeafDark, Palette.Leaf, Palette.LeafLight)),
        StillShape.Of(m => Garden.Pine(m, 0.95f)),
        StillShape.Of(m => Garden.RoundTree(m, 0.8f, Palette.Blossom, Palette.Blossom, Palette.BlossomLight)),
        StillShape.Of(m => Garden.Pine(m, 1.2f)),
        StillShape.Of(m => Garden.RoundTree(m, 1f, Palette.Leaf, Palette.LeafLight, Palette.LeafLight)),
        StillShape.Of(m => Garden.Bush(m, Palette.Pink)),
        StillShape.Of(m => Garden.Bush(m, Palette.Sun)),
    ]);

    /// <summary>One of the eight trees.</summary>
    public static SceneObject Tree(int kind, SceneObject? parent)
    {
        var tree = new SceneObject("tree", parent);
        tree.Add(new StillModel(trees.Value[kind & 7]));
        return tree;
    }

    protected override void OnEnabled()
    {
        PlantWoods();
        GrowHedge();
        MarkStreet();
        var lamp = StillShape.Of(Garden.Lamp);
        for (var y = -13; y < map.mapConfig.MapSize.y + 14; y += 8) Put(lamp, 14, y);
        foreach (var group in site.furniture.GroupBy(static thing => thing.name))
        {
            if (StreetFurniture.Of(group.Key) is not { } shape) Log.Warning($"\"{group.Key}\" on the site has no look");
            else foreach (var thing in group) Put(shape, thing.x, thing.y, thing.turn);
        }
        // The reception is part of the hospital and shows itself.
        foreach (var thing in site.fixedObjects)
            if (thing.@class != nameof(Reception)) Build(thing);
        Object.Add(new ParticlesController(Effects.Petals, [.. SitePlaces.Of<float[][]>("orbsSpawnSpots").Select(static at => new Vector3(at[0], at[1], at[2]))]));
    }

    SceneObject Put(StillShape shape, float x, float y, int turn = 0)
    {
        var piece = new SceneObject("scenery", Object) { Position = new Vector3(x, 0, y) };
        piece.Add(new StillModel(shape, turn));
        return piece;
    }

    bool IsOpen(int x, int y) => site.GroundAt(x, y) == GroundKind.Grass && !site.hedge.Contains(x, y) && map.FloorAt(x, y) is null
        && !site.fixedObjects.Any(thing => thing.rect.Contains(x, y))
        && !map.GetAreas().Values.Any(area => area.ContainsPoint(x, y) || area.CheckAreaOfPoint(x, y) is not null);

    // The same woods every time: dense along the edges, a tree here and there between the buildings, and flowers below them.
    void PlantWoods()
    {
        var undergrowth = Undergrowth.Kinds.Select(StillShape.Of).ToArray();
        var size = map.mapConfig.MapSize;
        for (var x = -5; x < size.x + 5; x++)
            for (var y = -5; y < size.y + 5; y++)
            {
                var number = (x * 7919 + y * 104729 + x * y * 31) % 97;
                if (number < 0) number += 97;
                var isEdge = y > 70 || y < 0 || x > 74 || x < 4 || x is >= 24 and <= 34 && y > 57;
                if (number >= (isEdge ? 30 : 17) || !IsOpen(x, y) || x is > 12 and < 24) continue;
                if (number >= (isEdge ? 15 : 3))
                    Put(undergrowth[((x + 5) * 7907 ^ (y + 5) * 3571) / 3 % undergrowth.Length], x + number % 4 * 0.15f - 0.2f, y + number % 3 * 0.2f - 0.2f, number);
                else Tree(number % 6, Object).Position = new Vector3(x + number % 5 * 0.12f - 0.24f, 0, y + number % 7 * 0.08f - 0.24f);
            }
    }

    void MarkStreet()
    {
        var (kerb, dash) = (StillShape.Of(Garden.Kerb), StillShape.Of(Garden.Dash));
        foreach (var street in site.ground.Where(patch => patch.kind == GroundKind.Street && patch.ySize > patch.xSize))
            for (var y = street.y; y < street.y + street.ySize; y++)
            {
                if (site.GroundAt(street.x, y) != GroundKind.Street) continue; // people cross here
                Put(kerb, street.x - 0.5f, y);
                if (site.GroundAt(street.x + street.xSize, y) != GroundKind.Street) Put(kerb, street.x + street.xSize - 0.5f, y);
                if (y % 2 == 0) Put(dash, street.x + (street.xSize - 1) / 2f, y);
            }
    }

    void GrowHedge()
    {
        StillShape[] leaves = [StillShape.Of(m => Garden.Hedge(m, Palette.Pink)), StillShape.Of(m => Garden.Hedge(m, Palette.White))];
        for (var y = site.hedge.y; y < site.hedge.y + site.hedge.ySize; y++)
            if (site.GroundAt(site.hedge.x, y) == GroundKind.Grass
                && !site.fixedObjects.Any(thing => thing.rect.Contains(site.hedge.x + 1, y) || thing.rect.Contains(site.hedge.x, y)))
                Put(leaves[y & 1], site.hedge.x + 0.5f, y);
    }

    void Build(FixedObject thing)
    {
        var made = new SceneObject(thing.name, Object)
        {
            Position = new Vector3(thing.position.x + (thing.size.x - 1) / 2f, 0, thing.position.y + (thing.size.y - 1) / 2f),
        };
        if (!SiteLooks.Dress(made, thing.name, thing.size.x, thing.size.y)) Log.Warning($"\"{thing.name}\" on the site has no look");
        if (made.Find(SiteLooks.CanopyName) is { } canopy) canopy.Add(new Fading(map) { ShowsRooms = true });
        if (thing.name == "garden") made.Add(new GardenHedge(SiteLooks.Orchard(thing.size.x, thing.size.y)));
        // Tall, the garden would lie before the laboratory tables behind it and catch their taps.
        var height = thing.isFlat ? 0.3f : 1.6f;
        made.Add(new BoxCollider { Size = new Vector3(thing.size.x, height, thing.size.y), Centre = new Vector3(0, height / 2, 0) });
        if (thing.@class is { } kind) made.Add(AllFeatures.Building(kind)?.Invoke() ?? AnnouncedBuildings.StandIn(kind));
        made.Add(new SpecialObjectController { IsFlat = thing.isFlat });
    }
}
