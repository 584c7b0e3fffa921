namespace Wendmoor.Tests;

public class RandomBuildingTests
{
    const int ActionCount = 4000;

    /// <summary>Simulates a player who buys land and builds, moves, rotates and stores objects at random. None of this may ever block a door.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [Trait("Speed", "Slow")]
    public void Whatever_is_built_people_get_to_every_door(int seed)
    {
        using var hospital = new TestHospital();
        // Some rooms create people when they are finished, which requires these components.
        HospitalPeople.AddTo(hospital.Root.Object);
        GameState.Get().LoadData(new Save { Level = 50, CoinAmount = 1_000_000_000, DiamondAmount = 1_000_000 });
        var map = hospital.Map;
        var random = new RandomGenerator(seed);
        var actionCounts = new Dictionary<string, int>();
        var types = GameData.Current.ObjectInfos.DrawerItems.Where(static info => info is not CanInfo).Select(info => map.GetPrefabInfo(info.Tag)!).ToArray();
        var rooms = types.Where(static type => type.infos is not DecorationInfo).ToArray();
        for (var i = 0; i < ActionCount; i++)
        {
            var choice = random.Below(20);
            var placedObject = GetRandomObject(map, random);
            var name = choice switch
            {
                < 12 => BuildAtRandomPosition(random, random.Pick(random.NextBool(0.5f) ? rooms : types)),
                12 => FinishRandomSite(hospital, random),
                < 18 when placedObject is not null => MoveRandomly(placedObject, random),
                18 when placedObject is { info.infos: DecorationInfo } => StoreObject(placedObject),
                // Doors are only at risk in a crowded clinic, so the player doesn't buy any land in the first half of the test.
                19 when i > ActionCount / 2 => BuyRandomPlot(map, random),
                _ => null,
            };
            if (name is null) continue;
            actionCounts[name] = actionCounts.GetValueOrDefault(name) + 1;
            var doors = hospital.Ground.GetAllDoorObjectOfArea(HospitalArea.Clinic);
            foreach (var door in doors)
                foreach (var kind in (ReadOnlySpan<PathType>)[PathType.GoHomePath, PathType.GoEmergencyPath, PathType.GoPatioPath])
                    if (i % 20 == 0 || door == doors[^1])
                        Assert.True(hospital.HasPath(door, SiteLayout.Hospital.exits[kind], kind), $"Action {i}, {name}: nobody gets from {door} by {kind}");
        }
        Assert.True(actionCounts is { Count: 5 } && actionCounts.Values.Min() >= 10, string.Join(' ', actionCounts));
    }

    static RotatableObject? GetRandomObject(HospitalAreasMapController map, RandomGenerator random) =>
        map.AllObjects.ToArray() is { Length: > 0 } all ? random.Pick(all) : null;

    static string? BuildAtRandomPosition(RandomGenerator random, Rotations type)
    {
        var land = random.NextBool(0.8f) ? new Rectangle(24, 23, 18, 19) : new Rectangle(43, 28, 35, 40);
        var placedObject = RotatableObject.GenerateRotatableObject(land.x + random.Below(land.xSize), land.y + random.Below(land.ySize), type,
            (Rotation)random.Below(4));
        placedObject.Controller.StartDragging(isFromShop: true);
        placedObject.Controller.StopDragging();
        if (!placedObject.IsAlive()) return null;
        Assert.True(placedObject is { Anchored: true, IsDummy: false });
        return "built";
    }

    /// <summary>Finishes a random building site, and checks that the finished object stays where it was placed.</summary>
    static string? FinishRandomSite(TestHospital hospital, RandomGenerator random)
    {
        var sites = hospital.Map.AllObjects.Where(static placedObject => placedObject.state == RotatableObject.State.building).ToArray();
        if (sites.Length == 0) return null;
        var placedObject = random.Pick(sites);
        var placement = (placedObject.position, placedObject.actualRotation);
        placedObject.EmulateTime(new HospitalTimePassedObject(hospitalSaveTime: 0, maternitySaveTime: 1_000_000));
        placedObject.IsoUpdate();
        placedObject.OnClickWaitForUser();
        hospital.PlaySeconds(0.6f);
        Assert.Equal((RotatableObject.State.working, false, placement),
            (placedObject.state, placedObject.IsDummy, (placedObject.position, placedObject.actualRotation)));
        return "finished";
    }

    static string? MoveRandomly(RotatableObject placedObject, RandomGenerator random)
    {
        placedObject.Controller.StartDragging(isFromShop: false);
        placedObject.MoveTo(placedObject.position.x + random.Between(-8, 9), placedObject.position.y + random.Between(-8, 9));
        if (random.NextBool(0.4f)) placedObject.RotateRight();
        placedObject.Controller.StopDragging();
        Assert.True(placedObject is { Anchored: true, IsDummy: false }, $"{placedObject.Tag} was not placed");
        return "moved";
    }

    static string StoreObject(RotatableObject placedObject)
    {
        placedObject.Controller.StoreItem();
        return "stored";
    }

    static string? BuyRandomPlot(HospitalAreasMapController map, RandomGenerator random)
    {
        var kind = random.NextBool(0.7f) ? HospitalArea.Clinic : HospitalArea.Laboratory;
        if (map.GetArea(kind)!.areasToBuy.Where(static plot => plot.CanBuy()).ToArray() is not { Length: > 0 } plots) return null;
        map.GrantLand(kind, [random.Pick(plots).GetID()]);
        return "expanded";
    }
}
