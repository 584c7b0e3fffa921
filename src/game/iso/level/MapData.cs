using System.Numerics;

namespace Wendmoor.IsoEngine;

public enum IsoTileType { Sprites = 0, Quads = 1 }

/// <summary>
/// The data from which a map is created, with one record for each level. Subclasses of the map add their own data with <c>PackData</c> and read
/// it with <c>UnpackData</c>.
/// </summary>
public sealed class IsoMapData : IHasAdditionalData<IsoMapAdditionalData>
{
    public IsoTileType tileType { get; init; }
    public IsoMapAdditionalData? additionalData { get; set; }
    public IsoLevelData[] levelData { get; init; } = [];
}

public sealed class IsoLevelData(int width, int height) : IHasAdditionalData<IsoLevelAdditionalData>
{
    public IsoLevelAdditionalData? additionalData { get; set; }

    /// <summary>The level's origin on the map, in tiles.</summary>
    public int x { get; init; }
    public int y { get; init; }
    public int levelID { get; init; }

    /// <summary>How many storeys the level is above the ground.</summary>
    public int levelHeight { get; init; }

    public IsoTileData[,] tileData { get; } = new IsoTileData[width, height];
    public IsoObjectData[] objectsData { get; init; } = [];
    public IsoBackgroundData[] backgroundData { get; init; } = [];
}

public sealed record IsoTileData(int x, int y)
{
    public bool isInterior { get; init; }
    public IsoLayerData[] isoLayers { get; init; } = [];
}

/// <param name="h">The position in the tile's stack of layers; the lowest layer has the lowest number.</param>
/// <param name="textureID">The index of the layer's colour in the engine's ground colours.</param>
/// <param name="transparent">Whether the layers below stay visible.</param>
public readonly record struct IsoLayerData(int h, int textureID, bool transparent);

/// <param name="objectID">The id that the engine has assigned to the object's template.</param>
public sealed record IsoObjectData(int objectID, int x, int y, bool isInterior = true);

public sealed record IsoBackgroundData(int x, int y, int width, int height, int materialID);

public sealed class IsoPersonData : IHasAdditionalData<IsoPersonAdditionalData>
{
    public IsoPersonAdditionalData? additionalData { get; set; }
    public int prefabID { get; init; }
    public int levelID { get; init; }
    public int x { get; init; }
    public int y { get; init; }
    public int directionX { get; init; }
    public int directionY { get; init; }
    public string? name { get; init; }

    public Vector2 Direction => new(directionX, directionY);
}

// Subclasses of maps, levels and people can add their own data to the record of the base class. The data forms a stack, so whatever was packed
// last must be unpacked first.

public interface IHasAdditionalData<T> where T : class, IAdditionalData<T>
{
    T? additionalData { get; set; }
}

public interface IAdditionalData<T> where T : class
{
    T? previousData { get; set; }
}

public abstract class IsoMapAdditionalData : IAdditionalData<IsoMapAdditionalData> { public IsoMapAdditionalData? previousData { get; set; } }

public abstract class IsoLevelAdditionalData : IAdditionalData<IsoLevelAdditionalData> { public IsoLevelAdditionalData? previousData { get; set; } }

public abstract class IsoPersonAdditionalData : IAdditionalData<IsoPersonAdditionalData> { public IsoPersonAdditionalData? previousData { get; set; } }

public static class AdditionalDataExtensions
{
    public static T PackData<T>(this IsoMapData record) where T : IsoMapAdditionalData, new() => Pack<IsoMapAdditionalData, T>(record);
    public static T PackData<T>(this IsoLevelData record) where T : IsoLevelAdditionalData, new() => Pack<IsoLevelAdditionalData, T>(record);
    public static T PackData<T>(this IsoPersonData record) where T : IsoPersonAdditionalData, new() => Pack<IsoPersonAdditionalData, T>(record);
    public static T UnpackData<T>(this IsoMapData record) where T : IsoMapAdditionalData => Unpack<IsoMapAdditionalData, T>(record);
    public static T UnpackData<T>(this IsoLevelData record) where T : IsoLevelAdditionalData => Unpack<IsoLevelAdditionalData, T>(record);
    public static T UnpackData<T>(this IsoPersonData record) where T : IsoPersonAdditionalData => Unpack<IsoPersonAdditionalData, T>(record);

    static T Pack<TLayer, T>(IHasAdditionalData<TLayer> record) where TLayer : class, IAdditionalData<TLayer> where T : class, TLayer, new()
    {
        var layer = new T { previousData = record.additionalData };
        record.additionalData = layer;
        return layer;
    }

    static T Unpack<TLayer, T>(IHasAdditionalData<TLayer> record) where TLayer : class, IAdditionalData<TLayer> where T : class, TLayer
    {
        var layer = (T?)record.additionalData ?? throw new InvalidCastException($"The record contains no {typeof(T).Name}.");
        record.additionalData = layer.previousData;
        return layer;
    }
}
