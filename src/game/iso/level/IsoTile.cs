namespace Wendmoor.IsoEngine;

/// <summary>One cell of a level: what stands on it and the layers of its floor.</summary>
public sealed class IsoTile(BaseIsoLevelController level, IsoTileData data)
{
    public int X => data.x;
    public int Y => data.y;

    /// <summary>Belongs to the inside of a building, which can be hidden by itself.</summary>
    public bool IsInterior => data.isInterior;

    /// <summary>The floor's layers, the lowest first.</summary>
    public TileLayers Layers { get; } = new(level, data);

    public IsoObject? IsoObject { get; internal set; }

    public IsoTileData GetData() => data with { isoLayers = Layers.GetData() };
}
