namespace Wendmoor.Clinics;

/// <summary>The reception's ground: <c>reception</c> in content/map/places.json. Places count from <see cref="position"/>.</summary>
/// <param name="entranceSpot">Where the queue bends towards the door.</param>
/// <param name="spots">Before the desk; higher levels use more of them.</param>
/// <param name="unlockNumbers">Claimed achievements with which each level rises to the next.</param>
public sealed record ReceptionPlaces(Vector2i position, Vector2i entranceSpot, Vector2i chairPos, Vector2i[] spots, int[] unlockNumbers,
    ReceptionPlaces.Chairs[] chairs)
{
    /// <param name="spotsData">Each with the way from its tile, to which somebody steps up, onto the chair.</param>
    public sealed record Chairs(int level, int tilesX, int tilesY, Footprints.Spot[] spotsData)
    {
        /// <summary>Made once: the engine never forgets one.</summary>
        internal ObjectTemplate? Template { get; set; }

        public IsoObjectPrefabData Ground() => new()
        {
            tilesX = tilesX,
            tilesY = tilesY,
            tilesData = new IsoObjectPrefabData.TileData[tilesX * tilesY],
            spotsData = [.. spotsData.Select(static spot => new IsoObjectPrefabData.SpotData(spot.x, spot.y, spot.id, spot.direction))],
        };
    }

    static readonly PerRun<ReceptionPlaces> read = new(() => SitePlaces.Of<ReceptionPlaces>("reception"));
    public static ReceptionPlaces Read() => read.Value;
}
