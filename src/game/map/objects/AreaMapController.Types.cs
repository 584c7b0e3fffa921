namespace Wendmoor.Map;

// Which types there are, and by which engine ids they stand on the level.
public abstract partial class AreaMapController
{
    readonly Dictionary<string, Rotations> dRotatoinsIDs = [], dAdditionalRotationsIDs = [];
    readonly Dictionary<BuildDummyType, int[]> dummyTypesIDs = [], endedDummysIDs = [];

    public required BuildableTypes Types { get; init; }

    /// <summary>What the build drawer offers; a type's place in the list is its saved number.</summary>
    public List<Rotations> rotationsIDs { get; } = [];
    public List<Rotations> additionalRotationsIDs { get; } = [];
    public int areaBlockerId { get; private set; }

    void RegisterTypes()
    {
        int[] Register(IReadOnlyList<ObjectTemplate> turns) => [.. turns.Select(engineController.AddObjectToEngine)];
        foreach (var (kind, turns) in Types.BuildDummies) dummyTypesIDs[kind] = Register(turns);
        foreach (var (kind, turns) in Types.BuildEndedDummies) endedDummysIDs[kind] = Register(turns);
        Add(Types.DrawerItems, rotationsIDs, dRotatoinsIDs);
        areaBlockerId = engineController.AddObjectToEngine(Types.AreaBlocker);
        buildBlockerId = engineController.AddObjectToEngine(Types.BuildBlocker);
        pathBlockerId = engineController.AddObjectToEngine(Types.PathBlocker);
        Add(Types.AdditionalObjects, additionalRotationsIDs, dAdditionalRotationsIDs);

        void Add(IEnumerable<BaseRoomInfo> infos, List<Rotations> list, Dictionary<string, Rotations> byTag)
        {
            foreach (var info in infos)
            {
                var type = new Rotations(Register(info.Prefabs), info);
                list.Add(type);
                if (!byTag.TryAdd(info.Tag, type)) Log.Error($"Two buildable types are called \"{info.Tag}\"; the first one counts");
            }
        }
    }

    public Rotations? GetPrefabInfo(string tag) => dRotatoinsIDs.GetValueOrDefault(tag) ?? dAdditionalRotationsIDs.GetValueOrDefault(tag);

    /// <summary>Whether it has a construction site and a wrapping; other types stand at once.</summary>
    public bool IsBuiltOnSite(Rotations info) => dummyTypesIDs.ContainsKey(info.infos.dummyType);

    /// <summary>The type of which one template has this name.</summary>
    public Rotations? GetPrefabInfoWithName(string name) =>
        rotationsIDs.Concat(additionalRotationsIDs).FirstOrDefault(type => type.infos.Prefabs.Any(template => template.Name == name));

    /// <summary>What shows a type in a rotation and state: itself, its construction site or its wrapping.</summary>
    public int GetObjID(Rotations info, Rotation rotation, RotatableObject.State state) => state switch
    {
        RotatableObject.State.building => dummyTypesIDs[info.infos.dummyType][(int)rotation],
        RotatableObject.State.waitingForUser => endedDummysIDs[info.infos.dummyType][(int)rotation],
        _ => info[rotation],
    };
}
