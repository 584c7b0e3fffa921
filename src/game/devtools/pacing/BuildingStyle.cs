namespace Wendmoor.DevTools.Pacing;

/// <summary>How a simulated player builds. By default, everything is built at the first place where it fits.</summary>
public sealed record BuildingStyle
{
    sealed class Holder { public BuildingStyle BuildingStyle = new(); }

    static readonly PerRun<Holder> current = new(static () => new());

    public static BuildingStyle Current { get => current.Value.BuildingStyle; set => current.Value.BuildingStyle = value; }

    /// <summary>The directions in which the doors of rooms face, used in turn.</summary>
    public Rotation[] facing { get; init; } = [Rotation.East];

    /// <summary>Whether to fill the land from the highest coordinate on this axis to the lowest.</summary>
    public bool fromFarX { get; init; }

    /// <inheritdoc cref="fromFarX"/>
    public bool fromFarY { get; init; }

    /// <summary>Whether to fill the land row by row instead of column by column.</summary>
    public bool inRows { get; init; }

    /// <summary>The tags of paints for the clinic's floor. The last one that the player's level allows is used.</summary>
    public string[] clinic { get; init; } = [];

    /// <summary>The tags of paints for the laboratory's floor. The last one that the player's level allows is used.</summary>
    public string[] laboratory { get; init; } = [];

    public string? sign { get; init; }
    public string? flag { get; init; }

    /// <summary>Favourite decorations, which may be built several times.</summary>
    public string[] loves { get; init; } = [];

    /// <summary>The number of decorations to add at each level. The fractional part is the chance of one more.</summary>
    public float pretty { get; init; }

    /// <summary>Provides the random numbers for decorations and for choosing land. If null, nothing is random.</summary>
    public RandomGenerator? Random { get; init; }

    /// <summary>Whether the hospital is finished, in which case nothing more is built.</summary>
    public bool isFinished { get; init; }

    int builtRoomCount;

    public IEnumerable<Rotation> GetDirections(BaseRoomInfo type)
    {
        var first = type is DecorationInfo && Random is not null
            ? Random.Pick([Rotation.North, Rotation.East, Rotation.South, Rotation.West])
            : facing[builtRoomCount % facing.Length];
        return facing.Prepend(first).Distinct();
    }

    public void CountBuilding(BaseRoomInfo type)
    {
        if (type is not DecorationInfo) builtRoomCount++;
    }

    /// <summary>Returns the places to try for a building, in order.</summary>
    public IEnumerable<Vector2i> GetTilesToTry(IEnumerable<RectWallInfo> land, BaseRoomInfo type)
    {
        if (type is DecorationInfo && Random is not null)
        {
            var tiles = land.SelectMany(static piece => piece.rect.Tiles).ToList();
            Random.Shuffle(tiles);
            return tiles;
        }
        return land.SelectMany(piece => piece.rect.Tiles
            .OrderBy(tile => inRows ? GetOrderAlongY(tile) : GetOrderAlongX(tile)).ThenBy(tile => inRows ? GetOrderAlongX(tile) : GetOrderAlongY(tile)));

        int GetOrderAlongX(Vector2i tile) => fromFarX ? -tile.x : tile.x;
        int GetOrderAlongY(Vector2i tile) => fromFarY ? -tile.y : tile.y;
    }

    /// <summary>
    /// Chooses the next piece of land to buy. If <see cref="Random"/> is set, land near the door is preferred, so that the hospital stays compact.
    /// </summary>
    public IMapArea? ChooseLand(IReadOnlyList<IMapArea> plots) => Random is null ? plots.FirstOrDefault() : plots.MinBy(GetDistanceToDoor);

    float GetDistanceToDoor(IMapArea plot)
    {
        const float RandomDistance = 6;
        var corner = plot.GetRectStartPoint();
        var door = plot.GetExpansionType() == ExpansionType.Lab ? new Vector2i(53, 49) : new Vector2i(28, 38);
        return Math.Abs(corner.X - door.x) + Math.Abs(corner.Z - door.y) + Random!.Between(0, RandomDistance);
    }
}
