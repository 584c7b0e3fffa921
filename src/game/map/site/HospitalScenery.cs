using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.Modelling;

namespace Wendmoor.Map;

/// <summary>The surroundings of the hospital, such as woods and street lamps.</summary>
public sealed class HospitalScenery(AreaMapController map) : SiteScenery(map, SiteLayout.Hospital)
{
    protected override void AddSurroundings()
    {
        AddWoods();
        AddHedge();
        AddStreetMarkings();
        var lamp = StillShape.Build(Art.OutdoorModels.Lamp);
        for (var y = -13; y < Map.mapConfig.MapSize.y + 14; y += 8) AddModel(lamp, 14, y);
        Object.Add(new ParticlesController(ParticleEffects.Petals,
            [.. SitePlaces.Read<float[][]>("orbsSpawnSpots").Select(static coordinates => new Vector3(coordinates[0], coordinates[1], coordinates[2]))]));
    }

    // The layout of the woods is fixed. They are dense along the edges, with single trees between the buildings and undergrowth among the trees.
    void AddWoods()
    {
        // The woods extend farther beyond this edge of the map, because the epidemic centre is close to it.
        const int South = -10;
        var undergrowth = Undergrowth.Kinds.Select(StillShape.Build).ToArray();
        var size = Map.mapConfig.MapSize;
        for (var x = -5; x < size.x + 5; x++)
            for (var y = South; y < size.y + 5; y++)
            {
                var tileHash = (x * 7919 + y * 104729 + x * y * 31) % 97;
                if (tileHash < 0) tileHash += 97;
                var isEdge = y > 70 || y < 0 || x > 74 || x < 4 || x is >= 24 and <= 34 && y > 57;
                if (tileHash >= (isEdge ? 30 : 17) || !IsFreeGrass(x, y) || x is > 12 and < 24) continue;
                if (tileHash >= (isEdge ? 15 : 3))
                    AddModel(undergrowth[(((x + 5) * 7907 ^ (y + 5) * 3571) & int.MaxValue) / 3 % undergrowth.Length], x + tileHash % 4 * 0.15f - 0.2f,
                        y + tileHash % 3 * 0.2f - 0.2f, tileHash);
                else CreateTree(tileHash % 6, Object).Position = new Vector3(x + tileHash % 5 * 0.12f - 0.24f, 0, y + tileHash % 7 * 0.08f - 0.24f);
            }
    }

    void AddStreetMarkings()
    {
        var kerb = StillShape.Build(Art.OutdoorModels.Kerb);
        var dash = StillShape.Build(Art.OutdoorModels.LaneMarking);
        foreach (var street in Site.ground.Where(patch => patch.kind == GroundKind.Street && patch.ySize > patch.xSize))
            for (var y = street.y; y < street.y + street.ySize; y++)
            {
                if (Site.GetGroundKind(street.x, y) != GroundKind.Street) continue; // a pedestrian crossing
                AddModel(kerb, street.x - 0.5f, y);
                if (Site.GetGroundKind(street.x + street.xSize, y) != GroundKind.Street) AddModel(kerb, street.x + street.xSize - 0.5f, y);
                if (y % 2 == 0) AddModel(dash, street.x + (street.xSize - 1) / 2f, y);
            }
    }

    void AddHedge()
    {
        StillShape[] leaves =
            [StillShape.Build(m => Art.OutdoorModels.Hedge(m, Palette.Pink)), StillShape.Build(m => Art.OutdoorModels.Hedge(m, Palette.White))];
        for (var y = Site.hedge.y; y < Site.hedge.y + Site.hedge.ySize; y++)
            if (Site.GetGroundKind(Site.hedge.x, y) == GroundKind.Grass
                && !Site.fixedObjects.Any(fixedObject => fixedObject.rect.Contains(Site.hedge.x + 1, y) || fixedObject.rect.Contains(Site.hedge.x, y)))
                AddModel(leaves[y & 1], Site.hedge.x + 0.5f, y);
    }
}
