using System.Numerics;

namespace Wendmoor.Tests;

public class MapLevelTests : IDisposable
{
    sealed class TestMap : PFMapController
    {
        public readonly List<Toast> Refusals = [];
        public override void ReportRefusal(Toast reason) => Refusals.Add(reason);

        public void SetBlockers(EngineController engine, ObjectTemplate pathBlocker, ObjectTemplate buildBlocker)
        {
            pathBlockerId = engine.AddObjectToEngine(pathBlocker);
            buildBlockerId = engine.AddObjectToEngine(buildBlocker);
        }
    }

    readonly Engine engine = new();
    readonly EngineController root;
    readonly TestMap map;
    readonly PFLevelController level;

    public MapLevelTests()
    {
        root = new SceneObject("root").Add<EngineController>();
        map = new SceneObject("map", root.Object).Add<TestMap>();
        root.InitialiseCameraAndMap();
        map.SetBlockers(root, CreateTemplate("path", new() { tilesData = [new(isPassable: true)] }), CreateTemplate("build", new() { tilesData = [new(isPassable: true)] }));
        var data = new IsoLevelData(20, 20);
        foreach (var (x, y) in from x in Enumerable.Range(0, 20) from y in Enumerable.Range(0, 20) select (x, y))
            data.tileData[x, y] = new IsoTileData(x, y) { isInterior = true };
        var mapData = new IsoMapData { levelData = [data] };
        mapData.PackData<PFMapController.PFMapAdditionalData>().elevatorEntry = new(12, 12);
        map.CreateMap(mapData);
        map.Load();
        level = map.GetLevel<PFLevelController>(0)!;
    }

    public void Dispose() => engine.Dispose();

    static ObjectTemplate CreateTemplate(string name, IsoObjectPrefabData data) => new(name, data);

    IsoObject? PlaceObject(IsoObjectPrefabData data, int x, int y) => level.AddObject(new IsoObjectData(root.AddObjectToEngine(CreateTemplate("thing", data)), x, y), pathTypes: null);

    static IsoObjectPrefabData CreateSquareData(MutalType freeSide = MutalType.None, HospitalArea area = HospitalArea.Laboratory) =>
        new() { tilesX = 2, tilesY = 2, mutalTiles = freeSide, area = area };

    [Theory]
    [InlineData(0, 0, true)]
    [InlineData(16, 5, true)]
    [InlineData(17, 5, false)]  // the last two columns must stay free
    [InlineData(-1, 5, false)]
    public void Objects_stay_within_the_level(int x, int y, bool fits) => Assert.Equal(fits, PlaceObject(CreateSquareData(), x, y) is not null);

    [Fact]
    public void Objects_cannot_be_placed_on_others_or_on_tiles_that_must_stay_free()
    {
        Assert.NotNull(PlaceObject(CreateSquareData(MutalType.North), 5, 5));
        Assert.Null(PlaceObject(CreateSquareData(), 6, 6));
        Assert.Null(PlaceObject(CreateSquareData(), 7, 5));
        Assert.Null(PlaceObject(CreateSquareData(MutalType.North), 3, 5));
        Assert.Equal([Toast.BlocksTheWay, Toast.BlocksTheWay, Toast.BlocksTheWay], map.Refusals);
        Assert.NotNull(PlaceObject(CreateSquareData(), 8, 5));
        Assert.False(level.CanAddObject(6, 6, 2, 2, CreateSquareData(), isExistedBefore: false, isTemporary: true, id: -1));
        Assert.Equal(3, map.Refusals.Count);
    }

    [Fact]
    public void A_removed_object_leaves_its_ground_and_spots_free()
    {
        var placedObject =
            PlaceObject(new() { tilesX = 3, tilesY = 2, area = HospitalArea.Laboratory, spotsData = [new(x: 1, y: 2, id: 4, Vector2.UnitY)] }, 10, 4)!;
        Assert.Same(placedObject, level.GetObject(12, 5));
        Assert.False(level.IsPassable(12, 5));
        Assert.False(level.IsFree(11, 6));
        level.RemoveObject(placedObject);
        Assert.Null(level.GetObject(12, 5));
        Assert.True(level.IsPassable(12, 5) && level.IsFree(11, 6));
        Assert.Throws<IsoException>(() => placedObject.LightDestroy());
    }

    [Fact]
    public void A_queue_moves_up_when_the_first_leaves()
    {
        var spot = PlaceObject(new() { area = HospitalArea.Laboratory, spotsData = [new(x: 1, y: 0, id: 1, -Vector2.UnitX)] }, 5, 5)!.GetSpot(0);
        BasePersonController CreatePerson()
        {
            var person = new SceneObject("person", level.Object).Add<BasePersonController>();
            person.CreatePerson(new IsoPersonData { x = 10, y = 5 });
            return person;
        }
        var people = new[] { CreatePerson(), CreatePerson(), CreatePerson() };
        foreach (var person in people) person.GoTo(spot.AddPerson(person)!.Value);
        for (var i = 0; i < 300; i++) engine.Step();
        Assert.Equal((6, 5), (people[0].X, people[0].Y));
        var secondSpot = spot.GetSpotData(people[1]);
        Assert.Equal((secondSpot.X, secondSpot.Y), (people[1].X, people[1].Y));
        spot.RemovePerson(people[0]);
        for (var i = 0; i < 120; i++) engine.Step();
        Assert.True(spot.IsFirst(people[1]));
        Assert.Equal((6, 5), (people[1].X, people[1].Y));
        Assert.Throws<IsoException>(() => spot.RemovePerson(people[0]));
    }

