namespace Wendmoor.IsoEngine;

/// <summary>A level that people walk on. It knows which tiles they can enter, finds paths, and keeps track of people as they move.</summary>
public class PFLevelController : BaseIsoLevelController, IWalkable
{
    readonly Stack<PathSearch> searches = [];
    List<IMapPerson>?[] persons = [];

    public PassabilityGrid Passability { get; private set; } = new(3, 3);

    public override void CreateLevel(IsoLevelData levelData)
    {
        Passability = new PassabilityGrid(levelData.tileData.GetLength(0), levelData.tileData.GetLength(1));
        persons = new List<IMapPerson>?[Passability.Width * Passability.Height];
        searches.Clear();
        foreach (var tile in ((PFMapController)Map).ClosedTiles)
            if ((uint)tile.x < (uint)Passability.Width && (uint)tile.y < (uint)Passability.Height) Passability.CloseTile(Passability.IndexOf(tile.x, tile.y));
        base.CreateLevel(levelData);
    }

    // Paths ---------------------------------------------------------------------------------------------------------------

    /// <summary>Returns the path between two tiles; null if there is none. Can be called from any thread.</summary>
    /// <param name="isPathForPatient">Whether the path may cross tiles that <see cref="SetAreaPassable"/> has blocked for a placement check.</param>
    public PathInfo? GetPath(Vector2i from, Vector2i to, PathType pathType, bool isPathForPatient)
    {
        if (!IsPointInBounds(from.x, from.y) || !IsPointInBounds(to.x, to.y))
        {
            Log.Warning($"Error in get path: {from} to {to} leaves the map");
            return null;
        }
        PathSearch? search;
        lock (searches) searches.TryPop(out search);
        search ??= new PathSearch(Passability.Width, Passability.Height);
        var path = search.FindPath(this, from, to, pathType, forPlacementCheck: !isPathForPatient);
        lock (searches) searches.Push(search);
        return path is null ? null : new PathInfo(LevelID, path);
    }

    /// <summary>
    /// Returns whether people can get from one tile to all target tiles. While the game checks whether an object can be placed somewhere, the
    /// tiles that it would cover count as closed.
    /// </summary>
    public bool CanReachAll(Vector2i from, List<Vector2i> targetTiles, PathType kind)
    {
        if (!IsPointInBounds(from.x, from.y)) return false;
        var visited = new bool[Passability.Width * Passability.Height];
        var remaining = new HashSet<int>(targetTiles.Count);
        foreach (var targetTile in targetTiles)
            if (IsPointInBounds(targetTile.x, targetTile.y)) remaining.Add(Passability.IndexOf(targetTile.x, targetTile.y)); else return false;
        var pending = new Stack<int>();
        pending.Push(Passability.IndexOf(from.x, from.y));
        visited[pending.Peek()] = true;
        Span<int> neighbours = stackalloc int[8];
        while (pending.TryPop(out var tile))
        {
            if (remaining.Remove(tile) && remaining.Count == 0) return true;
            var neighbourCount = FindNeighbours(tile / Passability.Height, tile % Passability.Height, kind, neighbours);
            foreach (var next in neighbours[..neighbourCount])
                if (!visited[next] && !Passability.IsClosed(next, forPlacementCheck: true))
                {
                    visited[next] = true;
                    pending.Push(next);
                }
        }
        return remaining.Count == 0;
    }

    public virtual int FindNeighbours(int x, int y, PathType kind, Span<int> neighbours)
    {
        var grid = Passability;
        var count = 0;
        var centre = grid.IndexOf(x, y);
        bool CanEnter(int i, int j, int tile) => IsPointInBounds(i, j) && (kind == PathType.Default ? grid.IsPassable(tile) : grid.CanPass(tile, kind));
        var height = grid.Height;
        bool south = CanEnter(x - 1, y, centre - height), west = CanEnter(x, y + 1, centre + 1),
            north = CanEnter(x + 1, y, centre + height), east = CanEnter(x, y - 1, centre - 1);
        if (south) neighbours[count++] = centre - height;
        if (west) neighbours[count++] = centre + 1;
        if (north) neighbours[count++] = centre + height;
        if (east) neighbours[count++] = centre - 1;
        // People can't cut corners: they can only step diagonally if they could also enter both tiles beside the step. The diagonal tile itself
        // only has to be passable, even if it is reserved for walks with a different purpose.
        if (south && west && grid.IsPassable(centre - height + 1)) neighbours[count++] = centre - height + 1;
        if (west && north && grid.IsPassable(centre + height + 1)) neighbours[count++] = centre + height + 1;
        if (north && east && grid.IsPassable(centre + height - 1)) neighbours[count++] = centre + height - 1;
        if (east && south && grid.IsPassable(centre - height - 1)) neighbours[count++] = centre - height - 1;
        return count;
    }

    /// <summary>
    /// Returns the neighbouring tiles that people can step to on this kind of walk. This may include tiles that <see cref="PassabilityGrid.CloseTile"/> has
    /// closed.
    /// </summary>
    public IEnumerable<Vector2i> GetNeighbours(Vector2i tile, PathType pathType)
    {
        Span<int> neighbours = stackalloc int[8];
        var count = FindNeighbours(tile.x, tile.y, pathType, neighbours);
        var tiles = new Vector2i[count];
        for (var i = 0; i < count; i++) tiles[i] = new Vector2i(neighbours[i] / Passability.Height, neighbours[i] % Passability.Height);
        return tiles;
    }

