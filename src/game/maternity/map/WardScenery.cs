using Wendmoor.Art;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Maternity;

/// <summary>The scenery of the maternity ward, such as its white fence, the garden and the furniture in the hall.</summary>
sealed class WardScenery(MaternityAreasMapController map) : SiteScenery(map, map.Site)
{
    /// <summary>Creates one of the ward's trees or bushes.</summary>
    public static new SceneObject CreateTree(int kind, SceneObject? parent)
    {
        var tree = new SceneObject("tree", parent);
        tree.Add(new StillModel(MaternityGarden.GetPlant(kind)));
        return tree;
    }

    protected override void AddSurroundings()
    {
        AddFence();
        AddPlants();
        new SceneObject("Hall", Object).Add(new HallFurniture(map));
    }

    void AddFence()
    {
        var fence = StillShape.Build(MaternityGarden.Fence);
        for (var x = Site.hedge.x; x < Site.hedge.x + Site.hedge.xSize; x++)
            if (Site.GetGroundKind(x, Site.hedge.y) == GroundKind.Grass) AddModel(fence, x, Site.hedge.y);
        foreach (var patch in Site.ground.Where(static patch => patch is { kind: GroundKind.Lane, x: 52 }))
            AddModel(StillShape.Build(MaternityGarden.Gate), patch.x + 0.5f, Site.hedge.y);
    }

    // The layout of the garden is fixed. Only low plants are added in front of the building, so that they don't hide any rooms.
    void AddPlants()
    {
        var daisies = Enumerable.Range(0, 5).Select(static number => StillShape.Build(m => MaternityGarden.Daisies(m, number))).ToArray();
        var size = Map.mapConfig.MapSize;
        for (var x = -4; x < size.x + 8; x++)
            for (var y = -4; y < size.y + 6; y++)
            {
                var number = ((x + 7) * 7919 ^ (y + 11) * 104729) % 89;
                if (number > 15 || !IsFreeGrass(x, y) || Site.furniture.Any(piece => MathF.Abs(piece.x - x) < 1.3f && MathF.Abs(piece.y - y) < 1.3f)) continue;
                var isInFrontOfBuilding = x is > 36 and < 80 && y is > 30 and < 70;
                if (number < 4 && !isInFrontOfBuilding) CreateTree(number, Object).Position = new(x, 0, y);
                else if (number == 4) CreateTree(kind: 6, Object).Position = new(x, 0, y);
                else AddModel(daisies[number % 5], x + number % 3 * 0.2f - 0.2f, y + number % 4 * 0.15f - 0.2f, number);
            }
    }
}