    [Fact]
    public void Staff_find_the_paths_between_the_waypoints_of_their_room()
    {
        var room = new IsoObjectPrefabData
        {
            tilesX = 3, tilesY = 2, tilesData = [new(isPassable: true), new(isPassable: true), new(isPassable: true),
            new(isPassable: false), new(isPassable: true), new(isPassable: false)]
        };
        var paths = PathCounter.FindPaths(room, [new(0, 1), new(2, 0), new(2, 1)]);
        Assert.Equal([], paths[0]!);
        Assert.Equal([new(0, 0), new(1, 0), new(2, 0)], paths[1]!);
        Assert.Null(paths[2]);
    }

    [Fact]
    public void Walls_of_rooms_appear_once_the_lands_own_walls_are_removed()
    {
        var walls = new WallGrid(6, 6);
        static Wall CreateWall(Priorities priority, Wallz kind = Wallz.wall) => new(priority, WallType.BrickWalls, new WallPiece(kind));
        walls.AddWall(2, 2, Rotation.East, CreateWall(Priorities.OuterStaticWalls));
        walls.AddWall(2, 2, Rotation.East, CreateWall(Priorities.OuterWalls, Wallz.door));
        Assert.False(walls.CheckWall(2, 1, Rotation.West, countDoors: true));
        Assert.Throws<IsoException>(() => walls.AddWall(2, 2, Rotation.East, CreateWall(Priorities.InnerWals)));
        walls.DeleteStaticWall(2, 1, Rotation.West);
        Assert.True(walls.CheckWall(2, 2, Rotation.East, countDoors: true));
        Assert.False(walls.CheckWall(2, 2, Rotation.East, countDoors: false));
        walls.DeleteWall(2, 2, Rotation.East, Priorities.OuterWalls);
        Assert.True(walls.CheckWall(2, 2, Rotation.East, countDoors: false));
    }

    [Theory]
    [InlineData("", CornerType.none)]
    [InlineData("N n", CornerType.none)]
    [InlineData("N W", CornerType.cornerTop)]
    [InlineData("N w", CornerType.cornerLeft)]
    [InlineData("W n", CornerType.cornerRight)]
    [InlineData("w n", CornerType.cornerBotton)]
    [InlineData("N n W", CornerType.tripleNoNorth)]
    [InlineData("N n W w", CornerType.quadruple)]
    public void Corners_depend_on_the_walls_that_meet_there(string meetingWalls, CornerType expected)
    {
        var walls = new WallGrid(6, 6);
        var wall = new Wall(Priorities.InnerWals, WallType.Bedroom, piece: default);
        if (meetingWalls.Contains('N')) walls.AddWall(2, 2, Rotation.North, wall);
        if (meetingWalls.Contains('n')) walls.AddWall(2, 3, Rotation.North, wall);
        if (meetingWalls.Contains('W')) walls.AddWall(2, 2, Rotation.West, wall);
        if (meetingWalls.Contains('w')) walls.AddWall(3, 2, Rotation.West, wall);
        Assert.Equal(expected, walls.GetCornerType(2, 2));
    }

    [Fact]
    public void Nobody_walks_through_walls_or_round_their_corners()
    {
        using var hospital = new TestHospital();
        var tile = new Vector2i(30, 34);
        Vector2i[] GetNeighbours() => [.. hospital.Ground.GetNeighbours(tile, PathType.Default).Select(neighbour => neighbour - tile)];
        Assert.Equal([new(1, 0), new(-1, 0), new(0, 1), new(0, -1), new(1, 1), new(1, -1), new(-1, 1), new(-1, -1)], GetNeighbours());
        hospital.Ground.walls.AddWall(30, 34, Rotation.North, new Wall(Priorities.InnerWals, WallType.Bedroom, piece: default));
        Assert.Equal([new(-1, 0), new(0, 1), new(0, -1), new(-1, 1), new(-1, -1)], GetNeighbours());
        hospital.Ground.walls.AddWall(31, 35, Rotation.South, new Wall(Priorities.InnerWals, WallType.Bedroom, piece: default));
        hospital.Ground.walls.DeleteWall(30, 34, Rotation.North, Priorities.InnerWals);
        Assert.DoesNotContain(new Vector2i(1, 1), GetNeighbours());
    }

    [Fact]
    public void Positions_are_written_as_text_and_parsed_strictly()
    {
        Assert.Equal("(-12,5)", new Vector2i(-12, 5).ToString());
        Assert.Equal(new Vector2i(3, 17), Vector2i.Parse("(3,17,9)"));
        foreach (var invalidText in (string[])["(3, 17)", "(3)", "", "(", "(a,b)"]) Assert.False(Vector2i.TryParse(invalidText, out _), invalidText);
        Assert.True(new Rectangle(0, 0, 2, 2).Contains(new Rectangle(1, 1, 5, 5)));
        Assert.False(new Rectangle(0, 0, 2, 2).Contains(new Rectangle(2, 0, 1, 1)));
    }
}
