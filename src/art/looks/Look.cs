using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Art;

/// <summary>How one type of object looks on the map in its four rotations.</summary>
public sealed class Look(int tilesX, int tilesY, Action<Plan> furnish)
{
    readonly StillShape?[] shapes = new StillShape?[4];

    /// <summary>The size of its ground in the first rotation.</summary>
    public int TilesX => tilesX;
    public int TilesY => tilesY;

    /// <summary>Walls and floor, for rooms.</summary>
    public RoomStyle? Style { get; init; }

    /// <summary>What belongs to a room and stands before its door.</summary>
    public Action<Plan>? Outside { get; init; }

    public Machine? Machine { get; init; }

    /// <summary>Shown while it is built and wrapped, for types that would else look the same.</summary>
    public Delivery? Delivery { get; init; }

    /// <summary>The middles of a ward's beds; each becomes a child "Bed" of the room with a <see cref="Bed"/>, in this order.</summary>
    public (float X, float Y)[] Beds { get; init; } = [];

    /// <summary>How high above the ground a badge or bubble floats well.</summary>
    public float Height { get; init; } = 1.6f;

    /// <summary>All that stands still, ready for turn 0. Its origin is the first tile, where placed objects have theirs.</summary>
    public StillShape At(int rotation) => shapes[rotation & 3] ??= StillShape.Of(m =>
    {
        Furnish(m, rotation);
        Outside?.Invoke(new Plan(m, rotation & 3, tilesX, tilesY));
    });

    /// <summary>Only what stands still on its own ground.</summary>
    internal void Furnish(ShapeBuilder m, int rotation) => furnish(new Plan(m, rotation & 3, tilesX, tilesY));

    internal static int BedTurn(int rotation) => Plan.TurnOf(Side.East, rotation, towardsViewer: true);

    /// <summary>
    /// Gives a scene object on its first tile this look. A machine becomes its last child, with the places of whoever uses it
    /// as children in their order.
    /// </summary>
    public void Dress(SceneObject made, int rotation, float hue = 0)
    {
        made.Add(new StillModel(At(rotation), hue: hue));
        foreach (var (x, y) in Beds)
        {
            var middle = Plan.Turned(x, y, rotation, tilesX, tilesY);
            var bed = new SceneObject("Bed", made) { Position = new Vector3(middle.X, 0, middle.Y) };
            _ = new SceneObject("Lying", bed);
            bed.Add(new Bed(Style?.Accent ?? Palette.Mint, BedTurn(rotation)));
        }
        if (Machine is not { } machine) return;
        var at = Plan.Turned(machine.X, machine.Y, rotation, tilesX, tilesY);
        var stand = new SceneObject("Machine", made) { Position = new Vector3(at.X, 0, at.Y) };
        var works = new Works(machine, Plan.TurnOf(machine.Faces, rotation, machine.TowardsViewer));
        if (machine.WorksInChild) new SceneObject("Works", stand).Add(works); else stand.Add(works);
        foreach (var (name, x, y) in machine.Places)
        {
            var place = Plan.Turned(x, y, rotation, tilesX, tilesY) - at;
            _ = new SceneObject(name, stand) { Position = new Vector3(place.X, 0, place.Y) };
        }
    }
}
