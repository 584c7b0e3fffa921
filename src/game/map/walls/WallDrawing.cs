using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>
/// Draws the walls on the map. Walls in front of rooms and halls are lower, so that they don't hide anything that the player wants to tap.
/// Neighbouring wall segments that look the same are drawn as one model.
/// </summary>
public sealed class WallDrawing(AreaMapController map) : Component
{
    /// <summary>
    /// A straight run of wall segments that look the same. It follows the north sides of a column of tiles, or the west sides of a row of tiles.
    /// </summary>
    readonly record struct WallRun(int Start, int Length, WallType Style, Wallz Kind, float Height, bool Windows, float Hue);

    const int MaxTallRunLength = 4;

    readonly Dictionary<WallRun, StillShape> shapes = [];
    readonly Dictionary<float, StillShape> posts = [];
    readonly Dictionary<(bool InColumn, int Line), List<(WallRun Run, SceneObject Piece)>> lines = [];
    readonly Dictionary<(int X, int Y), (float Height, SceneObject Piece)> corners = [];
    readonly HashSet<(bool InColumn, int Line)> changed = [];

    HospitalAreasLevelController Level => map.Ground;

    protected override void OnEnabled()
    {
        Level.walls.Changed += SideChanged;
        Level.FloorChanged += FloorChanged;
        FloorChanged(new Rectangle(0, 0, Level.Width, Level.Height));
        OnLateFrame();
    }

    protected override void OnDisabled()
    {
        Level.walls.Changed -= SideChanged;
        Level.FloorChanged -= FloorChanged;
    }

    void SideChanged(Vector2i tile, Rotation side) => changed.Add(side switch
    {
        Rotation.North => (true, tile.x),
        Rotation.South => (true, tile.x - 1),
        Rotation.West => (false, tile.y),
        _ => (false, tile.y - 1),
    });

    void FloorChanged(Rectangle area)
    {
        for (var x = area.x - 1; x < area.x + area.xSize; x++) changed.Add((true, x));
        for (var y = area.y - 1; y < area.y + area.ySize; y++) changed.Add((false, y));
    }

    protected override void OnLateFrame()
    {
        if (changed.Count == 0) return;
        foreach (var (inColumn, line) in changed) Rebuild(inColumn, line);
        foreach (var (inColumn, line) in changed)
            for (var at = -1; at < (inColumn ? Level.Height : Level.Width); at++)
                if (inColumn) PlacePost(line, at); else PlacePost(at, line);
        changed.Clear();
    }

    // Wall runs -----------------------------------------------------------------------------------------------------------

    void Rebuild(bool inColumn, int line)
    {
        if (!lines.TryGetValue((inColumn, line), out var old)) lines[(inColumn, line)] = old = [];
        var newRuns = FindRuns(inColumn, line);
        for (var i = old.Count - 1; i >= 0; i--)
            if (!newRuns.Remove(old[i].Run))
            {
                old[i].Piece.Destroy();
                old.RemoveAt(i);
            }
        foreach (var run in newRuns)
        {
            var middle = run.Start + (run.Length - 1) / 2f;
            var piece = new SceneObject("wall", Object) { Position = inColumn ? new Vector3(line + 0.5f, 0, middle) : new Vector3(middle, 0, line + 0.5f) };
            piece.Add(new StillModel(ShapeOf(run), inColumn ? 1 : 0));
            if (run.Height == Walls.Tall) piece.Add(new OcclusionFading(map) { FadesForDecorations = true });
            old.Add((run, piece));
        }
    }

    HashSet<WallRun> FindRuns(bool inColumn, int line)
    {
        var runs = new HashSet<WallRun>();
        WallRun? open = null;
        for (var at = 0; at <= (inColumn ? Level.Height : Level.Width); at++)
        {
            var next = GetSegment(inColumn, line, at);
            // Tall walls are split into short pieces, so that only the piece in front of somebody fades.
            if (open is { } run && next is { } more && (more.Height < Walls.Tall || at % MaxTallRunLength != 0)
                && more with { Start = run.Start, Length = run.Length } == run)
                open = run with { Length = run.Length + 1 };
            else
            {
                if (open is not null) runs.Add(open.Value);
                open = next;
            }
        }
        return runs;
    }

    WallRun? GetSegment(bool inColumn, int line, int at)
    {
        var (x, y) = inColumn ? (line, at) : (at, line);
        if (WallAt(x, y, inColumn) is not { } wall) return null;
        var height = HeightAt(x, y, inColumn);
        var windows = height == Walls.Tall && (wall.piece.Kind == Wallz.window || !wall.IsStatic);
        return new WallRun(at, 1, wall.wallID, wall.isDoor ? Wallz.door : Wallz.wall, height, windows,
            RoomStyles.HueOfWall(wall.wallID, map.FloorsAt(x, y, inColumn, skipLifted: true)));
    }

