using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Art;

/// <summary>How one type of object looks on the map in its four rotations.</summary>
public sealed class BuildableModel(int tilesX, int tilesY, Action<FloorPlan> furnish)
{
    readonly StillShape?[] shapes = new StillShape?[4];

    /// <summary>The number of tiles that the object takes up along x in its first rotation.</summary>
    public int TilesX => tilesX;
    public int TilesY => tilesY;

    /// <summary>The style of the walls and the floor. Null if this isn't a room.</summary>
    public RoomStyle? Style { get; init; }

    /// <summary>Adds objects that belong to a room but stand outside it, beside its door.</summary>
    public Action<FloorPlan>? FurnishOutside { get; init; }

    public Machine? Machine { get; init; }

    /// <summary>
    /// How the object looks as a building site and as a present. If null, its site and its present look like those of any other object of the
    /// same size.
    /// </summary>
    public Delivery? Delivery { get; init; }

    /// <summary>
    /// The centres of the room's beds. For each of them, in this order, the room gets a child object named "Bed" with a <see cref="Bed"/>
    /// component.
    /// </summary>
    public (float X, float Y)[] BedPositions { get; init; } = [];

    /// <summary>
    /// Whether the furniture at the back of the room stays at the back and faces the viewer in every rotation. In the plan of such a room, all
    /// furniture must face East.
    /// </summary>
    public bool AlwaysFacesViewer { get; init; }

    /// <summary>Converts a position in the first rotation to the corresponding one in another rotation.</summary>
    public Vector2 GetPosition(float x, float y, int rotation) => FloorPlan.RotatePosition(x, AlwaysFacesViewer && (rotation & 3) > 1 ? tilesY - 1 - y : y, rotation, tilesX, tilesY);

    /// <summary>
    /// Returns the static part of the model, turned to this rotation. Its origin is the object's first tile, which has the lowest x and y.
    /// </summary>
    public StillShape GetShape(int rotation) => shapes[rotation & 3] ??= StillShape.Build(m =>
    {
        AddStaticPart(m, rotation);
        FurnishOutside?.Invoke(new FloorPlan(m, rotation & 3, tilesX, tilesY, AlwaysFacesViewer));
    });

    /// <summary>Adds the static part of the model, without the objects from <see cref="FurnishOutside"/>.</summary>
    internal void AddStaticPart(ShapeBuilder m, int rotation) => furnish(new FloorPlan(m, rotation & 3, tilesX, tilesY, AlwaysFacesViewer));

    internal static int GetBedQuarterTurns(int rotation) => FloorPlan.GetQuarterTurns(Side.East, rotation, facesViewer: true);

    /// <summary>
    /// Adds the models to a scene object, which must be positioned at the first tile of the placed object. If there is a machine, its scene
    /// object gets a child for each entry in UserPositions, in the same order.
    /// </summary>
    public void AddTo(SceneObject target, int rotation, float hue = 0)
    {
        target.Add(new StillModel(GetShape(rotation), hueShift: hue));
        foreach (var (x, y) in BedPositions)
        {
            var middle = GetPosition(x, y, rotation);
            var bed = new SceneObject("Bed", target) { Position = new Vector3(middle.X, 0, middle.Y) };
            _ = new SceneObject("Lying", bed);
            bed.Add(new Bed(Style?.Accent ?? Palette.Mint, GetBedQuarterTurns(rotation)));
        }
        if (Machine is not { } machine) return;
        var machinePosition = GetPosition(machine.X, machine.Y, rotation);
        var stand = new SceneObject("Machine", target) { Position = new Vector3(machinePosition.X, 0, machinePosition.Y) };
        var animator = new MachineAnimator(machine, FloorPlan.GetQuarterTurns(machine.FrontSide, rotation, machine.FacesViewer || AlwaysFacesViewer));
        if (machine.HasPartsInChildObject) new SceneObject("Works", stand).Add(animator); else stand.Add(animator);
        foreach (var (name, x, y) in machine.UserPositions)
        {
            var userOffset = GetPosition(x, y, rotation) - machinePosition;
            _ = new SceneObject(name, stand) { Position = new Vector3(userOffset.X, 0, userOffset.Y) };
        }
    }
}
