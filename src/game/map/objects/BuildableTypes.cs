namespace Wendmoor.Map;

/// <summary>All types of objects that can be placed on the map, with the templates that are shown during construction.</summary>
public sealed class BuildableTypes
{
    public IReadOnlyList<ShopRoomInfo> DrawerItems { get; init; } = [];

    /// <summary>Types that the game places and the drawer doesn't offer.</summary>
    public IReadOnlyList<BaseRoomInfo> AdditionalObjects { get; init; } = [];

    /// <summary>The construction sites, each with a template for every rotation.</summary>
    public IReadOnlyDictionary<BuildDummyType, ObjectTemplate[]> BuildDummies { get; init; } = new Dictionary<BuildDummyType, ObjectTemplate[]>();
    public IReadOnlyDictionary<BuildDummyType, ObjectTemplate[]> BuildEndedDummies { get; init; } = new Dictionary<BuildDummyType, ObjectTemplate[]>();

    // A path blocker lets only certain types of path through, a build blocker prevents only building, and an area blocker prevents both building
    // and walking.
    public ObjectTemplate AreaBlocker { get; init; } = Blocker("areaBlocker", passable: false);
    public ObjectTemplate BuildBlocker { get; init; } = Blocker("buildBlocker", passable: true);
    public ObjectTemplate PathBlocker { get; init; } = Blocker("pathBlocker", passable: true);

    static ObjectTemplate Blocker(string name, bool passable) => new(name, new IsoObjectPrefabData { tilesData = [new(passable)] });

    /// <summary>Reads all types of the game, and gives each one its footprint and its appearance.</summary>
    public static BuildableTypes Read()
    {
        var grounds = Footprints.Read();
        var drawer = GameData.Current.Shop;
        var site = SiteObjects.Read();
        var byTag = grounds.tags.ToDictionary(type => type.Tag);
        foreach (var info in drawer.DrawerItems)
        {
            var type = info.footprintClass is { } ground ? new Footprints.TypeEntry(info.Tag, ground, info.walls) : byTag.GetValueOrDefault(info.Tag)
                ?? throw new InvalidDataException($"content/map/footprints.json, tags: \"{info.Tag}\" is missing.");
            info.Prefabs = grounds.Templates(type, info.Area);
        }
        var sites = grounds.classes.Where(ground => ground.dummyType is not (BuildDummyType.NoDummy or BuildDummyType.Decoration or BuildDummyType.Can))
            .ToArray();
        return new BuildableTypes
        {
            DrawerItems = drawer.DrawerItems,
            AdditionalObjects = [.. grounds.tags.Where(type => drawer.Find(type.Tag) is null).Select(type =>
            {
                var info = AllFeatures.FindOtherObjectType(type.Tag) ?? site.Of(type.Tag) ?? CoverInfo.Of(type.Tag, grounds.ClassOf(type.@class).area!.Value)
                    ?? new BaseRoomInfo { Tag = type.Tag, Area = grounds.ClassOf(type.@class).area!.Value };
                info.Prefabs = grounds.Templates(type, HospitalArea.Ignore);
                return info;
            })],
            BuildDummies = sites.ToDictionary(ground => ground.dummyType, ground =>
                Footprints.Templates($"{ground.name} site", ground, HospitalArea.Ignore, null,
                    side => made => DefaultModels.Site(made, ground, side), isDummy: true)),
            BuildEndedDummies = sites.ToDictionary(ground => ground.dummyType, ground =>
                Footprints.Templates($"{ground.name} wrapped", ground, HospitalArea.Ignore, null,
                    side => made => DefaultModels.Wrapped(made, ground, side), isDummy: true)),
        };
    }
}