    /// <summary>Returns the wall to draw; null if there is none, or if it belongs to a room that the player has picked up in order to move it.</summary>
    Wall? WallAt(int x, int y, bool inColumn) => Level.walls[x, y, inColumn ? Rotation.North : Rotation.West] is { } wall
        && (!map.AnyLifted || wall.IsStatic || wall.IsSpecial || map.FloorsAt(x, y, inColumn, skipLifted: true) is not ({ IsRoom: false }, { IsRoom: false }))
        ? wall : null;

    public static float HeightBetween((Floor? Front, Floor? Behind) floors) => floors.Behind is null ? Walls.Tall
        : floors.Front is { IsRoom: true } || floors.Front is not null && floors.Behind is { IsRoom: false } ? Walls.Half : Walls.Low;

    float HeightOf(int x, int y, bool inColumn) => HeightBetween(map.FloorsAt(x, y, inColumn, skipLifted: true));

    /// <summary>
    /// Returns the height of a wall segment. A short stretch of tall wall looks odd if it doesn't meet another tall wall, so it is only made as
    /// high as the walls between rooms.
    /// </summary>
    float HeightAt(int x, int y, bool inColumn) =>
        HeightOf(x, y, inColumn) is var height && height == Walls.Tall && IsIsolated(x, y, inColumn) ? Walls.Half : height;

    bool IsIsolated(int x, int y, bool inColumn)
    {
        const int longEnough = 9;
        var ((alongX, alongY), length) = (inColumn ? (0, 1) : (1, 0), 1);
        foreach (var way in (ReadOnlySpan<int>)[-1, 1])
        {
            var endX = x;
            var endY = y;
            for (; IsTall(endX, endY, inColumn); length++)
            {
                if (Level.walls[endX, endY, inColumn ? Rotation.North : Rotation.West]!.isDoor) return false;
                endX = endX + way * alongX;
                endY = endY + way * alongY;
            }
            // Look for a tall wall that meets the end of this one at a right angle.
            var (cornerX, cornerY) = way > 0 ? (endX - alongX, endY - alongY) : (endX, endY);
            if (IsTall(cornerX, cornerY, !inColumn) || IsTall(cornerX + (inColumn ? 1 : 0), cornerY + (inColumn ? 0 : 1), !inColumn)) return false;
        }
        return length - 2 < longEnough;
    }

    bool IsTall(int x, int y, bool inColumn) =>
        WallAt(x, y, inColumn) is not null && HeightOf(x, y, inColumn) == Walls.Tall;

    StillShape ShapeOf(WallRun run)
    {
        var hanging = run is { Height: Walls.Tall, Windows: false, Kind: Wallz.wall }
            && run.Style is WallType.None or WallType.Reception or WallType.ClinicCorridor or WallType.ProductionCorridor
            ? 1 + run.Start / MaxTallRunLength % WallHangings.Kinds : 0;
        var key = run with { Start = hanging };
        if (shapes.TryGetValue(key, out var shape)) return shape;
        var style = RoomStyles.Of(run.Style, run.Hue);
        return shapes[key] = run.Kind == Wallz.door
            ? Walls.Doorway(style, run.Length, run.Height)
            : Walls.Straight(style, run.Length, run.Height, run.Windows, hanging);
    }

    // Posts where walls meet ----------------------------------------------------------------------------------------------

    // The corner is between tile (x, y) and its neighbours to the north and west.
    void PlacePost(int x, int y)
    {
        float Height(int i, int j, bool inColumn) => WallAt(i, j, inColumn) is null ? 0 : HeightAt(i, j, inColumn);
        var n = Height(x, y, true);
        var n1 = Height(x, y + 1, true);
        var w = Height(x, y, false);
        var w1 = Height(x + 1, y, false);
        var isStraight = n == n1 && w == 0 && w1 == 0 || w == w1 && n == 0 && n1 == 0;
        var height = isStraight ? 0 : MathF.Max(MathF.Max(n, n1), MathF.Max(w, w1));
        if (height <= Walls.Low) height = 0;
        if (corners.TryGetValue((x, y), out var old))
        {
            if (old.Height == height) return;
            old.Piece.Destroy();
            corners.Remove((x, y));
        }
        if (height == 0) return;
        if (!posts.TryGetValue(height, out var shape)) posts[height] = shape = Walls.Post(height);
        var piece = new SceneObject("post", Object) { Position = new Vector3(x + 0.5f, 0, y + 0.5f) };
        piece.Add(new StillModel(shape));
        corners[(x, y)] = (height, piece);
    }
}
