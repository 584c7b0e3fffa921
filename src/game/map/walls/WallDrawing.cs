using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>
/// Draws the walls on the map. Walls in front of rooms and halls are lower, so that they don't hide anything that the player wants to tap.
/// Neighbouring wall segments that look the same are combined into longer pieces.
/// </summary>
public sealed class WallDrawing(AreaMapController map) : Component
{
    /// <summary>
    /// A straight run of wall segments that look the same. It follows the north sides of tiles with the same x coordinate, or the west sides of
    /// tiles with the same y coordinate.
    /// </summary>
    readonly record struct WallRun(int Start, int Length, WallType Style, Wallz Kind, float Height, bool HasWindows, float Hue);

    const int MaxTallRunLength = 4;

    readonly Dictionary<WallRun, StillShape> shapes = [];
    readonly Dictionary<float, StillShape> postShapes = [];
    readonly Dictionary<(bool InColumn, int Line), List<(WallRun Run, SceneObject Piece)>> piecesByLine = [];
    readonly Dictionary<(int X, int Y), (float Height, SceneObject Piece)> posts = [];
    readonly HashSet<(bool InColumn, int Line)> changedLines = [];

    HospitalAreasLevelController Level => map.Ground;

    protected override void OnEnabled()
    {
        Level.walls.Changed += HandleWallChange;
        Level.FloorChanged += HandleFloorChange;
        HandleFloorChange(new Rectangle(0, 0, Level.Width, Level.Height));
        OnLateFrame();
    }

    protected override void OnDisabled()
    {
        Level.walls.Changed -= HandleWallChange;
        Level.FloorChanged -= HandleFloorChange;
    }

    void HandleWallChange(Vector2i tile, Rotation side) => changedLines.Add(side switch
    {
        Rotation.North => (true, tile.x),
        Rotation.South => (true, tile.x - 1),
        Rotation.West => (false, tile.y),
        _ => (false, tile.y - 1),
    });

    void HandleFloorChange(Rectangle area)
    {
        for (var x = area.x - 1; x < area.x + area.xSize; x++) changedLines.Add((true, x));
        for (var y = area.y - 1; y < area.y + area.ySize; y++) changedLines.Add((false, y));
    }

    protected override void OnLateFrame()
    {
        if (changedLines.Count == 0) return;
        foreach (var (inColumn, line) in changedLines) RebuildLine(inColumn, line);
        foreach (var (inColumn, line) in changedLines)
            for (var index = -1; index < (inColumn ? Level.Height : Level.Width); index++)
                if (inColumn) UpdatePost(line, index); else UpdatePost(index, line);
        changedLines.Clear();
    }

    // Wall runs -----------------------------------------------------------------------------------------------------------

    void RebuildLine(bool inColumn, int line)
    {
        if (!piecesByLine.TryGetValue((inColumn, line), out var pieces)) piecesByLine[(inColumn, line)] = pieces = [];
        var newRuns = FindRuns(inColumn, line);
        for (var i = pieces.Count - 1; i >= 0; i--)
            if (!newRuns.Remove(pieces[i].Run))
            {
                pieces[i].Piece.Destroy();
                pieces.RemoveAt(i);
            }
        foreach (var run in newRuns)
        {
            var middle = run.Start + (run.Length - 1) / 2f;
            var piece = new SceneObject("wall", Object) { Position = inColumn ? new Vector3(line + 0.5f, 0, middle) : new Vector3(middle, 0, line + 0.5f) };
            piece.Add(new StillModel(GetShape(run), quarterTurns: inColumn ? 1 : 0));
            if (run.Height == Walls.TallHeight) piece.Add(new OcclusionFading(map) { FadesForDecorations = true });
            pieces.Add((run, piece));
        }
    }

    HashSet<WallRun> FindRuns(bool inColumn, int line)
    {
        var runs = new HashSet<WallRun>();
        WallRun? current = null;
        for (var index = 0; index <= (inColumn ? Level.Height : Level.Width); index++)
        {
            var segment = GetSegment(inColumn, line, index);
            // Tall walls are split into short pieces, so that only the piece that hides something fades.
            if (current is { } run && segment is { } nextSegment && (nextSegment.Height < Walls.TallHeight || index % MaxTallRunLength != 0)
                && nextSegment with { Start = run.Start, Length = run.Length } == run)
                current = run with { Length = run.Length + 1 };
            else
            {
                if (current is not null) runs.Add(current.Value);
                current = segment;
            }
        }
        return runs;
    }

    WallRun? GetSegment(bool inColumn, int line, int index)
    {
        var (x, y) = inColumn ? (line, index) : (index, line);
        if (GetVisibleWall(x, y, inColumn) is not { } wall) return null;
        var height = GetHeight(x, y, inColumn);
        var windows = height == Walls.TallHeight && (wall.piece.Kind == Wallz.window || !wall.IsStatic);
        return new WallRun(index, Length: 1, wall.wallID, wall.isDoor ? Wallz.door : Wallz.wall, height, windows,
            RoomStyles.GetWallHue(wall.wallID, map.GetFloorsBesideWall(x, y, inColumn, skipLifted: true)));
    }

