using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>The floor of a room or a hall.</summary>
/// <param name="Owner">The room or area that the floor belongs to.</param>
/// <param name="Hue">How far the hue of the style's colours is shifted, as a fraction of the colour wheel.</param>
public readonly record struct Floor(object Owner, WallType WallStyle, bool IsRoom, float Hue = 0);

// Keeps track of the floors on the map and their paint.
public abstract partial class AreaMapController
{
    readonly List<CarriedObjectView> liftedObjects = [];

    /// <summary>Returns the floor that a tile belongs to; null outdoors.</summary>
    /// <param name="skipLifted">Whether to ignore rooms that the player is holding, so that the floor beneath them is returned.</param>
    public Floor? GetFloor(int x, int y, bool skipLifted = false)
    {
        if (!Ground.IsPointInBounds(x, y)) return null;
        if (Ground.GetObject(x, y) is { prefabData: { hasWalls: true, walls: { } walls } } room && !(skipLifted && IsLifted(room)))
            return new Floor(room, walls.InnerWallType, IsRoom: true, RoomStyles.GetHue(walls.InnerWallType, room.X, room.Y));
        foreach (var (kind, area) in areas)
            if (kind is not (HospitalArea.Patio or HospitalArea.MaternityWardPatio) && area.ContainsPoint(x, y))
                return new Floor(area, GetSection(kind)!.wallType, IsRoom: false);
        foreach (var section in mapConfig.StaticAreas)
            if (section.wallType != WallType.None)
                foreach (var hall in section.defaultAreas)
                    if (new Rectangle(hall.position, hall.size).Contains(x, y)) return new Floor(section, section.wallType, IsRoom: false);
        return null;
    }

    /// <summary>
    /// Returns the floors in front of and behind a wall. The given tile is in front of it, and the tile behind it is the neighbour to the north
    /// if <paramref name="inColumn"/> is true, and to the west otherwise.
    /// </summary>
    public (Floor? Front, Floor? Behind) GetFloorsBesideWall(int x, int y, bool inColumn, bool skipLifted = false) =>
        (GetFloor(x, y, skipLifted), inColumn ? GetFloor(x + 1, y, skipLifted) : GetFloor(x, y + 1, skipLifted));

    protected abstract Section? GetSection(HospitalArea kind);

    /// <summary>All plots, whether they are for sale or already belong to the player.</summary>
    internal IEnumerable<Rectangle> Plots =>
        areas.Keys.SelectMany(kind => GetSection(kind)!.areas).Select(static plot => new Rectangle(plot.position, plot.size));

    readonly Dictionary<HospitalArea, string> paintTags = [];
    readonly Dictionary<WallType, RoomStyle> paintedStyles = [];

    /// <summary>
    /// Raised when the halls of an area have been painted in another colour. The colour spreads from the given tile. If the tile is null, the
    /// floors change at once.
    /// </summary>
    public event Action<HospitalArea, Vector2i?>? FloorPainted;

    /// <summary>Paints all halls of an area; rooms keep their floors.</summary>
    public void PaintFloor(HospitalArea area, string paintTag, Vector2i? from = null)
    {
        area = ToLocalArea(area);
        if (paintTags.GetValueOrDefault(area) == paintTag) return;
        paintTags[area] = paintTag;
        paintedStyles.Clear();
        Listeners.Notify(FloorPainted, area, from);
    }

    /// <summary>
    /// Returns the area whose paint is used for a hall; null for rooms and for halls that can't be painted. The reception's hall is painted like
    /// the clinic's.
    /// </summary>
    internal static HospitalArea? GetPaintArea(Floor floor) => floor.IsRoom ? null : floor.WallStyle switch
    {
        WallType.ClinicCorridor or WallType.Reception => HospitalArea.Clinic,
        WallType.ProductionCorridor => HospitalArea.Laboratory,
        WallType.MaternityCorridor => HospitalArea.MaternityWardClinic,
        _ => null,
    };

    internal RoomStyle GetStyle(Floor floor)
    {
        if (GetPaintArea(floor) is not { } area || !paintTags.TryGetValue(area, out var paintTag)) return RoomStyles.Of(floor.WallStyle, floor.Hue);
        if (!paintedStyles.TryGetValue(floor.WallStyle, out var style)) paintedStyles[floor.WallStyle] = style =
            FloorPaints.Apply(RoomStyles.Of(floor.WallStyle), paintTag);
        return style;
    }

    bool IsLifted(IsoObject room) => liftedObjects.Exists(view => view.Tile == new Vector2i(room.X, room.Y));

    /// <summary>Notes whether the player is holding an object, and redraws the floor beneath it.</summary>
    internal void SetLifted(CarriedObjectView view, bool isLifted)
    {
        if (isLifted) liftedObjects.Add(view); else liftedObjects.Remove(view);
        if (LevelCount > 0) Ground.NotifyFloorChanged(view.Footprint);
    }

    internal bool IsAnythingLifted => liftedObjects.Count > 0;
}

