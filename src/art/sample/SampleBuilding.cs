using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Art;

sealed record SampleRoom(int X, int Z, int Width, int Depth, RoomStyle Style);

/// <summary>Raises walls on the tile sides where two rooms of the sample hospital meet.</summary>
sealed class SampleBuilding(int tiles)
{
    readonly SampleRoom?[,] rooms = new SampleRoom?[tiles, tiles];
    readonly HashSet<(int, int, bool)> doors = [];
    readonly Dictionary<object, StillShape> shapes = [];

    public void Add(SampleRoom room) => Add(room, room.X, room.Z, room.Width, room.Depth);

    /// <summary>Gives a room these tiles as well; no wall rises inside one room.</summary>
    public void Add(SampleRoom room, int fromX, int fromZ, int width, int depth)
    {
        for (var x = fromX; x < fromX + width; x++)
            for (var z = fromZ; z < fromZ + depth; z++)
                rooms[x, z] = room;
    }

    /// <summary>A door in the side between a tile and its neighbour behind it (towards +x, or towards +z).</summary>
    public void AddDoor(int x, int z, bool towardsX) => doors.Add((x, z, towardsX));

    public SampleRoom? At(int x, int z) => x < 0 || z < 0 || x >= tiles || z >= tiles ? null : rooms[x, z];

    static float Height(SampleRoom? front, SampleRoom? behind) =>
        ReferenceEquals(front, behind) ? 0
        : behind is null ? Walls.Tall
        : front is null || front.Style == RoomStyle.Hallway ? Walls.Low
        : Walls.Half;

    public void RaiseWalls(Action<StillShape, float, float, int> put)
    {
        var corners = new Dictionary<(int X, int Z), float>();
        foreach (var alongZ in new[] { false, true })
            for (var line = 0; line < tiles; line++)
                for (var start = 0; start < tiles;)
                {
                    (SampleRoom? Front, SampleRoom? Behind, bool Door) Side(int at)
                    {
                        var (x, z) = alongZ ? (line, at) : (at, line);
                        return (At(x, z), alongZ ? At(x + 1, z) : At(x, z + 1), doors.Contains((x, z, alongZ)));
                    }

                    var (front, behind, door) = Side(start);
                    var end = start + 1;
                    while (end < tiles && Side(end) == (front, behind, door)) end++;
                    var height = Height(front, behind);
                    if (height > 0)
                    {
                        var (x, z, length) = (alongZ ? line + 0.5f : (start + end - 1) / 2f, alongZ ? (start + end - 1) / 2f : line + 0.5f, end - start);
                        var style = height == Walls.Low ? behind!.Style : (front ?? behind!).Style;
                        put(Shape((door, style, length, height), () => door ? Walls.Doorway(style, length, height) : Walls.Straight(style, length, height, windows: true)), x, z, alongZ ? 1 : 0);
                        foreach (var at in (ReadOnlySpan<int>)[start, end])
                        {
                            var corner = alongZ ? (line + 1, at) : (at, line + 1);
                            corners[corner] = MathF.Max(corners.GetValueOrDefault(corner), height);
                        }
                    }
                    start = end;
                }
        foreach (var ((x, z), height) in corners)
            if (height > Walls.Low) put(Shape(height, () => Walls.Post(height)), x - 0.5f, z - 0.5f, 0);
    }

    StillShape Shape(object key, Func<StillShape> make) => shapes.TryGetValue(key, out var shape) ? shape : shapes[key] = make();
}
