using System.Numerics;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// The static scenery and the floor, divided into cells, and the shadows on them. When something changes on the map, its cell is marked as out of
/// date until <see cref="Refresh"/> rebuilds it.
/// </summary>
sealed class StillScenery : IDisposable
{
    /// <summary>The size of a cell. Because cells are diagonal, it is measured in x − z and in x + z.</summary>
    const int CellSize = 10;

    const float MaxShadowLength = 3.5f;

    /// <summary>How far the ground extends beyond the edges of the map, in tiles, so that no view shows its end.</summary>
    const int MeadowWidth = 28;

    readonly WorldScene world;
    readonly Dictionary<(int Column, int Row), SceneryCell> cells = [];
    readonly List<SceneryCell> cellsByDistance = [];
    readonly SceneryCell.BuildBuffers buffers = new();
    readonly GrowingBounds outdatedShadowArea = new(), outdatedPictureArea = new();
    readonly Action<Vector2, Vector2> drawShadowCasters;

    public StillScenery(WorldScene world)
    {
        this.world = world;
        drawShadowCasters = DrawShadowCasters;
        world.StillModelAdded += Add;
        world.StillModelRemoved += Remove;
        world.Ground.TileChanged += HandleTileChange;
        world.Ground.TilesReplaced += RebuildGround;
        ShadowMap = new ShadowMap(1, 1);
        RebuildGround();
        foreach (var model in world.StillModels)
            if (model.Instance is { } instance) Add(instance);
    }

    public Ground Ground => world.Ground;
    public ShadowMap ShadowMap { get; private set; }
    public int DrawnCellCount { get; private set; }

    static (int Column, int Row) GetCellKey(float x, float z) =>
        ((int)MathF.Floor((x - z) / CellSize), (int)MathF.Floor((x + z) / CellSize));

    SceneryCell GetOrCreateCell(float x, float z)
    {
        var key = GetCellKey(x, z);
        if (cells.TryGetValue(key, out var cell)) return cell;
        cells[key] = cell = new SceneryCell(key.Row);
        // Nearer cells are drawn first, so that no time is spent on shading anything behind them.
        var index = cellsByDistance.FindIndex(other => other.Depth > key.Row);
        cellsByDistance.Insert(index < 0 ? cellsByDistance.Count : index, cell);
        return cell;
    }

    void RebuildGround()
    {
        var ground = world.Ground;
        foreach (var cell in cellsByDistance)
        {
            cell.Tiles.Clear();
            cell.HasFloorChanged = cell.HasFloor;
        }
        for (var z = -MeadowWidth; z < ground.Depth + MeadowWidth; z++)
            for (var x = -MeadowWidth; x < ground.Width + MeadowWidth; x++)
            {
                var cell = GetOrCreateCell(x, z);
                cell.Tiles.Add((x, z));
                cell.HasFloorChanged = true;
            }
        // A new shadow map would have to compile its shaders, so the old one is kept if it has the right size. Its shadows are updated later.
        if (ShadowMap.MapSize != (ground.Width, ground.Depth))
        {
            ShadowMap.Dispose();
            ShadowMap = new ShadowMap(ground.Width, ground.Depth);
        }
        var reach = new Vector3(MeadowWidth + 1, 0, MeadowWidth + 1);
        outdatedShadowArea.Include(-reach, new Vector3(ground.Width, 5, ground.Depth) + reach);
    }

    void HandleTileChange(int x, int z)
    {
        // The neighbouring tiles change too, because lawns blend into one another and grass grows over the edge of a path.
        for (var i = x - 1; i <= x + 1; i++)
            for (var j = z - 1; j <= z + 1; j++) GetOrCreateCell(i, j).HasFloorChanged = true;
        outdatedPictureArea.Include(new Vector3(x - 1.5f, 0, z - 1.5f), new Vector3(x + 1.5f, 0, z + 1.5f));
    }

    void Add(StillInstance instance)
    {
        GetOrCreateCell(instance.Position.X, instance.Position.Z).Instances.Add(instance);
        MarkChanged(instance);
    }

    void Remove(StillInstance instance)
    {
        if (GetOrCreateCell(instance.Position.X, instance.Position.Z).Instances.Remove(instance)) MarkChanged(instance);
    }

