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

    // All three prevent building. A build blocker lets everybody walk across it, a path blocker only people with certain path types, and an area
    // blocker nobody.
    public ObjectTemplate AreaBlocker { get; init; } = CreateBlocker("areaBlocker", passable: false);
    public ObjectTemplate BuildBlocker { get; init; } = CreateBlocker("buildBlocker", passable: true);
    public ObjectTemplate PathBlocker { get; init; } = CreateBlocker("pathBlocker", passable: true);

    static ObjectTemplate CreateBlocker(string name, bool passable) => new(name, new IsoObjectPrefabData { tilesData = [new(passable)] });

    /// <summary>Reads all types of objects that can be placed on the map, and gives each type its footprint and its appearance.</summary>
    public static BuildableTypes Read()
    {
        var footprints = Footprints.Read();
        var objectInfos = GameData.Current.ObjectInfos;
        var clearableScenery = ClearableScenery.Read();
        var byTag = footprints.tags.ToDictionary(type => type.Tag);
        foreach (var info in objectInfos.DrawerItems)
        {
            var type = info.footprintClass is { } footprintClass ? new Footprints.TypeEntry(info.Tag, footprintClass, info.walls)
                : byTag.GetValueOrDefault(info.Tag)
                ?? throw new InvalidDataException($"content/map/footprints.json, tags: \"{info.Tag}\" is missing.");
            info.Prefabs = footprints.CreateTemplates(type, info.Area);
        }
        var constructionSites =
            footprints.classes.Where(footprintClass =>
            footprintClass.dummyType is not (BuildDummyType.NoDummy or BuildDummyType.Decoration or BuildDummyType.Can))
            .ToArray();
        return new BuildableTypes
        {
            DrawerItems = objectInfos.DrawerItems,
            AdditionalObjects = [.. footprints.tags.Where(type => objectInfos.Find(type.Tag) is null).Select(type =>
            {
                var info = AllFeatures.FindObjectTypeOutsideDrawer(type.Tag) ?? clearableScenery.FindByTag(type.Tag)
                    ?? CoverInfo.TryCreate(type.Tag, footprints.GetClass(type.@class).area!.Value)
                    ?? new BaseRoomInfo { Tag = type.Tag, Area = footprints.GetClass(type.@class).area!.Value };
                info.Prefabs = footprints.CreateTemplates(type, HospitalArea.Ignore);
                return info;
            })],
            BuildDummies = constructionSites.ToDictionary(footprintClass => footprintClass.dummyType, footprintClass =>
                Footprints.CreateTemplates($"{footprintClass.name} site", footprintClass, HospitalArea.Ignore, wallType: null,
                    rotation => sceneObject => DefaultModels.AddConstructionSite(sceneObject, footprintClass, rotation), isDummy: true)),
            BuildEndedDummies = constructionSites.ToDictionary(footprintClass => footprintClass.dummyType, footprintClass =>
                Footprints.CreateTemplates($"{footprintClass.name} wrapped", footprintClass, HospitalArea.Ignore, wallType: null,
                    rotation => sceneObject => DefaultModels.AddWrappedBox(sceneObject, footprintClass, rotation), isDummy: true)),
        };
    }
}
