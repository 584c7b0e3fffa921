namespace Wendmoor.Map;

// Registers the types of objects that can be placed on the map. Each type has a template for every rotation, and each template has an ID.
public abstract partial class AreaMapController
{
    readonly Dictionary<string, Rotations> dRotatoinsIDs = [], dAdditionalRotationsIDs = [];
    readonly Dictionary<BuildDummyType, int[]> dummyTypesIDs = [], endedDummysIDs = [];

    public required BuildableTypes Types { get; init; }

    /// <summary>
    /// The types that the build drawer offers in the hospital or the maternity ward. Saves store the types that have a badge as indices into this
    /// list.
    /// </summary>
    public List<Rotations> rotationsIDs { get; } = [];
    public List<Rotations> additionalRotationsIDs { get; } = [];
    public int areaBlockerId { get; private set; }

    void RegisterTypes()
    {
        int[] RegisterTemplates(IReadOnlyList<ObjectTemplate> templates) => [.. templates.Select(engineController.AddObjectToEngine)];
        foreach (var (kind, templates) in Types.BuildDummies) dummyTypesIDs[kind] = RegisterTemplates(templates);
        foreach (var (kind, templates) in Types.BuildEndedDummies) endedDummysIDs[kind] = RegisterTemplates(templates);
        AddTypes(Types.DrawerItems, rotationsIDs, dRotatoinsIDs);
        areaBlockerId = engineController.AddObjectToEngine(Types.AreaBlocker);
        buildBlockerId = engineController.AddObjectToEngine(Types.BuildBlocker);
        pathBlockerId = engineController.AddObjectToEngine(Types.PathBlocker);
        AddTypes(Types.AdditionalObjects, additionalRotationsIDs, dAdditionalRotationsIDs);

        void AddTypes(IEnumerable<BaseRoomInfo> infos, List<Rotations> list, Dictionary<string, Rotations> byTag)
        {
            foreach (var info in infos)
            {
                var type = new Rotations(RegisterTemplates(info.Prefabs), info);
                list.Add(type);
                if (!byTag.TryAdd(info.Tag, type)) Log.Error($"Two buildable types are called \"{info.Tag}\"; the first one counts");
            }
        }
    }

    public Rotations? GetPrefabInfo(string tag) => dRotatoinsIDs.GetValueOrDefault(tag) ?? dAdditionalRotationsIDs.GetValueOrDefault(tag);

    /// <summary>Whether objects of this type have a construction site. Others can be used as soon as they are placed.</summary>
    public bool NeedsConstruction(Rotations info) => dummyTypesIDs.ContainsKey(info.infos.dummyType);

    /// <summary>Returns the type that has a template with this name.</summary>
    public Rotations? GetPrefabInfoWithName(string name) =>
        rotationsIDs.Concat(additionalRotationsIDs).FirstOrDefault(type => type.infos.Prefabs.Any(template => template.Name == name));

    /// <summary>
    /// Returns the id of the template for an object in this rotation and state. Construction sites and wrapped objects have templates of their
    /// own.
    /// </summary>
    public int GetObjID(Rotations info, Rotation rotation, RotatableObject.State state) => state switch
    {
        RotatableObject.State.building => dummyTypesIDs[info.infos.dummyType][(int)rotation],
        RotatableObject.State.waitingForUser => endedDummysIDs[info.infos.dummyType][(int)rotation],
        _ => info[rotation],
    };
}