/// <summary>Paints the ground, including the floors of halls and rooms.</summary>
public sealed class FloorDrawing(AreaMapController map, SiteLayout site, GroundColours colours) : Component
{
    // Whether the longest street runs along the x axis. The stripes of the crossings depend on this.
    readonly bool isStreetAlongX = site.ground.Where(static patch => patch.kind == GroundKind.Street)
        .MaxBy(static patch => Math.Max(patch.xSize, patch.ySize)) is { } street && street.xSize > street.ySize;

    readonly Dictionary<Rectangle, Colour> plotColours = [];

    protected override void OnEnabled()
    {
        ChoosePlotColours();
        Engine.Current.World.Ground.ReplaceTiles(map.mapConfig.MapSize.x, map.mapConfig.MapSize.y, GetColour, outside: GetColour);
        map.Ground.FloorChanged += Paint;
        map.FloorPainted += PaintHalls;
    }

    protected override void OnDisabled()
    {
        map.Ground.FloorChanged -= Paint;
        map.FloorPainted -= PaintHalls;
    }

    /// <summary>Gives each plot the first colour that none of its neighbours has yet, if there is one.</summary>
    void ChoosePlotColours()
    {
        plotColours.Clear();
        foreach (var plot in map.Plots)
        {
            var (x, y, width, depth) = plot;
            var neighbours = plotColours.Keys.Where(other => other.Contains(new Rectangle(x - 1, y, width + 2, depth))
                || other.Contains(new Rectangle(x, y - 1, width, depth + 2)));
            plotColours[plot] = colours.PlotsForSale.Except(neighbours.Select(other => plotColours[other])).FirstOrDefault(colours.PlotsForSale[0]);
        }
    }

    void PaintHalls(HospitalArea area, Vector2i? from)
    {
        var ground = Engine.Current.World.Ground;
        var size = map.mapConfig.MapSize;
        var halls = new List<(int X, int Z, Colour Colour)>();
        for (var x = 0; x < size.x; x++)
            for (var y = 0; y < size.y; y++)
                if (map.GetFloor(x, y, skipLifted: true) is { } floor && AreaMapController.GetPaintArea(floor) == area) halls.Add((x, y, GetColour(x, y)));
        if (from is { } start) ground.SpreadPaint(halls, new System.Numerics.Vector2(start.x, start.y), SpreadSpeed);
        else foreach (var (x, y, colour) in halls) ground[x, y] = colour;
    }

    /// <summary>How fast new paint spreads, in tiles per second.</summary>
    const float SpreadSpeed = 11;

    void Paint(Rectangle area)
    {
        var ground = Engine.Current.World.Ground;
        // Also repaint the tiles around the area. If they belong to a hall, they may now be at its edge, where the floor has a border.
        for (var x = area.x - 1; x <= area.x + area.xSize; x++)
            for (var y = area.y - 1; y <= area.y + area.ySize; y++) ground[x, y] = GetColour(x, y);
    }

    Colour GetColour(int x, int y)
    {
        if (map.GetFloor(x, y, skipLifted: true) is { } floor)
        {
            var style = map.GetStyle(floor);
            return (floor.IsRoom ? style.GetFloorColour(x, y)
                : floor.WallStyle == WallType.Reception ? HallFloor.GetEntranceColour(style, x, y) : HallFloor.GetColour(style, x, y, IsEdge(style, x, y)))
                .WithMaterial(GroundMaterial.Tiles);
        }
        return site.GetGroundKind(x, y) switch
        {
            GroundKind.Street => colours.Street.WithMaterial(GroundMaterial.Rough),
            // The stripes run across the street.
            GroundKind.Crossing => ((isStreetAlongX ? x : y) % 2 == 0 ? Palette.White : colours.Street).WithMaterial(GroundMaterial.Rough),
            GroundKind.Pavement or GroundKind.Lane => ((x + y & 1) == 0 ? colours.Slabs.One : colours.Slabs.Other).WithMaterial(GroundMaterial.Slabs),
            GroundKind.Sand => Palette.Sand.WithMaterial(GroundMaterial.Rough),
            _ => (FindPlotForSale(x, y) is { } plot ? plotColours[plot] : colours.Meadow(x, y))
            .WithMaterial(GroundMaterial.Lawn),
        };
    }

    // Whether a tile is at the edge of a hall. Rooms and adjacent halls with the same floor count as parts of the hall.
    bool IsEdge(RoomStyle hall, int x, int y)
    {
        for (var i = x - 1; i <= x + 1; i++)
            for (var j = y - 1; j <= y + 1; j++)
                if (map.GetFloor(i, j, skipLifted: true) is not { } next || !next.IsRoom && map.GetStyle(next).FloorLight != hall.FloorLight) return true;
        return false;
    }

    Rectangle? FindPlotForSale(int x, int y)
    {
        foreach (var area in map.GetAreas().Values)
            if (area.CheckAreaOfPoint(x, y) is { } plot) return plot.GetRectangles()[0].rect;
        return null;
    }
}
