using System.Numerics;
using Wendmoor.Platform.World;

namespace Wendmoor.Hospital;

/// <summary>
/// A door in a wall. It opens for people who are about to walk through and closes shortly afterwards, unless somebody else comes. Two doors of
/// one room that are side by side move together.
/// </summary>
public sealed class Doors : Component
{
    public enum DoorType { Normal, Automatic, Classic }

    const float OpenSeconds = 2, PairDistance = 1.5f;

    SceneObject? tr, tr2;
    Vector3 firstPartPos, secondPartPos;
    float openPercent, time, delt;
    long lastMoveStep;

    /// <summary>The tile that has the door on its north or west side.</summary>
    public Vector2i position { get; private set; }

    public Rotation wallRotation { get; init; }
    public DoorType door_mode { get; init; }

    /// <summary>How far, and in which direction, the leaf of an automatic door slides.</summary>
    public Vector3 openMovement { get; init; } = new(0, 0, 0.9f);

    /// <summary>Whether the leaf opens in the opposite direction, like the other half of a double door.</summary>
    public bool near_door { get; init; }

    public bool open { get; private set; }

    public int doorRoomID { get; private set; } = -1;
    public Doors? nextDoor { get; private set; }

    /// <summary>Whether an automatic door moves only together with the other door of its pair. Only a test switches this on.</summary>
    public bool istThisNeraDoorToOtherDooor { get; set; }

    /// <summary>
    /// The outline of the tile that must stay free outside a fixed door that faces north; null for all other doors. It is shown while an object
    /// is being dragged.
    /// </summary>
    public GroundMark? mutalBorder { get; private set; }

    bool patient_around;

    protected override void OnStarted()
    {
        var worldPosition = Object.WorldPosition;
        position = new Vector2i((int)worldPosition.X, (int)worldPosition.Z);
        if (Object.Children is [var first, var second, ..])
        {
            tr = first;
            tr2 = second;
            firstPartPos = first.Position;
            secondPartPos = second.Position;
        }
        if (AreaMapController.Map is not { } map) return;
        var tileBehind = wallRotation switch { Rotation.North => position + new Vector2i(1, 0), Rotation.East => position + new Vector2i(0, 1), _ => position };
        if (map.Ground.GetObject(tileBehind.x, tileBehind.y) is { } room) doorRoomID = room.objectID;
        // Fixed doors that face north are recognised by the blocked tile on each side of them.
        if (doorRoomID == map.pathBlockerId && map.Ground.GetObject(position.x, position.y)?.objectID == map.buildBlockerId) CreateMutalBorder(tileBehind);
        nextDoor = map.GetNearDoorFromMapOfSameRoom(this, PairDistance);
        if (nextDoor is { nextDoor: null }) nextDoor.nextDoor = this;
    }

    void CreateMutalBorder(Vector2i tile)
    {
        // Two doors side by side share one outline, so neither of them draws the line between them.
        var (openEndY, closedEndY) = near_door ? (tile.y + 0.5f, tile.y - 0.5f) : (tile.y - 0.5f, tile.y + 0.5f);
        mutalBorder = Object.Add(new GroundMark
        {
            Enabled = false,
            Colour = Borders.GetColour(Borders.Mode.MutalPath),
            IsClosed = false,
            Line = { new(tile.x - 0.5f, openEndY), new(tile.x - 0.5f, closedEndY), new(tile.x + 0.5f, closedEndY), new(tile.x + 0.5f, openEndY) },
        });
    }

    protected override void OnDestroyed()
    {
        AreaMapController.Map?.RemoveDoorFromMap(this);
        if (nextDoor?.nextDoor == this) nextDoor.nextDoor = null;
    }

    public void UpdateWithNearPatient() => patient_around = CheckPatients();

    bool CheckPatients()
    {
        foreach (var person in BasePatientAI.patients)
            if (WillCross(person)) return true;
        return false;
    }

    /// <summary>
    /// Whether a person is walking, or about to walk, through the double door to which this door belongs. Always false for a single door.
    /// </summary>
    public bool CheckPatient(BasePatientAI person) => nextDoor is not null && WillCross(person);

    bool WillCross(BasePatientAI person)
    {
        if (!person.ListeningForPath) return false;
        var nextTiles = person.GetPathRange(maxTilesBehind: 1, maxTilesAhead: 1);
        for (var i = 1; i < nextTiles.Length; i++)
            if (PointsCrossDoor(nextTiles[i - 1], nextTiles[i])) return true;
        return false;
    }

    /// <summary>Whether the step between two tiles crosses the wall at this door or right beside it.</summary>
    public bool PointsCrossDoor(Vector2i a, Vector2i b)
    {
        var doorTile = position;
        return wallRotation is Rotation.East or Rotation.West
            ? CrossesLine(a.y, b.y, doorTile.y) && Math.Abs(doorTile.x - a.x) <= 1 && Math.Abs(doorTile.x - b.x) <= 1
            : CrossesLine(a.x, b.x, doorTile.x) && Math.Abs(doorTile.y - a.y) <= 1 && Math.Abs(doorTile.y - b.y) <= 1;

        static bool CrossesLine(int from, int to, int side) => from == side && to == side + 1 || from == side + 1 && to == side;
    }

    protected override void OnFrame()
    {
        if (door_mode == DoorType.Automatic && istThisNeraDoorToOtherDooor) return;
        delt = Engine.Current.Clock.Delta;
        time += delt;
        // The door may be half open although nobody is nearby, because the person who was approaching it has turned away.
        var shouldClose = !patient_around && (open ? time > OpenSeconds : openPercent > 0);
        if (!shouldClose && (open || !patient_around)) return;
        if (nextDoor is { } pair)
        {
            pair.delt = delt;
            if (shouldClose) pair.ContinueClosing(); else pair.ContinueOpening();
        }
        if (shouldClose) ContinueClosing(); else ContinueOpening();
    }

    // Returns whether the door may move now. Each door of a pair also moves the other one, but no door may move twice in a frame.
    bool TryBeginMove()
    {
        var step = Engine.Current.Clock.StepCount;
        if (door_mode == DoorType.Normal || tr is null || lastMoveStep == step) return false;
        lastMoveStep = step;
        return true;
    }

    void ContinueOpening()
    {
        if (open || !TryBeginMove()) return;
        openPercent = MathF.Min(1, openPercent + delt * (door_mode == DoorType.Classic ? 6 : 3));
        SetOpening(openPercent);
        if (openPercent < 1) return;
        open = true;
        time = 0;
    }

    void ContinueClosing()
    {
        if (CheckPatients())
        {
            open = false;
            patient_around = true;
            ContinueOpening();
            return;
        }
        if (!TryBeginMove()) return;
        openPercent = MathF.Max(0, openPercent - delt * (door_mode == DoorType.Classic ? 3 : 2));
        SetOpening(openPercent);
        if (openPercent > 0) return;
        open = false;
        time = 0;
        istThisNeraDoorToOtherDooor = false;
    }

    void SetOpening(float fraction)
    {
        var signedFraction = near_door ? -fraction : fraction;
        if (door_mode == DoorType.Classic) tr!.Rotation = tr2!.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, signedFraction * MathF.PI / 2);
        else (tr!.Position, tr2!.Position) = (firstPartPos + openMovement * signedFraction, secondPartPos + openMovement * signedFraction);
    }
}
