using System.Numerics;

namespace Wendmoor.IsoEngine;

/// <summary>A simple person who walks from spot to spot. Only tests create one, because the game's characters have classes of their own.</summary>
public class BasePersonController : ComponentController, IPathRequester
{
    const float SecondsPerTile = 1;

    List<Vector2i>? currentPath, nextPath;
    QueueableSpot.SpotData currentSpot;
    float elapsedTime;
    int currentTile;

    public int LevelID { get; private set; }
    public int X { get; private set; }
    public int Y { get; private set; }

    public Vector3 LookingVector { get; private set; } = Vector3.UnitZ;

    public bool ListeningForPath { get; private set; }

    PFMapController Map => (PFMapController)engineController.Map!;

    public void CreatePerson(IsoPersonData data)
    {
        if (ListeningForPath) throw new IsoException("Person is already created");
        Initialize();
        LevelID = data.levelID;
        X = data.x;
        Y = data.y;
        ListeningForPath = true;
        Object.WorldPosition = ToWorldPosition(new Vector2i(X, Y));
    }

    public override void IsoDestroy()
    {
        if (!ListeningForPath) throw new IsoException("Person is already destroyed");
        ListeningForPath = false;
    }

    protected override void OnDestroyed() => ListeningForPath = false;

    public IsoPersonData GetData() => new() { levelID = LevelID, x = X, y = Y, directionX = (int)LookingVector.X, directionY = (int)LookingVector.Z };

    public void GoTo(QueueableSpot.SpotData spot)
    {
        currentSpot = spot;
        Map.OrderPath(this, LevelID, new Vector2i(X, Y), spot.LevelID, new Vector2i(spot.X, spot.Y), PathType.Default, isPathForPatient: true);
    }

    void IPathRequester.SetPath(InterLevelPathInfo? path)
    {
        if (ListeningForPath) engineController.AddTask(() => { if (this.IsAlive()) ReceivePath(path); });
    }

    // The person only starts on a new path when the current step has ended.
    void ReceivePath(InterLevelPathInfo? path)
    {
        nextPath = path?.paths.SelectMany(leg => leg.path).ToList() ?? [];
        if (currentPath is null) StartNextPath();
    }

    void StartNextPath()
    {
        currentPath = nextPath;
        nextPath = null;
        currentTile = 0;
        elapsedTime = 0;
        if (currentPath is null or { Count: < 2 }) Arrive();
    }

    void Arrive()
    {
        currentPath = null;
        LookingVector = new Vector3(currentSpot.Direction.X, 0, currentSpot.Direction.Y);
        ReachedDestinationNotification();
    }

    public void StopMovement() => currentPath = nextPath = null;

    protected virtual void ReachedDestinationNotification() { }

    Vector3 ToWorldPosition(Vector2i tile) =>
        Map.GetLevel(LevelID) is var level ? new Vector3(level.X + tile.x, level.ActualLevelHeight, level.Y + tile.y) : default;

    protected override void OnFrame()
    {
        if (currentPath is null) return;
        elapsedTime += Engine.Current.Clock.Delta;
        var (from, to) = (ToWorldPosition(currentPath[currentTile]), ToWorldPosition(currentPath[currentTile + 1]));
        Object.WorldPosition = Vector3.Lerp(from, to, Math.Min(elapsedTime / SecondsPerTile, 1));
        if (from != to) LookingVector = Vector3.Normalize(to - from);
        if (elapsedTime < SecondsPerTile) return;
        elapsedTime -= SecondsPerTile;
        currentTile++;
        (X, Y) = (currentPath[currentTile].x, currentPath[currentTile].y);
        if (nextPath is not null) StartNextPath();
        else if (currentTile == currentPath.Count - 1) Arrive();
    }
}