    public bool CanBePassed(int x, int y, PathType pathType) => IsPointInBounds(x, y) && Passability.CanPass(Passability.IndexOf(x, y), pathType);

    /// <summary>Whether people who are standing on this tile can't step to any other. This can happen if something is built where they stand.</summary>
    public bool IsEnclosed(Vector2i tile, PathType pathType)
    {
        Span<int> neighbours = stackalloc int[8];
        return IsPointInBounds(tile.x, tile.y) && FindNeighbours(tile.x, tile.y, pathType, neighbours) == 0;
    }

    /// <summary>Whether people on this kind of walk can enter and leave the tile, and there is no object on it.</summary>
    public bool CanStandOn(Vector2i tile, PathType pathType) =>
        CanBePassed(tile.x, tile.y, pathType) && GetObject(tile.x, tile.y) is null && !IsEnclosed(tile, pathType);

    public bool IsPassable(int x, int y) => Passability.IsPassable(Passability.IndexOf(x, y));
    public bool IsPassableWithPathType(int x, int y, PathType pathType) => Passability.AllowsPathType(Passability.IndexOf(x, y), pathType);
    public bool IsFree(int x, int y) => Passability.IsFree(Passability.IndexOf(x, y));

    /// <summary>Blocks or frees a rectangle for placement checks only. This doesn't affect people who are walking.</summary>
    public void SetAreaPassable(Vector2i pos, Vector2i scale, bool setPassable) => Passability.SetBlockedForCheck(new Rectangle(pos, scale), !setPassable);

    // Objects -------------------------------------------------------------------------------------------------------------

    protected override void AddObjectData(IsoObjectData objectData, IsoObject isoObject, PathType[]? pathTypes)
    {
        base.AddObjectData(objectData, isoObject, pathTypes);
        for (var x = isoObject.X; x < isoObject.X + isoObject.W; x++)
            for (var y = isoObject.Y; y < isoObject.Y + isoObject.H; y++)
            {
                Passability.SetPassable(Passability.IndexOf(x, y), isoObject.GetTileData(x, y).isPassable);
                if (pathTypes is not null) Passability.RestrictPathTypes(Passability.IndexOf(x, y), pathTypes);
            }
        for (var i = 0; i < isoObject.SpotsCount; i++) AddSpotQueue(isoObject.GetSpot(i).Data);
    }

    protected override void RemoveObjectData(IsoObject isoObject)
    {
        for (var x = isoObject.X; x < isoObject.X + isoObject.W; x++)
            for (var y = isoObject.Y; y < isoObject.Y + isoObject.H; y++) Passability.SetPassable(Passability.IndexOf(x, y), passable: true);
        for (var i = 0; i < isoObject.SpotsCount; i++) RemoveSpotQueue(isoObject.GetSpot(i).Data);
        base.RemoveObjectData(isoObject);
    }

    public void AddSpotQueue(QueueableSpot.SpotData spot) => MarkSpot(spot, isSpot: true);
    public void RemoveSpotQueue(QueueableSpot.SpotData spot) => MarkSpot(spot, isSpot: false);

    void MarkSpot(QueueableSpot.SpotData spot, bool isSpot)
    {
        if (spot.LevelID != LevelID) throw new IsoException("Invalid spot level");
        if (IsPointInBounds(spot.X, spot.Y)) Passability.SetSpot(Passability.IndexOf(spot.X, spot.Y), isSpot);
    }

    // People --------------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Called when a person's position has changed, or when the person has a new destination on another tile. The two tiles are the previous
    /// position and the previous destination, or <see cref="Vector2i.zero"/> for the one that hasn't changed.
    /// </summary>
    public virtual void UpdatePatientPosition(IMapPerson? person, Vector2i previousPosition, Vector2i previousDestination)
    {
        if (person is null || persons.Length == 0 || previousPosition.x < 0 || previousPosition.y < 0 || previousDestination.x < 0 || previousDestination.y < 0
            || !IsInBounds(person.position) || !IsInBounds(person.destinationTilePos)) return;
        MoveBetweenTiles(previousPosition, person.position);
        MoveBetweenTiles(previousDestination, person.destinationTilePos);

        void MoveBetweenTiles(Vector2i from, Vector2i to)
        {
            if (from == Vector2i.zero || !IsInBounds(from)) return;
            persons[Passability.IndexOf(from.x, from.y)]?.Remove(person);
            (persons[Passability.IndexOf(to.x, to.y)] ??= []).Add(person);
        }
    }

    /// <summary>Called when a person leaves the map for good.</summary>
    public void ForgetPerson(IMapPerson person)
    {
        foreach (var personsOnTile in persons) personsOnTile?.RemoveAll(other => ReferenceEquals(other, person));
    }

    bool IsInBounds(Vector2i tile) => IsPointInBounds(tile.x, tile.y);

    public IReadOnlyList<IMapPerson> PersonsAt(int x, int y) =>
        IsPointInBounds(x, y) ? persons[Passability.IndexOf(x, y)] ?? (IReadOnlyList<IMapPerson>)[] : [];

    public bool isAnyPersonOnTile(Vector2i pos) => PersonsAt(pos.x, pos.y).Count > 0;

    /// <summary>Returns somebody who is on a nearby tile or walking to one; null if there is nobody. Tiles in the same row or column don't count.</summary>
    public virtual IMapPerson? GetNearPatient(Vector2i pos, int range)
    {
        for (var i = -1; i <= range; i++)
            for (var j = -1; j <= range; j++)
                if (i != 0 && j != 0 && PersonsAt(pos.x + i, pos.y + j) is [var person, ..]) return person;
        return null;
    }
}
