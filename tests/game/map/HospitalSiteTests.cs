namespace Wendmoor.Tests;

public class HospitalSiteTests
{
    static readonly Vector2i streetTile = new(20, 40);
    static readonly PathType[] exitKinds = [PathType.GoEmergencyPath, PathType.GoPatioPath, PathType.GoHomePath];

    static readonly SampleHospital.SampleObject[] newPlayerObjects =
    [
        new("PanCollector", 56, 54, Rotation.West), new("EliStore", 62, 54, Rotation.South), new("EliTank", 62, 50, Rotation.South),
        new("ProbTabCover", 58, 52, Rotation.North), new("2xBedsRoom", 35, 29, Rotation.South), new("pond", 47, 40, Rotation.North),
    ];

    static void AssertEverySpotIsReachable(TestHospital hospital)
    {
        foreach (var placedObject in hospital.Map.AllObjects.Select(placedObject => placedObject.isoObj!))
            for (var i = 0; i < placedObject.SpotsCount; i++)
            {
                var spot = placedObject.GetSpot(i);
                // An ID of 1 means a chair for waiting patients, which is in the corridor, one tile outside the room.
                var tile = spot.ID == 1 ? spot.Tile + placedObject.prefabData.rotation.ToTileOffset() : spot.Tile;
                foreach (var kind in (PathType[])[PathType.GoHealingPath, PathType.Default])
                    Assert.True(hospital.HasPath(streetTile, tile, kind), $"{placedObject.GameObject.Name}: nobody reaches spot {spot.ID} at {tile} by {kind}");
                if (spot.ID == 0)
                    foreach (var kind in exitKinds)
                        Assert.True(hospital.HasPath(tile, SiteLayout.Hospital.exits[kind], kind),
                            $"{placedObject.GameObject.Name}: {kind} cannot be reached from its door at {tile}");
            }
    }

    [Fact]
    public void A_new_hospital_has_room_for_what_comes_first()
    {
        using var hospital = new TestHospital();
        SampleHospital.PlaceObjects(newPlayerObjects);
        SampleHospital.PlaceObjects(SampleHospital.ReadLateGame().newHospitalRooms);
        Assert.Equal(12, hospital.Map.GetAreas().Values.Sum(area => area.rotatableObjects.Count(placedObject => !placedObject.IsDummy)));
        AssertEverySpotIsReachable(hospital);
    }

    [Fact]
    public void The_stripes_of_a_crossing_lie_across_the_street()
    {
        using var hospital = new TestHospital();
        var ground = Engine.Current.World.Ground;
        var crossing = SiteLayout.Hospital.ground.First(static patch => patch.kind == GroundKind.Crossing).rect;
        var kerb = ground[crossing.x, crossing.y];
        Assert.Equal((kerb, false), (ground[crossing.x + 1, crossing.y], kerb == ground[crossing.x, crossing.y + 1]));
    }

    [Fact]
    public void Neighbouring_plots_for_sale_have_different_colours()
    {
        using (var hospital = new TestHospital()) AssertPlotsDiffer(hospital.Map);
        using (var ward = new TestMaternityWard(new Save { Level = 25 })) AssertPlotsDiffer(ward.Map);

        static void AssertPlotsDiffer(AreaMapController map)
        {
            var ground = Engine.Current.World.Ground;
            var plots = map.GetAreas().Values.SelectMany(area => area.areasToBuy).ToArray();
            var borders = 0;
            foreach (var plot in plots)
                foreach (var tile in plot.GetRectangles()[0].rect.Tiles)
                    foreach (var next in (Vector2i[])[tile + new Vector2i(1, 0), tile + new Vector2i(0, 1)])
                    {
                        if (plot.ContainsPoint(next) || !plots.Any(other => other.ContainsPoint(next))) continue;
                        borders++;
                        Assert.True(ground[tile.x, tile.y] != ground[next.x, next.y], $"the plots at {tile} and {next} look the same");
                    }
            Assert.NotEqual(0, borders);
        }
    }

