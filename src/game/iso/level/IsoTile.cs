namespace Wendmoor.IsoEngine;

public sealed class IsoTile(BaseIsoLevelController level, IsoTileData data)
{
    public int X => data.x;
    public int Y => data.y;

    /// <summary>Whether the tile belongs to the interior of its level, which can be hidden separately.</summary>
    public bool IsInterior => data.isInterior;

    public TileLayers Layers { get; } = new(level, data);

    public IsoObject? IsoObject { get; internal set; }

    public IsoTileData GetData() => data with { isoLayers = Layers.GetData() };
}