    void MarkChanged(in StillInstance instance)
    {
        GetOrCreateCell(instance.Position.X, instance.Position.Z).HaveObjectsChanged = true;
        var bounds = instance.Shape.GetRotated(instance.QuarterTurns).Bounds.Moved(instance.Position);
        var shadowLength = MathF.Min(MaxShadowLength, MathF.Max(0, bounds.Max.Y) * 0.7f + 0.2f);
        outdatedShadowArea.Include(bounds.Min, bounds.Max + new Vector3(shadowLength, 0, 0));
    }

    /// <summary>
    /// Rebuilds what has changed since the last call. Returns a box around all changes, or null if there are none. Call this once per frame,
    /// before drawing.
    /// </summary>
    public Bounds? Refresh(in View view)
    {
        var changedBounds = Rebuild();
        ShadowMap.PaintSomeOutdatedSections(view, drawShadowCasters);
        return changedBounds;
    }

    Bounds? Rebuild()
    {
        if (outdatedShadowArea.IsEmpty && outdatedPictureArea.IsEmpty) return null;
        foreach (var cell in cellsByDistance)
        {
            if (cell.HasFloorChanged) cell.BuildFloor(buffers, world.Ground);
            if (cell.HaveObjectsChanged) cell.BuildObjects(buffers);
        }
        if (!outdatedShadowArea.IsEmpty)
        {
            var changed = outdatedShadowArea.Box;
            ShadowMap.PaintOrInvalidate(new Vector2(changed.Min.X, changed.Min.Z), new Vector2(changed.Max.X, changed.Max.Z), drawShadowCasters);
        }
        outdatedPictureArea.Include(outdatedShadowArea);
        var all = outdatedPictureArea.Box;
        outdatedShadowArea.Clear();
        outdatedPictureArea.Clear();
        return all;
    }

    void DrawShadowCasters(Vector2 from, Vector2 to)
    {
        foreach (var cell in cellsByDistance)
            if (cell.HasObjects && cell.ObjectBounds.Min.X < to.X && cell.ObjectBounds.Max.X > from.X - MaxShadowLength
                && cell.ObjectBounds.Min.Z < to.Y && cell.ObjectBounds.Max.Z > from.Y) cell.DrawShadowCasters();
    }

    public void DrawObjects(in View view)
    {
        DrawnCellCount = 0;
        foreach (var cell in cellsByDistance)
            if (cell.HasObjects && view.Intersects(cell.ObjectsBox))
            {
                cell.DrawObjects();
                DrawnCellCount++;
            }
    }

    /// <summary>
    /// Draws the floors. Call this after <see cref="DrawObjects"/>, because the parts of a floor that are already covered take hardly any time.
    /// </summary>
    public void DrawFloors(in View view)
    {
        foreach (var cell in cellsByDistance)
            if (cell.HasFloor && view.Intersects(cell.FloorBox)) cell.DrawFloor();
    }

    /// <summary>
    /// Calls <paramref name="callback"/> with a bounding box around the swaying leaves or rippling water of each object in the visible cells.
    /// </summary>
    public void ForEachAnimatedArea(in View view, Action<ShaderMotion, Bounds> callback)
    {
        foreach (var cell in cellsByDistance)
        {
            if (!cell.HasObjects || !view.Intersects(cell.ObjectsBox)) continue;
            foreach (var (kind, around) in cell.AnimatedAreas) callback(kind, around);
        }
    }

    public void Dispose()
    {
        world.StillModelAdded -= Add;
        world.StillModelRemoved -= Remove;
        world.Ground.TileChanged -= HandleTileChange;
        world.Ground.TilesReplaced -= RebuildGround;
        foreach (var cell in cellsByDistance) cell.Dispose();
        ShadowMap.Dispose();
    }
}

sealed class GrowingBounds
{
    Vector3 min = new(float.MaxValue), max = new(float.MinValue);

    public bool IsEmpty => min.X > max.X;
    public Bounds Box => new(min, max);

    public void Include(Vector3 from, Vector3 to) => (min, max) = (Vector3.Min(min, from), Vector3.Max(max, to));
    public void Include(GrowingBounds other) => Include(other.min, other.max);
    public void Clear() => (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
}
