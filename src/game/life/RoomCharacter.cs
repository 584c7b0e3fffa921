using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Life;

/// <summary>The places where a person in a room stops, and the paths between them. All tiles are relative to the unrotated room.</summary>
/// <param name="RotationesCornurs">The offset that is added after rotating a tile, for each of the four rotations.</param>
/// <param name="ListOfPathPoints">The tiles where the person stops.</param>
/// <param name="ListOfPaths">The path from stop s to stop t has the index t + s × number of stops.</param>
public sealed record RoomCharacterInfo(Vector2i[] RotationesCornurs, Vector2i[] ListOfPathPoints, Vector2i[][] ListOfPaths)
{
    public Vector2i Rotate(Rotation rot, Vector2i tile)
    {
        for (var turn = 0; turn < (int)rot; turn++) tile = new Vector2i(tile.y, -tile.x);
        return tile + RotationesCornurs[(int)rot];
    }
}

/// <summary>
/// A person who belongs to a room and walks about in it. Add this component to a child object of the room, together with a <see cref="Person"/>.
/// </summary>
public sealed class RoomCharacter(RotatableObject roomObject, RoomCharacterInfo info, RandomGenerator random) : Component
{
    const float StepSeconds = 1, PauseSeconds = 2;

    // The last tile that the person reached, relative to the unrotated room.
    Vector2i currentTile;

    public Vector2i StartingPosition { init => currentTile = value; }

    protected override void OnEnabled() => StartRoutine(WalkAbout());

    IEnumerator<float> WalkAbout()
    {
        var stopCount = info.ListOfPathPoints.Length;
        while (true)
        {
            SetPosition(currentTile, currentTile, fraction: 0);
            yield return Routines.Seconds(PauseSeconds);
            var currentStop = Math.Max(0, Array.IndexOf(info.ListOfPathPoints, currentTile));
            var path = info.ListOfPaths[random.Below(stopCount) + currentStop * stopCount];
            if (path.Length == 0) Log.Info("No path");
            foreach (var tile in path)
            {
                for (var elapsed = 0f; elapsed < StepSeconds; elapsed += Engine.Current.Clock.Delta)
                {
                    SetPosition(currentTile, tile, elapsed / StepSeconds);
                    yield return Routines.NextFrame;
                }
                currentTile = tile;
            }
        }
    }

    void SetPosition(Vector2i from, Vector2i to, float fraction)
    {
        var a = ToPoint(from);
        var b = ToPoint(to);
        Object.Position = Vector3.Lerp(a, b, fraction);
        if (Get<Person>() is not { } person) return;
        person.Facing = new Vector2(b.X - a.X, b.Z - a.Z);
        person.Play(from == to ? "STAND_IDLE" : "WALK");
    }

    Vector3 ToPoint(Vector2i tile) => info.Rotate(roomObject.actualRotation, tile) is var (x, y) ? new Vector3(x, 0, y) : default;
}
