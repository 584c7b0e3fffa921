namespace Wendmoor.Balance;

/// <summary>All types of objects that the build drawer offers.</summary>
public sealed class DrawerDatabase
{
    sealed record Decorations(DecorationInfo[] decorations, string[] decorationsToDraw);

    sealed record Order(string[] DrawerItems);

    readonly Dictionary<string, ShopRoomInfo> byTag;

    DrawerDatabase(IEnumerable<ShopRoomInfo> types, string[] order, string[] randomRewardTags)
    {
        byTag = types.ToDictionary(type => type.Tag);
        if (order.Except(byTag.Keys).Concat(byTag.Keys.Except(order)).FirstOrDefault() is { } unmatchedTag)
            throw new InvalidDataException($"content/economy/drawer.json, DrawerItems: \"{unmatchedTag}\" is listed without a record, or has one but isn't listed.");
        DrawerItems = [.. order.Select(tag => byTag[tag])];
        RandomRewardDecorations = [.. randomRewardTags.Select(tag => (DecorationInfo)byTag[tag])];
        foreach (var decoration in RandomRewardDecorations) decoration.IsWonInCases = true;
    }

    /// <summary>
    /// All types that the build drawer offers, in the order of content/economy/drawer.json. The save refers to some of them by their index in
    /// this list, so the order must not change.
    /// </summary>
    public IReadOnlyList<ShopRoomInfo> DrawerItems { get; }

    /// <summary>The decorations that can be chosen at random as a reward. The bubble boy's games have their own list.</summary>
    public IReadOnlyList<DecorationInfo> RandomRewardDecorations { get; }

    public ShopRoomInfo? Find(string? tag) => tag is null ? null : byTag.GetValueOrDefault(tag);

    public DecorationInfo? GetDecorationByTag(string tag) => Find(tag) as DecorationInfo;
    public List<ShopRoomInfo> GetDrawerObjectsOfTypes(IReadOnlyCollection<BuildDummyType> types) =>
        [.. from info in DrawerItems from type in types where type == info.dummyType select info];
    public bool CheckIsObjectIsDecoration(string tag, HospitalArea area) => GetDecorationByTag(tag)?.Area == area;
    public HospitalArea CheckObjectArea(string tag) => Find(tag)?.Area ?? HospitalArea.Ignore;
    public string GetObjectNameFromShopInfo(string tag) => Find(tag)?.ShopTitle ?? "";

    /// <summary>Returns the size of an object in tiles, or (0, 0) if there is no such type in this area or no map has been created yet.</summary>
    public Vector2i GetObjectSize(string tag, HospitalArea area, Rotation rotation) =>
        Find(tag) is { Prefabs.Length: 4 } info && info.Area == area && Enum.IsDefined(rotation) && info.Prefabs[(int)rotation].prefabData is var prefabData
            ? new Vector2i(prefabData.tilesX, prefabData.tilesY) : Vector2i.zero;

    public static DrawerDatabase Read()
    {
        var decorations = Content.Read<Decorations>("economy/decorations.json");
        return new DrawerDatabase(
        [
            .. AllFeatures.GetDrawerItems(FeatureList.CreateAll),
            .. decorations.decorations,
        ], Content.Read<Order>("economy/drawer.json").DrawerItems, decorations.decorationsToDraw);
    }
}
