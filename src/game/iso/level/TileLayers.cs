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
    public IEnumerable<IsoLayerData> Visible
    {
        get
        {
            var lowest = layers.Count - 1;
            while (lowest > 0 && layers.Values[lowest].transparent) lowest--;
            return layers.Values.Skip(Math.Max(lowest, 0));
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
        Colour? mixed = null;
        foreach (var layer in Visible)
        {
            var colour = colours[layer.textureID];
            mixed = mixed is { } below ? Colour.Mix(below, colour, layer.transparent ? 0.5f : 1) : colour;
        }
        Engine.Current.World.Ground[level.X + tile.x, level.Y + tile.y] = mixed!.Value;
    }
}