    /// <summary>Returns the wall to draw; null if there is none, or if it only belongs to a room that the player is carrying.</summary>
    Wall? GetVisibleWall(int x, int y, bool inColumn) => Level.walls[x, y, inColumn ? Rotation.North : Rotation.West] is { } wall
        && (!map.IsAnythingLifted || wall.IsStatic || wall.IsSpecial
        || map.GetFloorsBesideWall(x, y, inColumn, skipLifted: true) is not ({ IsRoom: false }, { IsRoom: false }))
        ? wall : null;

    public static float GetHeightBetween((Floor? Front, Floor? Behind) floors) => floors.Behind is null ? Walls.TallHeight
        : floors.Front is { IsRoom: true } || floors.Front is not null && floors.Behind is { IsRoom: false } ? Walls.HalfHeight : Walls.LowHeight;

    float GetFullHeight(int x, int y, bool inColumn) => GetHeightBetween(map.GetFloorsBesideWall(x, y, inColumn, skipLifted: true));

    /// <summary>
    /// Returns the height of a wall segment. A short stretch of tall wall without a door looks odd if it doesn't meet another tall wall, so it is
    /// only made as high as the walls between rooms.
    /// </summary>
    float GetHeight(int x, int y, bool inColumn) =>
        GetFullHeight(x, y, inColumn) is var height && height == Walls.TallHeight && IsIsolated(x, y, inColumn) ? Walls.HalfHeight : height;

    bool IsIsolated(int x, int y, bool inColumn)
    {
        const int MinLength = 9;
        var ((stepX, stepY), length) = (inColumn ? (0, 1) : (1, 0), 1);
        foreach (var direction in (ReadOnlySpan<int>)[-1, 1])
        {
            var endX = x;
            var endY = y;
            for (; IsTall(endX, endY, inColumn); length++)
            {
                if (Level.walls[endX, endY, inColumn ? Rotation.North : Rotation.West]!.isDoor) return false;
                endX = endX + direction * stepX;
                endY = endY + direction * stepY;
            }
            // Look for a tall wall that meets the end of this one at a right angle.
            var (cornerX, cornerY) = direction > 0 ? (endX - stepX, endY - stepY) : (endX, endY);
            if (IsTall(cornerX, cornerY, !inColumn) || IsTall(cornerX + (inColumn ? 1 : 0), cornerY + (inColumn ? 0 : 1), !inColumn)) return false;
        }
        return length - 2 < MinLength;
    }

    bool IsTall(int x, int y, bool inColumn) =>
        GetVisibleWall(x, y, inColumn) is not null && GetFullHeight(x, y, inColumn) == Walls.TallHeight;

    StillShape GetShape(WallRun run)
    {
        var hangingNumber = run is { Height: Walls.TallHeight, HasWindows: false, Kind: Wallz.wall }
            && run.Style is WallType.None or WallType.Reception or WallType.ClinicCorridor or WallType.ProductionCorridor
            ? 1 + run.Start / MaxTallRunLength % WallHangings.KindCount : 0;
        // The shape doesn't depend on where the run starts, so this part of the key holds the number of the decoration on the wall instead.
        var key = run with { Start = hangingNumber };
        if (shapes.TryGetValue(key, out var shape)) return shape;
        var style = RoomStyles.Of(run.Style, run.Hue);
        return shapes[key] = run.Kind == Wallz.door
            ? Walls.BuildDoorway(style, run.Length, run.Height)
            : Walls.BuildStraight(style, run.Length, run.Height, run.HasWindows, hangingNumber);
    }

    // Posts where walls meet ----------------------------------------------------------------------------------------------

    // The post stands at the corner between tile (x, y) and its neighbours to the north and west.
    void UpdatePost(int x, int y)
    {
        float GetHeightOrZero(int i, int j, bool inColumn) => GetVisibleWall(i, j, inColumn) is null ? 0 : GetHeight(i, j, inColumn);
        var northHeight = GetHeightOrZero(x, y, inColumn: true);
        var northHeightOfWest = GetHeightOrZero(x, y + 1, inColumn: true);
        var westHeight = GetHeightOrZero(x, y, inColumn: false);
        var westHeightOfNorth = GetHeightOrZero(x + 1, y, inColumn: false);
        var isStraight = northHeight == northHeightOfWest && westHeight == 0 && westHeightOfNorth == 0 || westHeight == westHeightOfNorth && northHeight == 0
            && northHeightOfWest == 0;
        var height = isStraight ? 0 : MathF.Max(MathF.Max(northHeight, northHeightOfWest), MathF.Max(westHeight, westHeightOfNorth));
        if (height <= Walls.LowHeight) height = 0;
        if (posts.TryGetValue((x, y), out var oldPost))
        {
            if (oldPost.Height == height) return;
            oldPost.Piece.Destroy();
            posts.Remove((x, y));
        }
        if (height == 0) return;
        if (!postShapes.TryGetValue(height, out var shape)) postShapes[height] = shape = Walls.BuildPost(height);
        var piece = new SceneObject("post", Object) { Position = new Vector3(x + 0.5f, 0, y + 0.5f) };
        piece.Add(new StillModel(shape));
        posts[(x, y)] = (height, piece);
    }
}