    [Fact]
    public void A_late_hospital_holds_every_type_and_people_get_around_in_it()
    {
        using var hospital = new TestHospital();
        SampleHospital.ReadLateGame().BuildHospital(hospital.Map);
        Assert.DoesNotContain(hospital.Map.AllObjects, placedObject => placedObject.IsDummy);
        AssertEverySpotIsReachable(hospital);
    }

    [Fact]
    public void Each_piece_of_land_borders_the_land_before_it_and_everything_stays_in_reach()
    {
        using var hospital = new TestHospital();
        foreach (var (kind, name) in ((HospitalArea, string)[])[(HospitalArea.Clinic, "HospitalClinic"), (HospitalArea.Laboratory, "Laboratory")])
        {
            var area = hospital.Map.GetArea(kind)!;
            var firstLand = area.avaiableAreas[0].rect;
            foreach (var id in SiteLayout.Hospital.expansionOrder[name])
            {
                var land = area.GetAreaToBuy(id)!;
                Assert.True(land.CanBuy(), $"{name} {id} does not border owned land when it is for sale");
                hospital.Map.GrantLand(kind, [id]);
                var rect = land.GetRectangles()[0].rect;
                Assert.True(hospital.HasPath(new(firstLand.x + 2, firstLand.y + 2), new(rect.x + 1, rect.y + 1), PathType.Default), $"{name} {id} can't be entered");
            }
            Assert.Empty(area.areasToBuy);
        }
    }

    [Theory]
    [InlineData(PathType.GoPatioPath, 43, 42)]
    [InlineData(PathType.GoEmergencyPath, 23, 31)]
    [InlineData(PathType.GoHomePath, 22, 42)]
    public void Each_exit_is_reached_from_the_clinic(PathType kind, int x, int y)
    {
        using var hospital = new TestHospital();
        Assert.Equal(new Vector2i(x, y), SiteLayout.Hospital.exits[kind]);
        Assert.True(hospital.HasPath(new(33, 30), new(x, y), kind));
    }

    [Fact]
    public void Ambulance_patients_use_their_own_door()
    {
        using var hospital = new TestHospital();
        var path = hospital.Ground.GetPath(new(20, 30), new(33, 36), PathType.GoEmergencyPath, isPathForPatient: true)!.path;
        Assert.Contains(path, tile => tile is { x: 23 } and ({ y: 30 } or { y: 31 }));
        Assert.DoesNotContain(path, tile => tile is { x: 23 } and ({ y: 42 } or { y: 43 }));
    }

    [Fact]
    public void Types_that_share_a_construction_site_have_the_same_size()
    {
        using var engine = new Engine();
        var types = BuildableTypes.Read();
        foreach (var info in types.DrawerItems.Where(info => types.BuildDummies.ContainsKey(info.dummyType)))
            for (var turn = 0; turn < 4; turn++)
            {
                var finishedRoom = info.Prefabs[turn].prefabData;
                var constructionSite = types.BuildDummies[info.dummyType][turn].prefabData;
                Assert.True((finishedRoom.tilesX, finishedRoom.tilesY, finishedRoom.mutalTiles) == (constructionSite.tilesX, constructionSite.tilesY,
                    constructionSite.mutalTiles),
                    $"{info.Tag} covers other tiles while it is being built");
            }
    }

    [Fact]
    public void Four_turns_bring_every_type_back_to_its_tile()
    {
        using var engine = new Engine();
        foreach (var info in BuildableTypes.Read().DrawerItems.Where(info => info.Prefabs.Length > 0))
        {
            var rotationPoints = info.Prefabs.Select(template => template.prefabData.rotationPoint).ToArray();
            var (x, y) = (0, 0);
            for (var i = 0; i < 4; i++)
            {
                x = (int)(rotationPoints[i].X - rotationPoints[(i + 1) % 4].X + x);
                y = (int)(rotationPoints[i].Y - rotationPoints[(i + 1) % 4].Y + y);
            }
            Assert.True((x, y) == (0, 0), $"{info.Tag} drifts when it is turned");
        }
    }
}
