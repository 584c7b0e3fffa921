using System.Numerics;

namespace Wendmoor.Map;

// Finds, adds and removes the objects on the map.
public abstract partial class AreaMapController
{
    /// <summary>
    /// Returns the first object with this tag; null if there is none. If <paramref name="isProbeTabForHintSystem"/> is true, the object must have
    /// a finished elixir.
    /// </summary>
    public RotatableObject? FindRotatableObject(string tag, bool isProbeTabForHintSystem = false)
    {
        foreach (var area in areas.Values)
            if (area.FindRotatableObject(tag, isProbeTabForHintSystem) is { } found) return found;
        return null;
    }

    public bool FindRotatableObjectExist(string tag, bool isProbeTabForHintSystem = false) => FindRotatableObject(tag, isProbeTabForHintSystem) is not null;

    public int GetRotatableObjectCounter(string tag) => areas.Values.Sum(area => area.GetRotatableObjectCounter(tag));

    public Vector3 GetRotatableObjectPos(string tag)
    {
        if (FindRotatableObject(tag) is { } found) return new Vector3(found.position.x, 0, found.position.y);
        Log.Warning($"Object not found. Tag = {tag}");
        return Vector3.Zero;
    }

    public Vector2i GetRotatableObjectPos2i(string tag) => FindRotatableObject(tag)?.position ?? Vector2i.zero;

    /// <summary>Returns the object whose origin is on this tile.</summary>
    public RotatableObject? GetRotatableObject(Vector2i pos)
    {
        foreach (var area in areas.Values)
            if (area.GetRotatableObject(pos) is { } found) return found;
        return null;
    }

    public void AddRotatableObject(RotatableObject rotatable)
    {
        MapRotatableData(rotatable);
        if (areas.TryGetValue(rotatable.area, out var area)) area.AddRotatableObject(rotatable);
        else Log.Error($"\"{rotatable.Tag}\" belongs to {rotatable.area}, which this map doesn't have");
    }

    // An object in the maternity ward may be assigned to an area of the hospital after it has been turned or moved. GetArea finds the
    // corresponding area of the ward.
    public void RemoveRotatableObject(RotatableObject rotatable) => GetArea(rotatable.area)?.RemoveRotatableObject(rotatable);

    /// <summary>Converts the area of an object to the corresponding one in this scene, because some objects are used in both scenes.</summary>
    public void MapRotatableData(RotatableObject go) => go.area = ToLocalArea(go.area);

    /// <summary>Whether the map has no land, or its laboratory has no objects. Saving such a map would cost the player everything.</summary>
    public bool IsMapEmpty() => areas.Count == 0 || areas.Values.Any(area => area.IsEmpty());

    // Tiles ---------------------------------------------------------------------------------------------------------------

    public IsoObject? GetIsoObject(Vector2i pos) => GetLevel(0).GetObject(pos.x, pos.y);
    public SceneObject? GetObject(Vector2i pos) => GetIsoObject(pos)?.GameObject;
    public int GetObjectID(Vector2i pos) => GetIsoObject(pos)?.objectID ?? -1;
    public bool isAnyObjectExistOnPosition(int x, int y) => GetLevel(0).isObjectExistOnPos(x, y);
    public bool IsInteriorAtPositinoObject(int x, int y) => GetLevel(0).IsTileInterior(x, y);

    /// <summary>Prevents building on a tile, and allows only the given types of path to lead through it.</summary>
    public void BlockPath(int x, int y, PathType[] pathTypes) => GetLevel(0).AddObject(new IsoObjectData(pathBlockerId, x, y), pathTypes);

    public void BlockBuilding(int x, int y, PathType[] pathTypes) => GetLevel(0).AddObject(new IsoObjectData(buildBlockerId, x, y), pathTypes);
}
