namespace Wendmoor.IsoEngine;

// Checks whether an object may be placed somewhere. This happens again and again while the player drags an object.
public abstract partial class BaseIsoLevelController
{
    /// <param name="isExistedBefore">Whether the object is only being moved. If so, the tiles that must stay free beside objects aren't checked here.</param>
    /// <param name="isTemporary">If true, the player isn't told that the footprint is occupied.</param>
    /// <param name="id">The id that the engine has assigned to the template, or -1 to skip the check that people can leave the room.</param>
    public virtual bool CanAddObject(int x, int y, int width, int height, IsoObjectPrefabData prefabData, bool isExistedBefore, bool isTemporary, int id)
    {
        // At each far edge of the level, two rows of tiles must stay free.
        var fits = x >= 0 && y >= 0 && x + width + 1 < Width && y + height + 1 < Height;
        if (fits)
        {
            for (var i = x; i < x + width; i++)
                for (var j = y; j < y + height; j++)
                    if (tiles[i, j].IsoObject is { } occupant && Blocks(occupant))
                    {
                        if (!isTemporary)
                            Map.ReportRefusal(prefabData.area == HospitalArea.Ignore || occupant.isObjectHaveAnySpot()
                                ? Toast.TileIsOccupied : Toast.BlocksTheWay);
                        return false;
                    }
            if (!HasExit(x, y, width, height, prefabData, id)) return false;
        }
        if (isExistedBefore || prefabData.area == HospitalArea.Ignore) return fits;
        if (!CheckIsObjectCollideWithMutal(x, y, width, height, prefabData)) return fits;
        Map.ReportRefusal(Toast.BlocksTheWay);
        return false;
    }

    /// <summary>
    /// Whether the rectangle is on the level and no object is in the way. This doesn't check whether an object in this place would block any
    /// paths.
    /// </summary>
    public bool IsFree(int x, int y, int width, int height)
    {
        for (var i = x; i < x + width; i++)
            for (var j = y; j < y + height; j++)
                if (!IsPointInBounds(i, j) || tiles[i, j].IsoObject is { } occupant && Blocks(occupant)) return false;
        return true;
    }

    bool Blocks(IsoObject isoObject) => isoObject.objectID != Map.pathBlockerId || !isoObject.isObjectHaveAnySpot();

    bool HasExit(int x, int y, int width, int height, IsoObjectPrefabData prefabData, int id)
    {
        if (prefabData.area is not (HospitalArea.Clinic or HospitalArea.Hospital or HospitalArea.MaternityWardClinic)) return true;
        foreach (var spot in prefabData.spotsData)
        {
            if (spot.id != (int)SpotTypes.Door) continue;
            var outside = new Vector2i(x + spot.x, y + spot.y) + prefabData.rotation.ToTileOffset();
            if (!IsPointInBounds(outside.x, outside.y) || !Map.IsPosInsideClinic(outside))
            {
                Map.ReportRefusal(Toast.TileIsOccupied);
                return false;
            }
            if (id != -1 && !Map.NoPathCalculationObjectIds.Contains(id)
                && !Map.CheckExitAvailabilityFromNotPlacedRoom(outside, new Vector2i(x, y), new Vector2i(width, height))) return false;
        }
        return true;
    }

    /// <summary>
    /// Some objects need a free row of tiles on one side. Returns whether an object placed here would violate this, either for itself or for a
    /// neighbour.
    /// </summary>
    public bool CheckIsObjectCollideWithMutal(int x, int y, int width, int height, IsoObjectPrefabData? currentPrefab)
    {
        if (currentPrefab is null) return false;
        var pos = new Vector2i(x, y);
        var size = new Vector2i(width, height);
        var side = currentPrefab.mutalTiles;
        for (var i = x; i < x + width; i++)
            if (ViolatesFreeRow(i, y - 1, MutalType.East) || ViolatesFreeRow(i, y + height, MutalType.West)) return true;
        for (var j = y; j < y + height; j++)
            if (ViolatesFreeRow(x + width, j, MutalType.North) || ViolatesFreeRow(x - 1, j, MutalType.South)) return true;
        return false;

        bool ViolatesFreeRow(int i, int j, MutalType ownSide) =>
            IsPointInMutablArea(i, j, pos, size) || side == ownSide && GetObject(i, j) is { } occupant && !IsBlocker(occupant.objectID);
    }

    /// <summary>Whether the rectangle covers any tiles that the object on tile (x, y) needs to keep free.</summary>
    public bool IsPointInMutablArea(int x, int y, Vector2i pos, Vector2i size)
    {
        if (!IsPointInBounds(x, y) || tiles[x, y].IsoObject is not { } occupant || IsBlocker(occupant.objectID)) return false;
        return new Rectangle(pos, size).Contains(GetMutalArea(occupant.X, occupant.Y, occupant.W, occupant.H, occupant.prefabData.mutalTiles));
    }

    /// <summary>Returns the row of tiles that must stay free on one side of an object; empty if there is none.</summary>
    public virtual Rectangle GetMutalArea(int x, int y, int width, int height, MutalType type) => type switch
    {
        MutalType.North => new(x + width, y, 1, height),
        MutalType.South => new(x - 1, y, 1, height),
        MutalType.West => new(x, y + height, width, 1),
        MutalType.East => new(x, y - 1, width, 1),
        _ => default,
    };

    /// <summary>Whether the tile is on the level and no object there is in the way of a decoration.</summary>
    public virtual bool CanAddDecoration(int x, int y, bool haveSpot) =>
        IsPointInBounds(x, y) && (tiles[x, y].IsoObject is not { } occupant || occupant.objectID == Map.pathBlockerId && haveSpot);
}
