namespace Wendmoor.Clinics;

/// <summary>The layout of the reception, from <c>reception</c> in content/map/places.json. The places are relative to <see cref="position"/>.</summary>
/// <param name="entranceSpot">The tile at the door, near which the queue bends.</param>
/// <param name="spots">The places in front of the desk. The level determines how many of them are used.</param>
/// <param name="unlockNumbers">For each level, how many claimed achievement stages the next one requires; -1 for level 0, which ends with a tap.</param>
public sealed record ReceptionLayout(Vector2i position, Vector2i entranceSpot, Vector2i chairPos, Vector2i[] spots, int[] unlockNumbers,
    ReceptionLayout.ChairGroup[] chairs)
{
    /// <param name="spotsData">The tiles from which patients sit down, relative to <c>chairPos</c>, and the offset from each to its chair.</param>
    public sealed record ChairGroup(int level, int tilesX, int tilesY, Footprints.Spot[] spotsData)
    {
        /// <summary>The map's template for these chairs. It is created only once, because the engine never removes a template.</summary>
        internal ObjectTemplate? Template { get; set; }

        public IsoObjectPrefabData CreateFootprint() => new()
        {
            tilesX = tilesX,
            tilesY = tilesY,
            tilesData = new IsoObjectPrefabData.TileData[tilesX * tilesY],
            spotsData = [.. spotsData.Select(static spot => new IsoObjectPrefabData.SpotData(spot.x, spot.y, spot.id, spot.direction))],
        };
    }

    static readonly PerRun<ReceptionLayout> cachedLayout = new(() => SitePlaces.Read<ReceptionLayout>("reception"));
    public static ReceptionLayout Read() => cachedLayout.Value;
}
