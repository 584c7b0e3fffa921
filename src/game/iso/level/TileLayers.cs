namespace Wendmoor.IsoEngine;

/// <summary>
/// The floor of one tile as a stack of layers. Only the topmost opaque layer and the layers above it are visible. Their colours are mixed into
/// the one colour that the ground shows.
/// </summary>
public sealed class TileLayers
{
    readonly BaseIsoLevelController level;
    readonly IsoTileData tile;
    readonly SortedList<int, IsoLayerData> layers = [];

    internal TileLayers(BaseIsoLevelController level, IsoTileData tile)
    {
        this.level = level;
        this.tile = tile;
        foreach (var layer in tile.isoLayers) layers.Add(layer.h, layer);
    }

    public bool IsLoaded { get; private set; }
    public int Count => layers.Count;

    /// <summary>The visible layers, from the bottom up.</summary>
    public IEnumerable<IsoLayerData> VisibleLayers
    {
        get
        {
            var lowestIndex = layers.Count - 1;
            while (lowestIndex > 0 && layers.Values[lowestIndex].transparent) lowestIndex--;
            return layers.Values.Skip(Math.Max(lowestIndex, 0));
        }
    }

    public void Load()
    {
        if (IsLoaded) throw new IsoException("Tile is already loaded");
        IsLoaded = true;
        UpdateGroundColour();
    }

    public void Unload()
    {
        if (!IsLoaded) throw new IsoException("Tile is already unloaded");
        IsLoaded = false;
    }

    public void AddLayer(IsoLayerData layer)
    {
        if (!layers.TryAdd(layer.h, layer)) throw new IsoException("Layer with the specified height already exists");
        UpdateGroundColour();
    }

    public void RemoveLayer(int height)
    {
        if (!layers.Remove(height)) throw new IsoException("Layer with specified height does not exist");
        UpdateGroundColour();
    }

    public IsoLayerData[] GetData() => [.. layers.Values];

    void UpdateGroundColour()
    {
        if (!IsLoaded || layers.Count == 0) return;
        var colours = level.engineController.GroundColours;
        Colour? mixedColour = null;
        foreach (var layer in VisibleLayers)
        {
            var colour = colours[layer.textureID];
            mixedColour = mixedColour is { } below ? Colour.Mix(below, colour, layer.transparent ? 0.5f : 1) : colour;
        }
        Engine.Current.World.Ground[level.X + tile.x, level.Y + tile.y] = mixedColour!.Value;
    }
}
